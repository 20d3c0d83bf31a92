// Small rules for what clients send and what the server shows.
import { randomBytes, randomUUID } from "node:crypto";
import type { TeacherChallenge } from "../core/record/saved-data-types.ts";
import { LEVEL_ORDER, MAX_PLAUSIBLE_SCORE } from "./server-limits.ts";

export const ALLOWED_LEVELS: readonly string[] = LEVEL_ORDER;

export const ALLOWED_OPERATIONS: readonly string[] = [
  "addition",
  "soustraction",
  "multiplication",
  "division",
  "puissance",
  "cascade",
  "complement",
  "double_moitie",
  "ordre_grandeur",
  "trou",
  "fraction",
  "decimale",
  "derivee",
  "logexp",
  "trigo",
  "melange",
];

export const ALLOWED_STYLES: readonly string[] = ["normal", "endurant", "expert", "vies", "contre_montre"];

/** Control characters become spaces. There is no length limit: callers cut. */
export function sanitizeText(value: unknown, fallback = ""): string {
  // An object could bring its own `toString`.
  if (!value || typeof value === "object") return fallback;
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it removes
  const text = String(value).replace(/[\u0000-\u001f\u007f]/g, " ");
  // Checked again after the trim: a value such as " \n " is truthy on entry but has nothing left
  // here.
  return text.trim() || fallback;
}

/** For logs: with a line break, whoever sent the value could write lines of his own. */
export const loggable = (value: unknown): string =>
  sanitizeText(typeof value === "number" ? String(value) : value).slice(0, 200);

/**
 * Number's own conversions hold for the rest: an empty string is 0 and true is 1, while undefined,
 * "12a" and "Infinity" give the fallback.
 */
export function sanitizeNumber(value: unknown, fallback = 0): number {
  // Null counts as zero, not as a missing value: a null targetScore below ends as 5, a missing one
  // as 40.
  if (value === null) return 0;
  // Number would read "0x10" as 16 and the array [7] as 7. Both must give the fallback.
  if (typeof value === "object" || (typeof value === "string" && /^\s*0[box]/i.test(value))) return fallback;
  const number = Number(value);
  return Number.isFinite(number) ? number : fallback;
}

/**
 * The fallback is returned even if the list does not contain it, so callers must choose one that
 * suits them.
 */
export function sanitizeEnum(value: unknown, allowed: readonly string[], fallback: string): string {
  const text = sanitizeText(value, fallback);
  return allowed.includes(text) ? text : fallback;
}

/**
 * Accepts an array or text with commas: "Rouge, Bleu,Rouge" gives Rouge and Bleu, in the order of
 * their first appearance. The result is never empty, which normalizeTeamName needs for its
 * teams[0].
 */
export function sanitizeTeams(teams: unknown): string[] {
  const items: unknown[] = Array.isArray(teams) ? teams : sanitizeText(teams).split(",");
  const names = [...new Set(items.map((item) => sanitizeText(item)).filter(Boolean))];
  return names.length ? names : ["Équipe 1", "Équipe 2"];
}

export function normalizeTeamName(room: { teams?: unknown }, teamName: unknown): string {
  const teams = sanitizeTeams(room.teams);
  return sanitizeEnum(teamName, teams, teams[0]!);
}

/**
 * On a plain object, a key such as __proto__ or constructor meets something inherited, so it would
 * not behave like an ordinary entry.
 */
export const RESERVED_KEYS: ReadonlySet<string> = new Set(["__proto__", "prototype", "constructor"]);

export const isReservedKey = (key: string): boolean => RESERVED_KEYS.has(key);

/**
 * Tests the id without changing it: surrounding spaces count towards the length and remain part of
 * the id.
 */
export const isSafePlayerId = (value: unknown): value is string =>
  typeof value === "string" && value.length >= 1 && value.length <= 200 && !isReservedKey(value);

/**
 * Anything but an object gives a challenge made of defaults. Operation and style are only tidied
 * here, not compared with the lists above.
 */
export function sanitizeTeacherChallenge(challenge: unknown): TeacherChallenge {
  const sent = (typeof challenge === "object" && challenge !== null ? challenge : {}) as Record<string, unknown>;
  return {
    title: sanitizeText(sent.title, "Défi de classe"),
    operation: sanitizeText(sent.operation, "melange"),
    style: sanitizeText(sent.style, "normal"),
    targetScore: Math.max(5, Math.round(sanitizeNumber(sent.targetScore, 40))),
    active: Boolean(sent.active),
  };
}

/**
 * Eighteen random bytes give exactly 24 characters without padding, which can be used in URLs and
 * headers.
 */
export const generateAdminKey = (): string => randomBytes(18).toString("base64url");

/**
 * Eight hexadecimal digits are 32 random bits: enough to tell a room's rounds apart, but no
 * guarantee against a repeat.
 */
export const generateRoundId = (): string => `round_${randomUUID().slice(0, 8)}`;

export type ScoreCheck =
  { ok: true } | { ok: false; reason: "not_a_number" | "infinite_or_nan" | "negative" | "above_max" };

/**
 * NaN has the type number, so it passes the first test and needs the second. The maximum itself is
 * still plausible, and a numeric string is not converted.
 */
export function isPlausibleScore(score: unknown): ScoreCheck {
  if (typeof score !== "number") return { ok: false, reason: "not_a_number" };
  if (!Number.isFinite(score)) return { ok: false, reason: "infinite_or_nan" };
  if (score < 0) return { ok: false, reason: "negative" };
  return score > MAX_PLAUSIBLE_SCORE ? { ok: false, reason: "above_max" } : { ok: true };
}

/**
 * Both spellings of the French word are needed, because normalizePseudo keeps accents.
 */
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
    // The search cannot stop at another player's match, since the player's own entry may come
    // later and decides.
    if (playerId === ownPlayerId) return true;
    taken = true;
  }
  return !taken;
}

/** A machine's own end of a virtual network: pupils cannot reach it. */
export const isLikelyVirtualGateway = (address: string): boolean =>
  /^172\.(1[6-9]|2\d|3[01])\.\d+\.(1|254)$/.test(address);

/**
 * Lower is better. The result serves only as a sort key for prioritizeLocalIps.
 */
export function scoreLocalIp(address: string): number {
  if (address.startsWith("192.168.")) return 0;
  if (address.startsWith("10.")) return 1;
  return /^172\.(1[6-9]|2\d|3[01])\./.test(address) ? 2 : 3;
}

/** The address that pupils most probably reach comes first. */
export function prioritizeLocalIps(addresses: unknown): string[] {
  if (!Array.isArray(addresses)) return [];
  const all = addresses.filter((address): address is string => typeof address === "string" && address !== "");
  const reachable = all.filter((address) => !isLikelyVirtualGateway(address));
  // If every address looks like a virtual gateway, all are kept, because a doubtful address is
  // better than none. Equal scores keep their given order.
  return (reachable.length ? reachable : all).sort((a, b) => scoreLocalIp(a) - scoreLocalIp(b));
}

export const ELO_K = 32;
export const ELO_DEFAULT = 1000;

/**
 * Must stay sorted from the highest minimum down, because getEloRank takes the first rank that
 * fits: 1350 passes over 1800 and 1500 and gets 1300.
 */
export const ELO_RANKS = [
  { label: "Légende", min: 1800, icon: "🏆", color: "#ff4500" },
  { label: "Diamant", min: 1500, icon: "💎", color: "#b9f2ff" },
  { label: "Or", min: 1300, icon: "🥇", color: "#ffd700" },
  { label: "Argent", min: 1100, icon: "🥈", color: "#c0c0c0" },
  { label: "Bronze", min: 0, icon: "🥉", color: "#cd7f32" },
] as const;

/** `result`: 1 for a win, 0.5 for a draw, 0 for a loss. */
export function computeEloChange(playerElo: number, opponentElo: number, result: number): number {
  // For 1000 against 1400 the expected result is 1/11, about 0.09. A win then brings 29 points and
  // a loss costs 3; between equals it is 16 either way.
  const expected = 1 / (1 + 10 ** ((opponentElo - playerElo) / 400));
  return Math.round(ELO_K * (result - expected));
}

export function getEloRank(elo: number) {
  const { min, label, icon, color } = ELO_RANKS.find((rank) => elo >= rank.min) ?? ELO_RANKS.at(-1)!;
  return { min, label, icon, color, elo };
}
