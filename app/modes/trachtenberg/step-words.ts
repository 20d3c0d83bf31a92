// The explanation of a column. A plan contains French texts; for other languages the texts are created again from the same
// terms, so that nothing is calculated twice.

import { labelled, sentences } from "../../core/language/joined-texts.ts";
import { getUiLanguage, withUiLanguage } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { TrachtenbergPlan, TrachtenbergStep, TrachtenbergTerm } from "./columns.ts";
import { prerequisitesOf, type TrachtenbergLesson } from "./lessons.ts";

export const PLAN_NOTE =
  "Les zéros ajoutés aux extrémités servent de repères. On lit les colonnes de droite à gauche ; à la dernière étape, on écrit la totalité du nombre obtenu.";

type Sums = Pick<TrachtenbergStep, "kind" | "terms" | "carryIn" | "total" | "carryOut" | "digit" | "written">;
type Words = Pick<TrachtenbergStep, "calculation" | "explanation">;

/** The number that the last column of some lessons subtracts, as a positive number, otherwise 0. */
const correctionOf = ({ kind, terms }: Pick<Sums, "kind" | "terms">): number =>
  kind === "leading" ? Math.max(0, -terms.at(-1)!.value) : 0;

/** A part of a calculation, and the digit or carry that it comes from. */
type Piece = readonly [text: string, from?: TrachtenbergTerm["from"] | "carry"];

/** The calculation of a column. A carry of 0 can be left out. */
export function calculationPieces(sums: Sums, { showsZero = true } = {}): Piece[] {
  const { terms, carryIn, total } = sums;
  const correction = correctionOf(sums);
  const added: Piece[] = (correction ? terms.slice(0, 1) : terms).map(({ expression, from }) => [expression, from]);
  if (carryIn || showsZero) added.push([String(carryIn), "carry"]);
  return [
    ...added.flatMap((piece, i): Piece[] => (i ? [[" + "], piece] : [piece])),
    [`${correction ? ` − ${correction}` : ""} = ${total}`],
  ];
}

function wordsOf(sums: Sums): Words {
  const { terms, carryIn: carry, total } = sums;
  const correction = correctionOf(sums);
  const told = (correction ? terms.slice(0, 1) : terms).map(({ label, value }) => labelled(label, value));
  const sum = correction
    ? runtimeUi("Ajoute la retenue {carry}, puis retire {correction} : {calculation}.", {
        carry,
        correction,
        calculation: `${terms[0]!.value} + ${carry} − ${correction} = ${total}`,
      })
    : runtimeUi("Ajoute la retenue {carry} : on obtient {total}.", { carry, total });
  const calculation = calculationPieces(sums)
    .map(([text]) => text)
    .join("");
  return { calculation, explanation: sentences(...told, sum, writing(sums)) };
}

function writing({ kind, total, written, digit, carryOut }: Sums): string {
  if (kind !== "leading")
    return runtimeUi("Écris {digit} et garde {carryOut} en retenue pour la colonne suivante.", { digit, carryOut });
  if (!total) return runtimeUi("Le zéro de tête n’est pas écrit.");
  return total < 10
    ? runtimeUi("Écris {written} à gauche.", { written })
    : runtimeUi("Écris {written} à gauche, en conservant tous ses chiffres.", { written });
}

export const frenchWords = (sums: Sums): Words => withUiLanguage("fr", () => wordsOf(sums));

const present = (term: TrachtenbergTerm): TrachtenbergTerm => ({
  ...term,
  label: runtimeUi(term.label),
  expression: term.expression.replace(/moitié entière de (\d)/, (_, digit) =>
    runtimeUi("moitié entière de {digit}", { digit }),
  ),
});

function presentPlan(plan: TrachtenbergPlan): TrachtenbergPlan {
  const steps = plan.steps.map((step) => {
    const told = { ...step, terms: step.terms.map(present) };
    return { ...told, ...wordsOf(told) };
  });
  return { ...plan, steps, note: runtimeUi(plan.note) };
}

const presentLesson = (lesson: TrachtenbergLesson): TrachtenbergLesson => ({
  ...lesson,
  title: runtimeUi("Multiplier par {multiplier}", { multiplier: lesson.multiplier }),
  rule: runtimeUi(lesson.rule),
  why: runtimeUi(lesson.why),
  prerequisites: sentences(...prerequisitesOf(lesson.multiplier).map((piece) => runtimeUi(piece))),
});

/** Translates a lesson or a plan. In French the source itself is returned. */
export function presentTrachtenberg<Source extends TrachtenbergLesson | TrachtenbergPlan>(
  source: Source,
  language?: unknown,
): Source {
  const spoken = getUiLanguage(language);
  if (spoken === "fr") return source;
  return withUiLanguage(
    spoken,
    () => ("steps" in source ? presentPlan(source) : presentLesson(source)) as typeof source,
  );
}
