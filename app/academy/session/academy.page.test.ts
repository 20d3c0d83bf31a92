import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { apply } from "../../rules/academy/room/room-actions.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import "../../texts/area.ts";
import "../after-home.ts";

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const stored = () => loadData().profile as unknown as { academyRoom: AcademyRoom; academyRun: AcademyRun | null };

async function press(text: string): Promise<void> {
  const button = [...document.querySelectorAll<HTMLElement>("button, summary")].find(
    (candidate) => candidate.checkVisibility() && candidate.innerText.includes(text),
  );
  if (!button) throw new Error(`${text} is not there: ${shown()}`);
  button.click();
  await new Promise((resolve) => setTimeout(resolve));
}

async function answer(wrongBy = 0): Promise<void> {
  const { index, questions } = stored().academyRun!;
  const answer = questions[index]!.answer + wrongBy;
  document.querySelector<HTMLInputElement>("#academyAnswer")!.value = String(answer).replace(".", ",");
  await press("Valider");
}

async function solve(exercises: number): Promise<void> {
  for (let i = 0; i < exercises; i++) {
    if (i) await press("Exercice suivant");
    await answer();
  }
}

const fillStorage = () =>
  vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  page.menuAcademieSavoirs!();
});
afterEach(() => {
  vi.restoreAllMocks();
  cleanupSpecialModes();
  localStorage.clear();
});

test("a mission survives a closed page, and counts once after a refused save", async () => {
  await press("Plus");
  await press("Missions");
  await press("Commencer la mission");
  await answer(1);
  expect(shown()).toContain("Réessaie pour valider cette étape.");
  await solve(2);
  cleanupSpecialModes();

  page.menuAcademieSavoirs!();
  expect(shown()).toContain("2/3 exercices validés.");
  await press("Reprendre");
  await press("Exercice suivant");
  await answer();
  const full = fillStorage();
  await press("Terminer la mission");
  expect(shown()).toContain("vos ressources et vos XP sont conservés");
  full.mockRestore();
  expect(stored().academyRoom).toMatchObject({ revision: 0, resources: { knowledge: 10 } });
  await press("Terminer la mission");
  expect(shown()).toContain("2/3 du premier coup");
  expect(stored()).toMatchObject({
    academyRoom: { revision: 1, resources: { knowledge: 16, wood: 9 }, totals: { missions: 1, perfect: 0 } },
    academyRun: null,
  });
  const { historique } = loadData();
  expect(historique.filter(({ operation }) => operation === "academie_savoirs")).toMatchObject([
    { total: 3, correctes: 2, score: 40, metadata: { actionType: "mission", targetId: "study", assisted: true } },
  ]);
});

test("what another window did is taken over, not overwritten", async () => {
  await press("Plus");
  await press("Missions");
  await press("Commencer la mission");
  const data = loadData();
  const specialty = { type: "specialty", target: "geometry" } as const;
  data.profile["academyRoom"] = apply(data.profile["academyRoom"], specialty, { receiptId: "elsewhere" }).state;
  saveData(data);
  await answer();
  expect(shown()).toContain("Votre salle a été mise à jour dans une autre fenêtre");
  expect(stored()).toMatchObject({ academyRoom: { revision: 1, specialty: "geometry" } });
});
