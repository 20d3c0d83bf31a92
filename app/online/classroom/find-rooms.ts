// Looking for the teacher's computer on the school's network.

import { LOCAL_ROOM_SERVER_URL, PAGE_SERVER_URL } from "../../core/device.ts";
import { abortAfter } from "../../core/sharing/abort-after.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { appNetworkAllowed, isEducationalLanUrl } from "../../core/sharing/network-policy.ts";
import type { ServerMeta } from "../../rules/replies/ranking-replies.ts";
import { RoomClient } from "../client/room-client.ts";

export interface DiscoveredRoom {
  roomCode: string;
  teacherName: string;
  roomName: string;
  className: string;
  playerCount: number;
  hostUrl: string;
}

interface FoundHost {
  hostUrl: string;
  meta: ServerMeta;
}

const PORT = 31845;
const PROBE_MS = 800;
const AT_ONCE = 50;
/** The device's own network first, then its neighbours: schools often have several. */
const NETWORKS = [0, -3, -2, -1, 1, 2, 3];
const PRIVATE = /^http:\/\/(10\.|192\.168\.|172\.(1[6-9]|2\d|3[01])\.)/i;

/** What the server says about itself; null when nobody answers in time. */
export const askServer = (hostUrl: string, patience = PROBE_MS) =>
  RoomClient.fetchServerMeta(hostUrl, { signal: abortAfter(patience) }).catch(() => null);

/**
 * All addresses in this device's network at which a teacher's computer may be found. `meta` comes from the device's own room
 * server.
 */
export function buildSubnetCandidates(meta: { urls?: readonly string[] } = {}): string[] {
  const own = meta.urls?.find((url) => PRIVATE.test(url)) ?? "";
  const [, address = ""] = /^http:\/\/([\d.]+)/i.exec(own) ?? [];
  const parts = address.split(".");
  if (parts.length !== 4) return [];
  const [a, b, network] = parts as [string, string, string];
  return NETWORKS.map((step) => Number(network) + step)
    .filter((third) => third >= 0 && third <= 255)
    .flatMap((third) => Array.from({ length: 254 }, (_, i) => `${a}.${b}.${third}.${i + 1}`))
    .filter((host) => host !== address);
}

async function fetchMetaFromCandidate(host: string): Promise<FoundHost | null> {
  const hostUrl = `http://${host}:${PORT}`;
  if (!isEducationalLanUrl(hostUrl) || !appNetworkAllowed(hostUrl)) return null;
  const meta = await askServer(hostUrl);
  return meta ? { hostUrl, meta } : null;
}

/** Yields the room servers in the order of their addresses. They are asked in groups of fifty. */
export async function* searchNetwork(most = Number.POSITIVE_INFINITY): AsyncGenerator<FoundHost> {
  // The maker's server knows its own network, not the school's.
  if (PAGE_SERVER_URL === ONLINE_SERVER_URL) return;
  const own = await askServer(PAGE_SERVER_URL || LOCAL_ROOM_SERVER_URL);
  const hosts = buildSubnetCandidates(own ?? {}).slice(0, most);
  for (let i = 0; i < hosts.length; i += AT_ONCE) {
    const found = await Promise.all(hosts.slice(i, i + AT_ONCE).map(fetchMetaFromCandidate));
    for (const host of found) if (host) yield host;
  }
}

/** The rooms that the last search has found. */
export const discovered: { rooms: readonly DiscoveredRoom[] } = { rooms: [] };

/** The rooms of servers that list them for everybody. This program's own server lists a room for its host only. */
export async function rechercherSallesReseau(): Promise<readonly DiscoveredRoom[]> {
  const rooms: DiscoveredRoom[] = [];
  for await (const { hostUrl, meta } of searchNetwork())
    for (const room of (meta.rooms ?? []) as Partial<DiscoveredRoom>[])
      rooms.push({ roomCode: "", teacherName: "", roomName: "", className: "", playerCount: 0, ...room, hostUrl });
  discovered.rooms = rooms;
  return rooms;
}
