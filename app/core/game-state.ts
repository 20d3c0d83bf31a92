import type { Activity, Attempt, AttemptReply, GameRules } from "./activity.ts";
import { knownOperation, type Operation } from "./catalogue/tables.ts";
import type { AnswerResult, PowerupId, Question } from "./question.ts";
import type { Owner } from "./record/owner.ts";

/**
 * The classic game that is running or was played last. The object is never replaced. Fields whose type belongs to a higher area
 * are declared in that area.
 */
export interface GameState extends SingleGame {
  niveau: string | null;
  operation: Operation | null;
  style: string | null;
  negatifs: boolean;
  /** Null when there is no limit. */
  totalQuestions: number | null;
  /** Times are readings of the monotonic clock in milliseconds. */
  tempsDebut: number;
  timerId: number | null;
  contreMontreTimerId: number | null;

  /** The answers that have been sent to the server or other players. */
  _submittedFor?: AnswerResult[];
  _attempt?: SentAttempt;
  /** Set by a homework launcher just before it starts the game, and used once. */
  _keepHomework?: boolean;
  _homeworkId?: string | null;

  _classicOwner?: Owner | null;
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

/** The fields of the current question, or their values before the first one. */
export const fieldsOfQuestion = (question: Partial<Question> = {}) => ({
  questionTexte: question.texte ?? "",
  questionHtml: question.html ?? "",
  questionOperation: question.operation ?? null,
  reponseCorrecte: question.reponse ?? 0,
  reponseFracDen: question.fracDen ?? null,
  reponseAccept: question.accept ?? null,
  _isDecimal: question._decimal ?? false,
  questionMode: question.special ?? "normal",
  questionBadge: question.specialLabel ?? "",
  questionHint: question.specialHint ?? "",
  _currentLootId: question._lootId ?? null,
  _revealUsed: false,
  _timeBonusActive: false,
  _shieldUsed: false,
  lastTickSecond: -1,
  _vibrated3sThisQuestion: false,
});

/** Every field that belongs to a single game, with its first value. Other code recognises a new game by its new answer list. */
export const freshGame = () => ({
  ...fieldsOfQuestion(),
  score: 0,
  questionNum: 0,
  resultats: [] as AnswerResult[],
  combo: 0,
  meilleurCombo: 0,
  vies: 3,
  difficulteBonus: 0,
  reponsesRapides: 0,
  recentCorrectAnswers: [] as number[],
  miroirQuestions: 0,
  miroirReussies: 0,
  bossQuestions: 0,
  bossReussies: 0,
  bonusQuestions: 0,
  bonusReussies: 0,
  powerups: { timeBonus: 0, shield: 0, reveal: 0 } as Record<PowerupId, number>,
  /** When the clock of the game ends, as a reading of the monotonic clock. */
  contreMontreFin: 0,
  /** The activity for which the game is played; null for an ordinary game. */
  activity: null as Activity | null,
  /** While this is set, `rand` follows the seed of the round, and questions come from the frozen generator. */
  sharedRoundId: null as string | null,
  sharedRoundSeed: null as number | null,
  /** The level of the questions, if it differs from the level shown to the players; else null. */
  sharedRoundLevel: null as string | null,
  /** The score to beat in a friend's challenge. */
  _challengeTarget: null as number | null,
  _examConfig: null as ExamConfig | null,
  _retryMode: false,
  _retryQueue: [] as Question[],
  _validating: false,
  _resultsPersisted: false,
  _classicRewardId: null as string | null,
  _classicRewardSource: null as AnswerResult[] | null,
  _chestShown: false,
  _lastResultsRenderKey: "",
});

type SingleGame = ReturnType<typeof freshGame>;

export const state: GameState = {
  ...freshGame(),
  niveau: null,
  operation: null,
  style: null,
  negatifs: false,
  totalQuestions: 0,
  tempsDebut: 0,
  timerId: null,
  contreMontreTimerId: null,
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
