// The puzzles of the academy's three inventions: a balance, a wheel of planets, a mirror drawing.
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import { type Draw, drawFrom, type RandomSource } from "../draws.ts";

interface Puzzle {
  level: Niveau;
  round: number;
}

/** The answer solves: coefficient × answer + fixed = target. The player changes the value by `step`. */
export interface Arithmometer extends Puzzle {
  id: "arithmometer";
  answer: number;
  coefficient: number;
  fixed: number;
  target: number;
  step: number;
}

/** The answer is the sector at which the wheel stands after turning. A negative advance turns it back. */
export interface Orrery extends Puzzle {
  id: "orrery";
  sectors: number;
  start: number;
  advance: number;
  answer: number;
}

/** The lit cells of the left half. The answer contains the numbers of their mirror images, counted row by row. */
export interface Harmonograph extends Puzzle {
  id: "harmonograph";
  rows: number;
  columns: 4;
  source: { row: number; column: number }[];
  answer: number[];
}

export type InventionPuzzle = Arithmometer | Orrery | Harmonograph;

export const IDS = Object.freeze(["arithmometer", "orrery", "harmonograph"] as const);
type InventionId = (typeof IDS)[number];

const isInvention = (id: unknown): id is InventionId => (IDS as readonly unknown[]).includes(id);

/** "" when the id is no invention. "balance_engine" is another stored name of the arithmometer. */
export const canonicalId = (id: unknown): InventionId | "" =>
  id === "balance_engine" ? "arithmometer" : isInvention(id) ? id : "";

export const round6 = (value: number): number => Math.round(value * 1_000_000) / 1_000_000;

function arithmometer(draw: Draw, level: Niveau, round: number): Arithmometer {
  const rank = LEVELS.indexOf(level);
  const scale = rank === 3 || rank === 4 ? 2 : 1;
  const answer = draw(2, rank < 2 ? 9 : 18) / scale;
  const coefficient = rank < 2 || rank === 5 ? 1 : draw(2, 5);
  // With `fixed` = 0, the other pan could show the answer.
  const fixed = draw(rank >= 5 ? -8 : 1, rank < 2 ? 8 : 15) || 1;
  const target = round6(coefficient * answer + fixed);
  return { id: "arithmometer", level, round, answer, coefficient, fixed, target, step: 1 / scale };
}

function orrery(draw: Draw, level: Niveau, round: number): Orrery {
  const rank = LEVELS.indexOf(level);
  const sectors = rank < 3 ? 4 : 12;
  const start = draw(0, sectors - 1);
  const distance = draw(1, rank < 3 ? 3 : 17);
  const advance = rank >= 5 && draw(0, 1) === 1 ? -distance : distance;
  const answer = (((start + advance) % sectors) + sectors) % sectors;
  return { id: "orrery", level, round, sectors, start, advance, answer };
}

function harmonograph(draw: Draw, level: Niveau, round: number): Harmonograph {
  const rows = LEVELS.indexOf(level) < 2 ? 3 : 5;
  const cells = 2 * rows;
  const chosen = new Set<number>();
  while (chosen.size < Math.min(cells, 2 + Math.min(Math.max(round, 0), 2))) {
    let cell = draw(0, cells - 1);
    // Takes the next free cell instead of drawing again, so that the loop ends with any random source.
    while (chosen.has(cell)) cell = (cell + 1) % cells;
    chosen.add(cell);
  }
  const source = [...chosen].map((cell) => ({ row: Math.floor(cell / 2), column: cell % 2 }));
  const answer = source.map(({ row, column }) => 4 * row + 3 - column).sort((a, b) => a - b);
  return { id: "harmonograph", level, round, rows, columns: 4, source, answer };
}

const MAKERS = { arithmometer, orrery, harmonograph };

export function create(level: unknown, id: unknown, round = 0, random?: RandomSource): InventionPuzzle | null {
  const invention = canonicalId(id);
  return invention ? MAKERS[invention](drawFrom(random), isNiveau(level) ? level : "ce1", round) : null;
}

export function correct(puzzle: unknown, value: unknown): boolean {
  if (!isStorageRecord(puzzle) || !isInvention(puzzle.id)) return false;
  const { answer } = puzzle as unknown as InventionPuzzle;
  if (!Array.isArray(answer)) return typeof value === "number" && Math.abs(value - answer) < 1e-8;
  return (
    Array.isArray(value) &&
    value.length === answer.length &&
    new Set(value).size === value.length &&
    value.every((cell) => answer.includes(cell))
  );
}
