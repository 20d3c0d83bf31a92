// How a card looks and speaks, for every screen that shows one. Translated texts live in copies: what is stored and
// exchanged keeps the ids alone.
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

/** One language for a whole rendering. Timers and clicks that it starts read the setting again. */
export const cardUiRender = <Result>(render: () => Result): Result => withUiLanguage(undefined, render);

export function cardUiDefinition<Card extends CardDef>(card: Card, language?: unknown): Presented<Card> {
  const spoken = getUiLanguage(language);
  if (isPresented(card) && card._uiLang === spoken) return card;
  return getCardUiPresentation(card, spoken);
}

const isPresented = <Card extends CardDef>(card: Card): card is Presented<Card> =>
  "_uiLang" in card && isUiLanguage(card._uiLang);

/** True when its texts stay French in a page that speaks another language: screen readers and the player are told. */
export const isForeign = ({ _uiLang }: { _uiLang: UiLanguage }): boolean =>
  _uiLang === "fr" && getUiLanguage() !== "fr";

/** For inside the start tag of an element that holds texts of the item. */
export const cardFrenchLanguageAttr = (presented: { _uiLang: UiLanguage }): Markup =>
  isForeign(presented) ? html` lang="fr"` : NOTHING;

/** Tells a player who reads another language that texts stay French: those of one item, or some in the catalogue. */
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

/** The UTC day of a stored time, so that a card sent late in the evening has one date on every device. */
export function cardTransferDateLabel(sentAt: string | undefined): string {
  const day = String(sentAt ?? "").slice(0, 10);
  const time = new Date(sentAt ?? "");
  if (getUiLanguage() === "fr" || Number.isNaN(time.getTime())) return day;
  return time.toLocaleDateString(getUiLocale(), { timeZone: "UTC" });
}

/** Calculations are short on a card and stay whole; no line begins with a dash. */
export const cardTextHTML = (text: string): Markup =>
  html`${unbroken(wholeCalculations(text)).replace(/ (?=—)/g, "\u00a0")}`;

/** "Ada Lovelace — Le rêve de voler": ten cards begin alike, so what tells them apart is written larger. */
function cardNameHTML(name: string): Markup {
  const [, series, dash, rest] = /^(.+?)(\s?—+\s?)(.+)$/.exec(name) ?? [];
  if (!series) return cardTextHTML(name);
  return html`<span class="glim-series">${series}<span class="sr-only">${dash}</span></span>${cardTextHTML(rest!)}`;
}

/** The face of a card, inline throughout so that it fits into buttons. Compact: the picture alone. */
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
