// The screens of a permanent room, one for each phase.

import { getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { focusNewPart, renderScreen } from "../../core/screen/screen.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { openOnlineHome, type ScreenHead } from "../contests/loaded-screen.ts";
import { rankingTable } from "../contests/ranking-table.ts";
import { renderGoodNews } from "../matches/good-news.ts";
import { onlineLevelLabel } from "../matches/level-choice.ts";
import type { RoundScore } from "../matches/round-score.ts";
import type { PermanentRoomSession } from "./permanent-room-session.ts";

/**
 * permanent-room.ts hands these in, so the views can offer buttons without importing the module
 * that imports them.
 */
export interface PermanentRoomActions {
  join: () => unknown;
  leave: () => unknown;
}

/**
 * Worked out anew by hear for every update that is drawn. hasPlayed is also true for a round that
 * was played on this page but has no score on the server.
 */
interface Presence {
  isJoined: boolean;
  hasPlayed: boolean;
}

/**
 * Upper limit of the number shown. The real end of the joining phase comes from the server as
 * joinDeadline.
 */
const JOIN_SECONDS = 30;

/**
 * The shared head of the screens inside a room. Its back button calls leave, so going back also
 * gives up the place in the room.
 */
const headOf = (level: string, subtitle: string, { leave }: PermanentRoomActions): ScreenHead => ({
  title: html`${renderGameIcon("salons-permanents")} ${runtimeUi("Salon {v0}", { v0: onlineLevelLabel(level) })}`,
  subtitle,
  heroBadge: runtimeUi("Salon permanent"),
  navSection: "home",
  backAction: leave,
});

/**
 * Stays until the first update is drawn. It contains none of the ids that the phase screens look
 * for, so that update always draws a full screen.
 */
export function showConnecting(level: string, actions: PermanentRoomActions): void {
  renderScreen({
    ...headOf(level, runtimeUi("Connexion…"), actions),
    content: html`<section class="info-panel duel-wait" role="status"><p>${runtimeUi("Connexion au salon…")}</p></section>`,
  });
}

/**
 * Called for every update that does not fall into a running game. Each phase function looks for
 * its own element on the page: if it is there, only the changed parts are replaced, otherwise the
 * whole screen is drawn. What was drawn last is therefore remembered in the page, not in the
 * session.
 */
export function drawPermanentRoom(
  session: PermanentRoomSession,
  room: LevelRoom,
  presence: Presence,
  actions: PermanentRoomActions,
): void {
  if (room.phase === "joining") drawJoining(session, room, presence, actions);
  else if (room.phase === "playing") drawPlaying(room, presence, actions);
  else drawResults(session, room, actions);
}

/**
 * Returns plain text, not markup, because drawJoining also writes it through textContent.
 */
const describeRound = ({ operation, style, playerCount }: LevelRoom): string =>
  `${getOperationLabel(operation)} • ${getStyleLabel(style)} • ${runtimeUi("{v0} {v0|joueur inscrit|joueurs inscrits}", { v0: playerCount })}`;

const renderNames = ({ players }: LevelRoom): Markup =>
  html`${players.map(({ playerName }) => html`<li class="arena-name">${shownName(playerName)}</li>`)}`;

/**
 * Once the player has joined, a notice takes the place of the button, so the same round cannot be
 * joined twice from here.
 */
const renderJoin = ({ isJoined }: Presence, { join }: PermanentRoomActions): Markup =>
  isJoined
    ? html`<div class="notice" role="status">${renderUiIcon("check")}<p>${runtimeUi("C’est noté ! La manche va commencer…")}</p></div>`
    : html`<button type="button" class="validate-btn" ${uiActionAttrs(join, { asks: true })}>${renderUiIcon("rocket")} ${runtimeUi("Rejoindre cette manche")}</button>`;

/**
 * The title adds 1 to roundNum, while drawPlaying shows the number as it is: with roundNum 4 this
 * screen says "Manche 5".
 */
function drawJoining(
  session: PermanentRoomSession,
  room: LevelRoom,
  presence: Presence,
  actions: PermanentRoomActions,
): void {
  const panel = document.getElementById("salonJoining");
  const joined = String(presence.isJoined);
  // The key joins level and round. When roundNum goes from 4 to 5 the key no longer matches, and
  // the whole screen is drawn again.
  if (panel?.dataset["round"] === `${room.level}:${room.roundNum}`) {
    // Only the changed parts are redrawn, so that no button moves while somebody presses it.
    panel.querySelector("#salonRound")!.textContent = describeRound(room);
    redraw(panel.querySelector("#salonPlayers")!, renderNames(room));
    // data-joined holds the state drawn last, as text. The button is replaced only when "false"
    // becomes "true" or the reverse, and stays untouched when other players come and go.
    if (panel.dataset["joined"] !== joined) redraw(panel.querySelector("#salonJoin")!, renderJoin(presence, actions));
    panel.dataset["joined"] = joined;
    // The pressed button may have been removed, so the focus needs a new place.
    focusNewPart(panel);
  } else
    renderScreen({
      ...headOf(room.level, runtimeUi("Manche {v0} — Inscription ouverte", { v0: room.roundNum + 1 }), actions),
      content: html`<section class="info-panel duel-wait" id="salonJoining" data-round="${room.level}:${room.roundNum}" data-joined="${joined}">
<h2>${runtimeUi("Phase d’inscription")}</h2><p class="arena-countdown num" id="salonCountdown"></p>
<p id="salonRound">${describeRound(room)}</p><ul class="arena-names" id="salonPlayers">${renderNames(room)}</ul>
<div id="salonJoin">${renderJoin(presence, actions)}</div></section>`,
    });
  // Comes after the drawing, because the countdown looks for its line on the page. It restarts
  // with each update and so takes over a changed deadline.
  countDown(session, room);
}

/**
 * Shows the seconds left until the deadline. The timer is kept in the session, so that
 * dropPermanentRoom and the start of a game can stop it too.
 */
function countDown(session: PermanentRoomSession, { joinDeadline }: LevelRoom): void {
  // Without this, every update would add one more timer.
  clearInterval(session.countdown);
  const step = () => {
    const line = document.getElementById("salonCountdown");
    // Another screen has replaced the line, so the timer ends itself.
    if (!line) return clearInterval(session.countdown);
    // Rounded up, so 200 ms before the deadline still shows 1. The limits below turn -3 into 0 and
    // 45 into 30.
    const left = Math.ceil((Date.parse(joinDeadline) - Date.now()) / 1000);
    // Limits the shown time, because the clock of the device may be wrong.
    line.textContent = runtimeUi("Départ dans {v0}s", { v0: Math.min(Math.max(0, left), JOIN_SECONDS) });
  };
  // The timer is stored before the first step, so that this step can already stop it. The direct
  // call fills the line at once instead of after 250 ms.
  session.countdown = setInterval(step, 250);
  step();
}

/**
 * Seen by players who have finished and by visitors who did not join. hear sends a joined player
 * who has not played into the game instead.
 */
function drawPlaying(room: LevelRoom, { hasPlayed }: Presence, actions: PermanentRoomActions): void {
  const { level, roundNum, submittedCount, playerCount } = room;
  const count = runtimeUi("{v0}/{v1} joueurs ont terminé", { v0: submittedCount, v1: playerCount });
  // hasPlayed is part of the key because the heading and the last line depend on it. A new count
  // alone changes only the text, and the moving bar is not restarted.
  const wait = `${level}:${roundNum}:${hasPlayed}`;
  const line = document.getElementById("salonWait");
  if (line?.dataset["wait"] === wait) {
    line.textContent = count;
    return;
  }
  renderScreen({
    ...headOf(level, runtimeUi("Manche {v0} en cours", { v0: roundNum }), actions),
    content: html`<section class="info-panel duel-wait" role="status">
<h2>${hasPlayed ? renderUiLabel(runtimeUi("✅ Score envoyé")) : runtimeUi("Manche en cours")}</h2>
<p class="num" id="salonWait" data-wait="${wait}">${count}</p>
<div class="bar is-endless" aria-hidden="true"><span></span></div>
${hasPlayed && html`<p>${runtimeUi("En attente des résultats…")}</p>`}</section>`,
  });
}

function drawResults(
  { me, played }: PermanentRoomSession,
  { level, roundNum, lastResults }: LevelRoom,
  actions: PermanentRoomActions,
): void {
  // lastResults may be missing. The list is then empty, and a sentence takes the place of the
  // table.
  const rows = (lastResults?.players ?? []).map(({ rank, playerId, playerName, score, accuracy }) => ({
    place: rank,
    player: html`${shownName(playerName)}`,
    values: [score, `${accuracy}%`],
    isMe: playerId === me.playerId,
  }));
  const table = rows.length
    ? rankingTable([runtimeUi("Score"), runtimeUi("Réussite")], rows)
    : html`<p>${runtimeUi("Aucun résultat")}</p>`;
  const drawn = document.getElementById("salonResults");
  // Later updates replace only the table. The title, the good news and the announcement belong to
  // the first drawing, so the player's place is not announced again each time.
  if (drawn) {
    redraw(drawn, table);
    return;
  }
  renderScreen({
    ...headOf(level, runtimeUi("Résultats de la manche {v0}", { v0: lastResults?.roundNum ?? roundNum }), actions),
    content: html`<section class="info-panel"><h2>${renderUiIcon("trophy")} ${runtimeUi("Résultats")}</h2>
<div id="salonResults">${table}</div>${played && renderGoodNews(played, false)}<p role="status">${runtimeUi("Prochaine manche dans quelques secondes…")}</p></section>`,
  });
  // A visitor who is not in the ranking gets no announcement.
  const mine = rows.find(({ isMe }) => isMe);
  if (mine) announce(runtimeUi("Ta place : {v0}", { v0: mine.place }));
}

/**
 * Shown while the score is on its way. session.round is still set during that time, so updates of
 * the room do not draw over it.
 */
export function showSending(level: string, { score }: RoundScore, actions: PermanentRoomActions): void {
  renderScreen({
    ...headOf(level, runtimeUi("Envoi de ton score…"), actions),
    content: html`<section class="info-panel duel-wait" role="status"><h2 class="num">${runtimeUi("{v0} pts", { v0: score })}</h2>
<div class="bar is-endless" aria-hidden="true"><span></span></div></section>`,
  });
}

/**
 * The room has already been left when this appears, so the back button opens the online home
 * directly and does not call leave. The button for the next round opens the room again and joins
 * it.
 */
export function showLostScore({ score, accuracy }: RoundScore, next: () => unknown): void {
  renderScreen({
    navSection: "home",
    title: renderUiLabel(t("v046_salon_round_done_title")),
    subtitle: t("v046_salon_score_not_saved"),
    heroBadge: runtimeUi("Salon permanent"),
    backAction: openOnlineHome,
    content: html`<section class="info-panel duel-wait">${renderUiIcon("timer", { size: 56 })}
<h2 class="num">${runtimeUi("Score local : {v0} pts ({v1}% de réussite)", { v0: score, v1: accuracy })}</h2>
<p>${runtimeUi("La manche s'est terminée avant la fin de ta partie, ou la connexion s'est perdue. Ton score n'apparaît pas dans le classement de cette manche.")}</p>
<p class="panel-desc">${runtimeUi("Astuce : sur un salon permanent tu as 4 minutes pour finir une partie.")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(next)}>${renderUiIcon("next")} ${runtimeUi("Manche suivante")}</button></section>`,
  });
}
