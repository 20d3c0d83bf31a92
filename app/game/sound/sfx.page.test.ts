import { beforeAll, expect, test } from "vitest";
import { SFX } from "./sfx.ts";

const RATE = 48_000;
let memory: OfflineAudioContext;

beforeAll(() => {
  // The effects always use the same audio context. This one passes each effect to a new recording.
  const context = {
    state: "running",
    currentTime: 0,
    // A getter, because memory is replaced for each recording; a plain property would be read
    // once, before any recording exists.
    get destination() {
      return memory.destination;
    },
    createOscillator: () => memory.createOscillator(),
    createGain: () => memory.createGain(),
  };
  // An arrow function could not be called with new. The object it returns takes the place of the
  // new instance, and sfx.ts keeps it from the first effect on.
  globalThis.AudioContext = function AudioContext() {
    return context;
  } as unknown as typeof AudioContext;
});

/** Records an effect, as rendered by the browser. */
async function record(effect: () => void): Promise<Float32Array> {
  // One channel and RATE frames, so one second. The effect must schedule its nodes before
  // rendering starts.
  memory = new OfflineAudioContext(1, RATE, RATE);
  effect();
  return (await memory.startRendering()).getChannelData(0);
}

/** The strength of a frequency in the 40 ms after a given time. */
function strength(sound: Float32Array, hertz: number, second: number): number {
  // Correlates 1,920 samples with a cosine and a sine of the wanted frequency. Using both makes
  // the result independent of the phase.
  let re = 0;
  let im = 0;
  for (let i = 0; i < RATE * 0.04; i++) {
    const sample = sound[Math.round(second * RATE) + i]!;
    re += sample * Math.cos((2 * Math.PI * hertz * i) / RATE);
    im += sample * Math.sin((2 * Math.PI * hertz * i) / RATE);
  }
  // Scaled so that a steady sine of amplitude 0.1 gives about 0.1.
  return (2 * Math.hypot(re, im)) / (RATE * 0.04);
}

// The lengths and notes follow from sfx.ts: a combo of 25 counts as 20, so it starts at 523 + 20 *
// 30 = 1123 and lasts 3 * 0.08 + 0.25 = 0.49 seconds.
test.each<[string, () => void, length: number, notes: [number, number][]]>([
  [
    "correct",
    () => SFX.correct(),
    0.4,
    [
      [523, 0],
      [659, 0.11],
      [784, 0.21],
    ],
  ],
  [
    "badge",
    () => SFX.badge(),
    0.6,
    [
      [523, 0],
      [784, 0.15],
      [1047, 0.3],
    ],
  ],
  [
    "combo without a count",
    () => SFX.combo(),
    0.49,
    [
      [523, 0],
      [1046, 0.24],
    ],
  ],
  [
    "combo of 25",
    () => SFX.combo(25),
    0.49,
    [
      [1123, 0],
      [2246, 0.24],
    ],
  ],
  ["correctCombo of 16", () => SFX.correctCombo(16), 0.3, [[1163, 0]]],
  [
    "correctCombo of 40",
    () => SFX.correctCombo(40),
    0.3,
    [
      [1200, 0],
      [1800, 0.17],
    ],
  ],
  ["timeout", () => SFX.timeout(), 0.5, [[296, 0]]],
])("%s plays its notes at the right times and then stops", async (_, effect, length, notes) => {
  const sound = await record(effect);
  for (const [hertz, second] of notes) {
    const heard = strength(sound, hertz, second);
    expect(heard).toBeGreaterThan(0.004);
    // The note must also stand out four to one against a pitch 12.2 % higher, so a loud but wrong
    // sound fails.
    expect(heard).toBeGreaterThan(4 * strength(sound, hertz * 1.122, second));
  }
  expect(sound.subarray(Math.ceil(length * RATE) + 1).some(Boolean)).toBe(false);
  // The effect must not end early either: for 0.4 seconds, a sample after 17,280 of the 19,200
  // must still differ from zero.
  expect(sound.subarray(0, length * RATE - RATE / 100).findLastIndex(Boolean)).toBeGreaterThan(length * RATE * 0.9);
});

test.each([
  ["abc", 0.7],
  [undefined, 0.7],
  [1.5, 1],
  [-1, 0],
  ["0.25", 0.25],
])("a volume of %s counts as %s", async (value, volume) => {
  // Dividing by the peak at full volume cancels the effect's own loudness. The fade ends at 0.001
  // whatever the volume, so the ratio is compared with a tolerance of 0.05.
  const loudest = async () => Math.max(...(await record(SFX.record)));
  SFX.setVolume(1);
  const full = await loudest();
  SFX.setVolume(value);
  expect((await loudest()) / full).toBeCloseTo(volume, 1);
});
