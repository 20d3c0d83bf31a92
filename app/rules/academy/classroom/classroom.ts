// The colours of the player's room and the teacher's desk in it. A record stores the id of a colour from these lists,
// never a CSS value.
import { isCount, isStorageRecord } from "../../../core/record/record-shapes.ts";
import type { Equipment } from "../equipment.ts";
import { frozenOnFirstUse, lookup, ruleModule } from "../rule-module.ts";
import { hasExactly } from "../values.ts";

export interface Swatch {
  readonly id: string;
  readonly name: string;
  /** CSS colour; null for the colour of the room's ambience. */
  readonly color: string | null;
  /** `color` as a number, for the 3D scene. */
  readonly hex: number | null;
}
interface FloorSwatch extends Swatch {
  readonly pattern: string;
}
export interface BoardSwatch extends Swatch {
  readonly chalkColor: string;
  readonly chalkHex: number;
}

export type ClassroomPart = "wall" | "floor" | "board";

/**
 * The stored form of the room. The three parts hold ids of swatches, and the desk holds its level
 * from 0 to 3.
 */
export interface ClassroomRecord {
  format: 1;
  wall: string;
  floor: string;
  board: string;
  teacherDesk: number;
}

const FORMAT = 1;
/**
 * Expects "#" and six hexadecimal digits: "#eadfc9" becomes 0xeadfc9, which is 15392713.
 */
const numberOf = (color: string) => Number.parseInt(color.slice(1), 16);

const swatch = (id: string, name: string, color: string | null): Swatch => ({
  id,
  name,
  color,
  hex: color === null ? null : numberOf(color),
});
const boardSwatch = (id: string, name: string, color: string | null, chalkColor: string): BoardSwatch => ({
  ...swatch(id, name, color),
  chalkColor,
  chalkHex: numberOf(chalkColor),
});

/**
 * Records refer to these ids. If one is renamed or removed, a record that uses it no longer passes
 * valid, and normalize then resets the whole room, including the level of the desk.
 */
const walls = frozenOnFirstUse(() => [
  swatch("default", "Murs de l’ambiance", null),
  swatch("cream", "Crème lumineuse", "#eadfc9"),
  swatch("sky", "Bleu ciel", "#bcd8e8"),
  swatch("sage", "Vert sauge", "#c5d8bc"),
  swatch("lavender", "Lavande douce", "#d5c5e7"),
  swatch("rose", "Rose poudré", "#e7c7ce"),
]);
const floors = frozenOnFirstUse((): FloorSwatch[] => [
  { ...swatch("default", "Sol de l’ambiance", null), pattern: "default" },
  { ...swatch("honey", "Bois miel", "#d1a063"), pattern: "planks" },
  { ...swatch("parquet", "Parquet doré", "#b98655"), pattern: "parquet" },
  { ...swatch("stone", "Pierre claire", "#c6c5bd"), pattern: "stone" },
]);
const boards = frozenOnFirstUse(() => [
  boardSwatch("default", "Tableau de l’ambiance", null, "#eee8d8"),
  boardSwatch("green", "Tableau vert", "#244d50", "#f4efdc"),
  boardSwatch("blue", "Tableau bleu", "#28455f", "#f4efdc"),
  boardSwatch("white", "Tableau blanc", "#f4efd8", "#29445b"),
]);

/**
 * There are four stage names for the levels 0 to 3 but three costs, one for each step up, since
 * level 0 is where everybody starts. The highest level also stands as a number in valid, so both
 * must change together.
 */
export const teacherDesk = frozenOnFirstUse(
  (): Equipment => ({
    id: "teacherDesk",
    name: "Bureau du maître",
    icon: "book",
    artIndex: 1,
    maxLevel: 3,
    description: "Un savoir supplémentaire par niveau à chaque mission terminée, en plus de la bibliothèque.",
    stages: ["Coin du maître", "Pupitre du maître", "Bureau de pédagogie", "Bureau des savoirs"],
    costs: [
      { knowledge: 8, wood: 6 },
      { knowledge: 18, wood: 10, crystal: 2 },
      { knowledge: 30, wood: 14, crystal: 4 },
    ],
  }),
);

const wall = lookup(walls);
const floor = lookup(floors);
const board = lookup(boards);

/**
 * Finds a colour by its part and id. An unknown part gives undefined.
 */
const style = (part: unknown, id: unknown): Swatch | undefined =>
  part === "wall" ? wall(id) : part === "floor" ? floor(id) : part === "board" ? board(id) : undefined;

const create = (): ClassroomRecord => ({
  format: FORMAT,
  wall: "default",
  floor: "default",
  board: "default",
  teacherDesk: 0,
});

/**
 * Accepts a record as a whole or not at all: exactly these five fields, the current format, known
 * ids and a desk level of at most 3. An id must come from the list of its own part, so "blue" is
 * right for the board and wrong for the wall.
 */
const valid = (value: unknown): value is ClassroomRecord =>
  hasExactly(value, ["format", "wall", "floor", "board", "teacherDesk"]) &&
  value.format === FORMAT &&
  [wall(value.wall), floor(value.floor), board(value.board)].every(Boolean) &&
  isCount(value.teacherDesk, 3);

/** Takes a room or its classroom record. */
function recordOf(value: unknown): ClassroomRecord | null {
  // A value with a classroom field is taken for a room, and anything else for the record itself.
  const record = isStorageRecord(value) && value.classroom !== undefined ? value.classroom : value;
  return valid(record) ? record : null;
}

/**
 * Spreading null adds nothing, so an invalid value gives the plain default. The result is a new
 * object each time, which callers can change without touching the stored record.
 */
const normalize = (value: unknown): ClassroomRecord => ({ ...create(), ...recordOf(value) });
/**
 * Tells a valid stored record from the default that normalize would put in its place.
 */
const isInitialized = (value: unknown): boolean => recordOf(value) !== null;
const level = (value: unknown): number => normalize(value).teacherDesk;

/**
 * True as soon as the desk has been improved or one colour differs from the default. A missing or
 * invalid record counts as no progress, because it is normalized first.
 */
function hasProgress(value: unknown): boolean {
  const { wall, floor, board, teacherDesk } = normalize(value);
  return teacherDesk > 0 || [wall, floor, board].some((id) => id !== "default");
}

export const AcademyClassroom = ruleModule(
  {
    FORMAT,
    create,
    valid,
    normalize,
    isInitialized,
    hasProgress,
    level,
    style,
    wall,
    floor,
    board,
  },
  { WALLS: walls, FLOORS: floors, BOARDS: boards, DESK: teacherDesk },
);
