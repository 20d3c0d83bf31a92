/*
 * Tests the rules of the story without drawing a screen: its texts, what each stage requires, how
 * questions are changed, and how games become stars and open stages. The missions and questions
 * are checked through tables, one case per row. The progress tests pass one data object through
 * several games, because `recordStoryGame` changes it in place, so their order matters.
 */
import { expect, test } from "vitest";
import type { Question } from "../../core/question.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { getStoryQuestionOverride } from "./hidden-numbers.ts";
import { BRANCHES, getStoryMission, type StoryMission, storyStageHasBranches } from "./missions.ts";
import { getStoryStars, isStageOpen, isStoryWorldUnlocked, progressIn, recordStoryGame } from "./progress.ts";
import { taleRows } from "./tale-rows.ts";
import { BOSS, STORY_WORLDS, worldOf } from "./worlds.ts";

/**
 * The type promises six entries, so the compiler doesn't treat the picked worlds as possibly
 * undefined. It checks nothing at run time.
 */
const [forest, volcano, , , space, depths] = STORY_WORLDS as [never, never, never, never, never, never] &
  typeof STORY_WORLDS;
/**
 * Holds just the few fields that these tests need, and the cast hides that the rest is absent.
 */
const player = (storyProgress: object = {}, defaultLevel = "cm1") =>
  ({ profile: {}, settings: { defaultLevel, storyProgress } }) as unknown as SavedData;

test("the story has every text that a screen can show", () => {
  const told = taleRows().map(([key]) => key);
  // Builds the expected keys from the worlds themselves, so a new world or stage fails here until
  // its texts exist. The first world has no `.far` text, because that hint is for a world that is
  // still locked.
  const lines = STORY_WORLDS.flatMap((world) => [
    ...[world.id, `${world.id}.tale`, `${world.id}.boss`, `${world.id}.boss.tale`, `${world.id}.boss.end`],
    ...(world === forest ? [] : [`${world.id}.far`]),
    ...world.stages.flatMap((stage) => {
      // A stage with two ways needs six keys: its name, its tale, and a text and an ending for
      // each way.
      const forks = storyStageHasBranches(world, stage) ? BRANCHES : [];
      return ["", ".tale", ...forks.flatMap((way) => [`.${way}`, `.${way}.end`])].map(
        (part) => `${world.id}.${stage}${part}`,
      );
    }),
  ]);
  // Both lists are sorted and compared in full, so a missing, an extra and a repeated key all
  // fail.
  expect(told.toSorted()).toEqual([...lines, "opening", "ending"].toSorted());
  expect(taleRows().filter((row) => row.some((text) => !text.trim()))).toEqual([]);
});

// The expected text lists kind, questions, least percentage, style and operation. At a mini-boss
// the chosen way doesn't change the kind, and for the same boss the operation depends on the
// player's level.
test.each([
  ["foret", "s1", "", "cm1", "discovery 6 80 calme addition"],
  ["foret", "s2", "", "cm1", "missing 8 80 calme addition"],
  ["foret", "s2", "assist", "cm1", "precision 8 80 calme addition"],
  ["foret", "s3", "assist", "cm1", "precision 10 80 calme addition"],
  ["foret", "s5", "explore", "cm1", "mini-boss 10 70 vies addition"],
  ["volcan", "s8", "explore", "cm1", "missing 8 80 calme soustraction"],
  ["abysses", "s9", "", "cm1", "discovery 6 80 calme melange"],
  ["espace", "boss", "", "ce1", "boss 15 70 vies soustraction"],
  ["espace", "boss", "", "5eme", "boss 15 70 vies puissance"],
] as const)("%s %s %s at level %s requires %s", (id, stage, way, level, expected) => {
  const mission = getStoryMission(worldOf(id)!, stage, player({}, level), way);
  const { kind, questions, minPct, style, operation } = mission;
  expect([kind, questions, minPct, style, operation].join(" ")).toBe(expected);
});

// Even questions hide the first number and odd ones the second. 12 × 0 stays as it is, because any
// number would solve 12 × ? = 0 if the 0 were hidden in the result's place of a factor, and so
// does 0 ÷ 7. A longer calculation is kept whole inside an equation: 11 + 2 = 13. For a boss,
// questions 5, 6 and 11 show the three phases: unchanged, hidden, and with 2 added, 56 + 2 = 58.
test.each<[StoryMission["kind"], number, Partial<Question>, string, number]>([
  ["missing", 4, { texte: "12  −  5", reponse: 7 }, "? − 5 = 7", 12],
  ["missing", 3, { texte: "12 − 5", reponse: 7 }, "12 − ? = 7", 5],
  ["missing", 1, { texte: "12 × 0", reponse: 0 }, "12 × 0", 0],
  ["missing", 1, { texte: "0 ÷ 7", reponse: 0 }, "0 ÷ 7", 0],
  ["missing", 1, { texte: "3 + 4 × 2", reponse: 11 }, "? − 2 = (3 + 4 × 2)", 13],
  ["missing", 1, { texte: "Double de 7", reponse: 14 }, "Double de 7", 14],
  ["missing", 1, { texte: "1/5 + 2/5", reponse: 3, fracDen: 5 }, "1/5 + 2/5", 3],
  ["missing", 1, { texte: "7 × 8", reponse: 56, special: "boss" }, "7 × 8", 56],
  ["precision", 1, { texte: "7 × 8", reponse: 56 }, "7 × 8", 56],
  ["boss", 5, { texte: "7 × 8", reponse: 56 }, "7 × 8", 56],
  ["boss", 6, { texte: "7 × 8", reponse: 56 }, "? × 8 = 56", 7],
  ["boss", 11, { texte: "7 × 8", reponse: 56 }, "(7 × 8) + 2", 58],
  ["boss", 15, { texte: "3² + 4", reponse: 13 }, "(3² + 4) + 2", 15],
])("%s, question %i: %o becomes %s", (kind, num, question, texte, reponse) => {
  const asked = getStoryQuestionOverride(question as Question, { kind } as StoryMission, num);
  expect([asked.texte, asked.reponse]).toEqual([texte, reponse]);
});

test("a game earns stars, never removes any, and opens the next stage", () => {
  const data = player();
  // Records straight into the shared `data` without asking whether the stage is open, which is why
  // s3 can be played below without s2.
  const play = (stage: string, correctes: number, total: number) => {
    const result = recordStoryGame(data, forest, getStoryMission(forest, stage, data), {
      correctes,
      total,
    } as GameRecord);
    return [result.success, result.stars, result.bestStars];
  };
  expect(isStageOpen(forest, progressIn(forest, data), "s2")).toBe(false);
  // All right gives three stars, 9 of 10 two, and 7 of 8, which is 87.5%, one. 4 of 6 is below the
  // required 80%: it earns nothing, but the best result stays at three.
  expect(play("s1", 6, 6)).toEqual([true, 3, 3]);
  expect(isStageOpen(forest, progressIn(forest, data), "s2")).toBe(true);
  expect(play("s1", 4, 6), "worse than before").toEqual([false, 0, 3]);
  expect(play("s3", 9, 10)).toEqual([true, 2, 2]);
  expect(play("s4", 7, 8)).toEqual([true, 1, 1]);
  // 9 of 12 is 75% and above the required 70%, but a boss has 15 questions, so a game that ends
  // early fails. 11 of 15, about 73%, is enough.
  expect(play("boss", 9, 12), "lives lost before the last question").toEqual([false, 0, 0]);
  expect(isStoryWorldUnlocked(volcano, data)).toBe(false);
  expect(play("boss", 11, 15)).toEqual([true, 1, 1]);
  expect([volcano, space].map((world) => isStoryWorldUnlocked(world, data))).toEqual([true, false]);
});

test("incomplete progress and progress from other devices is kept", () => {
  // The progress has a repeated stage, an unknown one, too many stars and a field that the story
  // doesn't use.
  const data = player({ abysses: { stagesCompleted: ["s1", "s2", "s2", "s12"], stars: { s2: 5 }, note: "kept" } });
  const progress = progressIn(depths, data);
  // Progress of its own keeps a world open, even though nothing is recorded for the worlds before
  // it.
  expect(isStoryWorldUnlocked(depths, data)).toBe(true);
  // s1 is complete without stored stars and counts as one, the 5 of s2 is cut to 3, and stages not
  // completed have none.
  expect(["s1", "s2", "s3", BOSS].map((stage) => getStoryStars(progress, stage))).toEqual([1, 3, 0, 0]);
  recordStoryGame(data, depths, getStoryMission(depths, "s3", data), { correctes: 10, total: 10 } as GameRecord);
  // The repeated s2 is gone and s3 comes last, while the unknown stage and the note survive the
  // recording.
  expect(data.settings.storyProgress).toMatchObject({
    abysses: { note: "kept", stagesCompleted: ["s1", "s2", "s12", "s3"] },
  });
});
