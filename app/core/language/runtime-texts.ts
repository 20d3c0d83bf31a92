import { getUiLanguage } from "./localisation.ts";
import { runtimeRows } from "./runtime-rows.ts";
import { READABLE } from "./server-wording.ts";
import { textPack } from "./text-pack.ts";

const pack = textPack("runtime", runtimeRows);

/** The text that the code writes in French, in the player's language. Values have slots: "Salle {code}". */
export const runtimeUi = pack.text;

/** A French sentence that was put together before, its values inside it. Without a row it comes back as it is. */
export const runtimeMessage = pack.message;

/**
 * The texts of an area. They stand in files named `…-ui-rows.ts`, where `npm run check` looks for them; a French text
 * stands in one table only.
 */
export const addUiRows = pack.add;

/** The end of it is what a browser or a phone says when no server answers, in words of its own. */
const UNANSWERED = /^(Connexion impossible : ).*/s;

/** What an error, or the message of one, says to the player. "" when it says nothing. */
export function appErrorUi(error: unknown): string {
  // An answer that nobody can read: what the browser says of it names our code.
  if (error instanceof TypeError) return runtimeMessage("Erreur réseau");
  const message = typeof error === "object" && error !== null ? (error as Partial<Error>).message : error;
  const french = String(message ?? "").replace(UNANSWERED, "$1Erreur réseau");
  return runtimeMessage(Object.hasOwn(READABLE, french) ? READABLE[french]! : french);
}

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
