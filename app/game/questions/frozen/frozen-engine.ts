// The questions of shared rounds. Every client makes them from the round's seed, whatever its version, so this code must not
// change: another operand range, text or number of draws would give the players of one round different questions.
import type { Operation } from "../../../core/catalogue/tables.ts";
import { state } from "../../../core/game-state.ts";
import { formaterNombreAleatoire } from "../../../core/language/number-words.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";
import { buildVerticalQuestionHtml } from "../question-layout.ts";
import { genDerivee, genLogExp } from "./calculus.ts";
import { genCascade, genTrou } from "./cascade.ts";
import { genComplement, genDoublesMoities, genOrdreGrandeur } from "./complements.ts";
import { genDecimale } from "./decimals.ts";
import { genDurees } from "./durations.ts";
import { formatFractionHtml, genFraction } from "./fractions.ts";
import { genPythagore, genThales } from "./geometry.ts";
import { genPuissance, genTrigo } from "./operations.ts";

const LEVELS = [
  "ce1",
  "ce2",
  "cm1",
  "cm2",
  "6eme",
  "5eme",
  "4eme",
  "3eme",
  "2nde",
  "1ere",
  "terminale",
  "concours",
] as const;
type Level = (typeof LEVELS)[number];

/** The first generator of each operation. It must not change, even when the operation gets a better one for games alone. */
const GENERATORS: Readonly<Record<Exclude<Operation, "melange">, (bonus: number) => Question>> = {
  addition(bonus) {
    const [a, b] = drawPair(ADDITION, bonus);
    return written(a, "+", b, a + b);
  },
  soustraction(bonus) {
    const [a, b] = drawPair(SUBTRACTION, bonus);
    return a < b && !state.negatifs ? written(b, "−", a, b - a) : written(a, "−", b, a - b);
  },
  multiplication(bonus) {
    const [a, b] = drawPair(MULTIPLICATION, bonus);
    return written(a, "×", b, a * b);
  },
  division(bonus) {
    const [divisor, quotient] = drawPair(DIVISION, bonus);
    return written(divisor * quotient, "÷", divisor, quotient);
  },
  puissance: genPuissance,
  cascade: genCascade,
  trou: genTrou,
  complement: genComplement,
  double_moitie: genDoublesMoities,
  ordre_grandeur: genOrdreGrandeur,
  fraction: (bonus) => formatFractionHtml(genFraction(bonus)),
  decimale: genDecimale,
  durees: genDurees,
  pythagore: genPythagore,
  thales: genThales,
  derivee: genDerivee,
  logexp: genLogExp,
  trigo: genTrigo,
};

/** The operations of a mixed round with their first levels. The order matters for the draw. */
const MIXED: readonly (readonly [keyof typeof GENERATORS, Level])[] = [
  ["addition", "ce1"],
  ["soustraction", "ce1"],
  ["multiplication", "ce2"],
  ["division", "ce2"],
  ["puissance", "4eme"],
  ["fraction", "cm1"],
  ["cascade", "5eme"],
  ["decimale", "6eme"],
  ["pythagore", "4eme"],
  ["thales", "4eme"],
  ["trou", "ce1"],
  ["complement", "ce1"],
  ["double_moitie", "ce1"],
  ["durees", "ce2"],
  ["ordre_grandeur", "cm2"],
  ["derivee", "1ere"],
  ["trigo", "1ere"],
  ["logexp", "terminale"],
];
const NOT_AT_CONCOURS = new Set<Operation>(["derivee", "trigo", "logexp"]);

/**
 * The lower bound, the upper bound, how much each point of the bonus adds to the upper bound, and the maximum number of points.
 */
type Range = readonly [low: number, high: number, step?: number, points?: number];
type Rows = Partial<Record<Level, readonly [Range, Range]>> & { concours: readonly [Range, Range] };

const twice = (range: Range) => [range, range] as const;

const ADDITION: Rows = {
  ce1: twice([2, 9, 1, 5]),
  ce2: twice([5, 30, 1, 8]),
  cm1: twice([2, 50, 3, 10]),
  cm2: twice([10, 500, 20]),
  "6eme": twice([10, 500, 20, 12]),
  "5eme": twice([50, 1000, 50]),
  "4eme": twice([100, 2000, 100]),
  "3eme": twice([100, 5000, 200]),
  "2nde": twice([500, 10000, 500]),
  "1ere": twice([1000, 20000, 1000]),
  terminale: twice([5000, 50000, 2000]),
  concours: twice([100, 9999]),
};

const SUBTRACTION: Rows = {
  ce1: [
    [5, 20, 1, 6],
    [1, 9, 1, 4],
  ],
  ce2: [
    [10, 50, 1, 10],
    [2, 20, 1, 6],
  ],
  cm1: [
    [10, 99, 3, 10],
    [2, 50, 2, 10],
  ],
  cm2: [
    [50, 999, 20],
    [10, 500, 10],
  ],
  "6eme": [
    [50, 1000, 20, 12],
    [10, 500, 12, 12],
  ],
  "5eme": [
    [100, 2000, 50],
    [50, 1000, 25],
  ],
  "4eme": [
    [200, 5000, 100],
    [100, 3000, 50],
  ],
  "3eme": [
    [500, 10000, 200],
    [200, 5000, 100],
  ],
  "2nde": [
    [1000, 20000, 500],
    [500, 10000, 250],
  ],
  "1ere": [
    [2000, 30000, 1000],
    [1000, 15000, 500],
  ],
  terminale: [
    [5000, 80000, 2000],
    [2000, 40000, 1000],
  ],
  concours: twice([100, 9999]),
};

// ce1 has no row in the next two tables, and gets the row of concours. This must not change either.
const MULTIPLICATION: Rows = {
  ce2: [
    [2, 5],
    [2, 5, 1, 2],
  ],
  cm1: [
    [2, 6, 1, 3],
    [2, 9],
  ],
  cm2: twice([2, 9, 1, 3]),
  "6eme": twice([2, 12, 1, 5]),
  "5eme": twice([2, 15, 1, 5]),
  "4eme": [
    [3, 20, 1, 10],
    [3, 25, 1, 10],
  ],
  "3eme": [
    [5, 25, 1, 10],
    [5, 30, 1, 10],
  ],
  "2nde": twice([11, 30, 1]),
  "1ere": twice([12, 40, 1]),
  terminale: twice([15, 50, 1]),
  concours: [
    [11, 50, 1],
    [11, 99],
  ],
};

/** The ranges of divisor and quotient. */
const DIVISION: Rows = {
  ce2: [
    [2, 5],
    [2, 8],
  ],
  cm1: [
    [2, 6],
    [2, 9],
  ],
  cm2: [
    [2, 9],
    [2, 12],
  ],
  "6eme": twice([2, 12, 1, 3]),
  "5eme": [
    [2, 12, 1, 5],
    [3, 15, 1, 5],
  ],
  "4eme": [
    [3, 15, 1, 5],
    [5, 20, 1, 5],
  ],
  "3eme": [
    [5, 20, 1, 5],
    [5, 25, 1, 5],
  ],
  "2nde": [
    [7, 25, 1],
    [7, 30, 1],
  ],
  "1ere": [
    [9, 30, 1],
    [9, 35, 1],
  ],
  terminale: [
    [11, 40, 1],
    [11, 45, 1],
  ],
  concours: [
    [6, 25],
    [11, 50],
  ],
};

const EXPERT_RIGHT_ANSWERS = 50;
const EXPERT_STEP = 10;

/** Returns a question of the shared round for the game's level. */
export function genererQuestionPartageeLegacy046(operation: Operation | null, bonus: number): Question {
  if (!operation) throw new RangeError("A shared round needs an operation that this version knows");
  const { niveau } = state;
  // Several generators read the level from the game state, so it is changed while the question is made.
  state.niveau = raisedLevel(state.sharedRoundLevel || niveau);
  try {
    return GENERATORS[operation === "melange" ? pick(mixedPool(state.niveau)) : operation](bonus);
  } finally {
    state.niveau = niveau;
  }
}

const rankOf = (niveau: string | null) => LEVELS.indexOf(niveau as Level);

function raisedLevel(niveau: string | null): string | null {
  if (state.style !== "expert" || rankOf(niveau) < 0) return niveau;
  const right = state.resultats.filter((result) => result.correct).length;
  if (right < EXPERT_RIGHT_ANSWERS) return niveau;
  const steps = 1 + Math.floor((right - EXPERT_RIGHT_ANSWERS) / EXPERT_STEP);
  return LEVELS[Math.min(rankOf(niveau) + steps, LEVELS.length - 1)]!;
}

function mixedPool(niveau: string | null): (keyof typeof GENERATORS)[] {
  const last = LEVELS.length - 1;
  const rank = rankOf(niveau) < 0 ? last : rankOf(niveau);
  return MIXED.filter(([op, first]) => rank >= rankOf(first) && !(rank === last && NOT_AT_CONCOURS.has(op))).map(
    ([op]) => op,
  );
}

function drawPair(rows: Rows, bonus: number): [number, number] {
  const [first, second] = rows[state.niveau as Level] ?? rows.concours;
  const draw = ([low, high, step = 0, points = bonus]: Range) => rand(low, high + step * Math.min(bonus, points));
  return [draw(first), draw(second)];
}

function written(a: number, sign: string, b: number, reponse: number): Question {
  const inColumns = sign !== "÷" && (state.niveau === "ce1" || state.niveau === "ce2");
  return {
    texte: `${formaterNombreAleatoire(a)}  ${sign}  ${formaterNombreAleatoire(b)}`,
    reponse,
    html: inColumns ? buildVerticalQuestionHtml(a, b, sign) : "",
  };
}
