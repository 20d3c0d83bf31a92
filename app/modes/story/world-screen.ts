// The screen of one world: its story, its stages and its guardian. Two stages offer a choice of ways.

import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens, page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { BRANCHES, type Branch, getStoryMission, storyStageHasBranches } from "./missions.ts";
import {
  getStoryStars,
  isDone,
  isStageOpen,
  isStoryWorldUnlocked,
  MOST_STARS,
  progressIn,
  summaryOf,
} from "./progress.ts";
import { tellIn } from "./scenes.ts";
import { storyStarsMarkup } from "./stars.ts";
import { branchName, missionName, startStoryMission } from "./story-game.ts";
import { BOSS, type StoryWorld, tale, worldOf } from "./worlds.ts";
import "../neighbours.ts";

/**
 * Opens the world with this id. The clean-up comes first, so special modes are also ended when the
 * check below turns the call away.
 */
export function menuHistoireMonde(worldId: string): void {
  cleanupSpecialModes();
  const data = loadData();
  const world = worldOf(worldId);
  // An unknown id and a locked world end in the same way, with the list of worlds instead of this
  // one. The rest of the function can therefore rely on a world that is open.
  if (!world || !isStoryWorldUnlocked(world, data)) return void page.menuHistoire?.();
  // The same reading of the saved data serves the header and the whole trail, so the count of
  // finished stages, the marked next stage and the locks agree with one another.
  const { progress, done, total, next } = summaryOf(world, data);
  renderScreen({
    title: html`${renderUiIcon(world.icon)} ${tale(world.id)}`,
    subtitle: runtimeUi("{level} · {done}/{total} étapes · Votre meilleur résultat est conservé.", {
      level: getLevelLabel(dailyPracticeLevel(data)),
      done,
      total,
    }),
    heroBadge: runtimeUi("Monde"),
    navSection: "home",
    // The screen is looked up when the button is pressed, not when this one is drawn. If it has
    // not been offered by then, the press does nothing.
    backAction: () => page.menuHistoire?.(),
    content: html`<div class="story-world" style="--world:${world.color}">${tellIn(world, progress.bossBeaten, progress.bossBeaten ? tale(world.id, BOSS, "end") : tale(world.id, "tale"))}
<section class="info-panel"><h2>${runtimeUi("Une aventure à votre niveau.")}</h2><p class="panel-desc">${runtimeUi(
      "Les missions demandent 6 à 10 réponses. Les nombres cachés et les boss changent les règles. Réussissez une étape pour ouvrir la suivante, puis rejouez pour gagner jusqu’à trois étoiles.",
    )}</p></section>
<ol class="story-trail">${[...world.stages, BOSS].map((stageId) => renderStage(world, stageId, data, stageId === next))}</ol></div>`,
  });
  // A player who has not finished a stage yet stays at the top, where the story of the world is.
  // With "nearest" the window does not move when the next stage is already in view.
  if (done) document.querySelector(".story-trail .is-next")?.scrollIntoView({ block: "nearest", behavior: "instant" });
}

/**
 * Builds one entry of the trail. The boss passes through here like a stage, because its id works
 * with the same progress functions. A closed entry stays visible but disabled, and shows how to
 * open it instead of its story, goal and stars.
 */
function renderStage(world: StoryWorld, stageId: string, data: SavedData, isNext: boolean): Markup {
  const progress = progressIn(world, data);
  const [done, open] = [isDone(progress, stageId), isStageOpen(world, progress, stageId)];
  const isBoss = stageId === BOSS;
  const stars = getStoryStars(progress, stageId);
  // The boss needs its own start, because it is not in `world.stages` and lancerHistoireEtape
  // refuses ids that are missing there.
  const launch = () => (isBoss ? lancerHistoireBoss(world.id) : lancerHistoireEtape(world.id, stageId));
  // The order of the tests decides: a lock wins over everything, and a beaten boss gets the check
  // mark. The crown is left for a boss that is open but not yet beaten.
  const icon = !open ? "lock" : done ? "check" : isBoss ? "crown" : "play";
  return html`<li class="${done && "is-done"} ${isNext && "is-next"} ${isBoss && "is-boss"}">
<button type="button" class="card" ${!open && "disabled"} ${uiActionAttrs(launch)}><span class="story-stop">${renderUiIcon(icon)}</span>
<span class="card-title">${renderUiLabel(tale(world.id, stageId))}</span>
<span class="story-told">${open ? tale(world.id, stageId, "tale") : lockedText(isBoss)}</span>
${open && html`<span class="story-goal">${goalOf(world, stageId, data)}</span>`}
${open && storyStarsMarkup(stars)}
${done && stars < MOST_STARS && html`<span class="story-more">${isBoss ? runtimeUi("Rejouer le boss pour améliorer les étoiles") : runtimeUi("Rejouer pour améliorer les étoiles")}</span>`}</button></li>`;
}

const lockedText = (isBoss: boolean): string =>
  isBoss
    ? runtimeUi("Réussis toutes les étapes pour l’affronter.")
    : runtimeUi("Réussis l’étape précédente pour l’ouvrir.");

/**
 * Asks for the mission without a branch. In a stage with two ways the goal on the trail is thus
 * the one that getStoryMission gives before a choice; the screen of the choice names the kind of
 * mission for each way.
 */
function goalOf(world: StoryWorld, stageId: string, data: SavedData): string {
  const { kind, questions, minPct: pct, style } = getStoryMission(world, stageId, data);
  if (kind === "boss")
    return runtimeUi("{questions} questions · 3 vies · 3 phases · {pct}% pour réussir", { questions, pct });
  const goal = runtimeUi("{name} · {questions} questions · {pct}% pour réussir", {
    name: missionName(kind),
    questions,
    pct,
  });
  // Any style other than "vies" is described as being without a clock.
  return `${goal} · ${style === "vies" ? runtimeUi("3 vies") : runtimeUi("Sans chrono")}`;
}

// ---- start of a mission

function lancerHistoireBoss(worldId: string): boolean {
  const world = worldOf(worldId);
  // The result tells the caller whether the start went ahead; an unknown world gives false without
  // trying.
  return world !== undefined && startStoryMission(world, BOSS);
}

/** In a stage with two ways the player chooses first. */
function lancerHistoireEtape(worldId: string, stageId: string, branch?: Branch): boolean {
  // Runs twice for a stage with two ways. The first call has no branch and draws the choice; the
  // button pressed there calls again with its branch, which skips the choice and starts the
  // mission. A stage without two ways starts at once.
  const world = worldOf(worldId);
  // Also false for an unknown world, since the optional chain then gives undefined.
  if (!world?.stages.includes(stageId)) return false;
  return !branch && storyStageHasBranches(world, stageId)
    ? afficherChoixHistoire(world, stageId)
    : startStoryMission(world, stageId, branch);
}

function afficherChoixHistoire(world: StoryWorld, stageId: string): boolean {
  const data = loadData();
  // Checked again with fresh data, because this start is also offered to other screens and a call
  // need not come from an enabled button on the trail.
  const isOpen = isStoryWorldUnlocked(world, data) && isStageOpen(world, progressIn(world, data), stageId);
  // The parents' check is asked only for an open stage. After a refusal nothing is drawn here.
  if (!isOpen || !verifierAccesJeuParental()) return false;
  renderScreen({
    title: runtimeUi("Quelle route pour la suite ?"),
    subtitle: `${tale(world.id)} · ${tale(world.id, stageId)}`,
    heroBadge: runtimeUi("Ton choix, ton aventure"),
    navSection: "home",
    backAction: () => menuHistoireMonde(world.id),
    content: html`<div class="story-world" style="--world:${world.color}">${tellIn(world, progressIn(world, data).bossBeaten, tale(world.id, stageId, "tale"))}
<p>${runtimeUi("Deux chemins, une mission de 8 calculs à ton niveau. Choisis comment aider l’équipe.")}</p>
<div class="card-list story-fork" style="--accent:${world.color}">${BRANCHES.map((branch) => {
      const { kind } = getStoryMission(world, stageId, data, branch);
      return html`<button type="button" class="feature-card" ${uiActionAttrs(() => lancerHistoireEtape(world.id, stageId, branch))}>${renderUiIcon(branch === "assist" ? "hammer" : "hint")}
<span class="card-title">${branchName(branch)}</span><span class="story-told">${tale(world.id, stageId, branch)}</span><span class="story-goal">${missionName(kind)}</span></button>`;
    })}</div></div>`,
  });
  // True means that the choice is on the screen, not that a mission has begun.
  return true;
}

offerScreens({ lancerHistoireBoss, lancerHistoireEtape, menuHistoireMonde });
