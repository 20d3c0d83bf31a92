// The screen of the weekly mission, and the buttons that start its steps.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { currentOwner, isCurrentOwner } from "../../core/record/owner.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { type HubAction, hubButton, hubPrepareMenu, opens } from "./hub-kit.ts";
import { hasAdvancedMission, MISSION_STEPS, type WeeklyMissionView, weeklyGameMission } from "./weekly-mission.ts";

/** The button on the results screen that leads back to the mission, if the game has just advanced it. */
function renderWeeklyGameMissionProgress(game?: GameRecord): Markup {
  // The data is loaded afresh, because the step was stored while the game was being saved. Without
  // a game, or if another game earned the step, nothing is drawn.
  if (!game || !hasAdvancedMission(loadData(), game)) return NOTHING;
  const label = runtimeUi("Continuer la mission de la semaine");
  return html`<p>${hubButton(label, menuWeeklyGameMission, "mini-action-btn")}</p>`;
}

/** Opens the last step. `mission` is the mission that was shown when the player pressed the button. */
function openWeeklyGameInvention(mission: WeeklyMissionView): void {
  // Gives the fresh data and progress if the mission shown is still the current one, otherwise
  // false. The first two steps must be done: with three steps in all, 2 and 3 pass and 1 fails. An
  // empty owner fails, so progress is not credited without a player.
  const stillHolds = () => {
    const data = loadData();
    const now = weeklyGameMission(data);
    const same = now.owner !== "" && now.owner === mission.owner && now.week === mission.week;
    return same && now.steps >= MISSION_STEPS - 1 && { data, now };
  };
  const opened = page.openAcademyInventionExperience && stillHolds();
  if (!opened) return;
  // Remembered before the puzzles start, to be compared with the owner of the data when they end.
  const owner = currentOwner(opened.data);

  page.openAcademyInventionExperience!("balance_engine", {
    preview: true,
    back: menuWeeklyGameMission,
    // The puzzles take several minutes. Meanwhile the week may have ended, or another player may use the device.
    onComplete: () => {
      // Checks again on newly loaded data, which also keeps the save below from overwriting
      // changes made during the puzzles with an older copy.
      const current = stillHolds();
      if (!current || !isCurrentOwner(owner, current.data)) return false;
      // A repeated last step counts as a success, but there is nothing new to store.
      if (current.now.steps === MISSION_STEPS) return true;
      current.data.profile.weeklyGameMission = { ...current.now, steps: MISSION_STEPS };
      return saveData(current.data);
    },
  });
}

export function menuWeeklyGameMission(): void {
  // The last button keeps this view, so a press after the week or the player has changed is
  // noticed.
  const mission = weeklyGameMission(loadData());
  // The order must match the steps counted by `advanceWeeklyGameMission`, since the index is
  // compared with the number of finished steps. With 1 step done, the first is marked as finished,
  // the second has the button to start and the third has none. With 3 done, only the third has a
  // button, to play it again.
  const steps: [title: string, task: string, action: HubAction][] = [
    ["Retrouver le plan", "Terminez une grille de Sudoku, au format de votre choix.", opens("menuSudoku")],
    [
      "Préparer les pièces",
      "Atteignez trois cibles sans aide ni erreur dans une même partie.",
      opens("menuNombreCible"),
    ],
    [
      "Mettre la machine en marche",
      "Testez la machine des équilibres de l’Académie.",
      page.openAcademyInventionExperience && (() => openWeeklyGameInvention(mission)),
    ],
  ];
  hubPrepareMenu();
  renderScreen({
    title: runtimeUi("La machine des équilibres"),
    subtitle: runtimeUi("Mission de la semaine · {done}/3", { done: mission.steps }),
    navSection: "home",
    backAction: () => page.menuHubChallenges?.(),
    content: html`<p>${runtimeUi("Les apprentis ont besoin de vous pour remettre leur machine en marche.")}</p>
<ol class="mission-steps">${steps.map(([title, task, action], index) => {
      const done = index < mission.steps;
      // The last step can be repeated.
      const label = index === mission.steps ? "Commencer" : done && index === MISSION_STEPS - 1 && "Rejouer";
      return html`<li class="info-panel ${done && "is-done"}"><h2>${runtimeUi(title)}</h2><p class="panel-desc">${runtimeUi(task)}</p>
${done && html`<p class="mission-done">${renderUiIcon("check")} ${runtimeUi("Terminé")}</p>`}${label && hubButton(runtimeUi(label), action, done ? "mini-action-btn" : "validate-btn")}</li>`;
    })}</ol>`,
  });
}

// Makes the button available through `page`, so the results screen need not import this module.
offer({ renderWeeklyGameMissionProgress });
