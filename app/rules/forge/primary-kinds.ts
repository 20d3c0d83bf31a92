/*
 * Holds a table of arithmetic exercise kinds, from sums to percentages, whose entries draw
 * operands, check them, solve them and word the question in French. The limits at the top depend
 * on the pupil's level, and `draw` and `accepts` of an entry rely on the same ones. A range
 * changed in one of the two must therefore change in the other, or drawn exercises would be
 * refused. Operands are often built backwards from the result, which keeps divisions exact.
 * `explain` receives the answer instead of computing it.
 */
import type { Niveau } from "../../core/catalogue/tables.ts";
import { drawOne } from "../draws.ts";
import { between, kind, sharesInto, withComma } from "./exercise-kind.ts";

/**
 * Multiples of 5. Together with a total that is a multiple of 20, they make a whole result: 5 % of
 * 20 is 1.
 */
const RATES = [5, 10, 20, 25, 50];

/**
 * Compares with a single level and knows no order: a level other than `smallest` gets `later`,
 * even a lower one.
 */
const byLevel =
  <T>(smallest: Niveau, first: T, later: T) =>
  (level: Niveau): T =>
    level === smallest ? first : later;

/**
 * Limits one addend, not the sum: two addends of 45 reach 90 at "ce1", two of 90 reach 180
 * elsewhere.
 */
const addendMax = byLevel("ce1", 45, 90);
/**
 * Limits the part taken away. With `restMax` it bounds the starting amount: 40 + 50 = 90 at "ce1",
 * otherwise 80 + 80 = 160.
 */
const takenMax = byLevel("ce1", 40, 80);
const restMax = byLevel("ce1", 50, 80);
/**
 * Serves `double` as the largest operand and `half` as the largest answer.
 */
const doubleMax = byLevel("ce1", 30, 45);
const totals = (level: Niveau) => (level === "ce1" || level === "ce2" ? [10, 20, 100] : [100, 200, 1000]);
const groupsMax = byLevel("ce2", 5, 9);
/**
 * Largest numerators of the two decimals, before division by the scale: 450 stands for 45 with
 * scale 10 and for 4.5 with scale 100.
 */
const tenthsMax = byLevel("cm1", [90, 60] as const, [450, 350] as const);
const scales = byLevel("cm1", [10], [10, 100]);
const denominators = byLevel("cm1", [2, 3, 4], [2, 3, 4, 5, 10]);

/** Avoids questions that contain their own answer: "5 lingots coûtent 45 pièces, combien coûtent 5 lingots ?" */
export const otherThan = (count: number, target: number): number => (target === count ? count + 1 : target);

/**
 * The property names identify the kinds, and the regional exercises refer to them as text.
 * `operation` is no substitute, since several kinds can share one, as `double` and `half` do.
 */
export const primaryKinds = {
  add: kind({
    keys: ["a", "b"],
    operation: "addition",
    draw: (draw, level) => ({ a: draw(2, addendMax(level)), b: draw(2, addendMax(level)) }),
    accepts: ({ a, b }, level) => between(a, 2, addendMax(level)) && between(b, 2, addendMax(level)),
    answer: ({ a, b }) => a + b,
    story: ({ a, b }, { place, items }) =>
      `Dans ${place}, la réserve contient ${a} ${items}. Tu en ajoutes ${b}. Combien y en a-t-il maintenant ?`,
    plain: ({ a, b }) => `Calcule ${a} + ${b}.`,
    explain: ({ a, b }, answer) => `${a} + ${b} = ${answer}. On réunit les deux quantités.`,
  }),

  subtract: kind({
    keys: ["a", "b"],
    operation: "soustraction",
    // Draws the part taken and the rest, then adds them, so the result is at least 1. Taking 12
    // with a rest of 7 gives 19 − 12.
    draw(draw, level) {
      const b = draw(2, takenMax(level));
      return { a: b + draw(1, restMax(level)), b };
    },
    // Checks the rest, not `a` itself, because `draw` sets no separate limit on `a`.
    accepts: ({ a, b }, level) => between(b, 2, takenMax(level)) && between(a - b, 1, restMax(level)),
    answer: ({ a, b }) => a - b,
    story: ({ a, b }, { place, items }) =>
      `La réserve de ${place} contient ${a} ${items}. Tu en utilises ${b}. Combien en reste-t-il ?`,
    plain: ({ a, b }) => `Calcule ${a} − ${b}.`,
    explain: ({ a, b }, answer) => `${a} − ${b} = ${answer}. On retire la quantité utilisée.`,
  }),

  complement: kind({
    keys: ["a", "total"],
    operation: "complement",
    // The total comes first because it bounds `a`. Stopping at `total - 1` leaves at least 1 to
    // find.
    draw(draw, level) {
      const total = drawOne(draw, totals(level));
      return { a: draw(1, total - 1), total };
    },
    accepts: ({ a, total }, level) => totals(level).includes(total) && between(a, 1, total - 1),
    answer: ({ a, total }) => total - a,
    story: ({ a, total }, { place, items }) =>
      `Pour préparer ${place}, il faut ${total} ${items}. Tu en as ${a}. Combien en manque-t-il ?`,
    plain: ({ a, total }) => `Complète : ${a} + ? = ${total}.`,
    explain: ({ a, total }, answer) => `${total} − ${a} = ${answer}, donc ${a} + ${answer} = ${total}.`,
  }),

  double: kind({
    keys: ["a"],
    operation: "double_moitie",
    draw: (draw, level) => ({ a: draw(2, doubleMax(level)) }),
    accepts: ({ a }, level) => between(a, 2, doubleMax(level)),
    answer: ({ a }) => 2 * a,
    story: ({ a }, { place, items }) =>
      `Dans ${place}, deux coffres contiennent chacun ${a} ${items}. Combien en contiennent-ils ensemble ?`,
    plain: ({ a }) => `Quel est le double de ${a} ?`,
    explain: ({ a }, answer) => `Le double de ${a}, c’est ${a} + ${a} = ${answer}.`,
  }),

  half: kind({
    keys: ["a"],
    operation: "double_moitie",
    // Doubling the drawn number makes `a` even, so its half is whole: 17 gives 34.
    draw: (draw, level) => ({ a: 2 * draw(2, doubleMax(level)) }),
    accepts: ({ a }, level) => sharesInto(a, 2, 2, doubleMax(level)),
    answer: ({ a }) => a / 2,
    // The dividend and the divisor whose quotient is the answer.
    division: ({ a }) => [a, 2],
    story: ({ a }, { place, items }) =>
      `Tu répartis ${a} ${items} en deux parts égales pour ${place}. Combien y en a-t-il dans une part ?`,
    plain: ({ a }) => `Quelle est la moitié de ${a} ?`,
    explain: ({ a }, answer) => `${answer} + ${answer} = ${a}, donc la moitié de ${a} est ${answer}.`,
  }),

  multiply: kind({
    keys: ["a", "b"],
    operation: "multiplication",
    draw: (draw, level) => ({ a: draw(2, groupsMax(level)), b: draw(2, 9) }),
    accepts: ({ a, b }, level) => between(a, 2, groupsMax(level)) && between(b, 2, 9),
    answer: ({ a, b }) => a * b,
    story: ({ a, b }, { place, items }) =>
      `Dans ${place}, tu prépares ${a} sacs de ${b} ${items}. Combien en prépares-tu en tout ?`,
    plain: ({ a, b }) => `Calcule ${a} × ${b}.`,
    explain: ({ a, b }, answer) => `${a} groupes de ${b} : ${a} × ${b} = ${answer}.`,
  }),

  divide: kind({
    keys: ["a", "b"],
    operation: "division",
    // Multiplies divisor and quotient, so nothing remains: 7 and 6 give 42 ÷ 7. Both factors stay
    // within 2 to 9, the range of the `multiply` table.
    draw(draw) {
      const b = draw(2, 9);
      return { a: b * draw(2, 9), b };
    },
    accepts: ({ a, b }) => between(b, 2, 9) && sharesInto(a, b, 2, 9),
    answer: ({ a, b }) => a / b,
    division: ({ a, b }) => [a, b],
    story: ({ a, b }, { place, items }) =>
      `Tu répartis ${a} ${items} également entre ${b} coffres de ${place}. Combien vont dans chaque coffre ?`,
    plain: ({ a, b }) => `Calcule ${a} ÷ ${b}.`,
    explain: ({ a, b }, answer) => `${b} × ${answer} = ${a}, donc ${a} ÷ ${b} = ${answer}.`,
  }),

  decimal: kind({
    keys: ["a", "b", "scale"],
    operation: "decimale",
    // `a` and `b` are whole numbers of tenths or hundredths. With 35, 12 and scale 10 the question
    // is 3.5 + 1.2.
    draw(draw, level) {
      const [aMax, bMax] = tenthsMax(level);
      const [a, b] = [draw(1, aMax), draw(1, bMax)];
      // "cm1" has a single scale, so no random number is spent on it.
      return { a, b, scale: level === "cm1" ? 10 : drawOne(draw, scales(level)) };
    },
    accepts({ a, b, scale }, level) {
      const [aMax, bMax] = tenthsMax(level);
      return between(a, 1, aMax) && between(b, 1, bMax) && scales(level).includes(scale);
    },
    // Adds the whole numbers before dividing. Adding the decimals would bring in binary rounding:
    // 0.1 + 0.2 is not exactly 0.3, but (1 + 2) / 10 is.
    answer: ({ a, b, scale }) => (a + b) / scale,
    story({ a, b, scale }, { place }) {
      const [x, y] = [withComma(a / scale), withComma(b / scale)];
      return `Pour ${place}, tu réunis ${x} kg et ${y} kg de métal. Quelle masse obtiens-tu, en kg ?`;
    },
    plain: ({ a, b, scale }) => `Calcule ${withComma(a / scale)} + ${withComma(b / scale)}.`,
    explain: ({ a, b, scale }, answer) =>
      `On aligne les virgules : ${withComma(a / scale)} + ${withComma(b / scale)} = ${withComma(answer)}.`,
  }),

  fraction: kind({
    keys: ["numerator", "denominator", "total"],
    operation: "fraction",
    // The denominator comes first, because it limits the numerator and the total is a multiple of
    // it. The numerator stays below it, so the fraction is less than 1, and "cm1" gets one part
    // only.
    draw(draw, level) {
      const denominator = drawOne(draw, denominators(level));
      const numerator = level === "cm1" ? 1 : draw(1, denominator - 1);
      return { numerator, denominator, total: denominator * draw(2, 12) };
    },
    // The order matters little for the result, but the numerator's upper limit depends on the
    // denominator and on the level, as in `draw`.
    accepts: ({ numerator, denominator, total }, level) =>
      denominators(level).includes(denominator) &&
      between(numerator, 1, level === "cm1" ? 1 : denominator - 1) &&
      sharesInto(total, denominator, 2, 12),
    // The inner division is exact because the total is a multiple of the denominator: 3/5 of 40 is
    // 8 × 3 = 24.
    answer: ({ numerator, denominator, total }) => (total / denominator) * numerator,
    // Multiplies first to state the whole calculation as one division: for 3/5 of 40 it is 120 ÷
    // 5, again 24.
    division: ({ numerator, denominator, total }) => [total * numerator, denominator],
    story: ({ numerator, denominator, total }, { place, items }) =>
      `Tu réserves ${numerator}/${denominator} des ${total} ${items} pour ${place}. Combien en réserves-tu ?`,
    plain: ({ numerator, denominator, total }) => `Combien vaut ${numerator}/${denominator} de ${total} ?`,
    // Goes through the value of one part, and adds the plural "s" only from two parts on.
    explain({ numerator, denominator, total }, answer) {
      const parts = `${numerator} part${numerator > 1 ? "s" : ""}`;
      return `Une part vaut ${total} ÷ ${denominator} = ${total / denominator}. On prend ${parts} : ${answer}.`;
    },
  }),

  proportion: kind({
    keys: ["count", "cost", "target"],
    operation: "cascade",
    // The cost is a multiple of the count, so the unit price is whole: 4 ingots at 7 coins cost
    // 28. If the target drawn equals the count, `otherThan` raises it by one.
    draw(draw) {
      const count = draw(2, 6);
      return { count, cost: count * draw(2, 12), target: otherThan(count, draw(2, 9)) };
    },
    accepts: ({ count, cost, target }) =>
      between(count, 2, 6) && between(target, 2, 9) && sharesInto(cost, count, 2, 12),
    answer: ({ count, cost, target }) => (cost / count) * target,
    // Ends with a comma and a space, since it leads into a sentence instead of replacing it as a
    // `story` does.
    opening: (_, { place }) => `Pour ${place}, `,
    plain: ({ count, cost, target }) =>
      `${count} lingots coûtent ${cost} pièces. Au même prix unitaire, combien coûtent ${target} lingots ?`,
    explain({ count, cost, target }, answer) {
      const unit = cost / count;
      return (
        `Un lingot coûte ${cost} ÷ ${count} = ${unit} pièces. ` +
        `${target} lingots coûtent ${unit} × ${target} = ${answer} pièces.`
      );
    },
  }),

  percentage: kind({
    keys: ["rate", "total"],
    operation: "cascade",
    // Totals run from 40 to 400 in steps of 20.
    draw: (draw) => ({ rate: drawOne(draw, RATES), total: 20 * draw(2, 20) }),
    accepts: ({ rate, total }) => RATES.includes(rate) && sharesInto(total, 20, 2, 20),
    // Multiplies first, so the division by 100 works on a whole multiple of 100: 60 × 5 = 300,
    // then 3.
    answer: ({ rate, total }) => (total * rate) / 100,
    story: ({ rate, total }, { place, items }) =>
      `Pour ${place}, tu réserves ${rate} % d’une réserve de ${total} ${items}. Combien en réserves-tu ?`,
    plain: ({ rate, total }) => `Calcule ${rate} % de ${total}.`,
    explain: ({ rate, total }, answer) => `${rate} % signifie ${rate}/100 : ${total} × ${rate} ÷ 100 = ${answer}.`,
  }),
};
