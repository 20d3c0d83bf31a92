import { page } from "../page.ts";
import { getUiLanguage, type UiValues } from "./localisation.ts";
import { runtimeRows } from "./runtime-rows.ts";
import { textPack } from "./text-pack.ts";

declare module "../page.ts" {
  interface Page {
    appRemainderText(source: unknown, vars?: UiValues, language?: unknown): string;
    translateEngineRemainder(source: unknown, vars?: UiValues, language?: unknown): string;
    getErrorUiMessage(error: unknown, language?: unknown): string;
  }
}

const pack = textPack("runtime", runtimeRows, {
  // The slot carries the French plural ending.
  adjust: (source, vars, language) => (language === "zh" && source.includes("coffre{v1}") ? { ...vars, v1: "" } : vars),
});

/** The text that the code writes in French, in the player's language. Values have slots: "Salle {v0}". */
export const runtimeUi = pack.text;

/** A French sentence that was put together before, its values inside it. Without a row it comes back as it is. */
export const runtimeMessage = pack.message;

/**
 * The texts of an area that loads later. They stand in files named `…-ui-rows.ts`, where `npm run check` looks for them;
 * a French text stands in one table only.
 */
export const addUiRows = pack.add;

export { runtimeUi as appRuntimeUi, runtimeUi as engineRuntimeUi };

// Three tables of the texts area. Without them the rows of this one answer.

export const appRemainderUi = (source: unknown, vars: UiValues = {}): string =>
  page.appRemainderText?.(source, vars) ?? runtimeUi(source, vars);

export const engineRemainderUi = (source: unknown, vars: UiValues = {}, language?: unknown): string =>
  page.translateEngineRemainder?.(source, vars, language) ?? runtimeUi(source, vars, language);

export const appErrorUi = (error: unknown): string =>
  page.getErrorUiMessage?.(error) ?? runtimeUi((error as Error | null | undefined)?.message || (error ?? ""));

const GROUPS = new Set(["Primaire", "Collège", "Lycée", "Compétition"]);

/** The school stage of a level, from its French label. */
export const getLevelGroupUiLabel = (group: string, language?: unknown): string =>
  GROUPS.has(group) ? runtimeUi(group, {}, language) : group;

const OTHER_COUNTRY = { en: "Other", es: "Otra", zh: "其他" };

export function getNationalityUiLabel(item: unknown, language?: unknown): string {
  if (typeof item !== "object" || item === null) return "";
  const { code, label } = item as { code?: unknown; label?: unknown };
  const french = String(label ?? "");
  const spoken = getUiLanguage(language);
  if (spoken === "fr") return french;
  if (code === "other") return OTHER_COUNTRY[spoken];
  if (typeof code !== "string" || !/^[a-z]{2}$/i.test(code)) return french;
  try {
    return new Intl.DisplayNames([spoken], { type: "region" }).of(code.toUpperCase()) ?? french;
  } catch {
    return french;
  }
}
