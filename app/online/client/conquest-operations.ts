// Requests of the conquest game. The account token is never part of an address.

import type { Line } from "../../rules/replies/replies.ts";
import type { ValuesOf } from "../../rules/replies/request-address.ts";
import type { Player } from "./identity.ts";
import { ask, operations, proven, speakerOf } from "./room-request.ts";
import type { RequestOptions } from "./transport.ts";

/**
 * All fields are optional here, so a payload type must itself add what its command cannot do
 * without, such as `code` for joining.
 */
interface ConquestPlayer extends Partial<Player> {
  playerName?: string;
}

/** The match and round that a command belongs to. The server refuses a command for an earlier one. */
export interface ConquestScope extends ConquestPlayer {
  code: string;
  matchId: string;
  round: number;
  /**
   * The view of the room shows a number of the same name under `me`.
   */
  calculationVersion: number;
}

/**
 * The first, empty call exists for the types: TypeScript cannot infer one type argument while
 * another is written out, so `Payload` is given there and `Asked` is inferred from the line. The
 * request gets no address values, and the cast hides this from the compiler. A line with a part
 * such as `:id` therefore must not be built with this helper.
 */
const command =
  <Payload extends Partial<Player>>() =>
  <Asked extends Line>(line: Asked) =>
  (payload: Payload, options?: RequestOptions) =>
    ask(line, {} as ValuesOf<Asked>, { ...proven(payload), options });

export const conquestOperations = operations({
  createConquest: command<ConquestPlayer & { level: string; mode: string; mascotId: string }>()(
    "POST /api/conquest/create",
  ),
  joinConquest: command<ConquestPlayer & { code: string; mascotId: string }>()("POST /api/conquest/join"),
  readyConquest: command<ConquestScope & { ready: boolean }>()("POST /api/conquest/ready"),
  startConquest: command<ConquestScope>()("POST /api/conquest/start"),
  selectConquestCell: command<ConquestScope & { cell: number }>()("POST /api/conquest/select"),
  stepConquest: command<ConquestScope & { left: number; right: number; operation: string }>()(
    "POST /api/conquest/step",
  ),
  resetConquest: command<ConquestScope>()("POST /api/conquest/reset"),
  commitConquest: command<ConquestScope>()("POST /api/conquest/commit"),
  leaveConquest: command<ConquestPlayer & { code: string; matchId?: string }>()("POST /api/conquest/leave"),
  rematchConquest: command<ConquestScope>()("POST /api/conquest/rematch"),
  // The only request here that reads, so it is written out: `code` and `playerId` are address
  // values, while the token is passed only within `speaker`.
  getConquest: ({ code, playerId, accountToken }: Partial<Player> & { code: string }, options?: RequestOptions) =>
    ask("GET /api/conquest/state", { code, playerId }, { speaker: speakerOf({ playerId, accountToken }), options }),
});
