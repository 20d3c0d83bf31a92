// What the class of a teacher will calculate, as the form of the session left it in the profile.
import { chosenForRound, styleForRound } from "../../core/catalogue/round-levels.ts";
import { loadData } from "../../core/record/storage.ts";

interface SessionChoice {
  className: string;
  level: string;
  operation: string;
  style: string;
}

/** Fields at the room's table that the teacher has begun to fill in, until they are sent. */
export const draft = new Map<string, string>();

export function sessionChoice({ profile } = loadData()): SessionChoice {
  const level = profile.teacherClassLevel || "cm1";
  return {
    className: profile.className,
    level,
    operation: chosenForRound(level, profile._lastQuickOp || "melange"),
    style: styleForRound(profile._lastQuickStyle),
  };
}
