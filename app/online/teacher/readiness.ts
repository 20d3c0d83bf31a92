// Judges whether a pupil is ready for the next school level, from all games of operations at the current level.
import { knownOperation } from "../../core/catalogue/tables.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { type Readiness, readinessAt } from "../../rules/readiness.ts";
import type { PupilProgress } from "../../rules/replies/class-replies.ts";
import { schoolLevelOf } from "./pupil-figures.ts";

export function readinessOf({ played, classe }: Pick<PupilProgress, "played" | "classe">): Readiness | undefined {
  const niveau = schoolLevelOf({ classe });
  const here = played.filter((row) => row.niveau === niveau && knownOperation(row.operation));
  const sum = (field: "games" | "right" | "total") => here.reduce((all, row) => all + row[field], 0);
  const accuracy = percentOf(sum("right"), sum("total"));
  return readinessAt(niveau, { games: sum("games"), operations: here.length, accuracy });
}
