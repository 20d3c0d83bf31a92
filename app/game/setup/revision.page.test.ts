/*
 * Runs the short practices that follow a game and checks what they leave in the shared `state`.
 * Each case builds a finished game by hand: `resetGame` comes first, then the answers and flags
 * are laid over it, because the practices read the game from `state` and not from arguments. The
 * result is the return value together with the operation, style and length of the game that has
 * started.
 */
import { afterEach, expect, test } from "vitest";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import "../area.ts";
import { resetGame } from "../play/start.ts";
import { answers } from "../results/finished-game.fixture.ts";
import { lancerEntrainementAdapte, lancerRetryErreurs } from "./revision.ts";

afterEach(() => {
  delete page.verifierAccesJeuParental;
});

/**
 * Taken from the function's own signature, because `RevisionPractice` is not exported.
 */
type Kind = Parameters<typeof lancerEntrainementAdapte>[0];
// Expected is "operation style length", or false for a refusal. The level is cm1, which lacks
// thales, so that case falls back to multiplication, the operation of the finished game.
test.each<[string, Kind, string, object, string | false]>([
  ["five calm questions after a game", "steady", "division", {}, "division calme 5"],
  ["an operation that the level does not know", "consolidate", "thales", {}, "multiplication calme 5"],
  ["harder ones after a very good game", "challenge", "addition", {}, "addition calme 5"],
  ["no harder ones after a weaker game", "challenge", "addition", { resultats: answers(20, [3, 7, 9]) }, false],
  ["none before the game is saved", "steady", "division", { _resultsPersisted: false }, false],
  ["none after an exam or in class", "steady", "division", { _learningReviewRestricted: true }, false],
  ["none after the parents' time limit", "steady", "division", { allowed: false }, false],
  ["none of an unknown kind", "easy" as Kind, "division", {}, false],
])("suitable practice: %s", (_, kind, operation, changes, expected) => {
  // `allowed` only steers the parental check, so it is kept out of `state`.
  const { allowed = true, ...game } = changes as Record<string, unknown>;
  document.body.innerHTML = '<main id="app"></main>';
  resetGame("normal", 20);
  Object.assign(state, {
    niveau: "cm1",
    operation: "multiplication",
    resultats: answers(20, [3]),
    _classicOwner: null,
  });
  // The changes are spread last, so that a case can override the two flags.
  Object.assign(state, { _resultsPersisted: true, _learningReviewRestricted: false, ...game });
  page.verifierAccesJeuParental = () => Boolean(allowed);
  expect(lancerEntrainementAdapte(kind, operation)).toBe(expected !== false);
  if (expected) expect(`${state.operation} ${state.style} ${state.totalQuestions}`).toBe(expected);
});

test.each([
  ["normal", "normal"],
  ["calme", "calme"],
])("the errors of a game in style %s are asked again in style %s", (style, expected) => {
  document.body.innerHTML = '<main id="app"></main>';
  resetGame(style, 20);
  Object.assign(state, {
    niveau: "cm1",
    operation: "multiplication",
    resultats: answers(20, [3]),
    _classicOwner: null,
  });
  expect([lancerRetryErreurs(), state.style]).toEqual([true, expected]);
});
