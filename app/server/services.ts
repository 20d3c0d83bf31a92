// Connects the conquest and the academy, which handle their paths themselves, with the server's transport and accounts.
import { validateAccount } from "./accounts/accounts.ts";
import { suppliedCredential } from "./accounts/supplied-credential.ts";
import { recordRepeatedError } from "./operator/error-journal.ts";
import { sanitizeText } from "./request/sanitize.ts";
import type { AcademyOptions, ConquestTransport, ServerContext, ServiceTransport } from "./server-context.ts";
import { lastRankingActivity } from "./state/retention.ts";
import { mayEnd } from "./state/trusted-clock.ts";

/**
 * Builds `authenticate` for both services. They differ only in `identify`, which runs after the
 * credential was accepted.
 */
const createTransport = <Identity>(
  identify: (playerId: string, token: string) => Identity,
): ServiceTransport<Identity> => ({
  authenticate(exchange) {
    // The body has precedence; the query is used when the body yields no text.
    const playerId = sanitizeText(exchange.body.playerId) || sanitizeText(exchange.query.get("playerId"));
    // `requirePlayer` has already sent the refusal, so a caller that gets undefined must not
    // answer again.
    if (!exchange.requirePlayer(playerId)) return;
    return identify(playerId, suppliedCredential(exchange).token);
  },
});

/**
 * The name is read from the rankings at each authentication. Without a row or a usable name it is
 * "Joueur", and it is cut to 20 characters.
 */
export const conquestTransport = (server: ServerContext): ConquestTransport =>
  createTransport((id) => ({
    id,
    name: sanitizeText(server.rankings.peek(id)?.playerName, "Joueur").slice(0, 20),
  }));

export const academyOptions = (server: ServerContext): AcademyOptions => ({
  ...createTransport((id, token) => ({
    id,
    // To be called again after waiting, because the device may have been disconnected meanwhile.
    isCurrent: () => server.rankings.atOnce(() => validateAccount(server, id, token)),
  })),
  dataDir: server.dataDir,
  now: server.now,
  // The call inside means the imported `mayEnd`, not this property, so there is no recursion.
  mayEnd: () => mayEnd(server),
  getProfile: (playerId) => server.rankings.peek(playerId)?._syncedProfile,
  lastActivity: (playerId) => lastRankingActivity(server, playerId, server.rankings.peek(playerId)),
  reportFailure: (reason) => recordRepeatedError(server, "academy", reason),
});
