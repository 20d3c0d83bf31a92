// The files that this area loads after the first screen, one import per line.
import "./exercises/number-games.ts";
import "./exercises/exercises.ts";
import "./problems/word-problems.ts";
import "./short-games/register-short-games.ts";
import "./forge/forge.ts";
import "./puzzles/register-puzzles.ts";
import "./guidance/daily-practice.ts";
import "./story/story-map.ts";
import "./ascension/ascension-climb.ts";
import "./ascension/ascension-menu.ts";
import "./trachtenberg/tips.ts";
import "./trachtenberg/trachtenberg.ts";
