// A series: questions at a school level and in a style, one after the other. A game brings its questions; menus, head,
// clocks, feedback, results and rewards are the same for all. This is a whole game:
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
  /** Current run of right answers, this answer included. */
  streak: number;
  bestStreak: number;
  /** Null: no limit. */
  lives: number | null;
  questionNum: number;
  /** Null: no limit. */
  totalQuestions: number | null;
  startTime: number;
  isExamen: boolean;
  /** Every seventh question of a game with `boss`, never in the calm style. */
  isBoss: boolean;
  question?: Question;
  /** All questions until now, as texts. */
  asked: string[];
  /** Of the clock of the question, when the answer came. Fractions count. */
  secondsLeft: number;
  /** What was typed last. */
  typed: readonly string[];
  /** The time of the last question ran out. */
  timedOut: boolean;
  /** The questions that were answered right, oldest first. */
  solved: Question[];
  /** The others, with what was typed: "" when the time ran out. */
  missed: { number: number; question: Question; given: string }[];
  _endTime?: number;
  _resultsSubmitted?: boolean;
}

export interface AnswerField {
  id: string;
  /** Stands before the field: "X =". */
  label: string;
}

export interface SeriesGame<Question> {
  /** Key of `LEARNING_ACTIVITY_LABELS`. Homework and badges know the game by it too. */
  id: string;
  /** May begin with an emoji, which becomes an icon. */
  title: () => string;
  /** Title of the questions; left out, the same. */
  heading?: () => string;
  /** Below the title on the menu of levels. */
  subtitle?: () => string;
  /** Left out: from 6ème on. */
  levels?: readonly Niveau[];
  /** In the order of their cards. Left out: all seven. */
  styles?: readonly string[];
  /** What the card of a style says, where this game plays it in its own way. */
  styleText?: (style: string) => string;
  /** What questions are called in the results, in the player's language: "{n|équation|équations}". */
  items?: (count: number) => string;

  /** A new session, before its first question. */
  begin?: (session: SeriesSession<Question>) => void;
  question: (session: SeriesSession<Question>) => Question;
  /** All that stands above the answer. The page's one large thing is the calculation: `question-text`. */
  show: (question: Question, session: SeriesSession<Question>) => Markup;
  /** The question as it is heard, with all that the answer needs. It is said after the verdict on the last one. */
  read: (question: Question, session: SeriesSession<Question>) => string;
  /** The question in one line, for the mistakes of an exam. Left out: as it is heard. */
  written?: (question: Question) => string;
  /** The field of the answer, by whose id the shell knows that a game is on screen; or several, with their labels. */
  inputId: string | ((question: Question) => readonly AnswerField[]);
  /** The right answer where it is one whole number. */
  answer?: (question: Question) => number;
  /** Other answers: undefined for a text that is none, which is ignored. */
  judge?: (typed: readonly string[], question: Question) => boolean | undefined;
  /** The right answer as a text; left out, it is `answer`. */
  solution?: (question: Question) => string;
  /** The line after an answer. Left out: "✓ Bonne réponse !" or "La réponse attendue était 12." */
  verdict?: (question: Question, correct: boolean, session: SeriesSession<Question>) => Fragment;
  /** Changes what `show` drew, for example writes the number into its gap. */
  reveal?: (question: Question, outcome: Outcome) => void;
  /** In the calm style, too, a mistake is followed by the answer at once. Left out: it stands in the explanation only. */
  showsAnswer?: boolean;
  /** How it is solved: steps, or markup of its own. */
  explain: (question: Question) => readonly string[] | Markup;
  /** Outside the calm style the explanation opens by itself after a mistake, below the verdict, and waits. */
  explainsMistakes?: boolean;
  /** A mistake ends the game at once. Its results say what would have been right. */
  endsAtMistake?: boolean;
  /** For a right answer; a boss is worth 30. */
  points: (session: SeriesSession<Question>, question: Question) => number;

  /** Banner of the boss questions. Without it there are none. */
  boss?: () => Fragment;
  /** Badge in the head; left out, the game's name. */
  heroBadge?: (session: SeriesSession<Question>) => string;
  /** Replaces "3/20 • Score : 12 • …" below the title. */
  head?: (session: SeriesSession<Question>) => Fragment;
  /** Time for each question. Running out of it is a mistake. 0 seconds: no clock. */
  clock?: QuestionClock<Question>;
  /** Milliseconds until the next question. Left out: 600 and 1200. */
  pause?: { right: number; wrong: number };
  /** Replaces questions and lives of the style. */
  rules?: (style: string) => SeriesRules;

  /** Joins what the badges are told. */
  badges?: (session: SeriesSession<Question>) => CustomModeBadgePayload;
  results?: (session: SeriesSession<Question>) => SeriesResults;
}

export interface QuestionClock<Question> {
  seconds: (session: SeriesSession<Question>) => number;
  /** Shown as 14.5 instead of 15. */
  tenths?: boolean;
  /** Seconds left from which on it gets urgent, in two steps. */
  soon: number;
  last: number;
}

/** What differs on the results screen. */
export interface SeriesResults {
  title?: string;
  subtitle?: string;
  heroBadge?: string;
  icon?: string;
  /** Replaces "Meilleur combo : 5 • Vies restantes : ♥♥". */
  stats?: Fragment;
  /** Below the points. */
  more?: Fragment;
}

/** Without a level the menu of levels opens. */
export type SeriesLauncher = (niveau?: string | null, style?: string | null) => void;
