// Checks every translated text for mistakes: endings in brackets, words that may not agree with an inserted value, and
// characters of another language.
//   npx tsx scripts/wording.ts
import { pathToFileURL } from "node:url";
import { readCode, type SourceFile, withoutTests } from "./layers.ts";
import { type Row, rowsOf } from "./untranslated.ts";

const TABLES = /^app\/.*-rows\.ts$/;
/** Other tables contain numbers, records or texts in one language. */
const IN_FOUR_LANGUAGES = /\b(?:Translations|UiTextRow)\b/;

/** Slots for names, which may begin with a vowel or with "El". */
const CALLED = "(?:name|alias|player|pupil|child|teacher|className|boss|region|item)";

type Rule = [fault: string, language: 0 | 1 | 2 | 3, wrong: RegExp];

const RULES: readonly Rule[] = [
  ...([0, 1, 2] as const).map(
    (language): Rule => ["an ending in brackets", language, /\p{L}{3}\((?:s|e|es|ne|ve|le)\)/u],
  ),
  ["“de” or a similar word before a name", 0, new RegExp(`\\b(?:de|que|du|au|d’|l’) ?\\{${CALLED}\\}`, "iu")],
  ["“a el” or “de el”", 2, /(?<!\p{L})(?:a|de) el\b/iu],
  ["“tu” and “vous” in one text", 0, /(?<!\p{L})(?:votre|vos)(?!\p{L}).*(?<!\p{L})(?:tu|ton|ta|tes)(?!\p{L})/iu],
  ["“tu” and “vous” in one text", 0, /(?<!\p{L})(?:tu|ton|ta|tes)(?!\p{L}).*(?<!\p{L})(?:votre|vos)(?!\p{L})/iu],
  ["a word that the glossary replaces by another", 1, /(?<!\p{L})(?:students?|favorites?|colors?)(?![\p{L}:])/iu],
  // Only the entry to a private room uses "docente".
  [
    "a word that the glossary replaces by another",
    2,
    /(?<!\p{L})(?:(?<!te ha dado el )docentes?|progenitor(?:es)?|ustedes|usted)(?!\p{L})/iu,
  ],
  ["a word that the glossary replaces by another", 3, /头目/],
  ["a space before the percent sign", 1, /[\d}] %/],
  ["a space before the percent sign", 3, /[\d}] %/],
  ["half-width punctuation in Chinese", 3, /[\u4e00-\u9fff][,;:!?()]|[,;:!?(] ?[\u4e00-\u9fff]/],
  ["a space after a full-width sign", 3, /[。！？：；，、] /],
  [
    "no space between a Chinese character and a digit or Latin letter",
    3,
    /[\u4e00-\u9fff][A-Za-z0-9]|[A-Za-z0-9%][\u4e00-\u9fff]/,
  ],
  ["您 instead of 你", 3, /您/],
];

export const faultsOfWording = (rows: readonly Row[]): string[] =>
  rows.flatMap(({ path, texts }) =>
    RULES.filter(([, language, wrong]) => wrong.test(texts[language])).map(
      ([fault, language]) => `  ${path}: ${fault}: ${JSON.stringify(texts[language])}`,
    ),
  );

export const checkWording = async (sources: readonly SourceFile[]): Promise<string[]> =>
  faultsOfWording(
    await rowsOf(
      sources.filter(({ text }) => IN_FOUR_LANGUAGES.test(text)),
      TABLES,
    ),
  );

if (process.argv[1] && import.meta.url === pathToFileURL(process.argv[1]).href)
  console.log((await checkWording(withoutTests(readCode(".")))).join("\n") || "No mistakes found.");
