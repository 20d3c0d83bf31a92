// The names under which players are shown to others. The page asks before it stores one, the server before it shows one.
import { BLOCKED_WORDS, PROFANITY_STEMS } from "./blocked-words.ts";
import { containsContact, hidesNumber } from "./contact-details.ts";
import { withoutHarmless } from "./harmless-words.ts";
import { asLatin } from "./look-alikes.ts";

const MIN_LENGTH = 2;
const MAX_LENGTH = 20;

const withoutAccents = (text: string) => text.normalize("NFD").replace(/[\u0300-\u036f]/g, "");

/** What disguises a word when it stands between the letters. Format characters are not even visible. */
const DISGUISE = /[\d@$!%*#?&._\p{Cf}-]/gu;

const blocked = BLOCKED_WORDS.map(withoutAccents)
  .map((word) => (PROFANITY_STEMS.has(word) ? `${word}\\p{L}*` : word))
  .join("|");
const BLOCKED = new RegExp(`(?:^|[^\\p{L}])(?:${blocked})(?!\\p{L})`, "iu");

const SIGNS: Readonly<Record<string, string>> = {
  ...{ 0: "o", 1: "i", 3: "e", 4: "a", 5: "s", 7: "t" },
  ...{ "@": "a", $: "s", "!": "i" },
};

/** What somebody reads in c0nnard, ｍｅｒｄｅ and m e r d e. */
const asRead = (text: string): string =>
  asLatin(withoutAccents(text.normalize("NFKC").toLowerCase()))
    .replace(/(\p{L})([013457@$!])(?!\d)/gu, (_, letter: string, sign: string) => letter + SIGNS[sign])
    .replace(
      /(^|\P{L})((?:\p{L} ){2,}\p{L})(?!\p{L})/gu,
      (_, before: string, row: string) => before + row.replace(/ /g, ""),
    );

export const containsProfanity = (text: string): boolean =>
  [withoutAccents(text.toLowerCase()), asRead(text)].some((plain) =>
    BLOCKED.test(plain.replace(DISGUISE, "").replace(/\s+/g, " ")),
  );

/** What nobody should read who does not know its author. */
export const isUnfitForOthers = (text: string): boolean =>
  (containsProfanity(text) && containsProfanity(withoutHarmless(text))) || containsContact(text);

const STREET = /\d ?(?:bis|ter)?,? ?(?:rue|avenue|av\.|boulevard|bd|impasse|allée|chemin) /i;

const tellsWhereToFind = (name: string): boolean => STREET.test(name) || containsContact(name) || hidesNumber(name);

type NameCheck = { ok: true } | { ok: false; error: string };

export function validatePlayerName(name: string): NameCheck {
  const refuse = (error: string): NameCheck => ({ ok: false, error });
  if (name.length < MIN_LENGTH) return refuse("Le pseudo doit faire au moins 2 caractères");
  if (name.length > MAX_LENGTH) return refuse("Le pseudo ne doit pas dépasser 20 caractères");
  if (containsProfanity(name)) return refuse("Ce pseudo contient un mot inapproprié. Choisis un autre pseudo.");
  if (tellsWhereToFind(name)) return refuse("Un pseudo ne contient ni numéro de téléphone, ni adresse, ni lien.");
  return { ok: true };
}
