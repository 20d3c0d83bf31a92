// The course of a knockout tournament. Each round ends with its last match or at its deadline.
import { randomUUID } from "node:crypto";
import { HOUR_MS } from "../../core/durations.ts";
import { chance, shuffled } from "../../rules/draws.ts";
import { dateNow } from "../date-now.ts";
import type { ServerContext } from "../server-context.ts";
import { TOURNAMENT_ROUND_MS } from "../server-limits.ts";
import type { Tournament, TournamentMatch } from "../state/class-records.ts";
import { mayEnd } from "../state/trusted-clock.ts";

const MAX_SEED = 999_999_999;
/** Timers stop while the computer sleeps, but deadlines do not. So the timers check the deadline at least this often. */
const LONGEST_WAIT = HOUR_MS;

/**
 * 5 gives 2 to the power of 3, which is 8, while 4 stays 4.
 */
const nextPowerOf2 = (count: number): number => 2 ** Math.ceil(Math.log2(count));

/** Pairs neighbouring slots. Null is an empty slot, and its opponent advances without a match. */
const generateRoundMatches = (slots: readonly (string | null)[], roundNum: number): TournamentMatch[] =>
  Array.from({ length: slots.length / 2 }, (_, i) => {
    const [playerA, playerB] = [slots[2 * i]!, slots[2 * i + 1]!];
    // Only the second slot can be empty, because startTournament puts each null right after its
    // player, and later rounds are filled with winners.
    const isBye = playerB === null;
    return {
      matchId: `r${roundNum}m${i}_${randomUUID().slice(0, 8)}`,
      roundNum,
      playerA,
      playerB,
      scoreA: null,
      scoreB: null,
      accuracyA: null,
      accuracyB: null,
      submittedA: isBye,
      submittedB: false,
      winnerId: isBye ? playerA : null,
      seedQuestions: chance(0, MAX_SEED),
      status: isBye ? "finished" : "pending",
    };
  });

/** A player who has not played loses. If both results are equal, chance decides. */
export function finalizeMatch(match: TournamentMatch): void {
  // Matches without an opponent and matches already decided keep their winner when the deadline
  // runs through the whole round.
  if (match.status === "finished") return;
  const { playerA, playerB, submittedA, submittedB } = match;
  match.scoreA ??= 0;
  match.scoreB ??= 0;
  // Each line counts only if the ones before it give 0. A pupil who played and scored 0 thus beats
  // one who did not play. The last line turns a draw of 0 or 1 into -0.5 or 0.5, so there is
  // always a winner.
  const lead =
    Number(submittedA) - Number(submittedB) ||
    match.scoreA - match.scoreB ||
    (match.accuracyA ?? 0) - (match.accuracyB ?? 0) ||
    chance(0, 1) - 0.5;
  match.winnerId = lead > 0 ? playerA : playerB;
  match.status = "finished";
}

/**
 * The number of slots must be a power of two, or the pairs and the number of rounds would not come
 * out even.
 */
function openRound(server: ServerContext, tournament: Tournament, slots: readonly (string | null)[]): void {
  // Rounds count from 0, and the total stays the same throughout: 8 slots in round 0 give 0 + 3,
  // and 4 slots in round 1 give 1 + 2.
  const roundNum = tournament.rounds.length;
  tournament.rounds.push({
    roundNum,
    totalRounds: roundNum + Math.log2(slots.length),
    deadline: new Date(server.now() + TOURNAMENT_ROUND_MS).toISOString(),
    matches: generateRoundMatches(slots, roundNum),
  });
  // Must be set before the timer is scheduled, which reads the deadline of the current round.
  tournament.currentRound = roundNum;
  scheduleTournamentDeadline(server, tournament);
}

/**
 * Called after each result and at the deadline. It does nothing while a match is open, so callers
 * need not check first.
 */
export function tryAdvanceTournament(server: ServerContext, tournament: Tournament): void {
  const { matches } = tournament.rounds[tournament.currentRound]!;
  if (matches.some(({ status }) => status !== "finished")) return;
  // The order of the matches is kept, so the winners of matches 0 and 1 meet next.
  const winners = matches.map(({ winnerId }) => winnerId);
  if (winners.length > 1) openRound(server, tournament, winners);
  else {
    Object.assign(tournament, { status: "finished", endedAt: dateNow(server), winner: winners[0] });
    // The status is no longer active, so this only removes the timer.
    scheduleTournamentDeadline(server, tournament);
  }
}

/** Starts a tournament of at least two pupils. If their number is no power of two, the first ones skip the first round. */
export function startTournament(
  server: ServerContext,
  pupils: readonly string[],
  about: Pick<Tournament, "teacherId" | "classId" | "className" | "niveau" | "operation" | "style">,
): Tournament {
  const players = shuffled(pupils).map((playerId, seed) => ({ playerId, seed }));
  // 5 players give 8 - 5 = 3 free places.
  const byes = nextPowerOf2(players.length) - players.length;
  const tournament: Tournament = {
    id: randomUUID(),
    ...about,
    createdAt: dateNow(server),
    endedAt: null,
    players,
    rounds: [],
    currentRound: 0,
    status: "active",
    winner: null,
  };
  server.tournaments.set(tournament.id, tournament);
  // With 5 players, seeds 0 to 2 each get an empty slot beside them and seeds 3 and 4 meet, which
  // fills 8 slots.
  const slots = players.flatMap(({ playerId, seed }) => (seed < byes ? [playerId, null] : [playerId]));
  openRound(server, tournament, slots);
  return tournament;
}

export function deleteTournament({ tournaments, tournamentTimers }: ServerContext, id: string): void {
  // A timer left running would still hold the tournament and go on playing its rounds after the
  // deletion.
  clearTimeout(tournamentTimers.get(id));
  tournamentTimers.delete(id);
  tournaments.delete(id);
}

/**
 * Replaces the tournament's timer, so there is at most one for each. The callback either schedules
 * itself again or closes the round, and tryAdvanceTournament then schedules the next step.
 */
function scheduleTournamentDeadline(server: ServerContext, tournament: Tournament): void {
  const { now, tournamentTimers } = server;
  clearTimeout(tournamentTimers.get(tournament.id));
  tournamentTimers.delete(tournament.id);
  if (tournament.status !== "active") return;
  const { deadline, matches } = tournament.rounds[tournament.currentRound]!;
  const look = () => {
    if (Date.parse(deadline) > now() || !mayEnd(server)) scheduleTournamentDeadline(server, tournament);
    else {
      for (const match of matches) finalizeMatch(match);
      tryAdvanceTournament(server, tournament);
    }
  };
  const left = Date.parse(deadline) - now();
  // With 48 hours left, the first look comes after one hour. Once the deadline has passed, for
  // example while mayEnd still says no, it also waits an hour instead of firing again at once.
  const wait = left > 0 ? Math.min(left, LONGEST_WAIT) : LONGEST_WAIT;
  // unref lets the process exit although a round is still running.
  tournamentTimers.set(tournament.id, setTimeout(look, wait).unref());
}
