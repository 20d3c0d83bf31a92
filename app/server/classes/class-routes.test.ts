/*
 * These tests drive the class and family routes over a school that startSchool sets up, with
 * accounts named by their ids. The first argument of send and read is the acting player, and
 * errorOf joins status and error text into one string to compare. Where a state would take too
 * many requests to reach, a test writes it straight into context and then goes on through the
 * routes. Two tests close the school and start another one on the same data directory, which shows
 * what is stored and what is lost.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "./testing.ts";

/**
 * One day in milliseconds: 24 × 60 × 60 × 1000 = 86,400,000.
 */
const DAY = 86_400_000;
/**
 * Shared by two cases that must look the same to the teacher: a code that was already used, and a
 * code made before a restart.
 */
const CODE_UNKNOWN = "404 Code de rattachement invalide, expiré ou déjà utilisé.";

test("a class accepts a pupil's code once, and the pupil stays after a restart", async () => {
  const school = await startSchool(["roy", "lea", "tom", "thief"]);
  const { send, read, codeOf } = school;
  // A name of blanks only is empty once it is cleaned, so it counts as missing although the field
  // was sent.
  expect(errorOf(await send("roy", "classes/create", { className: " \n" }))).toBe(
    "400 teacherId, accountToken et className requis",
  );
  // All fields are present here, so the reply is 403 for the failed proof and not 400.
  expect(errorOf(await send("roy", "classes/create", { className: "x", accountToken: "guessed" }))).toBe(
    "403 Token invalide pour ce compte",
  );
  // Neither fault stops the creation: 70 letters are cut to 60, and "concours", which is not
  // offered to classes, becomes "".
  const created = await send("roy", "classes/create", { className: "x".repeat(70), niveau: "concours" });
  expect(created.body).toMatchObject({ className: "x".repeat(60), niveau: "" });
  const { classId } = created.body;
  // The class stays fixed while the teacher can vary, so another account can be tried on Roy's
  // class.
  const add = (pairingCode: unknown, teacher = "roy") => send(teacher, "classes/add-student", { classId, pairingCode });

  const code = String(await codeOf("lea", "class"));
  // Ownership is checked before the code is looked at, so this attempt does not use up the code,
  // which still works below.
  expect(errorOf(await add(code, "thief"))).toBe("404 Classe introuvable");
  // The 0 makes the code malformed, which gives an error code of its own. With an M in that place
  // the same letters are well formed, and a later test gets a plain 404 for them.
  expect((await add("ABCD-EFGH-JKL0")).body["code"]).toBe("pairing_code_required");
  // A code is bound to one purpose. The refusal in the class names both the purpose it was made
  // for and the one that is needed.
  const atHome = await codeOf("tom", "family");
  expect(errorOf(await add(atHome))).toMatch(/^404 .*pour une famille.* « Classe »/);
  // Codes are typed by hand, so lower case and spaces in place of hyphens must be accepted.
  expect((await add(code.toLowerCase().replaceAll("-", " "))).body).toEqual({
    ok: true,
    playerId: "lea",
    playerName: "Nom lea",
  });
  expect(errorOf(await add(code))).toBe(CODE_UNKNOWN);
  // The code is new and valid here, so the 409 comes from the membership and not from the code.
  expect(errorOf(await add(await codeOf("lea", "class")))).toBe("409 Cet élève est déjà dans la classe");
  expect(errorOf(await add(await codeOf("roy", "class")))).toBe("400 Tu ne peux pas rattacher ton propre compte.");
  // The refused request has not used up the code.
  await send("roy", "family/create");
  expect((await send("roy", "family/add-child", { pairingCode: atHome })).status).toBe(200);

  // From here on the synchronised first name replaces "Nom lea" in lists. Two different levels are
  // given to show that defaultLevel wins over classe.
  school.context.rankings.get("lea")!._syncedProfile = {
    ...{ studentName: "Léa", school: "Jaurès", level: 4, defaultLevel: "4eme", classe: "cm1" },
  };
  // Kept whole, to be compared with the answer after the restart.
  const { body } = await read("roy", "classes/list");
  // Roy also has a family by now. toMatchObject compares the length of arrays, so the single entry
  // proves that the family is left out.
  expect(body["classes"]).toMatchObject([
    {
      id: classId,
      studentCount: 1,
      students: [{ playerName: "Léa", school: "Jaurès", schoolLevel: "4eme", canHelpRecovery: false }],
    },
  ]);
  // Roy's own token is sent with another teacher's id, so the proof must fail.
  expect(errorOf(await read("roy", "classes/list", { teacherId: "lea" }))).toBe("403 Token invalide");
  // Taken before the school closes and never used, so only the restart can make it unknown.
  const late = await codeOf("tom", "class");
  await school.close();

  // No accounts are named, so Roy and Lea can only come from the data directory.
  const again = await startSchool([], { dataDir: school.dataDir });
  expect((await again.read("roy", "classes/list")).body).toEqual(body);
  expect(errorOf(await again.send("roy", "classes/add-student", { classId, pairingCode: late }))).toBe(CODE_UNKNOWN);
  // Sent twice below. The first reply has no error text, hence "200 undefined", and the second no
  // longer finds the pupil.
  const remove = () => again.send("roy", "classes/remove-student", { classId, playerId: "lea" });
  expect([errorOf(await remove()), errorOf(await remove())]).toEqual([
    "200 undefined",
    "404 Élève non trouvé dans cette classe",
  ]);
  // Someone else's class gets the same answer as a class that does not exist, so the reply does
  // not reveal which ids are in use.
  expect(errorOf(await again.send("thief", "classes/delete", { classId }))).toBe(
    "404 Classe introuvable ou accès refusé",
  );
  expect((await again.send("roy", "classes/delete", { classId })).status).toBe(200);
  expect((await again.read("roy", "classes/list")).body["classes"]).toEqual([]);
});

test("pupils with the same first name can be told apart in every list of their teacher and their parents", async () => {
  const school = await startSchool(["roy", "ana", "one", "two", "three", "four", "tom"]);
  const { send, read, openClass, context } = school;
  // Each pupil has a synchronised first name and an online pseudo. Four names differ only in case,
  // accent or a trailing space, and two of those pupils have no pseudo.
  const pupils = {
    one: ["Léa", "renard7"],
    two: ["LÉA ", "lynx2"],
    three: ["lea", ""],
    four: ["Léa", ""],
    tom: ["Tom", "ours"],
  };
  const classId = await openClass("roy", Object.keys(pupils));
  for (const [id, [studentName, onlinePseudo]] of Object.entries(pupils)) {
    const account = context.rankings.get(id)!;
    // With this name and an empty onlinePseudo the account has no pseudo to show, as the ""
    // entries further down confirm. These pupils need another way to be told apart.
    if (!onlinePseudo) account.playerName = "Joueur";
    account._syncedProfile = { studentName: studentName!, onlinePseudo: onlinePseudo! };
  }
  const namesIn = (rows: unknown, field = "playerName") => (rows as Fields[]).map((row) => row[field]);
  const listed = async () => ((await read("roy", "classes/list")).body["classes"] as Fields[])[0]!["students"];
  // A pseudo is added only to a name that occurs more than once, so Tom's stays hidden. Of the two
  // pupils without a pseudo, the first keeps the bare name and the second gets the number 2.
  expect(namesIn(await listed())).toEqual(["Léa (renard7)", "LÉA (lynx2)", "lea", "Léa 2", "Tom"]);
  expect(namesIn(await listed(), "pseudo")).toEqual(["renard7", "lynx2", "", "", "ours"]);

  // Among these two pupils "LÉA" would be unique. The results must still show "LÉA (lynx2)",
  // because names are told apart within the whole class and not within the selection.
  const given = await send("roy", "homework/create", { classId, targetStudents: ["two", "tom"] });
  const homeworkId = String((given.body["homework"] as Fields)["id"]);
  expect(namesIn((await read("roy", "homework/results", { homeworkId })).body["students"])).toEqual([
    "LÉA (lynx2)",
    "Tom",
  ]);
  // The pupil sends only a bare first name. The teacher's list must add the pseudo, or he could
  // not tell which of the four is asking.
  await send("two", "homework-request", { studentId: "two", studentName: "LÉA", classId, recipientType: "school" });
  const { requests } = (await read("roy", "homework-request/list", { recipientId: "roy" })).body;
  expect(namesIn(requests, "studentName")).toEqual(["LÉA (lynx2)"]);
  const progress = async (id: string) => (await read("roy", "classes/student-progress", { playerId: id })).body;
  expect((await progress("one"))["studentName"]).toBe("Léa (renard7)");

  // The family holds just the two pupils without a pseudo and Tom, and the same rule applies
  // there.
  await school.openFamily("ana", ["three", "four", "tom"]);
  const family = (await read("ana", "family/mine")).body["family"] as Fields;
  expect(namesIn(family["students"])).toEqual(["lea", "Léa 2", "Tom"]);

  // With the three namesakes gone, "Léa (renard7)" becomes "Léa" again, so names are worked out
  // for each reply and not stored.
  for (const playerId of ["two", "three", "four"]) await send("roy", "classes/remove-student", { classId, playerId });
  expect(namesIn(await listed())).toEqual(["Léa", "Tom"]);
});

test("guessing codes is limited, and requests for a full class do not count as attempts", async () => {
  const { send, context, openClass, codeOf } = await startSchool(["roy", "lea"]);
  const classId = await openClass("roy", []);
  const add = (pairingCode: unknown) => send("roy", "classes/add-student", { classId, pairingCode });
  // This is the live array of the class, so pushing and popping changes what the routes see.
  const { students } = context.teacherClasses.get(classId)!;
  // Forty entries reach the limit. Their ids belong to no account, which does not matter because
  // only the length is checked.
  for (let i = 0; i < 40; i++) students.push({ playerId: `p${i}`, playerName: "", addedAt: "" });
  // These six requests are refused before the code is looked at. If they counted as attempts, the
  // loop of thirty below would run into the limit after 24.
  for (let i = 0; i < 6; i++) expect(errorOf(await add("ABCDEFGHJKLM"))).toBe("400 Maximum 40 élèves par classe");
  // Leaves 39 pupils, so requests get as far as checking the code.
  students.pop();
  // Thirty wrong codes are each answered as unknown. They use up the attempts that are allowed.
  for (let i = 0; i < 30; i++) expect((await add("ABCDEFGHJKLM")).status).toBe(404);
  // Even a valid code is now refused, as otherwise someone guessing could still tell a right code
  // from a wrong one.
  expect((await add(await codeOf("lea", "class"))).body["code"]).toBe("recovery_rate_limited");
});

// The family counts because it is stored with the same teacherId as a class: 1 + 49 = 50, so the
// next creation is refused.
test("a teacher can have fifty classes, including his family", async () => {
  const { send, openClass } = await startSchool(["roy"]);
  await send("roy", "family/create");
  for (let i = 0; i < 49; i++) await openClass("roy", []);
  expect(errorOf(await send("roy", "classes/create", { className: "x" }))).toBe(
    "400 Maximum 50 classes par enseignant",
  );
});

test("two parents share a family until both have left", async () => {
  const school = await startSchool(["ana", "bob", "cyd", "lea", "tom"]);
  const { send, read, codeOf, openClass } = school;
  const { familyId, inviteCode } = await school.openFamily("ana", ["lea"]);
  // The pattern leaves out I, L, O, 0 and 1, which are easily confused when a code is copied by
  // hand.
  expect(inviteCode).toMatch(/^[A-HJKMNP-Z2-9]{3}-[A-HJKMNP-Z2-9]{3}$/);

  // A code works either for classes or for families.
  const forClass = await codeOf("tom", "class");
  // The refusal leaves the code intact: Cyd can still use it for her class just below.
  expect(errorOf(await send("ana", "family/add-child", { pairingCode: forClass }))).toMatch(/pour une classe/);
  const classId = await openClass("cyd", []);
  expect((await send("cyd", "classes/add-student", { classId, pairingCode: forClass })).status).toBe(200);
  const atHome = await codeOf("tom", "family");
  // Ana is stored as the owner of her family, so the ownership check lets her through. A separate
  // check for families must refuse the request.
  expect(errorOf(await send("ana", "classes/add-student", { classId: familyId, pairingCode: atHome }))).toBe(
    "404 Classe introuvable",
  );

  const join = (id: string, code: string, parentLabel = "") =>
    send(id, "family/join", { inviteCode: code, parentLabel });
  // A doubled hyphen makes the code malformed, which gives 400, while a well-formed code that no
  // family has gives 404.
  expect(errorOf(await join("bob", `${inviteCode.slice(0, 3)}--${inviteCode.slice(4)}`))).toBe("400 Code invalide");
  expect(errorOf(await join("bob", "AAA-AAA"))).toBe("404 Code d'invitation invalide");
  // The code stays valid, even after months.
  school.skip(200 * DAY);
  // Hyphens are allowed in a label but must not hide a rude word. The code itself is valid here,
  // so only the label can cause the refusal.
  expect(errorOf(await join("bob", inviteCode, "C-o-n"))).toBe(
    "400 Cette étiquette contient un mot inapproprié. Choisis-en une autre.",
  );
  // The label loses its digit and exclamation mark, then the space left at its end, and becomes
  // "爸爸". Letters of any alphabet are kept.
  expect((await join("bob", inviteCode.toLowerCase().replace("-", " "), "爸爸 2!")).body).toEqual({
    ok: true,
    familyId,
  });
  // The code is right, so the full family is the reason for the refusal and not the code.
  expect(errorOf(await join("cyd", inviteCode))).toBe("400 Maximum 2 parents par famille.");
  expect(errorOf(await send("bob", "family/create"))).toBe(
    "409 Tu fais déjà partie d'une famille. Quitte-la pour en créer une autre.",
  );
  // No name was given at creation, hence the default "Famille". The order of parentIds matters,
  // since the first one left inherits the family.
  expect((await read("bob", "family/mine")).body["family"]).toMatchObject({
    ...{ id: familyId, familyName: "Famille", parentIds: ["ana", "bob"], parentLabels: { ana: "Maman", bob: "爸爸" } },
    students: [{ playerId: "lea", canHelpRecovery: false }],
  });

  // Turns each parent of each family found into one string, label first, so that a plain list can
  // be compared.
  const whereIs = async (playerId: string, requesterId: string) => {
    const { body } = await read(requesterId, "family/where-am-i", { playerId, requesterId });
    return (body["families"] as Fields[]).flatMap(({ parents }) =>
      (parents as Fields[]).map(({ label, playerName }) => `${label} ${playerName}`),
    );
  };
  expect(await whereIs("lea", "bob")).toEqual(["Maman Nom ana", "爸爸 Nom bob"]);
  // A stranger to the family gets an empty list and not an error.
  expect(await whereIs("lea", "cyd")).toEqual([]);

  // The owner leaves just before the restart, so the new owner must have been stored too.
  await send("ana", "family/leave");
  await school.close();
  const again = await startSchool([], { dataDir: school.dataDir });
  // The other parent is the owner now, so he may also remove a child with the route for classes.
  expect((await again.read("bob", "family/mine")).body["family"]).toMatchObject({ inviteCode, parentIds: ["bob"] });
  // The invitation code outlives both the restart and its maker, and the place that became free
  // can be taken again.
  expect((await again.send("cyd", "family/join", { inviteCode })).status).toBe(200);
  await again.send("cyd", "family/leave");
  const remove = { classId: familyId, playerId: "lea" };
  expect((await again.send("bob", "classes/remove-student", remove)).status).toBe(200);
  await again.send("bob", "family/leave");
  // Only Cyd's class is left: the family went away with its last parent.
  expect(again.context.teacherClasses.size).toBe(1);
});

test("parents can join their family while others guess codes, at the same address or at many others", async () => {
  const { openFamily, post, context } = await startSchool(["ana", "bob", "cyd", "dan"]);
  const { inviteCode } = await openFamily("ana", []);
  // Uses post in place of send, so that each request can state its own address in the header.
  const join = async (parentId: string, code: string, address: string) => {
    const sent = { parentId, accountToken: `token-${parentId}`, inviteCode: code };
    return (await post("/api/family/join", sent, { "x-real-ip": address })).status;
  };
  // Sends one after the other, so the position in the list shows at which attempt the refusals
  // begin.
  const miss = async (parentId: string, address: string, times: number) => {
    const replies: number[] = [];
    for (let i = 0; i < times; i++) replies.push(await join(parentId, "AAA-AAA", address));
    return replies;
  };
  // One account has ten wrong codes a day. The other 190 requests are refused before the code is
  // looked at and are not counted.
  expect(await miss("cyd", "10.0.0.1", 200)).toEqual([...Array(10).fill(404), ...Array(190).fill(429)]);
  // The address has ten wrong codes so far, far below its usual limit of 100, so another account
  // there can still try. This one is the eleventh.
  expect(await miss("dan", "10.0.0.1", 1)).toEqual([404]);
  // Simulates 2000 wrong codes on this day.
  context.wrongFamilyCodes.get("all")!.count = 2000;
  // At 2000 the limit for an address drops from 100 to 3. Dan's account has only four wrong codes
  // in all, so the 429 comes from the address.
  expect(await miss("dan", "10.0.0.2", 4)).toEqual([404, 404, 404, 429]);
  // Even the right code is refused, because this address already has 11 wrong ones and the limit
  // is now 3.
  expect(await join("bob", inviteCode, "10.0.0.1")).toBe(429);
  // Two typing errors stay below the lowered limit, so the right code sent next from the same
  // address is accepted.
  expect(await miss("dan", "10.0.0.3", 2)).toEqual([404, 404]);
  expect(await join("bob", inviteCode, "10.0.0.3")).toBe(200);
});

test("only a pupil's teacher or parents can read his progress", async () => {
  const { read, send, openClass, openFamily, context } = await startSchool(["roy", "ana", "bob", "lea", "tom"]);
  const classId = await openClass("roy", ["lea", "tom"]);
  const { inviteCode } = await openFamily("ana", ["lea"]);
  await send("bob", "family/join", { inviteCode });
  // Each game has ten questions and the same time of day, so dates differ only by day and
  // percentages are easy to check.
  const game = (day: string, operation: string, correctes: number) => ({
    ...{ date: `${day}T10:00:00.000Z`, niveau: "cm2", operation, correctes, total: 10 },
  });
  const progress = (adult: string, playerId = "lea") => read(adult, "classes/student-progress", { playerId });

  // Bob joined by invitation and may read as well as Ana. Without synchronised data the reply
  // holds defaults and nulls in place of missing fields.
  expect((await progress("bob")).body).toMatchObject({
    ...{ studentName: "Nom lea", level: 1, elo: 1000, rank: 4, strongest: null, weakest: null },
    ...{ recentHistorique: [], recordsByOp: null, lastSyncedAt: null },
  });
  const lea = context.rankings.get("lea")!;
  // Lifts Lea from rank 4 to rank 1.
  lea.elo = 1200;
  lea.wins = 2;
  // The history holds 2 + 1 + 8 = 11 games, one more than the reply shows. gamesPlayed below is
  // still 2, so it is not the length of this list.
  lea._syncedProfile = {
    lastPlayedDate: "2026-03-21",
    // The last game was homework at another level.
    ...{ defaultLevel: "2nde", classe: "3eme" },
    // If only the record counted, the success rate would be 90 % after one game.
    records: { cm2_addition_normal: { correctes: 9, total: 10 } },
    historique: [
      ...[9, 7].map((correctes, i) => game(`2026-03-2${i}`, "addition", correctes)),
      { ...game("2026-03-19", "trou", 2), total: 2 },
      ...Array.from({ length: 8 }, (_, i) => game(`2026-03-1${i}`, "fraction", 6)),
    ],
  };
  // Later than any game, so a list that used this date would show the wrong day.
  lea.lastPlayedAt = "2026-04-01T10:00:00.000Z";
  const { body } = await progress("roy");
  // Addition has 9 + 7 = 16 of 20, or 80 %, and fraction 48 of 80, or 60 %. The "trou" game has 2
  // of 2, but a single tiny game must not become the strongest operation.
  expect(body).toMatchObject({
    ...{
      classe: "2nde",
      rank: 1,
      gamesPlayed: 2,
      strongest: { opId: "addition", pct: 80 },
      weakest: { opId: "fraction", pct: 60 },
    },
    played: expect.arrayContaining([{ niveau: "cm2", operation: "addition", games: 2, right: 16, total: 20 }]),
  });
  const [row] = (await read("roy", "classes/list")).body["classes"] as { students: Fields[] }[];
  // The profile holds a bare day, and the reply gives it as noon UTC.
  expect(row!.students[0], "the last game, not the last synchronisation").toMatchObject({
    lastPlayedDate: "2026-03-21T12:00:00.000Z",
  });
  // The games of the 20th and 21st are stored oldest first, so this shows that the reply is sorted
  // with the newest first.
  expect((body["recentHistorique"] as Fields[]).map(({ date }) => date).slice(0, 2)).toEqual([
    "2026-03-21T10:00:00.000Z",
    "2026-03-20T10:00:00.000Z",
  ]);
  expect(body["recentHistorique"]).toHaveLength(10);
  // The full list of games is sent only when a time span is asked for.
  expect(body["games"]).toBeUndefined();
  // Both ends fall exactly on a game. The start is included and the end is not: eight fraction
  // games, the 19th and the 20th make the ten expected below.
  const span = { from: "2026-03-10T10:00:00.000Z", until: "2026-03-21T10:00:00.000Z" };
  const assessed = (await read("roy", "classes/student-progress", { playerId: "lea", ...span })).body;
  expect(assessed["games"], "all of the time that is asked for").toHaveLength(10);
  expect((assessed["games"] as Fields[])[0]).toEqual(game("2026-03-20", "addition", 9));

  // Ana is a parent, but Tom is not in her family.
  expect((await progress("ana", "tom")).status).toBe(403);
  // Being in the same class gives a pupil no access.
  expect((await progress("tom")).status).toBe(403);
  // The right to read rests on current membership, so it ends as soon as the pupil is removed.
  await send("roy", "classes/remove-student", { classId, playerId: "lea" });
  expect(errorOf(await progress("roy"))).toBe("403 Cet élève n'est dans aucune de vos classes ou familles");
});

test("invalid synchronised data of one pupil does not prevent the teacher from reading the class", async () => {
  const { send, read, openClass, context } = await startSchool(["roy", "lea"]);
  await openClass("roy", ["lea"]);
  // Turning this object into a string throws a TypeError, because its toString is not a function.
  // Code that does so without checking the type first would fail for the whole class.
  const bomb = { toString: 1 };
  // One valid game, one of which only the date is usable, and one with an unusable date and
  // numbers out of range.
  const historique = [
    { date: "2026-03-04", operation: "addition", niveau: "cm2", total: 10, correct: 7, style: "normal", done: true },
    { date: "2026-03-03", operation: bomb, niveau: bomb, style: bomb, score: bomb, correct: bomb, total: bomb },
    { date: bomb, operation: "?", total: "1e999", correctes: 1e300, pct: "Infinity" },
  ];
  // In "a" more answers are right than were asked, so the reply caps 30 at 10. "b" is an object
  // without a usable field and comes back empty.
  const records = { a: { operation: "addition", total: 10, correctes: 30, extra: [bomb] }, b: bomb, c: [bomb], d: 5 };
  const profileData = { historique, records, badges: ["combo_5", "mine"], studentName: "Léa Nègre" };
  // Bad entries do not make the server refuse the synchronisation.
  expect((await send("lea", "account/sync", { profileData })).status).toBe(200);
  // Simulates data stored without validation.
  Object.assign(context.rankings.get("lea")!._syncedProfile!, {
    level: bomb,
    xp: bomb,
    school: bomb,
    activityDays: [5],
  });

  const { status, body } = await read("roy", "classes/student-progress", { playerId: "lea" });
  expect(status).toBe(200);
  // Unusable values fall back to "", 1, 0 or an empty list, and unknown badges are dropped. Only
  // the valid game counts towards the totals.
  expect(body).toMatchObject({
    ...{ studentName: "Léa Nègre", school: "", level: 1, xp: 0, badges: ["combo_5"], activityDays: [] },
    played: [{ niveau: "cm2", operation: "addition", games: 1, right: 7, total: 10 }],
    recordsByOp: { a: { operation: "addition", total: 10, correctes: 10 }, b: {} },
  });
  // Fields are cleaned one by one, so a damaged game keeps whatever is still usable.
  expect(body["recentHistorique"]).toEqual([historique[0], { date: "2026-03-03" }, { operation: "?", correctes: 0 }]);
  // The class list reads the same profile and needs the same fallbacks, or one pupil would make
  // the whole list fail.
  expect((await read("roy", "classes/list")).body).toMatchObject({ classes: [{ students: [{ level: 1, xp: 0 }] }] });
});
