// The climb: sixty seconds, with a new level after every five answers, from the lowest to the highest.

import { type Activity, endActivity } from "../../core/activity.ts";
import { LEVELS, SURVIVAL_DUREE } from "../../core/catalogue/tables.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import { createExperienceRewardId, ensureDeviceId } from "../../core/record/ids-dates.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { addToPage, redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { type Climb, climbRules } from "../../game/play/climb.ts";
import { classicGameSessionOwned } from "../../game/play/game-owner.ts";
import { quitterPartieSolo } from "../../game/play/leave-replay.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { type GameEarnings, sauvegarderPartie } from "../../game/progress/game-save.ts";
import { openChest } from "../../game/results/ending.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { AscensionScore } from "../neighbours.ts";
import { resultPanel, sayResult } from "../session/result-panel.ts";
import { rankOfClimb, sendClimb, weeklyClimbs } from "./ranking.ts";
import { type AscensionRecommendation, getAscensionPracticeRecommendation } from "./recommendation.ts";
import { lancerEntrainementAscension } from "./stage-practice.ts";
import { climbStairs } from "./stairs.ts";

/**
 * Starts a climb and returns false if it is not allowed or does not start. The game calls end()
 * when it is over, which leads to endClimb and the results.
 */
export function lancerAscension(): boolean {
  // Asked before anything else, so that a refusal leaves the current game state as it was.
  if (!verifierAccesJeuParental()) return false;
  // One object for the whole climb: climbRules works on it and endClimb reads the stage reached
  // from it. A copy handed to either would lose the progress.
  const climb: Climb = { stage: 0, answers: 0, done: false };
  chooseGame(LEVELS[0]!, "melange");
  const activity: Activity = {
    name: "ascension",
    leave: quitterPartieSolo,
    game: {
      ...climbRules(climb, announceStage),
      // Stands after the spread, so it is the `end` that counts. It can refer to `activity`
      // because it runs only after the constant is set.
      end() {
        // The activity is closed before endClimb draws the results, so that they no longer belong
        // to a running game.
        endActivity(activity);
        endClimb(climb);
      },
    },
  };
  if (!choisirStyle("ascension", { activity })) return false;
  // The clock starts when the first question is shown.
  state.contreMontreFin = performance.now() + SURVIVAL_DUREE * 1000;
  return true;
}

const NOTICE_MS = 1800;

/** The notice is shown above the next question, which can be answered in the meantime. */
function announceStage(level: string): void {
  const text = _ti18nFormat(t("ascension_transition_toast"), { label: getLevelLabel(level) });
  // Hidden from screen readers, because announce() gives them the same text; otherwise they could
  // meet it twice.
  const notice = addToPage(
    html`<div class="toast climb-notice" aria-hidden="true">${renderUiIcon("mountain")}<p>${text}</p></div>`,
  );
  announce(text);
  // Each timer removes its own notice, so two that overlap do not end each other early.
  setTimeout(() => notice.remove(), NOTICE_MS);
}

/**
 * Looks up the screen when pressed, not when this module loads. Nothing happens if it has not been
 * registered by then.
 */
const goBack = () => page.menuAscension?.();

/** The result of a climb. */
type Height = Omit<AscensionScore, "playerId" | "accountToken" | "deviceId" | "playerName">;

/**
 * Gathers the result from the game state, then saves, shows and ranks it. The saving part can run
 * again from the results screen; the rest of this function runs once per climb.
 */
function endClimb({ stage, done }: Climb): void {
  const { resultats: answers, score } = state;
  const [total, correctes] = [answers.length, answers.filter(({ correct }) => correct).length];
  const niveau = LEVELS[stage]!;
  // Accuracy is a whole percentage: 7 right out of 9 gives 77.8, so 78. Without any answer it is
  // 0, where the division would give NaN.
  const height: Height = {
    score,
    accuracy: total ? Math.round((100 * correctes) / total) : 0,
    maxLevelIdx: stage,
    maxLevelLabel: getLevelLabel(niveau),
    concoursReussi: done,
  };
  // A climb that was completed needs no advice. It is worked out before the first save, so a later
  // attempt shows the same one.
  const advice = done ? null : getAscensionPracticeRecommendation(answers, viewData());
  const game: GameRecord = {
    style: "ascension",
    niveau,
    operation: "melange",
    schoolLevelFixed: false,
    score,
    correctes,
    total,
    _ascensionMaxLevelIdx: stage,
    _ascensionConcoursDone: done,
  };
  // All attempts to save share one id, so that the climb counts once.
  const rewardId = createExperienceRewardId("ascension");

  // Also handed to the results as the retry action. It saves and draws the screen anew, so that
  // the rewards shown match the latest attempt.
  function saveAndShow(): void {
    // By the time of a retry this game may no longer own the session. Then nothing is saved and
    // the main menu opens.
    if (!classicGameSessionOwned()) return void menuPrincipal();
    // A climb without answers is not saved and earns nothing, but its results are still shown.
    const saved = total > 0 ? sauvegarderPartie(game, { rewardId }) : null;
    showClimb(
      height,
      total,
      html`${advice && renderTargetedPractice(advice)}${saved && renderEarned(saved, game, saveAndShow)}`,
    );
    // The chest opens only for a game that was really stored. If opening fails, the error is
    // logged and the results stay usable.
    if (saved?.persisted) openChest(saved).catch((error) => console.error("[ascension] chest", error));
  }
  saveAndShow();
  // Kept out of saveAndShow, so that a retry of the local save does not send the score a second
  // time. It is not awaited; a network error is only logged.
  if (total > 0) showRank(height).catch((error) => console.warn("[ascension] submit/fetch fail:", error));
}

function showClimb(height: Height, total: number, more: Markup): void {
  const { score, accuracy, maxLevelIdx: stage, maxLevelLabel: label, concoursReussi: done } = height;
  // The multiplier shown is the stage plus one, so stage 0 reads as 1 and stage 3 as 4. The last
  // section starts hidden and empty, and showRank fills it if a ranking arrives.
  renderScreen({
    kind: "results",
    title: t(done ? "ascension_concours_title" : "ascension_finished_title"),
    subtitle: done ? t("ascension_concours_subtitle") : _ti18nFormat(t("ascension_summit_subtitle"), { label }),
    heroBadge: t("ascension_results_badge"),
    navSection: "home",
    backAction: goBack,
    content: html`${resultPanel({
      label: t("ascension_results_badge"),
      heading: _ti18nFormat(t("ascension_score_points"), { score }),
      content: html`<p class="num">${_ti18nFormat(t("ascension_score_stats"), { total, accuracy })} · ${_ti18nFormat(t("ascension_multiplier"), { mult: stage + 1 })}</p>${climbStairs(stage)}`,
      buttons: [
        ["replay", t("ascension_btn_replay"), lancerAscension],
        ["mountain", t("ascension_btn_back"), goBack],
      ],
      face: done ? "celebrate" : stage > 0 ? "happy" : "idle",
    })}
${more}<section class="info-panel" id="climbRank" aria-live="polite" hidden></section>`,
  });
  sayResult();
}

const renderEarned = (earned: GameEarnings, partie: GameRecord, retry: () => void): Markup =>
  renderSpecialProgressionMarkup({ ...earned, partie }, { retry });

/**
 * The button starts practice for the same level and operation that the text names.
 */
const renderTargetedPractice = ({ level, operation }: AscensionRecommendation): Markup =>
  html`<section class="info-panel hub-line"><div><h2>${runtimeUi("Prépare ta prochaine ascension")}</h2>
<p class="panel-desc">${runtimeUi("{level} · {operation} : 10 calculs ciblés pour consolider ce palier, sans chronomètre et hors classement.", { level: getLevelLabel(level), operation: getOperationLabel(operation) })}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => lancerEntrainementAscension(level, operation))}>${runtimeUi("S’entraîner pour repartir")}</button></section>`;

/** Runs after the results are shown. When the reply arrives, another game or player may be active. */
async function showRank(height: Height): Promise<void> {
  // Taken before the first await. The list serves as the mark of this climb: it is compared by
  // identity below, so another game with equal answers would not be mistaken for it.
  const { resultats } = state;
  // Without the online functions or in offline mode nothing is sent, and the ranking section stays
  // hidden.
  if (!page.RoomClient?.submitAscensionScore || isOfflineMode()) return;
  const playerName = page.ensureOnlinePseudo?.() ?? "";
  const { playerId, accountToken } = loadData().profile;
  const score = { ...height, playerId, accountToken, playerName, deviceId: ensureDeviceId() };
  const reply = await sendClimb(score);
  // Fetched after sending, so that the weekly list can already contain this climb.
  const climbs = await weeklyClimbs();
  // Looked up only now, because the results may have been drawn again or left while waiting.
  const place = document.getElementById("climbRank");
  // Shows nothing if the score was refused, the results are gone, or another game has begun.
  if (!reply?.ok || !place || state.resultats !== resultats || !classicGameSessionOwned()) return;
  // Made visible before it is filled, since screen readers announce changes in a live region only
  // while it is not hidden.
  place.hidden = false;
  redraw(place, rankOfClimb(reply, climbs, score));
}

// Registers the start of a climb under its name, so that other areas can open it without importing
// this module.
offerScreens({ lancerAscension });
