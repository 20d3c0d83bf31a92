// The files of this area that register something when the page loads, one import per line.
import "./session/mode-badges.ts";
import "./forge/waiting-run.ts";
import "./puzzles/fusion/fusion-run.ts";
import "./puzzles/sudoku/sudoku-run.ts";
import "./guidance/fact-bubble.ts";
import "./guidance/home-card.ts";
