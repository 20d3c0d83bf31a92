// The hint of an astronomer in the team, which explains one exercise of a guardian.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { step } from "../../modes/session/kept-exercises/solving.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { currentExercise, isSolving } from "../../rules/exercise-steps.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { type AcademySession, academyRoom } from "./academy-session.ts";

/**
 * Tells whether the action and the team allow an observation. Whether this run has already used
 * its own is checked separately in observe, through roleHintUsed.
 */
export const mayObserve = ({ action }: AcademyRun, room: AcademyRoom): boolean =>
  action.type === "boss" && AcademyRules.expeditionStatus(room).hintBonus > 0;

export function observe(session: AcademySession): void {
  const failure = runtimeUi("L’observation n’a pas pu être enregistrée. Réessayez.");
  // All conditions are tested again on the run that is about to change, with the room read at that
  // moment. While roleHintUsed stays set, a second call gives undefined.
  const given = step(session, failure, (run) =>
    isSolving(run) && !run.roleHintUsed && mayObserve(run, academyRoom())
      ? { ...run, roleHintUsed: true, helpUsed: true, questionHintUsed: true }
      : undefined,
  );
  // The explanation is shown only after the step has succeeded, and is taken from session.run as
  // it stands then.
  if (given) tell(session, presentAcademy(currentExercise(session.run!)).explanation);
}
