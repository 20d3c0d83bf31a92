// The participants of a room and their status.
import { dateNow } from "../date-now.ts";
import { isSafePlayerId, sanitizeNumber, sanitizeText, shortText, shownText } from "../request/sanitize.ts";
import type { Exchange, JsonBody, ServerContext } from "../server-context.ts";
import { MAX_PLAUSIBLE_SCORE } from "../server-limits.ts";
import type { PresenceEntry, SharedRoom } from "../state/room-records.ts";
import { sanitizeTeams } from "./room-rules.ts";
import { bestScoreIn } from "./rounds.ts";

/** More than any class needs in a day. The limit keeps invented players from filling the memory. */
const MAX_PARTICIPANTS = 1000;

/** The name as the whole class may read it. */
export const pupilName = (value: unknown): string => shownText(value, "Élève");

/** Returns false after a refusal. In a full room, pupils who have left are removed, first those without a result. */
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

/** The team that the pupil has chosen, else the smallest one. During a round the pupil keeps the same team. */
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

/** By player id, the round that the player is in. It may be an earlier one than the current round. */
const playedRounds = new WeakMap<SharedRoom, Map<string, string>>();

/** The score to show for a player. During a round, points of another game do not count: undefined keeps the last score. */
export function pointsInRound(room: SharedRoom, playerId: string, sent: JsonBody): unknown {
  const known = playedRounds.get(room) ?? new Map<string, string>();
  playedRounds.set(room, known);
  const { currentRound } = room;
  const isPlaying = sent.status === "playing_round";
  // Reports that come with an answer do not name the round.
  const named = shortText(sent.sharedRoundId);
  if (isPlaying && (named || !known.has(playerId))) known.set(playerId, named || (currentRound?.id ?? ""));
  const played = known.get(playerId);
  // Any other status says that the player has left the round or finished it.
  if (!isPlaying) known.delete(playerId);
  return !currentRound || played === currentRound.id ? sent.lastScore : undefined;
}

type SentPresence = { [Field in keyof PresenceEntry]?: unknown };

/** Fields that were not sent keep their value. */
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
