// Every request, stream and beacon asks here whether the player's settings let it out. What is open closes as soon as
// they no longer do.
import { appNetworkAllowed } from "../../core/sharing/network-policy.ts";
import { requestError } from "./request-error.ts";

interface Connection {
  url: string;
  stop: () => void;
}

const networkConnections = new Set<Connection>();

export function requireNetwork(url: string): void {
  if (appNetworkAllowed(url)) return;
  throw requestError(
    "Connexion au serveur public désactivée pour ce profil. Le jeu local et le réseau local encadré restent disponibles.",
    { code: "network_blocked" },
  );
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
