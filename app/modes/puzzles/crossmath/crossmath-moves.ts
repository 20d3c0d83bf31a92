// The moves in a grid of cross numbers. Each move changes the session and returns a text for screen readers, or undefined when
// nothing has changed.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { playClock } from "../../../core/play-clock.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { shuffled } from "../../../rules/draws.ts";
import {
  crossmathHintEquation,
  getCrossmathHint,
  getCrossmathValidation,
} from "../../../rules/puzzles/crossmath-check.ts";
import type { CrossmathEquation, CrossmathPuzzle } from "../../../rules/puzzles/crossmath-grid.ts";
import type { SpecialModeSession } from "../../session/session.ts";
import { tfxMiniLevel } from "../../session/short-game.ts";

export interface CrossmathSession extends SpecialModeSession, CrossmathPuzzle {
  niveau: ReturnType<typeof tfxMiniLevel>;
  style: "calme" | "normal";
  /** One entry for each empty cell. */
  placed: (number | null)[];
  bank: readonly number[];
  bankUsed: boolean[];
  selectedBank: number | null;
  /** A cell was pressed before a number was selected. */
  missesNumber: boolean;
  zen: boolean;
  /** The number of completed but wrong grids. */
  errors: number;
  hintsUsed: number;
  /** The last hint, in French, and the equation that it explains. */
  helpText: string;
  hinted: CrossmathEquation | undefined;
  showErrors: boolean;
  completed: boolean;
  /** The number of cells that the player had right, before the solution was shown. */
  correctes: number;
  startTime: number;
  endTime?: number;
}

export function newCrossmathSession(puzzle: CrossmathPuzzle, wantsZen: boolean): CrossmathSession {
  const zen = wantsZen || puzzle.difficulty === "initiation";
  return {
    ...puzzle,
    niveau: tfxMiniLevel(),
    style: zen ? "calme" : "normal",
    placed: puzzle.answers.map(() => null),
    bank: shuffled(puzzle.answers),
    bankUsed: puzzle.answers.map(() => false),
    selectedBank: null,
    missesNumber: false,
    zen,
    lives: zen ? null : puzzle.lives,
    errors: 0,
    hintsUsed: 0,
    helpText: "",
    hinted: undefined,
    showErrors: false,
    completed: false,
    correctes: 0,
    startTime: playClock(),
  };
}

export const isLost = ({ lives }: CrossmathSession): boolean => lives !== null && lives <= 0;
export const isOver = (session: CrossmathSession): boolean => session.completed || isLost(session);

export const elapsedSeconds = ({ startTime, endTime = playClock() }: CrossmathSession): number =>
  Math.max(0, Math.floor((endTime - startTime) / 1000));

/** Selects a number or cancels the selection. */
export function cmClickBank(session: CrossmathSession, index: number): string | undefined {
  if (session.bankUsed[index] !== false) return;
  const isChosen = session.selectedBank === index;
  session.selectedBank = isChosen ? null : index;
  session.missesNumber = false;
  return isChosen
    ? runtimeUi("Sélection annulée.")
    : runtimeUi("Nombre {v0} sélectionné. Choisis une case vide pour le placer.", { v0: session.bank[index]! });
}

/** Places the selected number, or removes the one in the cell. */
export function cmClickCell(session: CrossmathSession, blank: number): string | undefined {
  const { placed, bank, bankUsed, selectedBank } = session;
  const present = placed[blank];
  if (present === undefined) return;
  if (present === null && selectedBank === null) {
    session.missesNumber = true;
    return runtimeUi("Aucun nombre sélectionné. Sélectionne d'abord un nombre dans la banque.");
  }
  session.selectedBank = null;
  // The hint referred to the grid before this move.
  session.helpText = "";
  session.hinted = undefined;
  if (present !== null) {
    placed[blank] = null;
    bankUsed[bank.findIndex((value, index) => value === present && bankUsed[index])] = false;
    return runtimeUi("Nombre {v0} retiré et remis dans la banque.", { v0: present });
  }
  const value = bank[selectedBank!]!;
  placed[blank] = value;
  bankUsed[selectedBank!] = true;
  return placed.includes(null) ? runtimeUi("Nombre {v0} placé.", { v0: value }) : judge(session);
}

/** Checks a full grid. A wrong one costs a life. */
function judge(session: CrossmathSession): string {
  const { valid, correct } = getCrossmathValidation(session);
  session.correctes = correct.size;
  if (valid) {
    session.completed = true;
    session.endTime = playClock();
    SFX.correct();
    return praise(session);
  }
  session.errors += 1;
  session.showErrors = true;
  SFX.wrong();
  if (session.lives === null)
    return runtimeUi("Certaines cases sont à revoir. Tu peux les corriger et utiliser une explication.");
  session.lives -= 1;
  if (!isLost(session))
    return runtimeUi("Erreur. Il te reste {v0} {v0|vie|vies}. Corrige les cases signalées.", { v0: session.lives });
  session.endTime = playClock();
  session.placed = [...session.answers];
  return runtimeUi("Partie perdue. Les bonnes réponses sont affichées dans la grille.");
}

function praise(session: CrossmathSession): string {
  const { zen, errors } = session;
  const seconds = elapsedSeconds(session);
  return zen
    ? runtimeUi("Bravo ! Grille résolue avec {v0} {v0|erreur|erreurs}.", { v0: errors })
    : runtimeUi(
        "Bravo ! Grille résolue en {v0} {v0|minute|minutes} {v1} {v1|seconde|secondes}, avec {v2} {v2|erreur|erreurs}.",
        { v0: Math.floor(seconds / 60), v1: seconds % 60, v2: errors },
      );
}

/** Hints are free and unlimited, but the result counts as assisted. */
export function cmShowHint(session: CrossmathSession): void {
  session.hintsUsed += 1;
  session.helpText = getCrossmathHint(session);
  session.hinted = crossmathHintEquation(session);
}
