// The game of conquering numbers. The token never stands in an address.

import type { ConquestReplies } from "../../rules/replies/conquest-replies.ts";
import type { Player } from "./identity.ts";
import { get, operations, proven, tokenOf } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

interface ConquestPlayer extends Partial<Player> {
  playerName?: string;
}

/** Which moment of which match a command is for. The server refuses one that comes too late. */
export interface ConquestScope extends ConquestPlayer {
  code: string;
  matchId: string;
  round: number;
  calculationVersion: number;
}

const command =
  <Payload extends Partial<Player>>(action: string) =>
  (payload: Payload, options?: RequestOptions) =>
    proven(`/api/conquest/${action}`, payload, options);

export const conquestOperations = operations<ConquestReplies>()({
  createConquest: command<ConquestPlayer & { level: string; mode: string; mascotId: string }>("create"),
  joinConquest: command<ConquestPlayer & { code: string; mascotId: string }>("join"),
  readyConquest: command<ConquestScope & { ready: boolean }>("ready"),
  startConquest: command<ConquestScope>("start"),
  selectConquestCell: command<ConquestScope & { cell: number }>("select"),
  stepConquest: command<ConquestScope & { left: number; right: number; operation: string }>("step"),
  resetConquest: command<ConquestScope>("reset"),
  commitConquest: command<ConquestScope>("commit"),
  leaveConquest: command<ConquestPlayer & { code: string; matchId?: string }>("leave"),
  rematchConquest: command<ConquestScope>("rematch"),
  getConquest: ({ code, playerId, accountToken }: Partial<Player> & { code: string }, options?: RequestOptions) =>
    get("/api/conquest/state", { code, playerId }, tokenOf({ playerId, accountToken }), options),
});
