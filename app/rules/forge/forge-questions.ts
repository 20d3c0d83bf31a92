// The exercises of the forge. The level, the challenge, the kind and a few whole numbers decide everything else: texts, answer
// and id. So a stored exercise is valid only if making it again gives the same. The French texts are keys for the translations
// and the academy, so a change must be made there too.
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { drawFrom, type RandomSource } from "../draws.ts";
import { type Challenge, isChallenge } from "./challenges.ts";
import type { ExerciseKind, HistoryOperation, Scene } from "./exercise-kind.ts";
import { primaryKinds } from "./primary-kinds.ts";
import { secondaryKinds } from "./secondary-kinds.ts";
import { parseAnswer, typedFraction } from "./typed-answer.ts";

const KINDS = { ...primaryKinds, ...secondaryKinds };
export type ForgeKind = keyof typeof KINDS;

/** The values that an exercise is made from. */
interface ForgeParameters {
  level: Niveau;
  action: Challenge;
  kind: ForgeKind;
  operands: Readonly<Record<string, number>>;
  isStory: boolean;
}

export interface ForgeQuestion extends ForgeParameters {
  version: 1;
  id: string;
  prompt: string;
  answer: number;
  explanation: string;
  operation: HistoryOperation;
}

/** Exercises with the same calculation are equal, even when their stories differ. */
export const calculationOf = ({ kind, operands }: { kind: string; operands: object }): string =>
  JSON.stringify([kind, operands]);

const VERSION = 1;

const SCENES: Record<Challenge, Scene> = {
  mine: { place: "la mine", items: "minerais" },
  craft: { place: "la forge", items: "pièces" },
  temper: { place: "la trempe", items: "cristaux" },
  workshop: { place: "l’atelier", items: "rouages" },
  expedition: { place: "l’expédition", items: "provisions" },
};

/** The order matters: the number drawn for a kind is an index into its list. */
const POOLS: Record<Niveau, readonly ForgeKind[]> = {
  ce1: ["add", "subtract", "complement", "double", "half"],
  ce2: ["add", "subtract", "complement", "double", "half", "multiply", "divide"],
  cm1: ["multiply", "divide", "decimal", "fraction", "complement"],
  cm2: ["decimal", "fraction", "proportion", "percentage", "multiply", "divide"],
  "6eme": ["decimal", "fraction", "proportion", "percentage", "divide", "complement"],
  "5eme": ["signed", "equation", "fraction", "decimal", "proportion", "percentage"],
  "4eme": ["signed", "affine", "power", "pythagoras", "percentage", "fraction"],
  "3eme": ["affine", "power", "pythagoras", "proportion", "percentage", "signed"],
  "2nde": ["affine", "power", "slope", "polynomial", "percentage"],
  "1ere": ["slope", "polynomial", "derivative", "sequence", "affine"],
  terminale: ["derivative", "sequence", "logarithm", "polynomial", "slope"],
  concours: ["combinations", "sequence", "derivative", "affine", "power", "percentage"],
};

/** The kinds that suit a challenge. In a series of three, the second exercise is one of these. */
const PREFERRED: Record<Challenge, readonly ForgeKind[]> = {
  mine: ["add", "subtract", "multiply", "divide", "fraction", "proportion", "percentage", "sequence"],
  craft: ["double", "half", "multiply", "decimal", "fraction", "power", "polynomial", "combinations"],
  temper: ["complement", "equation", "affine", "percentage", "polynomial", "derivative"],
  workshop: ["proportion", "decimal", "equation", "slope", "pythagoras", "sequence"],
  expedition: ["subtract", "signed", "power", "pythagoras", "sequence", "logarithm", "combinations"],
};

/** FNV-1a over UTF-16 units. Ids are stored, so the function must never change. */
function hash(text: string): string {
  let value = 2166136261;
  for (let i = 0; i < text.length; i++) value = Math.imul(value ^ text.charCodeAt(i), 16777619);
  return (value >>> 0).toString(36);
}

function idOf({ level, action, kind, operands, isStory }: ForgeParameters): string {
  const pairs = Object.keys(operands)
    .sort()
    .map((key) => [key, operands[key]]);
  return `fq1-${level}-${hash(JSON.stringify([level, action, kind, pairs, isStory]))}`;
}

function make(parameters: ForgeParameters): ForgeQuestion {
  const { level, action, kind, operands, isStory } = parameters;
  const rules: ExerciseKind = KINDS[kind];
  const scene = SCENES[action];
  const answer = Math.round(rules.answer(operands) * 1_000_000) / 1_000_000;
  const plain = () => rules.plain(operands, scene);
  const story = () => rules.story?.(operands, scene) ?? `${rules.opening?.(operands, scene) ?? ""}${plain()}`;
  return {
    version: VERSION,
    id: idOf(parameters),
    level,
    action,
    kind,
    operands: { ...operands },
    isStory,
    prompt: isStory ? story() : plain(),
    answer,
    explanation: rules.explain(operands, answer),
    operation: rules.operation,
  };
}

function areOperands(operands: unknown, kind: ForgeKind, level: Niveau): operands is Record<string, number> {
  const { keys, accepts }: ExerciseKind = KINDS[kind];
  return (
    isStorageRecord(operands) &&
    Object.keys(operands).length === keys.length &&
    keys.every((key) => Object.hasOwn(operands, key) && Number.isSafeInteger(operands[key])) &&
    accepts(operands as Record<string, number>, level)
  );
}

const areParameters = (input: UnknownRecord): input is UnknownRecord & ForgeParameters =>
  isNiveau(input.level) &&
  isChallenge(input.action) &&
  typeof input.isStory === "boolean" &&
  (POOLS[input.level] as readonly unknown[]).includes(input.kind) &&
  areOperands(input.operands, input.kind as ForgeKind, input.level);

/** `index`: the index of the exercise in its series. */
function create(level?: unknown, action?: unknown, index: unknown = 0, random?: RandomSource): ForgeQuestion {
  const knownLevel = isNiveau(level) ? level : "ce1";
  const knownAction = isChallenge(action) ? action : "craft";
  const place = Number.isInteger(index) && (index as number) >= 0 ? (index as number) : 0;
  const draw = drawFrom(random);

  const pool = POOLS[knownLevel];
  const preferred = pool.filter((kind) => PREFERRED[knownAction].includes(kind));
  const kinds = place % 3 === 1 && preferred.length >= 2 ? preferred : pool;
  const kind = kinds[(draw(0, kinds.length - 1) + place) % kinds.length]!;
  const operands = KINDS[kind].draw(draw, knownLevel);
  return make({ level: knownLevel, action: knownAction, kind, operands, isStory: place % 3 === 0 });
}

/** Makes the exercise with these parameters; null when no draw could give them. */
const fromParameters = (input: unknown): ForgeQuestion | null =>
  isStorageRecord(input) && areParameters(input) ? make(input) : null;

const COMPARED = ["version", "id", "prompt", "answer", "explanation", "operation"] as const;

/** Whether making the exercise again gives exactly this one. */
function valid(question: unknown): question is ForgeQuestion {
  const made = fromParameters(question);
  return made !== null && COMPARED.every((field) => (question as ForgeQuestion)[field] === made[field]);
}

/** Whether a typed fraction only repeats the question, such as "42/6" for 42 ÷ 6. */
function isAskedAgain(
  { kind, operands }: { kind: string; operands: Readonly<Record<string, number>> },
  typed: unknown,
) {
  const fraction = typedFraction(typed);
  const asked = (KINDS as Readonly<Record<string, ExerciseKind>>)[kind]?.division?.({ ...operands });
  return fraction !== null && asked !== undefined && fraction.every((number, i) => number === asked[i]);
}

const matches = (question: unknown, answer: unknown): boolean =>
  valid(question) && !isAskedAgain(question, answer) && Math.abs(parseAnswer(answer) - question.answer) <= 1e-8;

export const ForgeQuestions = Object.freeze({
  VERSION,
  LEVELS,
  create,
  fromParameters,
  valid,
  parseAnswer,
  isAskedAgain,
  matches,
});
