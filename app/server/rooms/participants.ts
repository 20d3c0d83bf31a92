// Who is in a room, and what he is doing there.
import { dateNow } from "../date-now.ts";
import { isSafePlayerId, sanitizeNumber, sanitizeText, shortText, shownText } from "../request/sanitize.ts";
import type { Exchange, JsonBody, ServerContext } from "../server-context.ts";
import { MAX_PLAUSIBLE_SCORE } from "../server-limits.ts";
import type { PresenceEntry, SharedRoom } from "../state/room-records.ts";
import { sanitizeTeams } from "./room-rules.ts";
import { bestScoreIn } from "./rounds.ts";

/** More than a class in which everybody starts anew all day; whoever sends invented players fills no memory. */
const MAX_PARTICIPANTS = 1000;

/** The whole class reads it. */
export const pupilName = (value: unknown): string => shownText(value, "Élève");

/** False after a refusal. Who has gone gives way, first without a result. */
export function requirePlace({ refuse }: Exchange, room: SharedRoom, playerId: string): boolean {
  const { participants, memberAccess, players } = room;
  for (const hasResult of [false, true]) {
    if (participants.size < MAX_PARTICIPANTS || participants.has(playerId)) break;
    for (const [id, { isTeacher }] of participants) {
      if (isTeacher || memberAccess.has(id) || players.has(id) !== hasResult) continue;
      participants.delete(id);
      players.delete(id);
    }
  }
  return (
    participants.has(playerId) ||
    participants.size < MAX_PARTICIPANTS ||
    !refuse(429, "La salle a atteint sa capacité d’accueil.")
  );
}

/** The team that he has chosen. Who has chosen none fills the smallest, until a round begins. */
export function teamFor(room: SharedRoom, playerId: string, chosen?: unknown): string {
  const teams = sanitizeTeams(room.teams);
  const wanted = shortText(chosen);
  if (teams.includes(wanted)) return wanted;
  const sizes = new Map(teams.map((team) => [team, 0]));
  for (const { playerId: other, teamName, isTeacher, status } of room.participants.values())
    if (other !== playerId && !isTeacher && status !== "left" && sizes.has(teamName))
      sizes.set(teamName, sizes.get(teamName)! + 1);
  const smallest = teams.reduce((least, team) => (sizes.get(team)! < sizes.get(least)! ? team : least));
  const known = room.participants.get(playerId)?.teamName ?? "";
  return sizes.has(known) && (room.currentRound || sizes.get(known) === sizes.get(smallest)) ? known : smallest;
}

/** By player id, the round that somebody calculates in, which need not be the one that runs. */
const playedRounds = new WeakMap<SharedRoom, Map<string, string>>();

/** What somebody has reached so far. While a round runs, that is what he has reached in it: undefined leaves it as it was. */
export function pointsInRound(room: SharedRoom, playerId: string, sent: JsonBody): unknown {
  const known = playedRounds.get(room) ?? new Map<string, string>();
  playedRounds.set(room, known);
  const { currentRound } = room;
  const isPlaying = sent.status === "playing_round";
  // Older pages do not name it.
  const named = shortText(sent.sharedRoundId);
  if (isPlaying && (named || !known.has(playerId))) known.set(playerId, named || (currentRound?.id ?? ""));
  const played = known.get(playerId);
  // Older pages calculate on in a round that is over, and say so only when they are through.
  if (!isPlaying) known.delete(playerId);
  return !currentRound || played === currentRound.id ? sent.lastScore : undefined;
}

type SentPresence = { [Field in keyof PresenceEntry]?: unknown };

/** What is not sent stays as it was. */
export function ensureParticipant(server: ServerContext, room: SharedRoom, sent: SentPresence): PresenceEntry | null {
  const playerId = sanitizeText(sent.playerId);
  if (!isSafePlayerId(playerId)) return null;
  const known = room.participants.get(playerId);
  const isTeacher = sent.isTeacher === true || known?.isTeacher === true;
  const best = room.currentRound ? bestScoreIn(server, room.currentRound) : MAX_PLAUSIBLE_SCORE;
  const score = Math.round(sanitizeNumber(sent.lastScore, known?.lastScore ?? 0));
  const entry: PresenceEntry = {
    playerId,
    studentName: pupilName(sent.studentName || known?.studentName),
    teamName: teamFor(room, playerId, sent.teamName),
    roomName: room.roomName || "Salle A",
    isTeacher,
    status: shownText(sent.status || known?.status, isTeacher ? "host" : "connected"),
    lastScore: Math.min(Math.max(0, score), best),
    updatedAt: dateNow(server),
  };
  room.participants.set(playerId, entry);
  return entry;
}
