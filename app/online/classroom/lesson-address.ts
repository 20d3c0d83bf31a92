// The addresses at which a pupil's browser finds the lesson.
import { PAGE_SERVER_URL } from "../../core/device.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { askServer } from "./find-rooms.ts";

/** Browsers add "http://" to an IP address, but search the web for a name without it. */
const asTyped = (url: string): string => url.replace(/^http:\/\/(?=\d+(\.\d+){3}(:|$))/, "");

/**
 * The addresses as pupils type them, the most reachable first. Loopback addresses work on the teacher's computer only and are
 * left out.
 */
export async function addressesOf(hostUrl: string): Promise<readonly string[]> {
  if (hostUrl === ONLINE_SERVER_URL && PAGE_SERVER_URL !== hostUrl) return [];
  const isOwn = (url: string) => /^https?:\/\/(localhost|127\.|\[::1\])/.test(url);
  const found = isOwn(hostUrl) ? ((await askServer(hostUrl))?.urls ?? []).filter((url) => !isOwn(url)) : [hostUrl];
  return found.map(asTyped);
}
