// Whose a name is, and who may ask.
import { asLatin } from "../../rules/look-alikes.ts";
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import { CHECK_PSEUDO_MAX_PER_WINDOW, CHECK_PSEUDO_WINDOW_MS } from "../server-limits.ts";
import { countOf } from "../state/operation-records.ts";

/** Counts the check: names taken by others must not be read out one by one. */
export function isCheckPseudoRateLimited({ checkPseudoAttempts, now }: ServerContext, address: string): boolean {
  if (!address) return false;
  const network = networkKey(address);
  const current = countOf(checkPseudoAttempts, network, CHECK_PSEUDO_WINDOW_MS, now());
  checkPseudoAttempts.set(network, current);
  return ++current.count > CHECK_PSEUDO_MAX_PER_WINDOW;
}

/** Names that the page gives to whoever has chosen none. */
const PSEUDO_EXEMPT = new Set(["joueur", "eleve", "élève", "student"]);

/** Most names: whoever asks whether one is free has all of them compared. */
const PLAIN = /^[!-~À-ÿ]+(?: [!-~À-ÿ]+)*$/;

/** Names that look the same are the same: signs that nobody sees make no other one, nor do letters of another script. */
export function normalizePseudo(pseudo: unknown): string {
  if (typeof pseudo !== "string") return "";
  if (PLAIN.test(pseudo)) return pseudo.toLowerCase();
  const seen = pseudo
    .normalize("NFKC")
    .replace(/[\p{Cf}\p{DI}]/gu, "")
    .replace(/[\s\u2800]+/g, " ");
  return asLatin(seen.trim().toLowerCase());
}

/** A player keeps a name that he already holds, even when somebody else holds it too. */
export function isPseudoAvailableForPlayer(
  pseudo: unknown,
  ownPlayerId: string,
  existingPlayers?: ReadonlyMap<string, { playerName?: unknown }>,
): boolean {
  const name = normalizePseudo(pseudo);
  if (!name || PSEUDO_EXEMPT.has(name) || /^joueur\d{4,8}$/.test(name) || !existingPlayers) return true;
  const isHeldBy = (player?: { playerName?: unknown }) => normalizePseudo(player?.playerName) === name;
  // A look at everybody takes long. Most ask for the name that they have, or for one that somebody took early.
  if (isHeldBy(existingPlayers.get(ownPlayerId))) return true;
  for (const player of existingPlayers.values()) if (isHeldBy(player)) return false;
  return true;
}
