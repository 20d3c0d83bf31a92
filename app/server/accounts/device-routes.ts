// The player's list of devices, and the withdrawal of a lost device.
import { setImmediate as otherWork } from "node:timers/promises";
import { privateRoutes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { MAX_DEVICE_TOKENS } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken } from "../state/server-secret.ts";
import { listDevices, revokeDevice, waitForDeviceWrite } from "./account-devices.ts";
import { disconnectDevice, validateAccount } from "./accounts.ts";
import { suppliedCredential } from "./supplied-credential.ts";

/**
 * The keys are the refusal codes of revokeDevice, and each value is the status and the message for
 * the player.
 */
const REFUSALS = {
  device_not_found: [404, "Appareil introuvable."],
  current_device: [400, "Cet appareil est celui que tu utilises actuellement."],
} as const;

const devicesOf = (entry: AccountEntry, currentHash: string) => ({
  maxDevices: MAX_DEVICE_TOKENS,
  devices: listDevices(entry, currentHash),
});

async function list(exchange: Exchange<"GET /api/account/devices">): Promise<true> {
  const { server, request, query, reply, refuse } = exchange;
  const playerId = sanitizeText(query.get("playerId"));
  // Waits for a revocation in progress, whose failed write would still change the list.
  await waitForDeviceWrite(server, playerId);
  if (!exchange.requirePlayer(playerId)) return true;
  const entry = server.rankings.get(playerId)!;
  // The check above has just updated the device's visit, so the list is saved before it is shown.
  if (!(await server.saveRankings())) {
    markRankingsDirty(server);
    return refuse(503, "La liste des appareils n’a pas pu être enregistrée. Réessaie plus tard.");
  }
  const { token } = suppliedCredential(exchange);
  // While the save was awaited, the account may have been replaced or this device withdrawn, so
  // both are checked again.
  if (server.rankings.get(playerId) !== entry || !validateAccount(server, playerId, token, request))
    return refuse(403, "Token invalide");
  return reply(devicesOf(entry, hashToken(server, token)));
}

/** If the disk write fails, the device gets its access back, and the result is false. */
async function writeRevocation(server: ServerContext, playerId: string, before: Partial<AccountEntry>) {
  const entry = server.rankings.get(playerId);
  if (await server.saveRankings()) return true;
  // Restores the old fields only if the table still holds the same entry. An account registered
  // anew under this id must not inherit the devices.
  if (entry && server.rankings.get(playerId) === entry) Object.assign(entry, before);
  markRankingsDirty(server);
  return false;
}

async function revoke(exchange: Exchange<"POST /api/account/devices/revoke">): Promise<true> {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  // Another revocation may begin its write during otherWork, so the condition is tested again.
  // From the end of this loop until the write is stored in accountDeviceWrites nothing is awaited,
  // which keeps revocations of one player from overlapping.
  do {
    await waitForDeviceWrite(server, playerId);
    // Lets other waiting requests run first, because this change may still be undone.
    await otherWork();
  } while (server.accountDeviceWrites.has(playerId));
  if (!exchange.requirePlayer(playerId)) return true;

  const entry = server.rankings.get(playerId)!;
  // Taken before revokeDevice and disconnectDevice change the entry, since a failed write puts
  // these values back.
  const { tokenHash, tokenHashes, _devices, _disconnectedDevices } = entry;
  // requirePlayer has already replaced an older form of this device's hash, so the keyed hash
  // matches the stored one.
  const currentHash = hashToken(server, suppliedCredential(exchange).token);
  const revocation = revokeDevice(entry, sanitizeText(body.deviceId), currentHash);
  if (!revocation.ok) {
    const [status, error] = REFUSALS[revocation.code];
    return refuse(status, error, revocation.code);
  }
  disconnectDevice(entry, revocation.removedHash);

  const before = { tokenHash, tokenHashes, _devices, _disconnectedDevices };
  // The cleanup in finally runs asynchronously, hence after the next line has stored the promise.
  // Later requests for this player wait on that promise.
  const write = writeRevocation(server, playerId, before).finally(() => server.accountDeviceWrites.delete(playerId));
  server.accountDeviceWrites.set(playerId, write);
  return (await write)
    ? reply(devicesOf(entry, currentHash))
    : refuse(503, "L’appareil n’a pas pu être retiré. La liste précédente a été conservée.");
}

export const deviceRoutes = privateRoutes({
  "GET /api/account/devices": list,
  "POST /api/account/devices/revoke": revoke,
});
