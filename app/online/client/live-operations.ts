// Requests of duels, battle royale, permanent rooms and co-operative fights.
import { APP_VERSION } from "../../core/device.ts";
import type { Line } from "../../rules/replies/replies.ts";
import type { ValuesOf } from "../../rules/replies/request-address.ts";
import { localProfile, type Player } from "./identity.ts";
import { ask, operations, proven, send, sendAsPlayer, sendIntroduced, speakerOf } from "./room-request.ts";

/** `keepalive`: the browser sends the request even if the page is being closed. */
const LAST_WORD = { options: { keepalive: true } };
/**
 * Shared by creating and joining a co-operative room, so that both announce the same capability.
 */
const TEAMWORK = { capabilities: { teamwork: 1 } };

/**
 * These six stay outside of the table because entries below wrap them: to add `LAST_WORD`, to fill
 * in a missing player or to adjust the payload.
 */
const abandon = sendAsPlayer("POST /api/rooms/:code/duel-abandon");
const startArena = sendAsPlayer("POST /api/battle-royale/:id/start");
const leaveTeam = send("POST /api/coop/leave", "playerId");
const leaveArena = sendAsPlayer("POST /api/battle-royale/:id/leave");
const leaveLevel = send("POST /api/permanent-rooms/:level/leave", "playerId");
const answer = send("POST /api/coop/submit", "playerId");

/** Sends the player's id in the address and the token in a header. */
const askAsPlayer = <Asked extends Line>(line: Asked, names: ValuesOf<Asked>, player: Player) =>
  ask(line, { ...names, playerId: player.playerId || undefined }, { speaker: speakerOf(player) });

/**
 * The compiler insists on the player's id and `action`. Further fields pass through unchecked.
 */
interface RematchAnswer extends Player {
  action: string;
  [field: string]: unknown;
}

interface TeamChoice extends Player {
  code: string;
  [field: string]: unknown;
}

/**
 * Entries return the description of a request instead of awaiting its answer. That is why the
 * leaving ones can still change the `options` of what a helper has built.
 */
export const liveOperations = operations({
  joinMatchmaking: sendIntroduced("POST /api/matchmaking/join", { capabilities: { friendlyRematch: 1 } }),
  // The speaker is passed as given, without `speakerOf`. `LAST_WORD` lets the cancellation go out
  // even while the page closes.
  cancelMatchmaking: (playerId: string, accountToken?: string) =>
    ask(
      "DELETE /api/matchmaking/cancel/:playerId",
      { playerId },
      { speaker: { playerId, accountToken }, ...LAST_WORD },
    ),
  fetchMatchmakingStatus: (playerId: string, accountToken?: string) =>
    ask("GET /api/matchmaking/status/:playerId", { playerId }, { speaker: speakerOf({ playerId, accountToken }) }),

  sendDuelProgress: sendAsPlayer("POST /api/rooms/:code/duel-progress"),
  sendDuelFinish: sendAsPlayer("POST /api/rooms/:code/duel-finish"),
  // `LAST_WORD` is spread last, so its `options` replace any that `abandon` has set instead of
  // merging with them. Keep this order in the other leaving requests too.
  abandonDuel: (roomCode: string, playerId: string, accountToken?: string, mayReturn?: true) => ({
    ...abandon(roomCode, { playerId, accountToken, mayReturn }),
    ...LAST_WORD,
  }),
  // An empty id is left undefined in the address: with code "AB12" and id "", the names are `{
  // code: "AB12", playerId: undefined }`, while `speakerOf` still receives the empty id.
  fetchDuelStatus: (code: string, playerId: string, accountToken?: string) =>
    askAsPlayer("GET /api/rooms/:code/events/poll", { code }, { playerId, accountToken }),
  fetchDuelRematch: (code: string, playerId: string, accountToken?: string) =>
    askAsPlayer("GET /api/rooms/:code/duel-rematch", { code }, { playerId, accountToken }),
  // The room code goes into the address, and the player's credentials travel with the payload
  // through `proven`, not through `askAsPlayer`.
  requestDuelRematch: (code: string, payload: RematchAnswer) =>
    ask("POST /api/rooms/:code/duel-rematch", { code }, proven(payload)),

  createBattleRoyale: sendIntroduced("POST /api/battle-royale/create", { supportsAuthenticatedStart: true }),
  joinBattleRoyale: sendIntroduced("POST /api/battle-royale/:id/join"),
  // Called with the lobby alone, it acts for the player of this device. If the profile cannot be
  // read either, the id is an empty string. The token is not filled in here.
  startBattleRoyale: (lobbyId: string, { playerId, accountToken }: Partial<Player> = {}) =>
    startArena(lobbyId, { playerId: playerId || localProfile()?.playerId || "", accountToken }),
  leaveBattleRoyale: (lobbyId: string, playerId: string, accountToken?: string) => ({
    ...leaveArena(lobbyId, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  // An omitted id and an empty one both fall back to the player of this device. Without a readable
  // profile, `askAsPlayer` turns the remaining empty string into undefined.
  fetchBattleRoyaleStatus: (id: string, playerId = "", accountToken?: string) =>
    askAsPlayer(
      "GET /api/battle-royale/:id/status",
      { id },
      { playerId: playerId || localProfile()?.playerId || "", accountToken },
    ),
  submitBattleRoyaleScore: sendAsPlayer("POST /api/battle-royale/:id/submit"),
  listBattleRoyaleLobbies: () => ask("GET /api/battle-royale/list", {}),

  /** `playerId`: the player to look for in the rooms. */
  listPermanentRooms: (playerId?: string) => ask("GET /api/permanent-rooms/list", { playerId }),
  joinPermanentRoom: send("POST /api/permanent-rooms/:level/join", "playerId"),
  // A missing token is passed on as an empty string, whereas `leaveBattleRoyale` passes undefined.
  leavePermanentRoom: (level: string, playerId: string, accountToken = "") => ({
    ...leaveLevel(level, { playerId, accountToken }),
    ...LAST_WORD,
  }),
  submitPermanentRoomScore: send("POST /api/permanent-rooms/:level/submit", "playerId"),

  /** Only the bosses that this version of the page supports. */
  fetchCoopBosses: () => ask("GET /api/coop/bosses", { v: APP_VERSION || undefined }),
  createCoopRoom: send("POST /api/coop/create", "playerId", { deviceId: "", clientVersion: APP_VERSION, ...TEAMWORK }),
  joinCoopRoom: send("POST /api/coop/join", "playerId", { deviceId: "", ...TEAMWORK }),
  startCoopRoom: send("POST /api/coop/start", "playerId"),
  /** Answers outside of a fight have no question number. */
  submitCoopAnswer: (given: Parameters<typeof answer>[0]) =>
    answer(given.runId ? given : { ...given, runId: undefined, questionId: undefined }),
  // This route has no placeholder, so the names are empty and `code` is sent as part of the
  // payload.
  chooseCoopTeamwork: (payload: TeamChoice) => ask("POST /api/coop/teamwork", {}, proven(payload)),
  leaveCoopRoom: (payload: Parameters<typeof leaveTeam>[0]) => ({ ...leaveTeam(payload), ...LAST_WORD }),
  // With an omitted or empty id, the room is asked for by its code alone.
  fetchCoopRoom: (code: string, playerId?: string) =>
    ask("GET /api/coop/room/:code", { code, playerId: playerId || undefined }),
});
