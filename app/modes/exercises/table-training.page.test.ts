/*
 * Plays a whole training game in the browser, from the operation menu to the replay, almost
 * entirely by keyboard. The imports without names load the modules that register listeners,
 * screens and texts, so they must stay although nothing refers to them. The questions are random,
 * so each answer is calculated from the question text in the shared game state.
 */
import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import { rejouerPartieSolo } from "../../game/play/leave-replay.ts";
import "./exercises.ts";

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");

test("a table can be chosen and trained by keyboard, earns its badge without a mistake, and can be replayed", async () => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveData(loadData());
  page.menuEntrainement!();
  await userEvent.keyboard("3");
  expect(shown()).toMatch(/Tables : division Choisis ta table. 2\D/);
  // Division starts at table 2, so position 5 in the grid is table 7.
  document.querySelectorAll<HTMLElement>(".tile")[5]!.focus();
  await userEvent.keyboard("{Enter}");
  expect(shown()).toContain("Table de 7 (division)");
  await userEvent.keyboard("1");

  const asked: string[] = [];
  for (let n = 1; n <= 10; n++) {
    // On the first round `asked` is empty and the comparison is with undefined, which passes.
    expect(state.questionTexte).not.toBe(asked.at(-1));
    asked.push(state.questionTexte);
    const [dividend, divisor] = state.questionTexte.split(" ÷ ").map(Number) as [number, number];
    expect(divisor).toBe(7);
    await userEvent.keyboard(`${dividend / 7}{Enter}`);
    // The first Enter submits the answer, this one goes on to the next question.
    await userEvent.keyboard("{Enter}");
  }
  // Each calculation of the table is asked once.
  expect(asked.map((text) => Number.parseInt(text, 10) / 7).sort((a, b) => a - b)).toEqual([
    1, 2, 3, 4, 5, 6, 7, 8, 9, 10,
  ]);
  const ids = loadData().badges.map(({ id }) => id);
  expect(ids).toEqual(expect.arrayContaining(["training_first", "training_division_7"]));
  expect(loadData().historique.at(-1)).toMatchObject({ niveau: "cm1", operation: "division", total: 10 });
  expect(shown()).toContain("Table de 7");

  rejouerPartieSolo();
  // The replay must keep the table, not just the operation.
  expect(state.questionTexte).toMatch(/ ÷ 7$/);
  // Any other game asks its usual questions again.
  state.operation = "addition";
  page.choisirStyle!("calme");
  expect(state.questionTexte).toContain("+");
});
