// What the classes play today. The server names the theme; the page knows which game it is.
import { isNiveau, isOperationAllowedForLevel } from "../../../core/catalogue/tables.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import type { DayTheme } from "../../../rules/replies/competition-replies.ts";

const OPERATIONS: Readonly<Record<string, string>> = {
  multiplication: "multiplication",
  enchaine: "cascade",
  fraction: "fraction",
};

export const themeLabel = (theme?: Partial<DayTheme> | null): string => (theme?.label ? runtimeUi(theme.label) : "");

interface Played {
  settings: Pick<SavedData["settings"], "defaultLevel">;
}

/** The pupil's own. The last game may have been a lesson of others, or a climb, which ends anywhere. */
export const levelPlayed = ({ historique, settings }: Pick<SavedData, "historique"> & Played): string =>
  [settings.defaultLevel, historique.at(-1)?.niveau].find(isNiveau) ?? "cm1";

/** The youngest have no cascades and no fractions yet: they compete with what they know. */
export function gameOfTheme(id: string | undefined, niveau: string): { operation: string; style: string } {
  const operation = OPERATIONS[id ?? ""] ?? "melange";
  return {
    operation: isOperationAllowedForLevel(operation, niveau) ? operation : "melange",
    style: id === "contre_montre" ? "contre_montre" : "normal",
  };
}
