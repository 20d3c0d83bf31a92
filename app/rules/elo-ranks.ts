/** From best to worst; the last rank has no minimum. The colours are the same in every theme, as in duels. */
export const ELO_RANKS = [
  { label: "Légende", min: 1800, icon: "🏆", color: "#ff4500" },
  { label: "Diamant", min: 1500, icon: "💎", color: "#b9f2ff" },
  { label: "Or", min: 1300, icon: "🥇", color: "#ffd700" },
  { label: "Argent", min: 1100, icon: "🥈", color: "#c0c0c0" },
  { label: "Bronze", min: 0, icon: "🥉", color: "#cd7f32" },
] as const;

export type EloRank = (typeof ELO_RANKS)[number];

export const eloRankOf = (elo: number): EloRank => ELO_RANKS.find(({ min }) => elo >= min) ?? ELO_RANKS.at(-1)!;
