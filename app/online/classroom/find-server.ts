// Which server has the room of a code.
import { LOCAL_ROOM_SERVER_URL, PAGE_SERVER_URL } from "../../core/device.ts";
import { abortAfter } from "../../core/sharing/abort-after.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { appNetworkAllowed } from "../../core/sharing/network-policy.ts";
import { addressOf } from "../../rules/replies/request-address.ts";
import { inTime } from "../client/in-time.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { discovered, searchNetwork } from "./find-rooms.ts";

export const ANSWER_MS = 2500;
/** Other addresses in the device's own network. */
const NEAREST_HOSTS = 253;

export const mayBeAsked = (hostUrl: string): boolean => appNetworkAllowed(addressOf(hostUrl, "GET /api/meta", {}));

/** `known`: the server of the pupil's last lesson. */
export function likelyServers(code: string, known: string): string[] {
  return [
    ...discovered.rooms.filter(({ roomCode }) => roomCode === code).map(({ hostUrl }) => hostUrl),
    // The school's server, when this page was loaded from it.
    PAGE_SERVER_URL || LOCAL_ROOM_SERVER_URL,
    known,
    ONLINE_SERVER_URL,
  ];
}

interface Found {
  server?: string | undefined;
  /** The error of a server that may have the room but did not answer as a room server does. */
  failure?: RoomRequestError;
}

/**
 * Whether the refusal comes from the room itself. "Too many wrong codes" does not: a server without the room says so to a
 * whole school that asks it for the same code.
 */
const isOfRoom = ({ status = 0, code }: RoomRequestError): boolean =>
  status === 403 || status === 410 || code === "room_full";

/**
 * Returns the first server that lets the pupil in, else one that has the room and refuses, with its reason. When there is
 * neither, the installed program asks the computers of its network.
 */
export async function findServer(code: string, servers: readonly string[]): Promise<Found> {
  let refusing: string | undefined;
  let failure: RoomRequestError | undefined;
  const note = (hostUrl: string, error: RoomRequestError) => {
    // A teacher's computer that does not answer is switched off: that is no error to report.
    if (error.status !== 404 && (error.status || hostUrl === ONLINE_SERVER_URL)) failure = error;
    return false;
  };
  const answers = (hostUrl: string) =>
    RoomClient.fetchServerMeta(hostUrl, { signal: abortAfter(ANSWER_MS) }).then(
      () => true,
      (error) => note(hostUrl, error),
    );
  const letsIn = async (hostUrl: string) => {
    try {
      await inTime(RoomClient.fetchSharedLeaderboard(hostUrl, code));
      return true;
    } catch (error) {
      if (isOfRoom(error as RoomRequestError)) refusing ??= hostUrl;
      return note(hostUrl, error as RoomRequestError);
    }
  };
  const asked = new Set(servers.filter(mayBeAsked));
  for (const hostUrl of asked) {
    // The server that this page came from is running, even when it is too busy to answer in time.
    const isThere = hostUrl === PAGE_SERVER_URL || (await answers(hostUrl));
    if (isThere && (await letsIn(hostUrl))) return { server: hostUrl };
  }
  if (refusing) return { server: refusing };
  if (!PAGE_SERVER_URL)
    for await (const { hostUrl } of searchNetwork(NEAREST_HOSTS))
      if (!asked.has(hostUrl) && (await letsIn(hostUrl))) return { server: hostUrl };
  return { server: refusing, ...(failure && { failure }) };
}
