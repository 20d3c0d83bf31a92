import type { Outcome } from "../session/learning.ts";

/** Writes the answer into the gap of a row of numbers, or the question mark back. */
export function fillGap(answer: number, outcome: Outcome): void {
  const gap = document.querySelector(".seq-blank, .chain-result");
  if (!gap) return;
  gap.textContent = outcome === "asked" ? "?" : String(answer);
  gap.classList.toggle("seq-correct", outcome === "right");
  gap.classList.toggle("seq-wrong", outcome === "wrong");
}
