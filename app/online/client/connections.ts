// Every request, stream and beacon checks here whether the player's settings allow it. Open connections are closed as soon as a
// changed setting forbids them.
import { LOCAL_ROOM_SERVER_URL } from "../../core/device.ts";
import { appNetworkAllowed } from "../../core/sharing/network-policy.ts";
import { requestError } from "./request-error.ts";

interface Connection {
  url: string;
  stop: () => void;
}

const networkConnections = new Set<Connection>();

/** Logs what is refused, because it may explain an empty screen, but without the query, which may contain tokens. */
export function mayAsk(url: string): boolean {
  if (appNetworkAllowed(url)) return true;
  console.info(`[network] held back: ${url.split("?")[0]}`);
  return false;
}

export function requireNetwork(url: string): void {
  if (mayAsk(url)) return;
  throw requestError(
    "Connexion au serveur public désactivée pour ce profil. Le jeu local et le réseau local encadré restent disponibles.",
    { code: "network_blocked" },
  );
}

/** Adds the key of the desktop window. Without it, the room server of this computer refuses pages opened from files. */
export function withWindowKey(url: string): string {
  const key = (globalThis as { __ROOM_SERVER_KEY__?: string }).__ROOM_SERVER_KEY__;
  if (!key || !url.startsWith(`${LOCAL_ROOM_SERVER_URL}/`)) return url;
  return `${url}${url.includes("?") ? "&" : "?"}windowKey=${key}`;
}

/** `stop` is called when the settings forbid `url`. Returns a function that ends the monitoring. */
export function monitorNetwork(url: string, stop: () => void): () => void {
  const connection = { url, stop };
  networkConnections.add(connection);
  return () => void networkConnections.delete(connection);
}

globalThis.addEventListener?.("tfx:settings-changed", () => {
  for (const connection of [...networkConnections]) {
    if (appNetworkAllowed(connection.url)) continue;
    networkConnections.delete(connection);
    connection.stop();
  }
});
