/*
 * Plays a stranger against a server full of data, and checks what he can read and what he can
 * change. `openSchool` fills the server through its own routes, so that an empty table cannot hide
 * a leak. The first test walks through the GET routes and uses the ids and codes found in the
 * answers for its next requests. The second sends the POST routes what a well-informed stranger
 * could know, without a valid token, and sorts the routes by their answers.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { SCHOOL_ACTIONS } from "../../rules/replies/academy-replies.ts";
import { startSchool } from "../classes/testing.ts";
import { listen } from "../testing.ts";

// All GET routes in the source code of the server, so that new ones are tested automatically.
const serverDir = join(import.meta.dirname, "..");
/**
 * The quote, colon and space at the end make the pattern match the keys of route tables, not a
 * path mentioned elsewhere.
 */
const lines = readdirSync(serverDir, { recursive: true, encoding: "utf8" })
  .filter((name) => name.endsWith(".ts") && !name.includes(".test."))
  .flatMap((name) => [...readFileSync(join(serverDir, name), "utf8").matchAll(/"GET (\/api\/[^"]+)": /g)]);
const paths = [...new Set(lines.map((match) => match[1]!)), "/api/conquest/state"];

/**
 * The index matters: `openSchool` gives each pupil a place, and `places` in the last test relies
 * on who is where.
 */
const PUPILS = Array.from({ length: 16 }, (_, i) => `pupil-${i}`);

/** A school with something in every table, and the answers that its members got when they created it. */
async function openSchool() {
  const started = await startSchool(["roy", ...PUPILS]);
  const { send, openClass, openFamily, pass, context } = started;
  const play = async (pupil: number, path: string, more: object = {}) => {
    const named = { playerName: `Nom${pupil}`, level: "cm1", alias: `Nom${pupil}`, ...more };
    const { status, body } = await send(PUPILS[pupil]!, path, named);
    expect([path, status, body["error"]]).toEqual([path, 200, undefined]);
    return body as { lobby: { id: string }; room: { code: string }; school: { code: string } };
  };
  await play(0, "matchmaking/join");
  await play(1, "matchmaking/join");
  const { lobby } = await play(2, "battle-royale/create");
  await play(3, `battle-royale/${lobby.id}/join`);
  await play(4, "permanent-rooms/cm1/join");
  await play(5, "permanent-rooms/cm1/join");
  const coop = (await play(7, "coop/create")).room.code;
  await play(6, "coop/join", { code: coop });
  const conquest = (await play(9, "conquest/create", { mode: "1v1" })).room.code;
  await play(8, "conquest/join", { code: conquest });
  const school = (await play(10, "academy/create", { name: "Étoiles" })).school.code;
  await play(11, "academy/join", { code: school });
  await pass(10_000);
  await play(10, "solo-rankings/submit", { score: 20 });
  await play(11, "ascension/submit", { correctes: 3, maxLevelIdx: 1 });
  const classId = await openClass("roy", PUPILS.slice(12, 14));
  const { familyId } = await openFamily("roy", [PUPILS[14]!]);
  await send("roy", "tournament/create", { classId });
  // `send` does not check its answer as `play` does, so this makes sure that the tournament
  // exists.
  expect(context.tournaments.size).toBe(1);
  return { ...started, lobby, coop, conquest, school, classId, familyId };
}

test("tells a stranger no player's id, on any route that he can find", async () => {
  const { url, lobby } = await openSchool();
  const asked = new Set<string>();
  const words = new Set(["all", "cm1"]);
  const ask = async (path: string) => {
    asked.add(path);
    const stream = await listen(url + path, { "x-real-ip": "203.0.113.9" });
    // Such routes may keep the answer open, and reading it to its end could wait forever. The
    // first event is enough here.
    if (/events|wait/.test(path) && stream.status === 200) {
      const first = JSON.stringify(await stream.next());
      stream.leave();
      return first;
    }
    stream.leave();
    return (await fetch(url + path, { headers: { "x-real-ip": "203.0.113.9" } })).text();
  };
  // Repeats until a round asks no new path; the -1 lets the first round run. Words found in one
  // round fill the names in the paths of the next, so the lobby's id from one answer leads to the
  // lobby's events.
  for (let found = -1; found !== asked.size; ) {
    found = asked.size;
    const next = paths.flatMap((path) => [...words].map((word) => path.replace(/:\w+/g, encodeURIComponent(word))));
    // A path without names comes out the same for each word, and the set removes the copies.
    for (const path of new Set(next)) {
      if (asked.has(path)) continue;
      const told = await ask(path);
      expect(`${path} ${told}`).not.toMatch(/"pupil-\d/);
      for (const [, word] of told.matchAll(/"(?:\w*[iI]d|\w*[cC]ode|host)":"([^"]+)"/g)) words.add(word!);
    }
  }
  // Without this, the test would also pass if the search had found nothing.
  expect(asked).toContain(`/api/battle-royale/${lobby.id}/events`);
});

// The fields of the page's requests, read from their types.
const repliesDir = join(serverDir, "../rules/replies");
const replies = readdirSync(repliesDir).map((name) => readFileSync(join(repliesDir, name), "utf8"));
const posts = new Set([
  ...replies.flatMap((text) => Array.from(text.matchAll(/"POST (\/api\/[^"]+)"/g), (match) => match[1]!)),
  ...SCHOOL_ACTIONS.map((action) => `/api/academy/${action}`),
]);

test("every route that writes asks a stranger for a token, however much he knows", async () => {
  const { url, send, codeOf, context, openClass, pass, classId, familyId, ...games } = await openSchool();
  const class2Id = await openClass("roy", [PUPILS[15]!]);
  const task = { classId, title: "Tables", operation: "addition", niveau: "cm1", style: "normal" };
  await send("roy", "homework/create", task);
  const { battleId } = (await send("roy", "class-battle/create", { class1Id: classId, class2Id })).body;
  const { roomCode } = (await send("roy", "rooms/create")).body;
  const wish = { studentId: PUPILS[12], recipientType: "school", recipientId: "roy", classId };
  const { requestId } = (await send(PUPILS[12]!, "homework-request", wish)).body;
  const firstOf = (table: ReadonlyMap<string, unknown>) => [...table.keys()][0]!;
  const [duel] = [...context.sharedRooms].find(([, { mode }]) => mode === "duel")!;
  // With this permission given, its absence cannot be the reason why a request for help is
  // refused.
  context.teacherClasses.get(classId)!.students[0]!.recoveryHelpAllowed = true;
  // One body holds the fields of all routes, so that none turns the stranger away for a missing
  // field before it asks for a token.
  const known = {
    ...{ ...task, class1Id: classId, class2Id, homeworkId: firstOf(context.homeworks), battleId, entry: { battleId } },
    ...{ ...wish, requestId, teacherId: "roy", parentId: "roy", childId: PUPILS[14], familyId, inviteCode: "ABC-234" },
    ...{ pairingCode: await codeOf(PUPILS[11]!, "class"), scope: "class", mode: "1v1", level: "cm1", school: "Ferry" },
    ...{ playerName: "Intrus", className: "Intrus", alias: "Intrus", parentLabel: "Papa", classe: "CM1 A" },
    ...{ score: 20, accuracy: 90, correctes: 9, total: 10, correct: true, maxLevelIdx: 1, xpDelta: 5 },
  };
  // Pairs each code with the index of the pupil to pose as, for example the coop room with pupil
  // 7, who created it.
  const places = Object.entries({
    ...{ [games.lobby.id]: 2, cm1: 4, [games.coop]: 7, [games.conquest]: 9, [games.school]: 10, [duel]: 0 },
    ...{ [firstOf(context.tournaments)]: 12, [String(roomCode)]: 13 },
  });

  const open = new Set<string>();
  const unproven = new Set(posts);
  const knock = async (accountToken?: string) => {
    for (const [code, i] of places)
      for (const path of posts) {
        // In the round without a token the field is undefined, and `JSON.stringify` leaves it out.
        const body = JSON.stringify({ ...known, code, playerId: PUPILS[i], accountToken });
        // Each place has an address of its own, so that the knocks do not add up to one rate
        // limit.
        const headers = { "x-real-ip": `10.0.${i}.1` };
        const answer = await fetch(url + path.replace(/:\w+/, code), { method: "POST", body, headers });
        const { ignored } = (await answer.json()) as Record<string, unknown>;
        if (answer.status === 200 && !ignored) open.add(path);
        // One 403 for any code proves that the route asks, just as one success is enough for
        // `open`. A route can therefore be both: leaving succeeds for a room that does not exist,
        // but was refused for another code.
        if (answer.status === 403) unproven.delete(path);
      }
  };
  await knock();
  // A round begins in the arena and in the permanent room.
  await send(PUPILS[15]!, `battle-royale/${games.lobby.id}/join`, { playerName: "Nom15" });
  await pass(25_000);
  await knock("invented");
  // Anybody may open a room, and leave a room that does not exist.
  expect([...open].sort()).toEqual(["/api/rooms/:code/leave", "/api/rooms/create"]);
  // If this fails for a new route, `known` may lack one of its fields. A recovery or help code is a proof by itself.
  const byCode = ["/api/account/recover", "/api/account/redeem-reset-code"];
  expect([...unproven].sort()).toEqual([...byCode, "/api/rooms/create"]);
});
