// The screens of the player's cards: the collection, and a single card.

import { HOUR_MS } from "../../core/durations.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { renderScreen, type ScreenOptions } from "../../core/screen/screen.ts";
import { CARD_DEFS, CARD_RARITY, getCardDef } from "./card-catalog.ts";
import type { CardDef, CardRarity } from "./card-def.ts";
import { cardLearningButtonHTML } from "./card-question-dialog.ts";
import { type CardState, cardCountInState, DAILY_CARD_LIMIT, getCardsState, getQuotaRemaining } from "./card-state.ts";
import { bringCardTexts } from "./card-translations.ts";
import {
  cardFrenchContentNoticeHTML,
  cardFrenchLanguageAttr,
  cardTextHTML,
  cardUiDefinition,
  cardUiRender,
  cardUiText,
  cardVisualHTML,
  getCardRarityLabel,
} from "./card-ui.ts";

/**
 * Shelves appear in this order. Cards of a rarity missing here would be drawn on no shelf, even if
 * the player owns them.
 */
const SHELVES: readonly CardRarity[] = ["special", "epique", "legendaire", "rare", "commune"];
/**
 * Measured from `acquiredAt`, which `putCard` sets with the first copy and then keeps, so a
 * further copy does not make an old card new again.
 */
const NEW_FOR = 48 * HOUR_MS;

/**
 * Special cards stay out of the owned total, the duplicates and sending, but they do have a shelf
 * in the full collection.
 */
const isSpecial = ({ rarity }: CardDef): boolean => rarity === "special";

/** Draws a screen of the collection. If the translated texts are still loading, it is drawn again afterwards. */
export function renderCardScreen(options: () => Omit<ScreenOptions, "navSection">): void {
  // `options` is called again on each draw, so its texts are looked up afresh. Values that a
  // caller computed outside that function stay as they were when the screen was opened.
  const draw = () => {
    cardUiRender(() =>
      renderScreen({ heroBadge: cardUiText("brand", "Glimmerkins"), navSection: "collection", ...options() }),
    );
    // The listener belongs to the element just drawn, so it has to be attached after each draw. A
    // screen without a card frame is passed over.
    document.querySelector<HTMLElement>(".card-frame")?.addEventListener("pointermove", tilt);
  };
  draw();
  const screen = document.querySelector("#app > :last-child");
  // The element from the first draw stands for this screen. Once it has left the document, late
  // texts must not draw over whatever the player has opened since.
  void bringCardTexts()?.then((came) => came && screen?.isConnected && draw());
}

/** Tilts the card and moves its light with the pointer. */
function tilt({ currentTarget, clientX, clientY }: PointerEvent): void {
  // `currentTarget` is the frame that has the listener, whereas `target` could be an element
  // inside the card with other measurements.
  const frame = currentTarget as HTMLElement;
  const { left, top, width, height } = frame.getBoundingClientRect();
  // Both values are fractions of the frame: a pointer 60 px from the left edge of a frame 240 px
  // wide gives `--x` 0.25. The left and top edges are 0, the right and bottom edges 1.
  frame.style.setProperty("--x", String((clientX - left) / width));
  frame.style.setProperty("--y", String((clientY - top) / height));
}

/** An owned card as a button that opens it. */
export function cardSlotHTML(card: CardDef, state: CardState, mark?: Markup | false): Markup {
  const count = cardCountInState(state, card.id);
  const { name } = cardUiDefinition(card);
  // The visible face is hidden from screen readers, so this label has to carry both the name and
  // the number of copies.
  const label = cardUiText("count", "{name}, {count} {count|exemplaire|exemplaires}", { name, count });
  return html`<button type="button" class="card-slot" title="${name}" ${uiActionAttrs(() => menuDetailCarte(card.id))}><span class="sr-only">${label}</span><span class="card-slot-face" aria-hidden="true">${cardVisualHTML(card)}${count > 1 && html`<span class="count">×${count}</span>`}${mark}</span></button>`;
}

/**
 * Both views of the collection come from here. The totals are computed once, before drawing, and a
 * repeated draw for late texts uses them again.
 */
export function menuCollection({ filter }: { filter?: "duplicates" } = {}): void {
  const duplicates = filter === "duplicates";
  const state = getCardsState();
  const copiesOf = ({ id }: CardDef) => cardCountInState(state, id);
  const standard = CARD_DEFS.filter((card) => !isSpecial(card));
  // Counts different cards, not copies: three copies of one card add 1.
  const owned = standard.filter((card) => copiesOf(card) > 0).length;
  const spare = standard.filter((card) => copiesOf(card) > 1);
  // One copy of each card is not spare. Cards with 3 and 2 copies give (3 - 1) + (2 - 1) = 3.
  const spareCopies = spare.reduce((sum, card) => sum + copiesOf(card) - 1, 0);
  // Special cards are left out of the duplicates even with several copies, because `sendButton`
  // offers no sending for them.
  const isShown = (card: CardDef) => (duplicates ? copiesOf(card) > 1 && !isSpecial(card) : copiesOf(card) > 0);
  // A date that cannot be parsed gives NaN, and a comparison with NaN is false, so such a card is
  // not marked as new.
  const isNew = ({ id }: CardDef) => Date.now() - Date.parse(state.acquiredAt[id] ?? "") < NEW_FOR;

  renderCardScreen(() => {
    // A rarity with nothing to show becomes false and is filtered out below. The length of
    // `shelves` therefore decides between the shelves and the empty panel.
    const shelves = SHELVES.map((rarity) => {
      const cards = CARD_DEFS.filter((card) => card.rarity === rarity);
      const shown = cards.filter(isShown);
      const fresh = html`<span class="new">${cardUiText("new", "NEW")}</span>`;
      return (
        shown.length > 0 &&
        html`<section><h2 class="rarity-title" data-card-rarity="${rarity}">${getCardRarityLabel(rarity)} — <span class="num">${shown.length} / ${cards.length}</span></h2>
<div class="card-grid">${shown.map((card) => cardSlotHTML(card, state, isNew(card) && fresh))}</div></section>`
      );
    }).filter(Boolean);

    // The percentage leaves special cards out of both numbers: 31 of 90 standard cards gives 34.
    return {
      title: renderUiLabel(t("card_collection_title")),
      subtitle: _ti18nFormat(t("card_collection_subtitle"), {
        owned,
        total: standard.length,
        pct: Math.round((100 * owned) / standard.length),
      }),
      // The function is looked up on `page` at the moment of the click, and nothing happens if it
      // is not there.
      backAction: () => page.menuHubCollection?.(),
      content: html`<div class="collection-intro"><p class="panel-desc">${t("card_collection_intro")}</p>
${cardFrenchContentNoticeHTML()}
<p class="panel-desc">${duplicatesSummary(spareCopies, spare.length)}</p></div>
${viewToolbar(duplicates, spareCopies)}
${quotaBanner()}
${shelves.length ? html`<div class="card-shelves">${shelves}</div>` : emptyPanel(duplicates)}`,
    };
  });
}

/**
 * The two numbers differ as soon as a card has more than two copies: four copies of a single card
 * are 3 spare copies among 1 card.
 */
const duplicatesSummary = (copies: number, cards: number): string =>
  cardUiText(
    "collection.summary",
    "{copies} {copies|exemplaire|exemplaires} en double à envoyer, parmi {cards} {cards|carte|cartes}.",
    { copies, cards },
  );

function viewToolbar(duplicates: boolean, count: number): Markup {
  // These two buttons switch between views of the same screen, so they report which one is active.
  // Those made by `elsewhere` open another screen and have no pressed state.
  const view = (label: string, isOn: boolean, open: () => void) =>
    html`<button type="button" class="mini-action-btn" aria-pressed="${String(isOn)}" ${uiActionAttrs(open)}>${label}</button>`;
  const elsewhere = (label: string, open: () => unknown) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(open)}>${label}</button>`;
  return html`<div class="network-actions" role="group" aria-label="${cardUiText("collection.aria", "Afficher la collection")}">
${view(cardUiText("collection.owned", "Mes cartes"), !duplicates, () => menuCollection())}
${view(cardUiText("collection.duplicates", "Doublons ({count})", { count }), duplicates, () => menuCollection({ filter: "duplicates" }))}
${elsewhere(cardUiText("collection.albums", "Petits albums"), () => page.menuAlbumsCartes?.())}
${elsewhere(cardUiText("transfer.history", "Mes envois"), () => page.menuHistoriqueEnvoisCartes?.())}
</div>`;
}

/** The number of cards that chests can still contain today, and a button to receive a card from a friend. */
function quotaBanner(): Markup {
  const n = getQuotaRemaining();
  const receive = html`<button type="button" class="text-btn" ${uiActionAttrs(() => page.menuRecevoirCarte?.())}>${renderUiLabel(t("card_receive_btn"))}</button>`;
  // `getQuotaRemaining` does not go below 0, so comparing with 0 covers a day on which the limit
  // was exceeded too.
  if (n === 0) {
    const text = _ti18nFormat(t("card_collection_quota_done"), { n: DAILY_CARD_LIMIT });
    return html`<div class="notice is-warning"><p>${renderUiLabel(text)}</p>${receive}</div>`;
  }
  // The result is inserted as markup below, so only values such as this number belong in it, not
  // text that a player typed.
  const text = _ti18nFormat(t("card_collection_quota_remaining"), { n });
  // The translated text contains markup that emphasises the number.
  return html`<div class="notice">${renderUiIcon("sparkles")}<p>${trusted(uiLabelText(text))}</p>${receive}</div>`;
}

/** An empty collection shows five engraved cards without a picture. */
function emptyPanel(duplicates: boolean): Markup {
  const text = duplicates
    ? cardUiText(
        "collection.noDuplicates",
        "Aucun doublon à envoyer pour le moment. Votre dernier exemplaire reste toujours dans votre collection.",
      )
    : t("card_collection_empty");
  // One plate for each rarity of the catalogue, in the order of its keys and not in that of
  // `SHELVES`.
  const plates = Object.keys(CARD_RARITY).map(
    (rarity) => html`<span class="glim" data-card-rarity="${rarity}"></span>`,
  );
  return html`<section class="info-panel collection-empty"><div class="blank-cards" aria-hidden="true">${plates}</div><p>${text}</p></section>`;
}

// ------------------------------------------------------------------ one card

/** The card with the light of its rarity. `beside` contains the texts and buttons next to it. */
export const cardStageHTML = (card: CardDef, beside: Markup): Markup =>
  html`<div class="card-stage" data-card-rarity="${card.rarity}"><div class="card-frame">${cardVisualHTML(card)}</div><div class="card-beside">${beside}</div></div>`;

/** The rarity, name and text of a card in a larger font. Hidden from screen readers, which have read them on the card. */
export function cardStoryHTML(card: CardDef): Markup {
  // The language attribute, the name, the lore and the notice must all come from this same
  // definition, so that the attribute fits the text that is displayed.
  const shown = cardUiDefinition(card);
  const french = cardFrenchLanguageAttr(shown);
  return html`<p class="panel-kicker rarity-title" aria-hidden="true">${getCardRarityLabel(card.rarity)}</p>
<h2${french} aria-hidden="true">${cardTextHTML(shown.name)}</h2>
<p class="card-story"${french} aria-hidden="true">${cardTextHTML(shown.lore)}</p>
${cardFrenchContentNoticeHTML(shown)}`;
}

export function menuDetailCarte(cardId: string): void {
  const card = getCardDef(cardId);
  const count = card ? cardCountInState(getCardsState(), cardId) : 0;
  // An unknown card and one without copies both lead to the collection, so the screen below can
  // rely on at least one copy.
  if (!card || count === 0) {
    menuCollection();
    return;
  }

  renderCardScreen(() => ({
    title: html`${renderUiIcon("cards")} ${cardTextHTML(cardUiDefinition(card).name)}`,
    subtitle: getCardRarityLabel(card.rarity),
    backAction: () => backToCard(cardId),
    content: cardStageHTML(
      card,
      html`${cardStoryHTML(card)}
<p>${_ti18nFormat(t("card_detail_count"), { n: count })}</p>
<div class="card-actions">${cardLearningButtonHTML(card)}${sendButton(card, count)}</div>`,
    ),
  }));
}

function sendButton(card: CardDef, count: number): Markup {
  // This has to come first: a special card with two copies would otherwise get the working button.
  if (isSpecial(card)) {
    const why = cardUiText("transfer.personalTitle", "Ce trophée personnel ne peut pas être envoyé.");
    return html`<button type="button" class="mini-action-btn" disabled title="${why}">${cardUiText("transfer.personal", "Trophée personnel · Non échangeable")}</button>`;
  }
  // The count dates from when the screen was opened, and `envoyerCarte` in card-sending.ts reads
  // it again. That file imports this one, so importing it here would create a cycle.
  if (count > 1)
    return html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => page.envoyerCarte?.(card.id))}>${renderUiLabel(t("card_send_one_to_friend"))}</button>`;
  return html`<button type="button" class="mini-action-btn" disabled title="${t("card_need_2_copies_title")}">${renderUiLabel(t("card_send_need_duplicate"))}</button>`;
}

/** Opens the collection and scrolls to this card. */
function backToCard(cardId: string): void {
  // Opens the view without a filter, because a card with a single copy has no slot among the
  // duplicates. The screen is drawn before this call returns, so the slot can be looked up at
  // once.
  menuCollection();
  const slot = document.querySelector(`.card-slot [data-card-id="${cardId}"]`)?.closest("button");
  slot?.scrollIntoView({ block: "center" });
  // A plain `focus` could scroll again and undo the centring.
  slot?.focus({ preventScroll: true });
}
