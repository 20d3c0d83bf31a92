// The teacher's choice for the next session, stored in the profile.
import { chosenForRound, styleForRound } from "../../core/catalogue/round-levels.ts";
import { loadData } from "../../core/record/storage.ts";

interface SessionChoice {
  className: string;
  level: string;
  operation: string;
  style: string;
}

/** Changed fields of the room's table, until the form is sent. */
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
