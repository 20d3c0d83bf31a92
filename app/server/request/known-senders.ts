// When a network address has exceeded its limit, only known senders are accepted. They are checked with the credentials that
// the route needs anyway. The check costs one hash at most, a tenth of the time of the request.
import { validateAccount } from "../accounts/accounts.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { findRoom, roomReader } from "../rooms/room-access.ts";
import type { Exchange } from "../server-context.ts";
import { countForSender, senderOf } from "./request-rates.ts";
import { sanitizeText } from "./sanitize.ts";
import { isOwnWindow } from "./window-key.ts";

const ROOM = /^\/api\/rooms\/([^/]+)(\/join$)?/;

const WHO_ASKS = ["teacherId", "parentId", "playerId"];

/** Whether the request joins an existing room: a sender who knows its code was invited. */
export function hasRoomCode({ server, path }: Exchange): boolean {
  const [, code, joins] = ROOM.exec(path) ?? [];
  return joins !== undefined && findRoom(server, code!) !== undefined;
}

/** Before joining a room, the page checks whether the server exists. Answering is as fast as refusing. */
const looksForServer = ({ request, path }: Exchange): boolean =>
  path === "/api/meta" && !request.headers["x-room-admin-key"];

/** Must be called after the body was read. */
export function isKnownSender(exchange: Exchange): boolean {
  if (hasRoomCode(exchange) || looksForServer(exchange)) return true;
  const { server, request, path, query, body } = exchange;
  // Any web page open on a teacher's computer could use up its limit, so the desktop window is counted separately.
  if (isOwnWindow(server, request)) {
    countForSender(server, request, "window");
    return true;
  }
  const room = findRoom(server, ROOM.exec(path)?.[1] ?? "");
  if (room && room.mode !== "duel" && roomReader(exchange, room)) return senderOf(request) !== undefined;
  const { token } = suppliedCredential(exchange);
  const named = WHO_ASKS.map((name) => sanitizeText(body[name]) || sanitizeText(query.get(name))).find(Boolean);
  const playerId = server.provenTokens.get(token)?.playerId ?? named;
  if (playerId && token) server.rankings.atOnce(() => validateAccount(server, playerId, token, request));
  return senderOf(request) !== undefined;
}
