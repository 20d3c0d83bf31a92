// The notation of the music. A bar is written between two "|" and divided equally among its signs. So "c5 e5" are two half
// notes, and "c5 . e5 . g5 - - ." eight eighths: a note, "-" to hold it, "." for silence.

/** A note within the piece. Its start and length are measured in bars. */
interface Sign {
  sign: string;
  start: number;
  length: number;
}

export function readBars(text: string): Sign[] {
  const signs: Sign[] = [];
  text.split("|").forEach((bar, index) => {
    const steps = bar.trim().split(/\s+/);
    steps.forEach((sign, step) => {
      const last = signs.at(-1);
      if (sign === "-" && last) last.length += 1 / steps.length;
      else signs.push({ sign, start: index + step / steps.length, length: 1 / steps.length });
    });
  });
  return signs.filter(({ sign }) => sign !== ".");
}

const NOTES: Record<string, number> = { c: 0, d: 2, e: 4, f: 5, g: 7, a: 9, b: 11 };

function pitchClass(name: string): number {
  const natural = NOTES[name[0]!.toLowerCase()];
  if (natural === undefined) throw new Error(`No such note: ${name}`);
  return natural + (name[1] === "#" ? 1 : name[1] === "b" ? -1 : 0);
}

/** "c4" is 60, the middle C of the piano. */
export function pitch(name: string): number {
  const octave = Number(name.at(-1));
  if (!Number.isInteger(octave)) throw new Error(`No octave: ${name}`);
  return pitchClass(name) + 12 * (octave + 1);
}

const CHORDS: Record<string, readonly number[]> = {
  "": [0, 4, 7],
  m: [0, 3, 7],
  "6": [0, 4, 7, 9],
  "7": [0, 4, 7, 10],
  m7: [0, 3, 7, 10],
  maj7: [0, 4, 7, 11],
  add9: [0, 2, 4, 7],
  sus4: [0, 5, 7],
  sus2: [0, 2, 7],
};

interface Chord {
  tones: readonly number[];
  bass: number;
}

/** Reads a chord name such as "Am7", "Bb" or "C/E". */
export function chord(name: string): Chord {
  const [, root, kind, bass] = /^([A-G][#b]?)([^/]*)(?:\/(.+))?$/.exec(name) ?? [];
  const steps = CHORDS[kind ?? "?"];
  if (!root || !steps) throw new Error(`No such chord: ${name}`);
  const from = pitchClass(root);
  return { tones: steps.map((step) => (from + step) % 12), bass: pitchClass(bass ?? root) };
}

/** The tones of the chord from a pitch upwards, so that the tones of consecutive chords are close to each other. */
export function spread({ tones }: Chord, from: number, count = 8): number[] {
  const found: number[] = [];
  for (let note = from; found.length < count; note++) if (tones.includes(((note % 12) + 12) % 12)) found.push(note);
  return found;
}

export const bassNote = ({ bass }: Chord, from: number): number => from + ((((bass - from) % 12) + 12) % 12);
