// Practice of one level of the climb: ten questions without a clock or a ranking.

import { type Activity, endActivity } from "../../core/activity.ts";
import { isOperationAllowedForLevel, type Niveau } from "../../core/catalogue/tables.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offerScreens, page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import { sectionOf } from "../../core/record/record-shapes.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { quitterPartieSolo } from "../../game/play/leave-replay.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { goalStrip } from "../guidance/goal-strip.ts";
import { resultPanel, sayResult } from "../session/result-panel.ts";
import { prepareSpecialModeSession, type SpecialModeSession } from "../session/session.ts";
import { getAscensionPracticeLevels } from "./recommendation.ts";

/**
 * Used both as the length of the game and as the number of answers that makes a practice complete.
 */
const QUESTIONS = 10;
const TARGET = 8;
/**
 * The section of the saved settings that holds the best number of right answers for each level,
 * such as 9 under ce2. Under another name, results already saved would not be found.
 */
const BEST = "ascensionPracticeBest";

/** Returns false when the level is above the player's own, or does not have the operation. */
export function lancerEntrainementAscension(niveau: string, operation = "melange"): boolean {
  // Searching the allowed levels checks the text and gives it the type Niveau in one step. An
  // unknown level and one above the player's own both give undefined.
  const level = getAscensionPracticeLevels(loadData()).find((entry) => entry === niveau);
  // The parental check comes last, so it runs only for a practice that could really start. A
  // refusal returns before the game state is touched.
  if (!level || !isOperationAllowedForLevel(operation, level) || !verifierAccesJeuParental()) return false;
  // This one object goes from the start of the game to its result, and a replay makes a new one.
  const practice: Practice = { niveau: level, operation, style: "calme", startTime: playClock() };
  prepareSpecialModeSession(practice);
  chooseGame(level, operation);
  const activity: Activity = {
    name: "ascension-practice",
    leave: quitterPartieSolo,
    game: {
      guarded: true,
      goal: () =>
        goalStrip(
          runtimeUi("Objectif d’entraînement"),
          runtimeUi("Entraînement Ascension · {level}", { level: getLevelLabel(level) }),
          runtimeUi("Objectif personnel : {target} bonnes réponses sur {total}, sans chronomètre ni classement.", {
            target: TARGET,
            total: QUESTIONS,
          }),
        ),
      // showResult reads the answers from `state` after endActivity, so endActivity has to leave
      // them there.
      end() {
        endActivity(activity);
        showResult(practice);
      },
    },
  };
  return choisirStyle("calme", { totalQuestions: QUESTIONS, activity });
}

interface Practice extends SpecialModeSession {
  niveau: Niveau;
  operation: string;
}

/** Saves the result once and shows it. After a failed save the same screen offers another attempt. */
function showResult(practice: Practice): void {
  const { niveau, operation } = practice;
  const total = state.resultats.length;
  const correct = state.resultats.filter((answer) => answer.correct).length;
  // Fewer than ten answers do not count as complete: 8 right out of 9 neither reaches the goal nor
  // changes the best result.
  const completed = total >= QUESTIONS;
  const reached = completed && correct >= TARGET;
  const saved = recordSpecialGameResult(
    practice,
    {
      operation: "ascension_practice",
      niveau,
      total,
      correctes: correct,
      completed,
      style: "calme",
      score: state.score,
      allowChallengeProgress: false,
    },
    {
      beforeSave({ settings }) {
        const best = sectionOf(settings, BEST);
        // A level without a best result counts as 0, and a lower result keeps the old one: 9 and
        // then 6 stays 9. The change is made before the save, so that it is written along with the
        // result.
        if (completed) best[niveau] = Math.max(Number(best[niveau]) || 0, correct);
      },
    },
  );
  // Another player uses the device.
  if (!saved) return void menuPrincipal();

  // Read after the save, so a new best is already included. Object() turns a missing section into
  // an empty object, and the result is then 0, not an error.
  const best = Number(Object(viewData().settings[BEST])[niveau]) || 0;
  const figures = { target: TARGET, questions: QUESTIONS, best };
  // Goes through `page` because ascension-menu.ts imports this module.
  const backToStages = () => page.menuAscension?.();
  // With ten answers, 10 right shows the "celebrate" face, 8 or 9 "happy" and fewer "idle". Replay
  // starts the same level and operation again, while retry calls showResult with the same
  // `practice`, which tries the save again and redraws the whole screen.
  renderScreen({
    kind: "results",
    title: reached ? runtimeUi("Objectif du palier atteint !") : runtimeUi("Votre entraînement est terminé."),
    subtitle: runtimeUi("{level} · Entraînement personnel, hors classement Ascension", {
      level: getLevelLabel(niveau),
    }),
    heroBadge: runtimeUi("Ascension · Entraînement"),
    navSection: "home",
    backAction: backToStages,
    content: html`${resultPanel({
      label: runtimeUi("Ascension · Entraînement"),
      heading: runtimeUi("{correct}/{total} bonnes réponses", { correct, total }),
      content: html`<p>${runtimeUi("Objectif : {target}/{questions}. Meilleur résultat personnel sur ce palier : {best}/{questions}.", figures)}</p>
<p>${
        reached
          ? runtimeUi("Vous avez consolidé ce palier. Vous pouvez viser le sans-faute ou retrouver le défi Ascension.")
          : runtimeUi("Chaque essai compte pour apprendre. Reprenez ce palier à votre rythme.")
      }</p>`,
      earned: practice,
      buttons: [
        ["replay", runtimeUi("Rejouer ce palier"), () => lancerEntrainementAscension(niveau, operation)],
        ["mountain", runtimeUi("Revenir aux paliers"), backToStages],
      ],
      face: correct === total ? "celebrate" : reached ? "happy" : "idle",
    })}
${renderSpecialProgressionMarkup(practice, { retry: () => showResult(practice) })}`,
  });
  sayResult();
}

offerScreens({ lancerEntrainementAscension });
