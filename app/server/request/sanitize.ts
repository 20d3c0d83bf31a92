// What clients send, made safe to keep, to compare and to log.

import { isNumber, RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import { isRude, isUnfitForOthers } from "../../rules/player-names.ts";

/** Control characters become spaces. There is no length limit: callers cut. */
export function sanitizeText(value: unknown, fallback = ""): string {
  // An object could bring its own `toString`.
  if (!value || typeof value === "object") return fallback;
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it removes
  const text = String(value).replace(/[\u0000-\u001f\u007f]/g, " ");
  return text.trim() || fallback;
}

/** What a player writes for others, who may not know him. */
export function shownText(value: unknown, otherwise = "", maxLength = 100): string {
  const text = sanitizeText(value).slice(0, maxLength);
  return text && !isUnfitForOthers(text) ? text : otherwise;
}

/** What somebody writes in a lesson, for those who have joined it. */
export function lessonText(value: unknown, otherwise = "", maxLength = 100): string {
  const text = sanitizeText(value).slice(0, maxLength);
  return text && !isRude(text) ? text : otherwise;
}

/** For logs: with a line break, whoever sent the value could write lines of his own. */
export const loggable = (value: unknown): string =>
  sanitizeText(typeof value === "number" ? String(value) : value).slice(0, 200);

export function sanitizeNumber(value: unknown, fallback = 0): number {
  if (value === null) return 0;
  if (typeof value === "object" || (typeof value === "string" && /^\s*0[box]/i.test(value))) return fallback;
  const number = Number(value);
  return isNumber(number) ? number : fallback;
}

export function sanitizeEnum(value: unknown, allowed: readonly string[], fallback: string): string {
  const text = sanitizeText(value, fallback);
  return allowed.includes(text) ? text : fallback;
}

export const isReservedKey = (key: string): boolean => RESERVED_NAMES.has(key);

export const isSafePlayerId = (value: unknown): value is string =>
  typeof value === "string" && value.length >= 1 && value.length <= 200 && !isReservedKey(value);
