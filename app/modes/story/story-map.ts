// The map of the story with its six worlds. Reached worlds are lit, and the next dark one shows a hint about its story.

import { getLevelLabel } from "../../core/language/labels.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, offerScreens } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { isStoryWorldUnlocked, storyBadges, summaryOf, worldsFreed } from "./progress.ts";
import { sceneOf } from "./scenes.ts";
import { storyRows } from "./story-ui-rows.ts";
import { menuHistoireMonde } from "./world-screen.ts";
import { BOSS, STORY_WORLDS, type StoryWorld, tale, worldBefore } from "./worlds.ts";

// Runs on import, so the texts are registered before a screen here asks for them.
addUiRows("story", storyRows);

function menuHistoire(): void {
  cleanupSpecialModes();
  const data = loadData();
  const [done, total] = [worldsFreed(data), STORY_WORLDS.length];
  const freed = runtimeUi("{done} {done|monde libéré|mondes libérés} sur {total}", { done, total });
  const level = getLevelLabel(dailyPracticeLevel(data));
  // The first open world whose boss still stands. `find` takes the earliest one, even if progress
  // has opened a later world too. Once all worlds are free it is undefined: no world is marked as
  // next, and the fox is on no picture.
  const current = STORY_WORLDS.find(
    (world) => isStoryWorldUnlocked(world, data) && !summaryOf(world, data).progress.bossBeaten,
  );
  renderScreen({
    title: runtimeUi("Mode Histoire"),
    subtitle: `${freed} · ${runtimeUi("Parcours adapté : {level}", { level })}`,
    heroBadge: runtimeUi("Aventure"),
    navSection: "home",
    backAction: () => menuPrincipal(),
    content: html`<p class="story-told">${tale(done === total ? "ending" : "opening")}</p>
<ol class="story-map">${STORY_WORLDS.map((world) => renderWorld(world, data, world === current))}</ol>`,
  });
  // Scrolls to the current world, which may be far down.
  if (done) document.querySelector(".story-map .is-next")?.scrollIntoView({ block: "nearest", behavior: "instant" });
}

/**
 * A locked world gets a dark entry without a button, an open one its progress and a way in.
 * `isNext` also puts the fox into the picture and makes the button the main one.
 */
function renderWorld(world: StoryWorld, data: SavedData, isNext: boolean): Markup {
  const { id, color, icon } = world;
  const { progress, done, total, stars, mostStars } = summaryOf(world, data);
  const name = tale(id);
  if (!isStoryWorldUnlocked(world, data)) {
    // A hint is told if the world before is open, so just one step ahead: while only the first
    // world is open, the second has a hint and the third has none. The `!` relies on the first
    // world never being locked, as it has no world before it.
    const isHeard = isStoryWorldUnlocked(worldBefore(world)!, data);
    return html`<li class="story-band is-dark" style="--world:${color}">${sceneOf(id, false)}<div class="story-copy">
<h2>${renderUiIcon("lock")} ${name}</h2>${isHeard && html`<p class="story-told">${tale(id, "far")}</p>`}
<p class="story-goal">${runtimeUi("Bats le boss du monde précédent pour entrer.")}</p></div></li>`;
  }
  const isFreed = progress.bossBeaten;
  // A freed world is tested first, because its finished stages would otherwise make it read as one
  // to continue.
  const label = isFreed ? runtimeUi("Y retourner") : done ? runtimeUi("Continuer l’aventure") : runtimeUi("En route !");
  // Several worlds can have the same words on their button, so its `aria-label` adds the name of
  // the world. The bar is rounded to whole percent: 7 of 9 steps give 78%.
  return html`<li class="story-band ${isNext && "is-next"}" style="--world:${color}">${sceneOf(id, isFreed, isNext)}<div class="story-copy">
<h2>${renderUiIcon(icon)} ${name}${isFreed && renderUiIcon("check-circle", { label: runtimeUi("Monde libéré") })}</h2>
${!isFreed && html`<p class="story-told">${tale(id, "tale")}</p>`}
<p class="story-goal num">${runtimeUi("{done}/{total} étapes", { done, total })} · ${renderUiIcon("crown")} ${tale(id, BOSS)} · ${runtimeUi("{earned}/{total} étoiles", { earned: stars, total: mostStars })}</p>
<div class="bar" aria-hidden="true"><span style="inline-size:${Math.round((100 * done) / total)}%"></span></div>
<button type="button" class="${isNext ? "validate-btn" : "mini-action-btn"}" aria-label="${label} ${name}" ${uiActionAttrs(() => menuHistoireMonde(id))}>${label}</button></div></li>`;
}

// Other code reaches these through `page`, as the results of a mission do with
// `page.menuHistoire`, and needs no import of this module, but the module must have been loaded
// once.
offer({ storyBadges });
offerScreens({ menuHistoire });
