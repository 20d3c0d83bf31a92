// The complete page with a global variable through which scripts and tests can open any screen and read the running game.
import "../whole-page.ts";
import { OPERATION_FIRST_LEVEL } from "../../app/core/catalogue/tables.ts";
import { state } from "../../app/core/game-state.ts";
import { page } from "../../app/core/page.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { bringCardTexts } from "../../app/game/cards/card-translations.ts";
import { genererQuestion } from "../../app/game/questions/question-maker.ts";
import { toggleTheme } from "../../app/home/shell/theme-switch.ts";
import { generateSudoku } from "../../app/rules/puzzles/sudoku-maker.ts";
import { SCREENS } from "./screens.ts";

const gallery = {
  SCREENS,
  OPERATION_FIRST_LEVEL,
  state,
  page,
  loadData,
  saveData,
  genererQuestion,
  generateSudoku,
  bringCardTexts,
  toggleTheme,
};
export type Gallery = typeof gallery;
Object.assign(globalThis, { gallery });
