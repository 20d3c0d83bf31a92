// The two camps: their names, letters and mascots. Colour alone never tells them apart.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { CARD_DEFS, getCardDef } from "../../game/cards/card-catalog.ts";
import { cardCountInState, getCardsState } from "../../game/cards/card-state.ts";
import { cardUiDefinition, cardVisualHTML } from "../../game/cards/card-ui.ts";
import type { ConquestTeam } from "../../rules/conquest/board.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";

export const conquestTeamName = (team: ConquestTeam): string =>
  team === "red" ? runtimeUi("Rouge") : runtimeUi("Bleu");

/** The first letter of the camp's name, shown on every cell that the camp holds. */
export const conquestTeamSign = (team: ConquestTeam): string => [...conquestTeamName(team)][0]!;

export const campName = (team: ConquestTeam): string => runtimeUi("Camp {team}", { team: conquestTeamName(team) });

export const conquestPlayerName = ({ players }: ConquestRoomView, playerId: string | null): string =>
  shownName(players.find(({ id }) => id === playerId)?.name ?? "") || runtimeUi("Votre partenaire");

const FOR_EVERYBODY = ["01", "02", "03"];

/** The player's own cards, and three cards that everybody can choose. The mascot does not influence the game. */
export function conquestMascotOptions(chosen: string): Markup {
  const cards = getCardsState();
  return html`${CARD_DEFS.filter(({ id }) => FOR_EVERYBODY.includes(id) || cardCountInState(cards, id) > 0).map(
    (card) =>
      html`<option value="${card.id}" ${card.id === chosen && "selected"}>${cardUiDefinition(card).name}</option>`,
  )}`;
}

export function renderConquestMascot(cardId: string, team: ConquestTeam): Markup {
  const card = getCardDef(cardId);
  const label = runtimeUi("Représentant du camp {team}", { team: conquestTeamName(team) });
  return html`<span class="camp-mascot" role="img" aria-label="${label}"><span aria-hidden="true">${card ? cardVisualHTML(card, { compact: true }) : renderUiIcon("flag")}</span></span>`;
}
