// Five exercises for a school, and what they have brought it.

import { schoolState } from "../../app/academy/school/school-state.ts";
import { getUiLanguage } from "../../app/core/language/localisation.ts";
import { runtimeUi } from "../../app/core/language/runtime-texts.ts";
import { AcademyQuestions } from "../../app/rules/academy/exercises/academy-questions.ts";
import type { ChallengeView } from "../../app/rules/academy/school/school-view.ts";
import { presentAcademy } from "../../app/texts/exercises/present-academy.ts";
import type { Owner } from "./owner.ts";
import { visitSchool } from "./school-tab-screens.ts";

/** As the service tells them, in the player's language. The first and the fourth are stories. */
const questions = () =>
  Array.from({ length: 5 }, (_, place) => {
    const question = AcademyQuestions.create("cm1", "project", place);
    return { ...question, ...presentAcademy(question, getUiLanguage()), clue: "", choices: [] };
  });

const challenge = (index: number, work: Partial<ChallengeView>): ChallengeView => ({
  ...{ id: "work", schoolId: "school-1", kind: "project", level: "cm1", index, completed: false, expiresAt: 0 },
  questions: questions(),
  ...work,
});

const solving = (index: number, work: Partial<ChallengeView>, more: object = {}) =>
  visitSchool({
    change: (session) =>
      Object.assign(schoolState(session), { challenge: challenge(index, work), challengeOpen: true, ...more }),
  });

const guardian = { kind: "raid", raidId: "bramble", raidRound: 3 } as const;

export const schoolExerciseScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-exercise": ["week", solving(1, guardian)],
  "school-exercise-story": [
    "week",
    solving(
      3,
      { projectId: "library" },
      { pendingAnswer: { challengeId: "work", index: 3, answer: "127", requestId: "" } },
    ),
  ],
  "school-exercise-solved": ["week", solving(2, guardian, { feedback: { explanation: "96 ÷ 8 = 12" } })],
  "school-helped": [
    "week",
    visitSchool({
      change: (session) => {
        schoolState(session).contributed = {
          raidId: "bramble",
          summary: runtimeUi("{v0} : une victoire pour votre école !", {
            v0: runtimeUi("Le gardien de la grande forêt"),
          }),
          note: runtimeUi(
            "L’insigne « {v0} » rejoint votre école. Un nouveau tour du même gardien est disponible, sans échéance.",
            { v0: runtimeUi("Gardiens de la forêt") },
          ),
        };
      },
    }),
  ],
};
