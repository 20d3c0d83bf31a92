// Explains simple calculations with two whole numbers: a method for a single question, and a summary of a game.
import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import type { UiValues } from "../../core/language/localisation.ts";
import type { AnswerResult } from "../../core/question.ts";

type Kind = "addition" | "soustraction" | "multiplication" | "division";

const SIGNS: Readonly<Record<string, Kind>> = {
  "+": "addition",
  "-": "soustraction",
  "−": "soustraction",
  "×": "multiplication",
  x: "multiplication",
  X: "multiplication",
  "*": "multiplication",
  "÷": "division",
  "/": "division",
};

interface Expression {
  kind: Kind;
  a: number;
  b: number;
}

function readExpression(question: unknown): Expression | undefined {
  if (typeof question !== "string") return;
  const [, a, sign, b] = /^(-?\d+)\s*([-+−×xX*÷/])\s*(-?\d+)$/.exec(question.replace(/=\s*\?\s*$/, "").trim()) ?? [];
  return sign ? { kind: SIGNS[sign]!, a: Number(a), b: Number(b) } : undefined;
}

const CALCULATE: Readonly<Record<Kind, (a: number, b: number) => number>> = {
  addition: (a, b) => a + b,
  soustraction: (a, b) => a - b,
  multiplication: (a, b) => a * b,
  division: (a, b) => a / b,
};

/** The operation of a simple calculation. Undefined if the calculation does not give this answer. */
export function kindOfCalculation(question: unknown, answer: number): Kind | undefined {
  const { kind, a, b } = readExpression(question) ?? {};
  return kind && CALCULATE[kind](a!, b!) === answer ? kind : undefined;
}

const _hintT = (key: TextKey, vars: UiValues): string => _ti18nFormat(t(key), vars);

export function genererExplicationReponse(question: unknown, reponseCorrecte: unknown): string {
  const method = methodFor(question, reponseCorrecte);
  return method ? _hintT(method.key, method) : "";
}

/** The method without its last step, shown before the answer. */
export function methodAhead(question: unknown, answer: unknown): string {
  const method = methodFor(question, answer);
  return method && method.key !== TABLE ? _hintT(method.key, { ...method, res: "?" }) : "";
}

/** The key of the explanation and the values for its slots. */
type Method = { key: TextKey } & Readonly<Record<string, number | string>>;

function methodFor(question: unknown, answer: unknown): Method | undefined {
  const expression = readExpression(question);
  const res = Number.parseInt(String(answer), 10);
  if (!expression || Number.isNaN(res)) return;
  const { kind, a, b } = expression;
  const method = METHODS[kind](a, b, res);
  return method && { ...method, a, b, res };
}

/** This text only names the table to learn, so it is not shown before the answer. */
const TABLE = "v046_hint_table_of";

function _expliquerMultiplication(a: number, b: number): Method | undefined {
  const [s, g] = [Math.min(a, b), Math.max(a, b)];
  const r = g - 5;
  if (g <= 10)
    return r > 0 && g < 10 && s > 1
      ? { key: "v046_hint_mult_table5", s, r, p1: 5 * s, p2: s * r }
      : { key: TABLE, n: s };
  const u = g % 10;
  const d = g - u;
  // 1 × 12 and 10 × 12 are easier than two products and their sum.
  if (s <= 1 || (s === 10 && u)) return;
  return u
    ? { key: "v046_hint_mult_decompose", s, d, u, p1: s * d, p2: s * u }
    : { key: "v046_hint_mult_byte", x: s, y: g };
}

const lacking = (n: number): number => 10 - (n % 10);

function _expliquerAddition(a: number, b: number): Method | undefined {
  const [s, l] = [Math.min(a, b), Math.max(a, b)];
  // 47 + 20 and 30 + 40 are already a single step.
  if (s < 0 || s % 10 === 0) return;
  const ajout = lacking(l);
  const restant = s - ajout;
  // If nothing is left to add, the method would repeat the calculation.
  if (restant === 0) return;
  if (l % 10 && restant > 0) return { key: "v046_hint_add_carry", l, ajout, restant, im: l + ajout };
  if (s < 10) return;
  const [au, bu] = [a % 10, b % 10];
  const [ad, bd] = [a - au, b - bu];
  return { key: "v046_hint_add_full", ad, bd, au, bu, sd: ad + bd, su: au + bu };
}

function _expliquerSoustraction(a: number, b: number): Method | undefined {
  const ajout = lacking(b);
  const round = b + ajout;
  // Taking away 1 needs no detour by way of 10, and 10 − 8 is no easier as 0 + 2.
  if (a < 0 || b < 0 || b % 10 === 0 || round >= a || ajout >= b) return;
  return { key: "v046_hint_sub_round", round, ajout, diff: a - round };
}

/** Only for exact divisions. With a remainder or a decimal result, the inverse multiplication would be wrong. */
const _expliquerDivision = (a: number, b: number, res: number): Method | undefined =>
  b !== 0 && b * res === a ? { key: "v046_hint_div_inverse" } : undefined;

const METHODS: Readonly<Record<Kind, (a: number, b: number, res: number) => Method | undefined>> = {
  addition: _expliquerAddition,
  soustraction: _expliquerSoustraction,
  multiplication: _expliquerMultiplication,
  division: _expliquerDivision,
};

const KINDS = Object.keys(METHODS) as Kind[];

const rightOf = (answers: readonly { correct: boolean }[]): number => answers.filter(({ correct }) => correct).length;

/** A summary of what was practised, as markup. Null if too few calculations were recognised. */
export function genererRecapPedagogique(resultats: readonly AnswerResult[] | null | undefined): string | null {
  const answers = resultats ?? [];
  const known = answers.flatMap(({ question, correct }) => {
    const expression = readExpression(question);
    return expression ? [{ ...expression, correct }] : [];
  });
  if (known.length < 3) return null;
  const ofKind = (kind: Kind) => known.filter((answer) => answer.kind === kind);

  const products = ofKind("multiplication");
  if (products.length >= 3 && products.length >= 0.6 * known.length) {
    const [table, n] = favouriteTable(products);
    const counts = { c: rightOf(products), t: products.length, n: products.length, table };
    const one = n >= 3 && n >= products.length / 2;
    return _hintT(one ? "v046_recap_table_dominante" : "v046_recap_mults_simple", counts);
  }

  const named = KINDS.filter((kind) => ofKind(kind).length >= 2);
  const types = named.map((kind) => _hintT(`v046_recap_op_${kind}_p`, { n: ofKind(kind).length }));
  const last = types.pop();
  if (!last) return null;
  const list = types.length ? types.join(", ") + t("v046_recap_join_and") + last : last;
  return _hintT("v046_recap_mixed", { types: list, c: rightOf(answers), t: answers.length });
}

/**
 * The most frequent multiplication table, or the smallest of several, and its number of questions. A product belongs to the
 * table of its smaller factor.
 */
function favouriteTable(products: readonly Expression[]): [table: number, times: number] {
  const times = new Array<number>(13).fill(0);
  for (const { a, b } of products) {
    const table = Math.min(a, b);
    if (table >= 1 && table <= 12) times[table]!++;
  }
  const most = Math.max(...times);
  return [times.indexOf(most), most];
}
