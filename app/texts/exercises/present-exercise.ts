// The exercises of the forge are created and stored in French. This file creates their texts in the player's language from the
// kind and the numbers of the exercise. The stored exercise is not changed, and answers are checked against it.
import { chooseForms, getUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import { type ForgeKind, type ForgeQuestion, ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import type { StoredQuestion } from "../../rules/forge/run.ts";
import { chineseExercises } from "./chinese.ts";
import { englishExercises } from "./english.ts";
import type { ExerciseRows, ExerciseScene } from "./exercise-wording.ts";
import { spanishExercises } from "./spanish.ts";
import { writtenMaths } from "./written-maths.ts";

export type ExerciseLanguage = Exclude<UiLanguage, "fr">;

const ROWS: Readonly<Record<ExerciseLanguage, () => ExerciseRows>> = {
  en: englishExercises,
  es: spanishExercises,
  zh: chineseExercises,
};

const FORMULAS: Partial<Record<ForgeKind, string>> = {
  complement: "{total} − {a} = {answer} ⇒ {a} + {answer} = {total}.",
  divide: "{b} × {answer} = {a} ⇒ {a} ÷ {b} = {answer}.",
  power: "{base}^{exponent} = {product} = {answer}.",
  slope: "m = (yB − yA)/(xB − xA) = ({y2} − {(y1)})/({x2} − {(x1)}) = {answer}.",
  derivative: "f’(x) = {slope}x {+b} ⇒ f’({x}) = {slope} × {(x)} {+b} = {answer}.",
  sequence: "uₙ = u₀ + n × r ⇒ u{n} = {start} + {n} × {step} = {answer}.",
};

/** Further numbers that the texts show, calculated from those of the exercise. */
const DERIVED: Partial<Record<ForgeKind, (n: Readonly<Record<string, number>>) => Record<string, number | string>>> = {
  decimal: ({ a, b, scale }) => ({ x: a! / scale!, y: b! / scale! }),
  fraction: ({ total, denominator }) => ({ share: total! / denominator! }),
  proportion: ({ cost, count }) => ({ unit: cost! / count! }),
  affine: ({ b, c }) => ({ rest: c! - b! }),
  power: ({ base, exponent }) => ({ product: Array(exponent).fill(base).join(" × ") }),
  pythagoras: ({ a, b }) => ({ square: a! * a! + b! * b! }),
  derivative: ({ a }) => ({ slope: 2 * a! }),
  combinations: ({ n }) => ({ others: n! - 1 }),
};

const SLOT = /\{([(+]?)(\w+)\)?\}/g;

/** Inserts the numbers of an exercise into its text. */
export function fillExercise(
  text: string,
  values: Readonly<Record<string, number | string>>,
  language: ExerciseLanguage,
): string {
  const template = language === "zh" ? text.replace(/\.$/, "。") : text;
  return chooseForms(template, values, language).replace(SLOT, (_, form: string, name: string) => {
    const value = values[name]!;
    if (typeof value === "string") return value;
    const write = (number: number) => (language === "es" ? String(number).replace(".", ",") : String(number));
    if (form === "+") return `${value < 0 ? "−" : "+"} ${write(Math.abs(value))}`;
    return form && value < 0 ? `(${write(value)})` : write(value);
  });
}

export interface ExerciseView {
  prompt: string;
  explanation: string;
}

/** `scene` sets the exercise in another place, as the academy does. */
export function exerciseTexts(
  { kind, operands, answer, isStory, action }: ForgeQuestion,
  language: ExerciseLanguage,
  scene?: ExerciseScene,
): ExerciseView {
  const { scenes, kinds } = ROWS[language]();
  const [plain, explanation = FORMULAS[kind]!, story = plain] = kinds[kind];
  const values = { ...(scene ?? scenes[action]), ...operands, answer, ...DERIVED[kind]?.(operands) };
  return {
    prompt: fillExercise(isStory ? story : plain, values, language),
    explanation: fillExercise(explanation, values, language),
  };
}

/** An invalid exercise is shown as it is stored. */
export function presentForge(question: StoredQuestion | ForgeQuestion, language?: unknown): ExerciseView {
  const spoken = getUiLanguage(language);
  if (!ForgeQuestions.valid(question)) return question;
  return writtenMaths(question.kind, spoken === "fr" ? question : exerciseTexts(question, spoken));
}
