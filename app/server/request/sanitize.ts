// Sanitises values from clients before they are stored, compared or logged.

import { isNumber, RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import { isRude, isUnfitForOthers } from "../../rules/player-names.ts";

/** Replaces control characters by spaces. The length is not limited: callers do that. */
export function sanitizeText(value: unknown, fallback = ""): string {
  // An object could contain its own `toString`.
  if (!value || typeof value === "object") return fallback;
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it removes
  const text = String(value).replace(/[\u0000-\u001f\u007f]/g, " ");
  return text.trim() || fallback;
}

const MAX_TEXT = 100;

/** For texts that only the teacher reads, or nobody. */
export const shortText = (value: unknown, fallback = ""): string => sanitizeText(value, fallback).slice(0, MAX_TEXT);

const unless =
  (isRefused: (text: string) => boolean) =>
  (value: unknown, otherwise = "", maxLength = MAX_TEXT): string => {
    const text = sanitizeText(value).slice(0, maxLength);
    return text && !isRefused(text) ? text : otherwise;
  };

/** For texts that a player writes for players who may not know him. */
export const shownText = unless(isUnfitForOthers);

/** For texts that a participant of a lesson writes for the others. */
export const lessonText = unless(isRude);

/** For logs. Without line breaks, a client cannot forge log lines. */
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
