/*
 * These tests follow a class challenge from the teacher's saved profile to what is sent to the
 * room and what pupils then see. Importing the teacher forms registers their functions on `page`,
 * through which the tests call them. Requests are replaced by a spy, whose recorded arguments
 * stand for what the server would receive.
 */
import { expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { enregistrerProfilEnseignant } from "../profile/profile-saves.ts";
import { renderChallenge } from "./challenge-game.ts";
import { followGame, usualChallenge } from "./class-challenge.ts";
import "./teacher-forms.ts";

test("pupils see the challenge that their teacher publishes, also with its automatic title", async () => {
  // The code under test looks for the current screen inside `#app`.
  document.body.innerHTML = '<main id="app"></main>';
  const className = "CM1 A";
  const usual = usualChallenge(className, { level: "cm1", operation: "addition", style: "calme" });
  saveSettings({ rgpdConsent: true });
  saveProfile({ isTeacherHost: true, className, teacherChallenge: { ...usual, targetScore: 50 } });
  const publish = vi.spyOn(RoomClient, "updateSharedTeacherChallenge").mockResolvedValue({} as never);
  // Draws the challenge as a pupil's room would; false means that nothing is shown.
  const seen = (teacherChallenge: object) =>
    renderChallenge({ teacherChallenge, className, currentRound: null } as unknown as RoomView);
  // Another target score is not enough to make a challenge visible while it keeps the automatic
  // title.
  expect(seen({ ...usual, targetScore: 50 })).toBe(false);
  await page.publierDefiEnseignant!();
  // The second argument of the request is the challenge as sent, now under a title that pupils can
  // see.
  expect(seen(publish.mock.lastCall![1])).toMatchObject({ markup: expect.stringContaining("Score cible : 50") });
});

test("a challenge that is switched off ends in the open room too, and the next game leaves it off", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const game = { level: "cm1", operation: "addition", style: "calme" };
  const className = "CM1 A";
  // The method is still spied on from the test before, so the reset drops the calls recorded
  // there.
  const publish = vi
    .spyOn(RoomClient, "updateSharedTeacherChallenge")
    .mockReset()
    .mockResolvedValue({} as never);
  saveSettings({ rgpdConsent: true });
  // Without a key there is no open room to tell; with one there is.
  for (const adminKey of ["", "key"]) {
    const teacherChallenge = { ...usualChallenge(className, game), targetScore: 50 };
    saveProfile({ isTeacherHost: true, className, roomCode: "AB12CD", adminKey, teacherChallenge });
    for (const isOn of [true, false]) {
      page.menuProfilEnseignant!();
      document.querySelector<HTMLInputElement>("#teacherChallengeActive")!.checked = isOn;
      enregistrerProfilEnseignant();
    }
  }
  // Of the four saves only one is sent: the one that switches the challenge off while the profile
  // has a key.
  expect(publish.mock.calls).toMatchObject([[{ adminKey: "key" }, { active: false }]]);
  // The new game changes the operation but must not switch the challenge on again.
  await followGame(viewData().profile, viewData().profile.teacherChallenge, { ...game, operation: "division" });
  expect(publish.mock.lastCall![1]).toMatchObject({ operation: "division", active: false });
});
