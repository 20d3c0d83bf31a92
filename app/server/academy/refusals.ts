import { textPack } from "../../core/language/text-pack.ts";
import { refusalRows } from "./refusal-rows.ts";

const pack = textPack("academyRefusals", () => refusalRows().map((row, i) => [`r${i}`, ...row] as const));

/** In the player's language. French is spoken to whoever names none. */
export const tellRefusal = (french: string, language: unknown): string => pack.text(french, {}, language);
