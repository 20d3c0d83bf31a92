// Starts a new day on pages that stay open overnight.

import { getTodayKey, toLocalDateString } from "../../core/record/ids-dates.ts";
import { renewPlayerHome } from "../pages/player-home.ts";

const LOOK_MS = 60_000;

/** `greet` runs once on each later day, at the player's first action, because the reward is only for players who come back. */
export function followDays(greet: () => void): void {
  let greeted = toLocalDateString(new Date());
  // The challenge of the day changes at midnight UTC.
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
    // All other screens are drawn again when they are opened.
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
