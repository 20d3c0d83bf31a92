// Opens the academy for page tests.
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { type AcademyRoom, create } from "../../rules/academy/room/room-record.ts";
import "../../texts/area.ts";
import "../after-home.ts";

// Switches 3D off. It has tests of its own and is slow without a graphics card.
HTMLCanvasElement.prototype.getContext = () => null;

export const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
export const stored = () =>
  loadData().profile as unknown as { academyRoom: AcademyRoom; academyRun: AcademyRun | null };

/** Opens the academy. `room`: differences from a new room. */
export function enter(room: Partial<AcademyRoom> = {}): void {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  const data = loadData();
  data.profile.academyRoom = { ...create(data.profile.playerId), ...room };
  saveData(data);
  page.menuAcademieSavoirs!();
}

/** `text`: part of a button's text, or a selector that begins with "[". */
export async function press(text: string): Promise<void> {
  const found = text.startsWith("[")
    ? document.querySelector<HTMLElement>(text)
    : [...document.querySelectorAll<HTMLElement>("button, summary")].find(
        (candidate) => candidate.checkVisibility() && candidate.innerText.includes(text),
      );
  if (!found) throw new Error(`${text} is not there: ${shown()}`);
  found.focus();
  found.click();
  await new Promise((resolve) => setTimeout(resolve));
}

export async function answer(wrongBy = 0): Promise<void> {
  const { index, questions } = stored().academyRun!;
  const answer = questions[index]!.answer + wrongBy;
  document.querySelector<HTMLInputElement>("#academyAnswer")!.value = String(answer).replace(".", ",");
  await press("Valider");
}

export async function solve(exercises: number): Promise<void> {
  for (let i = 0; i < exercises; i++) {
    if (i) await press("Exercice suivant");
    await answer();
  }
}

/** Changes the record as another window would. */
export function elsewhere(change: (room: AcademyRoom) => AcademyRoom): void {
  const data = loadData();
  data.profile.academyRoom = change(data.profile.academyRoom as AcademyRoom);
  saveData(data);
}
