// What the page runs on, read once.
import { version } from "../../package.json";
import { ONLINE_SERVER_URL, SITE_HOSTS } from "./sharing/addresses.ts";

const { userAgent: browser = "", maxTouchPoints = 0 }: Partial<Navigator> = globalThis.navigator ?? {};

/** An iPad calls itself a Mac, but no Mac can be touched. */
export const IS_IOS = /iPhone|iPad|iPod/i.test(browser) || (/Macintosh/.test(browser) && maxTouchPoints > 1);
/** Phones and tablets: answers are typed on a keypad of our own. */
export const IS_MOBILE_APP = IS_IOS || /Android/i.test(browser);

/**
 * The desktop window says in the page's address which version runs, and whether its room server does. Anybody can send a
 * link with an address of his own, and the version is shown: no other words may stand there.
 */
export function getRuntimeAppVersion(search = "", fallbackVersion = "1.0.0"): string {
  const version = new URLSearchParams(search).get("appVersion") ?? "";
  return /^\d+(\.\d+){0,3}(-[\w.]{1,20})?$/.test(version) ? version : fallbackVersion;
}

const search = globalThis.location?.search ?? "";
export const APP_VERSION = getRuntimeAppVersion(search, version);
export const APP_ROOM_SERVER_STATUS = new URLSearchParams(search).get("roomServerStatus") ?? "ready";

/** The room server that the desktop window runs on the same computer. */
export const LOCAL_ROOM_SERVER_URL = "http://127.0.0.1:31845";

function findPageServer(): string {
  const { protocol = "", host = "", origin = "" }: Partial<Location> = globalThis.location ?? {};
  if (!/^https?:$/.test(protocol) || "Capacitor" in globalThis) return "";
  // The site only shows the page: rooms and accounts are on the maker's server, with its rules.
  return SITE_HOSTS.includes(host) ? ONLINE_SERVER_URL : origin;
}

/** The server that has brought this page to a browser. Desktop window and phone application have it from a file: "". */
export const PAGE_SERVER_URL = findPageServer();
/** A tablet cannot run a room server itself. */
export const CAN_HOST_ROOM = PAGE_SERVER_URL !== "" || (!IS_MOBILE_APP && APP_ROOM_SERVER_STATUS === "ready");
