// How far a pupil has come in a round, so that a page that is loaded again goes on at the next question.
import { type GameState, live, state } from "../../core/game-state.ts";
import { loadData } from "../../core/record/storage.ts";
import { lessonName } from "./lesson-name.ts";
import { read, write } from "./room-memory.ts";

const KEY = "tallyfox_classroom_round";

/** What one question hands on to the next. */
const FIELDS = [
  ...["score", "questionNum", "resultats", "combo", "meilleurCombo", "vies", "difficulteBonus", "reponsesRapides"],
  ...["recentCorrectAnswers", "questionMode", "powerups"],
] as (keyof GameState)[];

interface Progress {
  playerId: string;
  /** Another child may go on with the same tablet. */
  name: string;
  roundId: string;
  seed: number | null;
  /** What was left of its time. */
  clock: number;
  /** The moment at which it ends. */
  end: number;
  game: Partial<GameState>;
  hasLeftRoom: boolean;
}

/** Call it as the round begins, and once a question is answered. */
export function keepProgress(): void {
  const clock = state.contreMontreFin - performance.now();
  write(KEY, {
    playerId: loadData().profile.playerId,
    name: lessonName(),
    roundId: state.sharedRoundId,
    seed: live.sharedRoundRngState,
    clock,
    end: Date.now() + clock,
    game: Object.fromEntries(FIELDS.map((field) => [field, state[field]])),
    hasLeftRoom: false,
  } satisfies Record<keyof Progress, unknown>);
}

function progressIn(roundId: unknown): Progress | undefined {
  const progress = read<Progress>(KEY);
  const isHis = progress?.playerId === loadData().profile.playerId && progress.name === lessonName();
  return isHis && progress.roundId === roundId ? progress : undefined;
}

/** Also on a page that has closed since. */
export const isInMidstOf = (roundId: string): boolean => progressIn(roundId)?.hasLeftRoom === false;

/** Whoever comes back to the room goes on while the others still calculate. Later he comes for the next round. */
export function leaveProgress(): void {
  const progress = read<Progress>(KEY);
  if (progress) write(KEY, { ...progress, hasLeftRoom: true });
}

/** The time of the others runs on while a page is loaded again or a tablet sleeps. Setting the clock back gives no more. */
function timeLeft({ clock, end }: Progress): number {
  const left = end - Date.now();
  return left < clock ? left : clock;
}

/** Into the round that is about to start anew. */
export function restoreProgress(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress) return;
  Object.assign(state, progress.game);
  live.sharedRoundRngState = progress.seed;
  if (state.contreMontreFin) state.contreMontreFin = performance.now() + timeLeft(progress);
}

/** Less is only a clock that its network sets right. */
const SLEPT_MS = 3000;

/** While a device sleeps, many a browser stops the clock of its pages. Call it every few seconds. */
export function catchUpWithOthers(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress || !state.contreMontreFin) return;
  const end = performance.now() + timeLeft(progress);
  if (state.contreMontreFin - end > SLEPT_MS) state.contreMontreFin = end;
}

export const forgetProgress = (): void => write(KEY, null);
