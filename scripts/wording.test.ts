/*
 * Gives `faultsOfWording` one row at a time, each breaking one rule of wording in French, English,
 * Spanish or Chinese, and expects a single fault that names this rule.
 */
import { expect, test } from "vitest";
import { faultsOfWording } from "./wording.ts";

test.each([
  [["Éliminé(s) !", "Out!", "¡Fuera!", "出局！"], "an ending in brackets"],
  [["La salle de {name}", "{name}’s room", "La sala de {name}", "{name} 的教室"], "“de” or a similar word"],
  [["Dans le laboratoire", "In the laboratory", "La reserva de el laboratorio", "在实验室"], "“a el”"],
  [["Votre salle t’attend : tu y es ?", "Ready?", "¿Listo?", "准备好了吗？"], "“tu” and “vous”"],
  [["L’enseignant décide", "The teacher decides", "Decide el docente", "老师决定"], "the glossary replaces"],
  [["{n} % justes", "{n} % right", "{n} % de aciertos", "{n}% 答对"], "a space before the percent sign"],
  [["Trois questions", "Three questions", "Tres preguntas", "3个问题"], "no space between a Chinese character"],
  [["Prêt. Partez !", "Ready. Go!", "Listo. ¡Ya!", "准备好。 出发！"], "a space after"],
  [["Oui, bravo", "Yes, well done", "Sí, muy bien", "对,真棒"], "half-width punctuation"],
] as const)("%j", (texts, fault) => {
  // The array has one element, so a second fault in the same row fails the test too: the other
  // texts of a new example must keep all rules.
  expect(faultsOfWording([{ path: "rows.ts", texts }])).toEqual([expect.stringContaining(fault)]);
});
