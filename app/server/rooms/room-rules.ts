// What rooms, duels and co-operative games take from clients and show to them.
import { randomBytes, randomUUID } from "node:crypto";
import type { TeacherChallenge } from "../../core/record/saved-data-types.ts";
import { sanitizeEnum, sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { LEVEL_ORDER } from "../server-limits.ts";
import type { CoopBoss, DuelRecord, SharedRoom } from "../state/room-records.ts";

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

export function cancelDuelDisconnectTimer(room: SharedRoom, playerId: string): void {
  const timers = room.duel?._disconnectTimers;
  clearTimeout(timers?.get(playerId));
  timers?.delete(playerId);
}

export const pickRandom = <Item>(list: readonly Item[]): Item => list[Math.floor(Math.random() * list.length)]!;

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

export function sanitizeTeams(teams: unknown): string[] {
  const items: unknown[] = Array.isArray(teams) ? teams : sanitizeText(teams).split(",");
  const names = [...new Set(items.map((item) => sanitizeText(item)).filter(Boolean))];
  return names.length ? names : ["Équipe 1", "Équipe 2"];
}

export function normalizeTeamName(room: { teams?: unknown }, teamName: unknown): string {
  const teams = sanitizeTeams(room.teams);
  return sanitizeEnum(teamName, teams, teams[0]!);
}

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

export const generateAdminKey = (): string => randomBytes(18).toString("base64url");

export const generateRoundId = (): string => `round_${randomUUID().slice(0, 8)}`;
