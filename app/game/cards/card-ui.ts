// The texts and the look of a card, used by all screens. Translated texts are in copies; stored records and exchange codes only
// contain the ids.
import {
  getUiLanguage,
  getUiLocale,
  isUiLanguage,
  type UiLanguage,
  type UiValues,
  withUiLanguage,
} from "../../core/language/localisation.ts";
import { keyedText } from "../../core/language/text-pack.ts";
import { unbroken, wholeCalculations } from "../../core/language/unbroken.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { cardIllustrationHTML, cardPlaceholderHTML } from "./card-art.ts";
import { CARD_DEFS, CARD_RARITY, type CardAlbum } from "./card-catalog.ts";
import type { CardDef, CardRarity } from "./card-def.ts";
import { getCardIllustration } from "./card-illustrations.ts";
import { getCardUiPresentation, type Presented } from "./card-translations.ts";

export const cardUiText = (key: string, french: string, vars?: UiValues): string =>
  keyedText(`cards.${key}`, french, vars);

/** Uses one language for a whole rendering. Timers and clicks started by it read the setting again. */
export const cardUiRender = <Result>(render: () => Result): Result => withUiLanguage(undefined, render);

export function cardUiDefinition<Card extends CardDef>(card: Card, language?: unknown): Presented<Card> {
  const spoken = getUiLanguage(language);
  if (isPresented(card) && card._uiLang === spoken) return card;
  return getCardUiPresentation(card, spoken);
}

const isPresented = <Card extends CardDef>(card: Card): card is Presented<Card> =>
  "_uiLang" in card && isUiLanguage(card._uiLang);

/** Whether the texts are French although the page uses another language. The player and screen readers are told. */
export const isForeign = ({ _uiLang }: { _uiLang: UiLanguage }): boolean =>
  _uiLang === "fr" && getUiLanguage() !== "fr";

/** An attribute for an element that contains texts of the item. */
export const cardFrenchLanguageAttr = (presented: { _uiLang: UiLanguage }): Markup =>
  isForeign(presented) ? html` lang="fr"` : NOTHING;

/**
 * A notice for players who use another language: the texts of an item, or some texts of the catalogue, are only available in
 * French.
 */
export function cardFrenchContentNoticeHTML(presented?: { _uiLang: UiLanguage }): Markup {
  if (getUiLanguage() === "fr") return NOTHING;
  const someFrench = presented ? isForeign(presented) : CARD_DEFS.some((card) => isForeign(cardUiDefinition(card)));
  if (!someFrench) return NOTHING;
  return html`<p class="panel-desc" role="note">${cardUiText("french.notice", "Les textes pédagogiques de ces cartes sont en français.")}</p>`;
}

export const getCardRarityLabel = (rarity: string): string =>
  cardUiText(`rarity.${rarity}`, isCardRarity(rarity) ? CARD_RARITY[rarity].label : rarity);

const isCardRarity = (rarity: string): rarity is CardRarity => Object.hasOwn(CARD_RARITY, rarity);

export const getCardAlbumUiLabel = ({ id, label }: CardAlbum): string => cardUiText(`album.name.${id}`, label);

/** The UTC day is used, so that a card sent late in the evening has the same date on all devices. */
export function cardTransferDateLabel(sentAt: string | undefined): string {
  const day = String(sentAt ?? "").slice(0, 10);
  const time = new Date(sentAt ?? "");
  if (getUiLanguage() === "fr" || Number.isNaN(time.getTime())) return day;
  return time.toLocaleDateString(getUiLocale(), { timeZone: "UTC" });
}

/** Keeps calculations on one line, because a card is narrow, and puts no dash at the start of a line. */
export const cardTextHTML = (text: string): Markup =>
  html`${unbroken(wholeCalculations(text)).replace(/ (?=—)/g, "\u00a0")}`;

/**
 * In a name such as "Ada Lovelace — Le rêve de voler", the second part is larger, because ten cards have the same first part.
 */
function cardNameHTML(name: string): Markup {
  const [, series, dash, rest] = /^(.+?)(\s?—+\s?)(.+)$/.exec(name) ?? [];
  if (!series) return cardTextHTML(name);
  return html`<span class="glim-series">${series}<span class="sr-only">${dash}</span></span>${cardTextHTML(rest!)}`;
}

/** The front of a card, made of inline elements so that it fits into buttons. With `compact`, only the picture is shown. */
export function cardVisualHTML(card: CardDef | null | undefined, { compact = false } = {}): Markup {
  if (!card?.id) return NOTHING;
  return cardUiRender(() => {
    const shown = cardUiDefinition(card);
    const french = cardFrenchLanguageAttr(shown);
    const rarity = isCardRarity(shown.rarity) ? shown.rarity : "commune";
    const pictures = getCardIllustration(card);
    const art = html`<span class="glim-art">${cardIllustrationHTML(pictures?.primary) || cardPlaceholderHTML()}${cardIllustrationHTML(pictures?.secondary, true)}</span>`;
    const marks = html`data-card-id="${card.id}" data-card-rarity="${rarity}"`;
    if (compact)
      return html`<span class="glim is-compact" ${marks} role="img" aria-label="${shown.name}">${art}</span>`;
    return html`<span class="glim" ${marks}>
<span class="glim-head"><span class="glim-brand">${cardUiText("brand", "Glimmerkins")}</span><span class="glim-name"${french}>${cardNameHTML(shown.name)}</span></span>
${art}
<span class="glim-lore"${french}>${cardTextHTML(shown.lore)}</span>
<span class="glim-foot"><span class="num">${cardUiText("number", "N° {id}", { id: card.id.toUpperCase() })}</span><span class="glim-rarity">${getCardRarityLabel(rarity)}</span></span>
</span>`;
  });
}
