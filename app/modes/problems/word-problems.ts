// The game of word problems: a short story with a question that is answered by a number.
import { LEVELS } from "../../core/catalogue/tables.ts";
import { t } from "../../core/language/legacy-text.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { html } from "../../core/screen/markup.ts";
import { rightAnswers } from "../session/exam-mistakes.ts";
import { livesLeft } from "../session/results.ts";
import { seriesGame } from "../session/series.ts";
import { joined } from "../session/series-head.ts";
import { answerWithUnit } from "./amount.ts";
import { _resetProblemRecentMemory, createProblemForLevel } from "./bank.ts";
import { judgeProblemAnswer } from "./judge-answer.ts";
import { frenchContext, presentWordProblem, type WordProblem } from "./problem.ts";
import { problemRows } from "./problem-ui-rows.ts";
import { shownWorking } from "./working.ts";

addUiRows("problems", problemRows);

const menuProblemes = seriesGame<WordProblem>({
  id: "problemes",
  title: () => `📚 ${t("problems")}`,
  heading: () => t("sm_problems_title"),
  subtitle: () => t("sm_problems_subtitle"),
  heroBadge: () => t("sm_badge_program_fr"),
  levels: LEVELS,
  items: (n) => runtimeUi("{n|problème|problèmes}", { n }),
  begin: _resetProblemRecentMemory,
  question: ({ niveau }) => createProblemForLevel(niveau),
  show(problem) {
    const { context, text, hint } = presentWordProblem(problem);
    return html`<div class="story"><p class="panel-kicker">${context}</p>
<h2 class="question-text is-long">${unbroken(text)}</h2>
<p class="panel-desc">${renderUiIcon("hint")} <strong>${runtimeUi("Indice :")}</strong> ${unbroken(hint)}</p></div>`;
  },
  read(problem) {
    const { text, hint } = presentWordProblem(problem);
    return `${text} ${runtimeUi("Indice :")} ${hint}`;
  },
  written: (problem) => unbroken(presentWordProblem(problem).text),
  solution: (problem) => answerWithUnit(presentWordProblem(problem)),
  inputId: "problemInput",
  judge: ([typed], problem) => judgeProblemAnswer(typed ?? "", problem),
  verdict(problem, correct) {
    const shown = presentWordProblem(problem);
    const answer = answerWithUnit(shown);
    return renderUiLabel(
      correct
        ? runtimeUi("✅ Bravo ! Réponse correcte{detail}.", { detail: shown.unit && ` (${answer})` })
        : runtimeUi("❌ Réponse attendue : {answer}.", { answer }),
    );
  },
  showsAnswer: true,
  explain(problem) {
    const shown = presentWordProblem(problem);
    return [
      ...shownWorking(shown.working).map(unbroken),
      runtimeUi("La réponse est {answer}.", { answer: answerWithUnit(shown) }),
    ];
  },
  pause: { right: 700, wrong: 1200 },
  points: ({ streak }) => 12 + Math.min(8, streak),
  badges({ solved }) {
    const contextCounts: Record<string, number> = {};
    for (const theme of solved.map(frenchContext)) contextCounts[theme] = (contextCounts[theme] ?? 0) + 1;
    return { contextCounts };
  },
  results: (session) => ({
    stats: joined([
      rightAnswers(session),
      unbroken(runtimeUi("Meilleur combo : {combo}", { combo: session.bestStreak })),
      ...(session.lives === null ? [] : [livesLeft(session.lives)]),
    ]),
  }),
});

offerScreens({ menuProblemes });
