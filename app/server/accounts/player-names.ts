// The names under which players are shown to others.
import { BLOCKED_WORDS, PROFANITY_STEMS } from "../request/blocked-words.ts";
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import { CHECK_PSEUDO_MAX_PER_WINDOW, CHECK_PSEUDO_WINDOW_MS } from "../server-limits.ts";
import { runningCount } from "../state/operation-records.ts";

const MIN_LENGTH = 2;
const MAX_LENGTH = 20;

const withoutAccents = (text: string) => text.normalize("NFD").replace(/[\u0300-\u036f]/g, "");

/** What disguises a word when it stands between the letters. Format characters are not even visible. */
const DISGUISE = /[\d@$!%*#?&._\p{Cf}-]/gu;

const blocked = BLOCKED_WORDS.map(withoutAccents)
  .map((word) => (PROFANITY_STEMS.has(word) ? `${word}\\p{L}*` : word))
  .join("|");
const BLOCKED = new RegExp(`(?<!\\p{L})(?:${blocked})(?!\\p{L})`, "iu");

export function containsProfanity(text: string): boolean {
  const plain = withoutAccents(text.toLowerCase()).replace(DISGUISE, "").replace(/\s+/g, " ");
  return BLOCKED.test(plain);
}

export type NameCheck = { ok: true } | { ok: false; error: string };

export function validatePlayerName(name: string): NameCheck {
  const refuse = (error: string): NameCheck => ({ ok: false, error });
  if (name.length < MIN_LENGTH) return refuse("Le pseudo doit faire au moins 2 caractères");
  if (name.length > MAX_LENGTH) return refuse("Le pseudo ne doit pas dépasser 20 caractères");
  if (containsProfanity(name)) return refuse("Ce pseudo contient un mot inapproprié. Choisis un autre pseudo.");
  return { ok: true };
}

/** Counts the check: names taken by others must not be read out one by one. */
export function isCheckPseudoRateLimited({ checkPseudoAttempts, now }: ServerContext, address: string): boolean {
  if (!address) return false;
  const time = now();
  const network = networkKey(address);
  const current = runningCount(checkPseudoAttempts.get(network), CHECK_PSEUDO_WINDOW_MS, time) ?? {
    count: 0,
    windowStart: time,
  };
  checkPseudoAttempts.set(network, current);
  return ++current.count > CHECK_PSEUDO_MAX_PER_WINDOW;
}

const PSEUDO_EXEMPT = new Set(["joueur", "eleve", "élève", "student"]);

export const normalizePseudo = (pseudo: unknown): string =>
  typeof pseudo === "string" ? pseudo.trim().toLowerCase() : "";

/** A player keeps a name that he already holds, even when somebody else holds it too. */
export function isPseudoAvailableForPlayer(
  pseudo: unknown,
  ownPlayerId: string,
  existingPlayers?: ReadonlyMap<string, { playerName?: unknown }>,
): boolean {
  const name = normalizePseudo(pseudo);
  if (!name || PSEUDO_EXEMPT.has(name) || /^joueur\d{4,8}$/.test(name) || !existingPlayers) return true;
  let taken = false;
  for (const [playerId, entry] of existingPlayers) {
    if (normalizePseudo(entry?.playerName) !== name) continue;
    if (playerId === ownPlayerId) return true;
    taken = true;
  }
  return !taken;
}
