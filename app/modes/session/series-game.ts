// A series asks questions at a school level and in a style. A game only provides its questions; menus, header, clocks,
// feedback, results and rewards are shared. This is a complete game:
//
//     export const menuSuiteLogique = seriesGame<Sequence>({
//       id: "suite_logique",
//       title: () => `🔢 ${t("sequence")}`,
//       inputId: "seqInput",
//       question: ({ niveau }) => genererSuite(niveau),
//       show: (suite) => html`<h2 class="question-text is-long">…</h2>${cells(suite)}`,
//       read: ({ seq }) => `Quel nombre complète la suite ? ${seq.join(", ")}`,
//       answer: (suite) => suite.answer,
//       explain: getSequenceLearningSteps,
//       points: ({ streak }) => 10 + streak,
//     });
//     offer({ menuSuiteLogique });

import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Fragment, Markup } from "../../core/screen/markup.ts";
import type { LearningSession, Outcome } from "./learning.ts";
import type { CustomModeBadgePayload } from "./mode-badge-rules.ts";
import type { SeriesRules } from "./styles.ts";

export interface SeriesSession<Question> extends LearningSession {
  niveau: Niveau;
  style: string;
  score: number;
  correctes: number;
  /** The current number of right answers in a row, this answer included. */
  streak: number;
  bestStreak: number;
  /** Null means no limit. */
  lives: number | null;
  questionNum: number;
  /** Null means no limit. */
  totalQuestions: number | null;
  startTime: number;
  isExamen: boolean;
  /** Every seventh question of a game with `boss`, except in the calm style. */
  isBoss: boolean;
  question?: Question;
  /** All questions so far, as text. */
  asked: string[];
  /** The remaining seconds of the question when the answer was given, with decimals. */
  secondsLeft: number;
  /** The last typed answer. */
  typed: readonly string[];
  /** The time for the last question has run out. */
  timedOut: boolean;
  /** The questions with right answers, oldest first. */
  solved: Question[];
  /** The other questions with the typed answers. `given` is "" when the time ran out. */
  missed: { number: number; question: Question; given: string }[];
  _endTime?: number;
  _resultsSubmitted?: boolean;
}

export interface AnswerField {
  id: string;
  /** The text before the field, for example "X =". */
  label: string;
}

export interface SeriesGame<Question> {
  /** A key of `LEARNING_ACTIVITY_LABELS`, also used by homework and badges. */
  id: string;
  /** May begin with an emoji, which is replaced by an icon. */
  title: () => string;
  /** The title during the questions. Default: `title`. */
  heading?: () => string;
  /** Shown below the title in the menu of levels. */
  subtitle?: () => string;
  /** Default: all levels from 6ème on. */
  levels?: readonly Niveau[];
  /** The styles in the order of their cards. Default: all seven. */
  styles?: readonly string[];
  /** The text on the card of a style, if the game changes the usual rules. */
  styleText?: (style: string) => string;
  /** The name of the questions in the results, in the player's language: "{n|équation|équations}". */
  items?: (count: number) => string;

  /** Called with a new session before its first question. */
  begin?: (session: SeriesSession<Question>) => void;
  question: (session: SeriesSession<Question>) => Question;
  /** Everything above the answer field. A calculation gets the class `question-text`, which makes it the largest element. */
  show: (question: Question, session: SeriesSession<Question>) => Markup;
  /** The question for screen readers, with everything that is needed for the answer. */
  read: (question: Question, session: SeriesSession<Question>) => string;
  /** The question in one line, for the mistakes of an exam. Default: `read`. */
  written?: (question: Question) => string;
  /** The id of the answer field, by which the shell recognises a running game, or several fields with their labels. */
  inputId: string | ((question: Question) => readonly AnswerField[]);
  /** The right answer, if it is a single integer. */
  answer?: (question: Question) => number;
  /** Checks other kinds of answers. Returns undefined for a text that is no answer, which does not count. */
  judge?: (typed: readonly string[], question: Question) => boolean | undefined;
  /** The right answer as text. Default: `answer`. */
  solution?: (question: Question) => string;
  /** The feedback on an answer. Default: "✓ Bonne réponse !" or "La réponse attendue était 12." */
  verdict?: (question: Question, correct: boolean, session: SeriesSession<Question>) => Fragment;
  /** Changes the drawn question, for example by writing the answer into its gap. */
  reveal?: (question: Question, outcome: Outcome) => void;
  /** Shows the right answer after a mistake in the calm style as well. Default: only in the explanation. */
  showsAnswer?: boolean;
  /** The explanation of the solution, as steps or as markup. */
  explain: (question: Question) => readonly string[] | Markup;
  /** Opens the explanation after a mistake, except in the calm style, and waits for the player. */
  explainsMistakes?: boolean;
  /** The first mistake ends the game. Its results show the right answer. */
  endsAtMistake?: boolean;
  /** The points for a right answer. A boss always brings 30. */
  points: (session: SeriesSession<Question>, question: Question) => number;

  /** The banner of boss questions. Without it there are none. */
  boss?: () => Fragment;
  /** The badge in the header. Default: the name of the game. */
  heroBadge?: (session: SeriesSession<Question>) => string;
  /** Replaces "3/20 • Score : 12 • …" below the title. */
  head?: (session: SeriesSession<Question>) => Fragment;
  /** The time for each question. When it runs out, the question counts as a mistake. 0 seconds: no clock. */
  clock?: QuestionClock<Question>;
  /** Milliseconds until the next question. Default: 600 and 1200. */
  pause?: { right: number; wrong: number };
  /** Replaces the number of questions and lives of the style. */
  rules?: (style: string) => SeriesRules;

  /** Additional data for the badges. */
  badges?: (session: SeriesSession<Question>) => CustomModeBadgePayload;
  results?: (session: SeriesSession<Question>) => SeriesResults;
}

export interface QuestionClock<Question> {
  seconds: (session: SeriesSession<Question>) => number;
  /** Shows 14.5 instead of 15. */
  tenths?: boolean;
  /** The remaining seconds from which the clock is shown as urgent, in two steps. */
  soon: number;
  last: number;
}

/** Changes of the results screen. */
export interface SeriesResults {
  title?: string;
  subtitle?: string;
  heroBadge?: string;
  icon?: string;
  /** Replaces "Meilleur combo : 5 • Vies restantes : ♥♥". */
  stats?: Fragment;
  /** Shown below the points. */
  more?: Fragment;
}

/** Opens the menu of levels when no level is given. */
export type SeriesLauncher = (niveau?: string | null, style?: string | null) => void;
