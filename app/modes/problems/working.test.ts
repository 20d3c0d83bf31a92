import { expect, test } from "vitest";
import { LANGS, withUiLanguage } from "../../core/language/localisation.ts";
import { ce1Problems } from "./ce1.ts";
import { ce2Problems } from "./ce2.ts";
import { cm1Problems } from "./cm1.ts";
import { cm2Problems } from "./cm2.ts";
import { collegeProblems } from "./college.ts";
import { lyceeProblems } from "./lycee.ts";
import { presentWordProblem } from "./problem.ts";
import { shownWorking } from "./working.ts";

const SQUARES = "⁰¹²³⁴⁵";

/** The value of one side of an equation, or undefined when it contains a letter. */
function worth(side: string): number | undefined {
  const script = side
    .replace(/[,]/g, ".")
    .replace(/√(\d+)/g, "Math.sqrt($1)")
    .replace(/[⁰¹²³⁴⁵]/g, (digit) => `**${SQUARES.indexOf(digit)}`)
    .replace(/−/g, "-")
    .replace(/×/g, "*")
    .replace(/÷/g, "/");
  if (/[a-zA-Z']/.test(script.replaceAll("Math.sqrt", ""))) return undefined;
  return Number(new Function(`return ${script}`)());
}

test("every line of every working is true, and the last one ends with the answer", () => {
  const factories = [
    ...[ce1Problems, ce2Problems, cm1Problems, cm2Problems].flatMap((problems) => problems()),
    ...[collegeProblems, lyceeProblems].flatMap((problems) => problems().map(({ generate }) => generate)),
  ];
  const wrong: string[] = [];
  for (const factory of factories)
    for (let draw = 0; draw < 60; draw++) {
      const problem = factory();
      for (const language of LANGS) {
        const { text, working, answer } = presentWordProblem(problem, language);
        const lines = withUiLanguage(language, () => shownWorking(working));
        const values = lines.map((line) => line.split(" = ").flatMap((side) => worth(side) ?? []));
        const expected = worth(String(answer))!;
        const isTrue =
          values.every((line) => line.every((value) => Math.abs(value - line[0]!) < 1e-9)) &&
          Math.abs(values.at(-1)![0]! - expected) < 1e-9;
        if (!isTrue || lines.some((line) => /-|[+−×÷] −|\b[01]x|NaN|undefined/.test(line)))
          wrong.push(`${text} ${lines.join(" ; ")}`);
      }
    }
  expect(wrong.slice(0, 8)).toEqual([]);
});

test("a calculation is written with proper signs and decimal marks", () => {
  const line = ["f(-3) = -4 × -3 + 0.5 = 12.5"];
  expect(withUiLanguage("fr", () => shownWorking(line))).toEqual(["f(−3) = −4 × (−3) + 0,5 = 12,5"]);
  expect(withUiLanguage("en", () => shownWorking(line))).toEqual(["f(−3) = −4 × (−3) + 0.5 = 12.5"]);
});
