// The requests of a classroom room's host and members. The player's account token is never sent to a teacher's computer.
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import type { Line, Replies } from "../../rules/replies/replies.ts";
import { addressOf, type ValuesOf } from "../../rules/replies/request-address.ts";
import type { HostedRoom, RoomView } from "../../rules/replies/room-replies.ts";
import { createEventSource, type RoomEventStream } from "./event-source.ts";
import { localProfile } from "./identity.ts";
import { type RoomRequestError, requestError } from "./request-error.ts";
import {
  buildAdminHeaders,
  forgetJoin,
  isRoomHost,
  joinSharedRoom,
  persistSharedRoomValue,
  type RoomCredentials,
  type RoomProfile,
  type SharedRoomCreation,
  sharedRoomCredentials,
} from "./room-access.ts";
import { ask, sendRequest } from "./room-request.ts";
import { _beaconPost, type Reply } from "./transport.ts";

const MAX_WRONG_ANSWERS = 50;

export interface HostedRoomRequest {
  teacherName?: string;
  roomName?: string;
  className?: string;
  teacherChallenge?: object;
  teams?: readonly string[];
  session?: object;
  /** To open a room with the same code again. */
  roomCode?: string;
  roomCodeProof?: string;
}

const post = <Asked extends Line>(
  hostUrl: string,
  line: Asked,
  values: ValuesOf<Asked>,
  headers: Record<string, string>,
  body: object,
) => sendRequest(hostUrl, ask(line, values, { body, options: { headers } }));

export async function createHostedRoom(localUrl: string, payload: HostedRoomRequest): Promise<HostedRoom> {
  const owner = localProfile();
  const hostUrl = normalizeHostUrl(localUrl);
  const known = owner?.sharedRoomCreation as SharedRoomCreation | undefined;
  const isSame = known?.hostUrl === hostUrl && known.roomCode === payload.roomCode;
  const roomCodeProof = payload.roomCodeProof || (isSame ? known.proof : undefined);
  // The server limits a known account by itself, so that other senders at the same address cannot block the teacher.
  const teacher = hostUrl === ONLINE_SERVER_URL && { playerId: owner?.playerId, accountToken: owner?.accountToken };
  const room = await post(localUrl, "POST /api/rooms/create", {}, {}, { ...payload, roomCodeProof, ...teacher });
  const { roomCode, roomCodeProof: proof } = room;
  if (owner && proof) persistSharedRoomValue("sharedRoomCreation", { hostUrl, roomCode, proof }, owner);
  return room;
}

/** Joining again helps when the room was created again, or when the server answers this address's join requests only. */
const mustEnterAgain = ({ access }: RoomCredentials, { status = 0 }: RoomRequestError): boolean =>
  access !== undefined && [403, 429].includes(status);

export async function fetchSharedLeaderboard(
  hostUrl: string,
  roomCode: string,
  profile?: RoomProfile,
): Promise<RoomView> {
  const read = ({ headers, access }: RoomCredentials) => {
    const values = { code: roomCode, playerId: access?.playerId };
    return sendRequest(hostUrl, ask("GET /api/rooms/:code/leaderboard", values, { options: { headers } }));
  };
  const credentials = await joinSharedRoom(hostUrl, roomCode, profile);
  try {
    return await read(credentials);
  } catch (error) {
    if (!mustEnterAgain(credentials, error as RoomRequestError)) throw error;
    forgetJoin(credentials);
    return read(await joinSharedRoom(hostUrl, roomCode, profile));
  }
}

// Requests of the host

const command =
  <Asked extends `POST /api/rooms/:code/${string}` & Line, Given extends unknown[]>(
    line: Asked,
    bodyOf: (...given: Given) => object,
  ) =>
  async (profile: RoomProfile, ...given: Given) => {
    const { hostUrl, roomCode: code } = profile;
    if (!hostUrl || !code) throw requestError("Salle incomplète");
    return post(hostUrl, line, { code } as ValuesOf<Asked>, buildAdminHeaders(profile), bodyOf(...given));
  };

export const updateSharedTeacherChallenge = command("POST /api/rooms/:code/challenge", (teacherChallenge: object) => ({
  teacherChallenge,
}));
export const resetSharedRoom = command("POST /api/rooms/:code/reset", () => ({}));
/** Ends the lesson. Pupils who come later are told that it is over. */
export const endSharedLesson = command("POST /api/rooms/:code/end", () => ({}));
/** Sends a copy of the lesson into a room that was created again. */
export const restoreSharedRoom = command("POST /api/rooms/:code/restore", (room: object) => ({ room }));
export const updateSharedSession = command("POST /api/rooms/:code/session", (session: object) => ({ session }));
export const updateSharedTeams = command("POST /api/rooms/:code/teams", (teams: readonly string[]) => ({ teams }));
export const updateSharedRound = command(
  "POST /api/rooms/:code/round",
  (action: "start" | "finish" | "clear", round: object | null = null) => ({ action, round }),
);

export async function exportSharedRoomData(profile: RoomProfile): Promise<Replies["GET /api/rooms/:code/export"]> {
  const { hostUrl, roomCode: code } = profile;
  if (!hostUrl || !code) throw requestError("Salle incomplète");
  const options = { headers: buildAdminHeaders(profile) };
  return sendRequest(hostUrl, ask("GET /api/rooms/:code/export", { code }, { options }));
}

// Requests of every member

const presenceOf = ({ profile, access }: RoomCredentials, status: string, extra: object) => ({
  playerId: profile.playerId,
  roomAccessToken: access?.token,
  studentName: profile.studentName || "Élève",
  // Empty when the pupil has chosen none: the server then assigns one.
  teamName: profile.teamName,
  roomName: profile.roomName || "Salle A",
  isTeacher: Boolean(profile.isTeacherHost),
  status,
  ...extra,
});

/** Null when the request failed. If the membership was lost, the next request joins again. */
const report = (
  { hostUrl = "", roomCode = "" }: RoomProfile,
  action: "presence" | "submit",
  credentials: RoomCredentials,
  body: object,
): Promise<RoomView | null> =>
  post(hostUrl, `POST /api/rooms/:code/${action}`, { code: roomCode }, credentials.headers, body).catch((error) => {
    if (mustEnterAgain(credentials, error)) forgetJoin(credentials);
    return null;
  });

/** Null when there is no room, or when the request failed. */
export async function sendRoomPresence(
  profile: RoomProfile,
  status = "connected",
  extra: object = {},
): Promise<RoomView | null> {
  const { roomCode, hostUrl, playerId } = profile;
  if (!roomCode || !hostUrl || !playerId) return null;
  const credentials = await joinSharedRoom(hostUrl, roomCode, profile);
  return report(profile, "presence", credentials, presenceOf(credentials, status, extra));
}

/** For a page that is being closed. False when nothing was sent. */
export function sendRoomPresenceBeacon(profile: RoomProfile, status = "left", extra: object = {}): boolean {
  const { roomCode, hostUrl, playerId } = profile;
  if (!roomCode || !hostUrl || !playerId) return false;
  const url = addressOf(hostUrl, "POST /api/rooms/:code/presence", { code: roomCode });
  const credentials = sharedRoomCredentials(hostUrl, roomCode, profile, false);
  if (!credentials) return false;
  // A beacon carries no headers. The key of the player's own room must not be sent to another server.
  const adminKey = isRoomHost(profile, hostUrl, roomCode) ? profile.adminKey : "";
  const presence = presenceOf(credentials, status, extra);
  return _beaconPost(url, { adminKey, ...presence });
}

interface GivenAnswer {
  correct: boolean;
  question?: unknown;
  reponseCorrecte?: unknown;
  reponseJoueur?: unknown;
}

/** Null when there is no room, or when the room refused the score. */
export async function submitSharedScore(
  profile: RoomProfile,
  partie: Partial<GameRecord>,
  state: { resultats?: readonly object[]; sharedRoundId?: string | null },
): Promise<RoomView | null> {
  const { roomCode, hostUrl } = profile;
  if (!roomCode || !hostUrl) return null;
  const credentials = await joinSharedRoom(hostUrl, roomCode, profile);
  const name = (field: "studentName" | "teamName" | "roomName", usual: string) =>
    partie[field] || profile[field] || usual;
  const wrong = ((state.resultats ?? []) as readonly GivenAnswer[]).filter(({ correct }) => correct === false);
  const text = (value: unknown) => String(value ?? "");
  const result = {
    playerId: profile.playerId,
    roomAccessToken: credentials.access?.token,
    studentName: name("studentName", "Élève"),
    teamName: name("teamName", "Équipe 1"),
    roomName: name("roomName", "Salle A"),
    score: partie.score || 0,
    accuracy: partie.total ? Math.round((100 * (partie.correctes ?? 0)) / partie.total) : 0,
    level: partie.niveau || "",
    sharedRoundId: partie["sharedRoundId"] || state.sharedRoundId || "",
    wrongAnswers: wrong.slice(0, MAX_WRONG_ANSWERS).map(({ question, reponseCorrecte, reponseJoueur }) => ({
      question: text(question),
      expected: text(reponseCorrecte),
      given: text(reponseJoueur),
    })),
  };
  return report(profile, "submit", credentials, result);
}

export async function leaveRoom(
  serverUrl: string,
  roomCode: string,
  playerId: string,
  accountToken?: string,
): Promise<Reply & Replies["POST /api/rooms/:code/leave"]> {
  const local: RoomProfile = localProfile(playerId) ?? {};
  const profile = { ...local, playerId, accountToken: accountToken || local.accountToken };
  const credentials = sharedRoomCredentials(serverUrl, roomCode, profile, false);
  if (!credentials) throw requestError("Accès à la salle indisponible");
  forgetJoin(credentials);
  const body = { playerId, roomAccessToken: credentials.access?.token };
  return post(serverUrl, "POST /api/rooms/:code/leave", { code: roomCode }, credentials.headers, body);
}

/** "" when this device has never been in the room. */
export function sharedRoomEventsUrl(profile: RoomProfile): string {
  const { hostUrl = "", roomCode = "" } = profile;
  const credentials = sharedRoomCredentials(hostUrl, roomCode, profile, false);
  if (!credentials) return "";
  return `${addressOf(hostUrl, "GET /api/rooms/:code/events", { code: roomCode })}?${credentials.query}`;
}

export function connectSharedRoomEvents(profile: RoomProfile): RoomEventStream {
  const url = sharedRoomEventsUrl(profile);
  if (!url) throw requestError("Accès à la salle indisponible");
  return createEventSource(url);
}
