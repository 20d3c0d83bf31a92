// The instruments. A struck or plucked sound consists of several tones that fade at different speeds. A blown or bowed sound
// consists of several tones that swell, hold and vibrate slightly.

export const RATE = 32_000;

/** One tone of a struck sound: its pitch and volume relative to the first one, and the seconds until it has faded. */
type Partial = readonly [ratio: number, strength: number, seconds: number];

interface Struck {
  partials: readonly Partial[];
  /** Seconds until full volume. Without it, a note would start with a click. */
  attack: number;
  /** Seconds until a released note has faded. */
  release: number;
  /** The volume of a soft noise at the start, like that of a hammer or a finger. */
  knock?: number;
}

interface Held {
  harmonics: readonly number[];
  attack: number;
  release: number;
  /** The depth of the vibrato, as a part of the pitch. */
  vibrato: number;
  /** The difference in pitch between left and right, which makes the sound wider. */
  width: number;
}

const plucked = (count: number, softness: number, seconds: number): Partial[] =>
  Array.from({ length: count }, (_, i) => {
    const n = i + 1;
    return [n * (1 + 0.00012 * n * n), Math.abs(Math.sin(n * Math.PI * 0.23)) / n ** softness, seconds / n ** 0.8];
  });

const INSTRUMENTS = {
  piano: { partials: plucked(9, 1.7, 5), attack: 0.006, release: 0.35, knock: 0.02 },
  guitar: { partials: plucked(8, 1.3, 3.2), attack: 0.004, release: 0.3, knock: 0.015 },
  pizzicato: { partials: plucked(6, 1.5, 0.9), attack: 0.004, release: 0.2, knock: 0.02 },
  bass: {
    partials: [
      [1, 1, 2.4],
      [2, 0.28, 1.4],
      [3, 0.08, 0.7],
    ],
    attack: 0.012,
    release: 0.12,
  },
  kalimba: {
    partials: [
      [1, 1, 2.6],
      [2, 0.1, 1.2],
      [5.4, 0.1, 0.22],
      [8.9, 0.03, 0.1],
    ],
    attack: 0.004,
    release: 1.2,
    knock: 0.03,
  },
  marimba: {
    partials: [
      [1, 1, 1.3],
      [3.93, 0.16, 0.35],
      [9.2, 0.04, 0.12],
    ],
    attack: 0.004,
    release: 0.8,
    knock: 0.02,
  },
  musicbox: {
    partials: [
      [1, 1, 3],
      [2.01, 0.12, 1.6],
      [3.02, 0.1, 0.9],
      [5.9, 0.04, 0.3],
    ],
    attack: 0.003,
    release: 1.5,
  },
  vibraphone: {
    partials: [
      [1, 1, 4],
      [4, 0.14, 1.1],
      [10.1, 0.02, 0.2],
    ],
    attack: 0.006,
    release: 0.9,
  },
  keys: {
    partials: [
      [1, 1, 4],
      [2, 0.3, 2.2],
      [3, 0.1, 1.2],
      [4, 0.05, 0.8],
      [14, 0.025, 0.12],
    ],
    attack: 0.007,
    release: 0.25,
  },
} satisfies Record<string, Struck>;

const HELD = {
  pad: { harmonics: [1, 0.4, 0.22, 0.1, 0.05], attack: 0.9, release: 1.3, vibrato: 0.0012, width: 0.0028 },
  flute: { harmonics: [1, 0.22, 0.09, 0.03], attack: 0.07, release: 0.16, vibrato: 0.004, width: 0 },
} satisfies Record<string, Held>;

const DRUMS = { shaker: 0.045, kick: 0.2 };

export type Instrument = keyof typeof INSTRUMENTS | keyof typeof HELD | keyof typeof DRUMS;

/** Random noise that is the same in every build. */
function noiseFrom(seed: number): () => number {
  let state = seed | 1;
  return () => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) | 0;
    return state / 2 ** 31;
  };
}

export type Stereo = readonly [left: Float32Array, right: Float32Array];

/** One note in stereo, at full volume. */
export function play(instrument: Instrument, note: number, seconds: number): Stereo {
  const hertz = 440 * 2 ** ((note - 69) / 12);
  if (instrument in DRUMS) return same(drum(instrument as keyof typeof DRUMS));
  if (instrument in HELD) return hold(HELD[instrument as keyof typeof HELD], hertz, seconds);
  return same(strike(INSTRUMENTS[instrument as keyof typeof INSTRUMENTS], hertz, seconds));
}

const same = (sound: Float32Array): Stereo => [sound, sound];

function strike({ partials, attack, release, knock = 0 }: Struck, hertz: number, seconds: number): Float32Array {
  // High notes fade faster, as on real instruments.
  const pace = (440 / hertz) ** 0.35;
  const longest = Math.max(...partials.map(([, , fade]) => fade)) * pace;
  const sound = new Float32Array(Math.ceil(Math.min(longest, seconds + release) * RATE));
  for (const [ratio, strength, fade] of partials) {
    if (hertz * ratio > RATE * 0.42) continue;
    // Each sample is calculated from the two before it. This gives a fading sine wave.
    const shrink = 0.001 ** (1 / (fade * pace * RATE));
    const turn = (2 * Math.PI * hertz * ratio) / RATE;
    const first = 2 * shrink * Math.cos(turn);
    const second = -shrink * shrink;
    let before = (-strength * Math.sin(turn)) / shrink;
    let now = 0;
    for (let i = 0; i < sound.length; i++) {
      sound[i]! += now;
      const next = first * now + second * before;
      before = now;
      now = next;
    }
  }
  if (knock) {
    const noise = noiseFrom(Math.round(hertz * 100));
    let low = 0;
    for (let i = 0; i < RATE * 0.03; i++) {
      low += 0.12 * (noise() - low);
      sound[i]! += low * knock * 6 * (1 - i / (RATE * 0.03)) ** 2;
    }
  }
  return shape(sound, attack, release);
}

const WAVE = 4096;

/** One period of a held sound, which can be read at any speed. */
function waveOf(harmonics: readonly number[]): Float32Array {
  const wave = new Float32Array(WAVE + 1);
  for (let i = 0; i <= WAVE; i++)
    harmonics.forEach((strength, n) => {
      wave[i]! += strength * Math.sin((2 * Math.PI * i * (n + 1)) / WAVE);
    });
  return wave;
}

function hold({ harmonics, attack, release, vibrato, width }: Held, hertz: number, seconds: number): Stereo {
  const wave = waveOf(harmonics);
  const length = Math.ceil((seconds + release) * RATE);
  const side = (detune: number) => {
    const sound = new Float32Array(length);
    let place = 0;
    for (let i = 0; i < length; i++) {
      const time = i / RATE;
      const tremble = vibrato * Math.min(1, time / 0.5) * Math.sin(2 * Math.PI * 4.8 * time + detune * 900);
      place = (place + (WAVE * hertz * (1 + detune + tremble)) / RATE) % WAVE;
      const whole = Math.floor(place);
      sound[i] = wave[whole]! + (wave[whole + 1]! - wave[whole]!) * (place - whole);
    }
    return shape(sound, attack, release);
  };
  const left = side(-width / 2);
  return [left, width ? side(width / 2) : left];
}

function drum(kind: keyof typeof DRUMS): Float32Array {
  const sound = new Float32Array(Math.ceil(DRUMS[kind] * RATE));
  const noise = noiseFrom(7);
  let phase = 0;
  let last = 0;
  for (let i = 0; i < sound.length; i++) {
    const rest = 1 - i / sound.length;
    if (kind === "kick") {
      phase += (2 * Math.PI * (46 + 60 * rest ** 6)) / RATE;
      sound[i] = Math.sin(phase) * rest ** 2;
    } else {
      const now = noise();
      sound[i] = (now - last) * 0.5 * rest ** 2;
      last = now;
    }
  }
  return shape(sound, 0.008, 0.02);
}

/** Raises the volume at the start and lowers it at the end, both along a smooth curve. */
function shape(sound: Float32Array, attack: number, release: number): Float32Array {
  const curve = (part: number) => 0.5 - 0.5 * Math.cos(Math.PI * Math.min(1, part));
  const rise = Math.min(sound.length, Math.ceil(attack * RATE));
  const fall = Math.min(sound.length, Math.ceil(release * RATE));
  for (let i = 0; i < rise; i++) sound[i]! *= curve(i / rise);
  for (let i = 0; i < fall; i++) sound[sound.length - 1 - i]! *= curve(i / fall);
  return sound;
}
