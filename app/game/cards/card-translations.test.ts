/*
 * Checks that cards, their questions and their pictures are shown in each language other than
 * French, and that a text the catalogue does not know stays as it is. The card texts of these
 * languages are loaded once before the tests, while the two imports without names register the
 * other texts. The first test goes through the whole catalogue and collects pairs of French and
 * shown text, which it judges together at the end. The others follow single cards, questions and
 * picture paths from one language to another.
 */
import { beforeAll, expect, test } from "vitest";
import "../../texts/card-screens.ts";
import "./card-texts.ts";
import { LANGS, withUiLanguage } from "../../core/language/localisation.ts";
import { cardIllustrationUiLabel, getCardIllustrationUi } from "./card-art.ts";
import { CARD_ALBUM_DEFS, CARD_DEFS, getCardDef } from "./card-catalog.ts";
import { getCardIllustration } from "./card-illustrations.ts";
import { CARD_LEARNING_QUESTIONS, getCardLearningQuestion } from "./card-questions.ts";
import { bringCardTexts, getCardLearningUiPresentation, getCardUiPresentation } from "./card-translations.ts";
import { cardFrenchContentNoticeHTML, getCardAlbumUiLabel } from "./card-ui.ts";

const OTHERS = LANGS.filter((language) => language !== "fr");

// bringCardTexts does not reject when loading fails but resolves to false. A failed language
// therefore shows up below, as cards that stayed French.
beforeAll(async () => {
  for (const language of OTHERS) await bringCardTexts(language);
});

/** Words and signs that do not occur in the other languages. */
const FRENCH = /(?<!\p{L})(?:dans|avec|pour|qui|est|sont|aux|cette|vous|leur|chaque)(?!\p{L})|« | »/iu;
/**
 * Words of at least three letters, in small letters. Numbers and short words are left out, and
 * Chinese characters in a row count as one word.
 */
const words = (text: string) => text.toLowerCase().match(/\p{L}{3,}/gu) ?? [];

test.each(OTHERS)("every card, its question and its picture speak %s", (language) => {
  const pairs: (readonly [french: string, shown: string])[] = [];
  // Ids of the cards and questions that fell back to French, so that a failure names them.
  const french: string[] = [];
  // Words that the translated album names and card texts use themselves. A name may stay the same
  // as in French if all its longer words are among them: "Ada Lovelace" passes once both "ada" and
  // "lovelace" have been found.
  const told = new Set(withUiLanguage(language, () => CARD_ALBUM_DEFS.map(getCardAlbumUiLabel)).flatMap(words));
  for (const card of CARD_DEFS) {
    const shown = getCardUiPresentation(card, language);
    const pictures = Object.values(getCardIllustration(card)!);
    const labels = pictures.map((picture) => withUiLanguage(language, () => cardIllustrationUiLabel(picture)));
    pairs.push([card.name, shown.name], [card.lore, shown.lore]);
    pairs.push(...pictures.map(({ label }, i) => [label, labels[i]!] as const));
    for (const word of words(shown.lore)) told.add(word);
    if (shown._uiLang !== language) french.push(card.id);
  }
  // The explanation is not compared here, because it is the lore of the card, which the loop above
  // has already covered.
  for (const [id, question] of CARD_LEARNING_QUESTIONS) {
    const shown = getCardLearningUiPresentation(id, question, language);
    pairs.push([question.prompt, shown.prompt]);
    pairs.push(...question.choices.map((choice, i) => [choice, shown.choices[i]!] as const));
    if (shown._uiLang !== language) french.push(`question ${id}`);
  }
  expect(french).toEqual([]);
  expect(pairs.map(([, text]) => text).filter((text) => FRENCH.test(text))).toEqual([]);
  // Only names and numbers may be the same in both languages.
  expect(pairs.filter(([from, to]) => from === to && words(to).some((word) => !told.has(word)))).toEqual([]);
  expect(withUiLanguage(language, () => cardFrenchContentNoticeHTML().markup)).toBe("");
});

test("a copy follows the language, also back to French; a card with a changed text keeps it", () => {
  // `isNew` is not part of the catalogue. It shows that a copy keeps the additional fields of the
  // card it was made from.
  const card = { ...getCardDef("02")!, isNew: true };
  const english = getCardUiPresentation(card, "en");
  expect(english).toMatchObject({ id: "02", name: "The butterfly’s symmetry", isNew: true, _uiLang: "en" });
  // The English copy can be turned back because its texts are looked up in all languages, not just
  // in French.
  expect(getCardUiPresentation(english, "fr")).toEqual({ ...card, _uiLang: "fr" });
  // An unknown lore also keeps the name French, since a card is translated as a whole or not at
  // all. Card "999" has no texts in the catalogue to compare with.
  for (const own of [
    { ...card, lore: "Bientôt" },
    { ...card, id: "999" },
  ])
    expect(getCardUiPresentation(own, "en")).toEqual({ ...own, _uiLang: "fr" });
});

test("the right answer keeps its position; a changed question stays French", () => {
  const question = getCardLearningQuestion("02")!;
  const english = getCardLearningUiPresentation("02", question, "en");
  // The rows of translations start with the right answer, and questionEntries moves choice i to
  // place (answer + i) % 3. With answer 2, "Along its body" goes to place 2 and the next two
  // choices to places 0 and 1.
  expect(english.choices).toEqual(["At the tip of a feeler", "On a flower", "Along its body"]);
  expect([english.answer, english.explanation]).toEqual([2, getCardUiPresentation(getCardDef("02")!, "en").lore]);
  // `reverse` changes the list it is called on, so it gets a copy. The other order alone makes the
  // question differ from the catalogue.
  const turned = { ...question, choices: [...question.choices].reverse() };
  expect(getCardLearningUiPresentation("02", turned, "en")).toEqual({ ...turned, _uiLang: "fr" });
});

// Translated drawings are in a folder named after the language, and the French ones directly in
// "diagrams". A folder "fr" is therefore not replaced, and neither are a drawing without
// translations and a picture outside "diagrams".
test.each([
  ["diagrams/zero.svg", "zh", "diagrams/zh/zero.svg"],
  ["diagrams/zh/zero.svg", "en", "diagrams/en/zero.svg"],
  ["diagrams/zh/zero.svg", "fr", "diagrams/zero.svg"],
  ["diagrams/fr/zero.svg", "en", "diagrams/fr/zero.svg"],
  ["diagrams/elsewhere.svg", "en", "diagrams/elsewhere.svg"],
  ["scholars-a.png", "es", "scholars-a.png"],
])("the picture %s in %s is %s", (src, language, expected) => {
  const root = "assets/cards/collection/";
  expect(getCardIllustrationUi({ src: root + src }, language).src).toBe(root + expected);
});
