/*
 * Checks the solo, climb, league and badge rankings through the requests that players send. Each
 * test starts its own school with a few accounts and moves the clock with skip, both to pass the
 * waiting time between games and to reach a new day or week. Scores build up within a test, so
 * later figures depend on the earlier submissions, including the refused ones that must add
 * nothing.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "../classes/testing.ts";

const DAY = 86_400_000;

const rows = (body: Fields) =>
  (body["rankings"] as Fields[]).map(({ playerName, score }) => `${playerName} ${String(score)}`);

test("adds up solo scores, and restarts every day and week", async () => {
  const { send, ask, read, skip, openClass } = await startSchool(["lea", "tom", "zoe"]);
  // Moves to a Monday, so that one more day stays in the same week. On a Monday the inner
  // remainder is 0 and the clock moves 7 days; on a Sunday it is 6 and the clock moves 1 day.
  skip((7 - ((new Date().getUTCDay() + 6) % 7)) * DAY);
  const play = (id: string, score: unknown, more: Fields = {}) =>
    send(id, "solo-rankings/submit", { score, playerName: `Nom ${id}`, school: "Jaurès", ...more });
  const best = async (query: string) => rows((await ask(`/api/solo-rankings?${query}`)).body);

  expect((await play("lea", 100)).body).toEqual({ ok: true, soloScore: 100, totalScore: 100 });
  // Sent at once after the first game, so it is refused and its 50 points are not added.
  expect(errorOf(await play("lea", 50))).toBe("429 Trop rapide — patiente quelques secondes.");
  expect(errorOf(await play("tom", 10_001))).toBe("400 Score invalide");
  // Names are compared without regard to case.
  expect(errorOf(await play("tom", 5, { playerName: "NOM LEA" }))).toBe(
    "409 Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.",
  );
  expect((await play("tom", 5, { accountToken: "stolen" })).status).toBe(403);
  // Accepted at once, so the refused attempts above did not start the waiting time.
  await play("tom", 100);
  await play("zoe", 100.5);
  // Tom also has 100 points but played after lea, and the limit of 2 cuts him off.
  expect(await best("limit=2")).toEqual(["Nom zoe 100.5", "Nom lea 100"]);

  skip(DAY);
  await play("tom", 1);
  expect(await best("period=daily&limit=abc")).toEqual(["Nom tom 1"]);
  // The two games of the week give 100 + 1, and a limit of 0 still lists one row.
  expect(await best("period=weekly&limit=0")).toEqual(["Nom tom 101"]);
  skip(7 * DAY);
  expect(await best("period=weekly")).toEqual([]);
  const classId = await openClass("lea", ["tom"]);
  // The class view reports 0 for the ended week, while the public page below still gives the
  // stored 101 until the next game.
  expect((await read("lea", "classes/student-progress", { classId, playerId: "tom" })).body).toMatchObject({
    ...{ totalScore: 101, weeklyScore: 0 },
  });
  const { body } = await ask("/api/solo-rankings/tom");
  expect(body).toMatchObject({ weeklyScore: 101, totalScore: 101, gamesPlayed: 2, position: 1, totalPlayers: 3 });
  // Every game was sent with a school, and neither public reply may repeat it.
  expect(JSON.stringify([body, (await ask("/api/solo-rankings")).body])).not.toContain("Jaurès");
  expect((await ask("/api/solo-rankings/nobody")).status).toBe(404);
  // The first game of the new week restarts the weekly score at 7, while the total grows from 101
  // to 108.
  await play("tom", 7);
  expect((await ask("/api/solo-rankings/tom")).body).toMatchObject({ weeklyScore: 7, totalScore: 108 });
});

test("counts all points of good games in a row", async () => {
  const { send, skip } = await startSchool(["lea"]);
  const play = async () => (await send("lea", "solo-rankings/submit", { score: 9000, playerName: "Léa" })).body;
  expect(await play()).toMatchObject({ soloScore: 9000, totalScore: 9000 });
  skip(60_000);
  // The limit for one game does not apply to the sum, so the total can pass 10,000.
  expect(await play()).toMatchObject({ soloScore: 9000, totalScore: 18_000 });
});

test("ranks the best climb of each player, up to the highest possible score", async () => {
  const { send, ask, skip, context } = await startSchool(["lea", "tom"]);
  // This name, without its spaces, is shown for tom instead of the submitted one. Lea has none,
  // and her rude name becomes "Joueur".
  context.rankings.get("tom")!._syncedProfile = { onlinePseudo: " TomTom " };
  const climb = (id: string, score: number, more: Fields = {}) =>
    send(id, "ascension/submit", { score, playerName: "con", maxLevelLabel: "Concours", ...more });
  const best = async (query = "") => (await ask(`/api/ascension/rankings?${query}`)).body;

  expect((await climb("lea", 30_000, { maxLevelIdx: 15 })).body).toMatchObject({ weeklyRank: 1, allTimeRank: 1 });
  expect((await climb("tom", 100_000)).status).toBe(400);
  // The score counts although the label is refused; the label is shown as "?".
  expect((await climb("tom", 40_000, { maxLevelLabel: "Merde" })).body).toMatchObject({ weeklyRank: 1 });
  skip(5000);
  // A lower climb leaves the best score and its level alone, but it does raise gamesPlayed to 2.
  expect((await climb("lea", 20, { maxLevelIdx: 2 })).body).toMatchObject({ weeklyScore: 30_000, weeklyRank: 2 });
  const { rankings, week } = await best("limit=500");
  expect(rankings).toMatchObject([
    { playerName: "TomTom", score: 40_000, maxLevelLabel: "?" },
    { playerName: "Joueur", score: 30_000, maxLevel: 11, maxLevelLabel: "Concours", gamesPlayed: 2 },
  ]);

  skip(7 * DAY);
  expect(await best()).toMatchObject({ rankings: [], week: expect.not.stringMatching(String(week)) });
  // The weekly best starts again from this climb, while the best of all time keeps the 30,000
  // points.
  expect((await climb("lea", 20, { maxLevelIdx: 2 })).body).toMatchObject({
    ...{ weeklyScore: 20, weeklyRank: 1, allTimeScore: 30_000, allTimeRank: 2 },
  });
  expect((await best("period=all"))["rankings"]).toMatchObject([{ score: 40_000 }, { score: 30_000, maxLevel: 11 }]);
});

test("places a player in a league, and limits the experience added at once", async () => {
  const { send, read } = await startSchool(["lea"]);
  const earn = async (xpDelta: unknown) => (await send("lea", "league/submit-xp", { xpDelta })).body;
  // Text instead of a number changes nothing, and the reply says so.
  expect(await earn("abc")).toEqual({ ok: true, noop: true });
  // Too little to give a whole point, yet it is enough to place the player in a league.
  expect(await earn(0.3)).toMatchObject({ league: { myXp: 0, tier: "bronze", players: [{ playerName: "Nom lea" }] } });
  await earn(5000);
  // Of the 5000 points sent only 1000 are added.
  expect((await read("lea", "league/me")).body["league"]).toMatchObject({ myXp: 1000, myRank: 1 });
  expect((await read("lea", "league/me", {}, "stolen")).status).toBe(403);
});

// Only existing badges count: b has two, c and a have one each and are ordered by 9 against 5
// experience, and d has none and is not listed.
test("ranks players by existing badges, then by experience, and ignores invented data", async () => {
  const { context, ask } = await startSchool(["a", "b", "c", "d"]);
  const invented = Array.from({ length: 200 }, (_, i) => `mine_${i}`);
  const profiles = {
    a: { badges: ["combo_5", ...invented], xp: 5 },
    b: { badges: ["combo_5", "tour_ce1"] },
    c: { badges: ["combo_5"], xp: 9 },
    d: { badges: invented },
  };
  // The profiles are set directly on the accounts, so the ranking itself has to filter the
  // invented values.
  for (const [id, profile] of Object.entries(profiles))
    context.rankings.get(id)!._syncedProfile = {
      ...{ ...profile, school: "Jaurès", gender: "F" },
      ...{ nationality: "Écris-moi", activeTitle: "Bande de nuls" },
    };
  const { body } = await ask("/api/badge-rankings");
  expect((body["rankings"] as Fields[]).map(({ playerName }) => playerName)).toEqual(["Nom b", "Nom c", "Nom a"]);
  expect((body["rankings"] as Fields[])[1]).toMatchObject({ badgeCount: 1, xp: 9, level: 1, gender: "F", school: "" });
  // Searching the whole text of both replies also finds the invented words in a field that no
  // other check names.
  expect(JSON.stringify([body, (await ask("/api/rankings")).body])).not.toMatch(/Écris-moi|Bande de nuls/);
});
