// The menus of a co-operative fight: choose a boss and open a room, or join a friend's room by its code.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel, type UiIconName } from "../../core/look/icons.ts";
import { offer, offerScreens } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { setupMenuKeys } from "../../core/screen/menu-keys.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { scannerCoopQRCode } from "../../core/sharing/qr-scan.ts";
import type { CoopBoss, CoopRoomView } from "../../rules/replies/live-replies.ts";
import { withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { addOnlineGame } from "../home/online-games.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { keepOnlineName } from "../home/online-name.ts";
import { coopBossVisual, FIRST_BOSS } from "./coop-bosses.ts";
import { asMe, enterCoopRoom } from "./coop-room.ts";
import { chooseLevels, renderLevelOptions } from "./level-choice.ts";

/**
 * These are the levels the select offers. renderBoss also uses the list to decide whether a boss's
 * niveauMin is a known level that can be shown as advice.
 */
const COOP_BASE_LEVELS: readonly Niveau[] = ["ce1", "ce2", "cm1", "cm2", "6eme", "5eme", "4eme", "3eme"];

/**
 * The wrapper keeps arguments of the caller, such as an event, away from menuAccueilEnLigne, which
 * takes an options object.
 */
const home = () => menuAccueilEnLigne();

/**
 * Offers the two ways into a room. The network check comes first, so without public internet
 * neither the cards nor the menu keys are set up.
 */
function menuCoop(): void {
  if (!canUsePublicInternet()) {
    // The online home shows why online play is not available.
    home();
    return;
  }
  // The returned name is not needed yet. introduction calls the same function again when a request
  // is really sent.
  keepOnlineName();
  // The number is only displayed and announced by the card. The keys themselves are set up by
  // setupMenuKeys after the screen is drawn.
  const card = (key: number, icon: UiIconName, title: string, text: string, open: () => unknown) =>
    html`<button type="button" class="card" style="--accent:var(--accent-6)" aria-keyshortcuts="${key}" ${uiActionAttrs(open, { asks: true })}>${renderUiIcon(icon, { size: 40 })}<span class="card-title">${title}<kbd aria-hidden="true">${key}</kbd></span><span>${text}</span></button>`;
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("coop-vs-boss")} ${runtimeUi("Coop contre Boss")}`,
    subtitle: runtimeUi("Unis vos forces pour vaincre le boss !"),
    heroBadge: runtimeUi("Coop"),
    backAction: home,
    content: html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("handshake")} ${runtimeUi("Mode coopératif 2 joueurs")}</p>
<p class="panel-desc">${runtimeUi("Affrontez un boss mathématique avec un ami. Chaque bonne réponse inflige des dégâts, chaque erreur vous coûte une des ")}<strong>${runtimeUi("vies partagées")}</strong>${runtimeUi(". Avancez ensemble dans les trois phases du combat et suivez la contribution de chacun.")}</p>
<p class="panel-desc">${runtimeUi("Vos objectifs d’équipe : réussir chacun une réponse, cumuler cinq bonnes réponses et terminer avec au moins 80 % de précision. Ces objectifs accompagnent la bataille ; la victoire reste de vaincre le boss.")}</p></section>
<div class="card-list">${card(1, "sword", runtimeUi("Créer une salle"), runtimeUi("Tu es l'hôte. Choisis le niveau et le boss, puis partage le code avec ton ami."), menuCoopCreer)}
${card(2, "key", runtimeUi("Rejoindre avec un code"), runtimeUi("Ton ami t'a donné un code à 6 caractères ? Saisis-le ici pour rejoindre sa salle."), menuCoopRejoindre)}</div>`,
  });
  // The order must match the numbers on the cards: the first function belongs to 1, the second to
  // 2. A card that is added or moved has to change here too.
  setupMenuKeys([menuCoopCreer, menuCoopRejoindre]);
}

/**
 * Keyed by the theme of a boss. The labels stay in French here and pass through runtimeUi when a
 * boss is drawn, so the table does not fix a language at load time.
 */
const THEMES: Readonly<Record<string, readonly [label: string, icon: UiIconName]>> = {
  melange: ["Toutes opérations", "shuffle"],
  addition: ["Additions", "plus"],
  soustraction: ["Soustractions", "minus"],
  multiplication: ["Multiplications", "close"],
  division: ["Divisions", "division"],
  trou: ["Nombre manquant", "help"],
  complement: ["Compléments", "calculator"],
  fraction: ["Fractions", "calculator"],
};

/**
 * Number of the latest opening of menuCoopCreer. If the menu is opened twice quickly, the calls
 * hold 1 and 2. The reply to the first then finds visit at 2 and draws nothing, whichever reply
 * arrives first.
 */
let visit = 0;

/**
 * Loads the bosses, then draws the level select and one card for each boss. Nothing is drawn until
 * the request has ended, so the previous screen stays usable during the wait and the result must
 * be dropped if the player has moved on.
 */
async function menuCoopCreer({ showAll = false }: { showAll?: boolean } = {}): Promise<void> {
  const mine = ++visit;
  // The heading element stands for the screen that was open at the start. Once another screen
  // replaces it, isConnected becomes false. Without a heading the value is null, and the check
  // after the wait stops as well.
  const screen = document.querySelector("#app h1");
  // A failed request becomes a list with the single built-in boss, so the await does not throw and
  // a room can still be chosen.
  const bosses = await RoomClient.fetchCoopBosses(ONLINE_SERVER_URL).then(
    (reply) => reply.bosses,
    () => [FIRST_BOSS],
  );
  // The player may have opened another screen before the list arrived.
  if (mine !== visit || !screen?.isConnected) return;
  // Passing this function as reopen lets the same menu be drawn again with another showAll. Such a
  // call fetches the bosses anew and takes a new visit number. The choice supplies both the banner
  // and the options of the select.
  const choice = chooseLevels({
    showAll,
    reopen: menuCoopCreer,
    among: COOP_BASE_LEVELS,
    warning: runtimeUi("Tu peux choisir un niveau hors de ton programme, mais les questions ne seront pas adaptées. "),
  });
  // The id coopNiveau links this screen to demarrerCoopCreer, which reads the level from the page
  // when a boss is pressed. Renaming it in one place only would make each room fall back to cm1.
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("coop-vs-boss")} ${runtimeUi("Choisis le boss")}`,
    subtitle: t("online_coop_boss_subtitle"),
    heroBadge: runtimeUi("Coop"),
    backAction: menuCoop,
    content: html`${choice.banner}<section class="info-panel">${selectField({ id: "coopNiveau", label: runtimeUi("Niveau des questions"), options: renderLevelOptions(choice) })}</section>
<div class="card-list coop-bosses">${bosses.map(renderBoss)}</div>`,
  });
}

/**
 * Draws one boss as a button that creates the room at once. The theme and the advised level are
 * optional: when the values are not recognised, their lines are left out and the card still works.
 */
function renderBoss(boss: CoopBoss): Markup {
  // hasOwn keeps inherited property names out. A theme called "toString" would otherwise find a
  // function instead of a label and an icon.
  const theme = Object.hasOwn(THEMES, boss.theme) && THEMES[boss.theme];
  // The cast only satisfies the type of includes. The value is really tested here, before
  // getLevelLabel receives it.
  const isLevel = COOP_BASE_LEVELS.includes(boss.niveauMin as Niveau);
  return html`<button type="button" class="card" style="--accent:var(--accent-6)" ${uiActionAttrs(() => demarrerCoopCreer(boss.id), { asks: true })}>${coopBossVisual(boss, "card")}
<span class="card-title">${runtimeUi(boss.name)}</span><span>${boss.description && runtimeUi(boss.description)}
<small>${theme && html`${renderUiIcon(theme[1])} ${runtimeUi(theme[0])}<br>`}
${renderUiIcon("heart")} ${runtimeUi("{v1} HP • {v3} vies partagées", { v1: boss.hp, v3: boss.lives })}
${isLevel && html`<br>${renderUiIcon("school")} ${runtimeUi("Conseillé à partir du niveau {v1}", { v1: getLevelLabel(boss.niveauMin) })}`}</small></span></button>`;
}

/**
 * Built anew for each attempt, because enter calls it inside the function that may be retried.
 */
const introduction = () => ({ playerName: keepOnlineName(), deviceId: ensureDeviceId() });

/**
 * Creates a room with the pressed boss and the level selected on the page. The parental check runs
 * before any request. The operation sent is "melange" whatever theme the card shows, and cm1 is
 * used when the select is missing or empty.
 */
async function demarrerCoopCreer(bossId: string): Promise<void> {
  if (!verifierAccesJeuParental()) return;
  const niveau = (document.getElementById("coopNiveau") as HTMLSelectElement | null)?.value || "cm1";
  await enter(runtimeUi("Création impossible"), (me) =>
    RoomClient.createCoopRoom(ONLINE_SERVER_URL, { ...me, niveau, operation: "melange", bossId }),
  );
}

/**
 * The common path for creating and joining: ask sends the request, and failure is the message used
 * when the error has no text of its own. The owner is read once before the wait, so the reply is
 * judged for the player who asked, even if the current owner changes meanwhile.
 */
async function enter(
  failure: string,
  ask: (me: ReturnType<typeof asMe> & ReturnType<typeof introduction>) => Promise<{ room: CoopRoomView }>,
): Promise<void> {
  const me = currentOwner();
  const screen = document.querySelector("#app h1");
  try {
    // The identity is put together inside the callback. If withReauthRetry calls it again, asMe
    // looks up the account token again instead of repeating the old one.
    const { room } = await withReauthRetry(() => ask({ ...asMe(me), ...introduction() }), me);
    // The role comes from the room in the reply, not from the button that was pressed.
    if (screen?.isConnected) return enterCoopRoom(room, room.hostId === me.playerId, me);
    // The player has opened another screen meanwhile. The server is told, so that the partner does not wait.
    await RoomClient.leaveCoopRoom(ONLINE_SERVER_URL, { ...asMe(me), code: room.code }).catch(() => {});
  } catch (error) {
    // An error that arrives after the player has left this screen is not shown, since it would
    // interrupt something unrelated.
    if (screen?.isConnected) showMessage(`⚠️ ${appErrorUi(error) || failure}`);
  }
}

function menuCoopRejoindre(): void {
  // The button has no type, so in a form it submits. Without preventDefault the browser would
  // reload the page. Pressing Enter in the field also clicks this button, so both ways lead here.
  const join = (event: Event) => {
    event.preventDefault();
    return demarrerCoopRejoindre();
  };
  renderScreen({
    title: renderUiLabel(runtimeUi("🔑 Rejoindre une salle Coop")),
    navSection: "home",
    subtitle: runtimeUi("Saisis le code à 6 caractères que ton ami t'a donné."),
    heroBadge: runtimeUi("Coop"),
    backAction: menuCoop,
    content: html`<form class="info-panel"><div class="field"><label for="coopJoinCode">${runtimeUi("Code de la salle")}</label>
<input class="form-input coop-code-field num" id="coopJoinCode" maxlength="6" placeholder="ABC123" autocomplete="off" autocapitalize="characters" spellcheck="false"></div>
<div class="network-actions"><button class="validate-btn" ${uiActionAttrs(join, { asks: true })}>${renderUiIcon("rocket")} ${runtimeUi("Rejoindre")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(scannerCoopQRCode)}>${renderUiIcon("camera")} ${runtimeUi("Scanner un QR code")}</button></div></form>`,
  });
  // The player may leave within the 50 ms, so the field is looked up only then and may be missing.
  setTimeout(() => document.getElementById("coopJoinCode")?.focus(), 50);
}

/**
 * Reads the typed code, tidies it and hands it on. "ab12cd" becomes "AB12CD". The maxlength of 6
 * counts spaces too, so " ab12c" is trimmed to five characters and refused.
 */
export async function demarrerCoopRejoindre(): Promise<void> {
  const field = document.getElementById("coopJoinCode") as HTMLInputElement | null;
  const code = (field?.value ?? "").trim().toUpperCase();
  // A missing field counts as an empty code, so it ends here as well and no request is sent.
  if (code.length !== 6) return showMessage(runtimeUi("Le code doit faire exactement 6 caractères."));
  await rejoindreCoop(code);
}

/**
 * Joins with a code that is already complete. It is also offered as a screen of its own, so the
 * parental check stands here, where typed codes pass too. Length and capitals are not checked
 * again.
 */
async function rejoindreCoop(code: string): Promise<void> {
  if (!verifierAccesJeuParental()) return;
  await enter(runtimeUi("Impossible de rejoindre la salle"), (me) =>
    RoomClient.joinCoopRoom(ONLINE_SERVER_URL, { ...me, code }),
  );
}

// Runs when the module is loaded. Title and description are functions, so their text is looked up
// when they are called and not at load time.
addOnlineGame({
  key: 6,
  image: "coop-vs-boss",
  title: () => t("coopBoss"),
  description: () => t("coopBossDesc"),
  open: menuCoop,
  isNew: true,
});
offer({ demarrerCoopRejoindre });
// Other modules reach these through page. The result screen opens menuCoop that way, because
// importing this module there would close a circle: it imports the room, which imports the result.
offerScreens({ menuCoop, rejoindreCoop });
