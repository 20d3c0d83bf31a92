// The room server inside the desktop application answers its window, the browsers of its computer, and pupils on the network.
// Any web page that is open on that computer could ask it too, over a frame without an origin or a name that leads here.
import type { IncomingMessage } from "node:http";
import type { ServerContext } from "../server-context.ts";
import { safeTokenCompare } from "../state/server-secret.ts";
import { isThisMachine } from "./client-address.ts";
import { isAllowedOrigin } from "./cors-headers.ts";

/** Any other name may be a stranger's that leads here, and his page then reads every answer as its own. */
const OWN_NAME = /^(localhost|[\d.]+)(:\d+)?$/i;

const sentKey = ({ url = "" }: IncomingMessage): string | null =>
  new URLSearchParams(url.split("?")[1]).get("windowKey");

/** Where no window can open, a browser of this computer shows the page from here. No other page can name its origin. */
const isOwnPage = ({ headers: { host = "", origin }, socket }: IncomingMessage): boolean =>
  isThisMachine(socket.remoteAddress) && OWN_NAME.test(host) && origin === `http://${host}`;

/** Whether the window itself asks, or what stands for it. Never where there is no key: two that are missing would be alike. */
export const isOwnWindow = ({ windowKey }: Pick<ServerContext, "windowKey">, request: IncomingMessage): boolean =>
  Boolean(windowKey) && (safeTokenCompare(sentKey(request), windowKey) || isOwnPage(request));

/** False where no window has a key: such a server is meant for everybody. */
export function isForeignPage(server: Pick<ServerContext, "windowKey">, request: IncomingMessage): boolean {
  if (!server.windowKey || !isThisMachine(request.socket.remoteAddress)) return false;
  const { host, origin } = request.headers;
  if (host && !OWN_NAME.test(host)) return true;
  // The window's page is a file, and files have no origin either.
  if (origin === "null") return !isOwnWindow(server, request);
  return Boolean(origin) && !isAllowedOrigin(origin!);
}
