// The card above the room that recommends one next step and leads to it.

import { labelled } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { revealFurniture } from "../room/reveal-furniture.ts";
import { type NextStep, pendingStep, schoolStep } from "../school/counter/school-step.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import { firstOrderStep } from "../session/first-order.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { leadTo } from "../workshop/tab-parts.ts";

/**
 * Tries the steps in order of urgency: a visitor's finished order, a chapter ready to claim, the
 * next furniture goal, then the journal. The first match wins, and the last fallback makes sure
 * that there is a step to return.
 */
function ownStep({ session, room }: AcademyView): NextStep {
  const toCounter = leadTo(session, "workshop", "[data-academy-workshop-contract]");
  // Without a current contract the optional chain gives undefined, and the search moves on to the
  // chapters.
  if (AcademyRules.workshopStatus(room).currentContract?.ready)
    return {
      title: runtimeUi("Un visiteur attend votre création"),
      description: runtimeUi("La commande personnelle est prête dans votre atelier."),
      label: runtimeUi("Retrouver le visiteur"),
      open: toCounter,
    };
  const chapter = AcademyRules.chapterStatus(room).find(({ ready }) => ready);
  if (chapter)
    return {
      title: runtimeUi("Le carnet de votre académie"),
      description: runtimeUi("Le chapitre « {v0} » est prêt à être validé dans votre carnet.", {
        v0: academyText(chapter.title),
      }),
      label: runtimeUi("Valider le chapitre"),
      open: leadTo(session, "adventures", `[data-academy-chapter="${chapter.id}"]`),
    };
  // A goal without an action is treated as complete furniture. `journalStep` then looks for an
  // open objective, and if it finds none the card leads back to the workshop.
  const { action } = AcademyRules.goal(room);
  if (!action)
    return (
      journalStep(session, room) ?? {
        title: runtimeUi("Votre carnet est complet"),
        description: runtimeUi(
          "Tous les chapitres sont validés. Visiteurs et guilde comptent toujours sur vos créations.",
        ),
        label: runtimeUi("Retrouver mon atelier"),
        open: toCounter,
      }
    );
  const title = runtimeUi("La prochaine étape de votre classe");
  // Takes the first piece in UPGRADES order that is below its maximum. The `!` depends on the
  // check above: while the goal has an action, some piece must still be open to improvement.
  const { id, name } = AcademyRules.UPGRADES.find((piece) => room.upgrades[piece.id] < piece.maxLevel)!;
  const v0 = academyText(name);
  // A mission is suggested to gather resources for that piece. Otherwise the card offers the
  // upgrade itself and names the level after the current one: desks at 2 are announced as level 3.
  return action.type === "mission"
    ? {
        title,
        description: runtimeUi("Réalisez une mission pour réunir les ressources : {v0}.", { v0 }),
        label: runtimeUi("Choisir une mission"),
        open: leadTo(session, "missions", `[data-academy-mission="${action.target}"]`),
      }
    : {
        title,
        description: runtimeUi("{v0} : vous pouvez passer au niveau {v1}.", { v0, v1: room.upgrades[id] + 1 }),
        label: runtimeUi("Voir l’amélioration"),
        // Wrapped in a function so that the furniture is revealed on the press and not while the
        // card is drawn. `leadTo` needs no wrapper, since its result is itself used as the opener.
        open: () => revealFurniture(session, id),
      };
}

/** For a room whose furniture is complete: the first open goal of the current chapter. */
function journalStep(session: AcademySession, room: AcademyRoom): NextStep | undefined {
  // The first unclaimed chapter is the current one. With all chapters claimed, or no open
  // objective in this one, the result is undefined and `ownStep` uses its closing message.
  const chapter = AcademyRules.chapterStatus(room).find(({ claimed }) => !claimed);
  const goal = chapter?.objectives.find(({ complete }) => !complete);
  return (
    goal && {
      title: academyText(chapter!.title),
      description: `${labelled(academyText(goal.label), uiNumber(goal.value))}/${uiNumber(goal.target)}`,
      label: runtimeUi("Voir le chapitre"),
      open: leadTo(session, "adventures", `[data-academy-chapter="${chapter!.id}"]`),
    }
  );
}

// Hidden while a series is open. Until the first visitor's order is complete, that visitor's card shows the next step instead.
fillPlace("aboveRoom", (view) => {
  // Read before the visibility test because a pending step overrides the first visitor's card. An
  // open series still hides this card, whatever is pending.
  const pending = pendingStep(view);
  if (view.session.run || (firstOrderStep(view.room) && !pending)) return;
  // The order sets the priority: pending step, school step, then the room's own step. `ownStep`
  // returns a step in every branch, so the destructuring has something to read.
  const { title, description, label, open }: NextStep = pending || schoolStep(view) || ownStep(view);
  return html`<section class="next-step">${renderUiIcon("compass")}<div><p class="panel-kicker">${runtimeUi("Votre prochain pas")}</p><h2>${title}</h2><p>${unbroken(description)}</p></div>
<button type="button" class="validate-btn" ${uiActionAttrs(open)}>${label}</button></section>`;
});
