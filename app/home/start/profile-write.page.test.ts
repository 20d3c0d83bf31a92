/*
 * Checks, on the browser's real storage, that a form cannot overwrite what it does not edit. A
 * record is stored, an outdated copy with edits is committed, and the record is loaded again to
 * compare.
 */
import { beforeEach, expect, test } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { commitLocalProfileChanges } from "./profile-write.ts";

beforeEach(() => localStorage.clear());

test("a form with an outdated copy of the profile changes only its own fields", () => {
  const data = loadData();
  Object.assign(data.profile, { adminKey: "new-key", cards: ["a", "b"], school: "Jules Ferry" });
  data.settings.iconPack = "teens";
  saveData(data);
  const { playerId, accountToken } = data.profile;

  // These four fields play the outdated part. None of them may reach the stored record.
  const form = { ...data.profile, adminKey: "old-key", accountToken: "old", playerId: "old", cards: [] };
  // Each edit needs cleaning: spaces give the default name, the code is trimmed and put in
  // capitals, and the number becomes text.
  const edits = { studentName: "  ", roomCode: " ab12 ", age: 9, avatarId: "avatar_h21" };
  const teacherChallenge = { title: " ", operation: "division", style: "vies", targetScore: "2", active: true };
  expect(commitLocalProfileChanges({ ...form, ...edits, teacherChallenge }, { iconPack: "robots" })).toBe(true);

  const { profile, settings } = loadData();
  expect(profile).toMatchObject({ playerId, accountToken, adminKey: "new-key", cards: ["a", "b"] });
  expect(profile).toMatchObject({ studentName: "Élève", roomCode: "AB12", age: "9", avatarId: "avatar_h01" });
  expect(profile).toMatchObject({ school: "Jules Ferry" });
  // A blank title gets the default, and a target of "2" is raised to 5.
  expect(profile.teacherChallenge).toEqual({ ...teacherChallenge, title: "Défi de classe", targetScore: 5 });
  // The player is nine years old, so the public server is switched off in the same save.
  expect(settings).toMatchObject({ iconPack: "teens", offlineMode: true, onlineAgeConfirmed: false });
});
