// The list of permanent rooms, one for each level. Pupils first see their own level and the neighbouring ones.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { askOnScreen, openOnlineHome, type ScreenHead } from "../contests/loaded-screen.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { keepOnlineName } from "../home/online-name.ts";
import { chooseLevels, onlineLevelLabel } from "../matches/level-choice.ts";
import { afficherSalonPermanent } from "./permanent-room.ts";

/**
 * Each entry is a function, so its text is looked up when a card is drawn and not when the module
 * loads. The Record type makes the compiler demand an entry for every phase.
 */
const PHASES: Readonly<Record<LevelRoom["phase"], () => Markup>> = {
  joining: () => html`<strong>${runtimeUi("Inscription ouverte")}</strong>`,
  playing: () => html`${runtimeUi("Manche en cours")}`,
  results: () => html`${runtimeUi("Résultats")}`,
};

/**
 * Asks the server for the rooms and draws them as cards. The refresh button and the links of the
 * notice call this function again, so each of them also brings a fresh list. Without options only
 * the levels picked by chooseLevels for showAll = false are shown.
 */
export async function menuSalonsPermanents({ showAll = false }: { showAll?: boolean } = {}): Promise<void> {
  keepOnlineName();
  const head: ScreenHead = {
    title: html`${renderGameIcon("salons-permanents")} ${runtimeUi("Salons permanents")}`,
    subtitle: runtimeUi("Choisis ton niveau. Opération et style aléatoires, mêmes questions pour tous !"),
    heroBadge: runtimeUi("Salons"),
    navSection: "home",
    backAction: openOnlineHome,
  };
  // A failure leads back to the online home, with the error as its notice, instead of an empty
  // list.
  const reply = await askOnScreen(
    head,
    () => RoomClient.listPermanentRooms(ONLINE_SERVER_URL),
    (message) => {
      const notice = runtimeUi("Impossible de charger les salons : {v0}", { v0: message });
      menuAccueilEnLigne({ notice: `⚠️ ${notice}` });
    },
  );
  // Without a reply there is nothing to draw, and a screen drawn here would replace the online
  // home opened by the failure callback.
  if (!reply) return;
  const { rooms } = reply;
  // This counts the rooms before the filter by level, so the empty panel means that the server
  // sent none, not that all of them are hidden.
  if (rooms.length) renderScreen({ ...head, content: renderRooms(rooms, showAll) });
  else
    renderScreen({
      ...head,
      subtitle: runtimeUi("Aucun salon disponible pour le moment."),
      content: html`<section class="info-panel"><p>${runtimeUi("Aucun salon n'est actif. Réessaie dans quelques instants.")}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuSalonsPermanents())}>${renderUiIcon("replay")} ${runtimeUi("Rafraîchir")}</button></section>`,
    });
}

function renderRooms(rooms: readonly LevelRoom[], showAll: boolean): Markup {
  const { settings, profile } = viewData();
  // The default level from the settings comes first. The class level of the profile counts only
  // when that one is empty.
  const own = settings.defaultLevel || profile.teacherClassLevel;
  const { levels, banner } = chooseLevels({ showAll, reopen: menuSalonsPermanents });
  const shown = rooms.filter(({ level }) => levels.some((id) => id === level));
  // The notice appears only if chooseLevels gives a banner. With 12 rooms of which 3 are shown, it
  // is told that 9 are hidden.
  return html`${banner && renderWindow(own, showAll, rooms.length - shown.length)}
<div class="card-list menu-grid">${shown.map((room) => renderRoom(room, room.level === own))}</div>`;
}

function renderWindow(own: string, showAll: boolean, hidden: number): Markup {
  const link = (text: string, options: { showAll?: boolean }) =>
    html`<button type="button" class="text-btn" ${uiActionAttrs(() => menuSalonsPermanents(options))}>${text}</button>`;
  // The way back passes empty options, which makes showAll false again. The link to all levels is
  // left out when no room is hidden, since it would change nothing.
  return showAll
    ? html`<section class="notice">${renderUiIcon("search")}<div><strong>${runtimeUi("Tous les niveaux affichés")}</strong>
<p>${runtimeUi("Tu peux jouer hors de ton niveau, mais les questions ne seront pas adaptées à ton programme. ")}</p></div>${link(runtimeUi("Revenir à mon niveau"), {})}</section>`
    : html`<section class="notice">${renderUiIcon("target")}<div><strong>${runtimeUi("Salons adaptés à ton niveau ({v1})", { v1: onlineLevelLabel(own) })}</strong>
<p>${runtimeUi("Pour rester sur ton programme, on n'affiche que les salons à ton niveau ou très proches (±1).")}</p></div>${
        hidden > 0 &&
        link(runtimeUi("Voir tous les niveaux ({v0} {v0|masqué|masqués})", { v0: hidden }), { showAll: true })
      }</section>`;
}

/**
 * A press passes on only the level. The room screen then asks for the state itself, so a phase or
 * player count that is out of date on the card does no harm.
 */
const renderRoom = ({ level, phase, playerCount, operation, style }: LevelRoom, isOwn: boolean): Markup =>
  html`<button type="button" class="card" style="--accent:var(--accent-6)" ${uiActionAttrs(() => afficherSalonPermanent(level))}>${renderGameIcon("salons-permanents")}
<span class="card-title">${getLevelChoiceLabel(level as Niveau)}${isOwn && html` <span class="online-new">${runtimeUi("Ton niveau")}</span>`}</span>
<span>${PHASES[phase]()}<br>${runtimeUi("{v0} {v0|joueur|joueurs}", { v0: playerCount })} • ${getOperationLabel(operation)} • ${getStyleLabel(style)}</span></button>`;
