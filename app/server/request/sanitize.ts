// Sanitises values from clients before they are stored, compared or logged.

import { isNumber, RESERVED_NAMES } from "../../core/record/record-shapes.ts";
import { isUnfitForOthers } from "../../rules/player-names.ts";

/** Replaces control characters by spaces. The length is not limited: callers do that. */
export function sanitizeText(value: unknown, fallback = ""): string {
  // An object could contain its own `toString`.
  if (!value || typeof value === "object") return fallback;
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it removes
  const text = String(value).replace(/[\u0000-\u001f\u007f]/g, " ");
  return text.trim() || fallback;
}

const MAX_TEXT = 100;

/** A text for people who know its author. */
export const shortText = (value: unknown, fallback = ""): string => sanitizeText(value, fallback).slice(0, MAX_TEXT);

/** A text that strangers or a whole class read: one that is rude, or leads to its author, is replaced. */
export function shownText(value: unknown, otherwise = "", maxLength = MAX_TEXT): string {
  const text = sanitizeText(value).slice(0, maxLength);
  return text && !isUnfitForOthers(text) ? text : otherwise;
}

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
