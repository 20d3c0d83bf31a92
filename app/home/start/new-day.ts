// Some players never close the page. The next day begins for them too, without a new start.

import { getTodayKey, toLocalDateString } from "../../core/record/ids-dates.ts";
import { renewPlayerHome } from "../pages/player-home.ts";

const LOOK_MS = 60_000;

/** `greet` runs once on each later day, as soon as somebody is there: a reward is for those who come. */
export function followDays(greet: () => void): void {
  let greeted = toLocalDateString(new Date());
  // The challenge of the day changes everywhere at once.
  let shown = getTodayKey();

  const welcome = () => {
    const today = toLocalDateString(new Date());
    if (today === greeted || document.hidden || isAsking()) return;
    greeted = today;
    greet();
  };
  const refresh = () => {
    if (getTodayKey() === shown || isAsking()) return;
    shown = getTodayKey();
    // Every other screen is drawn anew on the way to it.
    renewPlayerHome();
  };

  setInterval(refresh, LOOK_MS);
  document.addEventListener("visibilitychange", () => {
    refresh();
    welcome();
  });
  for (const sign of ["pointerdown", "keydown"]) document.addEventListener(sign, welcome, true);
}

const isAsking = (): boolean => document.querySelector("dialog[open]") !== null;
