// The short sound effects. They are generated, so no files need to be loaded.
import { readVolume } from "./volume.ts";

interface Voice {
  wave: OscillatorType;
  /** The delay in seconds. */
  start?: number;
  /** In hertz, played one after the other. */
  pitches: readonly number[];
  /** The time from one pitch to the next, in seconds. */
  step?: number;
  /** How the sound changes to the next pitch. Without it, it changes at once. */
  glide?: "exponentialRampToValueAtTime" | "linearRampToValueAtTime";
  peak: number;
  seconds: number;
}

const USUAL_VOLUME = 0.7;
let volume = USUAL_VOLUME;
let context: AudioContext | undefined;

/** Creates the page's audio context when the first sound is played. */
function getAudioCtx(): AudioContext | undefined {
  if (!("AudioContext" in globalThis)) return undefined;
  context ??= new AudioContext();
  // On a phone, a call interrupts the sound, and the page must resume it afterwards.
  if (context.state !== "running") context.resume().catch(() => {});
  return context;
}

/**
 * Before the first user action, the time of the audio context stands still. All sounds started until then would be played
 * together at the first click.
 */
const waitsForGesture = ({ state }: AudioContext) =>
  state === "suspended" && navigator.userActivation?.hasBeenActive === false;

function play(...voices: Voice[]): void {
  try {
    const audio = getAudioCtx();
    if (!audio || waitsForGesture(audio)) return;
    const now = audio.currentTime;
    for (const { wave, start = 0, pitches, step = 0, glide, peak, seconds } of voices) {
      const oscillator = audio.createOscillator();
      const gain = audio.createGain();
      const from = now + start;
      const end = from + seconds;
      oscillator.type = wave;
      pitches.forEach((hertz, i) => {
        oscillator.frequency[(i > 0 && glide) || "setValueAtTime"](hertz, from + i * step);
      });
      gain.gain.setValueAtTime(peak * volume, from);
      gain.gain.exponentialRampToValueAtTime(0.001, end);
      oscillator.connect(gain).connect(audio.destination);
      oscillator.start(from);
      oscillator.stop(end);
    }
  } catch {
    // The game continues without sounds.
  }
}

/** Notes that start one after the other and fade out independently. */
const chime = (notes: readonly number[], gap: number, peak: number, seconds: number): void =>
  play(...notes.map((hertz, i): Voice => ({ wave: "sine", start: i * gap, pitches: [hertz], peak, seconds })));

export const SFX = {
  getVolume: (): number => volume,
  setVolume(value: unknown): void {
    volume = readVolume(value, USUAL_VOLUME);
  },

  correct: () => play({ wave: "sine", pitches: [523, 659, 784], step: 0.1, peak: 0.18, seconds: 0.4 }),
  wrong: () => play({ wave: "square", pitches: [200, 150], step: 0.15, peak: 0.12, seconds: 0.35 }),
  tick: () => chime([880], 0, 0.08, 0.08),
  badge: () => chime([523, 784, 1047], 0.15, 0.15, 0.3),
  notification: () => chime([880, 1175], 0.08, 0.1, 0.25),
  bonus: () => chime([1047, 1319, 1568, 2093], 0.06, 0.12, 0.2),
  record: () => chime([523, 659, 784, 1047, 1319, 1568], 0.1, 0.18, 0.4),

  /** The pitch rises with each right answer in a row, up to twenty. */
  combo(count = 0): void {
    const base = 523 + Math.min(count, 20) * 30;
    chime([base, base * 1.25, base * 1.5, base * 2], 0.08, 0.2, 0.25);
  },

  /** The sound of a right answer. The pitch rises with each one in a row. */
  correctCombo(level = 0): void {
    const base = Math.min(523 + level * 40, 1200);
    play({ wave: "sine", pitches: [base, base * 1.25, base * 1.5], step: 0.08, peak: 0.2, seconds: 0.3 });
  },

  powerup: () =>
    play({
      wave: "triangle",
      pitches: [440, 1760],
      step: 0.2,
      glide: "exponentialRampToValueAtTime",
      peak: 0.15,
      seconds: 0.35,
    }),
  timeout: () =>
    play({
      wave: "sawtooth",
      pitches: [300, 100],
      step: 0.5,
      glide: "linearRampToValueAtTime",
      peak: 0.1,
      seconds: 0.5,
    }),
};
