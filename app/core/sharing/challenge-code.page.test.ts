/*
 * Decodes a table of typed codes, then sends one game through encoding, the input field and the
 * start of a round. That second test uses the shared `state` and ends in a stubbed
 * `page.choisirStyle`. Its steps must keep their order, since later ones reuse `code` and the same
 * input.
 */
import { afterEach, expect, test, vi } from "vitest";
import { state } from "../game-state.ts";
import { page } from "../page.ts";
import { decodeChallengeCode, encodeChallengeCode, genererCodeDefi, lancerDefiAmi } from "./challenge-code.ts";

const GAME = { niveau: "cm1", operation: "multiplication", style: "normal" };

// The same `page` object serves both tests, so a stub left on it would leak into the next one.
afterEach(() => {
  for (const key of ["choisirStyle", "verifierAccesJeuParental"] as const) delete page[key];
});

// Seeds wrap to 32 bits: 1Z141Z5 is 2 ** 32 + 1 and becomes 1, while 300 Z's overflow to Infinity
// and become 0. RR means 999 questions, which is not fewer than the style has, so the count is
// dropped but the code stays valid.
test.each<[unknown, object | null]>([
  [" d221-21i3v9-52 ", { ...GAME, seed: 123456789, targetScore: 182 }],
  ["D2210-1-1", { ...GAME, seed: 1, targetScore: 1 }],
  ["D221-1-1-7", { ...GAME, seed: 1, targetScore: 1, questions: 7 }],
  ["D221-1-1-RR", { ...GAME, seed: 1, targetScore: 1 }],
  ["d22 1 - 21i3v9 -52", { ...GAME, seed: 123456789, targetScore: 182 }],
  ["DBI8-1Z141Z3-0", { niveau: "concours", operation: "melange", style: "examen", seed: 2 ** 32 - 1, targetScore: 0 }],
  ["D221-1Z141Z5-1", { ...GAME, seed: 1, targetScore: 1 }],
  [`D221-${"Z".repeat(300)}-1`, { ...GAME, seed: 0, targetScore: 1 }],
  ["D221--1", { ...GAME, seed: 0, targetScore: 1 }],
  ["D221-5-", { ...GAME, seed: 5, targetScore: Number.NaN }],
  ["D221-21I3V9", null],
  ["X221-1-1", null],
  ["DC21-1-1", null],
  ["D2J1-1-1", null],
  ["D229-1-1", null],
  ["D2!1-1-1", null],
  ["D22-1-1", null],
  [null, null],
])("%j decodes", (code, challenge) => {
  expect(decodeChallengeCode(code)).toEqual(challenge);
});

test("the code of a game starts the same kind of game on its seed, once the parents' limit allows it", () => {
  expect(encodeChallengeCode("cm1", "multiplication", "normal", 123456789, 182)).toBe("D221-21I3V9-52");
  Object.assign(state, GAME, { score: 40, negatifs: true, totalQuestions: 20 });
  const code = genererCodeDefi();
  const { seed } = decodeChallengeCode(code)!;
  expect(genererCodeDefi()).not.toBe(code);

  // Other values here prove that the level, operation and target score expected below come from
  // the code, not from leftovers in `state`.
  Object.assign(state, { niveau: "ce1", operation: "addition", score: 0 });
  document.body.innerHTML = `<input id="onlineChallengeCode" value="${code}">`;
  page.verifierAccesJeuParental = () => false;
  lancerDefiAmi();
  expect(state).toMatchObject({ niveau: "ce1", sharedRoundId: null });

  page.verifierAccesJeuParental = () => true;
  const started = vi.fn(() => true);
  page.choisirStyle = started;
  lancerDefiAmi();
  expect(state).toMatchObject({ niveau: "cm1", operation: "multiplication", negatifs: false });
  expect(started).toHaveBeenCalledExactlyOnceWith("normal", {
    round: { id: "friend-challenge", seed, targetScore: 40 },
  });

  // The first game of a new player has fewer questions, and so does the challenge made from it.
  Object.assign(state, GAME, { totalQuestions: 5 });
  // Five differs from the style's own count, so the code ends in -5.
  document.querySelector("input")!.value = genererCodeDefi();
  lancerDefiAmi();
  expect(started).toHaveBeenLastCalledWith("normal", expect.objectContaining({ totalQuestions: 5 }));
});
