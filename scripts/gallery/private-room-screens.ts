// Three friends in a private salon, as seen by its host and by a guest.
import { loadData } from "../../app/core/record/storage.ts";
import { saveProfile, saveSettings } from "../../app/core/record/writers.ts";
import { RoomClient } from "../../app/online/client/room-client.ts";
import { enterPrivateRoom } from "../../app/online/private-rooms/private-room.ts";
import { menuSalleLibreEnLigne } from "../../app/online/private-rooms/private-room-menu.ts";
import type { RoomView } from "../../app/rules/replies/room-replies.ts";
import { classOf } from "./classroom-screens.ts";
import type { Owner } from "./owner.ts";

const CODE = "B7NQ42FX";

/**
 * Puts the device online, opens the screen and goes offline again afterwards. The device's player
 * gets the name "Nina7", which `salon` uses for the same player in the room.
 */
const online = (open: () => unknown) => async () => {
  saveSettings({ offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ onlinePseudo: "Nina7" });
  await open();
  // Gives the screen a moment to handle pending replies while the device still counts as online.
  await new Promise((resolve) => setTimeout(resolve, 50));
  // The next screen may belong to another player.
  saveSettings({ offlineMode: true });
};

interface Salon {
  /**
   * Decides the point of view: with a key this player is the host, with an empty one a guest.
   */
  adminKey?: string;
  friends?: number;
  finished?: number;
  /**
   * Marks the first person in the presence list as having left.
   */
  hostIsGone?: boolean;
}

const salon = ({ adminKey = "", friends = 2, finished = 0, hostIsGone }: Salon) =>
  online(() => {
    const room: RoomView = classOf(friends, finished);
    const { playerId = "" } = loadData().profile;
    // The last player is taken out and put back with this device's id and name, so that the screen
    // can recognise its own player. With no friends, `last` is undefined and the ranking stays
    // empty.
    const [last] = room.leaderboard.players.splice(-1);
    if (last) room.leaderboard.players.push({ ...last, playerId, studentName: "Nina7" });
    const [host] = room.presence;
    // An empty presence list has no host, so nothing is changed then.
    if (host && hostIsGone) host.status = "left";
    Object.assign(room, { roomName: "Club & Co", teacherName: adminKey ? "Nina7" : "Léa" });
    // Presence updates are answered with this same room, so a later update leaves the screen
    // unchanged. The replacement must be there before the room is entered.
    Object.assign(RoomClient, { sendRoomPresence: async () => room });
    enterPrivateRoom(CODE, adminKey, room);
  });

export const privateRoomScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "private-salon-menu": ["week", online(() => menuSalleLibreEnLigne())],
  "private-salon-empty": ["week", salon({ adminKey: "key", friends: 0 })],
  "private-salon-host": ["week", salon({ adminKey: "key", finished: 2 })],
  "private-salon-guest": ["week", salon({})],
  "private-salon-left": ["week", salon({ finished: 2, hostIsGone: true })],
};
