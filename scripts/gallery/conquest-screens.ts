// All screens of a conquest.
import { building, openConquestHome, roomAt, showRooms } from "../../app/online/conquest/conquest-match.fixture.ts";
import { conquestSelectToken } from "../../app/online/conquest/conquest-moves.ts";
import type { ConquestRoomView } from "../../app/rules/conquest/room-view.ts";
import type { Owner } from "./owner.ts";

/**
 * Four players fill seats 0 to 3. The partner screens below need them, because they mark single
 * seats by number.
 */
const FOUR = ["Nina", "Tom", "Max la Flèche", "Eve"];
/**
 * `part ?? {}` makes sure that `roomAt` gets an object even when no part is given. The players are
 * left out here, so they stay whatever the fixture chooses.
 */
const playing = (round: number, part?: Partial<ConquestRoomView>) =>
  roomAt({ status: "playing", round, part: part ?? {} });
/**
 * Blue has committed while red is still open. "conquest-waiting" uses the mirrored state, in which
 * red has committed and blue has not.
 */
const OTHER_DONE = { teams: { red: { committed: false }, blue: { committed: true } } };

export const conquestScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "conquest-home": ["week", openConquestHome],
  "conquest-lobby": ["week", () => showRooms(roomAt({ status: "lobby", players: ["Nina"] }))],
  "conquest-lobby-teams": ["week", () => showRooms(roomAt({ status: "lobby", players: FOUR }))],
  "conquest-first": ["week", () => showRooms(playing(1))],
  "conquest-choose": ["week", () => showRooms(playing(4))],
  "conquest-build": [
    "week",
    async () => {
      // The result is awaited because the tokens are selected in the session that `showRooms`
      // delivers.
      const session = await showRooms(building(playing(3, OTHER_DONE), 7, 0));
      // Selects tokens 0 and 2 and skips 1, so the selection is not just the first ones in order.
      for (const token of [0, 2]) conquestSelectToken(session, token);
    },
  ],
  "conquest-second-step": ["week", () => showRooms(building(playing(3), 7, 1))],
  "conquest-commit": ["week", () => showRooms(building(playing(3), 7, 2))],
  "conquest-not-yet": ["week", () => showRooms(building(playing(3), 7, 2, false))],
  "conquest-partner": [
    "week",
    () => {
      const room = building(roomAt({ status: "playing", round: 2, players: FOUR }), 6, 0);
      // Copies the room and changes only two fields of `me`: the player acts as `player_2` and
      // cannot step. `canSelect` keeps the value that `building` gave it.
      return showRooms({ ...room, me: { ...room.me, canStep: false, actorId: "player_2" } });
    },
  ],
  "conquest-alone": [
    "week",
    () => {
      const room = building(roomAt({ status: "playing", round: 2, players: FOUR }), 6, 0);
      // Only seat 2 gets a copy with `away`, and the other seats stay the same objects. `as const`
      // keeps the literal type `true`, which would otherwise widen to `boolean`.
      const players = room.players.map((seat) => (seat.seat === 2 ? { ...seat, away: true as const } : seat));
      return showRooms({ ...room, players });
    },
  ],
  "conquest-back": [
    "week",
    () => {
      const room = building(roomAt({ status: "playing", round: 2, players: FOUR }), 6, 0);
      // This time seat 0 is away. The next line therefore also switches off both selecting and
      // stepping for `me`, whereas "conquest-alone" leaves `me` unchanged.
      const players = room.players.map((seat) => (seat.seat === 0 ? { ...seat, away: true as const } : seat));
      return showRooms({ ...room, players, me: { ...room.me, canSelect: false, canStep: false } });
    },
  ],
  "conquest-waiting": [
    "week",
    () => {
      const room = building(playing(3), 7, 2);
      // The commitment is stored twice, in `me` and in the red team below. Change both together,
      // or the room contradicts itself.
      const me = { ...room.me, committed: true, canCommit: false };
      return showRooms({ ...room, me, teams: { red: { committed: true }, blue: { committed: false } } });
    },
  ],
  "conquest-reveal": ["week", () => showRooms(playing(6), roomAt({ status: "reveal", round: 6 }))],
  "conquest-conflict": ["week", () => showRooms(playing(4), roomAt({ status: "reveal", round: 4 }))],
  "conquest-line": ["week", () => showRooms(playing(5), roomAt({ status: "reveal", round: 5 }))],
  "conquest-result": [
    "week",
    () =>
      showRooms(
        ...[1, 2, 3, 4, 5, 6].map((round) => roomAt({ status: "reveal", round })),
        roomAt({ status: "finished", round: 6 }),
      ),
  ],
};
