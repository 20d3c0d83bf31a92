/*
 * Plays whole tournaments through the HTTP routes, from creation to the last match. startClass
 * sets up a teacher, "roy", with a class of pupils and returns helpers that create, submit, read
 * and let a round run out. The draw is random, so the tests take the players from the returned
 * order instead of naming them. They cover the names and ids that each reader sees, rounds that
 * end by results or by deadline, and the limits on who may take part and how many tournaments may
 * exist.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "../classes/testing.ts";
import type { Tournament } from "../state/class-records.ts";
import type { publicTournament } from "./tournament-view.ts";

type View = ReturnType<typeof publicTournament>;
type Match = View["rounds"][number]["matches"][number];

const HOUR = 3_600_000;
/**
 * endRound moves the clock by this much, so it must not be shorter than a round on the server.
 */
const ROUND = 48 * HOUR;

async function startClass(pupils: readonly string[]) {
  const school = await startSchool(["roy", ...pupils]);
  const { send, read, context } = school;
  const classId = await school.openClass("roy", []);
  const join = (playerId: string) => ({ playerId, playerName: "", addedAt: "" });
  // The pupils go straight into the class with an empty name, so a shown name has to come from
  // their profile or from their place in the draw.
  context.teacherClasses.get(classId)!.students.push(...pupils.map(join));
  const create = (more: Fields = {}) => send("roy", "tournament/create", { classId, ...more });
  const start = async () => (await create()).body["tournament"] as View;
  // The player may be null in the type because the ids in a view can be null for an empty slot.
  const submit = (id: string, player: string | null, score: number, accuracy = 0) =>
    send(player!, `tournament/${id}/submit`, { score, accuracy });
  // Only the list for a pupil carries myMatch, so the request must not count as one from a
  // teacher.
  const listOf = async (playerId: string) =>
    (await read(playerId, "tournament/list", { teacherId: "" })).body["tournaments"] as (View & { myMatch: Match })[];
  const show = (id: string, playerId = "roy") => read(playerId, `tournament/${id}`);
  const seen = async (id: string) => (await show(id)).body["tournament"] as View;
  /** Waits until the deadline of the round. The clock jumps ahead of the timers, which check again within an hour. */
  const endRound = async () => {
    school.skip(ROUND);
    await school.pass(HOUR);
  };
  return { ...school, classId, create, start, submit, listOf, show, seen, endRound };
}

const pairs = ({ rounds }: View, round: number) =>
  rounds[round]!.matches.map(({ playerA, playerB }) => [playerA, playerB]);

test("three pupils play until one has won", async () => {
  const { context, start, submit, listOf, seen, show, send, read } = await startClass(["lea", "tom", "zoe"]);
  context.rankings.get("lea")!._syncedProfile = { studentName: "Léa", onlinePseudo: "Lynx7" };
  // The surname looks like an insult, so the class reads the pseudonym.
  context.rankings.get("tom")!._syncedProfile = { studentName: "Tom Nègre", onlinePseudo: "Panda8" };
  // "Joueur" is one of the placeholders and does not count as a name, so this pupil is shown with
  // the number of their place.
  context.rankings.get("zoe")!.playerName = "Joueur";
  const tournament = await start();
  const { id, players } = tournament;
  // The order of the players is their seed, so "first" is the one who skips the first round.
  const [first, second, third] = players.map(({ playerId }) => playerId) as [string, string, string];
  expect(tournament).toMatchObject({
    teacherName: "Enseignant",
    status: "active",
    operation: "melange",
    winnerName: null,
  });
  const names = Object.fromEntries(players.map(({ playerId, playerName }) => [playerId, playerName]));
  expect(names).toEqual({ lea: "Lynx7", tom: "Panda8", zoe: expect.stringMatching(/^Joueur \d$/) });
  // Three players need 4 slots, which leaves one place without an opponent.
  expect(pairs(tournament, 0)).toEqual([
    [first, null],
    [second, third],
  ]);
  expect(tournament.rounds[0]).toMatchObject({ totalRounds: 2, matches: [{ nameB: "(bye)", winnerId: first }, {}] });
  expect(errorOf(await submit(id, first, 10))).toBe("400 Aucun match en cours pour toi");
  expect((await listOf(first))[0]!.myMatch).toBeNull();
  const { myMatch } = (await listOf(second))[0]!;
  // A player's view contains no other player's id.
  expect(myMatch).toMatchObject({ playerA: second, playerB: "place_3" });
  // Both pupils see the same match, and only the hidden id differs.
  expect((await listOf(third))[0]!.myMatch).toEqual({ ...myMatch, playerA: "place_2", playerB: third });

  expect((await submit(id, third, 80, 70)).status).toBe(200);
  expect(errorOf(await submit(id, third, 99))).toBe("400 Score deja soumis");
  // The refused score does not use up the attempt, since the same pupil submits a valid one below.
  expect(errorOf(await submit(id, second, 1e9))).toBe("400 Score invalide");
  // One result is in and one is missing, so the round stays open.
  expect((await seen(id)).currentRound).toBe(0);
  // The scores are equal, so the better accuracy wins.
  await submit(id, second, 80, 90);
  const next = await seen(id);
  expect(next.rounds[0]!.matches[1]).toMatchObject({ winnerId: second, scoreA: 80, accuracyB: 70, status: "finished" });
  expect(pairs(next, 1)).toEqual([[first, second]]);
  // Each match draws its own questions, so the final does not repeat those of the first round.
  expect(next.rounds[1]!.matches[0]!.seedQuestions).not.toBe(myMatch.seedQuestions);

  // The second player submits first and still loses, 50 to 60, so the order of arrival does not
  // matter.
  await submit(id, second, 50);
  await submit(id, first, 60);
  const end = await seen(id);
  expect(end).toMatchObject({ status: "finished", winner: first, endedAt: new Date().toISOString() });
  expect(end.winnerName).toBe(players[0]!.playerName);
  expect(await listOf(first)).toMatchObject([{ id, myMatch: null }]);
  expect(errorOf(await submit(id, first, 10))).toBe("400 Tournoi termine");
  // The finished tournament must leave no timer behind.
  expect(context.tournamentTimers.size).toBe(0);

  const remove = (teacherId: string, more?: Fields) => send(teacherId, `tournament/${id}/delete`, more);
  // A pupil and the right teacher with a wrong token get the same answer.
  expect(errorOf(await remove("lea"))).toBe("403 Action non autorisee");
  expect(errorOf(await remove("roy", { accountToken: "x" }))).toBe("403 Action non autorisee");
  expect((await remove("roy")).status).toBe(200);
  expect(errorOf(await show(id))).toBe("404 Tournoi introuvable");
  expect((await read("roy", "tournament/list")).body["tournaments"]).toEqual([]);
});

test("tells two pupils with one first name apart", async () => {
  const { context, start } = await startClass(["lea", "tom"]);
  // Neither pupil has a pseudonym, so both fall back to the same first name and need a number.
  for (const id of ["lea", "tom"]) context.rankings.get(id)!._syncedProfile = { studentName: "Léa" };
  const { players, rounds } = await start();
  expect(players.map(({ playerName }) => playerName)).toEqual(["Léa", "Léa 2"]);
  expect(rounds[0]!.matches[0]).toMatchObject({ nameA: "Léa", nameB: "Léa 2" });
});

// Five players fill 8 slots: seeds 0 to 2 advance at once, and seeds 3 and 4 play the only real
// match.
test("goes on without pupils who do not play", async () => {
  const { start, submit, seen, endRound, pass, context } = await startClass(["a", "b", "c", "d", "e"]);
  const { id, players } = await start();
  const seeds = players.map(({ playerId }) => playerId);
  // The timer looks once within this hour and must leave the round open.
  await pass(HOUR);
  // A result of 0 is enough to beat an opponent who never plays.
  await submit(id, seeds[4]!, 0);
  expect((await seen(id)).currentRound).toBe(0);
  await endRound();
  const second = await seen(id);
  // The missing score is filled in with 0, while submittedA and accuracyA still show that this
  // pupil did not play.
  expect(second.rounds[0]!.matches[3]).toMatchObject({
    winnerId: seeds[4],
    scoreA: 0,
    submittedA: false,
    accuracyA: null,
  });
  expect(pairs(second, 1)).toEqual([
    [seeds[0], seeds[1]],
    [seeds[2], seeds[4]],
  ]);
  // The next round has its full time again.
  expect(Date.parse(second.rounds[1]!.deadline)).toBeGreaterThan(Date.now() + ROUND - 2 * HOUR);
  // Nobody plays in the last two rounds, so each deadline lets chance decide.
  await endRound();
  await endRound();
  const end = await seen(id);
  expect(end).toMatchObject({ status: "finished", currentRound: 2 });
  // Either finalist may have won, so the test only asks for one of the two.
  expect(pairs(end, 2)[0]).toContain(end.winner);
  expect(context.tournamentTimers.size).toBe(0);
});

test("only admits the class, and allows one tournament at a time", async () => {
  const { context, classId, create, start, submit, listOf, show, openClass, send, endRound } = await startClass([
    "lea",
    "tom",
  ]);
  const { id } = await start();
  expect(errorOf(await create())).toBe("400 Un tournoi est deja en cours pour cette classe");
  // The class exists but belongs to another teacher, which looks the same as a missing class.
  expect(errorOf(await send("lea", "tournament/create", { classId }))).toBe("404 Classe introuvable");
  const alone = await openClass("roy", ["lea"]);
  expect(errorOf(await create({ classId: alone }))).toBe("400 Au moins 2 eleves requis");

  // The pupil stays in the tournament's list of players but loses access, because each request
  // also checks the class.
  await send("roy", "classes/remove-student", { classId, playerId: "tom" });
  expect(errorOf(await show(id, "tom"))).toBe("403 Ce tournoi ne fait pas partie de ta classe.");
  expect(errorOf(await submit(id, "tom", 10))).toBe("403 Non inscrit a ce tournoi");
  expect([await listOf("tom"), (await listOf("lea")).length]).toEqual([[], 1]);

  const { tournaments } = context;
  // Copies are put straight into the map, without a timer and for a class that does not exist, so
  // only the limits see them.
  const other = (status: Tournament["status"]) => (i: number) =>
    tournaments.set(`${status}${i}`, { ...tournaments.get(id)!, id: `${status}${i}`, classId: "gone", status });
  // Together with the first tournament, these make 10 active ones. The new class has none itself,
  // so the refusal comes from the teacher's limit.
  for (let i = 0; i < 9; i++) other("active")(i);
  const large = await openClass("roy", ["lea", "tom"]);
  expect(errorOf(await create({ classId: large }))).toBe("400 Trop de tournois actifs");
  // Only the real tournament has a timer. It ends with its single round and leaves 9 active ones,
  // so there is room for one more.
  await endRound();
  for (let i = 0; i < 60; i++) other("finished")(i);
  expect((await create({ classId: large })).status).toBe(200);
  // The first tournament and the 60 copies make 61 finished ones, of which the oldest 11 are
  // deleted. That leaves 9 active, 50 finished and the new one.
  expect(tournaments.size).toBe(9 + 50 + 1);
});
