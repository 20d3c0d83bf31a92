// The room screen. Its elements are reused while the kind of screen is the same, which keeps focus, scrolling and animations.
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { leaveForHome } from "../../modes/session/session.ts";
import { renderConquestBoard } from "./board-view.ts";
import { quitterConquete, quitterConqueteLocalement } from "./conquest-leave.ts";
import { noticeOf } from "./conquest-requests.ts";
import { type ConquestSession, conquestIsCurrent } from "./conquest-session.ts";
import { renderConquestLobby } from "./lobby-view.ts";
import { conquestOutcome, renderConquestProgress, renderConquestResults } from "./result-view.ts";
import { renderConquestReveal } from "./reveal-view.ts";
import { renderConquestScoreboard } from "./scoreboard-view.ts";
import { renderConquestWorkshop } from "./workshop-view.ts";

/**
 * Playing and reveal share the kind "game", so going from one to the other keeps the section and
 * its board. Lobby and finished have kinds of their own, so entering either one finds no matching
 * section and draws a whole new screen.
 */
const KINDS = { lobby: "lobby", playing: "game", reveal: "game", finished: "results" } as const;

function contentOf(session: ConquestSession): Markup {
  const { room } = session;
  if (room.status === "lobby") return renderConquestLobby(session);
  if (room.status === "finished")
    return html`${renderConquestResults(session)}${renderConquestScoreboard(session)}<div class="conquest-end">${renderConquestBoard(session)}${renderConquestProgress(session)}</div>`;
  // Only playing and reveal get this far. The reveal reads the round that has just ended, not the
  // room's current state.
  const side = room.status === "playing" ? renderConquestWorkshop(session) : renderConquestReveal(room.lastRound);
  return html`${renderConquestScoreboard(session)}<div class="conquest-field">${renderConquestBoard(session)}${side}</div>`;
}

/**
 * The first button repeats the request to the server with `confirmed`, the second closes the room
 * on this page. Both are shown only while `leaveFailed` is set.
 */
const leaveAgain = (): Markup =>
  html`<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => quitterConquete({ confirmed: true }))}>${renderUiIcon("replay")}${runtimeUi("Réessayer le départ")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(quitterConqueteLocalement)}>${runtimeUi("Fermer localement et garder le code")}</button></div>`;

export function renderConquete(session: ConquestSession): void {
  // Replies can arrive after the visit has ended or the player has changed. Without this check
  // they would draw the room over another activity.
  if (!conquestIsCurrent(session)) return;
  const { mode, level, status, round } = session.room;
  const kind = KINDS[status];
  // The notice and the block after it are output even when they have nothing to show, so the
  // elements behind them keep their position from one redraw to the next.
  const content = html`<p class="conquest-notice" role="status" data-conquest-notice>${noticeOf(session)}</p><div>${session.leaveFailed && leaveAgain()}</div>${contentOf(session)}`;
  const shown = document.querySelector<HTMLElement>(`#app [data-conquest="${kind}"]`);
  // "playing2" becomes "reveal2", then "playing3". A partner's step within the round leaves the
  // value as it is, so it does not count as a new view.
  const moment = `${status}${round}`;
  if (shown) {
    const isNew = shown.dataset["moment"] !== moment;
    // Set by hand, because the redraw replaces only what is inside the section. It must follow the
    // comparison above, which needs the old value.
    shown.dataset["moment"] = moment;
    redrawWithFocus(shown, content, isNew);
    return;
  }
  const players = mode === "2v2" ? runtimeUi("Équipes 2 contre 2") : runtimeUi("Duel 1 contre 1");
  renderScreen({
    kind: kind === "lobby" ? "menu" : kind,
    activity: "conquete",
    title: (status === "finished" && conquestOutcome(session.room)) || runtimeUi("Conquête des nombres"),
    subtitle: `${players} · ${getLevelLabel(level)}`,
    heroBadge: status === "lobby" ? runtimeUi("Salon privé") : runtimeUi("Stratégie en ligne"),
    accent: "hero-series",
    navSection: "home",
    // Leaves without `confirmed`, unlike the retry button in `leaveAgain`.
    backAction: () => quitterConquete(),
    backLabel: runtimeUi("Quitter le salon"),
    homeAction: leaveForHome,
    content: html`<section class="conquest ${kind === "game" && "tfx-game-screen"}" data-conquest="${kind}" data-moment="${moment}">${content}</section>`,
  });
}

/** Keeps the focus. If the focused element is gone or disabled, the heading of the current task gets it. */
function redrawWithFocus(screen: HTMLElement, content: Markup, isNewMoment: boolean): void {
  // Read before the redraw: once the focused element is removed, the document no longer tells
  // where the focus was.
  const focused = document.activeElement;
  const wasInside = screen.contains(focused);
  if (isNewMoment) noteNewView();
  redrawInPlace(screen, content);
  if (!wasInside || (focused?.isConnected && !focused.matches(":disabled"))) return;
  // While a square is being chosen the task lies on the board, so its heading is the target;
  // otherwise it is the workshop's. If there is no such heading, the focus is left alone.
  const isChoosing = screen.querySelector(".conquest-work[data-key=choosing]");
  const head = screen.querySelector<HTMLElement>(isChoosing ? ".conquest-board h2" : ".conquest-work h2");
  head?.focus({ preventScroll: true });
}
