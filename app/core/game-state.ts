import type { Activity, Attempt, AttemptReply, GameRules } from "./activity.ts";
import { knownOperation, type Operation } from "./catalogue/tables.ts";
import type { AnswerResult, PowerupId, Question } from "./question.ts";
import type { Owner } from "./record/owner.ts";

/**
 * The classic game that is running or was played last. The object is never replaced. Fields whose type belongs to a higher area
 * are declared in that area.
 */
export interface GameState {
  niveau: string | null;
  operation: Operation | null;
  style: string | null;
  negatifs: boolean;
  score: number;
  questionNum: number;
  /** Null when there is no limit. */
  totalQuestions: number | null;
  resultats: AnswerResult[];
  /** Times are readings of the monotonic clock in milliseconds. */
  tempsDebut: number;
  reponseCorrecte: number;
  questionTexte: string;
  questionHtml: string;
  timerId: number | null;
  combo: number;
  meilleurCombo: number;
  vies: number;
  difficulteBonus: number;
  reponsesRapides: number;
  contreMontreFin: number;
  contreMontreTimerId: number | null;
  lastTickSecond: number;
  recentCorrectAnswers: number[];
  questionMode: string;
  questionBadge: string;
  questionHint: string;
  miroirQuestions: number;
  miroirReussies: number;
  bossQuestions: number;
  bossReussies: number;
  bonusQuestions: number;
  bonusReussies: number;
  powerups: Record<PowerupId, number>;
  /** While this is set, `rand` follows the seed of the round, and questions come from the frozen generator. */
  sharedRoundId: string | null;
  sharedRoundSeed: number | null;
  /** The level of the questions, if it differs from the level shown to the players; else null. */
  sharedRoundLevel: string | null;

  // Fields set at each question
  questionOperation?: Operation | null;
  reponseFracDen?: number | null;
  reponseAccept?: string[] | null;
  _isDecimal?: boolean;
  _currentLootId?: PowerupId | null;
  _revealUsed?: boolean;
  _timeBonusActive?: boolean;
  _shieldUsed?: boolean;
  _validating?: boolean;
  _vibrated3sThisQuestion?: boolean;

  /** The activity for which the game is played; null for an ordinary game. */
  activity: Activity | null;
  /** The answers that have been sent to the server or other players. */
  _submittedFor?: AnswerResult[];
  _attempt?: SentAttempt;

  // Homework, exam, friend challenge
  /** Set by a homework launcher just before it starts the game, and used once. */
  _keepHomework?: boolean;
  _homeworkId?: string | null;
  _examConfig?: ExamConfig | null;
  _challengeTarget?: number | null;

  // Ownership, saving, review
  _classicOwner?: Owner | null;
  _resultsPersisted?: boolean;
  _classicRewardId?: string | null;
  _classicRewardSource?: AnswerResult[] | null;
  _chestShown?: boolean;
  _lastResultsRenderKey?: string;
  _retryMode?: boolean;
  _retryQueue?: Question[];
  _learningReviewRestricted?: boolean;
  _partieGuardsInstalled?: boolean;
  _escapeKeyHandler?: ((event: KeyboardEvent) => void) | null;
  _beforeUnloadHandler?: ((event: BeforeUnloadEvent) => void) | null;
  _parentStartTime?: number | null;
  _parentTimeRecorded?: boolean;
}

/** An attempt in a competition, and the answers it was sent for. */
export interface SentAttempt {
  answers: AnswerResult[];
  attempt: Attempt;
  reply?: AttemptReply | undefined;
}

interface ExamConfig {
  questions: number;
  timePerQ: number;
  examName: string;
  date: string;
}

/** What every game counts anew. The answer list is a new one: by it others tell one game from the next. */
export const freshCounts = () =>
  ({
    score: 0,
    questionNum: 0,
    resultats: [],
    combo: 0,
    meilleurCombo: 0,
    vies: 3,
    difficulteBonus: 0,
    reponsesRapides: 0,
    lastTickSecond: -1,
    recentCorrectAnswers: [],
    questionMode: "normal",
    questionBadge: "",
    questionHint: "",
    miroirQuestions: 0,
    miroirReussies: 0,
    bossQuestions: 0,
    bossReussies: 0,
    bonusQuestions: 0,
    bonusReussies: 0,
    powerups: { timeBonus: 0, shield: 0, reveal: 0 },
  }) satisfies Partial<GameState>;

export const state: GameState = {
  ...freshCounts(),
  niveau: null,
  operation: null,
  style: null,
  negatifs: false,
  totalQuestions: 0,
  tempsDebut: 0,
  reponseCorrecte: 0,
  questionTexte: "",
  questionHtml: "",
  timerId: null,
  contreMontreFin: 0,
  contreMontreTimerId: null,
  sharedRoundId: null,
  sharedRoundSeed: null,
  sharedRoundLevel: null,
  activity: null,
};

/** Chooses the next game. An operation that this version does not have counts as none. */
export function chooseGame(niveau: string, operation: string, negatifs = false): void {
  Object.assign(state, { niveau, operation: knownOperation(operation), negatifs } satisfies Partial<GameState>);
}

const PLAIN: GameRules = {};

/** What differs in the current game because of its activity. */
export const gameRules = (): GameRules => state.activity?.game ?? PLAIN;

/** State of the current screen and its connections that several files write. */
interface Live {
  keyHandler: ((event: KeyboardEvent) => void) | null;
  uiTimeoutId: ReturnType<typeof setTimeout> | null;
  /** State of the seeded generator: an unsigned 32-bit integer, null outside shared rounds. */
  sharedRoundRngState: number | null;
  _classroomSubmittedRoundId: string | null;
  lastAppIssue: string;
  /** The tab of the page "S’entraîner" from which the player opened this screen, or "" when opened from elsewhere. */
  gamesTab: string;
}

export const live: Live = {
  keyHandler: null,
  uiTimeoutId: null,
  sharedRoundRngState: null,
  _classroomSubmittedRoundId: null,
  lastAppIssue: "",
  gamesTab: "",
};
