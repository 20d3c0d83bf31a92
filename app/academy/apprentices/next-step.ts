// Under the room: one useful thing to do next, and the way to it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { TabId } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import { firstOrderStep } from "../session/first-order.ts";
import { equipmentLevel } from "../session/room-change.ts";
import { fillPlace } from "../session/tabs.ts";
import { leadTo } from "../workshop/tab-parts.ts";

interface NextStep {
  title: string;
  description: string;
  label: string;
  tab: TabId;
  /** What is pressed there. */
  target: string;
}

function nextStep(room: AcademyRoom): NextStep {
  const counter = "[data-academy-workshop-contract]";
  if (AcademyRules.workshopStatus(room).currentContract?.ready)
    return {
      title: runtimeUi("Un visiteur attend votre création"),
      description: runtimeUi("La commande personnelle est prête dans votre atelier."),
      label: runtimeUi("Retrouver le visiteur"),
      tab: "workshop",
      target: counter,
    };
  const { action } = AcademyRules.goal(room);
  if (!action)
    return {
      title: runtimeUi("Faire vivre votre école"),
      description: runtimeUi(
        "Retrouvez les commandes, les postes et vos découvertes pour choisir votre prochaine activité.",
      ),
      label: runtimeUi("Retrouver mon atelier"),
      tab: "workshop",
      target: counter,
    };
  const title = runtimeUi("La prochaine étape de votre classe");
  const target = `[data-academy-action="${action.type}"][data-academy-target="${action.target}"]`;
  const piece = AcademyRules.UPGRADES.find(({ id, maxLevel }) => room.upgrades[id] < maxLevel)!;
  const v0 = academyText(piece.name);
  return action.type === "mission"
    ? {
        title,
        description: runtimeUi("Réalisez une mission pour réunir les ressources : {v0}.", { v0 }),
        label: runtimeUi("Choisir une mission"),
        tab: "missions",
        target,
      }
    : {
        title,
        description: runtimeUi("{v0} : vous pouvez passer au niveau {v1}.", {
          v0,
          v1: equipmentLevel(room, piece.id) + 1,
        }),
        label: runtimeUi("Voir l’amélioration"),
        tab: "room",
        target,
      };
}

// The first visitor says what to do until she has what she came for; a series that waits comes before everything.
fillPlace("underRoom", ({ session, room }) => {
  if (session.run || firstOrderStep(room)) return;
  const { title, description, label, tab, target } = nextStep(room);
  return html`<section class="next-step">${renderUiIcon("compass")}<div><p class="panel-kicker">${runtimeUi("Votre prochain pas")}</p><h3>${title}</h3><p>${description}</p></div>
<button type="button" class="validate-btn" ${uiActionAttrs(leadTo(session, tab, target))}>${label}</button></section>`;
});
