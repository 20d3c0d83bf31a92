// Games that start with a single press. Their level, operation and style are chosen here.

import {
  isOperationAllowedForLevel,
  LEVELS,
  type Niveau,
  OPERATION_FIRST_LEVEL,
  STYLES,
} from "../../core/catalogue/tables.ts";
import { chooseGame } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { choisirStyle, playStyle } from "../play/start.ts";
import { dailyPracticeLevel } from "../progress/practice-stats.ts";
import { verifierAccesJeuParental } from "../stand-ins.ts";
import { menuNiveau } from "./solo-setup.ts";

/** Repeats the last game. Returns false only if the parents' time limit is reached. */
export function lancerPartieRapide(): unknown {
  if (!verifierAccesJeuParental()) return false;
  const last = loadData().historique.at(-1);
  if (last && page.replayLearningActivity?.(last)) return true;
  const style = last?.style || "normal";
  const operation = last?.operation || "addition";
  // Online matches and unknown activities cannot be started here.
  if (!last || !Object.hasOwn(STYLES, style) || !Object.hasOwn(OPERATION_FIRST_LEVEL, operation)) return menuNiveau();
  chooseGame(last.niveau || "ce1", operation, last["negatifs"] === true);
  return playStyle(style);
}

/**
 * The first game of a new player: five additions. The player was promised a game without time pressure, so it is a calm one in
 * the lycée, where the normal clock is short.
 */
export function lancerDecouverteRapide(): boolean {
  const { settings, profile } = loadData();
  const niveau = settings.defaultLevel || profile.teacherClassLevel;
  chooseGame(niveau, "addition");
  const isLycee = LEVELS.indexOf(niveau as Niveau) >= LEVELS.indexOf("2nde");
  return choisirStyle(isLycee ? "calme" : "normal", { totalQuestions: 5 });
}

/** Five calm questions for an operation. Returns false if the player's level does not have it. */
export function lancerRevisionCiblee(operation: string): boolean {
  const niveau = dailyPracticeLevel(loadData());
  if (!isOperationAllowedForLevel(operation, niveau)) return false;
  chooseGame(niveau, operation);
  return choisirStyle("calme", { totalQuestions: 5 });
}
