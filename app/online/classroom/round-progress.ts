// Stores a pupil's progress in a round, so that a reloaded page continues with the next question.
import { type GameState, live, state } from "../../core/game-state.ts";
import { loadData } from "../../core/record/storage.ts";
import { lessonName } from "./lesson-name.ts";
import { read, write } from "./room-memory.ts";

const KEY = "tallyfox_classroom_round";

/** The fields of the game state that later questions depend on. */
const FIELDS = [
  "score",
  "questionNum",
  "resultats",
  "combo",
  "meilleurCombo",
  "vies",
  "difficulteBonus",
  "reponsesRapides",
  "recentCorrectAnswers",
  "questionMode",
  "powerups",
] satisfies (keyof GameState)[];

interface Progress {
  playerId: string;
  /** The pupil's name: another child may continue on the same tablet. */
  name: string;
  roundId: string;
  seed: number | null;
  /** The milliseconds that were left of a timed round. */
  clock: number;
  /** When a timed round ends, by the clock of this device. */
  end: number;
  game: Partial<GameState>;
  hasLeftRoom: boolean;
}

/** Called at the start of the round and after each answer. */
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

/** Whether the pupil has begun this round and not finished it, also before his page was reloaded. */
export const isInMidstOf = (roundId: string): boolean => progressIn(roundId)?.hasLeftRoom === false;

/** The pupil has left the room. If he returns, he continues the round only while the others still calculate. */
export function leaveProgress(): void {
  const progress = read<Progress>(KEY);
  if (progress) write(KEY, { ...progress, hasLeftRoom: true });
}

/** A timed round goes on while a page reloads or a tablet sleeps. Setting the device's clock back gives no extra time. */
function timeLeft({ clock, end }: Progress): number {
  const left = end - Date.now();
  return left < clock ? left : clock;
}

/** Called when the round starts again on a reloaded page. */
export function restoreProgress(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress) return;
  Object.assign(state, progress.game);
  live.sharedRoundRngState = progress.seed;
  if (state.contreMontreFin) state.contreMontreFin = performance.now() + timeLeft(progress);
}

/** Smaller differences come from automatic clock corrections. */
const SLEPT_MS = 3000;

/** Many browsers stop a page's clock while the device sleeps. Called every few seconds. */
export function catchUpWithOthers(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress || !state.contreMontreFin) return;
  const end = performance.now() + timeLeft(progress);
  if (state.contreMontreFin - end > SLEPT_MS) state.contreMontreFin = end;
}

export const forgetProgress = (): void => write(KEY, null);
