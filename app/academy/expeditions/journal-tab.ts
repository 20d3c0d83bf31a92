// The journal's tab: six chapters with goals for the player, the research projects, and the colour schemes that
// chapters unlock.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Metric } from "../../rules/academy/journey/chapter-rows.ts";
import type { ChapterStatus } from "../../rules/academy/journey/progress.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyPanel } from "../session/academy-parts.ts";
import { academyText } from "../session/academy-text.ts";
import { type AcademyView, addAcademyTab } from "../session/tabs.ts";
import { amountBar, leadTo, revealCard, tabHeading } from "../workshop/tab-parts.ts";
import { ambiences } from "./ambiences.ts";
import { researchProjects } from "./research.ts";

/**
 * Builds the whole tab from the room as it is now, so nothing here has to be kept up to date
 * between two renderings. A chapter shows its place in the list, counted from 1, until it is
 * claimed; then a check takes the place of the number.
 */
const journalTab = (view: AcademyView): Markup => html`${tabHeading(view, "journal", {
  kicker: runtimeUi("Votre aventure, à votre rythme"),
  title: runtimeUi("Le carnet de votre académie"),
  advice: [
    runtimeUi(
      "Six chapitres relient les missions, la salle, les apprentis et vos créations. Vos réalisations déjà enregistrées comptent aussi. Valider un chapitre donne un titre et débloque les récompenses annoncées, sans ajouter d’XP pour un simple clic.",
    ),
  ],
})}
<ol class="journal">${AcademyRules.chapterStatus(view.room).map((chapter, i) => html`<li class="journal-chapter" data-academy-chapter="${chapter.id}" data-state="${stateOf(chapter)}"><span class="journal-number num">${chapter.claimed ? renderUiIcon("check") : i + 1}</span>${chapterEntry(view, chapter)}</li>`)}</ol>
${academyPanel(view, "research", { icon: "beaker", heading: runtimeUi("Les grands projets de votre salle"), content: researchProjects(view) })}
${academyPanel(view, "ambiences", { icon: "palette", heading: runtimeUi("Les ambiances de votre salle"), content: ambiences(view) })}`;

/** Opens the place where the player can work on this goal. */
const leadToGoal = ({ session }: AcademyView, metric: Metric): (() => void) => {
  // Returns the handler for a click and does nothing yet itself. Metrics that belong together
  // share one destination, because the player raises them in the same tab.
  switch (metric) {
    case "math":
    case "missions":
      return leadTo(session, "missions", "[data-academy-mission]");
    case "mentorCount":
    case "trained":
      return leadTo(session, "apprentices", "[data-academy-apprentice]");
    case "desks":
    case "upgrades":
      return leadTo(session, "room", "[data-academy-furniture-panel]");
    // Each metric without a case above leads to the research cards. They are in this same tab, so
    // this handler reveals a card without going through leadTo. A new metric also lands here until
    // it gets its own case.
    default:
      return () => void revealCard("[data-academy-research]");
  }
};

type State = "done" | "ready" | "current" | "later";

/**
 * The order of the tests decides, because several flags can be true together. A chapter that is
 * both claimed and ready is "done", and one that is both ready and unlocked is "ready". With none
 * of the three it is "later".
 */
const stateOf = ({ claimed, ready, unlocked }: ChapterStatus): State =>
  claimed ? "done" : ready ? "ready" : unlocked ? "current" : "later";

/**
 * Draws one chapter. Its state picks the small label, the text of the button, the button's style
 * and whether open goals are links.
 */
function chapterEntry(view: AcademyView, chapter: ChapterStatus): Markup {
  const { id, title, description, objectives, rewardLabel } = chapter;
  const state = stateOf(chapter);
  const label = {
    done: runtimeUi("Chapitre validé"),
    ready: runtimeUi("Prêt à valider"),
    current: runtimeUi("Chapitre en cours"),
    later: runtimeUi("À découvrir ensuite"),
  }[state];
  // Says what the button offers, or why there is nothing to validate yet. A validated chapter
  // repeats its label.
  const button = {
    done: label,
    ready: runtimeUi("Valider le chapitre"),
    current: runtimeUi("Objectifs à accomplir"),
    later: runtimeUi("Terminer le chapitre précédent"),
  }[state];
  // Inside the list, label is the text of a goal and hides the chapter's label of the same name. A
  // goal is a link to its place just while it is incomplete and its chapter is current; otherwise
  // it is plain text. The number is cut at the target, so a value of 7 for a target of 5 reads
  // 5/5, while amountBar receives the uncut value.
  return html`<div class="journal-open"><h3 tabindex="-1"><span><small>${label}</small><strong>${academyText(title)}</strong></span></h3><p>${academyText(description)}</p><ul class="journal-goals">${objectives.map(
    ({ metric, label, value, target, complete }) =>
      html`<li class="${complete && "is-done"}">${
        complete || state !== "current"
          ? html`<span>${complete && renderUiIcon("check")}${academyText(label)}</span>`
          : html`<button type="button" class="text-btn" ${uiActionAttrs(leadToGoal(view, metric))}>${academyText(label)}</button>`
      }<strong class="num">${Math.min(value, target)}/${target}</strong>${amountBar(value, target)}</li>`,
  )}</ul><p class="journal-reward">${renderUiIcon("star")}${academyText(rewardLabel)}</p>${academyActionButton(view, { type: "chapter", target: id }, button, state === "ready" ? "validate-btn" : "mini-action-btn", academyText(title))}</div>`;
}

// Adds the tab when this module is imported. The call has to stay below journalTab: that is a
// const, and reading it earlier would throw.
addAcademyTab("adventures", {
  icon: "book",
  // A function, so the text is looked up at each call and not once when the module loads.
  label: () => runtimeUi("Carnet"),
  fullLabel: () => runtimeUi("Aventures"),
  content: journalTab,
});
