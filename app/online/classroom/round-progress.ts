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
  /** Another child may go on with the same tablet. Older versions did not look. */
  name?: string;
  roundId: string;
  seed: number | null;
  clock: number;
  game: Partial<GameState>;
  hasLeftRoom: boolean;
}

/** Call it as the round begins, and once a question is answered. */
export function keepProgress(): void {
  write(KEY, {
    playerId: loadData().profile.playerId,
    name: lessonName(),
    roundId: state.sharedRoundId,
    seed: live.sharedRoundRngState,
    clock: state.contreMontreFin - performance.now(),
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

/** Into the round that is about to start anew. */
export function restoreProgress(): void {
  const progress = progressIn(state.sharedRoundId);
  if (!progress) return;
  Object.assign(state, progress.game);
  live.sharedRoundRngState = progress.seed;
  if (state.contreMontreFin) state.contreMontreFin = performance.now() + progress.clock;
}

export const forgetProgress = (): void => write(KEY, null);
