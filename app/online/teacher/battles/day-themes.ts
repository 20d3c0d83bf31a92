// What the classes play today. The server names the theme; the page knows which game it is.
import { isNiveau, isOperationAllowedForLevel } from "../../../core/catalogue/tables.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { lastLevel } from "../../../game/setup/own-level.ts";
import type { DayTheme } from "../../../rules/replies/competition-replies.ts";

const OPERATIONS: Readonly<Record<string, string>> = {
  multiplication: "multiplication",
  enchaine: "cascade",
  fraction: "fraction",
};

export const themeLabel = (theme?: Partial<DayTheme> | null): string => (theme?.label ? runtimeUi(theme.label) : "");

interface Played extends Pick<SavedData, "historique"> {
  settings: Pick<SavedData["settings"], "defaultLevel">;
}

/** The level of the last game, or the school level before the first one: a child of seven would fail in CM1. */
export const levelPlayed = (data: Played): string =>
  [lastLevel(data), data.settings.defaultLevel].find(isNiveau) ?? "cm1";

/** The youngest have no cascades and no fractions yet: they compete with what they know. */
export function gameOfTheme(id: string | undefined, niveau: string): { operation: string; style: string } {
  const operation = OPERATIONS[id ?? ""] ?? "melange";
  return {
    operation: isOperationAllowedForLevel(operation, niveau) ? operation : "melange",
    style: id === "contre_montre" ? "contre_montre" : "normal",
  };
}
