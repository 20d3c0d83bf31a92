/*
 * Plays class battles through requests to a test server whose clock the tests move forward. The
 * shared setup opens two classes of one teacher with a pupil in common, starts a battle between
 * them and returns helpers to play, to read the teacher's report and to list a pupil's battles.
 * Scores, attempts and weeks build up within a test, so most expectations depend on the plays and
 * clock jumps before them. The cases cover scoring and the weekly turn, deleted classes, admission
 * checks and the archive of reports.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "../classes/testing.ts";
import { MAX_CLASS_BATTLES_PER_TEACHER } from "../server-limits.ts";

const DAY = 86_400_000;
const WEDNESDAY = Date.UTC(2026, 2, 4, 9);

async function startBattle() {
  const school = await startSchool(["roy", "ana", "lea", "tom", "zoe"]);
  const { send, read } = school;
  const class1Id = await school.openClass("roy", ["lea", "tom"]);
  // Lea is in both classes on purpose: the first test checks that her attempts are counted for
  // each class separately.
  const class2Id = await school.openClass("roy", ["zoe", "lea"]);
  // Renamed before the battle is created, because reports take the class names from the battle and
  // not from the class.
  school.context.teacherClasses.get(class2Id)!.className = "CM2 B";
  // Moves the clock to Wednesday 4 March 2026, 9:00 UTC, so that the week keys below are
  // predictable: 2026-W10 first.
  school.skip(WEDNESDAY - Date.now());
  const battleId = String((await send("roy", "class-battle/create", { class1Id, class2Id })).body["battleId"]);
  /** Plays ten seconds later, because the server refuses scores that follow too fast. */
  const play = (id: string, score: number, classId: string, more: Fields = {}) => {
    school.skip(10_000);
    return send(id, "class-battle/submit", { battleId, classId, score, playerName: `Élève ${id}`, ...more });
  };
  const report = async () => (await read("roy", "class-battle/report", { battleId })).body["report"] as Fields;
  const mine = async (id: string) => (await read(id, "class-battle/my-battles")).body;
  return { ...school, class1Id, class2Id, battleId, play, report, mine };
}

test("two classes compete every week until their teacher ends the battle", async () => {
  const { send, read, context, play, report, mine, battleId, class1Id, class2Id, skip } = await startBattle();
  // The same two classes in reverse order are the same battle, so its id comes back and no second
  // one is made.
  expect((await send("roy", "class-battle/create", { class1Id: class2Id, class2Id: class1Id })).body).toEqual({
    ...{ ok: true, battleId, existing: true },
  });
  // With 0 points each, the sort keeps the stored order and the first class is named as leader.
  expect(await report()).toMatchObject({ leader: "CM2 A", gap: 0, week: "2026-W10", today: { id: "probleme" } });

  await play("lea", 40, class1Id);
  // Tom equals Lea's 40, so the class has 80 and he comes second. His rude pseudonym does not cost
  // him the play: the report below shows "Nom tom" instead.
  expect((await play("tom", 40, class1Id, { playerName: "con.nard" })).body).toEqual({
    ...{ ok: true, newBest: true, bestScore: 40, attemptsUsed: 1, attemptsLeft: 2, contribution: 40 },
    ...{ classTotal: 80, playerRank: 2, totalPlayers: 2 },
  });
  // A score of 0 uses up an attempt but does not make Zoe a scorer, hence rank 0 of 0. Her next
  // play is therefore shown with 2 attempts.
  expect((await play("zoe", 0, class2Id)).body).toMatchObject({ newBest: false, playerRank: 0, totalPlayers: 0 });
  await play("zoe", 95, class2Id);
  // 95 points against 40 + 40 = 80 gives the gap of 15.
  expect(await report()).toMatchObject({
    ...{ leader: "CM2 B", gap: 15 },
    classes: [
      { classId: class2Id, playerCount: 1, avgScore: 95, allPlayers: [{ playerName: "Élève zoe", attempts: 2 }] },
      { classId: class1Id, avgScore: 40, topPlayers: [{ playerName: "Élève lea" }, { playerName: "Nom tom" }] },
    ],
  });

  // The teacher reads first names, the other pupils do not.
  context.rankings.get("zoe")!._syncedProfile = { studentName: "Zoé" };
  const best = (name: string) => ({ classes: [{ allPlayers: [{ playerName: name }] }, {}] });
  expect(await report()).toMatchObject(best("Zoé"));
  expect((await mine("tom"))["battles"]).toMatchObject([best("Élève zoe")]);

  // Léa is in both classes: she can play for each of them, and sees the battle only once.
  for (const _ of [2, 3]) expect((await play("lea", 10, class1Id)).status).toBe(200);
  // Lea has used her three attempts with 40, 10 and 10. The 99 is refused, and her contribution
  // stays 40 below.
  expect((await play("lea", 99, class1Id)).body).toEqual({
    ...{ ok: false, error: "max_attempts", attemptsUsed: 3, maxAttempts: 3 },
  });
  // In the second class this is her first attempt, and 95 + 10 makes 105.
  expect((await play("lea", 10, class2Id)).body).toMatchObject({ attemptsUsed: 1, classTotal: 105 });
  expect((await mine("lea"))["battles"]).toMatchObject([
    { battleId, myClassId: class1Id, myClassName: "CM2 A", attemptsLeft: 0, myContribution: 40 },
  ]);
  expect(Object.keys(await mine("ana"))).toEqual(["ok", "battles", "week", "today"]);

  skip(7 * DAY);
  // The ended week is archived with the averages of its classes: 105 points from two players are
  // 52.5, shown as 53.
  expect(await report()).toMatchObject({
    ...{ week: "2026-W11", gap: 0 },
    history: [
      { week: "2026-W10", classes: [{ className: "CM2 B", playerCount: 2, avgScore: 53 }, { weeklyTotal: 80 }] },
    ],
  });
  // The request in each round lets the server notice the new week. Thirteen weeks have ended after
  // the loop, W10 to W22, and as only twelve are kept, W10 has dropped out.
  for (let week = 0; week < 12; week++) {
    skip(7 * DAY);
    await mine("lea");
  }
  const history = (await report())["history"] as Fields[];
  expect([history.length, history[0]!["week"]]).toEqual([12, "2026-W11"]);

  // Deleting a class stops its plays and hides the battle from Tom, but the battle stays in the
  // teacher's list until it is deleted itself.
  await send("roy", "classes/delete", { classId: class1Id });
  expect(errorOf(await play("tom", 10, class1Id))).toBe("404 Classe introuvable");
  expect((await mine("tom"))["battles"]).toEqual([]);
  expect((await read("roy", "class-battle/list")).body["battles"]).toHaveLength(1);
  // Another teacher gets the same answer as for a battle that does not exist.
  expect(errorOf(await send("ana", "class-battle/delete", { battleId }))).toBe("404 Bataille introuvable");
  expect((await send("roy", "class-battle/delete", { battleId })).status).toBe(200);
  expect(context.classBattleData.battles.size).toBe(0);
});

test("a battle continues with one class after the other was deleted, until the teacher ends it", async () => {
  const { send, read, play, report, mine, battleId, class1Id, class2Id, skip } = await startBattle();
  await play("zoe", 95, class2Id);
  await send("roy", "classes/delete", { classId: class2Id });
  // The deleted class keeps its name and its 95 points, because both are stored in the battle.
  expect(await report()).toMatchObject({ leader: "CM2 B", gap: 95 });
  for (let week = 0; week < 3; week++) {
    skip(7 * DAY);
    expect((await play("tom", 40, class1Id)).status).toBe(200);
  }
  // Tom plays once a week, so after the last turn he has used one of three attempts and only this
  // week's 40 counts.
  expect((await mine("tom"))["battles"]).toMatchObject([{ battleId, attemptsLeft: 2, myContribution: 40 }]);
  expect((await mine("zoe"))["battles"]).toEqual([]);
  expect(await report()).toMatchObject({
    history: [{ week: "2026-W10", classes: [{ className: "CM2 B" }, {}] }, {}, {}],
  });
  await send("roy", "class-battle/delete", { battleId });
  expect((await read("roy", "class-battle/list")).body["battles"]).toEqual([]);
});

test("only admits a teacher's own classes, and only their pupils", async () => {
  const { send, context, openClass, play, class1Id, class2Id, battleId } = await startBattle();
  const other = await openClass("ana", ["tom"]);
  // The defaults are valid, so each call below overrides just the fields that its check is about.
  const create = (more: Fields) => send("roy", "class-battle/create", { class1Id, class2Id, ...more });
  expect(errorOf(await create({ class2Id: "" }))).toBe("400 Champs requis manquants");
  // The token is wrong here too, yet the answer is about the classes: the fields are checked
  // before the account.
  expect(errorOf(await create({ class2Id: class1Id, accountToken: "x" }))).toBe(
    "400 Les deux classes doivent être différentes",
  );
  expect(errorOf(await create({ accountToken: "x" }))).toBe("403 Token invalide");
  expect(errorOf(await create({ class1Id: other }))).toBe("404 Classe 1 introuvable");
  expect(errorOf(await create({ class2Id: other }))).toBe("404 Classe 2 introuvable");
  // Tom is a pupil of this class, but it is not one of the two in the battle. In the next line the
  // class takes part, but Tom is not in it.
  expect(errorOf(await play("tom", 1, other))).toBe("403 Cette classe ne participe pas à la bataille");
  expect(errorOf(await play("tom", 1, class2Id))).toBe("403 Tu n'es pas inscrit dans cette classe");
  expect(errorOf(await play("tom", 1, class1Id, { accountToken: "" }))).toBe("403 Token invalide");
  expect(errorOf(await play("tom", 1e5, class1Id))).toBe("400 Score invalide");

  // Battles of deleted classes count too.
  const { battles } = context.classBattleData;
  // The loop starts at 1 because the battle from the setup already counts, so it ends exactly at
  // the limit.
  for (let i = 1; i < MAX_CLASS_BATTLES_PER_TEACHER; i++)
    battles.set(`${i}`, { ...battles.get(battleId)!, class1Id: "" });
  const class3Id = await openClass("roy", []);
  // A third class makes a new pair; the existing pair would be answered with its battle instead of
  // meeting the limit.
  expect((await create({ class2Id: class3Id })).status).toBe(400);
});

test("the reports of a teacher's own battles are shared between the teacher's devices", async () => {
  const { send, read, context, openClass, battleId: own, report } = await startBattle();
  const save = (id: string, entry: unknown) => send(id, "class-battle/archive/save", { entry });
  const entries = async () => (await read("roy", "class-battle/archive/list")).body["entries"] as Fields[];

  expect(errorOf(await save("roy", []))).toBe("400 entry invalide");
  // An unknown battle and the battle of another teacher are refused with the same message.
  for (const [id, battleId] of [
    ["roy", "b"],
    ["ana", own],
  ])
    expect(errorOf(await save(id!, { battleId }))).toBe("404 Bataille introuvable");
  const shown = await report();
  // Additional fields and too many rows are dropped.
  const sent = { ...shown, more: Array(5000).fill([]), history: Array(2000).fill({ classes: [[], 7, null] }) };
  // The name of 90 characters is cut to 80, the gap "7" becomes a number, and the missing
  // archivedAt is filled with the server's time.
  expect((await save("roy", { battleId: own, class1Name: "x".repeat(90), gap: "7", report: sent })).status).toBe(200);
  const [kept] = await entries();
  expect(kept).toMatchObject({
    battleId: own,
    class1Name: "x".repeat(80),
    gap: 7,
    archivedAt: new Date().toISOString(),
  });
  expect(kept!["report"]).toEqual({ ...shown, history: expect.any(Array) });
  expect(JSON.stringify(kept).length).toBeLessThan(10_000);

  // The battle has ended, and another device of the teacher saves its report again.
  await send("roy", "class-battle/delete", { battleId: own });
  // The battle is gone, but its entry is already in the archive, so saving is still allowed and
  // replaces that entry: the count stays 1.
  expect((await save("roy", { battleId: own, archivedAt: "2026-02" })).body["count"]).toBe(1);

  const { battles } = context.classBattleData;
  const classId = await openClass("roy", []);
  // A hundred more entries make 101, one too many. The one with the earliest archivedAt,
  // "2026-01-0", is dropped. The teacher's own battle was saved before it but is dated "2026-02",
  // so the date decides and not the order of saving.
  for (let i = 0; i < 100; i++) {
    const battle = { id: `${i}`, teacherId: "roy", class1Id: classId, class2Id: "", class1Name: "", class2Name: "" };
    battles.set(`${i}`, { ...battle, scores: new Map(), history: [], createdAt: "" });
    await save("roy", { battleId: `${i}`, archivedAt: `2026-01-${i}` });
  }
  const ids = (await entries()).map(({ battleId }) => battleId);
  expect([ids.length, ids.includes("0"), ids.includes(own)]).toEqual([100, false, true]);
  expect((await send("roy", "class-battle/archive/delete", { battleId: own })).body["count"]).toBe(99);
});
