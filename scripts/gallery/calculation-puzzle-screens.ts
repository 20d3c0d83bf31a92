// Cross numbers and the calculation tower, played by somebody who reads the page.
import { page } from "../../app/core/page.ts";
import { fillCrossmath } from "../../app/modes/puzzles/crossmath-player.fixture.ts";
import type { Owner } from "./owner.ts";

const press = (selector: string): void => document.querySelector<HTMLElement>(selector)!.click();

const crossmath =
  (difficulty: string, calculationLevel: string, ...then: (() => void)[]) =>
  () => {
    page.lancerChiffresCroises!(difficulty, { zen: false, calculationLevel });
    for (const step of then) step();
  };

/** Two numbers change places. */
function fillWrongly(): void {
  fillCrossmath(2);
  for (const _ of [1, 2]) {
    press(".cm-number:enabled");
    const open = document.querySelectorAll<HTMLElement>(".cm-blank");
    open[open.length - 1]!.click();
  }
}

export const calculationPuzzleScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "crossmath-menu": ["week", () => page.menuChiffresCroises!()],
  "crossmath-beginner": ["week", crossmath("initiation", "classique")],
  "crossmath-question": ["week", crossmath("facile", "classique", () => fillCrossmath(4))],
  "crossmath-expert": ["parent", crossmath("expert", "maitre", () => press(".cm-number"))],
  "crossmath-hint": [
    "week",
    crossmath(
      "moyen",
      "avance",
      () => fillCrossmath(5),
      () => press(".cm-help button"),
    ),
  ],
  "crossmath-wrong": ["week", crossmath("difficile", "classique", fillWrongly)],
  "crossmath-result": ["week", crossmath("moyen", "classique", () => fillCrossmath())],
};
