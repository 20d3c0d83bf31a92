// The credentials of classroom rooms. The host has the key that the server returned when the room was created. A member's
// device creates its own token, which is valid in one room only.
import { isCurrentOwner } from "../../core/record/owner.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { localProfile } from "./identity.ts";
import { requestError, staleAccountError } from "./request-error.ts";
import { ask, sendRequest } from "./room-request.ts";
import { _authHeaders, type Reply } from "./transport.ts";

/** The saved profile, or a copy of it with another room. */
export type RoomProfile = Partial<SavedProfile>;

/** A member's token for one room, stored in the profile as `sharedRoomAccess`. */
interface SharedRoomAccess {
  hostUrl: string;
  roomCode: string;
  playerId: string;
  /** 48 hexadecimal digits. */
  token: string;
}

/** Proves that this device created the room with this code. Stored in the profile as `sharedRoomCreation`. */
export interface SharedRoomCreation {
  hostUrl: string;
  roomCode: string;
  proof: string;
}

export interface RoomCredentials {
  profile: RoomProfile;
  /** Absent for the host. */
  access?: SharedRoomAccess;
  headers: Record<string, string>;
  /** The credentials for the address of a stream, which sends no headers. */
  query: string;
}

const MAX_SESSIONS = 50;
const sharedRoomSessions = new Map<string, SharedRoomAccess>();
/** The keys contain the member's token. */
const sharedRoomJoins = new Map<string, Promise<unknown>>();

const isToken = (token: unknown): boolean => /^[0-9a-f]{48}$/i.test(String(token ?? ""));

const makeToken = (): string =>
  Array.from(crypto.getRandomValues(new Uint8Array(24)), (byte) => byte.toString(16).padStart(2, "0")).join("");

export const buildAdminHeaders = ({ adminKey }: RoomProfile = {}): Record<string, string> =>
  adminKey ? { "X-Room-Admin-Key": String(adminKey) } : {};

/** Whether the profile's admin key belongs to this room. */
export const isRoomHost = (profile: RoomProfile, hostUrl: string, roomCode: string): boolean =>
  profile.isTeacherHost === true &&
  Boolean(profile.adminKey) &&
  profile.roomCode === roomCode &&
  (!profile.hostUrl || normalizeHostUrl(profile.hostUrl) === normalizeHostUrl(hostUrl));

function knownAccess(profile: RoomProfile, hostUrl: string, roomCode: string, session: string) {
  const { playerId = "" } = profile;
  const saved = (localProfile(playerId) ?? profile).sharedRoomAccess ?? profile.sharedRoomAccess;
  const access = saved as Partial<SharedRoomAccess> | undefined;
  const fits = access?.hostUrl === hostUrl && access.roomCode === roomCode && access.playerId === playerId;
  const found = fits ? access : sharedRoomSessions.get(session);
  return isToken(found?.token) ? (found as SharedRoomAccess) : undefined;
}

/** Null when `create` is false and this device has no token for the room yet. */
export function sharedRoomCredentials(
  address: string,
  roomCode: string,
  profile: RoomProfile = localProfile() ?? {},
  create = true,
): RoomCredentials | null {
  const hostUrl = normalizeHostUrl(address);
  if (isRoomHost(profile, hostUrl, roomCode))
    return {
      profile,
      headers: buildAdminHeaders(profile),
      query: `${new URLSearchParams({ adminKey: profile.adminKey! })}`,
    };

  const { playerId, accountToken = "" } = profile;
  // No online account is needed: a pupil whose account was deleted can still join lessons.
  if (!playerId) throw requestError("Profil de salle incomplet");
  const session = JSON.stringify([hostUrl, roomCode, playerId, accountToken]);
  let access = knownAccess(profile, hostUrl, roomCode, session);
  if (!access) {
    if (!create) return null;
    if (!globalThis.crypto?.getRandomValues) throw requestError("Connexion de salle sécurisée indisponible");
    access = { hostUrl, roomCode, playerId, token: makeToken() };
    if (localProfile(playerId)?.accountToken === accountToken)
      persistSharedRoomValue("sharedRoomAccess", access, profile);
  }
  const oldest = sharedRoomSessions.keys().next().value;
  if (!sharedRoomSessions.has(session) && sharedRoomSessions.size >= MAX_SESSIONS && oldest)
    sharedRoomSessions.delete(oldest);
  sharedRoomSessions.set(session, access);
  const { token } = access;
  const query = new URLSearchParams({ playerId, roomAccessToken: token });
  return { profile, access, headers: _authHeaders(token), query: `${query}` };
}

/** Does nothing when the device belongs to another player by now. */
export function persistSharedRoomValue(
  field: "sharedRoomAccess" | "sharedRoomCreation",
  value: SharedRoomAccess | SharedRoomCreation,
  owner: RoomProfile,
): void {
  const data = loadData();
  const { profile } = data;
  if (!isCurrentOwner(owner, data)) throw staleAccountError();
  profile[field] = value;
  if (!saveData(data)) throw requestError("Accès à la salle non enregistré : stockage indisponible");
}

const joinKey = (access: SharedRoomAccess) => JSON.stringify(access);

/** The next request with this token joins the room again. */
export const forgetJoin = ({ access }: RoomCredentials): void => {
  if (access) sharedRoomJoins.delete(joinKey(access));
};

/** Sent once for each token while the page is open. The host does not join. */
export async function joinSharedRoom(
  hostUrl: string,
  roomCode: string,
  profile?: RoomProfile,
): Promise<RoomCredentials> {
  const credentials = sharedRoomCredentials(hostUrl, roomCode, profile)!;
  const { access } = credentials;
  if (!access) return credentials;
  const key = joinKey(access);
  let joined = sharedRoomJoins.get(key);
  if (!joined) {
    joined = join(access);
    sharedRoomJoins.set(key, joined);
    joined.catch(() => sharedRoomJoins.delete(key));
  }
  await joined.catch((error) => {
    // A server without this route accepts the token without joining. If the room no longer exists, the next request reports it.
    if (error.status !== 404) throw error;
  });
  if (!isCurrentOwner(credentials.profile)) throw staleAccountError();
  return credentials;
}

function join({ hostUrl, roomCode: code, playerId, token }: SharedRoomAccess): Promise<Reply> {
  // The online server knows the account, and needs its token to recognise a pupil on a new device. Teachers' computers never
  // get an account token.
  const accountToken = hostUrl === ONLINE_SERVER_URL ? localProfile(playerId)?.accountToken : undefined;
  const body = { playerId, roomAccessToken: token, accountToken };
  return sendRequest(hostUrl, ask("POST /api/rooms/:code/join", { code }, { body }));
}
