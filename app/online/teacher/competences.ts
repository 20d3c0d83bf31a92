// Assesses a competence from a pupil's games at the level of the class.
import { isCount } from "../../core/record/record-shapes.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { Competence } from "./competence-rows.ts";
import { operationOf, type SyncedGame } from "./pupil-figures.ts";

export type Status = "acquis" | "en_cours" | "non_acquis" | "non_evalue";

export interface CompetenceEvaluation extends Competence {
  status: Status;
  /** Percentage of right answers over all counted games. */
  pct: number;
  games: number;
}

/** From this part of the threshold, the competence is in progress. */
const UNDER_WAY = 0.7;

const rightAnswers = (game: SyncedGame) => game["correct"] ?? game["correctes"];

/**
 * In games of the expert style without `schoolLevelFixed`, the questions may have risen to higher levels after fifty right
 * answers.
 */
const mayHaveLeftLevel = ({ style, schoolLevelFixed, total }: SyncedGame, right: number) =>
  style === "expert" && schoolLevelFixed !== true && Number(total) > 50 && right >= 50;

function counts(game: SyncedGame | null | undefined, { ops }: Competence, niveau: string): game is SyncedGame {
  if (!game) return false;
  const right = rightAnswers(game);
  const { total } = game;
  return (
    game["niveau"] === niveau &&
    ops.includes(operationOf(game)) &&
    isCount(total) &&
    isCount(right) &&
    total > 0 &&
    right <= total &&
    game["style"] !== "ascension" &&
    game["schoolLevelFixed"] !== false &&
    !mayHaveLeftLevel(game, right)
  );
}

export function evaluerCompetenceDepuisParties(
  games: unknown,
  competence: Competence,
  niveau: string,
): CompetenceEvaluation {
  const kept = (Array.isArray(games) ? games : []).filter((game) => counts(game, competence, niveau));
  if (kept.length === 0) return { ...competence, status: "non_evalue", pct: 0, games: 0 };
  const sum = (count: (game: SyncedGame) => unknown) =>
    kept.reduce((all: number, game: SyncedGame) => all + Number(count(game)), 0);
  const pct = percentOf(
    sum(rightAnswers),
    sum(({ total }) => total),
  );
  const { threshold } = competence;
  const status = pct >= threshold ? "acquis" : pct >= UNDER_WAY * threshold ? "en_cours" : "non_acquis";
  return { ...competence, status, pct, games: kept.length };
}
