// Teams that compete for a week. The best score of each pupil counts, and the attempts of a day are limited.
import { type Departure, removeKeys } from "../state/departures.ts";

export interface TeamPlayer {
  playerName: string;
  bestScore: number;
  /** Attempts in this week. */
  attempts: number;
  /** Attempts on `dailyDate`, a UTC day. */
  dailyAttempts: number;
  dailyDate: string;
}

export interface WeeklyTeam<Player extends TeamPlayer = TeamPlayer> {
  players: Map<string, Player>;
  weeklyTotal: number;
}

type TeamMembers<Player> = { players: ReadonlyMap<string, Player> };

export const attemptsOn = (day: string, player: TeamPlayer | undefined): number =>
  player?.dailyDate === day ? player.dailyAttempts : 0;

/** Sorted by score, the best first. Players without points are left out. */
export const scorersOf = <Player extends TeamPlayer>({ players }: TeamMembers<Player>): [string, Player][] =>
  [...players].filter(([, { bestScore }]) => bestScore > 0).sort(([, a], [, b]) => b.bestScore - a.bestScore);

export const averageOf = (total: number, players: number): number => (players ? Math.round(total / players) : 0);

const totalOf = ({ players }: WeeklyTeam): number =>
  [...players.values()].reduce((sum, { bestScore }) => sum + (bestScore || 0), 0);

/** Removes deleted players. Returns whether the team has changed. */
export function leaveTeam(team: WeeklyTeam, departure: Departure): boolean {
  if (!removeKeys(team.players, departure)) return false;
  team.weeklyTotal = totalOf(team);
  return true;
}

/** The fields that the player sends with every attempt. */
type Presentation<Player> = Omit<Player, Exclude<keyof TeamPlayer, "playerName">>;

export function recordAttempt<Player extends TeamPlayer>(
  team: WeeklyTeam<Player>,
  playerId: string,
  presentation: Presentation<Player>,
  { score, day, maxAttempts }: { score: number; day: string; maxAttempts: number },
) {
  const before = team.players.get(playerId);
  const attemptsUsed = attemptsOn(day, before) + 1;
  if (attemptsUsed > maxAttempts)
    return { ok: false, error: "max_attempts", attemptsUsed: maxAttempts, maxAttempts } as const;

  const newBest = score > (before?.bestScore ?? 0);
  const bestScore = newBest ? score : (before?.bestScore ?? 0);
  const counters = { bestScore, attempts: (before?.attempts ?? 0) + 1, dailyAttempts: attemptsUsed, dailyDate: day };
  team.players.set(playerId, { ...presentation, ...counters } as Player);
  if (newBest) team.weeklyTotal = totalOf(team);
  const attemptsLeft = maxAttempts - attemptsUsed;
  return { ok: true, newBest, bestScore, attemptsUsed, attemptsLeft, contribution: bestScore } as const;
}
