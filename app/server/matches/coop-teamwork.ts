// The meter of two players who fight one boss. Right answers fill it. When both players vote for the same action, they get a
// shield or hit the boss.

import type { TeamAction } from "../../rules/replies/live-replies.ts";

const PER_PLAYER = 3;

export interface CoopTeamworkState {
  readonly enabled: boolean;
  /** The number of actions used so far. A vote names the cycle that it belongs to. */
  cycle: number;
  readonly contributions: Map<string, number>;
  readonly votes: Map<string, TeamAction>;
  /** The next wrong answer costs nothing. */
  guard: boolean;
  readonly used: Record<TeamAction, number>;
}

export const createTeamwork = (players: readonly string[], enabled: boolean): CoopTeamworkState => ({
  enabled,
  cycle: 0,
  contributions: new Map(players.map((playerId) => [playerId, 0])),
  votes: new Map(),
  guard: false,
  used: { guard: 0, attack: 0 },
});

export function teamworkSnapshot({ enabled, cycle, contributions, votes, guard, used }: CoopTeamworkState) {
  let charge = 0;
  for (const share of contributions.values()) charge += share;
  return {
    schema: 1,
    enabled,
    cycle,
    guard,
    perPlayer: PER_PLAYER,
    contributions: Object.fromEntries(contributions),
    votes: Object.fromEntries(votes),
    used: { ...used },
    charge,
    target: PER_PLAYER * contributions.size,
  };
}

export function addContribution({ enabled, contributions }: CoopTeamworkState, playerId: string): void {
  const share = contributions.get(playerId);
  if (enabled && share !== undefined) contributions.set(playerId, Math.min(PER_PLAYER, share + 1));
}

/** Uses up the shield. Returns whether there was one. */
export function spendGuard(state: CoopTeamworkState): boolean {
  const isProtected = state.enabled && state.guard;
  if (isProtected) state.guard = false;
  return isProtected;
}

type TeamChoice =
  | { ok: true; activated: TeamAction | null; duplicate?: true }
  | { ok: false; code: "unavailable" | "invalid" | "not_ready" | "guard_active" };

const isAction = (choice: unknown): choice is TeamAction => choice === "guard" || choice === "attack";

export function chooseAction(state: CoopTeamworkState, playerId: string, choice: unknown, cycle: unknown): TeamChoice {
  const { contributions, votes } = state;
  if (!state.enabled || !contributions.has(playerId)) return { ok: false, code: "unavailable" };
  const isCycle = typeof cycle === "number" && Number.isInteger(cycle) && cycle >= 0 && cycle <= state.cycle;
  if (!isAction(choice) || !isCycle) return { ok: false, code: "invalid" };
  // The player repeats a vote whose reply was lost.
  if (cycle < state.cycle) return { ok: true, duplicate: true, activated: null };
  const players = [...contributions.keys()];
  if (players.some((id) => contributions.get(id) !== PER_PLAYER)) return { ok: false, code: "not_ready" };
  if (choice === "guard" && state.guard) return { ok: false, code: "guard_active" };
  votes.set(playerId, choice);
  if (players.some((id) => votes.get(id) !== choice)) return { ok: true, activated: null };
  if (choice === "guard") state.guard = true;
  state.used[choice]++;
  state.cycle++;
  for (const id of players) contributions.set(id, 0);
  votes.clear();
  return { ok: true, activated: choice };
}
