/*
 * Uses the power-ups through clicks on a small page and compares the bar, the hint and the
 * announcement with the shared state. The steps form one run, in which each count builds on the
 * step before.
 */
import { afterEach, expect, test, vi } from "vitest";
import { state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import { refreshPowerupUI } from "./powerups.ts";

// The state is shared by the whole module, so the style and the stock are put back along with the
// real clock.
afterEach(() => {
  vi.useRealTimers();
  Object.assign(state, { style: null, powerups: { timeBonus: 0, shield: 0, reveal: 0 } });
});

const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;

test("a power-up can be used once per question, and not in an exam", () => {
  document.body.innerHTML = `<span id="timer"></span><div id="powerupBar"></div><p id="revealHint" hidden></p>
<input id="answerInput"><div id="sr-announcer"></div>`;
  const bar = () => one("#powerupBar").innerText.replace(/\s+/g, " ").trim();
  Object.assign(state, { powerups: { timeBonus: 1, shield: 2, reveal: 2 }, reponseCorrecte: 4.5, tempsDebut: 0 });
  Object.assign(state, { _revealUsed: false, _timeBonusActive: false, style: "normal" });
  refreshPowerupUI();
  expect(bar()).toBe("+5s 1 2 Révéler 2");

  // Must come before the click, so that the timer which hides the hint is a fake one.
  vi.useFakeTimers();
  const [time, reveal] = document.querySelectorAll("button");
  reveal!.click();
  expect([one("#revealHint").hidden, one("#revealHint").textContent!.trim()]).toEqual([false, "Réponse : 4,5"]);
  one("button:last-of-type").click();
  // The second click on the same question costs nothing: the stock went from 2 to 1 and stays
  // there.
  expect(state.powerups.reveal).toBe(1);
  vi.advanceTimersByTime(1500);
  expect(one("#revealHint").hidden).toBe(true);
  expect([document.activeElement!.id, one("#sr-announcer").textContent]).toEqual(["answerInput", "Réponse : 4,5"]);

  one("button").click();
  expect(time!.isConnected).toBe(false);
  expect([state._timeBonusActive, state.tempsDebut > 0, one("#timer").innerText, bar()]).toEqual([
    true,
    true,
    "20,0s",
    "2 Révéler 1",
  ]);

  // A shield stock of 2 and one reveal are left, so the empty bar comes from the exam style, not
  // from an empty stock.
  state.style = "examen";
  refreshPowerupUI();
  expect(bar()).toBe("");
});
