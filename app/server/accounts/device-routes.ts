// The player's list of devices, and the withdrawal of a lost one.
import type { IncomingMessage, ServerResponse } from "node:http";
import { setImmediate as otherWork } from "node:timers/promises";
import { readBody } from "../request/request-body.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { refuse, sendJson } from "../request/send-json.ts";
import { markRankingsDirty, type RouteFamily, type ServerContext } from "../server-context.ts";
import { MAX_DEVICE_TOKENS } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken } from "../state/server-secret.ts";
import { listDevices, revokeDevice, waitForDeviceWrite } from "./account-devices.ts";
import { validateAccount } from "./accounts.ts";
import { requirePlayer } from "./auth-guards.ts";
import { suppliedCredential } from "./supplied-credential.ts";

type Reply = (server: ServerContext, request: IncomingMessage, response: ServerResponse, url: URL) => Promise<true>;

const REFUSALS = {
  device_not_found: [404, "Appareil introuvable."],
  current_device: [400, "Cet appareil est celui que tu utilises actuellement."],
} as const;

const sendDevices = (response: ServerResponse, entry: AccountEntry, currentHash: string): true =>
  sendJson(response, 200, { ok: true, maxDevices: MAX_DEVICE_TOKENS, devices: listDevices(entry, currentHash) });

const list: Reply = async (server, request, response, url) => {
  const playerId = sanitizeText(url.searchParams.get("playerId"));
  await waitForDeviceWrite(server, playerId);
  if (!requirePlayer(server, request, response, url, playerId)) return true;
  const entry = server.rankings.get(playerId)!;
  if (!(await server.saveRankings())) {
    markRankingsDirty(server);
    return refuse(response, 503, "La liste des appareils n’a pas pu être enregistrée. Réessaie plus tard.");
  }
  const { token } = suppliedCredential(request, url);
  if (server.rankings.get(playerId) !== entry || !validateAccount(server, playerId, token, request))
    return refuse(response, 403, "Token invalide");
  return sendDevices(response, entry, hashToken(server, token));
};

/** False: the disk refused it, and the device has its access back. */
async function writeRevocation(server: ServerContext, playerId: string, before: Partial<AccountEntry>) {
  const entry = server.rankings.get(playerId);
  if (await server.saveRankings()) return true;
  if (entry && server.rankings.get(playerId) === entry) Object.assign(entry, before);
  markRankingsDirty(server);
  return false;
}

const revoke: Reply = async (server, request, response, url) => {
  const body = await readBody(server, request, response);
  if (!body) return true;
  const playerId = sanitizeText(body.playerId);
  do {
    await waitForDeviceWrite(server, playerId);
    // The others who waited go first: they must not meet a change that may still be undone.
    await otherWork();
  } while (server.accountDeviceWrites.has(playerId));
  if (!requirePlayer(server, request, response, url, playerId, body)) return true;

  const entry = server.rankings.get(playerId)!;
  const { tokenHash, tokenHashes, _devices } = entry;
  const currentHash = hashToken(server, suppliedCredential(request, url, body).token);
  const revocation = revokeDevice(entry, sanitizeText(body.deviceId), currentHash);
  if (!revocation.ok) {
    const [status, error] = REFUSALS[revocation.code];
    return refuse(response, status, error, revocation.code);
  }
  if (tokenHash === revocation.removedHash) delete entry.tokenHash;
  entry.tokenHashes = tokenHashes?.filter((hash) => hash !== revocation.removedHash);

  const write = writeRevocation(server, playerId, { tokenHash, tokenHashes, _devices }).finally(() =>
    server.accountDeviceWrites.delete(playerId),
  );
  server.accountDeviceWrites.set(playerId, write);
  return (await write)
    ? sendDevices(response, entry, currentHash)
    : refuse(response, 503, "L’appareil n’a pas pu être retiré. La liste précédente a été conservée.");
};

export const deviceRoutes: RouteFamily = (server) => async (request, response, url) => {
  const reply =
    request.method === "GET" && url.pathname === "/api/account/devices"
      ? list
      : request.method === "POST" && url.pathname === "/api/account/devices/revoke"
        ? revoke
        : undefined;
  if (!reply) return false;
  response.setHeader("Cache-Control", "no-store");
  return reply(server, request, response, url);
};
