// Builds what the host and the members see of a room, and sends them every change.
import { OUT_OF_TIME, type RoomView } from "../../rules/replies/room-replies.ts";
import { eventOf, hasSpoken, speakOften, writeLatest } from "../request/event-streams.ts";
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
import { aliasOf, numberedNames } from "./shown-pupils.ts";

interface Pupil {
  playerId: string;
  studentName: string;
}

const inOrder = (entries: readonly PresenceEntry[]): PresenceEntry[] =>
  [...entries].sort((a, b) => Number(b.isTeacher) - Number(a.isTeacher) || frenchOrder(a.studentName, b.studentName));

/** The whole room, with the pupils' wrong answers. */
export function buildRoomPayload(room: SharedRoom) {
  const names = numberedNames(room);
  const presence = [...room.participants.values()].map((entry) => {
    const studentName = names.get(entry.playerId);
    return studentName ? { ...entry, studentName } : entry;
  });
  const { roomCode, roomName, className, teacherName, createdAt, updatedAt, teacherChallenge, session } = room;
  const currentRound = room.currentRound && summarizeRound(room.currentRound);
  return {
    roomCode,
    roomName,
    className,
    teacherName,
    createdAt,
    updatedAt: updatedAt || createdAt,
    playerCount: room.players.size,
    teacherChallenge,
    session,
    teams: sanitizeTeams(room.teams),
    leaderboard: buildLeaderboard(room),
    presence: inOrder(presence),
    currentRound,
    tournament: buildTournamentSummary(room.roundHistory, currentRound),
    latestRoundDetails: buildLatestRoundDetails(room),
  };
}

type RoomPayload = ReturnType<typeof buildRoomPayload>;

/** Members read their own player id, and an alias in place of every other one. */
function memberPayload(room: SharedRoom, ownId: string) {
  const { leaderboard, latestRoundDetails, presence, ...payload }: RoomPayload = buildRoomPayload(room);
  const veil = <Item extends Pupil>(pupils: readonly Item[]) =>
    // JSON leaves undefined fields out. Deleting the field from each entry would be much slower.
    pupils.map((pupil) => ({
      ...pupil,
      playerId: pupil.playerId === ownId ? ownId : aliasOf(room, pupil.playerId),
      wrongAnswers: undefined,
    }));
  return {
    ...payload,
    // Only the teacher sees that a pupil has reached the parents' time limit.
    presence: veil(presence).map((entry) => (entry.status === OUT_OF_TIME ? { ...entry, status: "idle" } : entry)),
    leaderboard: { ...leaderboard, players: veil(leaderboard.players) },
    latestRoundDetails: latestRoundDetails && { ...latestRoundDetails, players: veil(latestRoundDetails.players) },
  };
}

const sharedRoomPayload = (room: SharedRoom, reader: RoomReader) =>
  reader.teacher || room.mode === "duel" ? buildRoomPayload(room) : memberPayload(room, reader.playerId);

/** The answer of every route after which the room is still open. */
export const roomReply = (room: SharedRoom, reader: RoomReader, fields?: object) => ({
  ...fields,
  latestRoundSummary: buildLatestRoundSummary(room),
  ...sharedRoomPayload(room, reader),
});

export const replyWithRoom = (
  { reply }: Exchange<RoomView>,
  room: SharedRoom,
  reader: RoomReader,
  fields?: object,
): true => reply(roomReply(room, reader, fields));

export const serializeRoomEvent = (room: SharedRoom, reader: RoomReader): string =>
  JSON.stringify({
    ok: true,
    type: "room_update",
    room: sharedRoomPayload(room, reader),
    latestRoundSummary: buildLatestRoundSummary(room),
  });

/** Serializes the room once for the host and once for all members, then puts each member's own id into that member's copy. */
function createEvents(room: SharedRoom): (reader: RoomReader) => Buffer {
  const known = new Map<boolean, Buffer | string>();
  const once = <Made extends Buffer | string>(isHost: boolean, make: () => Made): Made => {
    const made = (known.get(isHost) as Made | undefined) ?? make();
    known.set(isHost, made);
    return made;
  };
  return (reader) => {
    if (reader.teacher) return once(true, () => eventOf(serializeRoomEvent(room, reader)));
    const text = once(false, () => serializeRoomEvent(room, { ...reader, playerId: "" }));
    const own = `"playerId":${JSON.stringify(reader.playerId)}`;
    return eventOf(text.replaceAll(`"playerId":"${aliasOf(room, reader.playerId)}"`, () => own));
  };
}

/** Sends the room to all its open streams. Streams of former members are closed. */
export function broadcastRoom(server: ServerContext, room: SharedRoom): void {
  hasSpoken(room);
  const streams = server.sseClients.get(room.roomCode);
  // The room may have expired, and a new room may use its code.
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

/** For frequent reports: several changes are sent as one. */
export const broadcastOften = (server: ServerContext, room: SharedRoom): void =>
  speakOften(
    room,
    () => server.sseClients.get(room.roomCode)?.size,
    () => broadcastRoom(server, room),
  );
