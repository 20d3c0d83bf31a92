// The exercises of the academy. A stored exercise is accepted only when its parameters produce exactly the same texts.
import type { Niveau } from "../../../core/catalogue/tables.ts";
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import { drawFrom, drawSeries, type RandomSource } from "../../draws.ts";
import { calculationOf, type ForgeQuestion, ForgeQuestions } from "../../forge/forge-questions.ts";
import { entryOf } from "../values.ts";
import { assembly } from "../workshop/workshop-content.ts";
import { type AcademyQuestion, MECHANICS } from "./academy-question.ts";
import { clueRows, guardianClues, missingClueRows } from "./clue-rows.ts";
import { contextOrFirst } from "./exercise-context.ts";
import { ACTIONS, fromParameters, isAction, type Seal, SOURCES, sealsOf, VERSION } from "./exercise-parameters.ts";
import { drawOperands, GUARDIAN_KINDS } from "./guardian-draws.ts";

/**
 * `valid` applies these two limits to the stored texts and answer before it rebuilds the exercise.
 */
const MAX_TEXT = 700;
const MAX_ANSWER = 5000;
const { LEVELS, parseAnswer, isAskedAgain } = ForgeQuestions;

/**
 * Draws only the parameters of a riddle; `create` turns them into texts. For a "target" guardian
 * they are those of an ordinary forge exercise, to which `choices` adds the seals.
 */
function drawRiddle(bossId: string, level: Niveau, place: number, random?: RandomSource) {
  const mechanic = entryOf(MECHANICS, bossId);
  if (mechanic === "target") return ForgeQuestions.create(level, SOURCES.boss, place, random);
  const kind = GUARDIAN_KINDS[mechanic][level];
  // In a series of three, position 0 is a story and positions 1 and 2 are not.
  return { level, kind, operands: drawOperands(drawFrom(random), kind, mechanic, level), isStory: place % 3 === 0 };
}

/** `index`: the position of the exercise in its series. */
function create(
  level: unknown,
  action: unknown,
  index: unknown = 0,
  random?: RandomSource,
  targetId?: unknown,
): AcademyQuestion {
  // Unknown input falls back instead of failing: the action to `mission`, the position to 0 and,
  // for a riddle, the level to `ce1`.
  const known = isAction(action) ? action : "mission";
  const place = isCount(index) ? index : 0;
  const context = contextOrFirst(known, targetId);
  if (known !== "boss" || !context) {
    const base = ForgeQuestions.create(level, SOURCES[known], place, random);
    // `context` is left out altogether when there is none, because `valid` refuses a mission with
    // even an empty one.
    return fromParameters({ ...base, version: 1, action: known, ...(context && { context: context.id }) })!;
  }
  const drawn = drawRiddle(context.id, LEVELS.find((name) => name === level) ?? "ce1", place, random);
  const mechanic = entryOf(MECHANICS, context.id);
  return fromParameters({ ...drawn, version: VERSION, action: known, context: context.id, mechanic })!;
}

const TRIES = 32;

/** The three exercises of an action. For an assembly they are of three different kinds, as far as `TRIES` draws find them. */
function series(level: unknown, action: unknown, targetId?: unknown, random: RandomSource = Math.random) {
  const isVaried = action === "craft" && assembly(targetId) !== undefined;
  if (!isVaried) return drawSeries(3, (place) => create(level, action, place, random, targetId), calculationOf);
  const questions: AcademyQuestion[] = [];
  for (let index = 0; index < 3; index++) {
    const make = (source: RandomSource) => create(level, action, index, source, targetId);
    const isRepeated = ({ kind }: AcademyQuestion) => questions.some((other) => other.kind === kind);
    let question = make(random);
    // Redraws while the kind is already in the series. If the last attempt still repeats one, it
    // is kept, so there are three exercises in any case.
    for (let attempt = 0; attempt < TRIES && isRepeated(question); attempt++) {
      // The first random number chooses the kind. These values cover the whole range.
      let first: number | undefined = (attempt + 0.5) / TRIES;
      // Fixes only the first number of a draw and takes the rest from `random`. Attempt 0 starts
      // with 0.015625 and attempt 31 with 0.984375.
      question = make(() => {
        const value = first ?? random();
        first = undefined;
        return value;
      });
    }
    questions.push(question);
  }
  return questions;
}

/**
 * `fromParameters` makes these fields anew, so strict equality in all five ties the stored texts
 * and answer to the stored parameters. Even one extra space in the prompt is refused.
 */
const COMPARED = ["id", "prompt", "explanation", "answer", "operation"] as const;

/** Whether `fromParameters` makes exactly this exercise. */
function valid(value: unknown): value is AcademyQuestion {
  if (!isStorageRecord(value) || (value.version !== 1 && value.version !== VERSION)) return false;
  const isText = (text: unknown) => typeof text === "string" && text.length <= MAX_TEXT;
  if (!isText(value.prompt) || !isText(value.explanation)) return false;
  // `Number.isFinite` is false for anything that is not a number, so the cast after it holds.
  if (!Number.isFinite(value.answer) || Math.abs(value.answer as number) > MAX_ANSWER) return false;
  const made = fromParameters(value);
  return made !== null && COMPARED.every((name) => made[name] === value[name]);
}

/**
 * The tolerance absorbs the rounding of decimals, as in 1.2 + 0.5. If the typed text parses to
 * NaN, the comparison is false and the answer does not match.
 */
const matches = (question: unknown, typed: unknown): boolean =>
  valid(question) && !isAskedAgain(question, typed) && Math.abs(parseAnswer(typed) - question.answer) <= 1e-8;

/** The three seals of a "target" riddle; empty for any other exercise. */
function choices(question: unknown): Seal[] {
  if (!valid(question) || question.mechanic !== "target") return [];
  // The seals are not read from the question. They are derived again from its parameters, under
  // the action that the forge uses for a boss.
  const base = ForgeQuestions.fromParameters({ ...question, action: SOURCES.boss });
  return base ? sealsOf(base) : [];
}

/** A hint at the method. It does not contain the answer. */
function clue({ kind, mechanic }: AcademyQuestion): string {
  const name = kind as ForgeQuestion["kind"];
  const { sequence, image, target } = guardianClues();
  if (mechanic === "sequence") return kind === "affine" ? image : sequence;
  const usual = clueRows()[name];
  // A kind without a hint of its own for a missing number gets the usual one.
  if (mechanic === "missing") return missingClueRows()[name] ?? usual;
  // The player first calculates and then picks a seal, so the hint for the calculation is followed
  // by one for the choice.
  return mechanic === "target" ? `${usual} ${target}` : usual;
}

/**
 * `LEVELS`, `isAskedAgain` and `parseAnswer` are the forge's own, passed on unchanged, so both
 * kinds of exercises read a typed answer in the same way.
 */
export const AcademyQuestions = Object.freeze({
  VERSION,
  LEVELS,
  ACTIONS,
  MECHANICS,
  create,
  series,
  fromParameters,
  valid,
  isAskedAgain,
  matches,
  choices,
  clue,
  parseAnswer,
});
