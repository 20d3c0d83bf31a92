/*
 * Plays whole stories against a running server and checks both the replies and the file
 * `academy-schools.json`. `enrol` gives a function that sends one player's actions, and `look`
 * fetches a view for a player. A restart is a second server on the same data folder, while
 * `openWith` writes a prepared state before the server starts. Tests about expiry move the clock
 * first and then let a minute pass, so that the sweep runs. The last test needs no server and
 * calls the address share directly.
 */
import { mkdirSync, readFileSync, rmdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { backupRankings, listBackups } from "../state/state-file.ts";
import { emptyFolder, startServer, startTimedServer } from "../testing.ts";
import { createAddressShare } from "./address-share.ts";
import { emptyState, MAX_SCHOOLS, newSchool } from "./new-school.ts";
import type { AcademyState } from "./school-record.ts";
import { enrol, stockedRoom } from "./testing.ts";

type Server = Awaited<ReturnType<typeof startServer>>;

/**
 * Returns the body without checking the status, so a refused look shows up only in the
 * expectations on its content. The token follows the same pattern as in the account requests
 * below.
 */
const look = async ({ ask }: Server, playerId: string, action = "mine", query = "") =>
  (await ask(`/api/academy/${action}?playerId=${playerId}&accountToken=token-of-${playerId}&${query}`)).body;

test("a school admits friends, survives a restart and ends with its last member", async () => {
  const server = await startServer();
  const ada = await enrol(server.post, "ada");
  const bo = await enrol(server.post, "bo");
  const cy = await enrol(server.post, "cy");
  // With `approval`, `join-public` files an application instead of admitting the player. The
  // invitation code below skips that step.
  const management = { format: 1, discoverable: true, recruitment: "approval", description: "Des maths entre amis" };
  const { school } = await ada("create", { name: " École\u0007 des étoiles ", alias: "Ada", management });
  // The outer spaces and the control character U+0007 are gone from the stored name, while the
  // accents stay.
  expect(school).toMatchObject({ name: "École des étoiles", ownerId: "ada", yourRole: "master", revision: 1 });
  const { id: schoolId, code } = school!;

  // The code admits a player without approval. Sent twice, it counts once.
  const invitation = { code: code.toLowerCase(), alias: "Bo" };
  // The first request raises the revision from 1 to 2. The repeat must answer with 2 again, and
  // the search below still counts two members.
  for (const _ of ["sent", "sent again"]) expect((await bo("join", invitation)).school?.revision).toBe(2);
  const found = { total: 1, entries: [{ id: schoolId, membersCount: 2 }] };
  // The query has neither the accent nor the capital of the name, and must find the school all the
  // same.
  expect(await look(server, "cy", "search", "q=ecole")).toMatchObject(found);
  const { application } = await cy("join-public", { schoolId, alias: "Cy" });
  // The second application must return the first one, so the new alias has no effect. The master
  // still reads `Cy` below.
  expect(await cy("join-public", { schoolId, alias: "Zed" })).toMatchObject({ school: null, application });

  // Bo is an ordinary member and must not see who has applied. `toMatchObject` ignores extra
  // fields, so the absence needs its own check.
  expect(await look(server, "bo")).not.toHaveProperty("school.applications");
  const seen = await look(server, "ada");
  // Creation, Bo's entry and Cy's application make revision 3, which the decision has to name.
  expect(seen).toMatchObject({ school: { revision: 3, applications: [{ playerId: "cy", alias: "Cy" }] } });
  const decision = { schoolId, schoolRevision: 3, requestId: "r1", applicantId: "cy", accept: true };
  expect(await ada("guild-review", decision)).not.toHaveProperty("alreadyApplied");
  // The repeat names revision 3 although the decision has been applied since. The known
  // `requestId` makes it count as done instead of outdated.
  expect(await ada("guild-review", decision)).toHaveProperty("alreadyApplied", true);

  await server.close();
  const later = await startServer({ dataDir: server.dataDir });
  const members = [{ alias: "Ada" }, { alias: "Bo" }, { alias: "Cy" }];
  // The application was used up by the admission, and the members come back from the disk in the
  // order in which they joined.
  expect(await look(later, "cy")).toMatchObject({ application: null, school: { members } });

  // When the master deletes the account, the longest-standing member becomes master.
  await later.post("/api/account/delete", { playerId: "ada", accountToken: "token-of-ada" });
  expect(await look(later, "cy")).toMatchObject({ school: { ownerId: "bo", members: members.slice(1) } });
  // Bo, the master by now, leaves last. The empty leaderboard shows that the school ended with
  // him.
  for (const playerId of ["cy", "bo"])
    expect(await (await enrol(later.post, playerId))("leave")).toMatchObject({ school: null });
  expect(await look(later, "bo", "leaderboards")).toMatchObject({ entries: [] });
});

test("refusals come in the player's language and show that the server has an academy", async () => {
  const server = await startTimedServer();
  const ada = await enrol(server.post, "ada");
  const bo = await enrol(server.post, "bo");
  await ada("create", { name: "Une", alias: "Ada" });

  // Without `lang` the refusal is in French. `ABCDEFGI` is a well-formed code that no school has,
  // hence 404, while the 0 in `ABCDEFG0` makes the code malformed, hence 400.
  const refusals: [action: string, body: object, status: number, error: string][] = [
    ["join", { code: "ABCDEFGI", alias: "Bo" }, 404, "École introuvable. Vérifiez le code d’invitation."],
    ["join", { code: "ABCDEFGI", alias: "Bo", lang: "en" }, 404, "No school has this code. Check the invitation."],
    ["join", { code: "ABCDEFG0", alias: "Bo" }, 400, "Indiquez le code de huit caractères et votre pseudonyme."],
    ["create", { name: "\n", alias: "Bo" }, 400, "Un nom d’école et votre pseudonyme sont requis."],
    ["create", { name: "Deux", alias: "Bo", discoverable: "yes" }, 400, "Les réglages de la guilde sont invalides."],
    ["create", { name: "Merde", alias: "Bo" }, 400, "Ce texte contient un mot inapproprié. Il faut le changer."],
    [
      ...(["create", { name: "06 12 34 56 78", alias: "Bo" }, 400] as const),
      "Ce texte contient un numéro de téléphone, une adresse ou un lien. Il faut le changer.",
    ],
    ["answer", { lang: "zh" }, 409, "先加入一所学校，才能参加共同项目。"],
    ["mine", {}, 405, "Méthode non autorisée."],
    ["toString", {}, 404, "Fonction de l’académie introuvable."],
  ];
  // `toEqual` compares the whole reply, so a refusal with an additional field would fail here.
  for (const [action, body, status, error] of refusals)
    expect(await bo(action, body)).toEqual({ status, ok: false, beta: true, error });

  // Bo has sent seven requests to enter a school. Refused requests count too.
  for (let attempt = 8; attempt <= 12; attempt++) expect(await bo("join")).toMatchObject({ status: 400 });
  // The thirteenth attempt to enter is the first one over the limit. Leaving is counted separately
  // and still works.
  expect(await bo("join")).toMatchObject({ status: 429 });
  expect(await bo("leave")).toMatchObject({ status: 200 });
});

test("a change is confirmed only after it is on the disk", async () => {
  const server = await startServer();
  const ada = await enrol(server.post, "ada");
  const { school } = await ada("create", { name: "Une", alias: "Ada" });
  const file = join(server.dataDir, "academy-schools.json");
  const before = readFileSync(file, "utf8");
  await backupRankings(server.context);
  const [copy] = await listBackups(server.context);
  expect(readFileSync(join(server.dataDir, "backups", copy!), "utf8")).toBe(before);

  // A folder at the path of the temporary file makes the write fail, so the change cannot reach
  // the disk.
  mkdirSync(`${file}.tmp`);
  expect(await ada("leave")).toMatchObject({ status: 503 });
  // After the failure, the state in memory must match the untouched file: Ada is still in her
  // school.
  expect(await look(server, "ada")).toMatchObject({ school });
  expect(readFileSync(file, "utf8")).toBe(before);
  rmdirSync(`${file}.tmp`);
  // The same action succeeds once the obstacle is gone, so a failed write does not block later
  // changes.
  expect(await ada("leave")).toMatchObject({ status: 200, school: null });
});

test("a deleted player is removed from all records, while the deposits stay", async () => {
  const server = await startServer();
  const ada = await enrol(server.post, "ada");
  // The id is long because the file is searched for it as text further down. A short one such as
  // `bo` could turn up inside another word.
  const room = stockedRoom("player-bo", 5);
  const bo = await enrol(server.post, "player-bo", room);
  const { school } = await ada("create", { name: "Une", alias: "Ada" });
  const { id: schoolId, code } = school!;
  await bo("join", { code, alias: "Bo" });

  const gift = { schoolId, requestId: "r1", room, recipeId: "compass", quantity: 1 };
  const given = await bo("market-deposit", gift);
  expect(given).toMatchObject({ alreadyApplied: false, marketRoom: { workshop: { deposited: { compass: 1 } } } });
  const { marketRoom, school: seen } = given;
  // Continues from the first reply: the room after the deposit, the current revision of the school
  // and a new `requestId`. With `r1` again, it would repeat a known request.
  const help = { ...gift, requestId: "r2", room: marketRoom, schoolRevision: seen!.revision, questId: "exhibition" };
  expect(await bo("quest-contribute", help)).toMatchObject({ questEvent: { questId: "exhibition" } });
  expect(await look(server, "player-bo", "export")).toMatchObject({
    academy: { alias: "Bo", market: { requests: [{ id: "r1" }, { id: "r2" }] }, grandQuests: [{ contributed: 1 }] },
  });

  // An older copy of the room does not restore the deposited things.
  const account = { playerId: "player-bo", accountToken: "token-of-player-bo" };
  const { body } = await server.post("/api/account/sync", { ...account, profileData: { academyRoom: room } });
  // The synced room dates from before both gifts, yet the server answers with 2: one compass for
  // the market and one for the quest.
  expect(body).toMatchObject({ serverProfile: { academyRoom: { workshop: { deposited: { compass: 2 } } } } });

  await server.post("/api/account/delete", account);
  // Searches the whole file, so a trace in any kind of record would fail the test, not only one in
  // the list of members.
  expect(readFileSync(join(server.dataDir, "academy-schools.json"), "utf8")).not.toContain("player-bo");
  await server.close();
  const later = await startServer({ dataDir: server.dataDir });
  // The stock is 1 and not 2, because the second compass went to the quest.
  expect(await look(later, "ada")).toMatchObject({
    school: { members: [{ alias: "Ada" }], market: { stock: { compass: 1 } } },
  });
});

test("expired records are dropped without a request", async () => {
  const server = await startTimedServer();
  const ada = await enrol(server.post, "ada");
  await ada("create", { name: "Une", alias: "Ada" });
  expect(await ada("challenge", { projectId: "library", level: "ce1" })).toMatchObject({ challenge: { index: 0 } });
  vi.setSystemTime(Date.now() + 86_400_000);
  // The view already hides the expired challenge, although no sweep has run yet.
  expect(await look(server, "ada")).toMatchObject({ challenge: null });
  // Setting the clock fires no timer. This minute lets the sweep run, and the flush waits for its
  // result before the file is read.
  await server.pass(60_000);
  await server.server.flushPersistence();
  expect(JSON.parse(readFileSync(join(server.dataDir, "academy-schools.json"), "utf8"))).toMatchObject({
    challenges: [],
  });
});

test("a school whose master no longer plays passes to an active member, and the former master stays a member", async () => {
  const server = await startTimedServer();
  const [ada, bo, cy] = [
    await enrol(server.post, "ada"),
    await enrol(server.post, "bo"),
    await enrol(server.post, "cy"),
  ];
  const { school } = await ada("create", { name: "Une", alias: "Ada" });
  await bo("join", { code: school!.code, alias: "Bo" });
  await cy("join", { code: school!.code, alias: "Cy" });
  const day = 86_400_000;
  // Moves the clock, enrols only Cy again so that she alone counts as active, and lets one sweep
  // run. `guild-cancel` serves to read the school, since its reply contains the view.
  const pass = async (days: number) => {
    vi.setSystemTime(Date.now() + days * day);
    await enrol(server.post, "cy");
    await server.pass(60_000);
    await server.server.flushPersistence();
    return (await cy("guild-cancel")).school!;
  };
  // The limit is longer than the summer holidays.
  expect(await pass(182)).toMatchObject({ ownerId: "ada" });
  // Bo joined earlier than Cy, but has not played either.
  const led = await pass(1);
  expect(led).toMatchObject({ ownerId: "cy", yourRole: "master", members: [{ role: "member" }, {}, {}] });
  // A month later Cy is still active, so the sweep has nothing to pass on and the revision stays
  // the same.
  expect((await pass(30)).revision).toBe(led.revision);
});

/**
 * Writes the number in base 8 with four digits and turns each digit into a letter: 10 becomes
 * `0012` and then `AAAABBCD`. The codes are distinct and have eight characters up to 4095; from
 * 4096 on they would be longer.
 */
const codeOf = (i: number) =>
  `AAAA${i
    .toString(8)
    .padStart(4, "0")
    .replace(/./g, (digit) => "BCDEFGHJ"[Number(digit)]!)}`;

/**
 * Gives schools with one member each, every one a millisecond younger than the one before, so the
 * first is the oldest and the order of age has no ties.
 */
const foundedAt = (time: number, count: number) =>
  Array.from({ length: count }, (_, i) =>
    newSchool({ code: codeOf(i), name: "x" }, { playerId: `p${i}`, alias: "x" }, time + i),
  );

/** Starts a server with this stored state; `stored` reads its current file. */
async function openWith(state: Partial<AcademyState>) {
  // The file must be there before the server starts, since the state is read from it. `emptyState`
  // supplies the parts that a test does not name.
  const dataDir = emptyFolder();
  const file = join(dataDir, "academy-schools.json");
  writeFileSync(file, JSON.stringify({ ...emptyState(), ...state }));
  const server = await startServer({ dataDir });
  return { ...server, stored: () => JSON.parse(readFileSync(file, "utf8")) as AcademyState };
}

const WEEK = 7 * 86_400_000;

test("when the list is full of unused schools, a new school replaces the oldest of them", async () => {
  const schools = foundedAt(Date.now() - WEEK - 60_000, MAX_SCHOOLS);
  // The four oldest schools are each used in a different way: a contribution, a second member,
  // progress in a project and a deposit. The fifth is then the oldest unused one.
  const [played, joined, built, sells] = schools;
  played!.members[0]!.contributions = 1;
  joined!.members.push({ ...joined!.members[0]!, playerId: "friend", role: "member" });
  built!.projects.library.progress = 1;
  const gift = { playerId: "p3", recipeId: AcademyMarketRules.IDS[0]!, quantity: 1 };
  sells!.market = AcademyMarketRules.deposit(sells!.market, gift).market!;
  const { post, stored } = await openWith({ schools });
  const ada = await enrol(post, "ada");
  expect(await ada("create", { name: "Une", alias: "Ada" })).toMatchObject({ status: 200, school: { name: "Une" } });
  const ids = stored().schools.map(({ id }) => id);
  expect(ids).toHaveLength(MAX_SCHOOLS);
  // Of the unused schools, only the one without a change for the longest time is gone.
  expect(schools.slice(0, 6).map(({ id }) => ids.includes(id))).toEqual([true, true, true, true, false, true]);
});

test("an unused school is kept for a week", async () => {
  // The oldest school is a minute short of a week. With no school to replace, the full list
  // refuses the new one.
  const { post, stored } = await openWith({ schools: foundedAt(Date.now() - WEEK + 60_000, MAX_SCHOOLS) });
  const ada = await enrol(post, "ada");
  expect(await ada("create", { name: "Une", alias: "Ada" })).toMatchObject({ status: 503 });
  expect(stored().schools).toHaveLength(MAX_SCHOOLS);
});

test("a full queue of one guild does not block applications to another one", async () => {
  const [now, schools] = [Date.now(), foundedAt(Date.now(), 35)];
  for (const { management } of schools) Object.assign(management, { discoverable: true, recruitment: "approval" });
  // Thirty applications for each of the first 33 schools make 990, and the last ten go to the
  // school at index 33. The one at index 34 has none.
  const applications = Array.from({ length: 1000 }, (_, i) => ({
    ...{ id: `a${i}`, schoolId: schools[Math.floor(i / 30)]!.id, playerId: `q${i}`, alias: "x" },
    ...{ createdAt: now, expiresAt: now + 30 * 86_400_000 },
  }));
  const { post, stored } = await openWith({ schools, applications });
  const ada = await enrol(post, "ada");
  const apply = (place: number) => ada("join-public", { schoolId: schools[place]!.id, alias: "Ada" });
  expect(await apply(0)).toMatchObject({ status: 503 });
  expect(await apply(34)).toMatchObject({ status: 200, application: { schoolId: schools[34]!.id } });
  // Ada's application was accepted while the total stayed at 1000, so an earlier one made room for
  // it.
  expect(stored().applications).toHaveLength(1000);
});

test("one network address gets a limited share of a common resource", () => {
  // Two places per address: `a` and `b` take those of `school`, so `c` is refused there but
  // admitted from elsewhere. The list passed in already contains the newcomer, as it does in the
  // service. Once `a` is missing from the list, `school` holds only `b`, and `d` fits.
  const count = createAddressShare(2, "complet");
  const existing = ["a", "b", "c", "d"];
  for (const id of ["a", "b"]) count(existing, id, "school");
  expect(() => count(existing, "c", "school")).toThrow("complet");
  count(existing, "c", "elsewhere");
  // A removed entry frees its place.
  count(existing.slice(1), "d", "school");
});
