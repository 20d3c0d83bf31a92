// The clock of one question. It follows the system time, so that a sleeping device gives no additional time.

import { withTenths } from "../../core/language/answer-text.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { QuestionClock, SeriesSession } from "./series-game.ts";
import { finishSpecialModeSession } from "./session.ts";

const TICK = 100;

export interface RunningClock {
  /** The remaining seconds, never below 0. */
  left: () => number;
  stop: () => void;
}

export const questionClockMarkup = (): Markup =>
  html`<div class="clock" id="questionClock" data-time="calm"><div class="bar"><span></span></div><span class="num">${renderUiIcon("timer")} <span></span></span></div>`;

/**
 * Returns undefined without starting anything if the question has no time limit. Otherwise the
 * timer is stored in the session, so a session has one running clock at most.
 */
export function startQuestionClock<Question>(
  session: SeriesSession<Question>,
  { seconds, tenths, soon, last }: QuestionClock<Question>,
  onTimeout: () => void,
): RunningClock | undefined {
  const limit = seconds(session);
  if (!limit) return;
  const start = Date.now();
  const left = () => Math.max(limit - (Date.now() - start) / 1000, 0);
  const stop = () => {
    clearInterval(session._timerId ?? undefined);
    session._timerId = null;
  };
  // Ends the clock of the previous question. Otherwise its interval would go on and report a
  // timeout during this one.
  stop();
  const tick = () => {
    const element = document.getElementById("questionClock");
    // The clock has disappeared from the page, so the question is no longer shown and the session
    // is ended.
    if (!element) return void finishSpecialModeSession(session);
    const rest = left();
    element.dataset["time"] = rest <= last ? "last" : rest <= soon ? "soon" : "calm";
    element.querySelector<HTMLElement>(".bar > span")!.style.inlineSize = `${(100 * rest) / limit}%`;
    element.querySelector(".num > span")!.textContent = `${tenths ? withTenths(rest) : Math.ceil(rest)}s`;
    if (rest > 0) return;
    // Comes before the callback, so that a clock started by `onTimeout` is not cleared here.
    stop();
    onTimeout();
  };
  session._timerId = setInterval(tick, TICK);
  // Draws the full bar at once instead of after the first interval.
  tick();
  return { left, stop };
}
