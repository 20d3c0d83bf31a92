// A mission is a classic game with its own rules. The game and the progress are saved in one write.

import type { GameRules } from "../../core/activity.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { quitterPartieSolo } from "../../game/play/leave-replay.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { goalStrip } from "../guidance/goal-strip.ts";
import { getStoryQuestionOverride } from "./hidden-numbers.ts";
import {
  BOSS_PHASES,
  type Branch,
  bossPhase,
  getStoryMission,
  type MissionKind,
  type StoryMission,
} from "./missions.ts";
import { isStageOpen, isStoryWorldUnlocked, progressIn, recordStoryGame, type StoryResult } from "./progress.ts";
import { guardianOf } from "./scenes.ts";
import { renderStoryPath } from "./story-path.ts";
import type { StoryWorld } from "./worlds.ts";
import "../neighbours.ts";

/** `stageId` can be the boss. Returns false when the stage is not open yet. */
export function startStoryMission(world: StoryWorld, stageId: string, branch: Branch | "" = ""): boolean {
  if (!verifierAccesJeuParental()) return false;
  const data = loadData();
  // Both checks come before `chooseGame`, so a refused start leaves the chosen level and operation
  // as they were.
  if (!isStoryWorldUnlocked(world, data) || !isStageOpen(world, progressIn(world, data), stageId)) return false;
  const mission = getStoryMission(world, stageId, data, branch);
  const { level, operation, style, questions } = mission;
  // `choisirStyle` is given neither the level nor the operation, so they have to be chosen first.
  chooseGame(level, operation);
  return choisirStyle(style, {
    totalQuestions: questions,
    activity: { name: "story", leave: quitterPartieSolo, game: storyRules(world, mission) },
  });
}

/**
 * The rules of one mission share `result`: `beforeSave` fills it, and `path` reads it for the
 * results. Each start makes new rules, so no result carries over from the game before.
 */
function storyRules(world: StoryWorld, mission: StoryMission): GameRules {
  let result: StoryResult | undefined;
  // Drawn once at the start, so the guardian keeps this face for the whole mission, even when the
  // last answer frees its world.
  const picture = guardianOf(world, progressIn(world, loadData()).bossBeaten);
  return {
    adapt: (question) => getStoryQuestionOverride(question, mission, state.questionNum),
    goal: () => renderStoryMissionHud(mission, picture),
    beforeSave(data, game) {
      result = recordStoryGame(data, world, mission, game);
    },
    // Gives undefined until `beforeSave` has run, since there is no result to tell about before
    // that.
    path: () => result && renderStoryPath(world, mission, result),
    onwards: () => ({
      icon: "map",
      label: runtimeUi("Carte du monde"),
      open: () => page.menuHistoireMonde?.(world.id),
    }),
    // Goes through the same checks as a first start and builds the mission again from the current
    // data, with the same way.
    replay: () => startStoryMission(world, mission.stageId, mission.branch),
  };
}

export const missionName = (kind: MissionKind): string =>
  ({
    discovery: () => runtimeUi("Découverte"),
    missing: () => runtimeUi("Nombre caché"),
    precision: () => runtimeUi("Mission précision"),
    "mini-boss": () => runtimeUi("Mini-boss"),
    boss: () => runtimeUi("Boss en trois phases"),
  })[kind]();

export const branchName = (branch: Branch): string =>
  branch === "assist" ? runtimeUi("Réparer le passage") : runtimeUi("Explorer le chemin secret");

/**
 * `phase` counts from 0 to 2, while the title shows it from 1.
 */
const phaseName = (phase: number): string =>
  [runtimeUi("Observation"), runtimeUi("Nombres cachés"), runtimeUi("Défi final")][phase]!;

function renderStoryMissionHud(mission: StoryMission, picture: Markup): Markup {
  const { kind, branch, questions, minPct, style } = mission;
  // Read from the running game at each call, so the title follows the questions: question 6 of a
  // boss gives phase 1, shown as "Phase 2/3".
  const phase = bossPhase(state.questionNum);
  // A chosen way comes before the kind: stage s2 with `assist` is named after the way and not as a
  // precision mission.
  const title = branch
    ? branchName(branch)
    : kind === "boss"
      ? runtimeUi("Phase {phase}/{phases} · {name}", { phase: phase + 1, phases: BOSS_PHASES, name: phaseName(phase) })
      : missionName(kind);
  const goal = runtimeUi("{questions} questions · Objectif {pct}% de bonnes réponses", { questions, pct: minPct });
  const pace = style === "vies" ? runtimeUi("3 vies") : runtimeUi("Sans chronomètre");
  return goalStrip(runtimeUi("Objectif de la mission"), title, `${goal} · ${pace}`, picture);
}
