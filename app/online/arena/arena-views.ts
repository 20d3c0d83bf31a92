// The screens of an arena: the lobby, the wait between two rounds, and the result.

import { sentences } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { lancerConfettis, playVictorySound } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { ArenaLobby } from "../../rules/replies/live-replies.ts";
import { openOnlineHome } from "../contests/loaded-screen.ts";
import { renderGoodNews, renderMascot } from "../matches/good-news.ts";
import { renderWonBadges } from "../matches/won-badges.ts";
import { type ArenaSession, arenaSession, placeOf, playersLeft } from "./arena-session.ts";

/**
 * The caller supplies these, so the screens can draw buttons without knowing how an arena is
 * started or left. `leave` also serves as the back action while the arena goes on. `start` is used
 * just by the host's button in the lobby.
 */
export interface ArenaActions {
  start: () => unknown;
  leave: () => unknown;
}

/**
 * With 2 players the start button stays disabled, with 3 it can be pressed. The texts on this
 * screen spell out the number 3 themselves, so they have to change together with this value.
 */
const FEWEST = 3;

/**
 * Turns "AB12" into "A B 1 2", so that a screen reader reads the code one character at a time
 * instead of as a word.
 */
const spelled = (code: string): string => [...code].join(" ");
const arenaTitle = (text: string): Markup => html`${renderGameIcon("battle-royale")} ${text}`;

/**
 * Fills the time before the first view of the arena has arrived, when nothing but the id is known.
 * It contains no `arenaLobby` element, so the next `showLobby` finds nothing to update and draws
 * the whole lobby.
 */
export function showArenaConnecting(id: string, { leave }: ArenaActions): void {
  renderScreen({
    navSection: "home",
    title: arenaTitle(runtimeUi("Arène {v1}", { v1: id })),
    subtitle: runtimeUi("En attente de joueurs…"),
    heroBadge: runtimeUi("Battle Royale"),
    backAction: leave,
    content: html`<section class="info-panel duel-wait" role="status"><p>${runtimeUi("Connexion…")}</p></section>`,
  });
}

/**
 * The crown depends on comparing ids, not names, so two players with the same name are still told
 * apart. It carries a label because the icon is the one sign of who the host is.
 */
const renderPlayers = ({ players, host }: ArenaLobby): Markup =>
  html`${players.map(({ playerId, playerName, elo }) => html`<li class="arena-name">${playerId === host && html`${renderUiIcon("crown", { label: runtimeUi("hôte") })} `}${shownName(playerName)} <small class="num">${runtimeUi("{v0} pts", { v0: elo })}</small></li>`)}`;

const startLabel = (isReady: boolean): Markup =>
  html`${renderUiIcon("rocket")} ${runtimeUi("Lancer la partie")} ${!isReady && runtimeUi("(3 joueurs min.)")}`;

/**
 * Can be called again for each new view of the lobby. The first call draws the whole screen. Later
 * calls change the heading, the list of players and the start button in place, as long as the host
 * and the start mode stay the same.
 */
export function showLobby(session: ArenaSession, lobby: ArenaLobby, actions: ArenaActions): void {
  const { id, host, startMode, players, visibility } = lobby;
  const count = players.length;
  const isReady = count >= FEWEST;
  const heading = runtimeUi("Joueurs ({v0})", { v0: count });
  // Holds what decides which control is drawn below the list: the start button, the wait for the
  // host, or the note about the automatic start. The number of players is left out on purpose,
  // because it changes often and is updated in place.
  const shown = `lobby:${host}:${startMode}`;
  const drawn = document.getElementById("arenaLobby");
  // Both conditions are needed. Another screen may have replaced the lobby although the key is
  // unchanged, and a lobby still on the page has the wrong control once somebody else becomes
  // host.
  if (drawn && session.shown === shown) {
    // Only the changed parts are redrawn, so that no button moves while somebody presses it.
    const title = drawn.querySelector("#arenaCount")!;
    // This comparison must come before the heading is overwritten below, or it would never see a
    // difference. A view with the same number of players is not read aloud again.
    if (title.textContent !== heading)
      announce(runtimeUi("Arène : {v0} {v0|joueur connecté|joueurs connectés}.", { v0: count }));
    title.textContent = heading;
    redraw(drawn.querySelector("#arenaPlayers")!, renderPlayers(lobby));
    // Missing for everybody but the host, and for the host too when the arena starts
    // automatically.
    const button = drawn.querySelector<HTMLButtonElement>("#arenaStart");
    // Equal values mean that the button is out of date. When the third player joins, `disabled`
    // and `isReady` are both true, so the button is switched on. With a fourth player they differ,
    // and the button is left alone.
    if (button && button.disabled === isReady) {
      button.disabled = !isReady;
      redraw(button, startLabel(isReady));
    }
    return;
  }
  session.shown = shown;
  const isPrivate = visibility === "private";
  const isHost = host === session.me.playerId;
  renderScreen({
    navSection: "home",
    title: arenaTitle(runtimeUi("Arène {v1}", { v1: id })),
    subtitle: renderUiLabel(isPrivate ? runtimeUi("🔒 Arène privée") : runtimeUi("🌐 Arène publique")),
    heroBadge: runtimeUi("Battle Royale"),
    backAction: actions.leave,
    content: html`<div class="arena-lobby" id="arenaLobby"><section class="info-panel coop-code" aria-label="${runtimeUi("Code de l'arène")}"><p class="panel-kicker">${runtimeUi("Code de l'arène")}</p>
<strong class="num" aria-label="${spelled(id)}">${id}</strong>
<p>${isPrivate ? runtimeUi("Partage ce code à tes amis pour qu’ils rejoignent.") : runtimeUi("Visible dans la liste des arènes ouvertes.")}</p></section>
<section class="info-panel"><h2 id="arenaCount">${heading}</h2><ul class="arena-names" id="arenaPlayers">${renderPlayers(lobby)}</ul>
${
  startMode === "automatic"
    ? html`<p>${runtimeUi("La partie démarre automatiquement dès que 3 joueurs ont rejoint l’arène.")}</p>`
    : isHost
      ? html`<button type="button" class="validate-btn" id="arenaStart" ${!isReady && "disabled"} ${uiActionAttrs(actions.start, { asks: true })}>${startLabel(isReady)}</button>`
      : html`<p role="status">${runtimeUi("En attente du lancement par l’hôte…")}</p>`
}</section></div>`,
  });
}

/** The player's own achievements, also shown after a defeat. */
function renderHeld({ played, startedRound }: ArenaSession): Markup | false {
  const praise = runtimeUi("Tu as joué {n} {n|manche|manches}, bravo !", { n: startedRound });
  // A player who has not answered anything has no achievements to show, so the result is false and
  // the praise is dropped.
  return played.answers > 0 && renderGoodNews(played, praise);
}

/**
 * `renderArenaStrip` puts this id on the strip and `updateArenaStrip` finds it again by the same
 * id.
 */
const STRIP = "arenaStrip";

const stripContent = (lobby: ArenaLobby): Markup =>
  html`<strong>${runtimeUi("Manche {v1}", { v1: lobby.roundNum })}</strong> <span class="num">${renderUiIcon("group")} ${runtimeUi("{v0} {v0|joueur|joueurs} en lice", { v0: playersLeft(lobby) })}</span>`;

/**
 * Reads the shared session instead of taking a lobby as a parameter, so it can be called where no
 * arena is at hand. Without an arena, or before its first view, it returns false.
 */
export function renderArenaStrip(): Markup | false {
  const lobby = arenaSession.now?.lobby;
  return !!lobby && html`<section class="match-strip" id="${STRIP}">${stripContent(lobby)}</section>`;
}

/**
 * Does nothing when the strip is not on the page or `dropArena` has cleared the session, so a
 * caller need not check either first.
 */
export function updateArenaStrip(): void {
  const strip = document.getElementById(STRIP);
  const lobby = arenaSession.now?.lobby;
  if (strip && lobby) redrawInPlace(strip, stripContent(lobby));
}

/** Draws the screen once for each kind of wait, then only changes its text. */
function showWait(session: ArenaSession, wait: string, text: string, draw: () => void): void {
  // The markup of each `draw` callback must contain an element with the id `arenaWait` that holds
  // just the text. Without it, each update would draw the whole screen again.
  const line = document.getElementById("arenaWait");
  if (!line || session.shown !== wait) {
    session.shown = wait;
    draw();
  } else if (line.textContent === text) return;
  else line.textContent = text;
  // Reached after a new drawing or a changed text. A view that changes neither has already
  // returned, so it is not read aloud twice.
  announce(text);
}

/**
 * The round is part of the key because the subtitle names it: going from "out:2" to "out:3" draws
 * the screen again. The number of players left is in the text, so a change within a round replaces
 * just that line.
 */
export function showEliminated(session: ArenaSession, lobby: ArenaLobby, { leave }: ArenaActions): void {
  const { roundNum } = lobby;
  const text = runtimeUi("Tu es hors jeu. {v0} {v0|joueur restant|joueurs restants}.", {
    v0: playersLeft(lobby),
  });
  showWait(session, `out:${roundNum}`, text, () =>
    renderScreen({
      navSection: "home",
      title: arenaTitle(runtimeUi("Fin de partie pour toi !")),
      subtitle: runtimeUi("Manche {v0} en cours…", { v0: roundNum }),
      heroBadge: runtimeUi("Spectateur"),
      backAction: leave,
      content: html`<section class="info-panel duel-wait"><span class="duel-pulse">${renderUiIcon("eye", { size: 56 })}</span>
<h2 id="arenaWait">${text}</h2>${renderHeld(session)}<p>${runtimeUi("Reste pour voir qui gagne, ou lance une autre partie.")}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(leave)}>${runtimeUi("Quitter l’arène")}</button></section>`,
    }),
  );
}

/**
 * Used twice for a round, first with `isSent` false while the score is on its way, then with true.
 * Both states have their own key, such as "round:2:false" and "round:2:true", so each is drawn
 * once, and further scores only change the count.
 */
export function showRoundSent(session: ArenaSession, lobby: ArenaLobby, { leave }: ArenaActions, isSent = true): void {
  const v0 = lobby.currentRound?.submittedPlayerIds.length ?? 0;
  const { answers, score } = session.played;
  // The total leaves out eliminated players. With 5 players, 2 of them eliminated and 2 scores
  // received, the text says 2/3.
  const text = isSent
    ? runtimeUi("Score envoyé ! {v0}/{v1} joueurs ont terminé.", { v0, v1: playersLeft(lobby) })
    : runtimeUi("Envoi de ton score…");
  showWait(session, `round:${lobby.roundNum}:${isSent}`, text, () =>
    renderScreen({
      navSection: "home",
      title: arenaTitle(runtimeUi("Manche {v1}", { v1: lobby.roundNum })),
      subtitle: runtimeUi("En attente des autres joueurs…"),
      heroBadge: runtimeUi("Battle Royale"),
      backAction: leave,
      content: html`<section class="info-panel duel-wait">${answers > 0 && html`<h2 class="num">${runtimeUi("{v0} pts", { v0: score })}</h2>`}
<p class="num" id="arenaWait">${text}</p><div class="bar is-endless" aria-hidden="true"><span></span></div>
<button type="button" class="text-btn" ${uiActionAttrs(leave)}>${runtimeUi("Abandonner l’attente")}</button></section>`,
    }),
  );
}

/** Shown for the few seconds before the next round or the result. */
export function showSurvived(session: ArenaSession, lobby: ArenaLobby, { leave }: ArenaActions): void {
  const { roundNum } = lobby;
  // After round 2 with 3 players left, the text announces round 3. With one player left it names
  // this player the last one standing, so the caller must show this screen only to somebody who is
  // still in.
  const text =
    playersLeft(lobby) > 1
      ? runtimeUi("Tu restes en lice ! La manche {v0} arrive…", { v0: roundNum + 1 })
      : runtimeUi("Tu es le dernier debout !");
  showWait(session, `next:${roundNum}`, text, () =>
    renderScreen({
      navSection: "home",
      title: arenaTitle(runtimeUi("Manche {v1}", { v1: roundNum })),
      heroBadge: runtimeUi("Battle Royale"),
      backAction: leave,
      content: html`<section class="info-panel duel-wait">${renderMascot("happy")}
<h2 id="arenaWait">${text}</h2><div class="bar is-endless" aria-hidden="true"><span></span></div></section>`,
    }),
  );
}

/**
 * `page.menuBattleRoyale` is looked up at the click, not when the button is drawn. If that screen
 * is not on offer, the click does nothing.
 */
const renderWaysOut = (): Markup =>
  html`<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuBattleRoyale?.())}>${renderUiIcon("replay")} ${runtimeUi("Nouvelle partie")}</button></div>`;

/** `score` is null when the arena no longer exists. */
export function showInterrupted(score: number | null): void {
  // The comparison below is with null and not with a falsy value, because 0 is a real score: a
  // player with 0 points is told that the score was not sent, not that the arena is gone.
  renderScreen({
    navSection: "home",
    title: renderUiLabel(t("v046_br_interrupted_title")),
    heroBadge: t("v046_connection_lost"),
    backAction: openOnlineHome,
    content: html`<section class="info-panel duel-wait">${renderUiIcon("wifi", { size: 56 })}
${
  score === null
    ? html`<h2>${runtimeUi("Cette arène n’existe plus.")}</h2>`
    : html`<h2>${runtimeUi("Le serveur n'a pas pu enregistrer cette manche")}</h2>
<p>${runtimeUi("Ton score ({v0} pts) n’a pas été envoyé. Réessaie quand la connexion sera rétablie.", { v0: score })}</p>`
}${renderWaysOut()}</section>`,
  });
}

export function showArenaResult(session: ArenaSession, lobby: ArenaLobby): void {
  const { playerId } = session.me;
  const { players, eliminatedIds, roundNum } = lobby;
  // In a finished arena the winner is the player missing from `eliminatedIds`. If everybody is
  // eliminated there is no winner: `hasWon` is false and `champion` stays empty.
  const winner = players.find((player) => !eliminatedIds.includes(player.playerId));
  // With 5 players, the first one eliminated gets place 5 and the fourth gets place 2. Somebody
  // who was not eliminated gets place 1.
  const place = placeOf(playerId, lobby);
  const hasWon = winner?.playerId === playerId;
  const count = runtimeUi("{v0} {v0|joueur|joueurs} — {v1} {v1|manche|manches}", {
    v0: players.length,
    // `roundNum` is one too high in a finished arena.
    v1: Math.max(0, roundNum - 1),
  });
  const outcome = hasWon ? runtimeUi("Tu es le dernier debout !") : runtimeUi("Ta place : {v0}", { v0: place });
  const champion = winner ? runtimeUi("Vainqueur : {v0}", { v0: shownName(winner.playerName) }) : "";
  renderScreen({
    navSection: "home",
    title: hasWon
      ? renderUiLabel(t("v046_br_victory_title"))
      : _ti18nFormat(t("v046_br_placement_title"), { p: place }),
    heroBadge: runtimeUi("Battle Royale"),
    backAction: openOnlineHome,
    content: html`<section class="info-panel duel-wait" aria-label="${runtimeUi("Résultat de la Battle Royale")}">
${renderMascot(hasWon ? "celebrate" : "happy")}<h2>${outcome}</h2>
${renderHeld(session)}
${champion && !hasWon && html`<p>${champion}</p>`}<p class="num">${count}</p>${renderWaysOut()}</section>
${renderWonBadges(session.badges)}`,
  });
  // The champion is read aloud to the winner too, although the panel shows that line only to the
  // others.
  announce(sentences(outcome, champion));
  if (!hasWon) return;
  lancerConfettis();
  playVictorySound();
}
