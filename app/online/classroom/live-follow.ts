// The screen that the teacher projects during a round.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { byScore, type RankedPupil, renderClassRanking } from "./class-ranking.ts";
import { closeRound } from "./close-round.ts";
import { quitterSalleEnseignant } from "./end-lesson.ts";
import { followClass } from "./hosted-room.ts";
import { calculatingIn, pupilsIn } from "./pupils-in.ts";
import { menuClassementPartage } from "./room-table.ts";
import { latestRound, resultsOf } from "./round-state.ts";
import { sessionChoice } from "./session-choice.ts";
import { menuResultatsEnseignant } from "./session-results.ts";

/**
 * The figures of one server answer. They are rebuilt whole from each answer and never adjusted, so
 * a missed answer leaves no error behind.
 */
interface ClassProgress {
  present: number;
  finished: number;
  /**
   * Can be less than `present - finished`: an idle pupil without a result counts as present, but
   * `calculatingIn` leaves him out while the round runs.
   */
  running: number;
  isOver: boolean;
  ranking: RankedPupil[];
}

/**
 * Splits the class into pupils with a result and the others, so that nobody is counted or ranked
 * twice. With results for Ana and Bob, and Bob and Cyd still in the room, `others` holds only Cyd:
 * present is 2 + 1 = 3.
 */
function progressOf(room: RoomView): ClassProgress {
  const pupils = pupilsIn(room);
  const results = resultsOf(room);
  const done = new Set(results.map(({ playerId }) => playerId));
  const others = pupils.filter(({ playerId }) => !done.has(playerId));
  // A missing current round is not enough, because that is also the case before the first round.
  // The latest one must be marked as finished too.
  const isOver = !room.currentRound && latestRound(room)?.status === "finished";
  return {
    // A pupil who closed his page after finishing still counts.
    present: results.length + others.length,
    finished: results.length,
    running: calculatingIn(room).length,
    isOver,
    ranking: byScore<RankedPupil>([
      ...results,
      // The points of unfinished pupils count only while the round runs.
      ...others
        .filter(({ lastScore }) => !isOver && lastScore > 0)
        .map(({ playerId, studentName, lastScore }) => ({ playerId, studentName, score: lastScore })),
    ]),
  };
}

/**
 * Draws the screen with zeros at once, then lets `followClass` bring in the answers. `seen` and
 * `shown` belong to this one opening of the screen; opening it again starts from nothing.
 */
export function menuSuiviLiveEnseignant(): void {
  const { roomCode } = loadData().profile;
  if (!roomCode) return void menuPrincipal({});
  let seen: RoomView | undefined;
  let shown: ClassProgress = { present: 0, finished: 0, running: 0, isOver: false, ranking: [] };
  // Closes the round of the last answer received, and does nothing before the first one. A failed
  // request ends as `undefined`, so the screen stays as it was and the button can be pressed
  // again.
  const close = async () => {
    const screen = document.getElementById("classLive");
    const room = seen && (await closeRound(seen).catch(() => undefined));
    // The teacher may have gone to another screen during the request. Without the check for
    // `isConnected`, the answer would pull her back here.
    if (room && screen?.isConnected) menuSuiviLiveEnseignant();
  };
  const render = (): Markup => renderProgress(shown, close);
  // Draws the whole screen, header included, and returns the new `classLive` element, which the
  // caller has to follow. Needed when the round starts or ends, because the badge and the accent
  // lie outside that element.
  const draw = (): Element => {
    renderScreen({
      title: renderUiLabel(runtimeUi("📊 Suivi en direct")),
      subtitle: runtimeUi("{v0} • Salle {v1}", { v0: shownName(sessionChoice().className), v1: roomCode }),
      heroBadge: runtimeUi(shown.isOver ? "Terminé" : "En cours"),
      accent: shown.isOver ? "hero-success" : "",
      navSection: "sessions",
      backAction: quitterSalleEnseignant,
      content: html`<div class="class-page class-live" id="classLive">${render()}</div>`,
    });
    const screen = document.getElementById("classLive")!;
    if (shown.isOver) {
      // The next step for the teacher.
      screen.querySelector<HTMLElement>(".class-over button")!.focus({ preventScroll: true });
      announce(outcomeOf(shown));
    }
    return screen;
  };
  const follow = (screen: Element) =>
    followClass(screen, (room) => {
      // While the network fails, the last state stays on the screen.
      if (!room) return;
      // Kept before `shown` is replaced, to notice a change between running and over. On a change
      // the screen is drawn anew and its new element followed; otherwise only the inside is
      // redrawn, which also keeps the focus and the announcement from being repeated with every
      // answer.
      const wasOver = shown.isOver;
      seen = room;
      shown = progressOf(room);
      if (shown.isOver === wasOver) redrawInPlace(screen, render());
      else follow(draw());
    });
  follow(draw());
}

/**
 * Used for both the heading and the spoken announcement, so the two agree. With 2 of 3 finished
 * the round is merely closed; with 3 of 3 everybody has finished.
 */
const outcomeOf = ({ finished, present }: ClassProgress): string =>
  runtimeUi(finished < present ? "La manche est close." : "Tous les élèves ont terminé !");

function renderProgress(progress: ClassProgress, close: () => unknown): Markup {
  const { present, finished, running, isOver, ranking } = progress;
  // With 2 of 3 pupils finished, 66.67 is rounded to 67. An empty room gives 0 instead of a
  // division by zero.
  const share = present ? Math.min(100, Math.round((100 * finished) / present)) : 0;
  return html`<section class="class-counts"><p><strong class="num">${present}</strong> ${runtimeUi("{n|élève|élèves}", { n: present })}</p>
<p class="is-done"><strong class="num">${finished}</strong> ${runtimeUi("{n|terminé|terminés}", { n: finished })}</p>
<p class="is-running"><strong class="num">${running}</strong> ${runtimeUi("en cours")}</p></section>
<div>${
    isOver
      ? html`<section class="notice is-done class-over">${renderUiIcon("check")}<h2>${outcomeOf(progress)}</h2>
<button type="button" class="validate-btn" ${uiActionAttrs(menuResultatsEnseignant)}>${runtimeUi("Voir les résultats détaillés")}</button></section>`
      : html`<div class="class-share"><div class="bar" role="progressbar" aria-valuenow="${share}" aria-label="${runtimeUi("Terminé")}"><span style="inline-size:${share}%"></span></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(close)}>${runtimeUi("Clore la manche")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => menuClassementPartage({ teacherView: "live" }))}>${runtimeUi("Où en est chacun ?")}</button></div>`
  }</div>
<section class="info-panel"><h2>${renderUiIcon("trophy")} ${runtimeUi("Classement")}</h2>
${renderClassRanking(ranking, { live: true, empty: runtimeUi("Aucun score reçu pour le moment…") })}</section>`;
}
