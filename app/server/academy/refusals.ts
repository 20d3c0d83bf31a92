/*
 * Translates a refusal by looking up its French sentence in a text pack built from the refusal
 * rows, with ids r0, r1 and so on.
 */
import { textPack } from "../../core/language/text-pack.ts";
import { refusalRows } from "./refusal-rows.ts";

const pack = textPack("academyRefusals", () => refusalRows().map((row, i) => [`r${i}`, ...row] as const));

/** French for an unknown language. */
export const tellRefusal = (french: string, language: unknown): string => pack.text(french, {}, language);
