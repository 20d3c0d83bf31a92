/*
 * Checks that the school's exercises are sound, solvable and reproducible. Questions are drawn in
 * bulk from seeded random numbers, for each level and target, then pass through the validator, the
 * answer check and the hints; riddles are also solved again from their printed text. Other tests
 * pin exact texts and id patterns for given parameters, or alter a valid question and expect a
 * refusal. The seeds are fixed, so a failure repeats on the next run.
 */
import { expect, it } from "vitest";
import type { RandomSource } from "../../draws.ts";
import { AcademyJourney } from "../journey/journey.ts";
import { AcademyWorkshopContent } from "../workshop/workshop-content.ts";
import type { AcademyQuestion } from "./academy-question.ts";
import { AcademyQuestions as rules } from "./academy-questions.ts";

/** A repeatable source of random numbers. */
function numbers(seed: number): RandomSource {
  return () => {
    // A linear congruential step. The largest product stays below 2 ** 53, so the integers are
    // exact and a seed gives the same sequence everywhere. Seed 0 becomes 1013904223, which
    // returns about 0.236.
    seed = (seed * 1664525 + 1013904223) % 2 ** 32;
    return seed / 2 ** 32;
  };
}

const { APPRENTICES, RESEARCH, BOSSES, ORDERS } = AcademyJourney;
const { ALL_RECIPES, ASSEMBLIES } = AcademyWorkshopContent;
/**
 * An action that is absent here, such as `mission`, has no targets; `everyExercise` then draws it
 * once per position with an empty id.
 */
const TARGETS: Record<string, readonly { id: string }[]> = {
  ...{ mentor: APPRENTICES, research: RESEARCH, boss: BOSSES, order: ORDERS, craft: [...ALL_RECIPES, ...ASSEMBLIES] },
};

/**
 * `i` is both the position in the series and a part of the seed. By default each level and target
 * gets 9 questions.
 */
const everyExercise = (action: string, repeats = 3): AcademyQuestion[] =>
  rules.LEVELS.flatMap((level, l) =>
    (TARGETS[action] ?? [{ id: "" }]).flatMap(({ id }, t) =>
      Array.from({ length: 3 * repeats }, (_, i) =>
        rules.create(level, action, i, numbers(l * 1000 + t * 100 + i), id),
      ),
    ),
  );

it.each(rules.ACTIONS)("makes sound exercises of the school for %s", (action) => {
  const questions = everyExercise(action);
  // The round trip through JSON imitates a stored question, so a field that JSON cannot carry
  // would show up as a refusal.
  expect(questions.every((question) => rules.valid(JSON.parse(JSON.stringify(question))))).toBe(true);
  // Answers are tried with a decimal comma: 1.7 is typed as "1,7".
  expect(questions.every((question) => rules.matches(question, String(question.answer).replace(".", ",")))).toBe(true);
  expect(questions.every((question) => rules.clue(question).endsWith("."))).toBe(true);
  const texts = questions.flatMap(({ prompt, explanation }) => [prompt, explanation]);
  // Words from settings other than the school's, together with clumsy French ("de le") and values
  // that were never filled in.
  const foreign = /la mine|la forge|l’expédition|minerais|rouages|provisions|coffre|lingot|\bde le |undefined|NaN/;
  expect(texts.filter((text) => foreign.test(text))).toEqual([]);
});

/** The value of a calculation such as "2 × (-3) + 1,5". */
const calculate = (text: string): number =>
  new Function(`return ${text.replaceAll("×", "*").replaceAll("−", "-").replaceAll(",", ".")}`)();

it("asks riddles with the right answer", () => {
  let checked = 0;
  for (const { prompt, answer, mechanic, ...question } of everyExercise("boss", 20)) {
    const box = /^.* : Complète la case : ([^=]*□[^=]*) = (.*)\.$/.exec(prompt);
    const row = /Complète la suite : (.*) ; □\.$/.exec(prompt);
    if (box) {
      const [, left, right] = box as unknown as [string, string, string];
      // The parentheses let a negative answer follow a sign: -3 in `5 - □` gives `5 - (-3)`, which
      // is 8.
      expect(calculate(left.replace("□", `(${answer})`)), prompt).toBeCloseTo(calculate(right), 8);
    } else if (row) {
      const [a, b, c] = row[1]!.split(" ; ").map(calculate) as [number, number, number];
      expect(b - a, prompt).toBeCloseTo(c - b, 8);
      // The next term is the last one plus the common step, c + (c - b): after -4, -7 and -10 that
      // is -20 + 7 = -13.
      expect(answer, prompt).toBeCloseTo(2 * c - b, 8);
    } else if (mechanic === "target") {
      const seals = rules.choices({ prompt, answer, mechanic, ...question });
      const plain = /Le nombre cible est (.*) : choisis le sceau (\d)\.$/.exec(question.explanation)!;
      // The answer to this riddle is the number of the seal, counted from 1, not the value written
      // on it.
      expect(seals[answer - 1]).toEqual({ value: answer, label: plain[1] });
      expect(new Set(seals.map(({ label }) => label)).size).toBe(3);
    } else continue;
    checked++;
  }
  // Without this total, a reworded prompt that fits no pattern would be skipped and the test would
  // pass with nothing checked.
  expect(checked).toBeGreaterThan(1500);
});

// Stored series are compared with these texts and ids: a changed one ends every series that players have begun.
it.each([
  [
    {
      level: "cm1",
      action: "craft",
      context: "prism",
      kind: "decimal",
      operands: { a: 12, b: 5, scale: 10 },
      isStory: true,
    },
    /^aq1-craft-prism-cm1-[\da-z]+$/,
    "Fabrication : Prisme des symétries. Pour la galerie des symétries, tu réunis 1,2 kg et 0,5 kg d’argile. Quelle masse obtiens-tu, en kg ?",
    1.7,
  ],
  [
    { level: "ce2", action: "mentor", context: "rowan", kind: "divide", operands: { a: 12, b: 3 }, isStory: true },
    /^aq1-mentor-rowan-ce2-[\da-z]+$/,
    "Avec Rowan : Tu répartis 12 ingrédients également entre 3 étagères du laboratoire de potions. Combien vont dans chaque étagère ?",
    4,
  ],
  [
    {
      version: 2,
      mechanic: "sequence",
      level: "5eme",
      action: "boss",
      context: "astral",
      kind: "signed",
      operands: { a: -4, b: -3 },
      isStory: false,
    },
    /^aq2-boss-astral-sequence-5eme-[\da-z]+$/,
    "Face à Sentinelle du ciel : Règle : soustrais 3 à chaque étape. Complète la suite : -4 ; -7 ; -10 ; □.",
    -13,
  ],
])("keeps the texts of stored exercises: %#", (parameters, id, prompt, answer) => {
  // Goes straight from parameters to question, with no random draw, which is why whole texts can
  // be compared.
  const question = rules.fromParameters(parameters)!;
  expect(question).toMatchObject({ prompt, answer });
  expect(question.id).toMatch(id);
});

const golem = { version: 2, mechanic: "target", action: "boss", context: "prism", isStory: false };

it("shows no seal above 100 at the first level", () => {
  // These values lie near both ends of the range, where a wrong seal close to the right one could
  // fall below 0 or above 100.
  for (const a of [1, 2, 3, 98, 99]) {
    const question = rules.fromParameters({ ...golem, level: "ce1", kind: "complement", operands: { a, total: 100 } });
    const seals = rules.choices(question).map(({ label }) => Number(label));
    expect(seals.filter((seal) => seal >= 0 && seal <= 100)).toHaveLength(3);
  }
});

const mission = rules.create("ce1", "mission", 0, numbers(1));
const riddle = rules.create("ce1", "boss", 1, numbers(1), "astral");

// The first five rows change one field of a valid question. The sequence row sends new operands
// through `fromParameters`, and a null result becomes `{}` so that `valid` still has an object to
// refuse.
it.each<[string, object]>([
  ["an easier answer", { ...mission, answer: mission.answer + 1 }],
  ["another text", { ...mission, prompt: `${mission.prompt} ` }],
  ["a context, which a mission never has", { ...mission, context: "" }],
  ["a riddle in a mission", { ...mission, mechanic: "missing" }],
  ["another guardian's riddle", { ...riddle, mechanic: "missing" }],
  ["a sequence with too large numbers", rules.fromParameters({ ...riddle, operands: { a: 5, b: 6 } }) ?? {}],
  ["nothing", { version: 1 }],
])("does not accept %s", (_, question) => {
  // If the unchanged questions were refused too, the refusals of the altered ones would prove
  // nothing.
  expect(rules.valid(mission) && rules.valid(riddle)).toBe(true);
  expect(rules.valid(question)).toBe(false);
});

it("asks for three kinds of exercises when the player assembles two inventions", () => {
  for (const level of rules.LEVELS)
    for (let seed = 0; seed < 20; seed++) {
      // `series` varies the kinds only for an assembly, so the target has to be one for this test
      // to mean anything.
      const kinds = rules.series(level, "craft", "orrery", numbers(seed)).map(({ kind }) => kind);
      expect(new Set(kinds).size, `${level}: ${kinds}`).toBe(3);
    }
});
