import type { AnswerResult, PowerupId, Question } from "./question.ts";

/** The classic game that is running or was played last. One object for the life of the page, never replaced. */
export interface GameState {
  niveau: string | null;
  operation: string | null;
  style: string | null;
  negatifs: boolean;
  score: number;
  questionNum: number;
  totalQuestions: number;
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
  /** While it is set, `rand` follows the round's seed and questions come from the frozen generator. */
  sharedRoundId: string | null;
  sharedRoundSeed: number | null;

  // Set at each question.
  questionOperation?: string | null;
  reponseFracDen?: number | null;
  reponseAccept?: string[] | null;
  _isDecimal?: boolean;
  _currentLootId?: PowerupId | null;
  _revealUsed?: boolean;
  _timeBonusActive?: boolean;
  _shieldUsed?: boolean;
  _validating?: boolean;
  _vibrated3sThisQuestion?: boolean;

  // Start markers, one use each: a launcher sets them in the turn in which it starts the game.
  _keepSharedRound?: boolean;
  _keepSchoolWar?: boolean;
  _keepStory?: boolean;
  _keepAscension?: boolean;
  _keepTraining?: boolean;
  _keepHomework?: boolean;

  // Online play
  _duelMode?: boolean;
  _duelRoomCode?: string | null;
  _brMode?: boolean;
  _brLobbyId?: string | null;
  _brRoundNum?: number | null;
  _brActiveRoundKey?: string | null;
  _salonMode?: boolean;
  _salonLevel?: string | null;
  _salonRoundNum?: number | null;
  _salonSubmittedRound?: number | null;
  _coopMode?: boolean;
  _coopCode?: string | null;
  _coopRoom?: unknown;
  _tournamentMode?: boolean;
  _schoolWarMode?: boolean;
  _schoolWarInfo?: unknown;
  _schoolWarTheme?: unknown;
  _schoolWarResult?: unknown;
  /** Answers of the school-war or class-battle attempt that was sent. Whoever sends one looks here first: three a day. */
  _attemptSentFor?: AnswerResult[];

  // Guided learning and training
  _storyWorldId?: string | null;
  _storyStageId?: string | null;
  _storyBoss?: boolean | null;
  _storyMinPct?: number | null;
  _storyMission?: unknown;
  _ascensionMode?: boolean;
  _ascensionPalier?: number;
  _ascensionPalierQ?: number;
  _ascensionMaxLevel?: number;
  _ascensionConcoursDone?: boolean;
  _ascensionPractice?: unknown;
  _dailyPractice?: unknown;
  _trainingMode?: boolean;
  _trainingOp?: string | null;
  _trainingTable?: number | null;

  // Homework, exam, friend challenge
  _homeworkId?: string | null;
  _homeworkContext?: unknown;
  _homeworkReplay?: unknown;
  _examConfig?: ExamConfig | null;
  _challengeTarget?: number | null;
  _lastChallengeSeed?: number | null;

  // Ownership, saving, review
  _classicOwner?: { playerId: string; accountToken: string } | null;
  _resultsPersisted?: boolean;
  _classicRewardId?: string | null;
  _classicRewardSource?: AnswerResult[] | null;
  _classicChest?: unknown;
  _chestShown?: boolean;
  _trainingResultsSubmitted?: boolean;
  _storyResultCache?: unknown;
  _lastResultsRenderKey?: string;
  _retryMode?: boolean;
  _retryQueue?: Question[];
  _learningReviewPractice?: unknown;
  _learningReviewRestricted?: boolean;
  _partieGuardsInstalled?: boolean;
  _escapeKeyHandler?: ((event: KeyboardEvent) => void) | null;
  _beforeUnloadHandler?: ((event: BeforeUnloadEvent) => void) | null;
  _parentStartTime?: number | null;
  _parentTimeRecorded?: boolean;
}

export interface ExamConfig {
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
};

/** What several files write about the current screen and its live connections. */
export interface Live {
  keyHandler: ((event: KeyboardEvent) => void) | null;
  uiTimeoutId: ReturnType<typeof setTimeout> | null;
  /** Name of the self-refreshing screen on display; its timer redraws only while the name is unchanged. */
  activeScreen: string;
  /** The seeded generator: an unsigned 32-bit whole number, null outside shared rounds. */
  sharedRoundRngState: number | null;
  roomEventSource: LiveStream | null;
  roomEventReconnectDelay: number;
  latestSharedRoundSummary: unknown;
  latestSharedRoundDetails: unknown;
  latestSharedRoomData: unknown;
  _currentTeacherView: "pilotage" | "live";
  discoveredClassroomRooms: unknown[];
  _classroomSubmittedRoundId: string | null;
  matchmakingEventSource: LiveStream | null;
  duelEventSource: LiveStream | null;
  brEventSource: LiveStream | null;
  permanentRoomEventSource: LiveStream | null;
  duelState: unknown;
  coopState: { code: string; room?: unknown } | null;
  brLobbyState: unknown;
  permanentRoomState: unknown;
  _brLastAnnouncedPlayerCount: number;
  _classBattleMode: boolean;
  _classBattleBattleId: string | null;
  _classBattleClassId: string | null;
  _classBattleResult: unknown;
  lastAppIssue: string;
}

export interface LiveStream {
  close(): void;
}

export const live: Live = {
  keyHandler: null,
  uiTimeoutId: null,
  activeScreen: "",
  sharedRoundRngState: null,
  roomEventSource: null,
  roomEventReconnectDelay: 1000,
  latestSharedRoundSummary: null,
  latestSharedRoundDetails: null,
  latestSharedRoomData: null,
  _currentTeacherView: "pilotage",
  discoveredClassroomRooms: [],
  _classroomSubmittedRoundId: null,
  matchmakingEventSource: null,
  duelEventSource: null,
  brEventSource: null,
  permanentRoomEventSource: null,
  duelState: null,
  coopState: null,
  brLobbyState: null,
  permanentRoomState: null,
  _brLastAnnouncedPlayerCount: -1,
  _classBattleMode: false,
  _classBattleBattleId: null,
  _classBattleClassId: null,
  _classBattleResult: null,
  lastAppIssue: "",
};
