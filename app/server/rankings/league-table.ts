import { removeKeys } from "../state/departures.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface LeagueMember {
  playerId: string;
  playerName: string;
  xp: number;
  lastActiveAt: string;
  /** The experience that the player may still add at once. It grows with time; when absent, it is at its maximum. */
  credit?: number;
}

export interface League {
  id: string;
  tier: string;
  category: string;
  weekKey: string;
  players: Map<string, LeagueMember>;
}

type StoredLeague = Omit<League, "players"> & { players?: LeagueMember[] };

export const leagueData = section("leagueData", () => ({
  weekKey: "",
  leagues: createStoredTable<League, StoredLeague>({
    forget: ({ players }, departure) => removeKeys(players, departure),
    keyOf: ({ id }) => id,
    write: (league) => ({ ...league, players: [...league.players.values()] }),
    read: ({ id, tier, category, weekKey, players = [] }) => ({
      id,
      tier,
      category,
      weekKey,
      players: new Map(players.map((player) => [player.playerId, player])),
    }),
  }),
}));
