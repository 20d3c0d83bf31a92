/*
 * Three pieces as plain data for `perform`. Each bar is divided by its own number of signs, so
 * bars of four and of eight can stand in the same piece, as in the kalimba melody of the first
 * one. Digits ring until their chord ends, but "x" and "B" keep their written length: the plucked
 * chords of the last piece last one beat, whereas the single "0" of its flute fills the bar. Where
 * a bar has two chords, as in "Dm7 G", the marimba takes "0" and "2" from the first and "1" and
 * "2" from the second.
 */
import type { Piece } from "../piece.ts";

/** Concentration: a thumb piano that leaves room between its notes. */
const cailloux: Piece = {
  name: "pri-petits-cailloux",
  tempo: 90,
  beats: 4,
  form: "A A' B A''",
  chords: {
    A: "C | F | Am7 | G",
    B: "Am | Em | F | C | Dm7 | Am | F | G",
    "A''": "C | F | Dm7 G | C",
  },
  parts: [
    {
      instrument: "kalimba",
      level: 0.9,
      side: -0.15,
      play: {
        A: "g5 . e5 . c5 d5 e5 . | a5 . g5 . f5 . . . | e5 . c5 . a4 b4 c5 . | d5 . . . g4 . . .",
        "A'": "g5 . e5 . c5 d5 e5 . | a5 . g5 . f5 . a5 . | g5 . e5 . c5 . e5 . | d5 . . . . . . .",
        B: "c6 . b5 a5 | g5 . e5 . | a5 . g5 f5 | e5 . . . | f5 . a5 . | e5 . c5 . | a5 g5 f5 d5 | g5 . . .",
        "A''": "g5 . e5 . c5 d5 e5 . | a5 . g5 . f5 . . . | f5 . d5 . b4 . d5 . | c5 . . . . . . .",
      },
    },
    {
      instrument: "marimba",
      level: 0.45,
      side: 0.3,
      from: "g3",
      play: {
        A: "0 . 2 . 1 . 2 .",
        B: "0 . 2 . . . 1 .",
        "A''": "0 . 2 . 1 . 2 . | 0 . 2 . 1 . 2 . | 0 . 2 . 1 . 2 . | 0 . 1 . 2 . . .",
      },
    },
    { instrument: "bass", level: 0.4, from: "e2", play: { "A'": "B - . .", B: "B - . .", "A''": "B - . ." } },
    { instrument: "pad", level: 0.07, from: "g3", play: { B: "x", "A''": "x" } },
  ],
};

/** Calm: a lullaby on a music box. */
const lanternes: Piece = {
  name: "pri-les-lanternes",
  tempo: 100,
  beats: 3,
  form: "A A' B A'",
  chords: {
    A: "F | Dm | Bb | C | F | Am | Gm7 | C7",
    "A'": "F | Dm | Bb | C | F | Bb | C7 | F",
    B: "Dm | Am | Bb | F | Gm | Dm | Gm7 | C",
  },
  parts: [
    {
      instrument: "musicbox",
      level: 0.6,
      side: 0.12,
      play: {
        A: "a5 - g5 | f5 - c5 | d5 - f5 | e5 - - | f5 - a5 | c6 - a5 | bb5 - g5 | e5 - -",
        "A'": "a5 - g5 | f5 - c5 | d5 - f5 | g5 - - | a5 - c6 | d6 - bb5 | g5 - e5 | f5 - -",
        B: "f5 - a5 | e5 - c5 | d5 - f5 | c5 - - | bb4 d5 g5 | f5 - d5 | f5 e5 d5 | e5 - -",
      },
    },
    {
      instrument: "guitar",
      level: 0.5,
      side: -0.25,
      from: "c4",
      play: { A: ". 0 2", "A'": ". 0 2 | . 1 2 | . 0 2 | . 1 2 | . 0 2 | . 1 2 | . 0 2 | 0 1 2", B: ". 1 2" },
    },
    { instrument: "bass", level: 0.4, from: "f2", play: { A: "B - .", B: "B - ." } },
    { instrument: "pad", level: 0.08, from: "a3", play: { "A'": "x", B: "x" } },
  ],
};

/** Celebration: hopping over chalk squares. */
const marelle: Piece = {
  name: "pri-la-marelle",
  tempo: 120,
  beats: 4,
  form: "A A' B A'",
  chords: {
    A: "G | C | G | D | G | C | D7 | G",
    B: "Em | Bm | C | G | Am | Em | A7 | D",
  },
  parts: [
    {
      instrument: "kalimba",
      level: 0.8,
      side: -0.1,
      play: {
        A: "d5 . g5 . b5 . g5 . | c6 . b5 a5 g5 . e5 . | d5 . g5 . b5 . d6 . | a5 . . . . . . . | d5 . g5 . b5 . g5 . | c6 . b5 a5 g5 . e5 . | f#5 . a5 . c6 . f#5 . | g5 . . . . . . .",
        "A'": "d5 e5 g5 . b5 . g5 . | c6 . b5 a5 g5 . e5 . | d5 e5 g5 . b5 . d6 . | a5 . b5 . a5 . . . | d5 e5 g5 . b5 . g5 . | e6 . d6 c6 b5 . g5 . | a5 . c6 . a5 . f#5 . | g5 . . . . . . .",
        B: "e5 . . g5 b5 . . . | a5 . . f#5 d5 . . . | e5 . . g5 c6 . . . | b5 . . g5 d5 . . . | c5 . e5 . a5 . c6 . | b5 . g5 . e5 . . . | a5 . g5 . e5 . c#5 . | d5 . . . . . . .",
      },
    },
    { instrument: "pizzicato", level: 0.8, side: 0.25, from: "d4", play: { A: ". x . x", B: ". x . ." } },
    { instrument: "bass", level: 0.5, from: "e2", play: { A: "B . B .", B: "B - . ." } },
    { instrument: "shaker", level: 0.2, side: -0.4, play: { "A'": ". . c1 . . . c1 .", B: ". . . . c1 . . ." } },
    { instrument: "flute", level: 0.07, side: 0.3, from: "b4", play: { B: "0" } },
  ],
};

/**
 * Tempo counts beats, so the number of beats decides how long a bar is: the second piece has 3 *
 * 60 / 100 = 1.8 seconds for each, the third 4 * 60 / 120 = 2 seconds. Both have 32 bars, about 58
 * and 64 seconds before the slower ending. A section that returns in the form, such as their "A'",
 * is written once, and a change to it is heard both times.
 */
export const FOR_THE_YOUNGER = [cailloux, lanternes, marelle];
