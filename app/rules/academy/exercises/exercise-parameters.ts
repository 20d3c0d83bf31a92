// An exercise of the academy is an exercise of the forge, retold for the school or turned into a guardian's riddle. Its
// parameters determine all of its texts and its answer.
import { isStorageRecord } from "../../../core/record/record-shapes.ts";
import { withComma } from "../../forge/exercise-kind.ts";
import { type ForgeQuestion, ForgeQuestions } from "../../forge/forge-questions.ts";
import { nearAnswers } from "../../forge/near-answers.ts";
import { entryOf } from "../values.ts";
import { type AcademyQuestion, type ExerciseAction, MECHANICS } from "./academy-question.ts";
import { contextOf, type ExerciseContext, needsContext } from "./exercise-context.ts";
import { GUARDIAN_KINDS, isShortRow } from "./guardian-draws.ts";
import { type Riddle, type RiddleOperands, riddles } from "./guardian-texts.ts";
import { schoolText } from "./school-text.ts";

/** One of the numbers that a "target" riddle offers. */
export interface Seal {
  /**
   * Position in the list, counted from 1. This is what the player types, not the number on the
   * label.
   */
  value: 1 | 2 | 3;
  label: string;
}

/**
 * Marks the parameters of a guardian's riddle. Plain exercises have version 1, which is also
 * assumed when the version is absent.
 */
export const VERSION = 2;

/** The challenge of the forge that supplies the exercises of each action. */
export const SOURCES = {
  mission: "mine",
  upgrade: "workshop",
  project: "expedition",
  mentor: "workshop",
  research: "expedition",
  boss: "expedition",
  order: "workshop",
  craft: "workshop",
} as const satisfies Record<ExerciseAction, string>;
export const ACTIONS = Object.freeze(Object.keys(SOURCES) as ExerciseAction[]);

export const isAction = (value: unknown): value is ExerciseAction => (ACTIONS as readonly unknown[]).includes(value);

const named = (seals: readonly Seal[]): string => seals.map(({ value, label }) => `${value}) ${label}`).join(" ; ");

/** Three close numbers, one of them the answer. */
export const sealsOf = (base: ForgeQuestion): Seal[] =>
  nearAnswers(base).map((number, i) => ({ value: (i + 1) as Seal["value"], label: withComma(number) }));

/**
 * The answer of this riddle is the position of the seal. If the seals read 11, 12 and 13 and the
 * exercise gives 12, the answer is 2.
 */
function sealRiddle(base: ForgeQuestion, { setting }: ExerciseContext): Riddle {
  const seals = sealsOf(base);
  const right = withComma(base.answer);
  // Labels are compared as text, since both sides went through the same formatting. The assertion
  // relies on the answer being among the near answers.
  const answer = seals.find(({ label }) => label === right)!.value;
  const retold = (text: string) => schoolText(text, "boss", base.kind, setting);
  return {
    answer,
    prompt: `Trouve le nombre cible. ${retold(base.prompt)} Trois sceaux proposent : ${named(seals)}. Tape le numéro du bon sceau : 1, 2 ou 3.`,
    explanation: `${retold(base.explanation)} Le nombre cible est ${right} : choisis le sceau ${answer}.`,
  };
}

/** Null for an exercise that this guardian never asks. */
function riddleOf(base: ForgeQuestion, context: ExerciseContext): Riddle | null {
  const mechanic = entryOf(MECHANICS, context.id);
  if (mechanic === "target") return sealRiddle(base, context);
  // A guardian asks one kind for each level, so a "missing" riddle at cm1 must be a decimal
  // exercise.
  if (base.kind !== GUARDIAN_KINDS[mechanic][base.level]) return null;
  // The forge accepts larger numbers than a row should have: an addition that starts at 16 is
  // refused here.
  if (mechanic === "sequence" && !isShortRow(base.kind, base.operands)) return null;
  return entryOf(riddles[mechanic], base.kind)(base.operands as RiddleOperands, base.answer);
}

/** Null for parameters that no exercise has. */
export function fromParameters(input: unknown): AcademyQuestion | null {
  if (!isStorageRecord(input) || !isAction(input.action)) return null;
  const { action } = input;
  const version = input.version ?? 1;
  const isRiddle = version === VERSION;
  // Version 2 belongs to guardians only. Version 1 must not carry a mechanic, not even an
  // undefined one.
  if (isRiddle ? action !== "boss" : version !== 1 || Object.hasOwn(input, "mechanic")) return null;
  const context = contextOf(action, input.context);
  // The context must be there exactly when the action has a catalogue. A superfluous one is
  // refused instead of ignored.
  if (needsContext(action) ? !context : Object.hasOwn(input, "context")) return null;
  // The action is written after the spread so that it replaces the academy's own: "boss" becomes
  // "expedition", a challenge that the forge knows.
  const base = ForgeQuestions.fromParameters({ ...input, action: SOURCES[action] });
  if (!base) return null;

  // The rest of the forge's id is reused behind a prefix of the academy, as in aq1-mentor-rowan-
  // followed by the tail.
  const tail = base.id.slice("fq1-".length);
  const { level, kind, operands, isStory, operation } = base;
  const heading = context?.heading ?? "";
  if (isRiddle && context) {
    const mechanic = entryOf(MECHANICS, context.id);
    // The mechanic in the input has to match the one that belongs to this guardian, so a riddle
    // cannot be passed off as another form.
    const riddle = input.mechanic === mechanic ? riddleOf(base, context) : null;
    if (!riddle) return null;
    const { answer, prompt, explanation } = riddle;
    // Kind, operands and operation stay those of the forge, while the answer is the riddle's. With
    // a = 2 and b = 3, a "missing" addition has the answer 3, not 5.
    return {
      version: 2,
      id: `aq2-boss-${context.id}-${mechanic}-${tail}`,
      level,
      action,
      kind,
      operands,
      isStory,
      prompt: `${heading}${prompt}`,
      answer,
      explanation,
      operation,
      context: context.id,
      mechanic,
    };
  }
  // Only the forge's text is retold. The heading is put in front afterwards, so word replacements
  // cannot alter names in it.
  const retold = (text: string) => schoolText(text, action, kind, context?.setting);
  return {
    version: 1,
    id: `aq1-${context ? `${action}-${context.id}-` : ""}${tail}`,
    level,
    action,
    kind,
    operands,
    isStory,
    prompt: `${heading}${retold(base.prompt)}`,
    answer: base.answer,
    explanation: retold(base.explanation),
    operation,
    ...(context && { context: context.id }),
  };
}
