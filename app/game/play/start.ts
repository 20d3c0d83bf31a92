// The start of every classic game.

import { startActivity } from "../../core/activity.ts";
import { CONTRE_MONTRE_DUREE, STYLES, SURVIVAL_DUREE } from "../../core/catalogue/tables.ts";
import { freshGame, gameRules, live, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { GameStartOptions } from "../../core/neighbours.ts";
import { page } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { loadData } from "../../core/record/storage.ts";
import { BGM } from "../sound/bgm.ts";
import { sendRoomPresence, verifierAccesJeuParental } from "../stand-ins.ts";
import { cleanupSpecialModes } from "./clean-up.ts";
import { _supprimerGardesPartie } from "./guards.ts";
import { soloGame } from "./leave-replay.ts";
import { questionSuivante } from "./question-screen.ts";

/** The duration of games with a clock for the whole game, in seconds. */
const GAME_SECONDS: Readonly<Record<string, number>> = {
  contre_montre: CONTRE_MONTRE_DUREE,
  survival: SURVIVAL_DUREE,
  ascension: SURVIVAL_DUREE,
};

/** Starts a game with the level and the operation in `state`. Returns true if its first question is shown. */
export function choisirStyle(style: string, options: GameStartOptions = {}): boolean {
  const { activity = null, round } = options;
  if (!Object.hasOwn(STYLES, style) || !verifierAccesJeuParental()) return refuse();
  if (round && !state.operation) {
    // This player would get other questions than the rest of the round.
    page.menuPrincipal?.({ notice: runtimeUi("Cette manche demande une version plus récente de l’application.") });
    return refuse();
  }

  cleanupSpecialModes(activity ?? undefined);
  // The clean-up may have added play time and reached today's limit.
  if (!verifierAccesJeuParental()) return refuse();
  const data = loadData();
  if (activity?.game?.mayStart?.(data) === false) return refuse();

  _supprimerGardesPartie();
  BGM.game();
  state._classicOwner = currentOwner(data);
  resetGame(style, countOf(options.totalQuestions) ?? STYLES[style]!.questions);
  state.activity = activity;
  startActivity(activity ?? soloGame);
  state.sharedRoundId = round?.id ?? null;
  state.sharedRoundSeed = live.sharedRoundRngState = round?.seed ?? null;
  state.sharedRoundLevel = round?.level ?? null;
  state._challengeTarget = round?.targetScore ?? null;
  const seconds = GAME_SECONDS[style];
  if (seconds) state.contreMontreFin = performance.now() + seconds * 1000;

  gameRules().begin?.();

  page.demarrerSuiviTempsClassiqueParental?.();
  if (!gameRules().isPrivate) sendRoomPresence(data.profile, round ? "playing_round" : "playing", state.score);
  questionSuivante();
  return true;
}

/** Starts an ordinary game. The climb has its own launcher, because it changes the levels. */
export const playStyle = (style: string): unknown =>
  style === "ascension" && page.lancerAscension ? page.lancerAscension() : choisirStyle(style);

/** A refused start must not affect the next game. */
function refuse(): false {
  delete state._keepHomework;
  return false;
}

const countOf = (value: unknown): number | undefined =>
  Number.isInteger(value) && (value as number) >= 1 && (value as number) <= 999 ? (value as number) : undefined;

export function resetGame(style: string, totalQuestions: number | null): void {
  // The form of an exam has just stored its settings. In any other style they would make the game count as an exam.
  const _examConfig = style === "examen" ? state._examConfig : null;
  Object.assign(state, { ...freshGame(), style, totalQuestions, _examConfig });
  live.sharedRoundRngState = null;
}
