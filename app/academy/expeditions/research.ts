// Four research projects of nine series each. Every third series opens an exhibition.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Research } from "../../rules/academy/journey/journey-rows.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton } from "../session/academy-parts.ts";
import { ART, academyArt } from "../session/academy-pictures.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { folded, stepList } from "../workshop/tab-parts.ts";

/**
 * The texts below have the totals 9 and 3 written out, so a change of either constant has to
 * change them as well.
 */
const SERIES = 9;
const PER_STAGE = 3;

export const researchProjects = (view: AcademyView): Markup =>
  html`<p class="panel-desc">${runtimeUi("Chaque projet avance en neuf petites séries de trois exercices. Aux séries 3, 6 et 9, votre création évolue dans la salle et vous gagnez trois cristaux supplémentaires. Vous pouvez passer d’un projet à l’autre en conservant chaque avancée.")}</p>
<div class="academy-cards">${AcademyRules.RESEARCH.map((project, i) => projectCard(view, project, i))}</div>`;

/**
 * Draws one project from its number of finished series. The index i picks its picture, counted
 * from ART.specialties, so the order of the catalogue and that of the pictures have to agree.
 */
function projectCard(view: AcademyView, { id, title }: Research, i: number): Markup {
  const done = view.room.journey.research[id]!;
  const isComplete = done === SERIES;
  const action = { type: "research", target: id } as const;
  // Asks the rules why a series cannot start now. The reason is left out for a complete project,
  // whose button already says that it is finished.
  const { error } = AcademyRules.canAction(view.room, action);
  // Completion is tested first, because 9 is also a number above zero and would otherwise offer to
  // continue.
  const label = isComplete
    ? runtimeUi("Exposition achevée")
    : done
      ? runtimeUi("Poursuivre le projet")
      : runtimeUi("Lancer ce projet");
  return html`<article class="academy-card research ${isComplete && "is-complete"}" data-academy-research="${id}">${academyArt(ART.specialties + i)}
<h3 tabindex="-1">${academyText(title)}</h3><p>${runtimeUi("{v0}/9 séries terminées", { v0: done })}</p>
<div class="tally" style="--of:${SERIES}" aria-hidden="true"><span style="inline-size:${(100 * done) / SERIES}%"></span></div>
${academyActionButton(view, action, label, "mini-action-btn", academyText(title))}${error && !isComplete && html`<p class="academy-note">${academyError(error)}</p>`}
${folded(view, `research-${id}`, runtimeUi("Voir les détails"), researchProgress(view.room, id), { about: academyText(title) })}</article>`;
}

/** The results of a series of this research. */
export function researchOutcome({ journey }: AcademyView["room"], id: string): Markup {
  // The id has to be in the catalogue and in the room's journal; neither is tested here.
  const { title, stages } = AcademyRules.research(id)!;
  const done = journey.research[id]!;
  const shown = Math.floor(done / PER_STAGE);
  // Series until the next stage, from 1 to 3. After 4 series shown is 1 and left is 2. After 6 the
  // remainder is 0, so left is back at 3, which here means that a stage has just been reached.
  const left = PER_STAGE - (done % PER_STAGE);
  // The last series is tested first, because 9 also gives a left of 3 and would be announced as an
  // ordinary stage. After 6 series the new stage is stages[1], the second one. This needs at least
  // one finished series: 0 also gives a left of 3, but has no stage to name.
  const news =
    done === SERIES
      ? runtimeUi("L’exposition est achevée et reste dans votre salle.")
      : left === PER_STAGE
        ? runtimeUi("Nouvelle évolution : {v0}. Retrouvez-la dans votre salle.", {
            v0: academyText(stages[shown - 1]!),
          })
        : runtimeUi("La prochaine évolution sera acquise dans {v0} {v0|série|séries}.", { v0: left });
  return html`<h3>${academyText(title)}</h3><p>${runtimeUi("{v0}/9 séries · {v1}/3 évolutions de votre création.", { v0: done, v1: shown })}</p>
<div class="tally" style="--of:${SERIES}" role="progressbar" aria-label="${runtimeUi("Séries du projet terminées")}" aria-valuemax="${SERIES}" aria-valuenow="${done}"><span style="inline-size:${(100 * done) / SERIES}%"></span></div>
<p class="academy-note">${news}</p>`;
}

/** The description of the project, its open exhibitions and the next ones. */
function researchProgress({ journey }: AcademyView["room"], id: string): Markup {
  const { title, description, stages } = AcademyRules.research(id)!;
  const done = journey.research[id]!;
  // The step list gets the number of stages reached and, for each stage, the series that opens it:
  // 3, 6 and 9 for stages 0, 1 and 2.
  return html`<p>${academyText(description)}</p>${stepList(academyText(title), stages.map(academyText), Math.floor(done / PER_STAGE), (stage) => PER_STAGE * (stage + 1))}<p class="academy-note">${outlook(done)}</p>`;
}

/**
 * Announces what the next series brings, so it looks forward where researchOutcome looks back.
 * With 0 or 3 series done, the next stage is 3 series away.
 */
function outlook(done: number): string {
  if (done === SERIES) return runtimeUi("Votre exposition est achevée et reste dans la salle.");
  const left = PER_STAGE - (done % PER_STAGE);
  // With 5 series done, left is 1: the sixth one completes a stage, so its text adds the crystals
  // and the new stage to the usual gain.
  return left === 1
    ? runtimeUi("Prochaine série : +4 savoirs et +1 bois, +3 cristaux et une évolution de votre création.")
    : runtimeUi("Prochaine série : +4 savoirs et +1 bois. Évolution dans {v0} séries.", { v0: left });
}
