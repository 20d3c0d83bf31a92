// The companions of an expedition: one that everybody has, and the player's own cards. All have the same powers.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData } from "../../../core/record/storage.ts";
import type { Markup } from "../../../core/screen/markup.ts";
import { getCardDef } from "../../../game/cards/card-catalog.ts";
import type { CardDef } from "../../../game/cards/card-def.ts";
import { getCardsState } from "../../../game/cards/card-state.ts";
import { cardUiDefinition, cardVisualHTML } from "../../../game/cards/card-ui.ts";

interface FusionCompanion {
  id: string;
  card: CardDef | null;
}

const STARTER = "starter";

export function getFusionCompanions(data: SavedData = loadData()): FusionCompanion[] {
  // An entry without copies, or with an id that has no card definition, becomes an empty list and
  // so disappears.
  const owned = Object.entries(getCardsState(data).collection).flatMap(([id, copies]) => {
    const card = Number(copies) > 0 && getCardDef(id);
    return card ? [{ id, card }] : [];
  });
  // The starter must stay first, because `fusionCompanion` falls back to index 0. It has its own
  // id, so a player who owns card "01" gets that card twice, as "starter" and as "01".
  return [{ id: STARTER, card: getCardDef("01") }, ...owned];
}

/** Returns the starter when the card is no longer in the collection. */
export function fusionCompanion(id: string | null | undefined): FusionCompanion {
  const companions = getFusionCompanions();
  return companions.find((companion) => companion.id === id) ?? companions[0]!;
}

export const isStarter = ({ id }: FusionCompanion): boolean => id === STARTER;

/**
 * The starter keeps its general name even though it normally has a card.
 */
export const fusionCompanionUiName = (companion: FusionCompanion): string =>
  isStarter(companion) || !companion.card ? runtimeUi("Compagnon d’accueil") : cardUiDefinition(companion.card).name;

/**
 * The picture depends on the card alone, so the starter looks like card "01", and the icon appears
 * only when there is no card.
 */
export const fusionCompanionMarkup = ({ card }: FusionCompanion): Markup =>
  card ? cardVisualHTML(card, { compact: true }) : renderUiIcon("sparkles");
