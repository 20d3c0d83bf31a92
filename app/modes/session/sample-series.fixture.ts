// A small game for tests of the series: "3, 6, ?" asks for 9.
import { html } from "../../core/screen/markup.ts";
import { seriesGame } from "./series.ts";
import type { SeriesGame } from "./series-game.ts";

interface SampleQuestion {
  step: number;
}

/**
 * The members of `changes` are spread last, so they replace the ones below. Even `reveal:
 * undefined` counts and takes the method away.
 */
export const sampleSeries = (changes: Partial<SeriesGame<SampleQuestion>> = {}) =>
  seriesGame<SampleQuestion>({
    id: "suite_logique",
    title: () => "🔢 Suites",
    levels: ["ce1", "ce2", "cm1", "cm2"],
    inputId: "seqInput",
    // The step is the question's number, so a test knows each answer beforehand: question 4 shows
    // 4 and 8 and asks for 12.
    question: ({ questionNum }) => ({ step: questionNum }),
    show: ({ step }) =>
      html`<p class="seq-question">Quel nombre complète la suite ?</p><div class="seq-sequence"><span class="seq-cell">${step}</span><span>→</span><span class="seq-cell">${2 * step}</span><span>→</span><span class="seq-cell seq-blank" id="gap">?</span></div>`,
    read: ({ step }) => `${step}, ${2 * step}`,
    answer: ({ step }) => 3 * step,
    explain: ({ step }) => [`On ajoute ${step} à chaque nombre.`, `La case manquante contient donc ${3 * step}.`],
    // The streak already includes the current answer, so the first right answer brings 11 points
    // and the second in a row 12.
    points: ({ streak }) => 10 + streak,
    boss: () => "BOSS — Points ×3 !",
    reveal({ step }, outcome) {
      const gap = document.getElementById("gap")!;
      gap.textContent = outcome === "asked" ? "?" : String(3 * step);
      gap.className = `seq-cell ${outcome === "asked" ? "seq-blank" : `seq-${outcome === "right" ? "correct" : "wrong"}`}`;
    },
    ...changes,
  });
