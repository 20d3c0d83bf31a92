// Where a pupil's browser finds the lesson.
import { PAGE_SERVER_URL } from "../../core/device.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { askServer } from "./find-rooms.ts";

/** Browsers add what is missing to a number, but would look up a name. */
const asTyped = (url: string): string => url.replace(/^http:\/\/(?=\d+(\.\d+){3}(:|$))/, "");

/** As they are typed, the one that most pupils can reach first. A computer knows itself by a name that nobody else can use. */
export async function addressesOf(hostUrl: string): Promise<readonly string[]> {
  if (hostUrl === ONLINE_SERVER_URL && PAGE_SERVER_URL !== hostUrl) return [];
  const isOwn = (url: string) => /^https?:\/\/(localhost|127\.|\[::1\])/.test(url);
  const found = isOwn(hostUrl) ? ((await askServer(hostUrl))?.urls ?? []).filter((url) => !isOwn(url)) : [hostUrl];
  return found.map(asTyped);
}
