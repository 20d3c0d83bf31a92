// Some players never close the page. The next day begins for them too, without a new start.

import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { renderApplicationHome } from "../pages/homes.ts";

const LOOK_MS = 60_000;

/** `greet` runs once on each later day, as soon as somebody is there: a reward is for those who come. */
export function followDays(greet: () => void): void {
  let greeted = toLocalDateString(new Date());
  let shown = challengeDay();

  const welcome = () => {
    const today = toLocalDateString(new Date());
    if (today === greeted || document.hidden || isAsking()) return;
    greeted = today;
    greet();
  };
  const refresh = () => {
    if (challengeDay() === shown || isAsking()) return;
    shown = challengeDay();
    // Every other screen is drawn anew on the way to it.
    if (document.querySelector(".hv2-welcome-modes")) renderApplicationHome({ play: true });
  };

  setInterval(refresh, LOOK_MS);
  document.addEventListener("visibilitychange", () => {
    refresh();
    welcome();
  });
  for (const sign of ["pointerdown", "keydown"]) document.addEventListener(sign, welcome, true);
}

/** The challenge of the day is the same all over the world, and changes everywhere at once. */
const challengeDay = (): string => new Date().toISOString().slice(0, 10);

const isAsking = (): boolean => document.querySelector("dialog[open]") !== null;
