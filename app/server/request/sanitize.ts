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

const MAX_TEXT = 100;

/** What pupils write for their teacher, and what nobody reads. */
export const shortText = (value: unknown, fallback = ""): string => sanitizeText(value, fallback).slice(0, MAX_TEXT);

const unless =
  (isRefused: (text: string) => boolean) =>
  (value: unknown, otherwise = "", maxLength = MAX_TEXT): string => {
    const text = sanitizeText(value).slice(0, maxLength);
    return text && !isRefused(text) ? text : otherwise;
  };

/** What a player writes for others, who may not know him. */
export const shownText = unless(isUnfitForOthers);

/** What somebody writes in a lesson, for those who have joined it. */
export const lessonText = unless(isRude);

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
