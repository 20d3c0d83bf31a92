// What the player changed while a request was on its way wins over the answer, which only knows what was sent.
import type { UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/** Fields of one list belong together: never one from here and one from the answer. */
const GROUPS: Readonly<Record<"profile" | "settings" | "stats", readonly (readonly string[])[]>> = {
  profile: [
    ["forge", "forgeRun"],
    ["academyRoom", "academyRun"],
    ["studentName"],
    ["onlinePseudo"],
    ["nationality"],
    ["gender"],
    ["age"],
    ["school"],
    ["avatarId"],
    ["teacherClassLevel"],
    ["className"],
    ["teacherName"],
    ["familyLabel"],
    ["isFamilyParent"],
    ["teacherChallenge"],
    ["classChallengeOptIn"],
    ["sudokuRun"],
    ["dailyPractice"],
    ["activityTutorials"],
  ],
  settings: [
    ["parentPinHash", "parentTimeLimit", "parentBlockOnline"],
    ["backgroundId"],
    ["iconPack"],
    ["darkMode"],
    ["volume"],
    ["musicVolume"],
    ["lang"],
    ["colorblindMode"],
    ["mascotHidden"],
    ["preferredMode"],
    ["activeMode"],
    ["activeRole"],
    ["userType"],
    ["defaultLevel"],
    ["activeTitle"],
    ["activeEffect"],
    ["rgpdConsent"],
    ["rgpdConsentDate"],
    ["schoolWarConsent"],
    ["schoolWarConsentDate"],
    ["onboardingCompleted"],
  ],
  stats: [["streakDays", "streakFreezes", "lastPlayedDate"], ["towerPracticeCheckpointByLevel"]],
};

const isSame = (one: unknown, other: unknown): boolean =>
  one === other || JSON.stringify(one) === JSON.stringify(other);

/** Writes into `merged`. */
export function preserveEdits(merged: SavedData, current: Readonly<SavedData>, sent: Readonly<SavedData>): void {
  // Nothing was saved meanwhile.
  if (current === sent) return;
  for (const [name, groups] of Object.entries(GROUPS) as [keyof typeof GROUPS, (typeof GROUPS)["stats"]][]) {
    const [target, now, before]: UnknownRecord[] = [merged[name], current[name], sent[name]];
    for (const fields of groups) {
      if (fields.every((field) => isSame(now![field], before![field]))) continue;
      for (const field of fields) {
        if (now![field] === undefined) delete target![field];
        else target![field] = now![field];
      }
    }
  }
}
