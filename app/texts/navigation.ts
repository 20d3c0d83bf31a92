// The texts of the homes, the catalogue, the pages around them and the navigation. Keys make themselves.
import { textPack, type UiTextRow } from "../core/language/text-pack.ts";
import { navigationRows } from "./navigation-rows.ts";

const pack = textPack("navigation", () => navigationRows().map((row, i): UiTextRow => [`n${i + 1}`, ...row]));

/** A text of the homes and the navigation, written in French, in the player's language. Never escaped. */
export const localizeNavigationText = pack.text;
