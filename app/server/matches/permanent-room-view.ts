// The view of a permanent room. It contains the id of its reader; all other ids are replaced by "place_1" and so on.
import { eventOf } from "../request/event-streams.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { PermanentRoom } from "../state/room-records.ts";

/** The id of the reader, or "" when the request names none. */
export const readerOf = ({ query, body }: Exchange): string =>
  sanitizeText(body.playerId) || sanitizeText(query.get("playerId"));

function placesIn({ players, submittedPlayerIds, lastResults }: PermanentRoom): Map<string, string> {
  const ranked = lastResults?.players.map(({ playerId }) => playerId) ?? [];
  const ids = new Set([...players.keys(), ...submittedPlayerIds, ...ranked]);
  return new Map(Array.from(ids, (playerId, i) => [playerId, `place_${i + 1}`]));
}

function describe(room: PermanentRoom, idOf: (playerId: string) => string) {
  const { level, phase, roundNum, operation, style, seed, joinDeadline, roundEndsAt } = room;
  const { players, submittedPlayerIds, lastResults } = room;
  return {
    level,
    phase,
    roundNum,
    operation,
    style,
    seed,
    joinDeadline,
    roundEndsAt,
    playerCount: players.size,
    players: Array.from(players.values(), ({ playerId, playerName }) => ({ playerId: idOf(playerId), playerName })),
    submittedPlayerIds: submittedPlayerIds.map(idOf),
    submittedCount: submittedPlayerIds.length,
    lastResults: lastResults && {
      ...lastResults,
      players: lastResults.players.map((result) => ({ ...result, playerId: idOf(result.playerId) })),
    },
  };
}

export function sanitizePermanentRoom(room: PermanentRoom, reader: string) {
  const places = placesIn(room);
  return describe(room, (playerId) => (playerId === reader ? playerId : places.get(playerId)!));
}

/** Creates the JSON text once and fills in the id of each reader: 200 separate texts would take three times as long. */
export function createSalonNews(room: PermanentRoom): (reader: string) => Buffer {
  const places = placesIn(room);
  const view = describe(room, (playerId) => places.get(playerId)!);
  const text = JSON.stringify({ ok: true, type: "permanent_room_update", room: view });
  const forStrangers = eventOf(text);
  return (reader) => {
    const place = places.get(reader);
    return place === undefined ? forStrangers : eventOf(fillIn(text, place, reader));
  };
}

/** Only ids are replaced, because a player may have the name "place_1". */
const fillIn = (news: string, place: string, playerId: string): string =>
  ['"playerId":', "[", ","].reduce(
    (text, before) => text.replaceAll(`${before}"${place}"`, () => before + JSON.stringify(playerId)),
    news,
  );
