// Every request, stream and beacon asks here whether the player's settings let it out. What is open closes as soon as
// they no longer do.
import { LOCAL_ROOM_SERVER_URL } from "../../core/device.ts";
import { appNetworkAllowed } from "../../core/sharing/network-policy.ts";
import { requestError } from "./request-error.ts";

interface Connection {
  url: string;
  stop: () => void;
}

const networkConnections = new Set<Connection>();

/** What is held back is written down: it may be the reason why a screen stays empty. Never with its query: tokens stand there. */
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

/** With the key that the desktop window has for the room server of its computer, which answers no other page of files. */
export function withWindowKey(url: string): string {
  const key = (globalThis as { __ROOM_SERVER_KEY__?: string }).__ROOM_SERVER_KEY__;
  if (!key || !url.startsWith(`${LOCAL_ROOM_SERVER_URL}/`)) return url;
  return `${url}${url.includes("?") ? "&" : "?"}windowKey=${key}`;
}

/** Gives what ends the watch. */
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
