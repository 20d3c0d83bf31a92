import { getUiLanguage } from "./localisation.ts";
import { runtimeRows } from "./runtime-rows.ts";
import { READABLE } from "./server-wording.ts";
import { textPack } from "./text-pack.ts";

const pack = textPack("runtime", runtimeRows);

/** Translates a text that the code writes in French. Values have slots, as in "Salle {code}". */
export const runtimeUi = pack.text;

/** Translates a finished French sentence that already contains its values. A sentence without a row is returned unchanged. */
export const runtimeMessage = pack.message;

/**
 * Adds the texts of an area. They are in files named `…-ui-rows.ts`, which `npm run check` reads. Each French text must be in
 * one table only.
 */
export const addUiRows = pack.add;

/** The end of this message is the browser's or phone's own wording for a server that did not answer. */
const UNANSWERED = /^(Connexion impossible : ).*/s;

/** The text shown to the player for an error or its message. Empty when there is nothing to say. */
export function appErrorUi(error: unknown): string {
  // The server's reply could not be parsed. The browser's message for that names our code.
  if (error instanceof TypeError) return runtimeMessage("Erreur réseau");
  const message = typeof error === "object" && error !== null ? (error as Partial<Error>).message : error;
  const french = String(message ?? "").replace(UNANSWERED, "$1Erreur réseau");
  return runtimeMessage(Object.hasOwn(READABLE, french) ? READABLE[french]! : french);
}

const GROUPS = new Set(["Primaire", "Collège", "Lycée", "Compétition"]);

/** Translates the school stage of a level, given its French label. */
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
