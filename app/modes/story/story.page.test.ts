/*
 * Plays the story through its real screens: buttons are pressed by their text, questions are
 * answered, and then the shown text and the stored progress are compared. The imports without
 * names register the screens and texts that `page` and the buttons need. Each test starts with an
 * empty page and a fresh record in localStorage. Where a test needs a later stage, `reach` writes
 * the progress first, and the screen is opened after that.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { RECORDS } from "../../../tests/records.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import { answer, press, shown } from "../guidance/classic-player.fixture.ts";
import "../session/mode-badges.ts";
import "./story-map.ts";
import { STORY_WORLDS } from "./worlds.ts";

const reached = () => loadData().settings.storyProgress as Record<string, object>;

function reach(world: string, stages: number, before = true): void {
  const data = loadData();
  // The worlds before the given one, so `known.length` is also the index of the world itself: for
  // "volcan" it is 1.
  const known = STORY_WORLDS.slice(
    0,
    STORY_WORLDS.findIndex(({ id }) => id === world),
  );
  // Replaces the whole progress. With `before` false, the spread of `false` adds nothing, and the
  // earlier worlds stay without progress.
  data.settings.storyProgress = {
    ...(before &&
      Object.fromEntries(known.map(({ id, stages: all }) => [id, { stagesCompleted: all, bossBeaten: true }]))),
    [world]: { stagesCompleted: STORY_WORLDS[known.length]!.stages.slice(0, stages), bossBeaten: false },
  };
  saveData(data);
}

beforeEach(() => {
  // The clock stands still, so that slow typing on a slow machine does not end the game.
  vi.useFakeTimers({ toFake: ["performance"] });
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  // The record is written straight to the storage, so that `loadData` finds a new player whatever
  // the test before has saved.
  localStorage.setItem("tallyfox_data", JSON.stringify(RECORDS.fresh(new Date())));
});

test("the first stages are played by keyboard, with a choice between two ways", async () => {
  page.menuHistoire!();
  expect(shown()).toContain("0 monde libéré sur 6");
  await press(/En route/);
  await press(/Le sentier/);
  state._chestShown = true;
  expect(shown()).toMatch(/Découverte 6 questions · Objectif 80% de bonnes réponses · Sans chronomètre/);
  await answer(6, 6);
  expect(reached()).toMatchObject({ foret: { stagesCompleted: ["s1"], stars: { s1: 3 }, bestAccuracy: { s1: 100 } } });

  await press(/Étape suivante : La clairière/);
  await press(/Explorer le chemin secret/);
  state._chestShown = true;
  // The first question of the mission has an odd number, so the second term is hidden, as in "12 +
  // ? = 19".
  expect(state.questionTexte, "a hidden number").toMatch(/^\d+ \+ \? = \d+$/);
  await answer(8, 8);
  expect(shown()).toContain("C’est le raccourci secret des blaireaux.");
  // Only s1 and s2 are complete here, so s4 has to wait for s3.
  expect(page.lancerHistoireEtape!("foret", "s4"), "one stage at a time").toBe(false);
});

test("the last guardian changes the questions twice, and its defeat lights all six worlds", async () => {
  reach("abysses", 9);
  page.menuHistoireMonde!("abysses");
  await press(/Léviathan Final/);
  state._chestShown = true;
  const phases = [];
  // The title is read before each block of five answers, at questions 1, 6 and 11. The pattern
  // stops after one word, so "Nombres cachés" is kept as "Nombres".
  for (let n = 0; n < 3; n++) {
    phases.push(/Phase \d\/3 · \p{L}+/u.exec(shown())?.[0]);
    await answer(5, 5);
  }
  expect(phases).toEqual(["Phase 1/3 · Observation", "Phase 2/3 · Nombres", "Phase 3/3 · Défi"]);
  expect(shown()).toContain("les six mondes sont allumés");
  await press(/Retour à la carte/);
  expect(shown()).toContain("6 mondes libérés sur 6");
});

test("beating a guardian earns the badge of its world, and missing badges of earlier worlds", async () => {
  reach("volcan", 8);
  const held = () => loadData().badges.flatMap(({ id }) => (id.startsWith("histoire_") ? [id] : []));
  page.lancerHistoireBoss!("volcan");
  state._chestShown = true;
  await answer(15, 15);
  // `reach` writes progress but no badges, so the badge of the first world can only come from this
  // game in the second one.
  expect(held()).toEqual(["histoire_premier", "histoire_monde_1", "histoire_monde_2"]);
  expect(shown()).toContain("Volcan dompté");
});

test("a mission without lives fails, and can be restarted from its results", async () => {
  reach("foret", 4);
  page.lancerHistoireEtape!("foret", "s5");
  state._chestShown = true;
  // Three wrong answers use up the three lives, and the mission ends long before its ten
  // questions.
  await answer(0, 3);
  expect(shown()).toContain("Presque ! Réessaie cette étape.");
  await press(/Réessayer/);
  expect([state.style, state.questionNum, state.vies]).toEqual(["vies", 1, 3]);
  expect(reached()["foret"]).toMatchObject({ stagesCompleted: ["s1", "s2", "s3", "s4"] });
});

test("the game and the progress are saved together or not at all", async () => {
  page.lancerHistoireEtape!("foret", "s1");
  state._chestShown = true;
  await answer(5, 5);
  // The storage starts to refuse just before the sixth and last answer, so it is the save at the
  // end of the game that fails.
  const refuse = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  await answer(1, 1);
  // Neither the game nor the progress may be there: one without the other would mean two separate
  // writes.
  expect([loadData().historique, reached()]).toEqual([[], undefined]);
  refuse.mockRestore();
  await press(/Réessayer l’enregistrement/);
  expect([loadData().historique.length, reached()]).toMatchObject([1, { foret: { stagesCompleted: ["s1"] } }]);
  expect(shown()).toContain("Étape suivante");
});

test("a locked world leads back to the map", () => {
  page.menuHistoireMonde!("ocean");
  expect(shown()).toContain("Mode Histoire");
  expect(page.lancerHistoireBoss!("foret")).toBe(false);
});
