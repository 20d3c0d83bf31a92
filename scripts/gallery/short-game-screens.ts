// The short calm games: introduction, question, wrong and right answer, result.
import { menuDetectiveCalcul } from "../../app/modes/short-games/detective.ts";
import { menuMemoCalculs } from "../../app/modes/short-games/memory-pairs.ts";
import { menuNombreCible } from "../../app/modes/short-games/number-target.ts";
import { findPairs, mouse, reachTarget, solveCase } from "../../app/modes/short-games/players.fixture.ts";

/**
 * Taken off its object, press is called without a this value, so it must not depend on one.
 */
const { press } = mouse;

/**
 * Plays the five rounds of a game with the given solver. Each round is solved completely before
 * the button for the next one is pressed, and the fifth press leads on from the last round to the
 * result.
 */
async function fiveTimes(solve: (hand: typeof mouse) => Promise<void>): Promise<void> {
  for (let i = 0; i < 5; i++) {
    await solve(mouse);
    await press(".short-next");
  }
}

/**
 * The const assertion keeps each owner as a literal and each entry as a pair. Without it they
 * would widen to plain strings and arrays, and would no longer fit the type of the full table of
 * screens.
 */
export const shortGameScreens = {
  "target-intro": ["week", () => menuNombreCible()],
  "target-question": ["week", () => menuNombreCible("6eme")],
  "target-middle": [
    "week",
    async () => {
      menuNombreCible("6eme");
      // The places count from 1, as nth-child does. The presses wait for each other, because the
      // second number has to join a choice that already contains the first.
      for (const place of [1, 2]) await press(`.tfx-play-number:nth-child(${place})`);
      await press(".validate-btn");
      // One more number is chosen after the first calculation, so the picture shows a game with
      // one step done and the next one begun.
      await press(".tfx-play-number");
    },
  ],
  "target-right": [
    "week",
    async () => {
      menuNombreCible("cm1");
      await reachTarget(mouse);
    },
  ],
  "target-result": [
    "week",
    async () => {
      menuNombreCible("cm1");
      await fiveTimes(reachTarget);
    },
  ],
  "memory-intro": ["week", () => menuMemoCalculs()],
  "memory-question": ["week", () => menuMemoCalculs("5eme", false, 8)],
  "memory-wrong": [
    "week",
    async () => {
      menuMemoCalculs("5eme", false, 8);
      // These indexes count from 0, so the first two cards are turned over, one after the other.
      for (const place of [0, 1]) await press(`[data-memory-index="${place}"]`);
    },
  ],
  "memory-discovery": ["week", () => menuMemoCalculs("cm2", true, 6)],
  "memory-result": [
    "week",
    async () => {
      menuMemoCalculs("cm2");
      await findPairs(mouse);
    },
  ],
  "detective-intro": ["week", () => menuDetectiveCalcul()],
  "detective-question": ["week", () => menuDetectiveCalcul("cm1")],
  "detective-repair": [
    "week",
    async () => {
      menuDetectiveCalcul("cm1");
      // The solver gets a hand that presses as usual but types nothing. It goes through the whole
      // case, and the repair is left without an answer, which is the moment this screen shows.
      await solveCase({ ...mouse, type: async () => {} });
    },
  ],
  "detective-right": [
    "week",
    async () => {
      menuDetectiveCalcul("cm1");
      await solveCase(mouse);
    },
  ],
  "detective-result": [
    "week",
    async () => {
      menuDetectiveCalcul("cm1");
      // The solver is passed as a function and called anew in each round, so it works on the case
      // that is on the page at that time.
      await fiveTimes(solveCase);
    },
  ],
} as const;
