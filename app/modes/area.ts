// Everything that this area registers when the page loads, one import a line.
import "./session/mode-badges.ts";
import "./forge/waiting-run.ts";
import "./puzzles/fusion/fusion-run.ts";
import "./puzzles/sudoku/sudoku-run.ts";
import "./guidance/fact-bubble.ts";
import "./guidance/home-card.ts";
