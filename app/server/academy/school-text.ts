// Texts that pupils write and others read: names of schools and players, and descriptions.
import { refusalForOthers } from "../../rules/player-names.ts";
import { problem } from "../request/problem.ts";

// biome-ignore lint/suspicious/noControlCharactersInRegex: the function removes control characters
const CONTROL_SIGNS = /[\u0000-\u001f\u007f]/g;

/** Cleaning a text twice gives the same result, which the check of the stored file relies on. */
export const cleanText = (value: unknown, most: number): string =>
  typeof value === "string" ? value.replace(CONTROL_SIGNS, "").trim().slice(0, most).trim() : "";

export const isCleanText = (value: unknown, most: number): value is string =>
  value !== "" && value === cleanText(value, most);

export function refuseRudeness(...texts: string[]): void {
  const refusal = texts.map(refusalForOthers).find(Boolean);
  if (refusal) throw problem(400, refusal);
}
