import { expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { renderChallenge } from "./challenge-game.ts";
import { usualChallenge } from "./class-challenge.ts";
import "./teacher-forms.ts";

test("pupils see the challenge that their teacher publishes, also when he has kept its usual title", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const className = "CM1 A";
  const usual = usualChallenge(className, { level: "cm1", operation: "addition", style: "calme" });
  saveSettings({ rgpdConsent: true });
  saveProfile({ isTeacherHost: true, className, teacherChallenge: { ...usual, targetScore: 50 } });
  const publish = vi.spyOn(RoomClient, "updateSharedTeacherChallenge").mockResolvedValue({} as never);
  const seen = (teacherChallenge: object) =>
    renderChallenge({ teacherChallenge, className, currentRound: null } as unknown as RoomView);
  expect(seen({ ...usual, targetScore: 50 })).toBe(false);
  await page.publierDefiEnseignant!();
  expect(seen(publish.mock.lastCall![1])).toMatchObject({ markup: expect.stringContaining("Score cible : 50") });
});
