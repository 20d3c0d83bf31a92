// Gives a player the code that he shows to his teacher or his parents.

import { readBody } from "../request/request-body.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { refuse, sendJson } from "../request/send-json.ts";
import type { RouteFamily } from "../server-context.ts";
import { PAIRING_CODE_TTL_MS } from "../server-limits.ts";
import { validateAccount } from "./accounts.ts";
import { deletePairingGrants, issuePairingCode } from "./pairing-grants.ts";

/** To follow the child's progress and set homework, never to open the account. */
const PERMISSIONS = { progress: true, homework: true, recovery: false };

export const pairingRoutes: RouteFamily = (server) => async (request, response, url) => {
  if (request.method !== "POST" || url.pathname !== "/api/account/pairing-code") return false;
  response.setHeader("Cache-Control", "no-store");
  const body = await readBody(server, request, response);
  if (!body) return true;
  const playerId = sanitizeText(body.playerId);
  const token = sanitizeText(body.accountToken);
  if (!validateAccount(server, playerId, token, request)) return refuse(response, 403, "Token invalide");
  const { scope, revoke } = body;
  if (scope !== "family" && scope !== "class") return refuse(response, 400, "Choisis Famille ou Classe.");
  if (revoke === true) {
    deletePairingGrants(server, playerId, scope);
    return sendJson(response, 200, { ok: true, revoked: true });
  }
  const issued = issuePairingCode(server, playerId, scope, token);
  if (!issued) return refuse(response, 503, "Le rattachement est temporairement indisponible. Réessaie plus tard.");
  return sendJson(response, 200, {
    ok: true,
    pairingCode: issued.code.match(/.{4}/g)!.join("-"),
    scope,
    expiresAt: new Date(issued.expiresAt).toISOString(),
    ttlSeconds: PAIRING_CODE_TTL_MS / 1000,
    permissions: PERMISSIONS,
  });
};
