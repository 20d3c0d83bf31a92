import { BOARD_SIZE, createBoard, getLegalCells, previewCapture, TEAMS } from "./board.ts";
import { applyStep, checkSolution, initialCalculation, validateSolution } from "./calculation.ts";
import { getLevelConfig, LEVELS } from "./conquest-levels.ts";
import { createPuzzle } from "./puzzle.ts";
import { applyRound, ROUND_COUNT } from "./round.ts";

/** The rules of the conquest. The server decides with them; the page only shows what a move would give. */
export const ConquestRules = Object.freeze({
  BOARD_SIZE,
  ROUND_COUNT,
  TEAMS,
  LEVELS,
  getLevelConfig,
  createPuzzle,
  initialCalculation,
  applyStep,
  validateSolution,
  checkSolution,
  createBoard,
  getLegalCells,
  previewCapture,
  applyRound,
});
