// Duels, battle royale, permanent rooms and co-operative fights.
import { APP_VERSION } from "../../core/device.ts";
import type { LiveReplies } from "../../rules/replies/live-replies.ts";
import { localProfile, type Player } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { get, operations, path, post, postAsPlayer, postIntroduced, proven, tokenOf } from "./room-request.ts";

const PLAYER = ["playerId", "accountToken"] as const;
const RESULT = ["playerId", "playerName", "score", "accuracy", "deviceId", "accountToken"] as const;
const ANSWER = ["code", "playerId", "accountToken", "correct", "score", "responseTimeMs"] as const;
/** It arrives even when the page is being closed. */
const LAST_WORD = { options: { keepalive: true } };
const TEAMWORK = { capabilities: { teamwork: 1 } };

const abandon = postAsPlayer("/api/rooms/:code/duel-abandon", [...PLAYER, "mayReturn"]);
const startArena = postAsPlayer("/api/battle-royale/:lobbyId/start", PLAYER);
const leaveTeam = post("/api/coop/leave", ["code", "playerId", "accountToken"]);
const leaveArena = postAsPlayer("/api/battle-royale/:lobbyId/leave", PLAYER);
const leaveLevel = post("/api/permanent-rooms/:level/leave", PLAYER);
const answer = post("/api/coop/submit", ANSWER);
const answerOfRun = post("/api/coop/submit", [...ANSWER, "runId", "questionId"]);

/** Its token stands in a header, its player in the address. */
const getAsPlayer = (path: string, playerId: string, accountToken?: string) =>
  get(path, { playerId: playerId || undefined }, tokenOf({ playerId, accountToken }));

interface RematchAnswer extends Player {
  action: string;
  [field: string]: unknown;
}

interface TeamChoice extends Player {
  code: string;
  [field: string]: unknown;
}

export const liveOperations = operations<LiveReplies>()({
  joinMatchmaking: postIntroduced(
    "/api/matchmaking/join",
    ["playerId", "playerName", "level", "accountToken", "recoveryCode", "nationality", "deviceId"],
    { capabilities: { friendlyRematch: 1 } },
  ),
  cancelMatchmaking: (playerId: string, accountToken?: string) => ({
    method: "DELETE",
    path: path`/api/matchmaking/cancel/${playerId}`,
    accountToken,
    ...LAST_WORD,
  }),
  fetchMatchmakingStatus: (playerId: string, accountToken?: string) =>
    get(path`/api/matchmaking/status/${playerId}`, {}, tokenOf({ playerId, accountToken })),

  sendDuelProgress: postAsPlayer("/api/rooms/:code/duel-progress", ["playerId", "score", "question", "total"]),
  sendDuelFinish: postAsPlayer("/api/rooms/:code/duel-finish", ["playerId", "deviceId", "score", "accuracy"]),
  abandonDuel: (roomCode: string, playerId: string, accountToken?: string, mayReturn?: true) => ({
    ...abandon(roomCode, { playerId, accountToken, mayReturn }),
    ...LAST_WORD,
  }),
  fetchDuelStatus: (roomCode: string, playerId: string, accountToken?: string) =>
    getAsPlayer(path`/api/rooms/${roomCode}/events/poll`, playerId, accountToken),
  fetchDuelRematch: (roomCode: string, playerId: string, accountToken?: string) =>
    getAsPlayer(path`/api/rooms/${roomCode}/duel-rematch`, playerId, accountToken),
  requestDuelRematch: (roomCode: string, payload: RematchAnswer) =>
    proven(path`/api/rooms/${roomCode}/duel-rematch`, payload),

  createBattleRoyale: postIntroduced(
    "/api/battle-royale/create",
    ["playerId", "playerName", "level", "operation", "visibility", "deviceId", "accountToken"],
    { supportsAuthenticatedStart: true },
  ),
  joinBattleRoyale: postIntroduced("/api/battle-royale/:lobbyId/join", [
    "playerId",
    "playerName",
    "deviceId",
    "accountToken",
  ]),
  startBattleRoyale: (lobbyId: string, { playerId, accountToken }: Partial<Player> = {}) =>
    startArena(lobbyId, { playerId: playerId || localProfile()?.playerId || "", accountToken }),
  leaveBattleRoyale: (lobbyId: string, playerId: string, accountToken?: string) => ({
    ...leaveArena(lobbyId, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  fetchBattleRoyaleStatus: (lobbyId: string, playerId?: string, accountToken?: string) =>
    getAsPlayer(path`/api/battle-royale/${lobbyId}/status`, playerId || localProfile()?.playerId || "", accountToken),
  submitBattleRoyaleScore: postAsPlayer("/api/battle-royale/:lobbyId/submit", RESULT),
  listBattleRoyaleLobbies: () => get("/api/battle-royale/list"),

  listPermanentRooms: () => get("/api/permanent-rooms/list"),
  joinPermanentRoom: post("/api/permanent-rooms/:level/join", ["playerId", "playerName", "deviceId", "accountToken"]),
  leavePermanentRoom: (level: string, playerId: string, accountToken = "") => ({
    ...leaveLevel(level, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  submitPermanentRoomScore: post("/api/permanent-rooms/:level/submit", RESULT),

  /** Only those that this version of the page can fight. */
  fetchCoopBosses: () => get("/api/coop/bosses", { v: APP_VERSION || undefined }),
  createCoopRoom: post(
    "/api/coop/create",
    ["playerId", "accountToken", "playerName", "niveau", "operation", "bossId", "deviceId"],
    { deviceId: "", clientVersion: APP_VERSION, ...TEAMWORK },
  ),
  joinCoopRoom: post("/api/coop/join", ["code", "playerId", "accountToken", "playerName", "deviceId"], {
    deviceId: "",
    ...TEAMWORK,
  }),
  startCoopRoom: post("/api/coop/start", ["code", "playerId", "accountToken"]),
  submitCoopAnswer: (given: Pick<RequestFields, (typeof ANSWER)[number] | "runId" | "questionId">) =>
    given.runId ? answerOfRun(given) : answer(given),
  chooseCoopTeamwork: (payload: TeamChoice) => proven("/api/coop/teamwork", payload),
  leaveCoopRoom: (payload: Parameters<typeof leaveTeam>[0]) => ({ ...leaveTeam(payload), ...LAST_WORD }),
  fetchCoopRoom: (code: string, playerId?: string) =>
    get(path`/api/coop/room/${code}`, { playerId: playerId || undefined }),
});
