/*
 * Checks how questions look once they are drawn, by starting revisions and reading the finished
 * page. One test compares the displayed wording with the one stored in the results, the other
 * compares the places where the browser breaks the lines. The second needs a real layout, because
 * it measures the position of each character. Both build their own page first, but they share
 * `state` and `page`, so a changed language has to be set back.
 */
import { expect, test } from "vitest";
import { state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import type { Question } from "../../core/question.ts";
import "../../texts/area.ts";
import "../area.ts";
import { formatFractionHtml, fracEq, fracHtml } from "../questions/question-layout.ts";
import { demarrerRevisionQuestions } from "../setup/revision.ts";

const one = (selector: string) => document.querySelector<HTMLElement>(selector)!;
/**
 * The question is passed twice, so whichever entry the revision shows first is the one under test.
 */
const ask = (question: Question) => demarrerRevisionQuestions([question, question]);

test("a question is shown as in a school book, and its stored text does not change", () => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  ask({ ...fracEq([fracHtml(12, 3), "×", "6"]), reponse: 24 });
  // `textContent` puts numerator and denominator side by side, so the fraction 12/3 reads as
  // "123".
  expect(one(".question-text").textContent).toBe("123×6=?");
  ask(formatFractionHtml({ texte: "1/2 + 3/2 =", reponse: 2 }));
  expect(one(".question-text").textContent).toBe("12+32=?");
  page.savedLanguage = () => "zh";
  ask({ texte: "126 minutes = 2 h et ? min", reponse: 6 });
  expect(one(".question-text").textContent).toBe("126 分钟 = 2 小时多少分钟？");
  page.savedLanguage = () => "fr";

  // The stored spelling differs from the displayed one on purpose of the test: screen and feedback
  // show "Hypoténuse", while the result must keep the stored text unchanged.
  const texte = "Triangle rectangle : a = 3, b = 4. Hypétenuse c = ?";
  ask({ texte, reponse: 5 });
  expect(one(".question-text").innerText).toContain("Hypoténuse");
  page.validerReponse!();
  expect(one(".feedback-question").innerText).toContain("Hypoténuse");
  expect(state.resultats[0]!.question).toBe(texte);
});

/** Returns the lines of a text as the browser breaks them. */
function linesOf(element: HTMLElement): string[] {
  // The key is the lower edge of a character, so characters at the same height form one line. This
  // needs text of one size, because a smaller raised character could count as a line of its own.
  const lines = new Map<number, string>();
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode())
    for (let i = 0; i < node.textContent!.length; i++) {
      const range = new Range();
      range.setStart(node, i);
      range.setEnd(node, i + 1);
      const { bottom } = range.getBoundingClientRect();
      lines.set(bottom, (lines.get(bottom) ?? "") + node.textContent![i]);
    }
  // `\s` also matches non-breaking spaces, so the expected lines can be written with ordinary
  // ones.
  return [...lines.values()].map((line) => line.replace(/\s+/g, " ").trim());
}

test.each([
  ["f(x) = 2x³ + 4x, f′(2) = ?", ["f(x) = 2x³ + 4x,", "f′(2) = ?"]],
  ["1 h 32 min + 3 h 11 min = 4 h ? min", ["1 h 32 min +", "3 h 11 min = 4 h ? min"]],
])("on a narrow phone no line ends inside a formula or a duration: %s", (texte, lines) => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  ask({ texte, reponse: 1 });
  // A fixed font and width make the breaks predictable. The first example has 26 characters and
  // does not fit into 24, so it must break after the comma.
  Object.assign(one(".question-text").style, { font: "20px/1.2 monospace", letterSpacing: "0", width: "24ch" });
  expect(linesOf(one(".question-text"))).toEqual(lines);
});
