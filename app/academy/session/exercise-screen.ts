/*
 * Builds the screen of an open series: heading with steps, context, the current exercise and the
 * details below. `academySeriesMarkup` takes the run from the session and hands `answerRow` to the
 * shared `keptExercise` as a callback. Nothing is changed while the markup is built; buttons and
 * the answer field lead to `validate` or `observe`, which receive the open session when the player
 * acts.
 */
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { helpButton, hintButton, keptExercise } from "../../modes/session/kept-exercises/exercise-screen.ts";
import { validate } from "../../modes/session/kept-exercises/solving.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { currentExercise } from "../../rules/exercise-steps.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { academyText } from "./academy-text.ts";
import { academyEntry, exerciseHeading } from "./exercise-parts.ts";
import { mayObserve, observe } from "./observation.ts";
import { seriesDetails } from "./series-details.ts";
import { type AcademyView, placed } from "./tabs.ts";

/**
 * The target is looked up in the list that belongs to the action type. A target that is not found
 * gets a general title instead of an error, and a type without a case of its own is treated as a
 * mission.
 */
function academyQuestionTitle({ type, target }: AcademyRun["action"]): string {
  // The fallback passes through `academyText` just like a found name.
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

/**
 * Needs an open run: without one, reading its fields would throw.
 */
export function academySeriesMarkup(view: AcademyView): Markup {
  const run = view.session.run!;
  const { action, index, questions, level } = run;
  // `index` starts at 0 and equals the number of completed steps. At index 1 of 3, the first step
  // is ticked and the second is marked as current.
  const heading = {
    kicker: runtimeUi("{v0} · Sans chronomètre", { v0: getLevelLabel(level) }),
    title: academyQuestionTitle(action),
    index,
    count: questions.length,
    label: runtimeUi("Exercices validés"),
  };
  // Only the label of the last button depends on the action: crafting has its own, while the
  // others share the one for missions.
  return html`${exerciseHeading(heading)}
<div class="academy-context">${placed("series", view, run)}</div>
${keptExercise(view, {
  entry: () => answerRow(view, run),
  end: action.type === "craft" ? runtimeUi("Terminer la fabrication") : runtimeUi("Terminer la mission"),
  leave: runtimeUi("Enregistrer et revenir à ma salle"),
})}
${seriesDetails(view.room, run)}`;
}

/**
 * The presented exercise decides the form: without choices there is just the answer field. With
 * seals, the field stays beside the tiles, and touching seal 2 sends "2" to `validate`, the same
 * check that a typed number goes through.
 */
function answerRow(view: AcademyView, run: AcademyRun): Markup {
  const { choices } = presentAcademy(currentExercise(run));
  const hasSeals = choices.length > 0;
  return html`${
    hasSeals &&
    html`<div class="academy-seals exercise-choices" role="group" aria-label="${runtimeUi("Choisir le sceau qui atteint la cible")}">${choices.map(
      ({ value, label }) =>
        html`<button type="button" class="tile" ${view.does((open) => validate(open, String(value)))}><small>${runtimeUi("Sceau {v0}", { v0: value })}</small><strong class="num">${label}</strong></button>`,
    )}</div>`
  }
${academyEntry(view, { check: validate, hasSeals })}
<div class="exercise-help">${hintButton(view)}${mayObserve(run, view.room) && observationButton(view, run)}</div>`;
}

/**
 * A run without `roleHintUsed` counts as not yet observed.
 */
function observationButton(view: AcademyView, { roleHintUsed = false }: AcademyRun): Markup {
  const label = roleHintUsed
    ? runtimeUi("Observation de l’astronome · Utilisée")
    : runtimeUi("Observation de l’astronome · 1 par combat");
  // The flag that chose the label is also passed on, so that the button's state and its text
  // agree.
  return helpButton(view, observe, roleHintUsed, html`${renderUiIcon("star")} ${label}`);
}
