// The board has twenty-five cells, with a base in two opposite corners. It is point-symmetric, so both teams have the same
// position.
import { type RandomSource, shuffled } from "../draws.ts";
import type { ConquestPuzzle } from "./calculation.ts";
import { getLevelConfig } from "./conquest-levels.ts";
import { createPuzzle, drawFromSource } from "./puzzle.ts";

export const TEAMS = Object.freeze(["red", "blue"] as const);
export type ConquestTeam = (typeof TEAMS)[number];
export type ByTeam<Value> = Record<ConquestTeam, Value>;

const isTeam = (value: unknown): value is ConquestTeam => TEAMS.includes(value as ConquestTeam);

/** A cell as all players see it. */
export interface PublicCell {
  /** Row by row, from 0. */
  index: number;
  row: number;
  col: number;
  owner: ConquestTeam | null;
  base: boolean;
  star: boolean;
  /** Null on a base. */
  target: number | null;
}

export interface ConquestCell extends PublicCell {
  /** Null on a base. */
  puzzle: ConquestPuzzle | null;
}

export const BOARD_SIZE = 5;
const LAST = BOARD_SIZE * BOARD_SIZE - 1;
const CENTRE = LAST / 2;
const OWNERS: Readonly<Record<number, ConquestTeam>> = { 0: "red", [LAST]: "blue" };

export function createBoard(level: string, random: RandomSource = Math.random): ConquestCell[] {
  getLevelConfig(level);
  const half = Array.from({ length: CENTRE - 1 }, (_, position) => position + 1);
  const [one, other] = shuffled(half, drawFromSource(random)) as [number, number];
  const stars = [one, other, CENTRE, LAST - one, LAST - other];
  const puzzles = [...half, CENTRE].map(() => createPuzzle(level, random));
  return Array.from({ length: LAST + 1 }, (_, index) => {
    const base = index in OWNERS;
    const puzzle = base ? null : structuredClone(puzzles[Math.min(index, LAST - index) - 1]!);
    const place = { index, row: Math.floor(index / BOARD_SIZE), col: index % BOARD_SIZE };
    const target = puzzle?.target ?? null;
    return { ...place, owner: OWNERS[index] ?? null, base, star: stars.includes(index), target, puzzle };
  });
}

export const validBoard = (board: unknown): board is PublicCell[] =>
  Array.isArray(board) &&
  board.length === LAST + 1 &&
  // Not `every`, which skips missing entries.
  Array.from(board).findIndex((cell, index) => cell?.index !== index || !(cell.owner === null || isTeam(cell.owner))) <
    0;

const cellAt = (board: readonly PublicCell[], row: number, col: number): PublicCell | undefined =>
  row >= 0 && row < BOARD_SIZE && col >= 0 && col < BOARD_SIZE ? board[row * BOARD_SIZE + col] : undefined;

const SIDES = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

/** The free cells that share a side with the team's territory. */
export function getLegalCells(board: unknown, team: unknown): number[] {
  if (!validBoard(board) || !isTeam(team)) return [];
  return board
    .filter(({ row, col, owner, base }) => {
      const touches = SIDES.some(([down, right]) => cellAt(board, row + down, col + right)?.owner === team);
      return owner === null && !base && touches;
    })
    .map(({ index }) => index);
}

const DIRECTIONS = [
  [0, 1],
  [1, 0],
  [1, 1],
  [1, -1],
] as const;
const LINE = [0, 1, 2];

/** The first three conquered cells of the team in a line, or none. */
function findAlignment(board: readonly PublicCell[], team: ConquestTeam): number[] {
  for (const { row, col } of board)
    for (const [down, right] of DIRECTIONS) {
      const line = LINE.map((far) => cellAt(board, row + far * down, col + far * right));
      if (line.every((cell) => cell?.owner === team && !cell.base)) return line.map((cell) => cell!.index);
    }
  return [];
}

interface ConquestCapturePreview {
  legal: boolean;
  points: number;
  cellPoints: number;
  alignmentBonus: number;
  alignment: number[];
}

const STAR_POINTS = 2;
const ALIGNMENT_POINTS = 3;

/** The points that the cell would give the team now. `bonusClaimed`: the team has had the bonus for a line in this match. */
export function previewCapture(
  board: readonly PublicCell[],
  team: ConquestTeam,
  cell: unknown,
  bonusClaimed = false,
): ConquestCapturePreview {
  if (!getLegalCells(board, team).includes(cell as number))
    return { legal: false, points: 0, cellPoints: 0, alignmentBonus: 0, alignment: [] };
  const after = board.map((one) => (one.index === cell ? { ...one, owner: team } : one));
  const alignment = bonusClaimed ? [] : findAlignment(after, team);
  const cellPoints = board[cell as number]!.star ? STAR_POINTS : 1;
  const alignmentBonus = alignment.length ? ALIGNMENT_POINTS : 0;
  return { legal: true, points: cellPoints + alignmentBonus, cellPoints, alignmentBonus, alignment };
}
