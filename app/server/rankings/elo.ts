import { eloRankOf } from "../../rules/elo-ranks.ts";

const ELO_K = 32;
export const ELO_DEFAULT = 1000;

/** `result` is 1 for a win, 0.5 for a draw and 0 for a loss. */
export function computeEloChange(playerElo: number, opponentElo: number, result: number): number {
  const expected = 1 / (1 + 10 ** ((opponentElo - playerElo) / 400));
  return Math.round(ELO_K * (result - expected));
}

export function getEloRank(elo: number) {
  const { min, label, icon, color } = eloRankOf(elo);
  return { min, label, icon, color, elo };
}
