// The home of all games against others over the internet.
import { runningActivity } from "../../core/activity.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel, renderUiStatus } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { setupMenuKeys } from "../../core/screen/menu-keys.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { lancerDefiAmi } from "../../core/sharing/challenge-code.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { scannerQRCode } from "../../core/sharing/qr-scan.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { getChallengeUiPresentation } from "../../game/progress/challenge-texts.ts";
import { getDailyChallenge } from "../../game/progress/challenges.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { isNameAccepted } from "../client/name-field.ts";
import { stopFriendlyDuelRematch } from "../matches/duel-rematch.ts";
import { startOnlineActivityPolling, stopOnlineActivityPolling } from "./online-activity.ts";
import { type OnlineGame, onlineGames } from "./online-games.ts";
import { NAME_FIELD, nameRefusal } from "./online-name.ts";

declare module "../../core/page.ts" {
  interface Page {
    /** Fills `tournamentSlot` when the player has a match to play in a class tournament. */
    checkMesTournoisEnLigne: () => unknown;
  }
}

/**
 * The id of the field for a friend's code. The scan button hands the same id to the scanner, so
 * the two must stay equal.
 */
const CODE_FIELD = "onlineChallengeCode";

/**
 * Either shows one of three locked screens and returns early, or draws the home, binds the digit
 * keys and starts the polling. Drawing has to come before the polling and the tournament check,
 * because both fill elements of the new screen. The result is that of the tournament check, if the
 * page offers one.
 */
export function menuAccueilEnLigne({ notice = "" }: { notice?: string } = {}): unknown {
  stopFriendlyDuelRematch(true);
  const data = loadData();
  // The parents' block is checked first: the screen must not say that the child has chosen it.
  if (data.settings.parentBlockOnline) return showLocked(LOCKS.parent());
  // The age is checked before the connection mode. Otherwise a minor who is also offline would be
  // told to change the mode, and would then meet the age lock anyway.
  if (countsAsMinor(data)) return showLocked(LOCKS.age());
  if (!canUsePublicInternet(data)) return showLocked(LOCKS.offline());

  // A running search or an awaited result continues while the player is on this screen.
  const running = runningActivity();
  cleanupSpecialModes(running?.lasting ? running : undefined);
  page.stopBrListPolling?.();
  const games = onlineGames();
  // The tournament slot and the activity badge are drawn empty and filled later. The notice is
  // left out when it is empty.
  renderScreen({
    navSection: "home",
    title: renderUiLabel(`🌐 Tallyfox — ${t("onlineTitle")}`),
    subtitle: runtimeUi("Duel, conquête de territoires, Battle Royale ou coopération : choisis ton jeu !"),
    heroBadge: runtimeUi("Multi en ligne"),
    content: html`${notice && html`<p class="notice" role="status">${renderUiStatus(notice)}</p>`}
<div id="tournamentSlot"></div>
<p class="online-count num" id="onlineActivityBadge"></p>
<div class="online-panels"><section class="info-panel">${renderDailyChallenge()}</section>
<section class="info-panel">${renderIdentity(data.profile.onlinePseudo)}</section>
<section class="info-panel">${renderFriendChallenge()}</section></div>
<div class="card-list menu-grid">${games.map(renderGame)}</div>
<button type="button" class="text-btn" ${uiActionAttrs(menuChoixRole)}>${renderUiIcon("replay")} ${t("changeMode")}</button>`,
  });
  const keys: (() => unknown)[] = [];
  // Place key - 1 belongs to the digit key: the game with key 8 goes to place 7, and places
  // without a game stay empty. A digit therefore keeps its game even when other games are not
  // loaded.
  for (const game of games) keys[game.key - 1] = () => openGame(game);
  setupMenuKeys(keys);
  // Called at each drawing of the home. It replaces the timer of an earlier visit, and its
  // immediate check fills the new badge without waiting for the next tick.
  startOnlineActivityPolling();
  return page.checkMesTournoisEnLigne?.();
}

/**
 * The texts of the locked screens. They are functions, so that the language and the age note are
 * read when the screen is drawn and not when the module loads.
 */
const LOCKS = {
  offline: () => ({
    title: runtimeUi("🔒 Mode hors ligne actif"),
    subtitle: runtimeUi("Tu as choisi de ne pas jouer en ligne."),
    text: html`${runtimeUi("Le mode en ligne est désactivé. Pour jouer en multijoueur, va dans ")}<strong>${runtimeUi("Mon profil > Paramètres")}</strong>${runtimeUi(" et change le mode de connexion.")}`,
  }),
  // showLocked puts the text inside one paragraph. This text closes that paragraph and opens a
  // second one for the age note, so a change of the wrapper there must keep the two in step.
  age: () => ({
    title: runtimeUi("🔒 Jeu en ligne à partir de 15 ans"),
    subtitle: runtimeUi("Le serveur en ligne est fermé aux plus jeunes."),
    text: html`${runtimeUi("Tous les autres jeux sont à toi, et tu rejoins les séances de ta classe sur le réseau de l’école.")}</p><p>${ageNote()}`,
  }),
  parent: () => ({
    title: runtimeUi("🔒 Mode en ligne désactivé"),
    subtitle: runtimeUi("Le mode en ligne a été désactivé par un parent."),
    text: html`${runtimeUi("Demande à tes parents de réactiver le mode en ligne dans les paramètres parentaux.")}`,
  }),
};

/**
 * Stops the polling that an earlier, unlocked visit may have left running, so that a locked screen
 * asks the server for nothing. Each lock leads back to the choice of role.
 */
function showLocked({ title, subtitle, text }: { title: string; subtitle: string; text: Markup }): void {
  stopOnlineActivityPolling();
  renderScreen({
    navSection: "home",
    title: renderUiLabel(title),
    subtitle,
    heroBadge: runtimeUi("Verrouillé"),
    backAction: menuChoixRole,
    content: html`<section class="info-panel"><p>${text}</p></section>`,
  });
}

/** A game does not open while the typed name is not acceptable. */
const openGame = ({ open }: OnlineGame) => isNameAccepted(document.querySelector(`#${NAME_FIELD}`)) && open();

/**
 * A click goes through openGame just like the digit key, so the name check holds for both. The
 * visible digit is hidden from screen readers, because the button already announces its shortcut.
 */
const renderGame = (game: OnlineGame): Markup =>
  html`<button type="button" class="card" style="--accent:var(--accent-6)" aria-keyshortcuts="${game.key}" ${uiActionAttrs(() => openGame(game))}>${renderGameIcon(game.image)}
<span class="card-title">${game.title()}${game.isNew && html` <span class="online-new">${renderUiIcon("badge")} ${runtimeUi("Nouveau")}</span>`}<kbd aria-hidden="true">${game.key}</kbd></span><span>${game.description()}</span></button>`;

/**
 * The field starts with the stored name. The general warning below it gives way to the server's
 * reason while the stored name is the refused one.
 */
const renderIdentity = (name: string): Markup =>
  html`<p class="panel-kicker">${t("yourIdentity")}</p>
<div class="field"><label for="${NAME_FIELD}">${t("yourPseudo")}</label><input class="form-input" id="${NAME_FIELD}" maxlength="20" autocomplete="off" spellcheck="false" value="${name}" placeholder="${t("profile_online_pseudo_placeholder")}"></div>
<p class="panel-desc">${renderUiIcon("warning")} ${nameRefusal() || t("noPseudoWarning")}</p>`;

/**
 * The challenge is read anew at each drawing, so one that was completed since the last visit
 * appears as validated when the player returns.
 */
function renderDailyChallenge(): Markup {
  const challenge = getDailyChallenge();
  const { label, desc } = getChallengeUiPresentation(challenge);
  const state = challenge.completed ? `✅ ${t("challengeValidated")}` : `🎯 ${t("challengeAvailable")}`;
  return html`<p class="panel-kicker">${renderUiLabel(`🎯 ${t("dailyChallenge")}`)}</p><h2>${label}</h2><p class="panel-desc">${desc}</p><p>${renderUiLabel(state)}</p>`;
}

/**
 * Draws the field for a friend's code with two ways to use it: play the code, or scan one into the
 * field with the camera.
 */
function renderFriendChallenge(): Markup {
  // Enter in the field submits the form, which starts the challenge and loads no other page.
  const play = uiActionAttrs((event) => {
    event.preventDefault();
    lancerDefiAmi();
  });
  // The play button has no type, which makes it the form's submit button: Enter in the field
  // clicks it and runs the handler above. The scan button needs its explicit type, or it would
  // submit the form too.
  return html`<form><p class="panel-kicker">${renderUiLabel(`🎯 ${t("challengeFriend")}`)}</p>
<input class="form-input" id="${CODE_FIELD}" maxlength="30" autocomplete="off" aria-label="${t("pasteCode")}" placeholder="${t("pasteCode")}">
<div class="network-actions"><button class="mini-action-btn" ${play}>${renderUiLabel(`🎮 ${t("playChallenge")}`)}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => scannerQRCode(CODE_FIELD))}>${renderUiLabel(`📷 ${t("scanQR")}`)}</button></div>
<p class="panel-desc">${t("afterGameCode")}</p></form>`;
}

offerScreens({ menuAccueilEnLigne });
