/*
 * Checks the academy's translated exercises from two sides. Hand-built questions with known
 * numbers are compared with exact prompts, while a sweep over levels, actions and targets looks
 * for broken texts without fixing their wording. Both go through presentAcademy, so headings,
 * places, riddles and clues are tested together. A last case covers a question that fails
 * validation.
 */
import { expect, test } from "vitest";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { presentAcademy } from "./present-academy.ts";

/**
 * Since `more` is spread last, it can replace the defaults: `riddle` turns version 1 into 2, and
 * story cases set isStory to true.
 */
const made = (action: string, kind: string, operands: object, more: object = {}) =>
  AcademyQuestions.fromParameters({ version: 1, level: "ce1", action, kind, operands, isStory: false, ...more })!;
const riddle = { version: 2, context: "prism", mechanic: "target" };

test.each([
  [made("order", "add", { a: 5, b: 9 }, { context: "librarian" }), "en", "For Orion the librarian: Calculate 5 + 9."],
  [made("mentor", "add", { a: 5, b: 9 }, { context: "noe" }), "zh", "与 Noé 一起：计算 5 + 9。"],
  [
    made("mission", "double", { a: 5 }, { isStory: true }),
    "fr",
    "Dans la bibliothèque enchantée, deux étagères contiennent chacune 5 livres. Combien en contiennent-elles ensemble ?",
  ],
  [
    made("mission", "add", { a: 5, b: 9 }, { isStory: true }),
    "en",
    "At the enchanted library, the reserve contains 5 books. You add 9. How many are there now?",
  ],
  [
    made("boss", "add", { a: 5, b: 9 }, riddle),
    "en",
    "Facing Prism Golem: Find the target number. Calculate 5 + 9. Three seals offer: 1) 14 ; 2) 15 ; 3) 16. Enter the correct seal’s number: 1, 2 or 3.",
  ],
] as const)("%o in %s", (question, language, prompt) => {
  expect(presentAcademy(question, language).prompt).toBe(prompt);
});

test("every exercise has complete texts in every language, and its explanation contains the answer", () => {
  // Actions with [""] are tried without a target; the others run through each id in the rules, so
  // a new id also needs its name and texts here.
  const targets = {
    mission: [""],
    upgrade: [""],
    project: [""],
    mentor: AcademyRules.APPRENTICES.map(({ id }) => id),
    research: AcademyRules.RESEARCH.map(({ id }) => id),
    boss: AcademyRules.BOSSES.map(({ id }) => id),
    order: AcademyRules.ORDERS.map(({ id }) => id),
    craft: [...AcademyRules.WORKSHOP.RECIPES, ...AcademyRules.WORKSHOP.ASSEMBLIES].map(({ id }) => id),
  };
  for (const level of AcademyQuestions.LEVELS)
    for (const [action, ids] of Object.entries(targets))
      for (const id of ids)
        for (let i = 0; i < 9; i++) {
          const question = AcademyQuestions.create(level, action, i, undefined, id);
          for (const language of ["en", "es", "zh"]) {
            const { prompt, explanation, clue } = presentAcademy(question, language);
            // Catches slots or choices left unfilled, missing values, failed calculations, and the
            // double space that an empty insertion can leave.
            expect(`${prompt}${explanation}${clue}`).not.toMatch(/[{}|]|undefined|NaN| {2}/);
            expect(clue).not.toBe("");
            // Spanish texts write 1.62 as 1,62, so the expected answer needs the same decimal
            // sign.
            expect(explanation).toContain(String(question.answer).replace(".", language === "es" ? "," : "."));
          }
        }
});

test("an exercise with a changed text is shown as it is stored, without a clue", () => {
  // Changing only the prompt makes the question invalid, so the stored text comes back although
  // English was requested.
  const question = { ...AcademyQuestions.create("cm1", "mission"), prompt: "Et maintenant ?" };
  expect(presentAcademy(question, "en")).toMatchObject({ prompt: "Et maintenant ?", clue: "", choices: [] });
});
