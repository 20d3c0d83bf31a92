import { expect, test } from "vitest";
import { page } from "../../core/page.ts";
import { saveProfile } from "../../core/record/writers.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { keepLesson, knownLesson } from "./lesson-memory.ts";
import { rememberRoom } from "./room-memory.ts";
import "./return-to-lesson.ts";

test("names and mistakes of a class stay on the computer for as long as its teacher can return", async () => {
  const kept = async () => {
    await page.reprendreSeanceClasse!();
    return knownLesson("AB23CD45") !== undefined;
  };
  saveProfile({ playerId: "player_teacher00000" });
  keepLesson({ roomCode: "AB23CD45" } as RoomView);
  rememberRoom({ roomCode: "AB23CD45", hostUrl: "", adminKey: "key" });
  expect(await kept()).toBe(true);
  rememberRoom({ roomCode: "EF67GH89", hostUrl: "" });
  expect(await kept()).toBe(false);
});
