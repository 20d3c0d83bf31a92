// The part of the results page that suggests the next practice. It saves nothing.

import { state } from "../../core/game-state.ts";
import { formatReponse } from "../../core/language/answer-text.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import { genererExplicationReponse } from "../play/hints.ts";
import { isLearningReviewRestrictedContext } from "../play/question-screen.ts";
import { spelledOut, stepByStep, withPowers } from "../questions/question-layout.ts";
import { lancerEntrainementAdapte, lancerRetryErreurs } from "../setup/revision.ts";
import {
  buildLearningSessionReview,
  type LearningReviewGroup,
  type LearningSessionReview,
  type Practice,
} from "./learning-review.ts";
import type { PlayedGame } from "./played-game.ts";

/** After a game it contains the page's main button. After a revision there are only the buttons of the page. */
export function renderLearningSessionReview({ revision, adapted }: PlayedGame): Markup | undefined {
  // Returning nothing also tells the results page that there is no main button here, so its own
  // first button takes that role.
  if (state._learningReviewRestricted || isLearningReviewRestrictedContext()) return;
  const review = buildLearningSessionReview(state.resultats, state);
  const { target, recommendation } = review;
  // Without a recommendation there is no next step to offer, as after a game without answers, and
  // the whole panel is dropped.
  if (!recommendation) return;
  // Prepared once for two positions: after a revision the success is the main part, after a game
  // it moves below the suggested practice.
  const [well, how] = [runtimeUi("Ce que tu as réussi"), html`<p class="panel-desc num">${successOf(review)}</p>`];
  const next = revision
    ? html`<p class="panel-kicker">${runtimeUi("Entraînement libre")}</p><h2>${well}</h2>${how}${adapted && html`<small>${noRewards()}</small>`}`
    : renderNextStep(recommendation, review);
  // After a revision this holds the error at most, without its retry button, and may be empty. The
  // test of .markup below then drops the second column instead of leaving a blank one.
  const lookBack = html`${!revision && html`<h3>${well}</h3>${how}`}${target && renderError(target, !revision)}`;
  return html`<section class="info-panel results-review"><div>${next}</div>${lookBack.markup && html`<div>${lookBack}</div>`}</section>`;
}

const noRewards = (): string =>
  runtimeUi("Sans chronomètre · Sans XP, coffre ou classement · Ton niveau scolaire ne change pas.");

/**
 * Praises the operation that went well, as in "6/6 réponses justes en multiplication." The figures
 * are those of that operation; without a strength, the total of the whole game is used. The forms
 * between bars are chosen by the total, one or several.
 */
function successOf({ strength, total }: LearningSessionReview): string {
  if (!strength)
    return runtimeUi("Tu as terminé {total} {total|exercice|exercices}. Reprenons une étape ensemble.", { total });
  return runtimeUi("{correct}/{total} {total|réponse juste|réponses justes} en {operation}.", {
    correct: strength.correct,
    total: strength.total,
    operation: inSentence(strength.operation),
  });
}

/**
 * These are operation ids, not labels. Their labels keep their capitals within a sentence.
 */
const PROPER_NAMES = ["pythagore", "thales", "logexp"];

/**
 * Mixed calculation is handled before the label is looked up, since it gets a word of its own.
 * Lower case follows the language of the interface, because the rules for letters differ between
 * languages.
 */
function inSentence(operation: string): string {
  if (operation === "melange") return runtimeUi("calcul");
  const label = getOperationLabel(operation);
  return PROPER_NAMES.includes(operation) ? label : label.toLocaleLowerCase(getUiLocale());
}

/**
 * The weakness decides which operation is practised, and the strength steps in when there is none.
 * At least one of them must exist whenever there is a recommendation, or reading the operation
 * would fail. It is read while drawing, so the button keeps it whatever the state becomes.
 */
function renderNextStep(practice: Practice, { strength, target }: LearningSessionReview): Markup {
  const [title, description] = nextStep(practice);
  const operation = (target ?? strength)!.operation;
  return html`<p class="panel-kicker">${runtimeUi("Ton prochain pas")}</p>
<h2>${title}</h2><p class="panel-desc">${description}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => lancerEntrainementAdapte(practice, operation))}>${runtimeUi("Commencer les 5 exercices")}</button>
<small>${noRewards()}</small>`;
}

function nextStep(practice: Practice): [title: string, description: string] {
  if (practice === "consolidate")
    return [
      runtimeUi("Consolider à ton rythme"),
      runtimeUi("Une courte série sans chronomètre pour reprendre les bases de ton niveau."),
    ];
  if (practice === "challenge")
    return [
      runtimeUi("Prêt pour un petit défi ?"),
      runtimeUi(
        "Tu as bien réussi cette série. Essaie cinq exercices un peu plus exigeants, dans le même niveau scolaire.",
      ),
    ];
  // Any practice other than the two above ends here, so a new kind would get these words until it
  // has a case of its own.
  return [
    runtimeUi("Continuer à ton rythme"),
    runtimeUi("Cinq exercices du même niveau, sans chronomètre, pour continuer à pratiquer."),
  ];
}

/** Explains one error: the first for which there is a method, otherwise the first. */
function renderError({ operation, errors }: LearningReviewGroup, mayRetry: boolean): Markup {
  // Gives something falsy when there is no method for a question, which makes it usable both as
  // the test for find and as the source of the text.
  const explain = ({ question, reponseCorrecte }: (typeof errors)[number]) =>
    genererExplicationReponse(question, reponseCorrecte);
  // The group must contain at least one error. If only the second one has a method, that one is
  // shown; if none has, the first is shown with general advice in place of the steps.
  const error = errors.find(explain) ?? errors[0]!;
  // The retry button takes the group's operation, so it repeats the mistakes of that operation and
  // not just the one explained here.
  return html`<h3>${runtimeUi("Une erreur à comprendre")}</h3>
<p class="results-missed num">${withPowers(spelledOut(presentClassicText(error.question)))}</p>
<p class="num">${runtimeUi("Réponse attendue : {answer}.", { answer: formatReponse(error.reponseCorrecte) })}</p>
<p class="panel-desc num">${stepByStep(explain(error)) || runtimeUi("Reprends les données de l’énoncé et vérifie chaque étape.")}</p>
${
  mayRetry &&
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => lancerRetryErreurs(operation))}>${runtimeUi("Retravailler cette notion")}</button>`
}`;
}
