/*
 * Plays two long stories against a started server, in which four members share one school: first
 * exercises for a building and a guardian, then the market, a quest and the guild. `openSchool`
 * gives each player a function that adds the last seen school and revision, a new request id and
 * the player's current room to an action. A test can override each of these, which is how repeated
 * and outdated requests are made. The steps depend on their order, because each one builds on the
 * school that the earlier ones left.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { startServer } from "../testing.ts";
import type { AcademyState } from "./school-record.ts";
import { enrol, fullRoom } from "./testing.ts";

/** A school of four players. Each sends the revision of the last reply. */
async function openSchool() {
  const server = await startServer();
  // One object for all four players: a reply to Ada also updates the revision that Bo sends next.
  // A test that needs a fixed revision copies it with `...seen`.
  const seen = { schoolId: "", schoolRevision: 0 };
  let requests = 0;

  const enter = async (playerId: string) => {
    const send = await enrol(server.post, playerId, fullRoom(playerId, 9));
    // The room as the server last returned it, so that a deposit is still accounted for in the
    // player's next request.
    let room: unknown = fullRoom(playerId, 9);
    return async (action: string, body: object = {}) => {
      // `body` comes last, so that a test can replace the revision, the request id or the room.
      const reply = await send(action, { ...seen, requestId: `r${++requests}`, room, ...body });
      room = reply.marketRoom ?? room;
      // A refusal without a school and the null that an excluded player receives both leave `seen`
      // as it was, so the others can go on.
      if (reply.school) Object.assign(seen, { schoolId: reply.school.id, schoolRevision: reply.school.revision });
      return reply;
    };
  };
  type Player = Awaited<ReturnType<typeof enter>>;

  /** Reads the answers from the stored file, since no reply contains them. */
  const solutions = (challengeId: string): string[] => {
    // Relies on the store confirming a change only after writing it: once the reply with the
    // challenge has arrived, the file can be read.
    const state: AcademyState = JSON.parse(readFileSync(join(server.dataDir, "academy-schools.json"), "utf8"));
    return state.challenges.find(({ id }) => id === challengeId)!.questions.map(({ answer }) => String(answer));
  };
  const solve = async (player: Player, challengeId: string) => {
    // Gives `last` a reply before the loop and brings `seen` up to date. The school itself is not
    // meant to change.
    let last = await player("guild-cancel");
    // One after another, because each answer must carry the index of the current step, which the
    // previous answer has just raised.
    for (const [index, answer] of solutions(challengeId).entries())
      last = await player("answer", { challengeId, index, answer });
    return last;
  };
  // `aim` comes after the default level and can replace it, as the library does with `cm1`.
  const contribute = async (player: Player, action: string, aim: object) =>
    solve(player, (await player(action, { level: "ce1", ...aim })).challenge!.id);

  const [ada, bo, cy, di] = [await enter("ada"), await enter("bo"), await enter("cy"), await enter("di")];
  const { school } = await ada("create", { name: "Une", alias: "Ada" });
  const invitation = { code: school!.code, alias: "Ami" };
  // In turn, so that the members are listed as Ada, Bo, Cy, Di. The contributions compared at the
  // end of the first test rely on this order.
  for (const player of [bo, cy, di]) await player("join", invitation);
  return { ada, bo, cy, di, invitation, seen, solutions, solve, contribute };
}

/**
 * Used with `toEqual`, so a refusal that also carried a school or a challenge would fail.
 */
const refused = (status: number, error: string) => ({ status, ok: false, beta: true, error });

test("members raise a building and beat a guardian with exercises of their own", async () => {
  const { ada, bo, cy, di, solutions, solve, contribute } = await openSchool();
  const garden = { projectId: "garden", level: "ce1" };
  expect(await ada("challenge", garden)).toEqual(refused(409, "Terminez d’abord les bâtiments précédents de l’école."));

  const library = { projectId: "library", level: "cm1" };
  const { challenge } = await ada("challenge", library);
  const { id: challengeId, questions } = challenge!;
  // Compares the complete list of keys, so an `answer` that slipped into the reply would be
  // noticed.
  expect(Object.keys(questions[0]!).join()).toBe("id,prompt,operation,isStory,clue,choices");
  // Asking again for the same project and level returns the open challenge instead of new
  // questions. Another level is refused while it is open.
  expect((await ada("challenge", library)).challenge).toEqual(challenge);
  expect(await ada("challenge", { ...library, level: "cm2" })).toMatchObject({ status: 409 });

  const [solution] = solutions(challengeId);
  const first = { challengeId, index: 0, requestId: "first" };
  expect(await ada("answer", { ...first, answer: "abc" })).toEqual(
    refused(400, "Entrez un nombre ou une fraction valide."),
  );
  // A decimal comma is valid input, so this is a wrong answer and no error, and the index stays 0.
  // The request id "first" can be used again, because the malformed answer before it was refused.
  expect(await ada("answer", { ...first, answer: "4999,5" })).toMatchObject({ correct: false, index: 0 });
  const right = { ...first, requestId: "second", answer: solution };
  const result = { correct: true, index: 1, completed: false, explanation: expect.stringMatching(/./) };
  expect(await ada("answer", right)).toMatchObject(result);
  // The same id with the same content returns the first result: the index stays 1 and does not
  // move to 2. The same id with another answer is a conflict, and a new id with the old index
  // comes too late.
  expect(await ada("answer", right)).toMatchObject({ ...result, alreadyApplied: true });
  expect(await ada("answer", { ...right, answer: "4999,5" })).toMatchObject({ status: 409 });
  expect(await ada("answer", { ...right, requestId: "third" })).toEqual(
    refused(409, "Cette étape a déjà changé. Rechargez le défi pour continuer."),
  );
  // The challenge belongs to Ada, so Bo cannot answer it, not even with a request that was right
  // for Ada.
  expect(await bo("answer", right)).toMatchObject({ status: 410 });
  // Step 0 has been answered above, so the loop skips it.
  for (const [index, answer] of solutions(challengeId).entries())
    if (index) await ada("answer", { challengeId, index, answer });

  // Ada's challenge was the first contribution. Bo's and Cy's are the second and third, which
  // raise the library to level 1, reset its progress and open the garden.
  await contribute(bo, "challenge", library);
  const { school, ...built } = await contribute(cy, "challenge", library);
  expect(built).toMatchObject({ completed: true, challenge: { completed: true } });
  // The field must be absent and not just false, since only raids have it.
  expect(built).not.toHaveProperty("contributionApplied");
  expect(school!.projects).toMatchObject({ library: { level: 1, progress: 0, goal: 6 }, garden: { unlocked: true } });

  // The guardian needs four contributions. The fifth comes too late and does not count for the next round.
  const bramble = { raidId: "bramble", level: "ce1" };
  // Di opens this challenge during the first round but answers it only after the guardian has
  // fallen.
  const late = (await di("raid-challenge", bramble)).challenge!.id;
  for (const player of [ada, bo, cy]) await contribute(player, "raid-challenge", bramble);
  expect(await contribute(ada, "raid-challenge", bramble)).toMatchObject({
    ...{ contributionApplied: true, alreadyDefeated: false },
    school: { raids: { bramble: { round: 2, progress: 0, victories: 1 } } },
  });
  // Ada finished one building challenge and two against the guardian, Bo and Cy one of each, Di
  // only the late one: 3, 2, 2 and 1. So the late one counts for the member, though not for the
  // guardian.
  expect(await solve(di, late)).toMatchObject({
    ...{ contributionApplied: false, alreadyDefeated: true },
    school: { raids: { bramble: { progress: 0 } }, members: [3, 2, 2, 1].map((contributions) => ({ contributions })) },
  });
});

test("members sell things, decide on a quest and manage their guild", async () => {
  const { ada, bo, cy, di, invitation, seen } = await openSchool();
  await di("market-deposit", { recipeId: "compass", quantity: 2 });
  // The order asks for three compasses and two are there. The next deposit adds the missing one.
  expect(await cy("market-fulfill")).toEqual(
    refused(409, "La réserve commune ne contient pas encore tous les objets demandés."),
  );
  await di("market-deposit", { recipeId: "compass", quantity: 1 });
  // A copy of the current revision with a fixed id, so that the repetition below is identical
  // although `seen` has moved on.
  const order = { ...seen, requestId: "order" };
  // Cy makes the sale, but the 12 credits go to Di, who deposited all three compasses.
  expect(await cy("market-fulfill", order)).toMatchObject({ sale: { totalItems: 3, credits: { di: 12 } } });
  expect(await cy("market-fulfill", order)).toMatchObject({
    alreadyApplied: true,
    school: { market: { completed: 1 } },
  });
  // The id does not let another player share Cy's result: Bo gets a conflict instead of
  // `alreadyApplied`.
  expect(await bo("market-fulfill", order)).toMatchObject({ status: 409 });
  // The fern uses up the 12 credits from the sale and is equipped at once. The personal revision
  // becomes 1, which `market-equip` sends further down.
  expect(await di("market-buy", { itemId: "fern" })).toMatchObject({
    ...{ sale: null, personal: { equipped: { decor: "fern" }, revision: 1 } },
    school: { market: { personalCredits: 0 } },
  });
  expect(await di("market-upgrade", { kind: "counter" })).toMatchObject({ status: 403 });
  // The room must belong to the sender, and this one is Bo's.
  expect(await ada("market-deposit", { recipeId: "prism", quantity: 1, room: fullRoom("bo", 9) })).toMatchObject({
    status: 400,
  });

  // As an officer, Bo may later exclude a member and resolve the quest, which is refused to Cy.
  await ada("guild-role", { targetId: "bo", role: "officer" });
  const exhibition = { questId: "exhibition" };
  await bo("quest-contribute", { ...exhibition, recipeId: "compass", quantity: 2 });
  // Only one abacus is still needed. A surplus is refused as a whole and not cut down to what
  // fits.
  expect(await cy("quest-contribute", { ...exhibition, recipeId: "abacus", quantity: 2 })).toMatchObject({
    status: 409,
  });
  const opened = await cy("quest-contribute", { ...exhibition, recipeId: "abacus", quantity: 1 });
  expect(opened.questEvent).toEqual({
    id: expect.any(String),
    kind: "quest",
    ...exhibition,
    phase: 1,
    completed: false,
  });
  // Cy's room counts only the accepted abacus, neither the refused two nor Bo's compasses.
  expect(AcademyRules.WORKSHOP.deposits(opened.marketRoom)).toMatchObject({ compass: 0, abacus: 1 });

  // The vote of the excluded member no longer counts, which leaves one against one.
  await cy("quest-vote", { ...exhibition, choice: "stars" });
  await di("quest-vote", { ...exhibition, choice: "stars" });
  await ada("quest-vote", { ...exhibition, choice: "garden" });
  // An officer cannot exclude the master, but can exclude a plain member. The old invitation does
  // not let Di back in.
  expect(await bo("guild-kick", { targetId: "ada" })).toMatchObject({ status: 403 });
  expect(await bo("guild-kick", { targetId: "di" })).toMatchObject({ school: { members: { length: 3 } } });
  expect(await di("join", invitation)).toMatchObject({ status: 403 });
  // An excluded member keeps purchased rewards.
  expect(await di("market-equip", { itemId: "", kind: "decor", expectedRevision: 1 })).toMatchObject({
    ...{ school: null, personal: { owned: ["fern"], equipped: { decor: "" } } },
  });
  expect(await cy("quest-resolve", exhibition)).toMatchObject({ status: 403 });
  // With Di's vote, the stars would have won by two to one. At one vote each, the garden is
  // chosen.
  const decided = await bo("quest-resolve", exhibition);
  expect(decided).toMatchObject({
    questEvent: { phase: 2 },
    school: { grandQuests: { quests: [{ selectedChoice: { id: "garden" } }, {}] } },
  });

  const identity = { emblem: "moon", color: "gold" };
  const settings = { name: "Deux", description: "", discoverable: true, recruitment: "open" };
  await ada("guild-settings", { ...settings, identity });
  // Settings sent without an identity keep the stored one.
  expect(await ada("guild-settings", settings)).toMatchObject({ school: { name: "Deux", management: { identity } } });
  // Half an identity, a name of 49 characters and an empty recruitment are each refused.
  for (const wrong of [{ identity: { emblem: "moon" } }, { name: "x".repeat(49) }, { recruitment: "" }])
    expect(await ada("guild-settings", { ...settings, ...wrong })).toMatchObject({ status: 400 });

  // The repeated request of the former master is recognised before the permission is checked.
  const handover = { ...seen, requestId: "handover", targetId: "cy" };
  expect(await ada("guild-transfer", handover)).toMatchObject({ school: { ownerId: "cy", yourRole: "officer" } });
  expect(await ada("guild-transfer", handover)).toMatchObject({ alreadyApplied: true });
  // A new request, unlike the repeated one, is judged by Ada's present role, which is now officer.
  expect(await ada("guild-transfer", { targetId: "bo" })).toEqual(
    refused(403, "Seul le maître peut transmettre la direction de la guilde."),
  );
  // Revision 1 dates from before Ada changed from master to officer, so Bo's request is outdated
  // for this member.
  expect(await bo("guild-role", { schoolRevision: 1, targetId: "ada", role: "member" })).toEqual(
    refused(409, "Ce membre vient de changer de rôle ou de quitter la guilde."),
  );
});
