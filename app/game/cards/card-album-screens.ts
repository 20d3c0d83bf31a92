// The albums of ten cards each, and the album that is closest to being complete.

import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { CARD_ALBUM_DEFS, type CardAlbum, getCardDef } from "./card-catalog.ts";
import { menuRecevoirCarte } from "./card-receiving.ts";
import { cardSlotHTML, menuCollection, renderCardScreen } from "./card-screens.ts";
import { type CardState, cardCountInState, getCardsState } from "./card-state.ts";
import {
  cardFrenchLanguageAttr,
  cardTextHTML,
  cardUiDefinition,
  cardUiText,
  cardVisualHTML,
  getCardAlbumUiLabel,
} from "./card-ui.ts";

/**
 * Counts different cards, not copies: three copies of one card add 1 to `owned`.
 */
interface CardAlbumProgress {
  owned: number;
  total: number;
  complete: boolean;
}

/**
 * Counts the ids of the album that have at least one copy in `state`. With 3, 1 and 0 copies of
 * three cards, `owned` is 2, `total` is 3 and the album is not complete. The screens pass in the
 * state they have already read, so counts and pictures on one screen agree.
 */
function getCardAlbumProgress({ cardIds }: CardAlbum, state: CardState = getCardsState()): CardAlbumProgress {
  const owned = cardIds.filter((id) => cardCountInState(state, id) > 0).length;
  return { owned, total: cardIds.length, complete: owned === cardIds.length };
}

const countText = ({ owned, total }: CardAlbumProgress) =>
  cardUiText("album.count", "{owned}/{total} cartes", { owned, total });
/**
 * A function, so the text is looked up when a screen is drawn and not when the module loads.
 */
const completeText = () => cardUiText("album.complete", "Album complet");

/** Shows a card of the album that the player owns, or an empty place. */
function coverHTML({ cardIds }: CardAlbum, state: CardState): Markup {
  // The first owned card in the order of the album, so the cover can change when an earlier card
  // is won.
  const held = cardIds.find((id) => cardCountInState(state, id) > 0);
  return html`<span class="album-cover" aria-hidden="true">${held && cardVisualHTML(getCardDef(held), { compact: true })}</span>`;
}

/** Draws one stroke per card, in bundles of five. */
const strokes = ({ owned, total }: CardAlbumProgress): Markup =>
  html`<span class="tally album-strokes" aria-hidden="true" style="--of:${total}"><span style="inline-size:${(100 * owned) / total}%"></span></span>`;

/**
 * Shows the next goal on top, then the albums already begun, and folds the rest away. State and
 * progress are read once, before drawing, so the panel, the buttons and the split between the two
 * lists rest on the same numbers.
 */
export function menuAlbumsCartes(): void {
  const state = getCardsState();
  const albums = CARD_ALBUM_DEFS.map((album) => ({ album, progress: getCardAlbumProgress(album, state) }));
  type Entry = (typeof albums)[number];

  // Picks the unfinished album with the most owned cards. On a tie the earlier one stays, because
  // of `>=`: with 4, 7 and 7 cards, the second album wins. Without any cards it is the first
  // album, and `null` means that every album is complete.
  const next = albums
    .filter(({ progress }) => !progress.complete)
    .reduce<Entry | null>((best, entry) => (best && best.progress.owned >= entry.progress.owned ? best : entry), null);
  const started = albums.filter(({ progress }) => progress.owned > 0);
  // A player without cards still sees one album instead of an empty list. Complete albums count as
  // started.
  const shown = started.length ? started : albums.slice(0, 1);
  // `includes` compares objects by identity. This works because `shown` holds the very entries of
  // `albums`.
  const others = albums.filter((entry) => !shown.includes(entry));

  const albumButton = ({ album, progress }: Entry) =>
    html`<button type="button" class="card" ${uiActionAttrs(() => menuAlbumCartes(album.id))}>${coverHTML(album, state)}
<span class="card-title">${progress.complete && renderUiIcon("check")} ${getCardAlbumUiLabel(album)}</span>
<span>${countText(progress)}${progress.complete && ` · ${completeText()}`}${strokes(progress)}</span></button>`;

  renderCardScreen(() => ({
    title: cardUiText("album.title", "Les petits albums"),
    subtitle: cardUiText(
      "album.subtitle",
      "Dix cartes par aventure. Chaque carte gagnée rapproche d’un album complet.",
    ),
    // Wrapped, because `menuCollection` accepts options: whatever the back button passes on, it is
    // called without any.
    backAction: () => menuCollection(),
    content: html`${next ? nextAlbumPanel(next.album, next.progress, state) : allCompletePanel()}
<div class="card-list">${shown.map(albumButton)}</div>
${
  others.length > 0 &&
  html`<details class="fold"><summary>${cardUiText("album.discoverOthers", "Autres albums à découvrir ({count})", { count: others.length })}</summary><div class="card-list">${others.map(albumButton)}</div></details>`
}`,
  }));
}

/**
 * `remaining` is at least 1, since the caller passes an album that is not complete: 7 of 10 cards
 * leave 3.
 */
function nextAlbumPanel(album: CardAlbum, progress: CardAlbumProgress, state: CardState): Markup {
  const { owned, total } = progress;
  const values = { name: getCardAlbumUiLabel(album), owned, total, remaining: total - owned };
  return html`<section class="info-panel album-next">${coverHTML(album, state)}<div><h2>${cardUiText("album.next", "Votre prochain objectif")}</h2>
<p>${cardUiText("album.nextProgress", "{name} : {owned}/{total} cartes. Encore {remaining} à découvrir ou recevoir d’un ami.", values)}</p>
${strokes(progress)}
<button type="button" class="validate-btn" ${uiActionAttrs(() => menuAlbumCartes(album.id))}>${cardUiText("album.open", "Ouvrir cet album")}</button></div></section>`;
}

/**
 * Takes the place of the goal panel when no unfinished album was found.
 */
const allCompletePanel = (): Markup =>
  html`<section class="info-panel"><h2>${cardUiText("album.allComplete", "Tous les albums sont complets !")}</h2>
<p>${cardUiText("album.helpFriend", "Vous pouvez toujours aider un ami avec vos doublons.")}</p></section>`;

/**
 * Shows one album card by card, in the order of its `cardIds`. The same state feeds the count in
 * the subtitle and the slots, so the two cannot differ.
 */
export function menuAlbumCartes(albumId: string): void {
  const album = CARD_ALBUM_DEFS.find(({ id }) => id === albumId);
  // An unknown id leads to the list of albums instead of an empty screen.
  if (!album) {
    menuAlbumsCartes();
    return;
  }
  const state = getCardsState();
  const progress = getCardAlbumProgress(album, state);

  // An owned card gets the usual slot of the collection. A missing one shows its name but no
  // picture.
  const cell = (cardId: string) => {
    // The `!` relies on a rule of the catalogue: each id listed in an album must have a card
    // definition.
    const card = getCardDef(cardId)!;
    if (cardCountInState(state, cardId) > 0) return cardSlotHTML(card, state);
    // The name and its language attribute have to come from this same definition, or the name
    // could be marked with the wrong language.
    const shown = cardUiDefinition(card);
    return html`<div class="card-slot is-missing"><strong>${cardUiText("album.missing", "À découvrir")}</strong><span${cardFrenchLanguageAttr(shown)}>${cardTextHTML(shown.name)}</span></div>`;
  };

  renderCardScreen(() => ({
    title: getCardAlbumUiLabel(album),
    subtitle: `${countText(progress)} · ${progress.complete ? cardUiText("album.completed", "Album complet !") : cardUiText("album.eachCounts", "Chaque nouvelle carte compte.")}`,
    heroBadge: cardUiText("album.badge", "Petit album"),
    backAction: menuAlbumsCartes,
    content: html`<section class="info-panel"><p>${
      progress.complete
        ? cardUiText("album.congratulations", "Bravo, vous avez réuni toutes les cartes de cet album.")
        : cardUiText("album.how", "Découvrez ces cartes dans les coffres ou recevez les doublons d’un ami.")
    }</p>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuCollection({ filter: "duplicates" }))}>${cardUiText("album.sendDuplicates", "Mes doublons à envoyer")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuRecevoirCarte())}>${cardUiText("album.receive", "Recevoir une carte")}</button></div></section>
<div class="card-grid">${album.cardIds.map(cell)}</div>`,
  }));
}
