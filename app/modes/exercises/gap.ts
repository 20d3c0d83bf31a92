import type { Outcome } from "../session/learning.ts";

/** Writes the answer or a question mark into the gap of a sequence or a chain. */
export function fillGap(answer: number, outcome: Outcome): void {
  const gap = document.querySelector(".seq-blank, .chain-result");
  if (!gap) return;
  gap.textContent = outcome === "asked" ? "?" : String(answer);
  gap.classList.toggle("seq-correct", outcome === "right");
  gap.classList.toggle("seq-wrong", outcome === "wrong");
}
