import type { UnknownRecord } from "../../core/record/record-shapes.ts";

/** Only these fields, and of them those that are there. */
export const pickFields = (source: Readonly<UnknownRecord>, ...names: string[]): UnknownRecord =>
  Object.fromEntries(names.filter((name) => source[name] !== undefined).map((name) => [name, source[name]]));
