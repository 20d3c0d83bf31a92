// After a mission: the end of its story, the progress in the world, and the next step.

import { gameRules } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import type { StoryMission } from "./missions.ts";
import { isDone, type StoryResult, summaryOf } from "./progress.ts";
import { tellIn } from "./scenes.ts";
import { storyStarsMarkup } from "./stars.ts";
import { BOSS, type StoryWorld, tale, worldAfter } from "./worlds.ts";
import "../neighbours.ts";

/**
 * `result` describes the game just played, while the progress is read from the stored data. The
 * progress has to be recorded first, or the track and the count would still show the state before
 * the game.
 */
export function renderStoryPath(world: StoryWorld, mission: StoryMission, result: StoryResult): Markup {
  const { stageId, branch } = mission;
  const { progress, done, total } = summaryOf(world, viewData());
  // Empty after a failure, and also after a stage played without a choice of way, since only the
  // boss and the chosen ways have an ending. Nothing is drawn for an empty text.
  const told = !result.success
    ? ""
    : stageId === BOSS
      ? tale(world.id, BOSS, "end")
      : branch && tale(world.id, stageId, branch, "end");
  // The boss is the last step of the track. For the icons the first match wins: a failed step
  // shows a cross even if it was completed in an earlier game, and the boss otherwise keeps its
  // crown, beaten or not.
  const steps = [...world.stages, BOSS];
  return html`<section class="info-panel story-path" style="--world:${world.color}" aria-label="${tale(world.id)}">
${told && html`${tellIn(world, progress.bossBeaten, told)}`}
<div class="section-head"><h2>${renderUiIcon(world.icon)} ${tale(world.id)} <span class="num">${done}/${total}</span></h2>
<p>${runtimeUi("Cette partie :")} ${storyStarsMarkup(result.stars)} · ${runtimeUi("Meilleur :")} ${storyStarsMarkup(result.bestStars)}</p></div>
<ol class="story-track">${steps.map((step) => {
    const here = step === stageId;
    const icon = here && !result.success ? "close" : step === BOSS ? "crown" : isDone(progress, step) ? "check" : "";
    return html`<li class="${isDone(progress, step) && "is-done"}" ${here && html`aria-current="step"`} title="${tale(world.id, step)}"><span>${icon && renderUiIcon(icon)}</span><span class="sr-only">${tale(world.id, step)}</span></li>`;
  })}</ol>
${renderNext(world, stageId, result)}</section>`;
}

function renderNext(world: StoryWorld, stageId: string, { success }: StoryResult): Markup {
  // The rules are looked up when the button is pressed, and their `replay` starts the same stage
  // with the same way.
  if (!success)
    return html`<p>${stageId === BOSS ? runtimeUi("Le boss tient bon… Retente ta chance !") : runtimeUi("Presque ! Réessaie cette étape.")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => gameRules().replay?.())}>${runtimeUi("Réessayer")}</button>`;
  if (stageId === BOSS) {
    // There is no world after the last one, and then the way leads back to the map.
    const next = worldAfter(world);
    return next
      ? onwards(runtimeUi("Monde suivant : {name}", { name: tale(next.id) }), () => page.menuHistoireMonde?.(next.id))
      : html`<p><strong>${runtimeUi("Tu as libéré les six mondes. Quelle aventure !")}</strong></p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuHistoire?.())}>${runtimeUi("Retour à la carte")}</button>`;
  }
  const { progress, next } = summaryOf(world, viewData());
  // After the last stage the index is past the end, which gives the boss. The button appears only
  // if this step is also the next one in the progress and not done yet, so replaying the last
  // stage after beating the boss offers nothing.
  const following = world.stages[world.stages.indexOf(stageId) + 1] ?? BOSS;
  // After replaying an earlier stage, the button would lead to a stage that is already complete.
  if (next !== following || isDone(progress, following)) return NOTHING;
  const name = tale(world.id, following);
  return following === BOSS
    ? onwards(runtimeUi("Place au boss : {name}", { name }), () => page.lancerHistoireBoss?.(world.id))
    : onwards(runtimeUi("Étape suivante : {name}", { name }), () => page.lancerHistoireEtape?.(world.id, following));
}

/**
 * Used above its definition, which works because `renderNext` is not called until the module has
 * loaded. `open` runs when the button is pressed, not while drawing.
 */
const onwards = (label: string, open: () => unknown): Markup =>
  html`<button type="button" class="validate-btn" ${uiActionAttrs(open)}>${renderUiIcon("play")}${renderUiLabel(label)}</button>`;
