/*
 * Two pieces as plain data, which `perform` turns into sound. The chords of a section fix its
 * number of bars, and each part writes either one bar for it, which is repeated, or exactly that
 * many; another number throws an error. A part without an "A" enters later, because "A'" can fall
 * back to "A" but not the other way round. So the music box of the second piece is silent in the
 * first section and again in the fourth.
 */
import type { Piece } from "../piece.ts";

/** Calm: a flute over a guitar. */
const matin: Piece = {
  name: "all-un-matin-sur-la-colline",
  tempo: 84,
  beats: 4,
  form: "A A' B A''",
  chords: {
    A: "D | Bm7 | G | A",
    "A'": "D | Bm7 | G | Asus4 A",
    B: "Em7 | A | D/F# | Bm7 | Em7 | G | Asus4 | A",
    "A''": "D | Bm7 | G A | D",
  },
  parts: [
    {
      instrument: "flute",
      level: 0.34,
      side: -0.15,
      play: {
        A: "f#5 - e5 d5 | b4 - d5 - | e5 - d5 b4 | a4 - - .",
        "A'": "f#5 - e5 d5 | b4 - d5 f#5 | g5 - f#5 d5 | e5 - - .",
        B: "g5 - f#5 e5 | c#5 - e5 - | f#5 - e5 d5 | b4 - - . | b4 - e5 g5 | f#5 - e5 d5 | e5 - d5 - | c#5 - . .",
        "A''": "f#5 - e5 d5 | b4 - d5 - | e5 d5 b4 c#5 | d5 - - .",
      },
    },
    {
      instrument: "guitar",
      level: 0.4,
      side: 0.25,
      from: "d3",
      play: {
        A: "0 2 3 4 . 4 3 .",
        B: "0 2 3 5 4 . 3 .",
        "A''": "0 2 3 4 . 4 3 . | 0 2 3 4 . 4 3 . | 0 2 3 4 1 2 4 . | 0 2 3 4 5 . . .",
      },
    },
    { instrument: "bass", level: 0.42, from: "d2", play: { A: "B - - .", B: "B - - ." } },
    { instrument: "pad", level: 0.09, from: "a3", play: { "A'": "x", B: "x", "A''": "x" } },
  ],
};

/** Celebration: a small fanfare of wood and bells. */
const grandJour: Piece = {
  name: "all-le-grand-jour",
  tempo: 108,
  beats: 4,
  form: "A A' B A A'",
  chords: {
    A: "C | G/B | Am | F",
    "A'": "C | Am | F G | C",
    B: "F | C/E | Dm7 | G | F | C/E | D7 | G",
  },
  parts: [
    {
      instrument: "marimba",
      level: 0.95,
      side: -0.1,
      play: {
        A: "c5 . e5 g5 . . e5 . | d5 . g5 b5 . . g5 . | c6 . b5 a5 . . e5 . | f5 . g5 a5 . . . .",
        "A'": "c5 . e5 g5 . . e5 . | a5 . g5 e5 . . c5 . | f5 . a5 . g5 . b5 . | c6 . . . . . . .",
        B: "a5 . . g5 f5 . . . | g5 . . e5 c5 . . . | f5 . . e5 d5 . . . | g5 . . . . . . . | a5 . . g5 f5 . . . | g5 . . c6 e5 . . . | f#5 . a5 . d6 . c6 . | b5 . . . g5 . . .",
      },
    },
    {
      instrument: "musicbox",
      level: 0.22,
      side: 0.3,
      from: "g5",
      play: { "A'": ". . . . 0 . 2 .", B: ". . . . . . 1 2" },
    },
    {
      instrument: "pizzicato",
      level: 0.75,
      side: 0.2,
      from: "e4",
      play: { A: ". . x . . . x .", B: ". . x . . . x ." },
    },
    { instrument: "bass", level: 0.5, from: "e2", play: { A: "B . . . B . . .", B: "B - . . B . . ." } },
    { instrument: "shaker", level: 0.22, side: 0.4, play: { "A'": ". . c1 . . . c1 c1", B: ". . c1 . . . c1 c1" } },
    { instrument: "pad", level: 0.08, from: "g3", play: { B: "x", "A'": "x" } },
  ],
};

/**
 * The names must differ from those in the other lists, since record.ts takes the first match. A
 * name also seeds the small irregularities, so a new name changes the timing slightly. The form of
 * the first piece has 4 + 4 + 8 + 4 = 20 bars of 4 * 60 / 84 = 2.86 seconds, about 57 seconds
 * before the slower ending.
 */
export const FOR_EVERYONE = [matin, grandJour];
