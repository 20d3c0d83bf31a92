// The room server of the desktop application answers its own window, browsers on the same computer, and pupils on the network.
// Any other web page open on that computer could also send requests: from a frame without an origin, or through a domain name
// that points to this computer.
import type { IncomingMessage } from "node:http";
import type { ServerContext } from "../server-context.ts";
import { safeTokenCompare } from "../state/server-secret.ts";
import { isThisMachine } from "./client-address.ts";
import { isAllowedOrigin } from "./cors-headers.ts";

/** Any other name may be a domain that points to this computer, and its page could read every answer. */
const OWN_NAME = /^(localhost|[\d.]+)(:\d+)?$/i;

const sentKey = ({ url = "" }: IncomingMessage): string | null =>
  new URLSearchParams(url.split("?")[1]).get("windowKey");

/** If no window can open, a browser on this computer shows the page from this server. No other page sends this origin. */
const isOwnPage = ({ headers: { host = "", origin }, socket }: IncomingMessage): boolean =>
  isThisMachine(socket.remoteAddress) && OWN_NAME.test(host) && origin === `http://${host}`;

/**
 * Whether the request comes from the desktop window or the browser that replaces it. False without a key, because a missing key
 * would match a missing one.
 */
export const isOwnWindow = ({ windowKey }: Pick<ServerContext, "windowKey">, request: IncomingMessage): boolean =>
  Boolean(windowKey) && (safeTokenCompare(sentKey(request), windowKey) || isOwnPage(request));

/** Always false for servers without a window key, which are public. */
export function isForeignPage(server: Pick<ServerContext, "windowKey">, request: IncomingMessage): boolean {
  if (!server.windowKey || !isThisMachine(request.socket.remoteAddress)) return false;
  const { host, origin } = request.headers;
  if (host && !OWN_NAME.test(host)) return true;
  // The window's page is a file, so it has the origin "null" like any other file.
  if (origin === "null") return !isOwnWindow(server, request);
  return Boolean(origin) && !isAllowedOrigin(origin!);
}
