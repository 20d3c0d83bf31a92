// A sequence with a missing number.
import { LEVELS } from "../../core/catalogue/tables.ts";
import { listed } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { seriesGame } from "../session/series.ts";
import { fillGap } from "./gap.ts";
import { genererSuite, getSequenceLearningSteps, type SequencePuzzle } from "./sequences.ts";

/**
 * The terms stay complete in the puzzle. The callbacks replace the one at `hideIdx` themselves, so
 * any new output of `seq` must do the same or it gives the answer away.
 */
export const menuSuiteLogique = seriesGame<SequencePuzzle>({
  id: "suite_logique",
  title: () => `🔢 ${t("sequence")}`,
  heroBadge: () => t("sm_badge_puzzle"),
  levels: LEVELS,
  inputId: "seqInput",
  question: ({ niveau }) => genererSuite(niveau),
  show: (suite) => html`<h2 class="seq-question">${runtimeUi("Quel nombre complète la suite ?")}</h2>${row(suite)}`,
  read: ({ seq, hideIdx }) => {
    const missing = runtimeUi("nombre manquant");
    // The gap is named in words here, whereas the written form below uses a sign: "2 → 4 → ? → 8".
    return `${runtimeUi("Quel nombre complète la suite ?")} ${listed(seq.map((n, i) => (i === hideIdx ? missing : n)))}`;
  },
  written: ({ seq, hideIdx }) => seq.map((n, i) => (i === hideIdx ? "?" : n)).join(" → "),
  answer: ({ answer }) => answer,
  // Fills the cell that `row` marks with the class "seq-blank".
  reveal: ({ answer }, outcome) => fillGap(answer, outcome),
  showsAnswer: true,
  explain: getSequenceLearningSteps,
  // The bonus has no upper limit here: a streak of 12 gives 22 points.
  points: ({ streak }) => 10 + streak,
  boss: () => html`${renderUiIcon("trophy")} ${runtimeUi("BOSS — Points ×3 !")}`,
});

function row({ seq, hideIdx }: SequencePuzzle): Markup {
  const cells = seq.map((term, place) =>
    place === hideIdx
      ? html`<li class="seq-cell seq-blank" id="seqAnswer">?</li>`
      : html`<li class="seq-cell seq-fixed">${term}</li>`,
  );
  // On a phone, six numbers with four digits are wider than one line.
  const isWide = seq.length > 6 || seq.some((term) => `${term}`.length > 3);
  // Wide sequences are split over two lines, with the longer one first: 7 terms give 4 columns, so
  // 4 and 3 terms.
  const columns = isWide ? Math.ceil(seq.length / 2) : seq.length;
  return html`<ol class="seq-sequence" style="--columns:${columns}">${cells}</ol>`;
}
