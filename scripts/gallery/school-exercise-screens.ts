// Five exercises for a school, and their result.

import { outcome } from "../../app/academy/school/contribution/contribution.ts";
import { schoolState } from "../../app/academy/school/school-state.ts";
import { AcademyQuestions } from "../../app/rules/academy/exercises/academy-questions.ts";
import type { ChallengeView, SchoolReply } from "../../app/rules/academy/school/school-view.ts";
import { presentAcademy } from "../../app/texts/exercises/present-academy.ts";
import type { Owner } from "./owner.ts";
import { visitSchool } from "./school-tab-screens.ts";

/** The exercises in the player's language, as the service sends them. */
const exercises = () => {
  // Forty draws with the seeds 0 to 39 give the same exercises each time. The code below relies on
  // at least one story and four other exercises among them.
  const drawn = Array.from({ length: 40 }, (_, i) => AcademyQuestions.create("cm1", "project", i));
  const [story, ...others] = [drawn.find(({ isStory }) => isStory)!, ...drawn.filter(({ isStory }) => !isStory)];
  // Two others, the story, then two more: the story always lands at index 2, which the isStory
  // test in challenge repeats. Change both together.
  return [...others.slice(0, 2), story, ...others.slice(2, 4)].map((exercise) => presentAcademy(exercise));
};

/**
 * The given work is spread last, so it wins over the defaults. With guardian, for example, the
 * kind "project" becomes "raid" and the raid's fields are added.
 */
const challenge = (index: number, work: Partial<ChallengeView>): ChallengeView => ({
  ...{ id: "work", schoolId: "school-1", kind: "project", level: "cm1", index, completed: false, expiresAt: 0 },
  questions: exercises().map(({ prompt }, i) => ({
    ...{ id: String(i), prompt, operation: "", isStory: i === 2, clue: "", choices: [] },
  })),
  ...work,
});

/**
 * The extra state comes as a function because it is called only when the tab is drawn. Exercises
 * are therefore presented at that moment, not while the table of screens is being built.
 */
const solving = (index: number, work: Partial<ChallengeView>, more: () => object = () => ({})) =>
  visitSchool({
    change: (session) =>
      Object.assign(schoolState(session), { challenge: challenge(index, work), challengeOpen: true, ...more() }),
  });

const guardian = { kind: "raid", raidId: "bramble", raidRound: 3 } as const;

export const schoolExerciseScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-exercise": ["week", solving(1, guardian)],
  "school-exercise-story": [
    "week",
    solving(2, { projectId: "library" }, () => ({
      pendingAnswer: { challengeId: "work", index: 2, answer: "127", requestId: "" },
    })),
  ],
  "school-exercise-solved": [
    "week",
    solving(2, guardian, () => ({ feedback: { explanation: exercises()[1]!.explanation } })),
  ],
  "school-helped": [
    "week",
    visitSchool({
      change: (session) => {
        const { school } = schoolState(session);
        // A copy with another number of victories serves as the state before the contribution. The
        // raid in the session itself stays unchanged.
        const before = { ...school!.raids.bramble, victories: 1 };
        // The five questions have the indexes 0 to 4, so index 5 describes a challenge with all of
        // them behind it.
        schoolState(session).contributed = outcome(session, challenge(5, guardian), {} as SchoolReply, before);
      },
    }),
  ],
};
