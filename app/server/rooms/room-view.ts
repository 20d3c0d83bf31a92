// A room as its readers see it, and how all of them hear of a change.
import { eventOf, writeLatest } from "../request/event-streams.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { PresenceEntry, RoomReader, SharedRoom } from "../state/room-records.ts";
import { isStillReader } from "./room-access.ts";
import {
  buildLatestRoundDetails,
  buildLatestRoundSummary,
  buildLeaderboard,
  buildTournamentSummary,
  frenchOrder,
  summarizeRound,
} from "./room-results.ts";
import { sanitizeTeams } from "./room-rules.ts";

const buildPresence = ({ participants }: SharedRoom): PresenceEntry[] =>
  [...participants.values()].sort(
    (a, b) => Number(b.isTeacher) - Number(a.isTeacher) || frenchOrder(a.studentName, b.studentName),
  );

/** The whole of it, with the pupils' wrong answers. */
export function buildRoomPayload(room: SharedRoom) {
  const { roomCode, roomName, className, teacherName, createdAt, updatedAt, teacherChallenge, session } = room;
  const currentRound = room.currentRound && summarizeRound(room.currentRound);
  return {
    ...{ roomCode, roomName, className, teacherName, createdAt, updatedAt: updatedAt || createdAt },
    playerCount: room.players.size,
    teacherChallenge,
    session,
    teams: sanitizeTeams(room.teams),
    leaderboard: buildLeaderboard(room),
    presence: buildPresence(room),
    currentRound,
    tournament: buildTournamentSummary(room.roundHistory, currentRound),
    latestRoundDetails: buildLatestRoundDetails(room),
  };
}

type RoomPayload = ReturnType<typeof buildRoomPayload>;

/** What is undefined is not sent. To leave the field out would take most of the time of an answer. */
const withoutAnswers = <Item extends { wrongAnswers: unknown }>(players: readonly Item[]) =>
  players.map((player) => ({ ...player, wrongAnswers: undefined }));

const memberPayload = ({ leaderboard, latestRoundDetails, ...payload }: RoomPayload) => ({
  ...payload,
  leaderboard: { ...leaderboard, players: withoutAnswers(leaderboard.players) },
  latestRoundDetails: latestRoundDetails && {
    ...latestRoundDetails,
    players: withoutAnswers(latestRoundDetails.players),
  },
});

export function sharedRoomPayload(room: SharedRoom, { teacher }: RoomReader) {
  const payload = buildRoomPayload(room);
  return teacher || room.mode === "duel" ? payload : memberPayload(payload);
}

/** The answer of every route that leaves the room open to its reader. */
export const roomReply = (room: SharedRoom, reader: RoomReader, fields?: object) => ({
  ...fields,
  latestRoundSummary: buildLatestRoundSummary(room),
  ...sharedRoomPayload(room, reader),
});

export const replyWithRoom = ({ reply }: Exchange, room: SharedRoom, reader: RoomReader, fields?: object): true =>
  reply(roomReply(room, reader, fields));

export const serializeRoomEvent = (room: SharedRoom, reader: RoomReader): string =>
  JSON.stringify({
    ok: true,
    type: "room_update",
    room: sharedRoomPayload(room, reader),
    latestRoundSummary: buildLatestRoundSummary(room),
  });

/** All members see the same, so there is one text for them and one for the host. */
function createEvents(room: SharedRoom): (reader: RoomReader) => Buffer {
  const events = new Map<boolean, Buffer>();
  return (reader) => {
    const known = events.get(reader.teacher);
    if (known) return known;
    const event = eventOf(serializeRoomEvent(room, reader));
    events.set(reader.teacher, event);
    return event;
  };
}

/** Rooms that have just spoken, and whether they have more to say. */
const pauses = new WeakMap<SharedRoom, { hasNews: boolean }>();

/** Tells everybody who reads the room. Whoever is no member any more is sent away. */
export function broadcastRoom(server: ServerContext, room: SharedRoom): void {
  const pause = pauses.get(room);
  if (pause) pause.hasNews = false;
  const streams = server.sseClients.get(room.roomCode);
  // It may have expired, and its code serve another room by now.
  if (!streams || server.sharedRooms.get(room.roomCode) !== room) return;
  const eventFor = createEvents(room);
  for (const stream of streams) {
    const reader = server.sharedRoomReaders.get(stream);
    if (reader && isStillReader(room, reader)) writeLatest(stream, eventFor(reader));
    else {
      streams.delete(stream);
      stream.end();
    }
  }
}

const PAUSE_PER_STREAM_MS = 16;

/**
 * For what thirty pupils report with every few answers. Each report would go to all of them: a school's network carries
 * the sum only when the room speaks the less often, the more people listen. The first report goes out at once.
 */
export function broadcastOften(server: ServerContext, room: SharedRoom): void {
  const pause = pauses.get(room);
  const listeners = server.sseClients.get(room.roomCode)?.size;
  if (!listeners) return;
  if (pause) {
    pause.hasNews = true;
    return;
  }
  broadcastRoom(server, room);
  const next = { hasNews: false };
  pauses.set(room, next);
  setTimeout(() => {
    pauses.delete(room);
    if (next.hasNews) broadcastOften(server, room);
  }, PAUSE_PER_STREAM_MS * listeners).unref();
}
