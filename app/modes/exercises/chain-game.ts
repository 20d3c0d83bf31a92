// A chain of operations that is calculated in the head.
import { ADVANCED_MODE_LEVELS } from "../../core/catalogue/tables.ts";
import { listed } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { seriesGame } from "../session/series.ts";
import type { SeriesSession } from "../session/series-game.ts";
import { type ChainQuestion, genererChaine, getChainLearningSteps } from "./chains.ts";
import { fillGap } from "./gap.ts";
import { verdictLine } from "./verdict-line.ts";

/**
 * Has to stand above the seriesGame call, because `items: chains` reads this constant while the
 * object is being built. `row` can stay below, since it is only used inside a function that runs
 * later.
 */
const chains = (n: number) => _ti18nFormat(t("sm_chains"), { n });

export const lancerCalculEnchaine = seriesGame<ChainQuestion>({
  id: "calcul_enchaine",
  title: () => `🔗 ${t("chainCalc")}`,
  items: chains,
  inputId: "chainInput",
  // The raised level is worked out from the streak at the moment of the question and is not
  // stored, so `niveau` in the session stays as it was.
  question: (session) => genererChaine(levelOf(session)),
  show: (chain) =>
    html`<h2 class="chain-question">${runtimeUi("Suis la chaîne et donne le résultat final")}</h2>${row(chain)}`,
  read: ({ steps }) => listed(steps.map(({ display }) => display)),
  // The no-break space ties each sign to its number, so "× 3" is not split at the end of a line.
  // The first number has no space and stays unchanged.
  written: ({ steps }) => steps.map(({ display }) => display.replace(" ", "\u00a0")).join(" → "),
  answer: ({ answer }) => answer,
  verdict: ({ answer }, correct) =>
    correct ? html`${renderUiIcon("check-circle")} ${t("v046_feedback_correct")}` : verdictLine(false, answer),
  reveal: ({ answer }, outcome) => fillGap(answer, outcome),
  explain: getChainLearningSteps,
  // A streak of 4 gives 10 + 2 × 4 = 18 points.
  points: ({ streak }) => 10 + 2 * streak,
  boss: () => html`${renderUiIcon("trophy")} ${runtimeUi("BOSS ×3")}`,
  results: ({ questionNum }) => ({ subtitle: `${questionNum} ${chains(questionNum)}` }),
});

/** After five right answers in a row the player gets chains of the next level, until the next mistake. */
function levelOf({ niveau, style, streak }: SeriesSession<ChainQuestion>) {
  // At the last level the index runs past the end, so `next` is undefined and the player stays at
  // `niveau`.
  const next = ADVANCED_MODE_LEVELS[ADVANCED_MODE_LEVELS.indexOf(niveau) + 1];
  return style !== "calme" && streak >= 5 && next ? next : niveau;
}

/**
 * Counts one extra cell for the question mark and spreads the cells over two rows: 5 steps make 6
 * cells in 3 columns, 6 steps make 7 cells in 4 columns.
 */
const row = ({ steps }: ChainQuestion): Markup =>
  html`<ol class="chain-sequence" style="--columns:${Math.ceil((steps.length + 1) / 2)}">${steps.map(
    ({ display }, place) => html`<li class="chain-step ${place ? "chain-op" : "chain-start"}">${display}</li>`,
  )}<li class="chain-step chain-result">?</li></ol>`;
