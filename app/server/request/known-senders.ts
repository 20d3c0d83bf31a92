// Beyond the limit of his address only who is known gets through. His proof is the one that the route will ask for again: a
// hash at most, which takes a tenth of the request itself.
import { validateAccount } from "../accounts/accounts.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { findRoom, roomReader } from "../rooms/room-access.ts";
import type { Exchange } from "../server-context.ts";
import { countForSender, senderOf } from "./request-rates.ts";
import { sanitizeText } from "./sanitize.ts";
import { isOwnWindow } from "./window-key.ts";

const ROOM = /^\/api\/rooms\/([^/]+)(\/join$)?/;

const WHO_ASKS = ["teacherId", "parentId", "playerId"];

/** Whether the path enters a room that exists: whoever has its code was invited. */
export function hasRoomCode({ server, path }: Exchange): boolean {
  const [, code, joins] = ROOM.exec(path) ?? [];
  return joins !== undefined && findRoom(server, code!) !== undefined;
}

/** Who enters a room asks first whether there is a server, and its answer takes no longer than a refusal. */
const looksForServer = ({ request, path }: Exchange): boolean =>
  path === "/api/meta" && !request.headers["x-room-admin-key"];

/** The body has been read. */
export function isKnownSender(exchange: Exchange): boolean {
  if (hasRoomCode(exchange) || looksForServer(exchange)) return true;
  const { server, request, path, query, body } = exchange;
  // Any web page open on a teacher's computer can use up what its address may send.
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
