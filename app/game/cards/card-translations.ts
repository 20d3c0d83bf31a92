// The translations of the cards. The catalogue contains the French texts. Each other language is a separate script, loaded only
// for players who use it.
import {
  getUiLanguage,
  LANGS,
  registerUiTranslations,
  type UiLanguage,
  type UiTranslationPack,
  uiT,
} from "../../core/language/localisation.ts";
import type { CardQuestionText, CardText } from "../../texts/cards/card-text.ts";
import { getCardDef } from "./card-catalog.ts";
import type { CardDef } from "./card-def.ts";
import { type CardLearningQuestion, getCardLearningQuestion } from "./card-questions.ts";

/** `_uiLang` is the language of the texts. It is French if the translation is incomplete. */
export type Presented<Item> = Item & { _uiLang: UiLanguage };

/** Languages whose texts are loaded or loading. */
const asked = new Map<UiLanguage, Promise<boolean> | undefined>([["fr", undefined]]);

/** Undefined once the texts are loaded. The promise resolves to whether loading worked. */
export function bringCardTexts(language = getUiLanguage()): Promise<boolean> | undefined {
  if (!asked.has(language))
    asked.set(
      language,
      load(language).then(
        () => {
          asked.set(language, undefined);
          return true;
        },
        (error) => {
          console.warn("[cards]", error);
          asked.delete(language);
          return false;
        },
      ),
    );
  return asked.get(language);
}

/** The single export of a file with translations, whatever its name. */
type Table<Row> = Readonly<Record<string, () => readonly Row[]>>;

async function load(language: UiLanguage): Promise<void> {
  const [cards, questions]: [Table<CardText>, Table<CardQuestionText>] = await Promise.all([
    import(`../../texts/cards/card-texts-${language}-rows.ts`),
    import(`../../texts/cards/card-questions-${language}-rows.ts`),
  ]);
  const rowsOf = <Row>(table: Table<Row>) => Object.values(table)[0]!();
  register("cardCatalog", language, rowsOf(cards).flatMap(cardEntries));
  register("cardLearning", language, rowsOf(questions).flatMap(questionEntries));
}

type Entry = readonly [key: string, text: string];

function register(namespace: string, language: UiLanguage, entries: readonly Entry[]): void {
  const pack: UiTranslationPack = { fr: {}, en: {}, es: {}, zh: {}, [language]: Object.fromEntries(entries) };
  registerUiTranslations(namespace, pack);
}

const cardEntries = ([id, name, lore]: CardText): Entry[] => [
  [`${id}.name`, name],
  [`${id}.lore`, lore],
];

/** Answers are stored by their position on the screen. */
function questionEntries([id, prompt, ...choices]: CardQuestionText): Entry[] {
  const { answer, choices: french } = getCardLearningQuestion(id)!;
  return [
    [`${id}.prompt`, prompt],
    ...choices.map((choice, i): Entry => {
      const place = (answer + i) % 3;
      return [`${id}.choice.${place}`, choice || french[place]!];
    }),
  ];
}

/** Undefined if the language has no translation. */
function textOf(key: string, language: UiLanguage): string | undefined {
  const text = uiT(key, undefined, language);
  return text === key ? undefined : text;
}

/**
 * Returns a copy in the given language, whatever the language of `card`. It is French if a text is missing or the card's French
 * text was changed: either both texts are translated or none.
 */
export function getCardUiPresentation<Card extends CardDef>(card: Card, language?: unknown): Presented<Card> {
  const spoken = getUiLanguage(language);
  const french = getCardDef(card.id);
  const texts = (["name", "lore"] as const).map((field) => {
    const known = LANGS.map((id) => (id === "fr" ? french?.[field] : textOf(`cardCatalog.${card.id}.${field}`, id)));
    return known.includes(card[field]) ? known[LANGS.indexOf(spoken)] : undefined;
  });
  const [name, lore] = texts;
  return name && lore ? { ...card, name, lore, _uiLang: spoken } : { ...card, _uiLang: "fr" };
}

const CANONICAL = ["prompt", "answer", "explanation"] as const;

/** The question in the given language. It is French unless the card and the question are completely translated. */
export function getCardLearningUiPresentation(
  cardId: string,
  question: CardLearningQuestion,
  language?: unknown,
): Presented<CardLearningQuestion> {
  const spoken = getUiLanguage(language);
  const french: Presented<CardLearningQuestion> = { ...question, choices: [...question.choices], _uiLang: "fr" };
  const [card, canonical] = [getCardDef(cardId), getCardLearningQuestion(cardId)];
  const isKnown =
    canonical !== null &&
    CANONICAL.every((field) => question[field] === canonical[field]) &&
    String(question.choices) === String(canonical.choices);
  if (spoken === "fr" || !card || !isKnown) return french;

  const { lore, _uiLang } = getCardUiPresentation(card, spoken);
  const prompt = textOf(`cardLearning.${cardId}.prompt`, spoken);
  const choices = question.choices.map((_, place) => textOf(`cardLearning.${cardId}.choice.${place}`, spoken)!);
  if (_uiLang !== spoken || !prompt || !choices.every(Boolean)) return french;
  return { ...question, prompt, choices, explanation: lore, _uiLang: spoken };
}
