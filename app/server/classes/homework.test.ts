/*
 * Sends requests to a running school server and compares the replies with the rules of homework:
 * who may set, play, read and delete it, when it closes and how many are kept. Every test starts
 * its own server through startSchool, and the steps within a test build on the state left by the
 * earlier ones, so their order matters. Deadlines and limits over time are reached by moving the
 * clock with skip, not by waiting.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "./testing.ts";

const DAY = 86_400_000;

test("homework can be played until it is completed, even after a restart, and further games do not count", async () => {
  const school = await startSchool(["roy", "kim", "lea", "tom", "zoe"]);
  const classId = await school.openClass("roy", ["lea", "tom"]);
  const set = (more: Fields = {}, teacher = "roy") => school.send(teacher, "homework/create", { classId, ...more });
  expect(errorOf(await set({}, "kim"))).toBe("404 Classe introuvable");
  // Each value is out of range on purpose: "abc" falls back to 3 games, 30 days become 14, and
  // 5000 characters are cut to 40.
  const { body } = await set({ title: "Tables", minParties: "abc", deadlineDays: 30, operation: "x".repeat(5000) });
  const homework = body["homework"] as Fields & { deadline: string };
  expect(homework).toMatchObject({ title: "Tables", minParties: 3, targetStudents: [], studentCount: 2 });
  expect(homework["operation"]).toHaveLength(40);
  // Rounded, because summer time may begin or end within these fourteen days.
  expect(Math.round((Date.parse(homework.deadline) - Date.now()) / DAY)).toBe(14);
  const homeworkId = homework["id"];

  const play = (id: string, more: Fields = {}, at = school) =>
    at.send(id, "homework/submit", { homeworkId, score: 10, correctes: 9, total: 10, ...more });
  expect(errorOf(await play("zoe"))).toBe("403 Tu n'es pas dans cette classe");
  // More right answers than questions.
  expect((await play("lea", { playerName: "Léa", correctes: 99 })).body).toMatchObject({
    completed: false,
    partiesCount: 1,
  });
  // The second game has a name unfit to be shown, so "Léa" from the first game must remain. Its
  // score of 50.4 is kept as 50.
  await play("lea", { score: 50.4, playerName: "con" });
  // The first server must be closed before the second one opens the same data folder. The two
  // games of Léa then have to come from storage.
  await school.close();

  const again = await startSchool([], { dataDir: school.dataDir });
  // The third game reaches minParties. Its negative score still counts as a game, but is stored as
  // 0.
  expect((await play("lea", { score: -5 }, again)).body).toEqual({
    ok: true,
    completed: true,
    partiesCount: 3,
    minParties: 3,
  });
  expect((await again.read("roy", "homework/list")).body["homeworks"]).toMatchObject([
    { studentCount: 2, completedCount: 1, isExpired: false },
  ]);
  const results = (id: string) => again.read(id, "homework/results", { homeworkId: String(homeworkId) });
  // The 99 right answers of the first game were limited to its 10 questions. Tom has not played
  // and has sent no name, so he appears under his account name.
  expect((await results("roy")).body["students"]).toMatchObject([
    { playerName: "Léa", completed: true, bestScore: 50, parties: [{ correctes: 10 }, {}, { score: 0, correctes: 9 }] },
    { playerName: "Nom tom", completed: false, parties: [] },
  ]);
  // Once a profile is synchronised, its studentName takes the place of the name sent with the
  // games.
  again.context.rankings.get("lea")!._syncedProfile = { studentName: "Léa M.", onlinePseudo: "joueur042" };
  expect((await results("roy")).body["students"]).toMatchObject([{ playerName: "Léa M." }, {}]);
  // Pupils of the class and an unrelated teacher get the same answer as for a homework that does
  // not exist.
  for (const id of ["lea", "tom", "kim"]) expect(errorOf(await results(id))).toBe("404 Devoir introuvable");
  expect((await again.read("tom", "homework/student")).body["homeworks"]).toMatchObject([
    { id: homeworkId, sourceType: "school", sourceLabel: "", partiesCount: 0 },
  ]);

  // Moves the clock to the exact millisecond of the deadline, where a game is still accepted. One
  // millisecond later it is refused with 410.
  again.skip(Date.parse(homework.deadline) - Date.now());
  expect((await play("tom", {}, again)).status).toBe(200);
  again.skip(1);
  expect(errorOf(await play("tom", {}, again))).toBe("410 Devoir expire");
  // An expired homework disappears from the pupil's list but stays in the teacher's, marked as
  // expired.
  expect((await again.read("tom", "homework/student")).body["homeworks"]).toEqual([]);
  expect((await again.read("roy", "homework/list")).body["homeworks"]).toMatchObject([{ isExpired: true }]);
});

test("parents share the homework of their family, each child sees his own, and a parent who leaves sees none", async () => {
  const { send, read, openFamily } = await startSchool(["ana", "bob", "lea", "tom"]);
  const { familyId, inviteCode } = await openFamily("ana", ["lea", "tom"]);
  await send("bob", "family/join", { inviteCode });
  // The list has 43 entries, among them a number and a blank text, and the homework keeps 40. Lea
  // comes first, so the cut does not reach her.
  const targetStudents = ["lea", 7, " ", ...Array.from({ length: 40 }, (_, i) => `p${i}`)];
  const { body } = await send("ana", "homework/create", { classId: familyId, targetStudents, minParties: 0.2 });
  const { id, ...homework } = body["homework"] as Fields;
  expect(homework).toMatchObject({ title: "Devoir", minParties: 1, studentCount: 2 });
  expect(homework["targetStudents"]).toHaveLength(40);
  const homeworkId = String(id);

  expect((await read("tom", "homework/student")).body["homeworks"]).toEqual([]);
  expect(errorOf(await send("tom", "homework/submit", { homeworkId }))).toBe("403 Ce devoir ne t’est pas destiné.");
  expect((await read("lea", "homework/student")).body["homeworks"]).toMatchObject([{ sourceLabel: "Maman" }]);
  const success = async () => ((await read("ana", "homework/list")).body["homeworks"] as Fields[])[0]!["success"];
  // Before the first game there is no rate at all, hence null. After 0 right answers of 10 the
  // rate is a real 0, and the two must not be confused.
  expect(await success()).toBeNull();
  await send("lea", "homework/submit", { homeworkId, correctes: 0, total: 10 });
  expect(await success()).toBe(0);
  // Starts at 1 because one game has already been sent, so the loop ends at exactly 100 and the
  // next game is refused. The score of 1e9 is limited to 10,000.
  for (let i = 1; i < 100; i++) await send("lea", "homework/submit", { homeworkId, score: 1e9 });
  expect((await read("lea", "homework/student")).body["homeworks"]).toMatchObject([{ bestScore: 10_000 }]);
  expect(errorOf(await send("lea", "homework/submit", { homeworkId }))).toBe(
    "429 Limite de 100 tentatives atteinte sur ce devoir",
  );

  const students = async (parent: string) =>
    ((await read(parent, "homework/results", { homeworkId })).body["students"] as Fields[]).map(
      ({ playerId, partiesCount }) => `${playerId} ${partiesCount}`,
    );
  expect(await students("bob")).toEqual(["lea 100"]);
  await send("ana", "family/leave");
  // Ana set this homework, yet she loses the results when she leaves the family. Bob keeps them
  // and may even delete the homework, because it belongs to the family.
  expect(errorOf(await read("ana", "homework/results", { homeworkId }))).toBe("404 Devoir introuvable");
  expect(await students("bob")).toEqual(["lea 100"]);
  expect((await send("bob", "homework/delete", { homeworkId })).status).toBe(200);
  expect((await read("ana", "homework/list")).body["homeworks"]).toEqual([]);
});

test("a game sent twice counts once, and a game sent days later counts for the day it was played", async () => {
  const { send, read, openClass, skip } = await startSchool(["roy", "lea"]);
  const classId = await openClass("roy", ["lea"]);
  const { body } = await send("roy", "homework/create", { classId, minParties: 2, deadlineDays: 1 });
  const homeworkId = (body["homework"] as Fields)["id"];
  const hand = async (gameId: string, playedAgo = 0) => {
    const { status, body } = await send("lea", "homework/submit", { homeworkId, gameId, playedAgo, score: 5 });
    return body["partiesCount"] ?? status;
  };
  // The second game has the same gameId, so the count stays at 1.
  expect([await hand("a"), await hand("a")]).toEqual([1, 1]);
  skip(3 * DAY);
  // The homework closed after one day and the clock is now at day 3. Without playedAgo, "b" counts
  // as played now and gets 410, which must not use up its id. Played 2.5 days ago means half a day
  // after the start, so it is accepted as the second game. The last call repeats a known id and
  // changes nothing, whatever its playedAgo.
  expect([await hand("b"), await hand("b", 2.5 * DAY), await hand("b", 3 * DAY)]).toEqual([410, 2, 2]);
  const { students } = (await read("roy", "homework/results", { homeworkId: String(homeworkId) })).body;
  expect(students).toMatchObject([{ completed: true, parties: [{ score: 5 }, { date: "2026-03-05T00:00:00.000Z" }] }]);
});

test("twenty homeworks can run at a time, a hundred are kept, and only their teacher can delete results", async () => {
  const { send, read, openClass, openFamily, skip, context } = await startSchool(["roy", "lea"]);
  const classId = await openClass("roy", ["lea"]);
  const set = (id = classId) => send("roy", "homework/create", { classId: id, deadlineDays: 1 });
  for (let i = 0; i < 20; i++) await set();
  expect(errorOf(await set())).toBe("429 Maximum 20 devoirs actifs");
  // Every homework lasts one day, so after 30 days the previous twenty are no longer active. The
  // first 20 and four rounds of 20 make 100.
  for (let month = 0; month < 4; month++) {
    skip(30 * DAY);
    for (let i = 0; i < 20; i++) expect((await set()).status).toBe(200);
  }
  // Lets the last twenty expire, so that the refusal comes from the limit of 100 kept and not from
  // the limit of 20 active.
  skip(2 * DAY);
  expect(errorOf(await set())).toBe("429 Maximum 100 devoirs gardés. Il faut d’abord en supprimer un ancien.");
  const kept = (await read("roy", "homework/list")).body["homeworks"] as Fields[];
  expect(kept).toHaveLength(100);
  await send("roy", "homework/delete", { homeworkId: kept[50]!["id"] });
  // One deletion frees one place: the first new homework takes it and the second is refused.
  expect([(await set()).status, (await set()).status]).toEqual([200, 429]);

  // Adds a request, so that deleting the class has something to remove from both tables.
  await send("lea", "homework-request", { studentId: "lea", recipientId: "roy", classId });
  const { familyId } = await openFamily("roy", ["lea"]);
  await send("roy", "classes/delete", { classId });
  expect([context.homeworks.size, context.homeworkRequests.size]).toEqual([0, 0]);
  expect((await set(familyId)).status).toBe(200);
  // Roy is the only parent, so the homework of the family goes when he leaves.
  await send("roy", "family/leave");
  expect(context.homeworks.size).toBe(0);
});

test("a pupil can ask a parent or teacher for an exercise three times a day until one answers", async () => {
  const { send, read, openClass, skip } = await startSchool(["roy", "kim", "lea", "tom"]);
  const classId = await openClass("roy", ["lea"]);
  const ask = (studentId: string, recipientId: string, more: Fields = {}) =>
    send(studentId, "homework-request", { studentId, recipientId, classId, recipientType: "school", ...more });
  expect(errorOf(await ask("lea", "kim"))).toBe("404 Classe introuvable");
  expect(errorOf(await ask("tom", "roy"))).toBe("403 Tu n'es pas dans cette classe");
  const { requestId } = (await ask("lea", "roy")).body;
  // With the request above, these two make three on the same day, and the fourth is refused.
  for (let i = 0; i < 2; i++) {
    skip(1000);
    await ask("lea", "roy", { studentName: "Léa" });
  }
  expect(errorOf(await ask("lea", "roy"))).toMatch(/^429/);

  // Kim proves her own account, but the request was not sent to her.
  expect(errorOf(await send("kim", "homework-request/dismiss", { requestId }))).toBe("403 Token invalide");
  await send("roy", "homework-request/dismiss", { requestId });
  const list = async () =>
    ((await read("roy", "homework-request/list", { recipientId: "roy" })).body["requests"] as Fields[]).map(
      ({ studentName, recipientType }) => `${studentName} ${recipientType}`,
    );
  expect(await list()).toEqual(["Léa school", "Léa school"]);
  skip(1000);
  // The pupil's page knows the class but not its teacher's id.
  expect((await read("lea", "family/where-am-i", { playerId: "lea" })).body["classes"]).toEqual([
    { id: classId, className: expect.any(String) },
  ]);
  // Lea had reached her limit, but one of her requests has been dismissed, so she may ask again.
  // With an empty recipientId, the request still reaches Roy through the class.
  expect((await ask("lea", "")).status).toBe(200);
  // The newest request comes first. It was sent without a studentName and therefore shows "Élève".
  expect(await list()).toEqual(["Élève school", "Léa school", "Léa school"]);
  skip(30 * DAY);
  expect(await list()).toEqual([]);
});
