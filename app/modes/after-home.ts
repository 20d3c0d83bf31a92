// What this area registers once the first screen stands, one import a line.
import "./exercises/number-games.ts";
import "./exercises/exercises.ts";
import "./problems/word-problems.ts";
import "./short-games/register-short-games.ts";
import "./forge/forge.ts";
