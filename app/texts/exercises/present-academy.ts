// Translates the exercises of the academy: those of the forge in other places, and the riddles of the guardians. The stored
// exercise is not changed, and answers are checked against it. The room server uses this file too.
import { getUiLanguage } from "../../core/language/localisation.ts";
import type { AcademyQuestion } from "../../rules/academy/exercises/academy-question.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { type Seal, SOURCES } from "../../rules/academy/exercises/exercise-parameters.ts";
import { apprentice } from "../../rules/academy/journey/journey-catalogues.ts";
import { type ForgeKind, type ForgeQuestion, ForgeQuestions } from "../../rules/forge/forge-questions.ts";
import { chineseAcademy } from "./academy-chinese.ts";
import { englishAcademy } from "./academy-english.ts";
import { spanishAcademy } from "./academy-spanish.ts";
import type { AcademyPlace, AcademyWording } from "./academy-wording.ts";
import type { ExerciseScene } from "./exercise-wording.ts";
import { type ExerciseLanguage, type ExerciseView, exerciseTexts, fillExercise } from "./present-exercise.ts";
import { writtenMaths } from "./written-maths.ts";

interface AcademyExerciseView extends ExerciseView {
  /** A hint without the answer. */
  clue: string;
  /** The seals to choose from, if the riddle has some. */
  choices: Seal[];
}

/**
 * French has no entry because presentAcademy returns before this lookup. A language's wording is
 * built only when its function is called.
 */
const WORDINGS: Readonly<Record<ExerciseLanguage, () => AcademyWording>> = {
  en: englishAcademy,
  es: spanishAcademy,
  zh: chineseAcademy,
};

/** Corrects the grammar of stored texts, which were joined from parts that do not agree. */
const inGoodFrench = (prompt: string): string =>
  prompt
    .replace(/^Face à (?=Gardien|Golem)/, "Face au ")
    .replace(/^Face à (?=Sentinelle)/, "Face à la ")
    .replace(/(étagères contiennent chacun)(.*contiennent-)ils/, "$1e$2elles");

/** An invalid exercise is shown as it is stored. */
export function presentAcademy(question: AcademyQuestion, language?: unknown): AcademyExerciseView {
  // Object() turns null or undefined into an empty object, so reading the texts before validation
  // cannot throw, and missing texts become "".
  const { prompt = "", explanation = "" } = Object(question) as Partial<AcademyQuestion>;
  if (!AcademyQuestions.valid(question)) return { prompt, explanation, clue: "", choices: [] };
  const spoken = getUiLanguage(language);
  const choices = AcademyQuestions.choices(question);
  // The stored text is already French, so only its grammar and mathematical notation are adjusted,
  // and seal labels keep their decimal comma.
  if (spoken === "fr")
    return writtenMaths(question.kind, {
      prompt: inGoodFrench(prompt),
      explanation,
      clue: AcademyQuestions.clue(question),
      choices,
    });

  const wording = WORDINGS[spoken]();
  // Rebuilds the plain calculation behind the question under the matching forge action. Its answer
  // can differ from question.answer: in a riddle, the player may have to give an operand or a
  // seal's number instead of the result.
  const base = ForgeQuestions.fromParameters({ ...question, action: SOURCES[question.action] })!;
  const seals = choices.map((seal) => ({
    ...seal,
    label: spoken === "es" ? seal.label : seal.label.replace(",", "."),
  }));
  // riddle() returns undefined when there is no mechanic; only then is a scene chosen and the
  // ordinary forge wording used.
  const view =
    riddle(question, base, seals, wording, spoken) ?? exerciseTexts(base, spoken, sceneOf(question, wording));
  // Nothing is inserted between heading and prompt, so each heading must bring its own punctuation
  // and spacing. An action without a heading adds "".
  return writtenMaths(question.kind, {
    prompt: headingOf(question, wording) + view.prompt,
    explanation: view.explanation,
    clue: clueOf(question, wording, spoken),
    choices: seals,
  });
}

function headingOf({ action, context = "" }: AcademyQuestion, { headings, names }: AcademyWording): string {
  const name = action === "mentor" ? apprentice(context)!.name : (names[action]?.[context] ?? "");
  return (headings[action] ?? "").replace("{name}", name);
}

const GUARDIAN_PLACES: Readonly<Record<string, AcademyPlace>> = {
  bramble: "potions",
  prism: "geometry",
  astral: "astronomy",
};
const STARRY: readonly string[] = ["pythagoras", "slope", "logarithm"];
const MIXED: readonly string[] = ["decimal", "fraction", "proportion", "percentage"];

function sceneOf({ action, context = "", kind }: AcademyQuestion, { places, goods }: AcademyWording): ExerciseScene {
  // For actions other than "boss" the lookup uses "", finds nothing and falls back to the context
  // itself, which may or may not be the name of a place.
  const own =
    action === "mentor"
      ? apprentice(context)!.affinity
      : (GUARDIAN_PLACES[action === "boss" ? context : ""] ?? context);
  const usual = action === "project" || action === "upgrade" ? action : "mission";
  // The first match wins: the exercise's own place, then one suited to its kind, then the usual
  // one for its action. A project about fractions without its own place is therefore set in
  // "potions", not "project". Object.hasOwn keeps inherited property names from counting as
  // places.
  const key = Object.hasOwn(places, own)
    ? own
    : STARRY.includes(kind)
      ? "astronomy"
      : MIXED.includes(kind)
        ? "potions"
        : usual;
  const [place, items] = places[key as AcademyPlace];
  return { place, items, goods };
}

// ------------------------------------------------------------------ guardians

type Numbers = Readonly<Record<string, number>>;

/** These formulas are the same in every language. */
const MISSING_FORMULAS: Readonly<Partial<Record<ForgeKind, string>>> = {
  add: "{sum} − {a} = {answer}.",
  multiply: "{product} ÷ {a} = {answer}.",
  decimal: "{z} − {x} = {answer}.",
  equation: "{b} − {(a)} = {answer}.",
  affine: "({c} − {(b)}) ÷ {a} = {answer}.",
  derivative: "f’(x) = {slope}x {+b} ⇒ x = {answer}.",
  proportion: "{cost} ÷ {count} = {answer}.",
  sequence: "u₀ = u{n} − {n} × {step} = {answer}.",
  combinations: "{answer} × {others} ÷ 2 = {value}.",
};
const NEXT_FORMULAS: Readonly<Partial<Record<ForgeKind, string>>> = {
  affine: "f(3) = {a} × 3 {+b} = {answer}.",
  sequence: "u{n} = {start} + {n} × {step} = {answer}.",
};
/**
 * Used for kinds without an entry above. With a = 2, b = 3 and scale 1, the row is 2, 5, 8 and the
 * explanation reads 8 + 3 = 11.
 */
const NEXT_IN_ROW = "{t2} + {(change)} = {answer}.";

/** Further numbers that the riddles show, calculated from those of the exercise. */
function derived(kind: string, { a = 0, b = 0, scale = 1, start = 0, step = 0 }: Numbers): Numbers {
  const [first, change] = kind === "sequence" ? [start, step] : [a / scale, b / scale];
  // Adds whole numbers before dividing, which avoids rounding errors: (1 + 2) / 10 gives 0.3, but
  // 0.1 + 0.2 gives 0.30000000000000004.
  const term = (i: number) => (kind === "sequence" ? start + i * step : (a + i * b) / scale);
  // All values are calculated whatever the kind, with the defaults standing in for absent
  // operands. That does no harm, because a text only takes the slots it names.
  return {
    sum: a + b,
    product: a * b,
    x: a / scale,
    z: (a + b) / scale,
    slope: 2 * a,
    f1: a + b,
    f2: 2 * a + b,
    change,
    t0: first,
    t1: term(1),
    t2: term(2),
  };
}

function riddle(
  { mechanic, kind, operands, answer }: AcademyQuestion,
  base: ForgeQuestion,
  seals: readonly Seal[],
  wording: AcademyWording,
  language: ExerciseLanguage,
): ExerciseView | undefined {
  if (!mechanic) return;
  const name = kind as ForgeKind;
  // Later entries win, so the derived x replaces an operand of that name. `value` is the result of
  // the plain calculation and `answer` is what the player must find. `others` serves the missing
  // number of combinations: for answer 5 and value 10, the formula reads 5 × 4 ÷ 2 = 10.
  const values = { ...operands, ...derived(kind, operands), value: base.answer, answer, others: answer - 1 };
  if (mechanic === "target") {
    const [place, items] = wording.places.geometry;
    const inner = exerciseTexts(base, language, { place, items, goods: wording.goods });
    const list = seals.map(({ value, label }) => `${value}) ${label}`).join(" ; ");
    // The finished prompt and explanation of the inner exercise fill the slots of the same names.
    // They are strings, so fillExercise inserts them unchanged.
    const [prompt, explanation] = wording.target.map((text) =>
      fillExercise(text, { ...values, ...inner, list }, language),
    );
    return { prompt: prompt!, explanation: explanation! };
  }
  // A "missing" riddle needs a formula for its kind, as there is no fallback; a "sequence" riddle
  // can use the general one.
  const formula = mechanic === "missing" ? MISSING_FORMULAS[name]! : (NEXT_FORMULAS[name] ?? NEXT_IN_ROW);
  // The mechanic doubles as the property name in AcademyWording, so "missing" and "sequence" must
  // be spelled alike in both.
  return {
    prompt: fillExercise(wording[mechanic][name]!, values, language),
    explanation: fillExercise(formula, values, language),
  };
}

function clueOf(
  { mechanic, kind }: AcademyQuestion,
  { clues, missingClues, guardianClues }: AcademyWording,
  language: ExerciseLanguage,
): string {
  const name = kind as ForgeKind;
  const [next, image, withSeals] = guardianClues;
  // An affine sequence shows images of a function, f(1) and f(2) leading to f(3), and so gets a
  // different clue from a plain row of numbers.
  if (mechanic === "sequence") return kind === "affine" ? image : next;
  if (mechanic === "missing") return missingClues[name] ?? clues[name];
  // A seal riddle joins the clue for the calculation with the one about seals; Chinese needs no
  // space between sentences.
  return mechanic === "target" ? `${clues[name]}${language === "zh" ? "" : " "}${withSeals}` : clues[name];
}
