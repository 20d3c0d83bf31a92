// Checks the names that other players see. The page checks a name before storing it, the server before showing it.
import { BLOCKED_WORDS, PROFANITY_STEMS } from "./blocked-words.ts";
import { asLatin } from "./look-alikes.ts";

const MIN_LENGTH = 2;
const MAX_LENGTH = 20;

export const withoutAccents = (text: string) => text.normalize("NFD").replace(/[\u0300-\u036f]/g, "");

/** Characters that are put between letters to disguise a word. Format characters are not even visible. */
const DISGUISE = /[\d@$!%*#?&._\p{Cf}-]/gu;

const blocked = BLOCKED_WORDS.map(withoutAccents)
  .map((word) => (PROFANITY_STEMS.has(word) ? `${word}\\p{L}*` : word))
  .join("|");
const BLOCKED = new RegExp(`(?:^|[^\\p{L}])(?:${blocked})(?!\\p{L})`, "iu");

const SIGNS: Readonly<Record<string, string>> = {
  ...{ 0: "o", 1: "i", 3: "e", 4: "a", 5: "s", 7: "t" },
  ...{ "@": "a", $: "s", "!": "i" },
};

/** The text as people read it: c0nnard, ｍｅｒｄｅ and m e r d e. */
const asRead = (text: string): string =>
  asLatin(withoutAccents(text.normalize("NFKC").toLowerCase()))
    .replace(/(\p{L})([013457@$!])(?=\p{L})/gu, (_, letter: string, sign: string) => letter + SIGNS[sign])
    .replace(
      /(^|\P{L})((?:\p{L} ){2,}\p{L})(?!\p{L})/gu,
      (_, before: string, row: string) => before + row.replace(/ /g, ""),
    );

export const containsProfanity = (text: string): boolean =>
  [withoutAccents(text.toLowerCase()), asRead(text)].some((plain) =>
    BLOCKED.test(plain.replace(DISGUISE, "").replace(/\s+/g, " ")),
  );

/** The Spanish word "con" (with) before another word, and towns that have schools. */
const HARMLESS = /(^|\P{L})(?:con(?=\s+(?!d[eu] )[\p{L}\d])|(?:bitche|couillet|cuntis|merderet)(?!\p{L}))/giu;

/** Common surnames. After an article or an adjective the same words are insults. */
const SURNAME =
  /(^|\P{L})(?!(?:de|des|du|le|les|un|une|ce|sale|gros|petit|grand|pauvre|vieux|vilain|putain)s?\P{L})(\p{L}+\.? +)(?:b[âa]tard|n[èe]gre)(?!\p{L})/giu;

/** Whether the text is too rude for any reader, also when reader and author know each other. */
export const isRude = (text: string): boolean =>
  containsProfanity(text.replace(HARMLESS, "$1").replace(SURNAME, "$1$2"));

/**
 * The separators between the groups of a telephone number. A number uses only one of them; dates and calculations have several.
 */
const GAPS = [/(\d\d) (?=\d)/g, /(\d\d)\.(?=\d)/g, /(\d\d)-(?=\d)/g];
/** Matches 0612345678, 612345678 and +33612345678, but not 0123456789, which is counting. */
const TELEPHONE = /(?:^|\D)(?!0123)(?:[067][1-9]\d{7}|\+\d{2,3} ?\d{8})/;
const ADDRESS = /@[^\s@]+\.[a-z]{2}|:\/\/|www\./i;

/** Contact details outside the game. Strangers must not leave them where children read. */
export const containsContact = (text: string): boolean =>
  ADDRESS.test(text) || GAPS.some((gap) => TELEPHONE.test(text.replace(gap, "$1")));

/** A user name of another network. Within a word the "@" stands for an "a": "Les M@theux". */
const HANDLE = /(?:^|[^\p{L}\d])@[\p{L}\d_]/u;

/** For new texts only, because some players already have names such as "@dam". */
export const contactRefusal = (text: string): string =>
  HANDLE.test(text) || containsContact(text)
    ? "Ce texte contient un numéro de téléphone, une adresse ou un lien. Il faut le changer."
    : "";

const rudenessRefusal = (text: string): string =>
  isRude(text) ? "Ce texte contient un mot inapproprié. Il faut le changer." : "";

/** Why strangers should not read this new text; "" when they may. */
export const refusalForOthers = (text: string): string => contactRefusal(text) || rudenessRefusal(text);

export const isUnfitForOthers = (text: string): boolean => containsContact(text) || isRude(text);

type NameCheck = { ok: true } | { ok: false; error: string };

export function validatePlayerName(name: string): NameCheck {
  const refuse = (error: string): NameCheck => ({ ok: false, error });
  if (name.length < MIN_LENGTH) return refuse("Le pseudo doit faire au moins 2 caractères");
  if (name.length > MAX_LENGTH) return refuse("Le pseudo ne doit pas dépasser 20 caractères");
  if (containsProfanity(name)) return refuse("Ce pseudo contient un mot inapproprié. Choisis un autre pseudo.");
  if (containsContact(name)) return refuse("Un pseudo ne contient ni numéro de téléphone, ni adresse, ni lien.");
  return { ok: true };
}
