// Assesses each pupil of a class over one period, at the level of the class.
import type { PupilProgress, TeacherClassView } from "../../rules/replies/class-replies.ts";
import { classProgress, findClass } from "./class-progress.ts";
import { type Competence, competencesOf } from "./competence-rows.ts";
import { type CompetenceEvaluation, evaluerCompetenceDepuisParties } from "./competences.ts";
import { lastSpan, type SchoolPeriod, type Span } from "./periods.ts";
import { dateOf, type SyncedGame } from "./pupil-figures.ts";
import { getRealName, type RealName } from "./real-names.ts";
import type { TeacherRequest } from "./teacher-request.ts";

/**
 * The results follow the order of Assessment.competences, one for each. Readers match them by
 * index, so neither list may be sorted or filtered alone.
 */
export interface AssessedPupil extends RealName {
  pseudo: string;
  results: readonly CompetenceEvaluation[];
}

/**
 * Holds all that the printed report needs. The field niveau is the level used for judging, which
 * may come from the games and not from the class.
 */
export interface Assessment {
  className: string;
  period: SchoolPeriod;
  span: Span;
  niveau: string;
  competences: readonly Competence[];
  pupils: readonly AssessedPupil[];
}

/** The level of a class that has none: the one played most, and the first of equals. */
function levelPlayed(games: readonly SyncedGame[]): string {
  // A Map keeps the order in which levels are first met and the sort is stable, so the first one
  // wins a tie: cm1, ce2, ce2, cm1 counts two of each and gives cm1. Games without a level are not
  // counted, and with none left the answer is "cm1".
  const counts = new Map<string, number>();
  for (const { niveau } of games) if (niveau) counts.set(String(niveau), (counts.get(String(niveau)) ?? 0) + 1);
  return [...counts].sort((a, b) => b[1] - a[1])[0]?.[0] ?? "cm1";
}

/**
 * The start belongs to the span and the end does not, so a game played exactly at "until" is left
 * out. A date that cannot be read makes both comparisons false, which leaves the game out too.
 */
const isIn = ({ from, until }: Span, game: SyncedGame): boolean => {
  const played = new Date(dateOf(game) as string | number);
  return played >= from && played < until;
};

/**
 * The entry progress[i] must belong to students[i]. A pupil without progress is kept, with an
 * empty list of games.
 */
export function assess(
  { id, className, niveau: classLevel, students }: TeacherClassView,
  progress: readonly (PupilProgress | undefined)[],
  period: SchoolPeriod,
  span: Span,
): Assessment {
  const games = students.map((_, i) => (progress[i]?.games ?? []).filter((game) => isIn(span, game)));
  // An empty level counts as none. The replacement is worked out from the games of all pupils
  // within the span, so it can differ from one period to another.
  const niveau = classLevel || levelPlayed(games.flat());
  const competences = competencesOf(niveau);
  return {
    className,
    period,
    span,
    niveau,
    competences,
    pupils: students.map(({ playerId, playerName, pseudo }, i) => ({
      ...getRealName(id, playerId, playerName),
      pseudo: pseudo || playerName || "Inconnu",
      results: competences.map((competence) => evaluerCompetenceDepuisParties(games[i], competence, niveau)),
    })),
  };
}

/** Undefined when the class was deleted or has no pupils. */
export async function assessClass(
  request: TeacherRequest,
  classId: string,
  period: SchoolPeriod,
): Promise<Assessment | undefined> {
  const entry = await findClass(request, classId);
  // Checked before the progress is requested, so an empty class costs no second request.
  if (!entry?.students.length) return;
  // Computed once, so that the progress is requested and the games are filtered with the same
  // dates.
  const span = lastSpan(period);
  return assess(entry, await classProgress(request, entry.students, span), period, span);
}
