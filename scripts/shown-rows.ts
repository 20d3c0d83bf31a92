// Finds the remains of a text that was changed in one place only: rows that no code shows, and sentences with values that have
// no row. A text that may be joined from others counts as shown.
//   npx tsx scripts/shown-rows.ts
import { pathToFileURL } from "node:url";
import { READABLE } from "../app/core/language/server-wording.ts";
import { sourcePattern } from "../app/core/language/text-pack.ts";
import { type CodeText, textsOf } from "./code-texts.ts";
import { readCode, type SourceFile, withoutTests } from "./layers.ts";

interface ShownRow {
  path: string;
  /** Missing for texts that are found by their French wording. */
  key?: string;
  french: string;
}

const TABLE = /^app\/.*-rows\.ts$/;
/** Other tables contain numbers, records or texts in one language. */
const IN_FOUR_LANGUAGES = /\b(?:Translations|UiTextRow|keyedTable)\b/;
/** In these tables, the page finds texts by their French wording, even if they have a key. In all others it uses the key. */
const BY_FRENCH = /\/(?:runtime|classic|challenge|refusal|[\w-]+-ui)-rows\.ts$/;
/** The tables in which the page looks for sentences with inserted values. */
const OF_SENTENCES = /(?:-ui|\/runtime)-rows\.ts$/;

/** The texts of exercises are created in `texts/exercises`, and replies are only types. */
const OTHER_RULES = /\/(?:exercises|replies)\/|-kinds\.ts$/;
/** Messages that the server sends to players. */
const REFUSAL = /\brefuse\(\s*\d+,\s*(`(?:[^`\\]|\\.)*`)/g;
const TAG = /<[^>]*>/;
const LETTER = /\p{L}/u;
const SLOT = /\{\w+\}/g;
const CHOICE = /\{\w+\|((?:[^{}|]|\{\w+\})*)\|((?:[^{}|]|\{\w+\})*)\}/g;
/** A placeholder for a value. No text contains this character. */
const VALUE = "\u0001";

/** Texts of rules that are never shown, because the page uses another part of the answer or creates the sentence itself. */
const UNSHOWN = new Set([
  "Équiper ….",
  "Vendre un exemplaire de … pour … pièces.",
  "Choisir la spécialité … sans perdre les améliorations.",
  "Déplacer ou tourner sans dépenser de ressources : ….",
  "Célébrer …. ….",
  "Choisir l’ambiance …, sans dépenser de ressources.",
  "Destination de votre équipe : …. Trois exercices permettront de rapporter les ressources après le trajet choisi.",
  "Améliorez … au niveau ….",
  "Réalisez une mission pour réunir les ressources de ….",
  "Trois exercices pour assembler : …. Les créations et les matériaux sont utilisés à la validation finale.",
  "Trois exercices pour fabriquer : …. Les matériaux sont utilisés à la validation finale.",
  "… Récompense après le défi : … savoirs, … bois et … cristaux, bonus de formation compris.",
  "… : créations assemblées et invention rangée dans votre réserve.",
  "… : théorie fabriquée et rangée dans votre réserve.",
  "… : théorie livrée, l’histoire continue.",
  "… : solution livrée, la découverte prend vie.",
  // Only for the operator.
  'Un fichier "…" existe déjà',
]);

/** Inserts the placeholder in each gap. A gap after a letter is a plural ending, which may be empty. */
const sentenceOf = (parts: CodeText): string =>
  parts.reduce((sentence, part) => sentence + (/\p{L}$/u.test(sentence) ? "" : VALUE) + part);

/** Whether the text is a complete sentence with words. A text that begins with a space is a part of another one. */
const isSentence = (parts: CodeText) => /^\S[^<]*\s/.test(sentenceOf(parts)) && /\p{L}{3}/u.test(parts.join(""));

const patternOf = (parts: CodeText, value: string) =>
  new RegExp(`^${parts.map((part) => part.replace(/[.*+?^${}()|[\]\\]/g, "\\$&")).join(value)}$`);

/** Returns a test for texts made from one with gaps, each filled with a known part or with a text made in the same way. */
function maker(filled: readonly CodeText[], value: string, isPart: (text: string) => boolean) {
  // Two neighbouring gaps count as one, because the end of the first one is unknown.
  const patterns = filled.map((parts) => new RegExp(patternOf(parts, value).source.replaceAll(value + value, ".*")));
  const isMade = (text: string, depth = 0): boolean =>
    depth < 3 &&
    patterns.some((pattern) => {
      const values = pattern.exec(text)?.slice(1);
      return values?.every((part) => part !== text && (isPart(part) || isMade(part, depth + 1)));
    });
  return (text: string) => isMade(text);
}

function keyFinder(whole: ReadonlySet<string>, filled: readonly CodeText[], names: ReadonlySet<string>) {
  const keys = filled.filter((parts) => parts.every((part) => /^[\w.]*$/.test(part)) && LETTER.test(parts.join("")));
  const words = new Set([
    ...whole,
    ...names,
    // A key may be used without its namespace, and an id may be extended: "chain_level" is awarded as "chain_level_ce1".
    ...Array.from(whole, (text) => text.slice(text.indexOf(".") + 1)),
    ...keys.map(([beginning]) => beginning!.replace(/_$/, "")),
  ]);
  const isPart = (word: string) => words.has(word) || /^\d*$/.test(word);
  const isMade = maker(keys, "([\\w.]*)", isPart);
  return (key: string) =>
    words.has(key) ||
    isMade(key) ||
    (key.includes(".") && key.split(".").every((part) => isPart(part) || isMade(part)));
}

/** Finds rows like the page does: the most literal one first. A value may be a sentence with its own row. */
function rowFinder(rows: readonly ShownRow[]) {
  const used = new Set<string>();
  const known = new Set(rows.map(({ french }) => french));
  const patterns = Array.from(known, (french) => {
    const forms: string[][] = [];
    const source = french.replace(CHOICE, (_, one, many) => `{form${forms.push([one, many, VALUE]) - 1}}`);
    return { french, forms, pattern: sourcePattern(source, /\{(\w+)\}/, () => "[^]*?") };
  })
    .filter(({ french }) => /\{v\d+\}/.test(french))
    .sort((a, b) => b.pattern.weight - a.pattern.weight);

  function finds(sentence: string, depth = 0): boolean {
    const core = sentence.trim();
    if (!LETTER.test(core) || known.has(core)) return true;
    for (const { french, forms, pattern } of patterns) {
      const values = pattern.match(core);
      if (!values || !forms.every((form, i) => form.includes(values[`form${i}`]!))) continue;
      const isRight = Object.entries(values).every(
        ([name, value]) => name.startsWith("form") || (depth < 3 && value !== core && finds(value, depth + 1)),
      );
      if (isRight) used.add(french);
      return isRight;
    }
    return false;
  }
  return { finds: (sentence: string) => finds(sentence), used };
}

export function findRowFaults(rows: readonly ShownRow[], code: readonly SourceFile[]): string[] {
  const whole = new Set<string>();
  const filled: CodeText[] = [];
  const names = new Set<string>();
  const retold: [path: string, parts: CodeText][] = [];
  for (const { path, text } of code) {
    const texts = textsOf(text);
    for (const parts of texts) {
      if (parts.length > 1) filled.push(parts);
      for (const part of parts)
        if (parts.length === 1 || part.includes("<")) for (const piece of part.split(TAG)) whole.add(piece);
    }
    for (const [, name] of text.matchAll(/\b(\w+)\??:/g)) names.add(name!);
    const said = path.startsWith("app/server/")
      ? [...text.matchAll(REFUSAL)].map(([, literal]) => textsOf(literal!).at(-1)!)
      : path.startsWith("app/rules/") && !OTHER_RULES.test(path)
        ? texts
        : [];
    for (const parts of said) if (parts.length > 1 && isSentence(parts)) retold.push([path, parts]);
  }

  const isAsked = keyFinder(whole, filled, names);
  const { finds, used } = rowFinder(rows.filter(({ path }) => OF_SENTENCES.test(path)));
  const sentences = filled.filter((parts) => LETTER.test(parts.join("")) && !parts.join("").includes("<"));
  const written = new Set(sentences.map(sentenceOf));
  for (const sentence of written) finds(sentence);
  const isMade = maker(
    sentences.filter(isSentence),
    "(.*?)",
    (part) => whole.has(part) || !LETTER.test(part.replace(SLOT, "")),
  );
  /** Whether a sentence in the code matches the row. A slot may contain half a sentence. */
  const isWritten = (french: string) => {
    const parts = french.split(SLOT);
    if (parts.length < 2 || !isSentence(parts)) return false;
    const pattern = patternOf(parts, ".*");
    return [...written].some((sentence) => pattern.test(sentence));
  };
  const isShown = (french: string) =>
    whole.has(french) ||
    used.has(french) ||
    written.has(sentenceOf(french.split(SLOT))) ||
    isMade(french) ||
    isWritten(french);

  const finished = [...Object.keys(READABLE), ...rows.map(({ french }) => french)];
  const isFinished = (parts: CodeText) => {
    const pattern = patternOf(parts, ".+");
    return finished.some((text) => pattern.test(text));
  };
  return [
    ...rows
      .filter(({ path, key, french }) => (key && !BY_FRENCH.test(path) ? !isAsked(key) : !isShown(french)))
      .map(({ path, key, french }) => `  ${path}: unused row ${key ? `${key}, ` : ""}${JSON.stringify(french)}`),
    ...retold
      .filter(([, parts]) => !finds(sentenceOf(parts)) && !isFinished(parts) && !UNSHOWN.has(parts.join("…")))
      .map(([path, parts]) => `  ${path}: no row for "${parts.join("…")}"`),
  ];
}

async function rowsIn({ path }: SourceFile): Promise<ShownRow[]> {
  const tables = Object.values(await import(pathToFileURL(path).href)).filter((table) => typeof table === "function");
  return tables.flatMap((table) =>
    (table() as readonly string[][]).map((row) => ({
      path,
      french: row.at(-4)!,
      ...(row.length > 4 && { key: row[0]! }),
    })),
  );
}

export async function checkShownRows(sources: readonly SourceFile[]): Promise<string[]> {
  const isTable = ({ path, text }: SourceFile) => TABLE.test(path) && IN_FOUR_LANGUAGES.test(text);
  const rows = await Promise.all(sources.filter(isTable).map(rowsIn));
  return findRowFaults(
    rows.flat(),
    sources.filter((file) => /^(?:app|desktop)\//.test(file.path) && !isTable(file)),
  );
}

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href)
  console.log((await checkShownRows(withoutTests(readCode(".")))).join("\n") || "Every row is shown.");
