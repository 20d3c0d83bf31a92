// The daily practice: its screen, and its two steps as short games without a clock. A step is completed when the game that was
// started for it is saved, in the same write.

import { runningActivity } from "../../core/activity.ts";
import { NIVEAUX } from "../../core/catalogue/tables.ts";
import { chooseGame } from "../../core/game-state.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { quitterPartieSolo } from "../../game/play/leave-replay.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { buildDailyPracticePlan } from "./daily-choice.ts";
import {
  type DailyPracticePlan,
  type DailyPracticeStep,
  dailyPracticeOwner,
  STEP_QUESTIONS,
  STEPS,
  type StepId,
  storedPlan,
} from "./daily-plan.ts";
import { dailyPracticeRows } from "./daily-practice-ui-rows.ts";
import "../neighbours.ts";

// Runs when the module is loaded, so the texts are registered before a screen of this module can
// ask for them.
addUiRows("daily", dailyPracticeRows);

/**
 * The same name is given to the game at the start and looked for in the running activity. If the
 * two differed, a step could be started on top of itself.
 */
const ACTIVITY = "daily-practice";

/** A game that was started for a step. */
interface Run {
  /**
   * Together with runId this identifies the game: both must match the stored plan before a step
   * can be completed.
   */
  planId: string;
  /**
   * Not compared anywhere here. It goes into the saved game along with the rest of the run.
   */
  day: string;
  /**
   * Copied into the pending entry and later into the receipt.
   */
  stepId: StepId;
  /**
   * New for each start, so two attempts at the same step can be told apart.
   */
  runId: string;
}

/** Returns the plan of the day if it is waiting for this game. */
function planWaitingFor({ planId, runId }: Run, data: SavedData): DailyPracticePlan | null {
  // The plan is read again from the data passed in, not remembered from the start, because it may
  // have been replaced or restarted since. A missing plan or a null pending gives undefined in the
  // comparison, which never equals an id, so the result is null.
  const plan = storedPlan(data);
  return plan?.id === planId && plan.pending?.runId === runId ? plan : null;
}

/** Returns false when the step is not the next one, or when the plan cannot be saved. */
export function startDailyPracticeStep(stepId: StepId): boolean {
  // Both checks come before anything is read or written, so a refused call leaves the pending run
  // as it was. Only a running daily practice blocks the start; an activity with another name does
  // not.
  if (!verifierAccesJeuParental() || runningActivity()?.name === ACTIVITY) return false;
  const data = loadData();
  const plan = buildDailyPracticePlan(data);
  // The number of receipts is the index of the next step: 0 gives the first, 1 the second, and 2
  // gives undefined once the day is complete.
  const step = plan.steps[plan.completed.length];
  // The optional chaining covers the finished day: undefined differs from every step id, so the
  // call is refused.
  if (step?.id !== stepId) return false;
  // This object is kept by the callbacks below for the whole game. They compare it with the stored
  // plan, so it must not change after the start.
  const run: Run = {
    planId: plan.id,
    day: plan.day,
    stepId,
    runId: `practice-${secureRandomChars(RECOVERY_ALPHABET, 16)}`,
  };
  // Replaces an earlier pending run, which from then on matches nothing and cannot complete the
  // step. The spread makes a copy, so `plan` keeps its old pending value and the refusal screen
  // below shows the state before this attempt.
  data.profile.dailyPractice = { ...plan, pending: { stepId, runId: run.runId } };
  // The run has to be stored before the game begins, because mayStart and completeStep look for it
  // in the saved data. A game started without it could never count.
  if (!saveData(data)) {
    // `isStored: true` keeps the start button on the screen beside the error, so the player can
    // free some space and press again.
    showPlan(plan, { isStored: true, isRefused: true });
    return false;
  }

  // Level and operation are set first, since choisirStyle is given only the style and the options
  // of the game.
  chooseGame(plan.level, step.operation);
  // If this returns false, the pending run stays stored. That does no harm: the step is still the
  // next one, and another start overwrites the run.
  return choisirStyle("calme", {
    totalQuestions: STEP_QUESTIONS,
    activity: {
      name: ACTIVITY,
      leave: quitterPartieSolo,
      game: {
        guarded: true,
        plainQuestions: true,
        isPrivate: true,
        // Asks again with the data of the moment, so a run that was replaced or has expired since
        // it was stored does not start.
        mayStart: (now) => planWaitingFor(run, now) !== null,
        // Compares the owner noted at the start with the owner of the current data. When the
        // profile changes during the series, the game is given up instead of being saved for the
        // other player.
        isOwned: (now) => dailyPracticeOwner(now) === plan.owner,
        // A function, not a value, because the answer can change during the series: a game that
        // began as a step may have expired by its end. It must be asked before the plan is stored
        // with the receipt, for then pending is null and even a valid run would look expired.
        facts: () => ({
          dailyPractice: planWaitingFor(run, loadData()) ? run : { expired: true },
          allowChallengeProgress: false,
        }),
        // Changes the data in place and does not save it. The caller's write then stores the game
        // and the receipt together, so neither can exist without the other.
        beforeSave: (now, game) => completeStep(run, now, game),
        // Has to be drawn after the save, because it looks for the receipt in the stored plan.
        outcome: () => renderOutcome(run),
      },
    },
  });
}

/** After midnight, or when the step was restarted elsewhere, the game only counts as an ordinary one. */
function completeStep(run: Run, data: SavedData, { total, correctes }: GameRecord): void {
  // Returning without a change is enough to make the game an ordinary one, as only the plan is
  // touched here.
  const plan = planWaitingFor(run, data);
  // A series that was cut short, say after 4 of 5 questions, gives no receipt and leaves pending
  // in place, so the step can be restarted. The number of right answers is not checked: 0 of 5
  // completes the step.
  if (!plan || total !== STEP_QUESTIONS) return;
  const { stepId, runId } = run;
  // Keeps the runId so that the outcome can recognise its own game, and `correctes` for the result
  // line on the plan screen.
  const receipt = { stepId, runId, total, correctes };
  // Adding the receipt and clearing pending belong together. A second call for the same run then
  // finds no waiting plan and cannot add the receipt twice. The order of the receipts matters,
  // because the screen matches them with the steps by index.
  data.profile.dailyPractice = { ...plan, completed: [...plan.completed, receipt], pending: null };
}

function renderOutcome({ runId }: Run): Markup {
  // Without a stored plan the list is empty, and the check below then draws nothing.
  const completed = storedPlan(viewData())?.completed ?? [];
  // Looks for this very run instead of counting receipts. Otherwise an expired second series would
  // be praised on the strength of the first step's receipt.
  if (!completed.some((receipt) => receipt.runId === runId)) return NOTHING;
  const isOver = completed.length === STEPS.length;
  // The receipt of this game is already in the list: a length of 1 means the first step has just
  // been finished, 2 means the day is complete.
  const [title, text, next] = isOver
    ? [
        runtimeUi("Votre parcours du jour est terminé."),
        runtimeUi("Dix calculs à votre rythme : gardez cette petite victoire."),
        runtimeUi("Voir mon bilan"),
      ]
    : [
        runtimeUi("Première étape terminée."),
        runtimeUi("La première série est enregistrée. Vous pouvez continuer ou reprendre la seconde plus tard."),
        runtimeUi("Continuer mon parcours"),
      ];
  // Both cases lead to the same screen, which offers the second step or shows the results
  // according to the receipts.
  return html`<section class="info-panel hub-line" aria-label="${runtimeUi("Votre parcours de cinq minutes")}"><div><h2>${title}</h2><p class="panel-desc">${text}</p></div>
<button type="button" class="validate-btn" ${uiActionAttrs(menuDailyPractice)}>${next}</button></section>`;
}

// ---- screen

/** Returns false when the plan could not be saved. Without it no step can start. */
function menuDailyPractice(): boolean {
  // This screen can be opened in the middle of a series, so what is left of the game is cleared
  // before the plan is read and drawn.
  cleanupSpecialModes();
  const data = loadData();
  const plan = buildDailyPracticePlan(data);
  // Asked before the new plan is put into the data, since afterwards it could not be told whether
  // the plan had been there already.
  let isStored = storedPlan(data) !== null;
  // A plan that is already stored is not written again. With a full storage the screen therefore
  // still opens without an error, and the first write to fail is the one that starts a step.
  if (!isStored) {
    data.profile.dailyPractice = plan;
    isStored = saveData(data);
  }
  // When the first save fails, both flags say so: the error is shown and the start button is left
  // out. The plan is still drawn, though it exists only in memory.
  showPlan(plan, { isStored, isRefused: !isStored });
  return isStored;
}

/** `isRefused` is true when a save has just failed. */
function showPlan(plan: DailyPracticePlan, { isStored, isRefused }: { isStored: boolean; isRefused: boolean }): void {
  // All that the screen shows about progress comes from the number of receipts, so it cannot
  // disagree with the step that startDailyPracticeStep accepts.
  const count = plan.completed.length;
  // Compares with STEPS, while the total of 2 is written out in the texts and in the counter
  // below. A change to the number of steps has to reach both.
  const isOver = count === STEPS.length;
  // The part between the braces chooses the form by the count: 1 gives "1 étape terminée sur 2", 2
  // gives "2 étapes terminées sur 2". It becomes the label of the counter, where "1 / 2" alone
  // would say little when read aloud.
  const progress = runtimeUi("{count} {count|étape terminée|étapes terminées} sur 2", { count });
  // Wrapped so that menuPrincipal is called without arguments, whatever the back action or the
  // button passes on.
  const goHome = () => menuPrincipal();
  renderScreen({
    title: runtimeUi("5 minutes pour progresser"),
    subtitle: runtimeUi("Environ cinq minutes : prenez tout le temps nécessaire."),
    heroBadge: runtimeUi("Votre parcours du jour"),
    navSection: "home",
    backAction: goHome,
    content: html`<section class="daily">
<div class="section-head"><div><h2>${isOver ? runtimeUi("Votre petite étape du jour est terminée.") : runtimeUi("Dix calculs, deux étapes.")}</h2>
<p class="panel-desc">${NIVEAUX[plan.level].label} · ${runtimeUi("sans chronomètre")}</p></div>
<p class="daily-count num" role="img" aria-label="${progress}">${count} / 2</p></div>
<p class="panel-desc">${runtimeUi("Votre parcours se reprend entre les étapes. Une série interrompue peut être recommencée sans valider sa progression.")}</p>
${isRefused && html`<p class="notice is-error" role="alert">${runtimeUi("La sauvegarde est indisponible sur cet appareil. Libérez de l’espace avant de commencer.")}</p>`}
<ol class="mission-steps">${plan.steps.map((step, i) => renderStep(plan, step, i, isStored))}</ol>
<p ${isOver && html`role="status"`}>${
      isOver
        ? runtimeUi(
            "Bravo pour ce temps de pratique. Votre bilan est conservé ; un nouveau parcours sera proposé demain.",
          )
        : runtimeUi("Vos deux séries comptent dans votre progression habituelle.")
    }</p>
<p><button type="button" class="mini-action-btn" ${uiActionAttrs(goHome)}>${runtimeUi("Retour à l’accueil")}</button></p>
</section>`,
  });
}

/**
 * The index compared with the number of receipts gives one of three states. With one receipt, step
 * 0 shows its result and step 1 is the current one. With none, step 0 has the button and step 1
 * says that it comes later. With two, both show results and no button is left.
 */
function renderStep(plan: DailyPracticePlan, step: DailyPracticeStep, index: number, mayStart: boolean): Markup {
  const next = plan.completed.length;
  // Works because receipts are added in the order of the steps. It is undefined for a step that is
  // not finished, and that switches between the reason and the result below.
  const receipt = plan.completed[index];
  const number = index + 1;
  const operation = getOperationLabel(step.operation);
  // The first step has a fixed reason, and only the second explains its choice with the player's
  // own errors. The button needs both conditions: the step is the next one, and the plan is
  // stored. It says "Recommencer" while a run is pending; as a completed step clears pending, the
  // next step begins with "Commencer" again.
  return html`<li class="info-panel ${receipt && "is-done"}" ${index === next && html`aria-current="step"`}>
<h3>${runtimeUi(step.title)}</h3>
<p class="daily-what">${runtimeUi("5 calculs · {operation}", { operation })}</p>
${
  !receipt &&
  html`<p class="panel-desc">${index ? dailyPracticeReason(plan) : runtimeUi("Une petite série pour retrouver vos repères avant le point à travailler.")}</p>`
}${
  receipt &&
  html`<p>${runtimeUi("Étape terminée · {correct}/5 réponses justes. Les erreurs restent des pistes pour apprendre.", { correct: receipt.correctes })}</p>
<p class="mission-done">${renderUiIcon("check")} ${runtimeUi("Terminée")}</p>`
}${
  index === next &&
  mayStart &&
  html`<button type="button" class="validate-btn" ${uiActionAttrs(() => startDailyPracticeStep(step.id))}>${
    plan.pending
      ? runtimeUi("Recommencer l’étape {number}", { number })
      : runtimeUi("Commencer l’étape {number}", { number })
  }</button>`
}${index > next && html`<p class="daily-later">${runtimeUi("Après la première étape")}</p>`}</li>`;
}

function dailyPracticeReason({ observedErrors: errors, observedTotal: total }: DailyPracticePlan): string {
  // Also covers a player with no observed answers at all, so the sentence below never speaks of 0
  // answers to look at again.
  if (errors === 0)
    return runtimeUi(
      "Une courte découverte adaptée au niveau de votre profil. Vos prochaines parties aideront à choisir les points à travailler.",
    );
  // The number of errors picks each singular or plural form, not the total. With 1 error in 20 the
  // sentence has "1 réponse sur 20 était", with 3 it has "3 réponses sur 20 étaient".
  return runtimeUi(
    "Dans vos dernières parties, {errors} {errors|réponse|réponses} sur {total} {errors|était|étaient} à revoir dans cette opération. Les calculs proposés sont de nouveaux exercices adaptés à votre niveau.",
    { errors, total },
  );
}

// The function is not exported. Other code reaches the screen as page.menuDailyPractice, as the
// test of this module does.
offerScreens({ menuDailyPractice });
