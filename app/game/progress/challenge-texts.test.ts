/*
 * Runs the French challenges and a new player's objectives through the translation in three
 * languages and expects each text to change. The import of the keyed texts is needed for its side
 * effect.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "../../core/language/localisation.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import "../../texts/keyed/keyed-texts.ts";
import { getChallengeUiPresentation } from "./challenge-texts.ts";
import { DAILY_CHALLENGES, getDailyObjectives, WEEKLY_CHALLENGES } from "./challenges.ts";

const OBJECTIVES = getDailyObjectives(normalizeData({}));

test.each(["en", "es", "zh"])("no challenge and no objective stays French: %s", (language) => {
  const french: { label: string; desc?: string }[] = [...DAILY_CHALLENGES, ...WEEKLY_CHALLENGES, ...OBJECTIVES];
  const shown = withUiLanguage(language, () => french.map((challenge) => getChallengeUiPresentation(challenge)));
  for (const [i, { label, desc }] of french.entries())
    expect([shown[i]!.label !== label, !desc || shown[i]!.desc !== desc], label).toEqual([true, true]);
  // Second from last is the accuracy objective, whose 80 must survive the translation.
  expect(shown.at(-2)!.label).toContain("80");
});
