/*
 * Checks the mission calculation against small hand-made rooms. The default room is a finished
 * fight with 100 of 200 boss points left, and a row overrides only what it tests. toMatchObject
 * compares just the fields a row names, so the others may differ unnoticed.
 */
import { expect, test } from "vitest";
import { getCoopMissionState } from "./coop-mission.ts";

type Room = Parameters<typeof getCoopMissionState>[0];

/** Each pair holds the number of right and wrong answers. */
const room = (host: [number, number], guest: [number, number], more: Room = {}): Room => ({
  ...{ hostId: "a", guestId: "b", status: "finished", bossMaxHp: 200, bossHp: 100 },
  playerStats: Object.fromEntries(
    [host, guest].map(([correct, wrong], i) => ["ab"[i], { correct, wrong, score: 0, damageDealt: 0 }]),
  ),
  ...more,
});

// Read the masks from the right: a right answer from both, five right answers, precision at the
// end. So 0b101 means that the first and third goals are met.
test.each<[string, Room, Partial<ReturnType<typeof getCoopMissionState>>]>([
  ["one active player is no team", room([5, 0], [0, 0]), { mask: 0b110 }],
  ["80 % of five", room([3, 1], [1, 0]), { mask: 0b101, accuracy: 80 }],
  ["three of four are too few answers", room([2, 1], [1, 0]), { mask: 0b001, accuracy: 75 }],
  ["77.8 % does not round up", room([4, 1], [3, 1]), { mask: 0b011, accuracy: 77 }],
  ["precision waits for the end", room([5, 0], [1, 0], { status: "playing" }), { mask: 0b011, accuracy: 100 }],
  ["the first phase ends at a third of the damage", room([0, 0], [0, 0], { bossHp: 134 }), { phase: 1 }],
  ["one point more belongs to the second phase", room([0, 0], [0, 0], { bossHp: 133 }), { phase: 2 }],
  ["no points left", room([0, 0], [0, 0], { bossHp: 0 }), { phase: 3, phaseLabel: "Boss vaincu ensemble" }],
  ["no room", null, { phase: 1, mask: 0, players: [], accuracy: 0 }],
])("%s", (_, given, expected) => expect(getCoopMissionState(given)).toMatchObject(expected));
