import type { DiagramKey } from "../../../app/game/cards/card-pictures.ts";
import * as curves from "./curves.ts";
import * as fractals from "./fractals.ts";
import * as games from "./games.ts";
import * as machines from "./machines.ts";
import * as numbers from "./numbers.ts";
import * as shapes from "./shapes.ts";
import * as solids from "./solids.ts";

const camel = (key: string) => key.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

type Camel<Key extends string> = Key extends `${infer Head}-${infer Tail}` ? `${Head}${Capitalize<Camel<Tail>>}` : Key;

/** Reports a type error for a key without a function. */
const DRAWINGS: Record<Camel<DiagramKey>, () => string> = {
  ...curves,
  ...fractals,
  ...games,
  ...machines,
  ...numbers,
  ...shapes,
  ...solids,
};

/** All diagrams are calculated from the mathematical idea that their card explains. */
export const diagram = (key: DiagramKey): string => DRAWINGS[camel(key) as Camel<DiagramKey>]();
