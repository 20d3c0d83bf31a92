// A grid is a list of cells row by row, with 0 for an empty cell.
export type SudokuSize = 4 | 6 | 9;
export type SudokuBoard = readonly number[];

export interface SudokuFormat {
  size: SudokuSize;
  /** Height of a block. */
  rows: number;
  /** Width of a block. */
  cols: number;
}

export interface SudokuUnit {
  kind: "ligne" | "colonne" | "bloc";
  /** Starts at 1, separately for rows, columns and blocks. */
  number: number;
  cells: readonly number[];
}

const FORMATS: readonly SudokuFormat[] = [
  { size: 4, rows: 2, cols: 2 },
  { size: 6, rows: 2, cols: 3 },
  { size: 9, rows: 3, cols: 3 },
];

/** The format of that size, which may be given as a text. */
export const sudokuSpec = (size: unknown): SudokuFormat | undefined =>
  FORMATS.find((format) => size === format.size || size === String(format.size));

function makeUnits({ size, rows, cols }: SudokuFormat): readonly SudokuUnit[] {
  const numbers = Array.from({ length: size }, (_, index) => index);
  const units = (kind: SudokuUnit["kind"], cell: (unit: number, place: number) => number): SudokuUnit[] =>
    numbers.map((unit) => ({ kind, number: unit + 1, cells: numbers.map((place) => cell(unit, place)) }));
  const stacks = size / cols;
  return [
    ...units("ligne", (row, column) => row * size + column),
    ...units("colonne", (column, row) => row * size + column),
    ...units("bloc", (block, place) => {
      const row = Math.floor(block / stacks) * rows + Math.floor(place / cols);
      return row * size + (block % stacks) * cols + (place % cols);
    }),
  ];
}

/** Calculated when a grid first needs it, so that the page loads faster. */
function onFirstUse<T>(make: (format: SudokuFormat) => T): (format: SudokuFormat) => T {
  const made = new Map<SudokuSize, T>();
  return (format) => {
    const present = made.get(format.size) ?? make(format);
    made.set(format.size, present);
    return present;
  };
}

const knownUnits = onFirstUse(makeUnits);

/** Rows, then columns, then blocks: hints search in this order. */
export function sudokuUnits(size: unknown): readonly SudokuUnit[] {
  const format = sudokuSpec(size);
  return format ? knownUnits(format) : [];
}

export function sudokuValidValues(board: unknown, size: unknown): board is SudokuBoard {
  const format = sudokuSpec(size);
  return (
    format !== undefined &&
    Array.isArray(board) &&
    board.length === format.size ** 2 &&
    board.every((value) => Number.isInteger(value) && value >= 0 && value <= format.size)
  );
}

/** For each cell the indexes of its row, column and block in the list of units. */
const unitsOfCells = onFirstUse((format) =>
  Int32Array.from(
    Array.from({ length: format.size ** 2 }, (_, cell) =>
      knownUnits(format).flatMap(({ cells }, unit) => (cells.includes(cell) ? [unit] : [])),
    ).flat(),
  ),
);

/** Sets of values as bits, with value 1 in bit 0. This is fast enough to try a grid thousands of times. */
export interface SudokuSets {
  /** Every value. */
  all: number;
  /** The values that each unit contains. */
  held: Int32Array;
  /** Three numbers for each cell: the indexes of its row, column and block. */
  unitsOf: Int32Array;
}

export function put({ held, unitsOf }: SudokuSets, cell: number, bit: number): void {
  for (let i = 3 * cell; i < 3 * cell + 3; i++) held[unitsOf[i]!]! |= bit;
}

export function take({ held, unitsOf }: SudokuSets, cell: number, bit: number): void {
  for (let i = 3 * cell; i < 3 * cell + 3; i++) held[unitsOf[i]!]! &= ~bit;
}

/** The values that are still missing in the cell's row, column and block. */
export const freeIn = ({ all, held, unitsOf }: SudokuSets, cell: number): number =>
  all & ~(held[unitsOf[3 * cell]!]! | held[unitsOf[3 * cell + 1]!]! | held[unitsOf[3 * cell + 2]!]!);

export const bitOf = (value: number): number => 1 << (value - 1);
export const digitOf = (bit: number): number => 32 - Math.clz32(bit);

export function setsOf(board: SudokuBoard, format: SudokuFormat): SudokuSets {
  const { size } = format;
  const sets = { all: (1 << size) - 1, held: new Int32Array(3 * size), unitsOf: unitsOfCells(format) };
  board.forEach((value, cell) => {
    if (value) put(sets, cell, bitOf(value));
  });
  return sets;
}

export function sudokuCandidates(board: SudokuBoard, size: unknown, cell: number): number[] {
  const format = sudokuSpec(size);
  if (!format || !sudokuValidValues(board, size) || board[cell] !== 0) return [];
  const free = freeIn(setsOf(board, format), cell);
  return Array.from({ length: format.size }, (_, index) => index + 1).filter((value) => free & bitOf(value));
}

/** The cells in the same row, column or block that contain the same number. */
export function sudokuDoubles(board: SudokuBoard, size: unknown, cell: number): number[] {
  if (!board[cell]) return [];
  const near = sudokuUnits(size).flatMap(({ cells }) => (cells.includes(cell) ? cells : []));
  return [...new Set(near)].filter((other) => other !== cell && board[other] === board[cell]);
}

export const sudokuHasConflict = (board: SudokuBoard, size: unknown, cell: number): boolean =>
  Boolean(board[cell]) &&
  sudokuUnits(size).some(
    ({ cells }) => cells.includes(cell) && cells.some((other) => other !== cell && board[other] === board[cell]),
  );

export const sudokuCompletedUnits = (board: SudokuBoard, size: unknown): SudokuUnit[] =>
  sudokuUnits(size).filter(({ cells }) => {
    const values = new Set(cells.map((cell) => board[cell]!).filter((value) => value >= 1 && value <= cells.length));
    return values.size === cells.length;
  });
