import type { Instrument } from "./instruments.ts";

/**
 * A piece as it is written. Sections have names. A section with an apostrophe ("A'") plays like the one without it, unless it
 * has an entry of its own.
 */
export interface Piece {
  /** The file name: first the audience ("pri", "col", "lyc", "all"), then the title that players see. */
  name: string;
  /** Beats per minute, and beats per bar. */
  tempo: number;
  beats: number;
  /** How much later the second half of each beat is played, as a part of the beat. */
  swing?: number;
  /** The sections in playing order. */
  form: string;
  /** The bars are separated by "|". Several chords divide a bar equally. */
  chords: Readonly<Record<string, string>>;
  parts: readonly Part[];
}

export interface Part {
  instrument: Instrument;
  /** The volume relative to the other parts. The melody has about 1. */
  level: number;
  /** From -1 (left) to 1 (right). */
  side?: number;
  /** The lowest note that accompanying chords may use. */
  from?: string;
  /**
   * The notes by section: either notes such as "c5", or signs that follow the chords: "0" to "7" for their tones from the
   * lowest, "B" for the bass, "x" for all at once. A single bar is repeated. A missing section is silent.
   */
  play: Readonly<Record<string, string>>;
}
