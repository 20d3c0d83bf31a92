export const ELO_K = 32;

export const ELO_DEFAULT = 1000;

export const ELO_RANKS = [
  { label: "Légende", min: 1800, icon: "🏆", color: "#ff4500" },
  { label: "Diamant", min: 1500, icon: "💎", color: "#b9f2ff" },
  { label: "Or", min: 1300, icon: "🥇", color: "#ffd700" },
  { label: "Argent", min: 1100, icon: "🥈", color: "#c0c0c0" },
  { label: "Bronze", min: 0, icon: "🥉", color: "#cd7f32" },
] as const;

/** `result`: 1 for a win, 0.5 for a draw, 0 for a loss. */
export function computeEloChange(playerElo: number, opponentElo: number, result: number): number {
  const expected = 1 / (1 + 10 ** ((opponentElo - playerElo) / 400));
  return Math.round(ELO_K * (result - expected));
}

export function getEloRank(elo: number) {
  const { min, label, icon, color } = ELO_RANKS.find((rank) => elo >= rank.min) ?? ELO_RANKS.at(-1)!;
  return { min, label, icon, color, elo };
}
