// Explains plain calculations of two whole numbers: a method for one question, a line about a whole game.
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

/** The operation of a plain calculation, if its answer agrees. */
export function kindOfCalculation(question: unknown, answer: number): Kind | undefined {
  const { kind, a, b } = readExpression(question) ?? {};
  return kind && CALCULATE[kind](a!, b!) === answer ? kind : undefined;
}

const _hintT = (key: TextKey, vars: UiValues): string => _ti18nFormat(t(key), vars);

export function genererExplicationReponse(question: unknown, reponseCorrecte: unknown): string {
  const method = methodFor(question, reponseCorrecte);
  return method ? _hintT(method.key, method) : "";
}

/** Before the answer: the last step is left to the player. */
export function methodAhead(question: unknown, answer: unknown): string {
  const method = methodFor(question, answer);
  return method && method.key !== TABLE ? _hintT(method.key, { ...method, res: "?" }) : "";
}

/** The text that explains, and its values. */
type Method = { key: TextKey } & Readonly<Record<string, number | string>>;

function methodFor(question: unknown, answer: unknown): Method | undefined {
  const expression = readExpression(question);
  const res = Number.parseInt(String(answer), 10);
  if (!expression || Number.isNaN(res)) return;
  const { kind, a, b } = expression;
  const method = METHODS[kind](a, b, res);
  return method && { ...method, a, b, res };
}

/** It names the table to learn, and no way to the result. */
const TABLE = "v046_hint_table_of";

function _expliquerMultiplication(a: number, b: number): Method | undefined {
  const [s, g] = [Math.min(a, b), Math.max(a, b)];
  if (g <= 10) {
    // Twice a number is known sooner than two products and their sum.
    if (g <= 5 || g === 10 || s <= 2) return { key: TABLE, n: s };
    const r = g - 5;
    return r === 1
      ? { key: "v046_hint_mult_once_more", x: s, d: 5, p1: 5 * s }
      : { key: "v046_hint_mult_table5", s, r, p1: 5 * s, p2: s * r };
  }
  // "1 × 20 = (1 × 2) × 10" and "1 × 12 = (1 × 10) + (1 × 2)" say nothing new.
  if (s <= 1) return;
  const [tens, x] = g % 10 ? [s, g] : [g, s];
  if (tens === 10) return { key: TABLE, n: 10 };
  if (tens % 10 === 0) return { key: "v046_hint_mult_byte", x, tens: tens / 10, part: (x * tens) / 10 };
  // "(34 × 20) − 34" for 34 × 19.
  const nine = [g, s].find((n) => n > 10 && n % 10 === 9);
  if (nine) {
    const other = nine === g ? s : g;
    return { key: "v046_hint_mult_once_less", x: other, d: nine + 1, p1: other * (nine + 1) };
  }
  const u = g % 10;
  const d = g - u;
  return u === 1
    ? { key: "v046_hint_mult_once_more", x: s, d, p1: s * d }
    : { key: "v046_hint_mult_decompose", s, d, u, p1: s * d, p2: s * u };
}

const lacking = (n: number): number => 10 - (n % 10);

/** To make a number full: little for one that lacks little, and next to nothing just below a hundred. */
const effort = (n: number): number => (n < 10 ? 10 : n % 100 > 90 ? lacking(n) / 10 : lacking(n));

function _expliquerAddition(a: number, b: number): Method | undefined {
  const [s, l] = [Math.min(a, b), Math.max(a, b)];
  // In larger numbers neither way is one for the head.
  if (s < 0 || s >= 1000) return;
  const [au, bu] = [a % 10, b % 10];
  if (au + bu >= 10) {
    const full = effort(s) < effort(l) ? s : l;
    const ajout = lacking(full);
    const restant = a + b - full - ajout;
    // Together they make a full ten: nothing is left to add.
    return restant ? { key: "v046_hint_add_carry", l: full, ajout, restant, im: full + ajout } : undefined;
  }
  // "(600 + 500) + 69" instead of "(660 + 500) + 9"; 51 + 500 needs no method at all.
  const part = [1000, 100].find((size) => a % size === 0 || b % size === 0) ?? 10;
  if (s < part || au + bu === 0) return;
  const [ad, bd] = [a - (a % part), b - (b % part)];
  const su = a + b - ad - bd;
  // "(340 + 20) + 5" instead of "(340 + 20) + (0 + 5)".
  const key = au && bu ? "v046_hint_add_full" : "v046_hint_add_tens";
  return { key, ad, bd, au, bu, sd: ad + bd, su };
}

function _expliquerSoustraction(a: number, b: number): Method | undefined {
  const ajout = lacking(b);
  const round = b + ajout;
  // Rounding helps where there is something to borrow. From 4 nobody goes to 10 first, from 304 not to 310, but from 14 to 20.
  const most = b < 10 ? 4 : b < 100 ? 9 : 5;
  if (a < 0 || b < 0 || a % 10 >= b % 10 || ajout > most || round > a) return;
  // "4390 − 1490" is none for the head either, "4390 − 1500" is.
  if (b >= 1000 && round % 100) return;
  return { key: "v046_hint_sub_round", round, ajout, diff: a - round };
}

/** Only where the inverse is true: with a remainder or a decimal answer it would teach a wrong product. */
const _expliquerDivision = (a: number, b: number, res: number): Method | undefined =>
  b !== 0 && b * res === a ? { key: "v046_hint_div_inverse" } : undefined;

const METHODS: Readonly<Record<Kind, (a: number, b: number, res: number) => Method | undefined>> = {
  addition: _expliquerAddition,
  soustraction: _expliquerSoustraction,
  multiplication: _expliquerMultiplication,
  division: _expliquerDivision,
};

const KINDS = Object.keys(METHODS) as Kind[];

/** The game knows what it asked, also where a number is written in words. Older answers are told by their sign. */
const kindOf = ({ operation, question }: AnswerResult): Kind | undefined =>
  KINDS.find((kind) => kind === operation) ?? readExpression(question)?.kind;

const rightOf = (answers: readonly { correct: boolean }[]): number => answers.filter(({ correct }) => correct).length;

/** One line of markup about what was practised, or null when too little of it can be named. */
export function genererRecapPedagogique(resultats: readonly AnswerResult[] | null | undefined): string | null {
  const known = (resultats ?? []).filter(kindOf);
  if (known.length < 3) return null;
  const ofKind = (kind: Kind) => known.filter((answer) => kindOf(answer) === kind);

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
  // Of those that the line names, and no others.
  const counted = named.flatMap(ofKind);
  return _hintT("v046_recap_mixed", { types: list, c: rightOf(counted), t: counted.length });
}

/** The table asked most often, the smaller one of equals, and how often. */
function favouriteTable(products: readonly AnswerResult[]): [table: number, times: number] {
  const times = new Array<number>(13).fill(0);
  for (const { question } of products) {
    const { a, b } = readExpression(question) ?? { a: 0, b: 0 };
    // 7 × 5 belongs to both of its tables: whoever practises that of 7 meets it there.
    for (const table of new Set([a, b])) if (table >= 1 && table <= 12) times[table]!++;
  }
  const most = Math.max(...times);
  return [times.indexOf(most), most];
}
