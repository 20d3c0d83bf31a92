/*
 * Holds a table of exercise kinds that runs from signed sums to counting pairs, with equations,
 * geometry and functions between them. Each entry draws operands, checks them, computes the answer
 * and words the question in French. Equations and lines are built backwards from a whole solution
 * or slope, and `accepts` recovers that hidden value to check it. The ranges are written out in
 * both `draw` and `accepts`, so they must change together. `polynomial` and `derivative` take both
 * functions from one shared base.
 */
import { drawOne } from "../draws.ts";
import { between, factor, kind, sharesInto, term } from "./exercise-kind.ts";

/**
 * Only pairs with a whole hypotenuse: 5, 13, 10, 17 and 15.
 */
const TRIANGLES = [
  { a: 3, b: 4 },
  { a: 5, b: 12 },
  { a: 6, b: 8 },
  { a: 8, b: 15 },
  { a: 9, b: 12 },
];
/**
 * Leaves out 0, which would make a line flat or remove the x² from a quadratic.
 */
const SLOPES = [-3, -2, -1, 1, 2, 3];

/**
 * Only the three coefficients are needed, so the callers split off `x` first.
 */
const square = ({ a, b, c }: Record<"a" | "b" | "c", number>) => `${a}x² ${term(b)}x ${term(c)}`;

/** The kinds with ax² + bx + c. */
const ofSquare = {
  keys: ["a", "b", "c", "x"] as const,
  draw: (draw: (min: number, max: number) => number) => ({
    a: drawOne(draw, SLOPES),
    b: draw(-3, 3),
    c: draw(-6, 6),
    x: draw(-4, 4),
  }),
  // Checks `a` against the list and not a range, since a range from -3 to 3 would let 0 through.
  accepts: ({ a, b, c, x }: Record<"a" | "b" | "c" | "x", number>) =>
    SLOPES.includes(a) && between(b, -3, 3) && between(c, -6, 6) && between(x, -4, 4),
};

export const secondaryKinds = {
  signed: kind({
    keys: ["a", "b"],
    operation: "addition",
    // `a` is at least one below zero, while `b` may have either sign or be 0.
    draw: (draw) => ({ a: -draw(1, 20), b: draw(-20, 20) }),
    accepts: ({ a, b }) => between(a, -20, -1) && between(b, -20, 20),
    answer: ({ a, b }) => a + b,
    // Writes the plus sign itself for zero and positive changes, because a number prints only its
    // minus.
    story: ({ a, b }, { place }) =>
      `Le compteur de ${place} indique ${a}. Sa variation est ${b < 0 ? b : `+${b}`}. Quelle est sa nouvelle valeur ?`,
    plain: ({ a, b }) => `Calcule ${a} + ${factor(b)}.`,
    // Zero needs its own sentence, as it neither raises nor lowers the value.
    explain({ a, b }, answer) {
      const effect =
        b === 0
          ? "Ajouter zéro ne change pas la valeur."
          : `Ajouter un nombre ${b < 0 ? "négatif fait diminuer" : "positif fait augmenter"} la valeur.`;
      return `${a} + ${factor(b)} = ${answer}. ${effect}`;
    },
  }),

  equation: kind({
    keys: ["a", "b"],
    operation: "trou",
    draw(draw) {
      // "x + 0 = 5" would show its answer.
      const a = draw(-12, 12) || 1;
      // Adds the solution to `a`: with a = -4 and the solution 7, the equation is x − 4 = 3.
      return { a, b: a + draw(-12, 12) };
    },
    // `b` has no range of its own. The solution `b - a` is what must stay within 12 of zero.
    accepts: ({ a, b }) => between(a, -12, 12) && between(b - a, -12, 12),
    answer: ({ a, b }) => b - a,
    opening: (_, { place }) => `Le réglage de ${place} suit cette équation. `,
    plain: ({ a, b }) => `Trouve x : x ${term(a)} = ${b}.`,
    // Undoes the operand: a negative `a` is removed by adding its absolute value, a positive one
    // by subtracting it.
    explain: ({ a, b }, answer) =>
      `On ${a < 0 ? "ajoute" : "soustrait"} ${Math.abs(a)} aux deux membres : x = ${b} − ${factor(a)} = ${answer}.`,
  }),

  affine: kind({
    keys: ["a", "b", "c"],
    operation: "trou",
    draw(draw) {
      const [a, b] = [draw(2, 6), draw(-9, 9)];
      // Builds `c` from the solution, so that `(c - b) / a` is whole: 3, 5 and the solution -2
      // give 3x + 5 = -1.
      return { a, b, c: a * draw(-6, 6) + b };
    },
    // `c - b` must be a multiple of `a`, with a quotient between -6 and 6.
    accepts: ({ a, b, c }) => between(a, 2, 6) && between(b, -9, 9) && sharesInto(c - b, a, -6, 6),
    answer: ({ a, b, c }) => (c - b) / a,
    opening: (_, { place }) => `Pour régler ${place}, `,
    plain: ({ a, b, c }) => `trouve x : ${a}x ${term(b)} = ${c}.`,
    explain: ({ a, b, c }, answer) => `${a}x = ${c} − ${factor(b)} = ${c - b}. On divise par ${a} : x = ${answer}.`,
  }),

  power: kind({
    keys: ["base", "exponent"],
    operation: "puissance",
    // The largest answer is 6³ = 216.
    draw: (draw) => ({ base: draw(2, 6), exponent: draw(2, 3) }),
    accepts: ({ base, exponent }) => between(base, 2, 6) && between(exponent, 2, 3),
    answer: ({ base, exponent }) => base ** exponent,
    opening: ({ base, exponent }, { place }) => `Le multiplicateur de ${place} vaut ${base}^${exponent}. `,
    plain: ({ base, exponent }) => `Calcule ${base}^${exponent}.`,
    // Repeats the base as often as the exponent says: 2^3 becomes 2 × 2 × 2.
    explain: ({ base, exponent }, answer) =>
      `${base}^${exponent} = ${Array(exponent).fill(base).join(" × ")} = ${answer}.`,
  }),

  pythagoras: kind({
    keys: ["a", "b"],
    operation: "pythagore",
    // Spreads the entry into a new object, so the operands don't share the one in the list.
    draw: (draw) => ({ ...drawOne(draw, TRIANGLES) }),
    // The order of the sides counts: 3 and 4 are accepted, 4 and 3 are not.
    accepts: ({ a, b }) => TRIANGLES.some((triangle) => triangle.a === a && triangle.b === b),
    // For the listed pairs the sum is a perfect square: 25 + 144 = 169 gives 13.
    answer: ({ a, b }) => Math.sqrt(a * a + b * b),
    plain: ({ a, b }, { place }) =>
      `Un support de ${place} forme un triangle rectangle dont les côtés de l’angle droit mesurent ${a} cm et ${b} cm. ` +
      "Quelle est la longueur de l’hypoténuse, en cm ?",
    explain: ({ a, b }, answer) =>
      `Par Pythagore, c² = ${a}² + ${b}² = ${a * a + b * b}. Comme ${answer}² = ${answer * answer}, c = ${answer} cm.`,
  }),

  slope: kind({
    keys: ["x1", "y1", "x2", "y2"],
    operation: "division",
    // Picks a line first and then two points on it. Slope -2, intercept 1, x1 = 0 and x2 = 3 give
    // the points (0, 1) and (3, -5).
    draw(draw) {
      const [m, q, x1] = [drawOne(draw, SLOPES), draw(-5, 5), draw(-3, 2)];
      // `x2` lies at least 1 to the right of `x1`, so the slope never divides by zero.
      const x2 = x1 + draw(1, 4);
      return { x1, y1: m * x1 + q, x2, y2: m * x2 + q };
    },
    // Recovers slope and intercept from the points. For (0, 1) and (3, -5) that is -6 / 3 = -2 and
    // 1. Points with equal x are refused by the check on their distance.
    accepts({ x1, y1, x2, y2 }) {
      const m = (y2 - y1) / (x2 - x1);
      return between(x1, -3, 2) && between(x2 - x1, 1, 4) && SLOPES.includes(m) && between(y1 - x1 * m, -5, 5);
    },
    answer: ({ x1, y1, x2, y2 }) => (y2 - y1) / (x2 - x1),
    opening: (_, { place }) => `La courbe de rendement de ${place} est une droite. `,
    plain: ({ x1, y1, x2, y2 }) =>
      `Quel est le coefficient directeur de la droite passant par A(${x1} ; ${y1}) et B(${x2} ; ${y2}) ?`,
    explain: ({ x1, y1, x2, y2 }, answer) =>
      `m = (yB − yA)/(xB − xA) = (${y2} − ${factor(y1)})/(${x2} − ${factor(x1)}) = ${answer}.`,
  }),

  polynomial: kind({
    ...ofSquare,
    operation: "cascade",
    // With a = 2, b = -1, c = 3 and x = -2, this is 8 + 2 + 3 = 13.
    answer: ({ a, b, c, x }) => a * x * x + b * x + c,
    // The rest pattern leaves `a`, `b` and `c` in `f`, just what `square` takes.
    story: ({ x, ...f }, { place }) => `Le modèle de ${place} est f(x) = ${square(f)}. Calcule f(${x}).`,
    plain: ({ x, ...f }) => `Soit f(x) = ${square(f)}. Calcule f(${x}).`,
    explain: ({ a, b, c, x }, answer) =>
      `On remplace x par ${x} : ${a} × ${factor(x)}² ${term(b)} × ${factor(x)} ${term(c)} = ${answer}.`,
  }),

  derivative: kind({
    ...ofSquare,
    operation: "derivee",
    // The constant `c` appears in the question but has no effect here: a = 2, b = -1 and x = -2
    // give -9.
    answer: ({ a, b, x }) => 2 * a * x + b,
    story: ({ x, ...f }, { place }) => `Le modèle de ${place} est f(x) = ${square(f)}. Calcule f’(${x}).`,
    plain: ({ x, ...f }) => `Soit f(x) = ${square(f)}. Calcule f’(${x}).`,
    explain: ({ a, b, x }, answer) =>
      `f’(x) = ${2 * a}x ${term(b)}. Donc f’(${x}) = ${2 * a} × ${factor(x)} ${term(b)} = ${answer}.`,
  }),

  sequence: kind({
    keys: ["start", "step", "n"],
    operation: "cascade",
    draw: (draw) => ({ start: draw(2, 15), step: draw(2, 8), n: draw(3, 12) }),
    accepts: ({ start, step, n }) => between(start, 2, 15) && between(step, 2, 8) && between(n, 3, 12),
    // The sequence starts at u₀, so the step is added n times and not n - 1 times: 5, 3 and n = 4
    // give 17.
    answer: ({ start, step, n }) => start + n * step,
    opening: (_, { place }) => `La production de ${place} suit une suite arithmétique. `,
    plain: ({ start, step, n }) => `Avec u₀ = ${start} et une raison de ${step}, combien vaut u${n} ?`,
    explain: ({ start, step, n }, answer) => `uₙ = u₀ + n × r. Donc u${n} = ${start} + ${n} × ${step} = ${answer}.`,
  }),

  logarithm: kind({
    keys: ["exponent"],
    operation: "logexp",
    draw: (draw) => ({ exponent: draw(-4, 6) }),
    accepts: ({ exponent }) => between(exponent, -4, 6),
    // The logarithm undoes the exponential, so the operand is already the answer, negative or zero
    // included.
    answer: ({ exponent }) => exponent,
    opening: (_, { place }) => `Le modèle de ${place} utilise le logarithme népérien. `,
    plain: ({ exponent }) => `Calcule ln(e^${factor(exponent)}).`,
    explain: (_, answer) => `ln et l’exponentielle sont réciproques : ln(e^a) = a. Ici, le résultat est ${answer}.`,
  }),

  combinations: kind({
    keys: ["n"],
    operation: "cascade",
    draw: (draw) => ({ n: draw(4, 15) }),
    accepts: ({ n }) => between(n, 4, 15),
    // Of two neighbouring numbers one is even, so the half is whole: 6 tools give 30 / 2 = 15
    // pairs.
    answer: ({ n }) => (n * (n - 1)) / 2,
    plain: ({ n }, { place }) =>
      `Dans ${place}, ${n} outils sont tous différents. ` +
      "Combien de paires de deux outils peux-tu choisir, sans tenir compte de l’ordre ?",
    explain: ({ n }, answer) =>
      `Il y a ${n} × ${n - 1} choix ordonnés. ` +
      `Chaque paire est comptée deux fois : ${n} × ${n - 1} ÷ 2 = ${answer}.`,
  }),
};
