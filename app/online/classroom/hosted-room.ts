// The teacher's own room. It is on this computer, else on the server that the page was loaded from, else on the maker's server.

import { APP_ROOM_SERVER_STATUS, IS_MOBILE_APP, LOCAL_ROOM_SERVER_URL, PAGE_SERVER_URL } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { staleAccountError } from "../client/request-error.ts";
import { isRoomHost } from "../client/room-access.ts";
import { RoomClient } from "../client/room-client.ts";
import { keepLesson, knownLesson, restoreLesson } from "./lesson-memory.ts";
import { watchSleep } from "./long-absence.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { getTeacherDisplayName } from "./room-view.ts";

/**
 * The server for a new room. The stored address may belong to a colleague's room, or to an earlier lesson on the online server.
 */
export const addressForNewRoom = (): string =>
  PAGE_SERVER_URL ||
  (IS_MOBILE_APP || APP_ROOM_SERVER_STATUS === "unavailable" ? ONLINE_SERVER_URL : LOCAL_ROOM_SERVER_URL);

/**
 * The profile with a room that answers its host. A room that the server has lost is created again, with the same code when
 * this device can prove that it created the first one, so that pupils need no new code.
 */
export async function ensureTeacherHostedRoom(profile = loadData().profile): Promise<SavedProfile> {
  if (!profile.isTeacherHost) return profile;
  const hostUrl = normalizeHostUrl(getRoomApiProfile(profile).hostUrl);
  const { playerId, roomCode } = profile;
  const save = (fields: Partial<SavedProfile>): SavedProfile => {
    if (loadData().profile.playerId !== playerId) throw staleAccountError();
    const saved = saveProfile({ ...fields, hostUrl, isTeacherHost: true });
    rememberRoom({ roomCode: saved.roomCode, hostUrl, adminKey: saved.adminKey ?? "" });
    return saved;
  };

  if (roomCode && isRoomHost({ ...profile, hostUrl }, hostUrl, roomCode)) {
    const room = await RoomClient.fetchSharedLeaderboard(hostUrl, roomCode, { ...profile, hostUrl }).catch(() => null);
    if (room) return save({});
  }
  const { teacherChallenge } = profile;
  const lost = roomCode ? knownLesson(roomCode) : undefined;
  const room = await RoomClient.createHostedRoom(hostUrl, {
    ...(roomCode && { roomCode }),
    teacherName: getTeacherDisplayName(profile),
    roomName: profile.roomName,
    className: profile.className,
    teacherChallenge,
    // One team: the whole class plays together until the teacher sets up others.
    teams: [profile.className || runtimeUi("Classe entière")],
    session: { title: lost?.session?.title || teacherChallenge?.title || runtimeUi("Séance de calcul") },
  });
  const saved = save({
    roomCode: room.roomCode,
    adminKey: room.adminKey,
    teacherChallenge: { ...teacherChallenge, ...room.teacherChallenge },
  });
  if (lost && room.roomCode === roomCode)
    await restoreLesson(saved, lost).catch((error) => console.warn("[classroom] lesson:", error));
  return saved;
}

/**
 * Another window of this browser clears the room from the profile when it starts, and the host's flag when the teacher plays for
 * herself there.
 */
function keepHostedRoom(): void {
  const { roomCode, isTeacherHost } = loadData().profile;
  const room = knownRoom();
  if (!room?.adminKey || room.salon || (roomCode && roomCode !== room.roomCode)) return;
  const { hostUrl, adminKey } = room;
  if (!roomCode || !isTeacherHost) saveProfile({ roomCode: room.roomCode, hostUrl, adminKey, isTeacherHost: true });
}

/** Reports the host's presence and returns the room. Rejects when no server answers. */
export async function readHostedRoom(): Promise<RoomView> {
  const hear = (profile: SavedProfile) => RoomClient.sendRoomPresence(getRoomApiProfile(profile), "host");
  keepHostedRoom();
  const { profile } = loadData();
  // The lesson was ended in another window. Only the teacher opens a new room.
  if (!profile.roomCode) throw new Error("Salle incomplète");
  const room = (await hear(profile)) ?? (await hear(await ensureTeacherHostedRoom(profile)));
  if (!room) throw new Error("Serveur de salle indisponible");
  keepLesson(room);
  return room;
}

/** Follows the room while the element is on the page. `show` gets null when no server answers. */
export function followClass(element: Element, show: (room: RoomView | null) => unknown): void {
  const hasSlept = watchSleep();
  void followRoom({
    ask: readHostedRoom,
    hear: show,
    miss: () => show(null),
    isWanted() {
      const hasEnded = !loadData().profile.roomCode && !knownRoom();
      // Ended in another window, or the laptop was closed between two lessons. The home offers what comes next.
      if (element.isConnected && (hasEnded || hasSlept())) menuPrincipal();
      return element.isConnected;
    },
  }).ask();
}
