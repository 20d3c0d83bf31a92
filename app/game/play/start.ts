// The one way into a classic game. Launchers prepare their context in `state`, mark it, and call `choisirStyle`.

import { CONTRE_MONTRE_DUREE, STYLES, SURVIVAL_DUREE } from "../../core/catalogue/tables.ts";
import { freshCounts, type GameState, live, state } from "../../core/game-state.ts";
import type { GameStartOptions } from "../../core/neighbours.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { cleanupSpecialModes, sendRoomPresence, verifierAccesJeuParental } from "../stand-ins.ts";
import { _supprimerGardesPartie } from "./guards.ts";
import { questionSuivante } from "./question-screen.ts";

/** What a launcher can carry into its game, by the marker that carries it: how to drop it. */
const CONTEXTS = {
  _keepSharedRound() {
    state.sharedRoundId = state.sharedRoundSeed = live.sharedRoundRngState = null;
  },
  _keepStory() {
    state._storyWorldId = state._storyStageId = state._storyMinPct = state._storyMission = null;
    state._storyBoss = false;
  },
  _keepAscension() {
    state._ascensionMode = false;
  },
  _keepTraining() {
    delete state._trainingMode;
    delete state._trainingOp;
    delete state._trainingTable;
  },
  _keepSchoolWar() {
    state._schoolWarMode = false;
  },
};

type Marker = keyof typeof CONTEXTS;
export const MARKERS = Object.keys(CONTEXTS) as Marker[];

/** Seconds on the clock of the whole game. */
const GAME_SECONDS: Readonly<Record<string, number>> = {
  contre_montre: CONTRE_MONTRE_DUREE,
  survival: SURVIVAL_DUREE,
  ascension: SURVIVAL_DUREE,
};

/** Starts a game. True when its first question is on screen. */
export function choisirStyle(style: string, options: GameStartOptions = {}): boolean {
  const kept = MARKERS.filter((marker) => state[marker]);
  const mission = options.storyMission ?? state._storyMission ?? null;
  if (!Object.hasOwn(STYLES, style) || !verifierAccesJeuParental()) return refuse(kept);

  cleanupSpecialModes();
  // It may just have booked the minutes that were left for today.
  if (!verifierAccesJeuParental()) {
    setOnlineMode();
    state._ascensionPractice = null;
    return refuse(MARKERS);
  }
  const data = loadData();
  const { dailyPractice = null, ascensionPractice = null, onlineMode } = options;
  if (dailyPractice && !page.validateDailyPracticeContext?.(dailyPractice, data)) return refuse(kept);

  _supprimerGardesPartie();
  page.BGM?.game?.();
  const { playerId, accountToken } = data.profile;
  state._classicOwner = { playerId: playerId || "", accountToken: accountToken || "" };
  resetGame(style, countOf(options.totalQuestions) ?? STYLES[style]!.questions);
  state._dailyPractice = dailyPractice && { ...dailyPractice };
  state._ascensionPractice = ascensionPractice;
  dropContexts(MARKERS.filter((marker) => !kept.includes(marker)));
  if (kept.includes("_keepStory")) state._storyMission = mission;
  if (state.sharedRoundId !== "friend-challenge") delete state._challengeTarget;
  setOnlineMode(onlineMode);
  if (onlineMode === "schoolwar") state._schoolWarMode = true;
  const seconds = GAME_SECONDS[style];
  if (seconds) state.contreMontreFin = performance.now() + seconds * 1000;

  page.demarrerSuiviTempsClassiqueParental?.();
  if (!dailyPractice) sendRoomPresence(data.profile, state.sharedRoundId ? "playing_round" : "playing", 0);
  questionSuivante();
  return true;
}

/** A start that does not happen leaves nothing behind that a later game would run on, such as an old seed. */
function refuse(dropped: readonly Marker[]): false {
  dropContexts(dropped);
  delete state._keepHomework;
  return false;
}

export function dropContexts(markers: readonly Marker[]): void {
  for (const marker of markers) CONTEXTS[marker]();
  for (const marker of MARKERS) delete state[marker];
}

export function setOnlineMode(mode?: string): void {
  state._duelMode = mode === "duel";
  state._brMode = mode === "br";
  state._salonMode = mode === "salon";
  state._coopMode = mode === "coop";
  state._tournamentMode = mode === "tournament";
}

const countOf = (value: unknown): number | undefined =>
  Number.isInteger(value) && (value as number) >= 1 && (value as number) <= 999 ? (value as number) : undefined;

export function resetGame(style: string, totalQuestions: number): void {
  Object.assign(state, {
    ...freshCounts(),
    style,
    totalQuestions,
    _revealUsed: false,
    _resultsPersisted: false,
    _trainingResultsSubmitted: false,
    _chestShown: false,
    _storyResultCache: null,
    _dailyPractice: null,
    _ascensionPractice: null,
  } satisfies Partial<GameState>);
  delete state._lastResultsRenderKey;
  delete state._retryMode;
  delete state._retryQueue;
  // Outside an exam its settings would make a game pass for one.
  if (style !== "examen") delete state._examConfig;
}
