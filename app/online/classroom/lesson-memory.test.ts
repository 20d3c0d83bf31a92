// The teacher's computer stops in the middle of a round and starts again.
import { beforeAll, expect, test, vi } from "vitest";
import { letDevicesIn, openDevice } from "../../../tests/devices.ts";
import { startServer } from "../../server/testing.ts";

/**
 * Given to openDevice as a function, so that the modules are loaded when a device asks for them
 * and not at the top of this test.
 */
const load = async () => ({
  ...(await import("./hosted-room.ts")),
  ...(await import("../client/room-client.ts")),
  ...(await import("../../core/record/storage.ts")),
  ...(await import("../../core/record/writers.ts")),
});

beforeAll(letDevicesIn);

test("a restarted server gets the lesson back, with the round, its results and the pupils who still play", async () => {
  // The pupils and the teacher share this one server, and its context lets the test empty the
  // tables later.
  const { url, context } = await startServer();
  const teacher = await openDevice(load);
  const room = await teacher.run(({ saveSettings, saveProfile, ensureTeacherHostedRoom }) => {
    saveSettings({ rgpdConsent: true });
    return ensureTeacherHostedRoom(saveProfile({ isTeacherHost: true, hostUrl: url, className: "CM1 A" }));
  });
  const { roomCode } = room;
  const pupil = async (studentName: string) => {
    const device = await openDevice(load);
    const profile = device.run(({ saveSettings, saveProfile }) => {
      saveSettings({ rgpdConsent: true });
      return saveProfile({ studentName, roomCode, hostUrl: url });
    });
    // Enters the pupil in the room before any score is sent.
    await device.run(({ RoomClient }) => RoomClient.sendRoomPresence(profile));
    const submit = (game: object) =>
      device.run(async ({ RoomClient }) => {
        // Like the pupil's page, this reads the room first, which joins it again when the server has lost its members.
        await RoomClient.fetchSharedLeaderboard(url, roomCode, profile);
        return RoomClient.submitSharedScore(profile, game, { resultats: [mistake] });
      });
    return { submit };
  };
  // Sent with every game, and expected back at the end under other field names.
  const mistake = { correct: false, question: "7 × 8", reponseCorrecte: "56", reponseJoueur: "54" };
  const [lea, tom] = [await pupil("Léa"), await pupil("Tom")];
  // Tom's game carries no round id, so it must not count as a result of the round that starts
  // later.
  await tom.submit({ score: 10, correctes: 1, total: 2 });
  const round = { title: "Tables", level: "cm1", operation: "multiplication", style: "calme", startsInSeconds: 0 };
  const { currentRound } = await teacher.run(({ RoomClient }) => RoomClient.updateSharedRound(room, "start", round));
  // Kept to show that the restored round is the same one and not a new round with the same title.
  const { id: sharedRoundId, seed } = currentRound!;
  // Hands in a result of the round, and tries again every second until the server accepts it.
  const hand = (one: typeof lea, score: number) =>
    vi.waitFor(async () => expect(await one.submit({ sharedRoundId, score, correctes: 9, total: 10 })).toBeTruthy(), {
      interval: 1000,
    });
  await hand(lea, 90);
  // The teacher's page reads the room once more while Léa's result is in it and Tom's is not. The
  // lesson that comes back can hold no more than this.
  await teacher.run(({ readHostedRoom }) => readHostedRoom());

  // Emptying the tables stands for the restart: the address stays the same, but the server no
  // longer knows the room.
  for (const table of [context.sharedRooms, context.lastSubmitMap]) table.clear();
  const reopened = await teacher.reopen();
  const read = () => reopened.run(({ readHostedRoom }) => readHostedRoom());
  // Only Léa had handed in, so one player is expected. The read is repeated, because the lesson
  // may not be back at the first one.
  await vi.waitFor(async () => expect((await read()).currentRound?.playerCount).toBe(1), { interval: 500 });
  const again = await read();
  expect(again).toMatchObject({ roomCode, currentRound: { id: sharedRoundId, seed, title: "Tables" } });

  // Tom still uses the round id from before the restart, so his result counts only if the round
  // came back with the same id.
  await hand(tom, 80);
  const { latestRoundDetails } = await read();
  const error = { question: "7 × 8", expected: "56", given: "54" };
  // Nine right answers of ten give an accuracy of 90. Léa's result and mistake come from before
  // the restart, Tom's result from after it, and both stand in one round.
  expect(latestRoundDetails?.players).toMatchObject([
    { studentName: "Léa", score: 90, accuracy: 90, wrongAnswers: [error] },
    { studentName: "Tom", score: 80, accuracy: 90 },
  ]);
});
