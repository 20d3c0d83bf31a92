// What a round that many play at once leaves behind: a score that shall reach the server.
import { live, state } from "../../core/game-state.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import type { Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { afficherResultats } from "../../game/results/ending.ts";
import { accountTokenFor } from "../client/identity.ts";

export interface RoundScore {
  score: number;
  accuracy: number;
}

/** The next game must not draw its numbers from the seed of this one. */
export function closeRound(): RoundScore {
  state.sharedRoundId = null;
  live.sharedRoundRngState = null;
  const { resultats: answers, score } = state;
  const correct = answers.filter((answer) => answer.correct).length;
  return { score, accuracy: answers.length && Math.round((100 * correct) / answers.length) };
}

/** The player as others shall see him, with the credentials that he has now. */
export const introduce = ({ playerId }: Owner) => ({
  playerId,
  accountToken: accountTokenFor(playerId),
  deviceId: ensureDeviceId(),
  playerName: viewData().profile.onlinePseudo || "Joueur",
});

const LAST_LOOK_MS = 4000;

/** Whoever still reads what is said about his last answer would keep the others waiting, and lose his points. */
export function endOnTime(isPlaying: () => boolean): void {
  if (state.style !== "contre_montre") return;
  const left = state.contreMontreFin + LAST_LOOK_MS - performance.now();
  setTimeout(() => isPlaying() && afficherResultats(), left);
}
