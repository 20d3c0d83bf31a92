// The chapter about a fast method of multiplication: a rule step by step, the practice series and its result.

import { page } from "../../app/core/page.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/** The picture shows the whole page, so it must start at the top. */
const fromTheTop = (open: () => Promise<unknown>) => async () => {
  // Scrolling comes last, because opening a screen can include presses that move the page.
  // "instant" avoids a smooth scroll that might still be running when the picture is taken.
  await open();
  window.scrollTo({ top: 0, behavior: "instant" });
};

const NEXT_STEP = ".multiply-ways .validate-btn";
const PRACTICE = ".multiply-tabs button:last-child";

/**
 * Returns an opener that presses the button for the next step `steps` times. Each press is
 * awaited, as its result appears a moment later and the next press needs the new button.
 */
const showStep = (lesson: string, steps: number) => async () => {
  page.menuTrachtenberg!(lesson);
  for (let i = 0; i < steps; i++) await press(NEXT_STEP);
};

async function practise(): Promise<void> {
  page.menuTrachtenberg!("times9");
  await press(PRACTICE);
  await press(".multiply-start .validate-btn");
}

async function answer(isRight = true): Promise<void> {
  // The first two numbers in the question are the factors. For "34 × 9" the right answer is 306
  // and the wrong one 307, always exactly one too high.
  const [number, multiplier] = document.querySelector(".question-text")!.textContent!.match(/\d+/g)!.map(Number);
  document.querySelector<HTMLInputElement>("#trachtenbergAnswer")!.value = String(
    number! * multiplier! + (isRight ? 0 : 1),
  );
  // The answer can be sent with the button beside the field or with the one on the number pad; the
  // first in the page is used.
  await press(":is(.answer-row .validate-btn, .numpad-ok)");
}

export const methodScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  tips: ["week", () => page.menuAstucesCalcul!()],
  method: ["week", () => page.menuTrachtenberg!()],
  "method-neighbour": ["week", showStep("times6", 1)],
  "method-complement": ["week", showStep("times9", 1)],
  "method-last": ["week", showStep("times12", 2)],
  "method-practice": [
    "week",
    fromTheTop(async () => {
      page.menuTrachtenberg!("times12");
      await press(PRACTICE);
    }),
  ],
  "method-question": ["week", practise],
  "method-wrong": ["week", () => practise().then(() => answer(false))],
  "method-right": ["week", () => practise().then(() => answer())],
  "method-help": ["week", fromTheTop(() => practise().then(() => press(".multiply-question > .mini-action-btn")))],
  "method-result": [
    "week",
    fromTheTop(async () => {
      await practise();
      // Five right answers, each followed by the button for what comes next, lead from the first
      // question to the result.
      for (let i = 0; i < 5; i++) {
        await answer();
        await press(".multiply-next");
      }
    }),
  ],
};
