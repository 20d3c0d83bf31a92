import type { Instrument } from "./instruments.ts";

/** What a piece is written in. Sections have names; one with a dash ("A'") plays like the plain one unless said. */
export interface Piece {
  /** File name: first for whom it is ("pri", "col", "lyc", "all"), then the title that players read. */
  name: string;
  /** Beats in a minute, and in a bar. */
  tempo: number;
  beats: number;
  /** How much later the second half of each beat comes, as a part of the beat. */
  swing?: number;
  /** The sections in their order. */
  form: string;
  /** One bar between two "|"; several chords share it. */
  chords: Readonly<Record<string, string>>;
  parts: readonly Part[];
}

export interface Part {
  instrument: Instrument;
  /** Beside the other parts; the melody has about 1. */
  level: number;
  /** From -1, left, to 1, right. */
  side?: number;
  /** The lowest note of what follows the chords. */
  from?: string;
  /**
   * By section. Notes ("c5"), or what follows the chords: "0" to "7" for their tones from below, "B" for the bass,
   * "x" for all at once. A single bar is repeated. A section not named is silence.
   */
  play: Readonly<Record<string, string>>;
}
