import { labelled } from "../../core/language/joined-texts.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import {
  exercisePrompt,
  exerciseSaid,
  exerciseSolved,
  nextButton,
  typedAnswer,
} from "../../modes/session/exercise-parts.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { currentExercise, isFinished, isSolving } from "../../rules/exercise-steps.ts";
import { type AcademyExerciseView, presentAcademy } from "../../texts/exercises/present-academy.ts";
import { academyText } from "./academy-text.ts";
import { academyComplete } from "./complete.ts";
import { academyEntry, exerciseHeading } from "./exercise-parts.ts";
import {
  academyAstronomerObservation,
  academyHint,
  academyNext,
  academyPause,
  academyValidate,
  hintsLeft,
  mayObserve,
} from "./series.ts";
import { seriesDetails } from "./series-details.ts";
import { type AcademyStep, type AcademyView, placed } from "./tabs.ts";

function academyQuestionTitle({ type, target }: AcademyRun["action"]): string {
  const named = (found: { name: string } | undefined, otherwise: string) => academyText(found?.name ?? otherwise);
  switch (type) {
    case "craft":
      return runtimeUi("Fabriquer · {v0}", { v0: named(AcademyRules.theoryRecipe(target), "Votre théorie") });
    case "mentor":
      return runtimeUi("Accompagner · {v0}", { v0: named(AcademyRules.apprentice(target), "Votre apprenti") });
    case "research":
      return academyText(AcademyRules.research(target)?.title ?? "Votre projet personnel");
    case "order":
      return academyText(AcademyRules.order(target)?.title ?? "La commande de votre visiteur");
    case "boss":
      return runtimeUi("Défi : {v0}", { v0: named(AcademyRules.boss(target), "votre gardien") });
    case "upgrade":
      return runtimeUi("Améliorer · {v0}", { v0: named(AcademyRules.upgrade(target), "") });
    default:
      return named(AcademyRules.mission(target), "Votre mission");
  }
}

export function academySeriesMarkup(view: AcademyView): Markup {
  const { session, act, does } = view;
  const run = session.run!;
  const { action, index, questions, level } = run;
  const solved = !isSolving(run);
  const shown = presentAcademy(currentExercise(run));
  const end = action.type === "craft" ? runtimeUi("Terminer la fabrication") : runtimeUi("Terminer la mission");
  const heading = {
    kicker: runtimeUi("{v0} · Sans chronomètre", { v0: getLevelLabel(level) }),
    title: academyQuestionTitle(action),
    index,
    count: questions.length,
    label: runtimeUi("Exercices validés"),
  };
  return html`${exerciseHeading(heading)}
<div class="academy-context">${placed("series", view, run)}</div>
${exercisePrompt(shown.prompt)}
${solved ? exerciseSolved(shown.explanation) : answerRow(view, run, shown)}
${exerciseSaid(session)}
<div class="network-actions exercise-ways">${
    solved &&
    (isFinished(run)
      ? nextButton(end, act(academyComplete))
      : nextButton(runtimeUi("Exercice suivant"), act(academyNext)))
  }<button type="button" class="text-btn" ${does(academyPause)}>${runtimeUi("Enregistrer et revenir à ma salle")}</button></div>
${seriesDetails(view.room, run)}`;
}

function answerRow(view: AcademyView, run: AcademyRun, shown: AcademyExerciseView): Markup {
  const { room, stats, does } = view;
  const { choices } = shown;
  const hasSeals = choices.length > 0;
  const left = hintsLeft(run, room);
  const keepTyped =
    (step: AcademyStep): AcademyStep =>
    (open) => {
      open.typed = typedAnswer();
      return step(open);
    };
  return html`${
    hasSeals &&
    html`<div class="academy-seals" role="group" aria-label="${runtimeUi("Choisir le sceau qui atteint la cible")}">${choices.map(
      ({ value, label }) =>
        html`<button type="button" class="tile" data-task="${labelled(runtimeUi("Sceau {v0}", { v0: value }), label)}" ${does((open) => academyValidate(open, String(value)))}><small>${runtimeUi("Sceau {v0}", { v0: value })}</small><strong class="num">${label}</strong></button>`,
    )}</div>`
  }
${academyEntry(view, { check: academyValidate, hasSeals })}
<div class="exercise-help">${
    stats.hints > 0 &&
    html`<button type="button" class="mini-action-btn" ${(!left || run.questionHintUsed) && "disabled"} ${does(keepTyped(academyHint))}>${renderUiIcon("hint")} ${runtimeUi("Un coup de pouce ({v0} {v0|restant|restants})", { v0: left })}</button>`
  }${
    mayObserve(run, room) &&
    html`<button type="button" class="mini-action-btn" ${run.roleHintUsed && "disabled"} ${does(keepTyped(academyAstronomerObservation))}>${renderUiIcon("star")} ${run.roleHintUsed ? runtimeUi("Observation de l’astronome · Utilisée") : runtimeUi("Observation de l’astronome · 1 par combat")}</button>`
  }</div>`;
}
