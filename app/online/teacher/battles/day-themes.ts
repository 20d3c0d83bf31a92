// The theme that the classes play today. The server sends its id; this file knows the operation and style.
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

/** The level of the last game. Before the first game it is the school level, because CM1 is too difficult for the youngest. */
export const levelPlayed = (data: Played): string =>
  [lastLevel(data), data.settings.defaultLevel].find(isNiveau) ?? "cm1";

/** Operations that the level does not have yet, such as cascades and fractions, are replaced by mixed ones. */
export function gameOfTheme(id: string | undefined, niveau: string): { operation: string; style: string } {
  const operation = OPERATIONS[id ?? ""] ?? "melange";
  return {
    operation: isOperationAllowedForLevel(operation, niveau) ? operation : "melange",
    style: id === "contre_montre" ? "contre_montre" : "normal",
  };
}
