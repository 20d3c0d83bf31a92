/*
 * Checks the spacing and punctuation that `typeset` gives to markup in each language, including
 * text in attributes and percentages split across tags. Every row is also typeset twice, to show
 * that a second pass changes nothing.
 */
import { expect, test } from "vitest";
import { typeset } from "./typeset.ts";

/** "~" stands for a non-breaking space. */
test.each([
  ["fr", "<p>Réussite : 80% !</p>", "<p>Réussite~: 80~%~!</p>"],
  ["fr", "<p>1  +  ?  =  10</p>", "<p>1  +~?  =  10</p>"],
  ["en", "<p>88 % right</p>", "<p>88% right</p>"],
  ["es", "<p>88% de aciertos</p>", "<p>88~% de aciertos</p>"],
  ["en", "<b>88</b> % · 4 right", "<b>88</b>% · 4 right"],
  ["fr", "<b>88</b> % · 4 bonnes", "<b>88</b>~% · 4 bonnes"],
  ["fr", '<i style="width:80%" title="a : b">«  a »</i>', '<i style="width:80%" title="a~: b">«~ a~»</i>'],
  ["zh", "<b>提示：</b> 计算 3颗，共CE1级别。 再来", "<b>提示：</b>计算 3 颗，共 CE1 级别。再来"],
  ["en", '<b aria-label="80 %" data-of="80 %"></b>', '<b aria-label="80%" data-of="80 %"></b>'],
  ["zh", "<p>三月 (240 颗) f(1)是u₈的 (x + 4)</p>", "<p>三月（240 颗）f(1) 是 u₈ 的 (x + 4)</p>"],
  ["zh", "<textarea>第3组。 a</textarea>", "<textarea>第3组。 a</textarea>"],
] as const)("%s: %s", (language, markup, wanted) => {
  // A non-breaking space looks like an ordinary one, so it is made visible before the comparison.
  expect(typeset(markup, language).replaceAll("\u00a0", "~")).toBe(wanted);
  expect(typeset(typeset(markup, language), language)).toBe(typeset(markup, language));
});
