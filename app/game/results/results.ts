// The results page. It shows the result, what the game earned and what to do next, but saves nothing.

import { gameRules, state } from "../../core/game-state.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { countUpAnimation } from "../../core/screen/count-up.ts";
import {
  lancerConfettis,
  type MascotFace,
  mascotPicture,
  playVictorySound,
  showMascot,
  spotlightFox,
} from "../../core/screen/effects.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import { render } from "../../core/screen/screen.ts";
import { genererRecapPedagogique } from "../play/hints.ts";
import { rejouerPartieSolo } from "../play/leave-replay.ts";
import { menuConfigExamen } from "../setup/exam-form.ts";
import { lancerEntrainementAdapte, lancerRetryErreurs } from "../setup/revision.ts";
import { SFX } from "../sound/sfx.ts";
import { homeworkLine } from "./homework-line.ts";
import { describePlayedGame, type PlayedGame } from "./played-game.ts";
import { ALL_ANSWERS, renderAnswers, renderErrors, renderExamSheet, renderMetrics } from "./results-details.ts";
import {
  renderBadges,
  renderChestHint,
  renderCosmetics,
  renderDailyChallenge,
  renderProgress,
} from "./results-earned.ts";
import {
  isAttempt,
  renderAttemptAnswer,
  renderAttemptButton,
  renderChallengeOutcome,
  renderSharePanels,
} from "./results-panels.ts";
import { renderLearningSessionReview } from "./review-panel.ts";

/**
 * Works in a fixed order: skip a repeated drawing, describe the game, end the revision mode, build
 * the parts, render them, and then start the effects that need the rendered elements.
 */
export function afficherResultatsPage(savedData: SavedData, partieData: GameRecord): void {
  // Drawing the page again would repeat the sounds and animations.
  const key = `${partieData.sharedRoundId ?? ""}::${partieData.score}::${partieData.total}`;
  // A game without a shared round, with 100 points and 20 answers, has the key "::100::20".
  // Another game with the same figures has the same key, so the stored key must be cleared when a
  // game starts, or its results would not appear.
  if (key === state._lastResultsRenderKey) return;
  state._lastResultsRenderKey = key;

  // Must run before _retryMode is cleared below. From here on, the parts of the page ask
  // game.revision, which still tells whether this was a revision, and not the state.
  const game = describePlayedGame(savedData, partieData);
  // These fields must not affect the next game.
  state._retryMode = false;
  // A record wins over the percentage, so it is celebrated even below 80. Otherwise 80 % is
  // already happy and 79 % is idle.
  const face = game.isRecord ? "celebrate" : game.pct >= 80 ? "happy" : "idle";
  const review = renderLearningSessionReview(game);
  // Wrapped in html so that there is markup to search in the next line, even when the rules of
  // this game have no outcome.
  const outcome = html`${gameRules().outcome?.()}`;
  // Tells renderButtons whether a main button exists already. The review has one except after a
  // revision; the outcome is searched for the class name itself, so renaming validate-btn would
  // break this test and give the page two main buttons.
  const hasNextStep = (Boolean(review) && !game.revision) || outcome.markup.includes("validate-btn");
  if (game.gains.newBadges?.length) SFX.badge();

  // The exam sheet takes the place of the sharing panels, so an exam has nothing to share. The
  // places of a competition's reply are part of this markup, which lets showAttemptAnswer fill
  // them later without drawing the page again.
  render(
    html`<section class="results results-shell screen-shell">
${renderHead(game)}
${game.revision && !game.adapted && html`<section class="notice"><div><strong>${renderUiLabel(t("v046_retry_panel_kicker"))}</strong><p>${t("v046_retry_panel_desc")}</p></div></section>`}
${renderSummary(game, face)}
${renderChallengeOutcome(game)}${renderDailyChallenge(game)}
${review}
${outcome}
${renderButtons(game, hasNextStep)}
${renderMetrics(game)}
${renderRecap()}
<div class="results-earned">${renderBadges(game)}${renderCosmetics(game)}</div>
${renderChestHint(game)}
${renderErrors(game)}
${renderAnswers(game)}
${renderProgress(game)}
${game.exam ? renderExamSheet(game) : mayShare(game) && renderSharePanels(game)}
${gameRules().path?.()}
${renderAttemptAnswer()}
</section>`,
    { kind: "results", focusTitle: true },
  );

  // These effects follow render, because the count-up looks up its elements by id and would not
  // find those of a page still to be drawn.
  if (game.isRecord) {
    lancerConfettis(60);
    playVictorySound();
  }
  showMascot(face);
  countUp("resultScore", state.score, 800);
  // The final figures are in the markup already, so the animation only replays the way to them and
  // the page is right without it.
  countUp("resultRight", game.right, 600);
  countUp("resultPct", game.pct, 700);
}

const countUp = (id: string, value: number, milliseconds: number): void =>
  countUpAnimation(document.getElementById(id), 0, value, milliseconds);

/**
 * Does not test for an exam, since the page has chosen the exam sheet before it asks.
 */
const mayShare = ({ revision, mode }: PlayedGame): boolean => !revision && mode !== "classroom";

/**
 * The title points to resultCounts, an id inside the summary, so a screen reader adds the right
 * and wrong counts to it. Renaming that id must be done in both places.
 */
function renderHead(game: PlayedGame): Markup {
  const home = runtimeUi("Retour à l'accueil");
  return html`<header class="hero-panel hero-compact hero-success"><div class="hero-copy">
<h1 class="title" aria-describedby="resultCounts">${titleOf(game)}</h1>
<p class="subtitle">${[game.level, game.operation, game.style].join(" • ")}${game.revision && t("v046_retry_subtitle_suffix")}</p>
</div><button type="button" class="hero-home-btn" ${uiActionAttrs(goHome)} aria-label="${home}" title="${home}">${renderUiIcon("home")}</button></header>`;
}

/**
 * An adapted set counts as a revision too, so it has to be tested first or it would get the title
 * of a retry. In a retry, 4 of 4 gives the words for everything corrected, while 3 of 4 gives the
 * counts.
 */
function titleOf({ revision, adapted, right, total }: PlayedGame): Markup {
  if (adapted) return html`${runtimeUi("Entraînement : {correct}/{total}", { correct: right, total })}`;
  if (!revision) return html`${renderUiIcon("chart")} ${t("results")}`;
  return renderUiLabel(
    right === total
      ? t("v046_retry_all_corrected")
      : _ti18nFormat(t("v046_retry_review_label"), { c: right, t: total }),
  );
}

/** Leaves the room first, so that the other players do not wait for this one in the next round. */
const goHome = async (): Promise<unknown> => (await leaveRunningActivity()) && page.menuPrincipal?.();

/** With more answers, a bar replaces the strokes, which nobody could count. */
const MOST_STROKES = 30;

/**
 * From 1 to 30 answers the result is drawn as strokes; 0 or 31 give a bar. Both get the number of
 * answers in --of and the filled share as a width, and at 0 % the filled part is left out. The
 * drawing is hidden from screen readers because the figures above say the same.
 */
function renderSummary({ right, total, pct, gains, isRecord, revision }: PlayedGame, face: MascotFace): Markup {
  const strokes = total > 0 && total <= MOST_STROKES;
  return html`<section class="spotlight" aria-label="${t("results")}"><div class="spotlight-copy results-score">
${isRecord && html`<p class="chip is-lit results-record">${renderUiIcon("trophy")}${t("newRecord")}</p>`}
<p class="results-right num"><strong id="resultRight">${right}</strong>/${total}</p>
<p class="results-line num"><span id="resultPct">${pct}</span> % · <span id="resultCounts">${unbroken(_ti18nFormat(t("res_counts"), { right, wrong: total - right }))}</span></p>
${Boolean(gains.xpGain) && html`<p class="earned-line num">+${gains.xpGain} XP</p>`}
${!revision && homeworkLine()}
<div class="${strokes ? "tally" : "bar"}" style="--of:${total}" aria-hidden="true">${pct > 0 && html`<span style="inline-size:${pct}%"></span>`}</div>
</div>${spotlightFox(mascotPicture(face))}</section>`;
}

/** The first button is the main one, unless another part of the page has a main button. */
function renderButtons(game: PlayedGame, hasNextStep: boolean): Markup {
  // The order of the pushes is the order on the page, and the first button may become the main
  // one, so moving a push can change what the page recommends.
  const { errors, exam, adapted, mode } = game;
  const classroom = mode === "classroom";
  const buttons: [icon: string | null, label: string, action: () => unknown][] = [];
  // Retrying is withheld in an exam, in class and in a competition, the last even before the reply
  // has come.
  if (errors.length && !exam && !classroom && !isAttempt()) {
    buttons.push([null, _ti18nFormat(t("v046_retry_button"), { n: errors.length }), () => lancerRetryErreurs()]);
  }
  if (exam) buttons.push(["printer", t("res_print"), printResults]);
  // This and the next button exclude each other: after an adapted set there are five more
  // exercises, after another game a replay. In class there is neither, and the way back to the
  // class stands in for them.
  if (adapted && !classroom)
    buttons.push([
      "target",
      runtimeUi("Encore 5 exercices"),
      () => lancerEntrainementAdapte("steady", state.operation ?? ""),
    ]);
  if (!adapted && !classroom) buttons.push([null, t("res_replay"), exam ? replayExam : rejouerPartieSolo]);
  const onwards = gameRules().onwards?.();
  if (onwards) buttons.push([onwards.icon, onwards.label, onwards.open]);
  if (classroom) buttons.push([null, t("res_back_to_classroom"), backToClass]);

  // The index 0 is falsy, so the first button gets the main style unless hasNextStep is true; all
  // later ones are small. The competition's place comes after the list and the way to the menu
  // closes the row, so neither can become the main button.
  return html`<div class="network-actions">${buttons.map(
    ([icon, label, action], i) =>
      html`<button type="button" class="${i || hasNextStep ? "mini-action-btn" : "validate-btn"}" ${uiActionAttrs(action)}>${icon && renderUiIcon(icon)}${renderUiLabel(label)}</button>`,
  )}${renderAttemptButton()}<button type="button" class="text-btn" ${uiActionAttrs(goHome)}>${renderUiLabel(t("res_main_menu"))}</button></div>`;
}

/**
 * The menu opens only if leaving succeeded; otherwise the player stays on this page.
 */
const backToClass = async (): Promise<unknown> => (await leaveRunningActivity()) && page.menuAccueilClasse?.();

/**
 * Homework in progress is restarted if the registered step accepts. If it returns false, or no
 * such step is registered, the form for a new exam opens instead.
 */
async function replayExam(): Promise<void> {
  if ((await leaveRunningActivity()) && !page.rejouerDevoirEnCours?.()) menuConfigExamen();
}

/** Unfolds the answers, so that they are printed too. */
function printResults(): void {
  // Has to happen before printing, because a closed fold would leave the answers off the paper. On
  // a page without that fold, printing goes ahead as it is.
  document.getElementById(ALL_ANSWERS)?.setAttribute("open", "");
  window.print();
}

/**
 * Takes the answers from the state, not from the record, and gives null when there is no line, so
 * that no empty box with a heading appears.
 */
function renderRecap(): Markup | null {
  const line = genererRecapPedagogique(state.resultats);
  return line
    ? html`<section class="results-recap"><p class="panel-kicker">${renderUiLabel(t("v046_recap_kicker"))}</p><p>${trusted(line)}</p></section>`
    : null;
}
