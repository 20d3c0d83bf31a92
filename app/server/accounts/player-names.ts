// Checks whether a player name is available, and limits the number of checks.
import { asLatin } from "../../rules/look-alikes.ts";
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import { CHECK_PSEUDO_MAX_PER_WINDOW, CHECK_PSEUDO_WINDOW_MS } from "../server-limits.ts";
import { countOf } from "../state/operation-records.ts";

/** Counts the check. The limit keeps clients from reading out all names by trying them. */
export function isCheckPseudoRateLimited({ checkPseudoAttempts, now }: ServerContext, address: string): boolean {
  if (!address) return false;
  const network = networkKey(address);
  const current = countOf(checkPseudoAttempts, network, CHECK_PSEUDO_WINDOW_MS, now());
  checkPseudoAttempts.set(network, current);
  return ++current.count > CHECK_PSEUDO_MAX_PER_WINDOW;
}

/** Default names, which any number of players may have. */
const PSEUDO_EXEMPT = new Set(["joueur", "eleve", "élève", "student"]);

/** Matches most names. They need no normalisation, which saves time because a check compares a name with all others. */
const PLAIN = /^[!-~À-ÿ]+(?: [!-~À-ÿ]+)*$/;

/** Names that look alike count as equal: invisible characters are ignored, similar letters of other scripts replaced. */
export function normalizePseudo(pseudo: unknown): string {
  if (typeof pseudo !== "string") return "";
  if (PLAIN.test(pseudo)) return pseudo.toLowerCase();
  const seen = pseudo
    .normalize("NFKC")
    .replace(/[\p{Cf}\p{DI}]/gu, "")
    .replace(/[\s\u2800]+/g, " ");
  return asLatin(seen.trim().toLowerCase());
}

/** A player may keep his name even if another player has the same one. */
export function isPseudoAvailableForPlayer(
  pseudo: unknown,
  ownPlayerId: string,
  existingPlayers?: ReadonlyMap<string, { playerName?: unknown }>,
): boolean {
  const name = normalizePseudo(pseudo);
  if (!name || PSEUDO_EXEMPT.has(name) || /^joueur\d{4,8}$/.test(name) || !existingPlayers) return true;
  const isHeldBy = (player?: { playerName?: unknown }) => normalizePseudo(player?.playerName) === name;
  // Comparing all players is slow. The player's own name is checked first, because most requests ask for it.
  if (isHeldBy(existingPlayers.get(ownPlayerId))) return true;
  for (const player of existingPlayers.values()) if (isHeldBy(player)) return false;
  return true;
}
