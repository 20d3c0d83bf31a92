// One calculation after the other, each with less time than the last. The first mistake ends the game.
import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { seriesGame } from "../session/series.ts";
import type { SeriesSession } from "../session/series-game.ts";
import { calculation } from "./calculation.ts";
import { genClmQuestion, levelAfter, paceOf, secondsFor, type TimeAttackQuestion } from "./time-attack.ts";

interface RaceQuestion extends TimeAttackQuestion {
  /**
   * The level on which this question was drawn. It rises during the race, so the header reads it
   * from the question and not from the level chosen at the start.
   */
  level: Niveau;
}
type Race = SeriesSession<RaceQuestion>;

export const lancerContreMontrePro = seriesGame<RaceQuestion>({
  id: "contre_montre_pro",
  title: () => `⚡ ${t("timeAttack")}`,
  styles: ["normal", "endurant", "expert"],
  // The styles only differ in the available time.
  styleText: (style) =>
    runtimeUi(
      "{first} secondes par calcul au début, {least} à la fin. À la première erreur, c’est fini.",
      paceOf(style),
    ),
  // Neither a number of questions nor lives limit the race; `endsAtMistake` below does.
  rules: () => ({ totalQuestions: null, lives: null }),
  inputId: "clmInput",
  // Difficulty grows in two ways: the level climbs with the question number, and the bonus rises
  // by one every three questions. Question number 7 gives bonus 2.
  question({ niveau, style, questionNum }) {
    const level = levelAfter(niveau, style, questionNum);
    return { ...genClmQuestion(level, Math.floor(questionNum / 3)), level };
  },
  heroBadge: ({ questionNum }) => `Q${questionNum}`,
  // The replacement works on the joined line and puts a no-break space before each colon, so that
  // a colon never starts a new line.
  head: ({ questionNum, score, question }) =>
    [
      runtimeUi("Question {v0}", { v0: questionNum }),
      runtimeUi("Score : {v0}", { v0: score }),
      runtimeUi("Niveau : {level}", { level: NIVEAUX[question!.level].label }),
    ]
      .join(" • ")
      .replaceAll(" :", "\u00a0:"),
  show: ({ texte }) =>
    html`<p class="clm-hint">${runtimeUi("Difficulté croissante • Temps qui diminue • Une erreur = fin !")}</p>${calculation(`${texte} = ?`)}`,
  read: ({ texte }) => texte,
  answer: ({ answer }) => answer,
  clock: { seconds: ({ style, questionNum }) => secondsFor(style, questionNum), tenths: true, soon: 5, last: 3 },
  points,
  // Uses the same function as the score, so the announced points follow the same formula.
  verdict: (_question, _correct, session) => `+${points(session)}`,
  pause: { right: 400, wrong: 0 },
  endsAtMistake: true,
  // No explanation steps, because a mistake ends the race and `lastQuestion` shows the right
  // answer with the results.
  explain: () => [],
  // The race has no natural end, so ten right answers in a row count as perfect.
  badges: ({ bestStreak }) => ({ completed: true, perfect: bestStreak >= 10 }),
  // The icon depends on how far the race went: a rocket up to question 5, a brain from 6 to 10, a
  // trophy beyond.
  results: (race) => ({
    title: runtimeUi("{title} — Terminé !", { title: `⚡ ${t("timeAttack")}` }),
    heroBadge: t("sm_badge_game_over"),
    icon: race.questionNum > 10 ? "trophy" : race.questionNum > 5 ? "brain" : "rocket",
    stats: rightAnswers(race),
    more: lastQuestion(race),
  }),
});

/** Each remaining second brings two points. */
function points({ secondsLeft }: Race): number {
  // At least one point is added to the basic ten, even at the last moment. With 7.3 seconds left,
  // 14.6 rounds to 15 and the answer brings 25; with 0.2 seconds left it brings 11.
  return 10 + Math.max(1, Math.round(2 * secondsLeft));
}

const rightAnswers = ({ correctes: n }: Race): string =>
  n === 0 ? runtimeUi("Aucune réponse correcte") : runtimeUi("{n} {n|réponse correcte|réponses correctes}", { n });

/**
 * The session still holds the question that ended the race. `timedOut` separates an answer that
 * came too late from a wrong one.
 */
function lastQuestion({ question, timedOut }: Race): Markup {
  const { texte, answer } = question!;
  const reason = timedOut ? runtimeUi("⏱ Temps écoulé") : runtimeUi("❌ Mauvaise réponse");
  const said = runtimeUi("{v0} — La bonne réponse était {v1}", { v0: reason, v1: answer });
  return html`<p>${renderUiLabel(said)}</p><p class="feedback-question num">${texte} = <mark>${answer}</mark></p>`;
}
