/*
 * Joins the three lists into PIECES, where record.ts looks up a piece by name.
 */
import type { Piece } from "../piece.ts";
import { FOR_EVERYONE } from "./everyone.ts";
import { FOR_THE_OLDER } from "./older.ts";
import { FOR_THE_YOUNGER } from "./younger.ts";

export const PIECES: readonly Piece[] = [...FOR_EVERYONE, ...FOR_THE_YOUNGER, ...FOR_THE_OLDER];
