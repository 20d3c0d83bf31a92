// Duels, battle royale, permanent rooms and co-operative fights.
import { APP_VERSION } from "../../core/device.ts";
import type { Line } from "../../rules/replies/replies.ts";
import type { ValuesOf } from "../../rules/replies/request-address.ts";
import { localProfile, type Player } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { ask, operations, proven, send, sendAsPlayer, sendIntroduced, speakerOf } from "./room-request.ts";

const RESULT = ["playerName", "score", "accuracy", "deviceId"] as const;
const ANSWER = ["code", "correct", "score", "responseTimeMs"] as const;
/** It arrives even when the page is being closed. */
const LAST_WORD = { options: { keepalive: true } };
const TEAMWORK = { capabilities: { teamwork: 1 } };

const abandon = sendAsPlayer("POST /api/rooms/:code/duel-abandon", ["mayReturn"]);
const startArena = sendAsPlayer("POST /api/battle-royale/:id/start", []);
const leaveTeam = send("POST /api/coop/leave", "playerId", ["code"]);
const leaveArena = sendAsPlayer("POST /api/battle-royale/:id/leave", []);
const leaveLevel = send("POST /api/permanent-rooms/:level/leave", "playerId", []);
const answer = send("POST /api/coop/submit", "playerId", ANSWER);
const answerOfRun = send("POST /api/coop/submit", "playerId", [...ANSWER, "runId", "questionId"]);

/** He stands in the address, his token in a header. */
const askAsPlayer = <Asked extends Line>(line: Asked, names: ValuesOf<Asked>, player: Player) =>
  ask(line, { ...names, playerId: player.playerId || undefined }, { speaker: speakerOf(player) });

interface RematchAnswer extends Player {
  action: string;
  [field: string]: unknown;
}

interface TeamChoice extends Player {
  code: string;
  [field: string]: unknown;
}

export const liveOperations = operations({
  joinMatchmaking: sendIntroduced(
    "POST /api/matchmaking/join",
    ["playerName", "level", "recoveryCode", "nationality", "deviceId"],
    { capabilities: { friendlyRematch: 1 } },
  ),
  cancelMatchmaking: (playerId: string, accountToken?: string) =>
    ask(
      "DELETE /api/matchmaking/cancel/:playerId",
      { playerId },
      { speaker: { playerId, accountToken }, ...LAST_WORD },
    ),
  fetchMatchmakingStatus: (playerId: string, accountToken?: string) =>
    ask("GET /api/matchmaking/status/:playerId", { playerId }, { speaker: speakerOf({ playerId, accountToken }) }),

  sendDuelProgress: sendAsPlayer("POST /api/rooms/:code/duel-progress", ["score", "question", "total"]),
  sendDuelFinish: sendAsPlayer("POST /api/rooms/:code/duel-finish", ["deviceId", "score", "accuracy"]),
  abandonDuel: (roomCode: string, playerId: string, accountToken?: string, mayReturn?: true) => ({
    ...abandon(roomCode, { playerId, accountToken, mayReturn }),
    ...LAST_WORD,
  }),
  fetchDuelStatus: (code: string, playerId: string, accountToken?: string) =>
    askAsPlayer("GET /api/rooms/:code/events/poll", { code }, { playerId, accountToken }),
  fetchDuelRematch: (code: string, playerId: string, accountToken?: string) =>
    askAsPlayer("GET /api/rooms/:code/duel-rematch", { code }, { playerId, accountToken }),
  requestDuelRematch: (code: string, payload: RematchAnswer) =>
    ask("POST /api/rooms/:code/duel-rematch", { code }, proven(payload)),

  createBattleRoyale: sendIntroduced(
    "POST /api/battle-royale/create",
    ["playerName", "level", "operation", "visibility", "deviceId"],
    { supportsAuthenticatedStart: true },
  ),
  joinBattleRoyale: sendIntroduced("POST /api/battle-royale/:id/join", ["playerName", "deviceId"]),
  startBattleRoyale: (lobbyId: string, { playerId, accountToken }: Partial<Player> = {}) =>
    startArena(lobbyId, { playerId: playerId || localProfile()?.playerId || "", accountToken }),
  leaveBattleRoyale: (lobbyId: string, playerId: string, accountToken?: string) => ({
    ...leaveArena(lobbyId, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  fetchBattleRoyaleStatus: (id: string, playerId = "", accountToken?: string) =>
    askAsPlayer(
      "GET /api/battle-royale/:id/status",
      { id },
      { playerId: playerId || localProfile()?.playerId || "", accountToken },
    ),
  submitBattleRoyaleScore: sendAsPlayer("POST /api/battle-royale/:id/submit", RESULT),
  listBattleRoyaleLobbies: () => ask("GET /api/battle-royale/list", {}),

  /** `playerId`: who looks for himself in them. */
  listPermanentRooms: (playerId?: string) => ask("GET /api/permanent-rooms/list", { playerId }),
  joinPermanentRoom: send("POST /api/permanent-rooms/:level/join", "playerId", ["playerName", "deviceId"], {
    capabilities: { namesReader: 1 },
  }),
  leavePermanentRoom: (level: string, playerId: string, accountToken = "") => ({
    ...leaveLevel(level, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  submitPermanentRoomScore: send("POST /api/permanent-rooms/:level/submit", "playerId", RESULT),

  /** Only those that this version of the page can fight. */
  fetchCoopBosses: () => ask("GET /api/coop/bosses", { v: APP_VERSION || undefined }),
  createCoopRoom: send(
    "POST /api/coop/create",
    "playerId",
    ["playerName", "niveau", "operation", "bossId", "deviceId"],
    { deviceId: "", clientVersion: APP_VERSION, ...TEAMWORK },
  ),
  joinCoopRoom: send("POST /api/coop/join", "playerId", ["code", "playerName", "deviceId"], {
    deviceId: "",
    ...TEAMWORK,
  }),
  startCoopRoom: send("POST /api/coop/start", "playerId", ["code"]),
  submitCoopAnswer: (given: Pick<RequestFields, (typeof ANSWER)[number] | keyof Player | "runId" | "questionId">) =>
    given.runId ? answerOfRun(given) : answer(given),
  chooseCoopTeamwork: (payload: TeamChoice) => ask("POST /api/coop/teamwork", {}, proven(payload)),
  leaveCoopRoom: (payload: Parameters<typeof leaveTeam>[0]) => ({ ...leaveTeam(payload), ...LAST_WORD }),
  fetchCoopRoom: (code: string, playerId?: string) =>
    ask("GET /api/coop/room/:code", { code, playerId: playerId || undefined }),
});
