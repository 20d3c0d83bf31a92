// Calculates totals and rankings from a room's scores. They are not stored.
import { levelOfRound } from "../../core/catalogue/round-levels.ts";
import type { RoomRound, SharedRoom, TeamTotal } from "../state/room-records.ts";

interface Result {
  studentName: string;
  score: number;
  accuracy: number;
}

type Total = Omit<TeamTotal, "teamName">;

type Ranked<Item> = Item & { rank: number };

export const frenchOrder = new Intl.Collator("fr").compare;

/**
 * A difference of 0 is falsy and hands over to the next criterion: at 40 points each, an accuracy
 * of 90 comes before 80, and only equal accuracy leaves it to the name.
 */
const byResult = (a: Result, b: Result): number =>
  b.score - a.score || b.accuracy - a.accuracy || frenchOrder(a.studentName, b.studentName);

/**
 * Numbers the items by position, so they must arrive sorted, and equal scores still get different
 * ranks: 50, 50, 40 become 1, 2, 3. Items must not have a `rank` yet, because the spread comes
 * last and would overwrite the new one.
 */
const rank = <Item extends object>(items: readonly Item[]): Ranked<Item>[] =>
  items.map((item, i) => ({ rank: i + 1, ...item }));

const rankPlayers = <Item extends Result>(results: Iterable<Item>) => rank([...results].sort(byResult));

/**
 * 175 over 2 players is 87.5 and gives 88; a count of 0 gives 0 instead of NaN.
 */
const mean = (total: number, count: number): number => (count ? Math.round(total / count) : 0);

/** One total for each name, in the order in which the names occur. `known` contains totals to add to. */
function addUp<Item extends Result, Name extends object>(
  results: Iterable<Item>,
  nameOf: (result: Item) => Name,
  known: Iterable<[string, Name & Total]> = [],
) {
  // The map holds the very objects from `known`, and the loop changes them, so callers must pass
  // copies.
  const totals = new Map(known);
  for (const result of results) {
    const name = nameOf(result);
    // The separator keeps "A" + "BC" apart from "AB" + "C". With a single name field the key is
    // the name itself, which is why `teamTotals` can key its known totals by `teamName`.
    const key = Object.values(name).join("\0");
    const total = totals.get(key) ?? { ...name, score: 0, players: 0, accuracyTotal: 0, accuracy: 0 };
    totals.set(key, total);
    total.score += result.score;
    total.players++;
    total.accuracyTotal += result.accuracy;
  }
  // Calculated from the sums after the loop, so known totals weigh by their players: 160 from 2
  // players plus a result of 100 gives 260 / 3, or 87.
  for (const total of totals.values()) total.accuracy = mean(total.accuracyTotal, total.players);
  return [...totals.values()];
}

/** Teams with the same name in two rooms are two teams. */
export function buildLeaderboard({ players: scores }: SharedRoom) {
  const players = rankPlayers(scores.values());
  const teams = addUp(players, ({ roomName, teamName }) => ({
    roomName: roomName || "Salle",
    teamName: teamName || "Équipe",
  }));
  return { players, teams: rank(teams.sort((a, b) => b.score - a.score || b.accuracyTotal - a.accuracyTotal)) };
}

function teamTotals({ results, totals }: RoomRound): Ranked<TeamTotal>[] {
  // Copied because `addUp` adds to these objects. Without the copy, each summary of the round
  // would add `results` to its stored totals again.
  const known = (totals?.teams ?? []).map((team): [string, TeamTotal] => [team.teamName, { ...team }]);
  const teams = addUp(results.values(), ({ teamName }) => ({ teamName: teamName || "Équipe 1" }), known);
  return rank(teams.sort((a, b) => b.score - a.score));
}

const countResults = ({ results, totals }: RoomRound): number => (totals?.playerCount ?? 0) + results.size;

export function summarizeRound(round: RoomRound) {
  const { id, title, level, operation, style, status, startsAt, finishedAt = null, seed, teams } = round;
  return {
    id,
    title,
    level: levelOfRound(level, operation),
    shownLevel: level,
    operation,
    style,
    status,
    startsAt,
    finishedAt,
    isClosed: round.isClosed,
    playerCount: countResults(round),
    teamTotals: teamTotals(round),
    seed,
    teams: teams ?? [],
  };
}

type RoundSummary = ReturnType<typeof summarizeRound>;

export function buildTournamentSummary(roundHistory: readonly RoomRound[], current: RoundSummary | null) {
  const rounds = roundHistory.map(summarizeRound);
  if (current) rounds.push(current);
  // Rounds that the class played as one team would put that team ahead of all others.
  const inTeams = rounds.filter(({ teams }) => teams.length > 1);
  // If no round had two teams, all rounds count, so a class that played as one team still gets its
  // total.
  const counted = inTeams.length ? inTeams : rounds;
  const teams = new Map<string, { teamName: string; score: number; rounds: number; players: number; sum: number }>();
  for (const { teamName, score, players, accuracy } of counted.flatMap((round) => round.teamTotals)) {
    const team = teams.get(teamName) ?? { teamName, score: 0, rounds: 0, players: 0, sum: 0 };
    teams.set(teamName, team);
    team.score += score;
    team.rounds++;
    // The same pupils play every round.
    team.players = Math.max(team.players, players);
    // Adds up the means of the rounds, so a round weighs the same whatever its number of players:
    // 80 and 91 give 171 / 2, or 86.
    team.sum += accuracy;
  }
  const cumulative = [...teams.values()].map(({ sum, ...team }) => ({ ...team, accuracy: mean(sum, team.rounds) }));
  return { rounds, cumulativeTeams: rank(cumulative.sort((a, b) => b.score - a.score)) };
}

/**
 * `archiveCurrentRound` puts the newest round first, so the first element is the latest; an empty
 * history gives null.
 */
export function buildLatestRoundDetails({ roundHistory: [latest] }: SharedRoom) {
  if (!latest) return null;
  const { id: roundId, title, level, operation, style, finishedAt = null, results } = latest;
  return { roundId, title, level, operation, style, finishedAt, players: rankPlayers(results.values()) };
}

export function buildLatestRoundSummary({ roundHistory: [latest] }: SharedRoom) {
  if (!latest) return null;
  const { id: roundId, title, finishedAt = null } = latest;
  // The teams come ranked, so the first one has won. A round with neither results nor known totals
  // has no teams, and `winner` is null.
  const [best] = teamTotals(latest);
  const winner = best
    ? { teamName: best.teamName, score: best.score, players: best.players, accuracy: best.accuracy }
    : null;
  return { roundId, title, finishedAt, winner, participantCount: countResults(latest) };
}
