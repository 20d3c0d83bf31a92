// Adds the reverberation of a room, and gives all pieces the same loudness.
import { RATE, type Stereo } from "./instruments.ts";

/** The lengths of eight echoes, in milliseconds. */
const PATHS = [29.7, 37.1, 41.1, 43.7, 53.3, 59.9, 67.7, 73.1];
const SECONDS = 1.7;
const WET = 0.17;
/** How much of the reverberation is also heard on the other side. */
const ACROSS = 0.5;

export function addRoom([left, right]: Stereo): Stereo {
  const lines = PATHS.map((ms) => new Float32Array(Math.round((ms * RATE) / 1000)));
  const gains = PATHS.map((ms) => 0.001 ** (ms / 1000 / SECONDS));
  const at = PATHS.map(() => 0);
  const soft = PATHS.map(() => 0);
  const out: Stereo = [new Float32Array(left.length), new Float32Array(right.length)];
  for (let i = 0; i < left.length; i++) {
    let sum = 0;
    let wetLeft = 0;
    let wetRight = 0;
    for (let n = 0; n < 8; n++) {
      // Walls absorb high tones more than low ones.
      soft[n]! += 0.45 * (lines[n]![at[n]!]! * gains[n]! - soft[n]!);
      sum += soft[n]!;
      if (n % 2) wetRight += soft[n]!;
      else wetLeft += soft[n]!;
    }
    for (let n = 0; n < 8; n++) {
      lines[n]![at[n]!] = soft[n]! - sum / 4 + (n % 2 ? right[i]! : left[i]!) * 0.5;
      at[n] = (at[n]! + 1) % lines[n]!.length;
    }
    out[0][i] = left[i]! + WET * (wetLeft + ACROSS * wetRight);
    out[1][i] = right[i]! + WET * (wetRight + ACROSS * wetLeft);
  }
  return out;
}

/** The loudness of all pieces in LUFS, and the maximum of a sample. */
const LOUDNESS = -19;
const CEILING = 0.84;

/** Sets the loudness and fades out the end. */
export function level(sound: Stereo): Stereo {
  const gain = 10 ** ((LOUDNESS - loudness(sound)) / 20);
  const fade = RATE * 0.8;
  for (const side of sound)
    for (let i = 0; i < side.length; i++) {
      const rest = Math.min(1, (side.length - 1 - i) / fade);
      side[i] = limit(side[i]! * gain) * (0.5 - 0.5 * Math.cos(Math.PI * rest));
    }
  return sound;
}

/** Reduces values above the maximum smoothly instead of cutting them. */
function limit(value: number): number {
  const knee = CEILING * 0.75;
  const over = Math.abs(value) - knee;
  if (over <= 0) return value;
  const room = CEILING - knee;
  return Math.sign(value) * (knee + room * Math.tanh(over / room));
}

/** The loudness as defined for broadcasting: weighted like human hearing, in windows of 400 ms, without silence. */
function loudness(sound: Stereo): number {
  const weighted = sound.map((side) => filter(filter(side, shelf()), highPass()));
  const window = RATE * 0.4;
  const powers: number[] = [];
  for (let from = 0; from + window <= sound[0].length; from += window / 4) {
    let power = 0;
    for (const side of weighted) for (let i = from; i < from + window; i++) power += side[i]! ** 2;
    powers.push(power / window);
  }
  const mean = (list: number[]) => list.reduce((sum, power) => sum + power, 0) / list.length;
  const lufs = (power: number) => -0.691 + 10 * Math.log10(power);
  const heard = powers.filter((power) => lufs(power) > -70);
  const gate = lufs(mean(heard)) - 10;
  return lufs(mean(heard.filter((power) => lufs(power) > gate)));
}

type Biquad = readonly [b0: number, b1: number, b2: number, a1: number, a2: number];

function shelf(): Biquad {
  const k = Math.tan((Math.PI * 1681.97) / RATE);
  const high = 10 ** (3.99984 / 20);
  const band = high ** 0.4996667;
  const q = 0.7071752;
  const a0 = 1 + k / q + k * k;
  return [
    (high + (band * k) / q + k * k) / a0,
    (2 * (k * k - high)) / a0,
    (high - (band * k) / q + k * k) / a0,
    (2 * (k * k - 1)) / a0,
    (1 - k / q + k * k) / a0,
  ];
}

function highPass(): Biquad {
  const k = Math.tan((Math.PI * 38.13547) / RATE);
  const q = 0.500327;
  const a0 = 1 + k / q + k * k;
  return [1, -2, 1, (2 * (k * k - 1)) / a0, (1 - k / q + k * k) / a0];
}

function filter(sound: Float32Array, [b0, b1, b2, a1, a2]: Biquad): Float32Array {
  const out = new Float32Array(sound.length);
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  for (let i = 0; i < sound.length; i++) {
    const x = sound[i]!;
    const y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
    [x2, x1, y2, y1] = [x1, x, y1, y];
    out[i] = y;
  }
  return out;
}
