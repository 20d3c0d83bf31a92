// Deletes an account, and checks whether a name is available.

import { isPseudoAvailable } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { closePublicObserver } from "../request/event-streams.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { routes, unaskedRoutes } from "../request/routes.ts";
import { type Exchange, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { markAccountDeleted } from "./deleted-accounts.ts";
import { purgeIdentityReferences } from "./identity-purge.ts";
import { isCheckPseudoRateLimited } from "./player-names.ts";
import { sentFields } from "./proven-fields.ts";

/**
 * Another device of the player may have joined a school while his departure was being written. Called when the account is
 * marked as deleted, so that this cannot happen again. False when the disk write fails.
 */
async function leaveSchoolAgain({ academy }: ServerContext, playerId: string): Promise<boolean> {
  await academy?.flush();
  if (!academy?.hasPlayer(playerId)) return true;
  return academy.removePlayer(playerId, { purge: true }).then(
    () => true,
    () => false,
  );
}

async function remove(exchange: Exchange<"POST /api/account/delete">): Promise<true> {
  const { server, reply, refuse } = exchange;
  const playerId = sentFields(exchange, ["playerId", "accountToken"], "playerId et accountToken requis")?.playerId;
  if (!playerId || !exchange.requirePlayer(playerId)) return true;
  try {
    // This step may fail, so it comes first, while the account is still complete.
    await server.academy?.removePlayer(playerId, { purge: true });
  } catch {
    return refuse(503, "L’école n’a pas pu enregistrer le départ. Réessaie l’effacement du compte.");
  }
  // Before the purge, because the marks are made from the account's devices.
  markAccountDeleted(server, playerId);
  const deleted = [...purgeIdentityReferences(server, playerId), "compte"];
  for (const observer of [...(server.matchmakingObservers.get(playerId) ?? [])]) closePublicObserver(server, observer);
  const isSaved = (await leaveSchoolAgain(server, playerId)) && (await server.saveDeletions());
  if (isSaved && (await server.saveRankings())) return reply({ deleted });
  markRankingsDirty(server);
  return refuse(503, "Effacement en cours : stockage temporairement indisponible");
}

function checkPseudo({
  server,
  request,
  query,
  reply,
  refuse,
}: Exchange<{ available: boolean; pseudo: string }>): true {
  if (isCheckPseudoRateLimited(server, getClientIp(request))) {
    logSuspiciousActivity("check_pseudo_rate_limit", request);
    return refuse(429, "Trop de vérifications, réessaie dans 1 minute.");
  }
  const pseudo = query.get("pseudo") ?? "";
  return reply({
    available: isPseudoAvailable(server, pseudo, query.get("playerId") ?? ""),
    pseudo,
  });
}

export const accountRoutes = routes({ "POST /api/account/delete": remove });

export const nameCheckRoutes = unaskedRoutes({ "GET /api/check-pseudo": checkPseudo });
