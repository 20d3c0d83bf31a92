// What reads like an insult and is none where somebody writes more than a name.

/** Towns and a river. They follow another word, such as "École de". */
const PLACES = /(\S\s)(?:bitche|couillet|cuntis|merderet)(?!\p{L})/giu;

const wordsOf = (words: string): ReadonlySet<string> => new Set(words.split(" "));

/** In Spanish "con" is "with", and stands in titles of every kind. Beside these words it is the French insult. */
const BEFORE_INSULT = wordsOf(
  "un le ce de du au mon ton son gros grand sale petit pauvre vieux vrai quel espèce es est suis sont trop plus très aussi",
);
const AFTER_INSULT = wordsOf("de du comme et ou que qui toi lui va ce es est nard ard nasse ne nes");

function isSpanishWith(parts: readonly string[], i: number): boolean {
  const [before = "", gap = "", word, nextGap = "", after = ""] = [-2, -1, 0, 1, 2].map((step) =>
    parts[i + step]?.toLowerCase(),
  );
  if (word !== "con" || /[^\s¿¡(]$/.test(gap) || !/^\s/.test(nextGap)) return false;
  return !BEFORE_INSULT.has(before) && !AFTER_INSULT.has(after) && (after !== "" || /\d/.test(nextGap));
}

export const withoutHarmless = (text: string): string =>
  text
    .replace(PLACES, "$1")
    // Words, and between them what is none.
    .split(/(\P{L}+)/u)
    .filter((_, i, parts) => !isSpanishWith(parts, i))
    .join("");
