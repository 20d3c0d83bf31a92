// The way into an arena: open one, type a friend's code, or choose an open one from the list.

import { getLevelLabel } from "../../core/language/labels.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, offerScreens } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { pruneUiActions, redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { followLevel, roundOperations } from "../../core/screen/round-operations.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { isCurrentAccount, withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { openOnlineHome } from "../contests/loaded-screen.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { keepOnlineName } from "../home/online-name.ts";
import { buildFilteredLevelSelect } from "../matches/level-choice.ts";
import { introduce } from "../matches/round-score.ts";
import { afficherLobbyBR } from "./arena-room.ts";

/**
 * This id also marks the menu as being on screen: polling and joining both check whether the panel
 * with it is still connected.
 */
const LIST = "arenaList";
const LIST_MS = 5000;
/**
 * Shared by every drawing of the menu, so there is one timer at most: the menu clears the old one
 * before it sets another.
 */
const polling: {
  timer?: ReturnType<typeof setInterval>;
  /** The content of the list as it was drawn last. */
  seen?: string;
} = {};

/**
 * Draws the menu, then starts polling. It is also handed to the level selector, so it may run
 * again while the menu is open, and has to be repeatable.
 */
export function menuBattleRoyale({ showAll = false }: { showAll?: boolean } = {}): void {
  // Comes before the network check, because the early return below would otherwise leave an old
  // timer running.
  stopBrListPolling();
  // The online home shows why online play is not available.
  if (!canUsePublicInternet()) return void openOnlineHome();
  keepOnlineName();
  const { settings, profile } = viewData();
  const own = settings.defaultLevel || profile.teacherClassLevel;
  const { optionsHtml, banner, defaultLevel } = buildFilteredLevelSelect(own, showAll, menuBattleRoyale);
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("battle-royale")} ${runtimeUi("Battle Royale")}`,
    subtitle: runtimeUi("Crée une arène ou rejoins-en une. À chaque manche, les derniers sont éliminés !"),
    heroBadge: runtimeUi("Battle Royale"),
    backAction: openOnlineHome,
    content: html`${banner}<div class="arena-menu"><section class="info-panel"><h2>${runtimeUi("Créer une arène")}</h2>
${selectField({ id: "arenaLevel", label: runtimeUi("Niveau"), options: optionsHtml })}
${selectField({ id: "arenaOperation", label: runtimeUi("Opération"), options: roundOperations(defaultLevel, "melange") })}
${selectField({
  id: "arenaVisibility",
  label: runtimeUi("Visibilité"),
  options: [
    ["public", runtimeUi("Publique (visible par tous)")],
    ["private", runtimeUi("Privée (code uniquement)")],
  ],
})}
<button type="button" class="validate-btn" ${uiActionAttrs(creerBattleRoyale, { asks: true })}>${renderUiIcon("sword")} ${runtimeUi("Créer une arène")}</button></section>
<form class="info-panel"><h2>${runtimeUi("Rejoindre une arène")}</h2>
<div class="field"><label for="arenaCode">${runtimeUi("Code de l’arène")}</label><input class="form-input" id="arenaCode" maxlength="10" autocomplete="off" autocapitalize="characters" spellcheck="false" placeholder="${runtimeUi("Ex. XY12AB")}"></div>
<button class="mini-action-btn" ${uiActionAttrs(rejoindreBattleRoyale, { asks: true })}>${renderUiIcon("rocket")} ${runtimeUi("Rejoindre")}</button></form>
<section class="info-panel" id="${LIST}">${renderList(null)}</section></div>`,
  });
  // The elements arrive in document order, not in the order of the selector. The level field must
  // therefore stay above the operation field in the markup, or the two would be swapped here.
  const [level, operation] = document.querySelectorAll<HTMLSelectElement>("#arenaLevel, #arenaOperation");
  followLevel(level!, operation!);
  // The new panel shows the loading text. With the old value kept, an unchanged list would count
  // as already drawn and the loading text would stay.
  polling.seen = "";
  polling.timer = setInterval(refreshBrLobbyList, LIST_MS);
  // An interval first fires after its delay, so without this call the list would take five seconds
  // to appear.
  void refreshBrLobbyList();
}

/**
 * May be called at any time: clearing a timer that is absent or already cleared does nothing.
 */
export function stopBrListPolling(): void {
  clearInterval(polling.timer);
}

/**
 * Turns both outcomes of the request into markup and draws it if it differs from the last one. A
 * failure does not stop the timer, so the next successful answer replaces the warning.
 */
async function refreshBrLobbyList(): Promise<void> {
  // The panel is taken before the request. When another screen has replaced it, the poll ends
  // itself here.
  const panel = document.getElementById(LIST);
  if (!panel) return stopBrListPolling();
  let content: Markup;
  try {
    const { lobbies } = await RoomClient.listBattleRoyaleLobbies(ONLINE_SERVER_URL);
    content = renderList(lobbies);
  } catch (error) {
    const text = runtimeUi("Impossible de charger la liste : {v1}", { v1: appErrorUi(error) });
    content = html`<h2>${runtimeUi("Arènes ouvertes")}</h2><p role="status">${renderUiIcon("warning")} ${text}</p>`;
  }
  // Only a changed list is drawn again, because each drawing replaces the button that the player may be pressing.
  const seen = content.markup.replace(/data-ui-action="\d+"/g, "");
  // The panel is checked again because the player may have left during the request. Action numbers
  // are left out of the comparison, so two renderings that differ only in them count as equal.
  if (!panel.isConnected || polling.seen === seen) return pruneUiActions();
  polling.seen = seen;
  redraw(panel, content);
}

/** `lobbies` is null until the list has been loaded. */
function renderList(lobbies: readonly ArenaLobby[] | null): Markup {
  // Null gives the loading text, an empty list the text that no arena is open.
  if (!lobbies?.length)
    return html`<h2>${runtimeUi("Arènes ouvertes")}</h2><p role="status">${lobbies ? runtimeUi("Aucune arène ouverte. Crées-en une !") : runtimeUi("Chargement…")}</p>`;
  const row = ({ id, players, shownLevel }: ArenaLobby) =>
    html`<li><span><strong class="num">${id}</strong> <small>${runtimeUi("{v0} {v0|joueur|joueurs}", { v0: players.length })} • ${getLevelLabel(shownLevel)}</small></span>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => rejoindreBattleRoyaleById(id), { asks: true })}>${renderUiIcon("rocket")} ${runtimeUi("Rejoindre")}</button></li>`;
  return html`<h2><span role="status">${runtimeUi("Arènes ouvertes ({v0})", { v0: lobbies.length })}</span></h2><ul class="arena-list">${lobbies.map(row)}</ul>`;
}

/**
 * Gives an empty string for a missing field as well as for a blank one, so callers can handle both
 * with one test.
 */
const entered = (id: string): string =>
  (document.getElementById(id) as HTMLInputElement | HTMLSelectElement | null)?.value.trim() ?? "";

/**
 * The values after `||` apply when a field is missing or empty: level cm1, mixed operations, a
 * public arena.
 */
function creerBattleRoyale(): Promise<void> {
  const choice = {
    level: entered("arenaLevel") || "cm1",
    operation: entered("arenaOperation") || "melange",
    visibility: entered("arenaVisibility") || "public",
  };
  return enter(runtimeUi("⚠️ Impossible de créer l’arène : "), (me) =>
    RoomClient.createBattleRoyale(ONLINE_SERVER_URL, { ...me, ...choice }),
  );
}

async function rejoindreBattleRoyale(event: Event): Promise<void> {
  // The button submits its form by default, which would reload the page.
  event.preventDefault();
  // Codes are compared in capitals: " xy12ab " is trimmed and becomes "XY12AB". An empty field
  // sends nothing.
  const code = entered("arenaCode").toUpperCase();
  if (code) await rejoindreBattleRoyaleById(code);
}

const rejoindreBattleRoyaleById = (id: string): Promise<void> =>
  enter(runtimeUi("⚠️ Impossible de rejoindre : "), (me) => RoomClient.joinBattleRoyale(ONLINE_SERVER_URL, id, me));

/**
 * The common path for creating and joining: check the time limit, ask the server, then show the
 * lobby. `failure` is the beginning of the message, to which the reason is added.
 */
async function enter(
  failure: string,
  ask: (me: ReturnType<typeof introduce>) => Promise<{ lobby: ArenaLobby }>,
): Promise<void> {
  // Checked before joining, so that the others do not wait for a player who may not play.
  if (!verifierAccesJeuParental()) return;
  stopBrListPolling();
  // Kept from before the request, so that an answer for one account is not used after a change to
  // another.
  const owner = currentOwner();
  const panel = document.getElementById(LIST);
  // A player who has opened another screen meanwhile is not brought back.
  const isWanted = () => panel?.isConnected && isCurrentAccount(owner);
  try {
    // `introduce` is called inside the function, so a repeated attempt builds its credentials
    // anew.
    const { lobby } = await withReauthRetry(() => ask(introduce(owner)), owner);
    if (isWanted()) return afficherLobbyBR(lobby.id);
    // The server has given a seat to a player who no longer wants it, so the seat is given back.
    // An error in doing so is ignored, as no screen is waiting for it.
    const { playerId, accountToken } = introduce(owner);
    await RoomClient.leaveBattleRoyale(ONLINE_SERVER_URL, lobby.id, playerId, accountToken).catch(() => {});
  } catch (error) {
    // The online home replaces the menu here, so the stopped polling need not be resumed. If the
    // player has moved on, the error is dropped.
    if (isWanted()) menuAccueilEnLigne({ notice: failure + appErrorUi(error) });
  }
}

offer({ stopBrListPolling });
offerScreens({ menuBattleRoyale });
