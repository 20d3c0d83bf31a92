// Sudoku and fusion, with their first lessons and their texts.
import "./sudoku.ts";
