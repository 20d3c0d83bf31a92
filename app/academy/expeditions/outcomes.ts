// Results of an action with an apprentice, a research, an order, a guardian or a chapter: its effect, the progress made
// and the next step.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { ActionType } from "../../rules/academy/action.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { mentorOutcome } from "../apprentices/apprentices-tab.ts";
import { academyText } from "../session/academy-text.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { researchOutcome } from "./research.ts";

/**
 * Each story gets the room and the target of the action. A story that needs just the room, like
 * those for a guardian or a chapter, leaves the target out.
 */
type Tell = (room: AcademyView["room"], target: string) => Fragment;

/**
 * Gives these stories one shape: what was done, a count with a check, and what comes next. The
 * last part is a Fragment, because the chapter's story puts markup there and the others plain
 * text.
 */
const told = (done: string, counted: string, next: Fragment): Markup =>
  html`<p>${done}</p><p class="chip num">${renderUiIcon("check")}${counted}</p><p class="academy-note">${next}</p>`;

/**
 * The count is for this order's id alone, not for all orders together. The id has to exist in the
 * catalogue, since its title is read without a test.
 */
const order: Tell = ({ journey }, id) =>
  told(
    runtimeUi("La commande « {v0} » est livrée. Ses matériaux et sa récompense sont enregistrés ensemble.", {
      v0: academyText(AcademyRules.order(id)!.title),
    }),
    runtimeUi("{n} {n|commande réalisée|commandes réalisées} pour ce visiteur", { n: journey.orders[id]! }),
    runtimeUi("Les autres commandes restent disponibles sans échéance."),
  );

const boss: Tell = ({ journey }) =>
  told(
    runtimeUi("Votre équipe a franchi les trois énigmes"),
    runtimeUi("{n} {n|expédition terminée|expéditions terminées}", { n: journey.expeditionsCompleted }),
    sentences(
      runtimeUi("Les ressources sont enregistrées et vos apprentis sont de retour dans la salle."),
      runtimeUi("Vous pourrez préparer un autre voyage quand vous le souhaiterez."),
    ),
  );

/**
 * The numerator counts the chapters stored in the journal, and the denominator is the length of
 * the full list.
 */
function chapter(room: AcademyView["room"]): Fragment {
  const chapters = AcademyRules.chapterStatus(room);
  // The first unclaimed chapter in list order, whether or not it is ready. When there is none, the
  // note says that the journal is complete.
  const next = chapters.find(({ claimed }) => !claimed);
  return told(
    runtimeUi("Le carnet conserve cette réussite. Les titres et les habillages ne rapportent pas d’XP supplémentaire."),
    runtimeUi("{v0}/{v1} chapitres validés", { v0: room.journey.chapters.length, v1: chapters.length }),
    next
      ? html`<strong>${runtimeUi("Prochain chapitre : {v0}", { v0: academyText(next.title) })}</strong> ${academyText(next.description)}`
      : runtimeUi("Votre carnet est complet. Votre académie, elle, continue de vivre."),
  );
}

/**
 * Partial, because not every type of action has a story here. A new story needs just an entry in
 * this table.
 */
const stories: Readonly<Partial<Record<ActionType, Tell>>> = {
  mentor: mentorOutcome,
  research: researchOutcome,
  order,
  boss,
  chapter,
};

fillPlace("resultStory", ({ room }, { action: { type, target } }) => {
  // For a type without a story the optional call gives undefined, and the next line passes that on
  // instead of drawing an empty section.
  const content = stories[type]?.(room, target);
  return content && html`<section class="academy-outcome">${content}</section>`;
});
