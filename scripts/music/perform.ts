// Renders a piece to stereo sound.
import { type Instrument, play, RATE, type Stereo } from "./instruments.ts";
import { bassNote, chord, pitch, readBars, spread } from "./notation.ts";
import type { Part, Piece } from "./piece.ts";
import { addRoom, level } from "./room.ts";

interface Note {
  instrument: Instrument;
  note: number;
  /** In bars. */
  start: number;
  end: number;
  strength: number;
  side: number;
}

/**
 * Only the first letter is tried as a substitute: "A''" without an entry takes the one for "A",
 * even if there is one for "A'".
 */
const sectionOf = (table: Readonly<Record<string, string>>, name: string) => table[name] ?? table[name[0]!];

/**
 * Walks through the form, while `bar` holds the bar where the current section begins. The chords
 * are read even if the part is silent there, because their length moves `bar` on and keeps all
 * parts together.
 */
function notesOf({ instrument, level, side = 0, from = "c4", play }: Part, piece: Piece): Note[] {
  const notes: Note[] = [];
  let bar = 0;
  for (const name of piece.form.split(" ")) {
    const chords = readBars(sectionOf(piece.chords, name) ?? "").map((sign) => ({ ...sign, chord: chord(sign.sign) }));
    const bars = Math.round(chords.at(-1)!.start + chords.at(-1)!.length);
    const written = sectionOf(play, name);
    if (written) {
      const count = written.split("|").length;
      if (count !== 1 && count !== bars)
        throw new Error(`${piece.name}, ${instrument}, ${name}: ${count} of ${bars} bars`);
      for (const { sign, start, length } of readBars(count === 1 ? Array(bars).fill(written).join("|") : written)) {
        // The last chord that has begun by then: over "F G", a sign at 0.5 of the bar takes G. The
        // tolerance keeps that choice when rounding puts the start slightly too early.
        const under = chords.findLast((other) => other.start <= start + 1e-6)!;
        const lowest = pitch(from);
        const isMelody = /^[a-g]/.test(sign);
        const sounding = isMelody
          ? [pitch(sign)]
          : sign === "B"
            ? [bassNote(under.chord, lowest)]
            : sign === "x"
              ? spread(under.chord, lowest, Math.max(3, under.chord.tones.length))
              : [spread(under.chord, lowest)[Number(sign)]!];
        // Notes of the accompaniment sound until their chord ends.
        const rings = !isMelody && sign !== "x" && sign !== "B";
        const end = rings ? Math.max(start + length, under.start + under.length) : start + length;
        // Three tones get level / 2.16 each, so a chord is louder than a single note, but not
        // three times as loud. The strum delays the starts, not the ends.
        sounding.forEach((note, i) => {
          const strum = i * 0.006;
          notes.push({
            instrument,
            note,
            start: bar + start + strum,
            end: bar + end,
            side,
            strength: level / sounding.length ** 0.7,
          });
        });
      }
    }
    bar += bars;
  }
  return notes;
}

const lengthInBars = ({ form, chords }: Piece) =>
  form.split(" ").reduce((bars, name) => bars + (sectionOf(chords, name) ?? "").split("|").length, 0);

export function perform(piece: Piece): Stereo {
  const bars = lengthInBars(piece);
  const bar = (piece.beats * 60) / piece.tempo;
  const swing = piece.swing ?? 0;
  const seconds = (at: number) => {
    const beat = at * piece.beats;
    const inside = beat - Math.floor(beat);
    // With a swing of 0.09, the middle of a beat comes 0.09 beats late, a quarter 0.045, and the
    // beat itself on time.
    const late = swing * (inside < 0.5 ? inside * 2 : (1 - inside) * 2);
    // The last two bars become slower.
    const ending = Math.max(0, at - (bars - 2));
    // The square lets the slowing begin without a jump. At the end it adds 0.04 * 2 ** 2 = 0.16
    // bars.
    return LEAD + (at + late / piece.beats + 0.04 * ending ** 2) * bar;
  };

  // The last chord sounds for another bar, so that the next piece, or the same one again, starts in time.
  const length = Math.ceil((seconds(bars) + bar) * RATE);
  const dry: Stereo = [new Float32Array(length), new Float32Array(length)];
  // All parts draw from this one sequence, two numbers for each note, so an added note or a new
  // order of parts changes the irregularities of everything after it.
  const chance = dice(piece.name);
  for (const part of piece.parts)
    for (const { instrument, note, start, end, strength, side } of notesOf(part, piece)) {
      // Slightly irregular, like a human player.
      const from = Math.round((seconds(start) + 0.008 * chance()) * RATE);
      // Positions count bars, so this is true for the first beat of a bar only, including strummed
      // tones up to 0.018 bars late.
      const onBeat = Math.abs(start - Math.round(start)) < 0.02;
      const loud = strength * (onBeat ? 1 : 0.88) * (1 - 0.12 * chance());
      const sound = play(instrument, note, seconds(end) - seconds(start));
      // Cosine and sine keep the total power equal at every position: side -1 gives 1 and 0, side
      // 0 gives 0.71 twice.
      const place = ((side + 1) * Math.PI) / 4;
      mix(dry[0], sound[0], from, loud * Math.cos(place));
      mix(dry[1], sound[1], from, loud * Math.sin(place));
    }
  return level(addRoom(dry));
}

const LEAD = 0.03;

function mix(into: Float32Array, sound: Float32Array, from: number, loud: number): void {
  const length = Math.min(sound.length, into.length - from);
  for (let i = 0; i < length; i++) into[from + i]! += sound[i]! * loud;
}

/** Random numbers from 0 to 1 that are the same in every build. */
function dice(name: string): () => number {
  let state = [...name].reduce((sum, sign) => Math.imul(sum, 31) + sign.charCodeAt(0), 7);
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) | 0;
    return (state >>> 8) / 2 ** 24;
  };
}
