// How far a pupil has come in a round, so that a page that is loaded again goes on at the next question.
import { type GameState, live, state } from "../../core/game-state.ts";
import { loadData } from "../../core/record/storage.ts";
import { lessonName } from "./lesson-name.ts";
import { read, write } from "./room-memory.ts";
import { serverNow } from "./server-time.ts";

const KEY = "tallyfox_classroom_round";

/** What one question hands on to the next. */
const FIELDS = [
  ...["score", "questionNum", "resultats", "combo", "meilleurCombo", "vies", "difficulteBonus", "reponsesRapides"],
  ...["recentCorrectAnswers", "questionMode", "powerups"],
] as (keyof GameState)[];

interface Progress {
  playerId: string;
  /** Another child may go on with the same tablet. Older versions did not look. */
  name?: string;
  roundId: string;
  seed: number | null;
  /** What was left of its time. */
  clock: number;
  /** The moment at which it ends, by the clock of this device and by that of the server. Missing in those of older pages. */
  ends?: number[];
  game: Partial<GameState>;
  hasLeftRoom: boolean;
}

const clocks = () => [Date.now(), serverNow()];

/** Call it as the round begins, and once a question is answered. */
export function keepProgress(): void {
  const clock = state.contreMontreFin - performance.now();
  write(KEY, {
    playerId: loadData().profile.playerId,
    name: lessonName(),
    roundId: state.sharedRoundId,
    seed: live.sharedRoundRngState,
    clock,
    ends: clocks().map((now) => now + clock),
    game: Object.fromEntries(FIELDS.map((field) => [field, state[field]])),
    hasLeftRoom: false,
  } satisfies Record<keyof Progress, unknown>);
}

function progressIn(roundId: unknown): Progress | undefined {
  const progress = read<Progress>(KEY);
  if (progress?.playerId !== loadData().profile.playerId || progress.roundId !== roundId) return;
  return [undefined, lessonName()].includes(progress.name) ? progress : undefined;
}

/** Also on a page that has closed since. */
export const isInMidstOf = (roundId: string): boolean => progressIn(roundId)?.hasLeftRoom === false;

/** Whoever comes back to the room goes on while the others still calculate. Later he comes for the next round. */
export function leaveProgress(): void {
  const progress = read<Progress>(KEY);
  if (progress) write(KEY, { ...progress, hasLeftRoom: true });
}

/**
 * The time of the others runs on while a page is loaded again or a tablet sleeps. Who has set a clock meanwhile, here or on the
 * server, takes nobody's time away and gives nobody more: then the other clock tells.
 */
function timeLeft({ clock, ends = [] }: Progress): number {
  const now = clocks();
  const left = ends.map((end, i) => end - now[i]!).filter((ms) => ms <= clock);
  return left.length ? Math.max(...left) : clock;
}

/** Into the round that is about to start anew. */
export function restoreProgress(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress) return;
  Object.assign(state, progress.game);
  live.sharedRoundRngState = progress.seed;
  if (state.contreMontreFin) state.contreMontreFin = performance.now() + timeLeft(progress);
}

/** More than answers of a slow network differ. */
const SLEPT_MS = 3000;

/** While a device sleeps, many a browser stops the clock of its pages. Call it when the server has told its time. */
export function catchUpWithOthers(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress || !state.contreMontreFin) return;
  const end = performance.now() + timeLeft(progress);
  if (state.contreMontreFin - end > SLEPT_MS) state.contreMontreFin = end;
}

export const forgetProgress = (): void => write(KEY, null);
