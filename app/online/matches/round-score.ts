// The end of a round that several players play at once: its score, and who sends it.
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

/** Also clears the seed, so that the next game does not use it. */
export function closeRound(): RoundScore {
  state.sharedRoundId = null;
  live.sharedRoundRngState = null;
  const { resultats: answers, score } = state;
  const correct = answers.filter((answer) => answer.correct).length;
  return { score, accuracy: answers.length && Math.round((100 * correct) / answers.length) };
}

/** The player's public name and current account token for a request. */
export const introduce = ({ playerId }: Owner) => ({
  playerId,
  accountToken: accountTokenFor(playerId),
  deviceId: ensureDeviceId(),
  playerName: viewData().profile.onlinePseudo || "Joueur",
});

const LAST_LOOK_MS = 4000;

/**
 * Ends the round for a player who is still reading the feedback on the last answer: the others would wait, and the score would
 * come too late.
 */
export function endOnTime(isPlaying: () => boolean): void {
  if (state.style !== "contre_montre") return;
  const left = state.contreMontreFin + LAST_LOOK_MS - performance.now();
  setTimeout(() => isPlaying() && afficherResultats(), left);
}
