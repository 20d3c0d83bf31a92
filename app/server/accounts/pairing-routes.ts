// Creates the code that a player gives to his teacher or parents.

import { getClientIp, networkKey } from "../request/client-address.ts";
import { privateRoutes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import { PAIRING_CODE_TTL_MS } from "../server-limits.ts";
import { validateAccount } from "./accounts.ts";
import { deletePairingGrants, issuePairingCode } from "./pairing-grants.ts";

/** Following progress and giving homework, but never access to the account. */
const PERMISSIONS = { progress: true, homework: true, recovery: false };

/**
 * Checks the token before anything else, so a stranger gets 403 whatever scope he sends. Revoking
 * and issuing both need a valid scope, because each touches only the codes of that scope.
 */
function issueCode({ server, request, body, reply, refuse }: Exchange<"POST /api/account/pairing-code">): true {
  const playerId = sanitizeText(body.playerId);
  const token = sanitizeText(body.accountToken);
  if (!validateAccount(server, playerId, token, request)) return refuse(403, "Token invalide");
  const { scope, revoke } = body;
  if (scope !== "family" && scope !== "class") return refuse(400, "Choisis Famille ou Classe.");
  // Succeeds even if there is no code to delete, so a client can repeat it.
  if (revoke === true) {
    deletePairingGrants(server, playerId, scope);
    return reply({ revoked: true });
  }
  // The token ties the code to this device: it ends when the device loses access. The network key
  // is what the limit per address counts by.
  const issued = issuePairingCode(server, playerId, scope, token, networkKey(getClientIp(request)));
  if (!issued) return refuse(503, "Le rattachement est temporairement indisponible. Réessaie plus tard.");
  // ABCDEFGHJKLM is shown as ABCD-EFGH-JKLM. The hyphens are dropped again when the code is read.
  return reply({
    pairingCode: issued.code.match(/.{4}/g)!.join("-"),
    scope,
    expiresAt: new Date(issued.expiresAt).toISOString(),
    ttlSeconds: PAIRING_CODE_TTL_MS / 1000,
    permissions: PERMISSIONS,
  });
}

export const pairingRoutes = privateRoutes({ "POST /api/account/pairing-code": issueCode });
