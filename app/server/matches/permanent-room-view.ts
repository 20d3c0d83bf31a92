// What a permanent room tells, and to whom: a player finds himself by his own id, and the others by nothing else than their
// place in the same answer.
import { getClientIp, networkKey } from "../request/client-address.ts";
import { eventOf } from "../request/event-streams.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { PermanentRoom, SalonReader } from "../state/room-records.ts";

export const readerOf = ({ request, query, body }: Exchange): SalonReader => ({
  playerId: sanitizeText(body.playerId) || sanitizeText(query.get("playerId")),
  network: networkKey(getClientIp(request)),
});

/** A page of an older version does not say who reads. It gets the ids of all who play at its address with such a page. */
const ownIds = ({ players }: PermanentRoom, { playerId, network }: SalonReader): string[] =>
  playerId
    ? [playerId]
    : [...players.values()].filter((player) => player.olderPageAt === network).map((p) => p.playerId);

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

export function sanitizePermanentRoom(room: PermanentRoom, reader: SalonReader) {
  const own = new Set(ownIds(room, reader));
  const places = placesIn(room);
  return describe(room, (playerId) => (own.has(playerId) ? playerId : places.get(playerId)!));
}

/** One text for all, in which each reader's own places are filled in: to write it anew for two hundred takes three times as long. */
export function createSalonNews(room: PermanentRoom): (reader: SalonReader) => Buffer {
  const places = placesIn(room);
  const view = describe(room, (playerId) => places.get(playerId)!);
  const text = JSON.stringify({ ok: true, type: "permanent_room_update", room: view });
  const known = new Map<string, Buffer>();
  return (reader) => {
    const own = ownIds(room, reader).filter((playerId) => places.has(playerId));
    const key = own.join("\n");
    const event = known.get(key) ?? eventOf(own.reduce((news, id) => fillIn(news, places.get(id)!, id), text));
    known.set(key, event);
    return event;
  };
}

/** Only where an id stands: a player may call himself "place_1". */
const fillIn = (news: string, place: string, playerId: string): string =>
  ['"playerId":', "[", ","].reduce(
    (text, before) => text.replaceAll(`${before}"${place}"`, () => before + JSON.stringify(playerId)),
    news,
  );
