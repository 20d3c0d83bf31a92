/*
 * Five pieces as plain data for `perform`, which reads the chords of each section first and then
 * lays every part over them. Digits, "B" and "x" take their tones from the chord that sounds at
 * that moment, while written notes such as "c5" stay as they are, also for kick and shaker. A bar
 * with two chords therefore changes an accompaniment halfway: over "D E" in the second piece, the
 * guitar takes its first four signs from D and the last four from E. One part is one place and one
 * volume, so the piano piece uses three parts for its three layers.
 */
import type { Piece } from "../piece.ts";

/** Concentration: soft keys a little behind the beat. */
const craie: Piece = {
  name: "col-craie-et-nuages",
  tempo: 76,
  beats: 4,
  swing: 0.09,
  form: "A A' B A''",
  chords: {
    A: "Fmaj7 | Em7 | Dm7 | Cmaj7",
    B: "Am7 | D7 | Fmaj7 | G6",
    "A''": "Fmaj7 | Em7 | Dm7 G | Cmaj7",
  },
  parts: [
    {
      instrument: "vibraphone",
      level: 0.62,
      side: 0.15,
      play: {
        A: ". . e5 . g5 - a5 - | g5 - e5 - . . d5 . | . . f5 . a5 - c6 - | b5 - g5 - - . . .",
        "A'": ". . e5 . g5 - a5 - | g5 - e5 - . . d5 . | . . c5 . d5 - f5 - | e5 - - - . . . .",
        B: "c6 - - b5 a5 - . . | f#5 - a5 - - . . . | e5 - g5 - a5 - c6 - | b5 - - . d5 - . .",
        "A''": ". . e5 . g5 - a5 - | g5 - e5 - . . d5 . | . . f5 . d5 - b4 - | e5 - - - . . . .",
      },
    },
    {
      instrument: "keys",
      level: 0.7,
      side: -0.2,
      from: "b3",
      play: {
        A: "x - - . . x - .",
        B: "x - - - . x - .",
        "A''": "x - - . . x - . | x - - . . x - . | x - - . x - - . | x - - - - - - -",
      },
    },
    {
      instrument: "bass",
      level: 0.62,
      from: "c2",
      play: {
        A: "B - - . . . B .",
        B: "B - - - . . B .",
        "A''": "B - - . . . B . | B - - . . . B . | B - - . B - - . | B - - - - - - -",
      },
    },
    { instrument: "kick", level: 0.4, play: { "A'": "c1 . . . . c1 . .", B: "c1 . . . . c1 . ." } },
    { instrument: "shaker", level: 0.2, side: 0.35, play: { "A'": ". . c1 . . . c1 .", B: ". . c1 . . . c1 ." } },
  ],
};

/** Celebration: a run-up, and over the bar. */
const saut: Piece = {
  name: "col-lyc-le-grand-saut",
  tempo: 116,
  beats: 4,
  form: "A A' B A'",
  chords: {
    A: "A | E/G# | F#m7 | D | A | E/G# | D | E",
    "A'": "A | E/G# | F#m7 | D | A | E/G# | D E | A",
    B: "F#m7 | D | A | E | Bm7 | D | Esus4 | E",
  },
  parts: [
    {
      instrument: "vibraphone",
      level: 0.66,
      side: -0.12,
      play: {
        A: "c#5 . e5 . a5 - - . | g#5 . e5 . b4 - - . | a4 . c#5 . e5 - - . | f#5 - - e5 d5 - - . | c#5 . e5 . a5 - - . | b5 . g#5 . e5 - - . | f#5 . a5 . f#5 . d5 . | e5 - - - . . . .",
        "A'": "c#5 . e5 . a5 . c#6 . | b5 . g#5 . e5 - - . | a5 . f#5 . c#5 - - . | d5 . f#5 . a5 - - . | c#6 . b5 . a5 - - . | g#5 . b5 . e5 - - . | f#5 . d5 . e5 . g#5 . | a5 - - - - - . .",
        B: "a5 - - . c#6 . a5 . | f#5 - - - . . . . | e5 - - . a5 . e5 . | b4 - - - . . . . | d5 . f#5 . b5 . a5 . | f#5 . a5 . d6 - - . | b5 - - a5 - - . . | g#5 - - - . . . .",
      },
    },
    { instrument: "guitar", level: 0.34, side: 0.3, from: "e3", play: { A: "0 2 4 2 3 2 4 2", B: "0 . 2 . 3 . 4 ." } },
    { instrument: "bass", level: 0.55, from: "e2", play: { A: "B - . B B - . .", B: "B - - - B - - ." } },
    { instrument: "kick", level: 0.45, play: { "A'": "c1 . c1 ." } },
    { instrument: "shaker", level: 0.2, side: -0.35, play: { A: ". . c1 . . . c1 ." } },
    { instrument: "pad", level: 0.09, from: "a3", play: { "A'": "x", B: "x" } },
  ],
};

/** Calm: rain on a window. */
const pluie: Piece = {
  name: "col-lyc-pluie-fine",
  tempo: 72,
  beats: 4,
  form: "A A' B A''",
  chords: {
    A: "Abmaj7 | Eb/G | Fm7 | Bbsus4 Bb",
    B: "Cm7 | Gm7 | Abmaj7 | Eb",
    "A''": "Abmaj7 | Eb/G | Fm7 Bb | Eb",
  },
  parts: [
    {
      instrument: "keys",
      level: 0.72,
      side: -0.1,
      play: {
        A: "c6 - g5 - | bb5 - g5 - | ab5 - f5 c5 | eb5 - d5 -",
        "A'": "c6 - g5 - | bb5 - eb6 - | c6 - ab5 f5 | eb5 - f5 -",
        B: "g5 - eb5 - | f5 - d5 - | eb5 - c5 g5 | g5 - bb4 -",
        "A''": "c6 - g5 - | bb5 - g5 - | ab5 f5 d5 f5 | eb5 - - -",
      },
    },
    {
      instrument: "guitar",
      level: 0.34,
      side: 0.35,
      from: "g4",
      play: {
        "A'": ". . 2 . . 1 . 3",
        B: ". . 2 . . 3 . 1",
        "A''": ". . 2 . . 1 . 3 | . . 2 . . 1 . 3 | . . 2 . . 1 . . | . . 1 2 3 . . .",
      },
    },
    { instrument: "pad", level: 0.15, from: "bb3", play: { A: "x", B: "x" } },
    { instrument: "bass", level: 0.45, from: "eb2", play: { A: "B - - .", B: "B - - ." } },
  ],
};

/** Concentration: a quiet piano late in the evening. */
const lampe: Piece = {
  name: "lyc-sous-la-lampe",
  tempo: 66,
  beats: 4,
  form: "A A' B A''",
  chords: {
    A: "Am | Fmaj7 | C/E | G",
    "A'": "Am | Fmaj7 | C | Em7",
    B: "F | G | Em7 | Am",
    "A''": "Am | Fmaj7 | Dm7 Em | Am",
  },
  parts: [
    {
      instrument: "piano",
      level: 1.2,
      side: 0.1,
      play: {
        A: "e5 - - c5 | a4 - c5 - | g4 - c5 e5 | d5 - - -",
        "A'": "e5 - - c5 | a4 - c5 f5 | e5 - d5 c5 | b4 - - -",
        B: "a5 - g5 f5 | d5 - g5 - | g5 - e5 d5 | c5 - - -",
        "A''": "e5 - - c5 | a4 - c5 - | f5 d5 e5 b4 | a4 - - -",
      },
    },
    {
      instrument: "piano",
      level: 0.6,
      side: -0.2,
      from: "e3",
      play: {
        A: ". 0 1 2 3 . 2 .",
        B: ". 0 2 3 4 3 2 .",
        "A''": ". 0 1 2 3 . 2 . | . 0 1 2 3 . 2 . | . 0 1 2 . 0 1 2 | . 0 1 2 3 . . .",
      },
    },
    { instrument: "piano", level: 0.7, side: -0.3, from: "e2", play: { A: "B - - -", B: "B - - -" } },
    { instrument: "pad", level: 0.06, from: "a3", play: { B: "x" } },
  ],
};

/** Concentration: the same small figure, while the ground moves slowly below it. */
const lignes: Piece = {
  name: "lyc-lignes-claires",
  tempo: 88,
  beats: 3,
  form: "A A' B A''",
  chords: {
    A: "Bm7 | Bm7 | G | G | D | D | A/C# | A/C#",
    B: "Em7 | Em7 | D/F# | D/F# | G | G | A | A",
    "A''": "Bm7 | Bm7 | G | G | A | A | D | D",
  },
  parts: [
    {
      instrument: "guitar",
      level: 0.42,
      side: 0.2,
      from: "a3",
      play: {
        A: "0 2 3 4 3 .",
        B: "1 2 3 5 3 .",
        "A''":
          "0 2 3 4 3 . | 0 2 3 4 3 . | 0 2 3 4 3 . | 0 2 3 4 3 . | 0 2 3 4 3 . | 0 2 3 4 3 . | 0 2 3 4 . . | 0 2 4 . . .",
      },
    },
    {
      instrument: "vibraphone",
      level: 0.6,
      side: -0.2,
      play: {
        A: "f#5 | - - e5 | d5 | . | a5 | - - f#5 | e5 | .",
        "A'": "f#5 | - - e5 | d5 - b4 | d5 | a5 | - - b5 | c#6 | a5",
        B: "g5 | - - f#5 | a5 | f#5 | b4 - d5 | g5 | e5 | c#5",
        "A''": "f#5 | - - e5 | d5 | b4 | c#5 | - - e5 | d5 | -",
      },
    },
    { instrument: "bass", level: 0.42, from: "d2", play: { A: "B - .", B: "B - ." } },
    { instrument: "pad", level: 0.09, from: "a3", play: { "A'": "x", B: "x", "A''": "x" } },
  ],
};

/**
 * When the chords of a section get more or fewer bars, every part that writes it out must follow:
 * the guitar in the "A''" of the last piece needs all eight bars, while its one-bar "A" fits any
 * length. Levels matter only in relation to each other, because the finished mix is brought to a
 * fixed loudness; doubling all of them changes practically nothing. The first piece alone has a
 * swing: of eight signs in its bar, every second one falls in the middle of a beat and comes 0.09
 * beats late, about 71 ms at tempo 76.
 */
export const FOR_THE_OLDER = [craie, saut, pluie, lampe, lignes];
