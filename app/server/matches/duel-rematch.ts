// The friendly rematch of a finished duel, which changes no rating. It starts when both players accept and are still present.
import { authorizedDeviceHashes } from "../accounts/accounts.ts";
import { requireDuelPlayer } from "../accounts/auth-guards.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { ELO_DEFAULT } from "../rankings/elo.ts";
import { isPlayingDuel } from "../rankings/matchmaking.ts";
import { privateRoutes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { makePlace } from "../rooms/room-codes.ts";
import type { ServerContext } from "../server-context.ts";
import type { DuelRoom, RematchOffer } from "../state/room-records.ts";
import { hashToken, safeTokenCompare } from "../state/server-secret.ts";
import { inDuel } from "./duel-routes.ts";
import { createDuel, isDuelRoom } from "./duels.ts";

/**
 * Counts from the first request of either player after the duel, not from the end of the duel. It
 * no longer matters once the rematch exists.
 */
const WINDOW_MS = 90_000;
/** The page asks every two seconds. */
const SILENCE_MS = 10_000;

/**
 * Gives undefined before the rematch starts, and also when its room has gone in the meantime.
 */
const nextDuel = ({ sharedRooms }: ServerContext, { nextRoomCode }: RematchOffer): DuelRoom | undefined => {
  const room = nextRoomCode === null ? undefined : sharedRooms.get(nextRoomCode);
  return isDuelRoom(room) ? room : undefined;
};

/** Whether the player searches for an opponent or plays another duel. */
function isBusy({ matchmakingQueue, sharedRooms }: ServerContext, playerId: string): boolean {
  if (matchmakingQueue.some((entry) => entry.playerId === playerId)) return true;
  for (const room of sharedRooms.values()) if (isPlayingDuel(room, playerId)) return true;
  return false;
}

/** Drops the acceptance of a player who has not asked for ten seconds or whose device has lost its access. */
function dropLapsed(server: ServerContext, { accepted }: RematchOffer): void {
  // An acceptance holds the hash of the device that sent it, so removing that device from the
  // account cancels it. Silence of exactly 10,000 ms is still accepted. Deleting the current entry
  // does not disturb the loop over a Map.
  for (const [playerId, { hash, seenAt }] of accepted) {
    const account = server.rankings.peek(playerId);
    const isKnown = account && authorizedDeviceHashes(account).some((device) => safeTokenCompare(device, hash));
    if (!isKnown || server.now() - seenAt > SILENCE_MS) accepted.delete(playerId);
  }
}

const nameOf = ({ rankings }: ServerContext, playerId: string) => rankings.peek(playerId)?.playerName || "Joueur";

/**
 * Both players keep their side and level, and `friendly` makes `settleDuel` leave the ratings
 * alone.
 */
function startRematch(server: ServerContext, { duel }: DuelRoom): string {
  const playerOf = (playerId: string) => ({
    playerId,
    playerName: nameOf(server, playerId),
    level: duel.level,
    supportsFriendlyRematch: true,
  });
  return createDuel(server, playerOf(duel.player1), playerOf(duel.player2), { friendly: true }).roomCode;
}

/**
 * The same duel seen from one side: the seed and start time are equal for both players, the
 * opponent differs.
 */
function matchFor(server: ServerContext, { roomCode, duel }: DuelRoom, playerId: string) {
  const { seed, level, startsAt, player1, player2 } = duel;
  const opponentId = player1 === playerId ? player2 : player1;
  const elo = server.rankings.peek(opponentId)?.elo || ELO_DEFAULT;
  const opponent = { playerId: opponentId, playerName: nameOf(server, opponentId), elo };
  return { roomCode, seed, level, startsAt, friendly: true, opponent };
}

const rematch = inDuel<"GET /api/rooms/:code/duel-rematch" | "POST /api/rooms/:code/duel-rematch">((exchange, room) => {
  const { server, method, query, body, reply, refuse } = exchange;
  const { duel } = room;
  const playerId = sanitizeText(body.playerId) || sanitizeText(query.get("playerId"));
  if (!requireDuelPlayer(exchange, room, playerId)) return true;
  if (duel.status !== "finished" || !duel.rematchSupported)
    return refuse(409, "La revanche amicale n’est pas disponible pour ce duel.");
  const now = server.now();
  // Whoever asks first creates the offer, even with a GET, and the other player then finds the
  // same one.
  duel._rematch ??= { accepted: new Map(), expiresAt: now + WINDOW_MS, nextRoomCode: null };
  const offer = duel._rematch;
  const { accepted } = offer;
  if (now >= offer.expiresAt && offer.nextRoomCode === null) return reply({ status: "expired", accepted: [] });

  if (method === "POST") {
    const { action } = body;
    if (action !== "accept" && action !== "decline") return refuse(400, "Action invalide");
    // A decline withdraws the acceptance but does not undo a rematch that has started.
    if (action === "decline") accepted.delete(playerId);
    else if (offer.nextRoomCode === null) {
      if (isBusy(server, playerId)) return refuse(409, "Termine d’abord ton autre recherche ou duel.");
      accepted.set(playerId, { hash: hashToken(server, suppliedCredential(exchange).token), seenAt: now });
    }
  }
  // The caller's time is renewed before the lapsed entries are dropped. In the other order, a
  // player returning after 11 seconds would lose their own acceptance with this very request.
  const own = accepted.get(playerId);
  if (own) own.seenAt = now;
  dropLapsed(server, offer);

  // Checked again for both, since a player may have joined the queue or another duel after
  // accepting.
  const isAgreed = [duel.player1, duel.player2].every((id) => accepted.has(id) && !isBusy(server, id));
  // Nothing is awaited between this check and the new code, so two requests cannot start two
  // rematches. The code stays set, which limits a duel to one rematch.
  if (offer.nextRoomCode === null && isAgreed) {
    // Without a free place both acceptances remain, so a later request within the window tries
    // again.
    if (!makePlace(server)) return refuse(503, "Trop de salles actives. Réessaie dans quelques minutes.");
    offer.nextRoomCode = startRematch(server, room);
  }
  // The player whose request did not start the rematch learns of it here, at their next poll.
  const next = nextDuel(server, offer);
  return reply({
    status: next ? "matched" : "waiting",
    accepted: [...accepted.keys()],
    expiresAt: new Date(offer.expiresAt).toISOString(),
    match: next && matchFor(server, next, playerId),
  });
});

export const rematchRoutes = privateRoutes({
  "GET /api/rooms/:code/duel-rematch": rematch,
  "POST /api/rooms/:code/duel-rematch": rematch,
});
