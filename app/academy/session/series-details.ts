// Optional details below an exercise: its purpose, and the rule that resources are paid only at the end.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { pupilArt, visitorArt } from "./academy-pictures.ts";
import { academyText, mentorStage } from "./academy-text.ts";
import { mayObserve } from "./observation.ts";

export const seriesDetails = (room: AcademyRoom, run: AcademyRun): Markup =>
  html`<details class="academy-about may-follow"><summary>${renderUiIcon("info")}${runtimeUi("Voir les détails")}</summary>${contextOf(room, run)}
<p>${runtimeUi("Les matériaux sont débités uniquement à la validation finale enregistrée.")}</p>${
    mayObserve(run, room) &&
    html`<p>${runtimeUi("L’observation détaille la résolution. L’exercice est alors accompagné, même si vous trouvez ensuite la bonne réponse.")}</p>`
  }</details>`;

/**
 * Gives the part of the details that depends on the action. Types without a case add nothing. The
 * lookups marked `!` need a target that exists in the matching list of rules.
 */
function contextOf(room: AcademyRoom, { action: { type, target } }: AcademyRun): Fragment {
  switch (type) {
    case "mentor": {
      const { name, dream } = AcademyRules.apprentice(target)!;
      // An apprentice without an entry counts as 0 completed stages. The cap at 2 keeps the last
      // stage in view once more have been completed.
      const step = mentorStage(room, target, Math.min(room.journey.mentors[target] ?? 0, 2));
      return html`<div>${pupilArt(target)}<p><strong>${name} · ${step}</strong> ${academyText(dream)}</p></div>
<p>${runtimeUi("Ces trois exercices valident une étape. Vous pouvez corriger une erreur sans perdre l’accompagnement.")}</p>`;
    }
    case "order": {
      const { id, visitorName, description } = AcademyRules.order(target)!;
      return html`<div>${visitorArt(id)}<p><strong>${academyText(visitorName)}</strong> ${academyText(description)}</p></div>`;
    }
    case "research": {
      const done = room.journey.research[target] ?? 0;
      // The exhibition evolves with every third series. With 4 done, 4 % 3 is 1 and 2 series are
      // left, including this one; with 5 done, 1 is left and the text announces the evolution.
      const left = 3 - (done % 3);
      const next =
        left === 1
          ? runtimeUi("Cette série fait évoluer l’exposition et apporte trois cristaux supplémentaires.")
          : runtimeUi("La prochaine évolution se prépare en {v0} séries.", { v0: left });
      // Three series belong to one stage: 4 done gives index 1, and the label counts the current
      // series as 5/9. The cap at 2 keeps the index within three stages when done reaches 9.
      return html`<p><strong>${academyText(AcademyRules.research(target)!.stages[Math.min(Math.floor(done / 3), 2)]!)}</strong></p>
<p>${runtimeUi("Série {v0}/9 de votre création.", { v0: done + 1 })} ${next}</p>`;
    }
    default:
      return;
  }
}
