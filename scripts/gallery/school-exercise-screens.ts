// Five exercises for a school, and what they have brought it.

import { schoolState } from "../../app/academy/school/school-state.ts";
import type { ChallengeView } from "../../app/rules/academy/school/school-view.ts";
import type { Owner } from "./owner.ts";
import { visitSchool } from "./school-tab-screens.ts";

const PROMPTS = [
  "8 × 7 = ?",
  "96 ÷ 8 = ?",
  "La bibliothèque reçoit 6 caisses de 24 livres. 17 livres sont déjà rangés. Combien de livres reste-t-il à ranger ?",
  "305 − 178 = ?",
  "3/4 de 60 = ?",
];

const challenge = (index: number, work: Partial<ChallengeView>): ChallengeView => ({
  ...{ id: "work", schoolId: "school-1", kind: "project", level: "cm1", index, completed: false, expiresAt: 0 },
  questions: PROMPTS.map((prompt, i) => ({
    ...{ id: String(i), prompt, operation: "", isStory: prompt.length > 40, clue: "", choices: [] },
  })),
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
      2,
      { projectId: "library" },
      { pendingAnswer: { challengeId: "work", index: 2, answer: "127", requestId: "" } },
    ),
  ],
  "school-exercise-solved": [
    "week",
    solving(2, guardian, { feedback: { explanation: "96 ÷ 8 = 12, car 8 × 12 = 96." } }),
  ],
  "school-helped": [
    "week",
    visitSchool({
      change: (session) => {
        schoolState(session).contributed = {
          raidId: "bramble",
          summary: "La ronce aux mille nœuds : une victoire pour votre école !",
          note: "L’insigne « Cœur de ronce » rejoint votre école. Un nouveau tour du même gardien est disponible, sans échéance.",
        };
      },
    }),
  ],
};
