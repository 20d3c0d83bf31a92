// Finds French texts on screens that have no translation, texts that are in two tables, and translations that contradict each
// other or lack a value.
//   npx tsx scripts/untranslated.ts    prints the missing ones as rows to complete
import { pathToFileURL } from "node:url";
import type { Translations, UiTextRow } from "../app/core/language/text-pack.ts";
import { readCode, type SourceFile, withoutTests } from "./layers.ts";

// Matches texts written as "…", '…' or `…`. A text with ${…} cannot have a row, because values must be inserted into slots.
const CALL = /\b(?:runtimeUi|accountUiLabel)\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;

/** Tables for `runtimeUi`. A French text must only be in one of them. */
const BY_FRENCH = /(?:-ui|\/runtime)-rows\.ts$/;
/** Tables whose texts are found by key or through a record. They may repeat a French text. */
const OTHERS = /^app\/(?:texts(?!\/cards\/)|game\/progress)\/.*-rows\.ts$/;

/** A text may also be passed as a variable, `runtimeUi(card.title)`. Then all texts with that name count as shown. */
const PASSED = /\b(?:runtimeUi|accountUiLabel|academyText)\((?:\w+[.?!]+)*(\w+)[,)]/g;
const NAMED = /\b(\w+)(?:: | = )("(?:[^"\\\n]|\\.)*")/g;
const LITERAL = /"(?:[^"\\\n]|\\.)*"/g;
/** Texts that begin with a capital letter, unlike identifiers, selectors and addresses. Lines of routes are excluded. */
const isSentence = (text: string) => /^(?![A-Z]+ \/)\P{Ll}*\p{Lu}\P{Lu}*\p{Ll}{2}/u.test(text) && !text.includes("${");
/** Files of the server, tables, and pages that show all languages at once. */
const ELSEWHERE = /^app\/server\/|-(?:rows|texts)\.ts$|\/labels\.ts$|\.fixture\.ts$/;
const NOT_SHOWN = /\/\/.*|console\..*|Error\(.*/g;

/** Texts that look like those of a screen, but are never shown, are the same in all languages, or have a key of their own. */
const UNTRANSLATED = new Set([
  ...["Tallyfox", "Léa", "Max", "Terminale", "Français", "English", "Español", "Language · Langue · Idioma · 语言"],
  ...["AbortError", "Escape", "Edit", "Erreur de salle partagée", "Miroirs"],
  ...["Animal", "Fille", "Garçon"].flatMap((kind) => [kind, `${kind} 1`, `${kind} 2`]),
  ...["Coffre d’argent", "Coffre d’or"],
  "Configure d’abord un code de salle et une URL hôte dans le profil.",
  // Texts of rules whose callers only use another part of the answer.
  ...["Une salle des merveilles", "Préparer la prochaine amélioration", "Action d’atelier inconnue."],
  ...["Choisissez une commande et une solution disponibles.", "Les données de l’atelier sont invalides."],
  "Choisir cette décoration sans dépenser de ressources ni gagner d’XP.",
  "Gère la guilde, ses officiers et la transmission du rôle de maître.",
  "Accueille les candidats, encadre les membres et finance les projets communs.",
  "Participe aux commandes et aux projets de la guilde.",
]);

/** French words with several meanings, which need different translations. */
const MEANINGS = new Set(["Bien joué !", "Collecter", "Collège", "Légendaire", "Niveau", "Primaire", "Pythagore"]);

export interface Row {
  path: string;
  texts: Translations;
}

export async function rowsOf(sources: readonly SourceFile[], tables: RegExp): Promise<Row[]> {
  const rows = await Promise.all(
    sources
      .filter(({ path }) => tables.test(path))
      .map(async ({ path }) => {
        const functions = Object.values(await import(pathToFileURL(path).href)).filter(
          (rows) => typeof rows === "function",
        ) as (() => readonly (UiTextRow | Translations)[])[];
        return functions.flatMap((table) =>
          table().map((row): Row => ({ path, texts: row.slice(-4) as unknown as Translations })),
        );
      }),
  );
  return rows.flat();
}

/** The slots of a text. In a choice such as {n|badge|badges}, only slots within its forms count. */
const slotsOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort().join();

function faultsOf(rows: readonly Row[]): string[] {
  const found = new Map<string, Row>();
  return rows.flatMap(({ path, texts }) => {
    const [french, ...others] = texts;
    const faults = others
      .filter((text) => !text.trim() || slotsOf(text) !== slotsOf(french))
      .map((text) => `  ${path}: ${JSON.stringify(text)} does not have the same values as ${JSON.stringify(french)}`);
    const known = found.get(french);
    found.set(french, { path, texts });
    if (!known) return faults;
    if (BY_FRENCH.test(known.path) && BY_FRENCH.test(path))
      return [...faults, `  ${JSON.stringify(french)} is in two tables: ${known.path} and ${path}`];
    return known.texts.join() === texts.join() || MEANINGS.has(french)
      ? faults
      : [...faults, `  ${JSON.stringify(french)} is translated differently in ${known.path} and ${path}`];
  });
}

/** All texts in any table. */
async function textsOfTables(sources: readonly SourceFile[]): Promise<string[]> {
  const tables = sources.filter(({ path }) => /-(?:rows|labels)\.ts$/.test(path) && path.startsWith("app/"));
  const literals = tables.flatMap(({ text }) => text.match(LITERAL) ?? []);
  return literals.map((literal) => JSON.parse(literal));
}

/** The texts of a file that may reach `runtimeUi` in a variable: those with such a name, or all if it has such a call. */
function passedTexts(text: string, names: ReadonlySet<string>): string[] {
  const named = [...text.matchAll(NAMED)].flatMap(([, name, literal]) => (names.has(name!) ? [literal!] : []));
  const beside = text.search(PASSED) < 0 ? [] : (text.replace(NOT_SHOWN, "").match(LITERAL) ?? []);
  return [...named, ...beside].map((literal) => new Function(`return ${literal}`)() as string).filter(isSentence);
}

export async function findUntranslated(sources: readonly SourceFile[]): Promise<string[]> {
  const rows = await rowsOf(sources, BY_FRENCH);
  const translated = new Set(rows.map(({ texts }) => texts[0]));
  const missing = new Map<string, string>();
  const page = sources.filter(({ path }) => path.startsWith("app/") && !path.includes(".test."));
  for (const { path, text } of page)
    for (const [, literal] of text.matchAll(CALL)) {
      const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
      if (!translated.has(french)) missing.set(french, missing.get(french) ?? path);
    }
  // Texts that also have a key are in another table.
  const anywhere = new Set([...UNTRANSLATED, ...(await textsOfTables(sources))]);
  const names = new Set(page.flatMap(({ text }) => [...text.matchAll(PASSED)].map(([, name]) => name!)));
  for (const { path, text } of page)
    if (!ELSEWHERE.test(path))
      for (const french of passedTexts(text, names))
        if (!anywhere.has(french)) missing.set(french, missing.get(french) ?? path);
  return [
    ...faultsOf([...rows, ...(await rowsOf(sources, OTHERS))]),
    ...Array.from(missing, ([french, path]) => `  [${JSON.stringify(french)}, "", "", ""], // ${path}`),
  ];
}

if (process.argv[1]?.endsWith("untranslated.ts"))
  console.log((await findUntranslated(withoutTests(readCode(".")))).join("\n") || "Every text has one row.");
