// The device and the program that show the page. Read once.
import { version } from "../../package.json";
import { ONLINE_SERVER_URL, SITE_HOSTS } from "./sharing/addresses.ts";

const { userAgent: browser = "", maxTouchPoints = 0 }: Partial<Navigator> = globalThis.navigator ?? {};

/** An iPad identifies itself as a Mac, but no Mac has a touch screen. */
export const IS_IOS = /iPhone|iPad|iPod/i.test(browser) || (/Macintosh/.test(browser) && maxTouchPoints > 1);
/** On phones and tablets, answers are typed on the page's own keypad. */
export const IS_MOBILE_APP = IS_IOS || /Android/i.test(browser);

/**
 * The desktop window passes its version, and the state of its room server, in the page's address. Anybody can send a link with
 * another address, and the version is shown on the screen, so only a version number is accepted.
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
  // The public site only serves the page. Rooms and accounts are on the maker's server, with its rules.
  return SITE_HOSTS.includes(host) ? ONLINE_SERVER_URL : origin;
}

/**
 * The server from which a browser loaded the page. Empty in the desktop window and the phone application, which load it from a
 * file.
 */
export const PAGE_SERVER_URL = findPageServer();
/** Phones and tablets cannot run a room server themselves. */
export const CAN_HOST_ROOM = PAGE_SERVER_URL !== "" || (!IS_MOBILE_APP && APP_ROOM_SERVER_STATUS === "ready");
