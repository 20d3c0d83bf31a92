// Checks what clients send to rooms, duels and co-operative games, and hides what clients must not see.
import { randomBytes, randomInt, randomUUID } from "node:crypto";
import { LEVELS, OPERATIONS } from "../../core/catalogue/tables.ts";
import type { TeacherChallenge } from "../../core/record/field-kinds.ts";
import type { CoopBoss } from "../../rules/replies/live-replies.ts";
import { sanitizeNumber, sanitizeText, shortText } from "../request/sanitize.ts";
import type { JsonBody } from "../server-context.ts";
import type { DuelRecord } from "../state/room-records.ts";

/** Negative when `a` is older. "5-beta" counts as 5, a missing part as 0. */
export function compareSimpleVersions(a: unknown, b: unknown): number {
  const parts = (version: unknown) =>
    String(version || "0.0.0")
      .split(".")
      .map((part) => Number.parseInt(part, 10) || 0);
  const left = parts(a);
  const right = parts(b);
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference) return difference;
  }
  return 0;
}

/** The bosses that a client of this version knows how to play. */
export const filterCoopBossesByClientVersion = (bosses: readonly CoopBoss[], clientVersion: string): CoopBoss[] =>
  bosses.filter(
    ({ minClientVersion }) =>
      !minClientVersion || (clientVersion && compareSimpleVersions(clientVersion, minClientVersion) >= 0),
  );

/** A duel as clients see it: without its timers and deadlines. */
export const publicDuel = <Duel extends DuelRecord | null | undefined>(duel: Duel): Duel =>
  duel && (Object.fromEntries(Object.entries(duel).filter(([field]) => !field.startsWith("_"))) as Duel);

export const pickRandom = <Item>(list: readonly Item[]): Item => list[Math.floor(Math.random() * list.length)]!;

export const ALLOWED_LEVELS: readonly string[] = LEVELS;

export const ALLOWED_OPERATIONS: readonly string[] = OPERATIONS.map(({ id }) => id);

const MAX_TEAMS = 50;

export function sanitizeTeams(teams: unknown): string[] {
  const items: unknown[] = Array.isArray(teams) ? teams : sanitizeText(teams).split(",");
  const names = [...new Set(items.map((item) => shortText(item)).filter(Boolean))];
  return names.length ? names.slice(0, MAX_TEAMS) : ["Équipe 1", "Équipe 2"];
}

export function sanitizeTeacherChallenge(challenge: unknown): TeacherChallenge {
  const sent = (typeof challenge === "object" && challenge !== null ? challenge : {}) as Record<string, unknown>;
  return {
    title: shortText(sent.title, "Défi de classe"),
    operation: shortText(sent.operation, "melange"),
    style: shortText(sent.style, "normal"),
    targetScore: Math.max(5, Math.round(sanitizeNumber(sent.targetScore, 40))),
    active: Boolean(sent.active),
  };
}

export const percentOf = (value: unknown): number => Math.min(100, Math.max(0, sanitizeNumber(value)));

export const sessionTitle = (session: unknown, fallback = "Séance de calcul"): string =>
  shortText((session as JsonBody | null | undefined)?.title, fallback);

export const generateAdminKey = (): string => randomBytes(18).toString("base64url");

/** Clients make the same questions from the same seed. */
export const randomSeed = (): number => randomInt(1, 2 ** 31 - 1);

export const generateRoundId = (): string => `round_${randomUUID().slice(0, 8)}`;
