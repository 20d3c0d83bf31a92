// The conquest and the academy answer their own paths; the server lends them its transport and its accounts.
import { validateAccount } from "./accounts/accounts.ts";
import { requirePlayer } from "./accounts/auth-guards.ts";
import { suppliedCredential } from "./accounts/supplied-credential.ts";
import { readBody } from "./request/request-body.ts";
import { sanitizeText } from "./request/sanitize.ts";
import { sendJson } from "./request/send-json.ts";
import type { AcademyOptions, ConquestTransport, ServerContext, ServiceTransport } from "./server-context.ts";

function createTransport<Identity>(
  server: ServerContext,
  identify: (playerId: string, token: string) => Identity,
): ServiceTransport<Identity> {
  return {
    readJsonBody: (request, response) => readBody(server, request, response),
    sendJson,
    authenticate(request, response, url, body) {
      const playerId = sanitizeText(body?.playerId) || sanitizeText(url.searchParams.get("playerId"));
      if (!requirePlayer(server, request, response, url, playerId, body)) return;
      return identify(playerId, suppliedCredential(request, url, body).token);
    },
  };
}

export const conquestTransport = (server: ServerContext): ConquestTransport =>
  createTransport(server, (id) => ({
    id,
    name: sanitizeText(server.rankings.get(id)?.playerName, "Joueur").slice(0, 20),
  }));

export const academyOptions = (server: ServerContext): AcademyOptions => ({
  ...createTransport(server, (id, token) => ({
    id,
    // Asked again after a wait: the device may have been revoked meanwhile.
    isCurrent: () => validateAccount(server, id, token),
  })),
  dataDir: server.dataDir,
  getProfile: (playerId) => server.rankings.get(playerId)?._syncedProfile,
});
