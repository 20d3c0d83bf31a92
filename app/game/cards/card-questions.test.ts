import { expect, test } from "vitest";
import { CARD_LEARNING_QUESTIONS, getCardLearningQuestion } from "./card-questions.ts";

// Translations are stored by position. If the answers of a card changed their order, a wrong one would count as right.
test("the right answer of a card keeps its position, and all positions are used", () => {
  const right = (cardId: string) => {
    const { choices, answer } = getCardLearningQuestion(cardId)!;
    return ["ABC"[answer], choices[answer]];
  };
  expect(right("01")).toEqual(["B", "−1"]);
  expect(right("02")).toEqual(["C", "Le long de son corps"]);
  expect(right("03")).toEqual(["A", "21"]);
  expect(right("100")[0]).toBe("B");
  const places = [...CARD_LEARNING_QUESTIONS.values()].slice(0, 180).map(({ answer }) => answer);
  expect([0, 1, 2].map((place) => places.filter((answer) => answer === place).length)).toEqual([60, 60, 60]);
});
