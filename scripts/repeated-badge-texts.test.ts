/*
 * Passes one invented source text per case to findRepeatedBadgeTexts and counts its reports. The
 * real badge rows are read too, so a key with two rows would raise every count.
 */
import { expect, test } from "vitest";
import { findRepeatedBadgeTexts } from "./repeated-badge-texts.ts";

test.each([
  ["a name", 'const badge = { id: "combo_5", nom: "Étincelle" };', 1],
  ["the goal of a series", `({ desc: \`Terminer une session Suite Logique au niveau \${label}\` })`, 1],
  ["the goal of something else", '({ desc: "Une mission de la semaine" })', 0],
  ["a name that comes from its row", "({ ...french.badge(id), nom: french.text(key) })", 0],
])("%s written in the code", (_, text, faults) => {
  expect(findRepeatedBadgeTexts([{ path: "app/game/rewards/new.ts", text }])).toHaveLength(faults);
});
