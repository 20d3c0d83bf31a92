/*
 * Plays the weekly war between schools through requests to a test server, with a clock that the
 * tests set to fixed dates. The shared setup starts on a Wednesday in week 2026-W10 and returns
 * helpers to set profiles, submit scores and read the public ranking or a pupil's own school.
 * Several tests close the server and open another on the same data directory, to check that
 * scores, ended weeks and victories survive a restart. Plays add up within a test, so the order of
 * the calls matters.
 */
import { expect, test } from "vitest";
import { errorOf, type Fields, startSchool } from "../classes/testing.ts";

const DAY = 86_400_000;
const WEDNESDAY = Date.UTC(2026, 2, 4, 9);
const PUPILS = ["lea", "tom", "zoe", "max"];

async function startWar(...args: Parameters<typeof startSchool>) {
  const server = await startSchool(...args);
  // Turns an absolute time into the jump that skip needs, so tests can name a date whatever time
  // has passed.
  const goTo = (time: number) => server.skip(time - Date.now());
  goTo(WEDNESDAY);
  const profile = (id: string, fields: Fields) => {
    // Replaces the whole profile, so fields from an earlier call are gone unless they are passed
    // again. Consent is given unless the fields say otherwise.
    server.context.rankings.get(id)!._syncedProfile = { schoolWarConsent: true, ...fields };
  };
  /** Plays ten seconds later, because the server refuses scores that follow too fast. */
  const play = (id: string, score: unknown, more: Fields = {}) => {
    server.skip(10_000);
    return server.send(id, "school-war/submit", { school: "Jaurès", classe: "cm2", deviceId: "a", score, ...more });
  };
  const standings = async (category = "all") => (await server.ask(`/api/school-war?category=${category}`)).body;
  const own = (id: string) => server.read(id, "school-war/my-school");
  return { ...server, goTo, profile, play, standings, own };
}

test("a school competes with the best score of each pupil in the week", async () => {
  const war = await startWar(PUPILS);
  const { play, standings, own, profile } = war;
  // The space and line break are there on purpose: the profiles must still match the "Jaurès" that
  // the plays send.
  for (const id of PUPILS) profile(id, { school: " Jaurès\n", studentName: `Prénom ${id}` });
  profile("tom", { school: "Jaurès", onlinePseudo: "Tomtom" });

  // One scorer is too few for the ranking, so the rank is 0 and no school is listed, although the
  // total already counts.
  expect((await play("lea", 50.5)).body).toEqual({
    ...{ ok: true, newBest: true, bestScore: 50.5, attemptsUsed: 1, attemptsLeft: 2, contribution: 50.5 },
    ...{ schoolTotal: 50.5, rank: 0, totalInCategory: 0, topSchools: [], category: "primaire" },
  });
  // A score sent as text is accepted, but 40 is below the best of 50.5 and changes nothing except
  // the attempts.
  expect((await play("lea", "40")).body).toMatchObject({ newBest: false, bestScore: 50.5, schoolTotal: 50.5 });
  for (const score of [60, 70]) await play("tom", score, { playerName: "Prénom tom" });
  // Zoe's 0 uses an attempt without making her a scorer, so the school stays out of the ranking.
  await play("zoe", 0, { playerName: "Prénom zoe" });
  expect((await standings())["totalSchools"]).toBe(0);
  // Max has not played, but his profile names the school: all four members are counted.
  expect((await own("max")).body).toMatchObject({
    ...{ registered: false, reason: "not_enough_players", school: "Jaurès", totalMembers: 4, contribution: 0 },
  });
  // Two pupils are in primary school and two in middle school: the younger ones decide.
  await play("max", 20, { playerName: "Maxou", classe: "6eme" });
  // The best scores 50.5 + 70 + 20 + 30 make 170.5, and divided by four players that is 42.6,
  // shown as 43. It is Zoe's second attempt because the 0 counted as one.
  expect((await play("zoe", 30, { playerName: "Prénom zoe", classe: "6eme" })).body).toMatchObject({
    ...{ rank: 1, totalInCategory: 1, category: "primaire", attemptsUsed: 2 },
    topSchools: [{ school: "Jaurès", category: "primaire", weeklyTotal: 170.5, playerCount: 4 }],
  });

  // The ranking of schools is public but has no names. Pupils of the school read the names that the players chose.
  const school = { school: "Jaurès", category: "primaire", playerCount: 4, weeklyTotal: 170.5, avgScore: 43 };
  const overview = await standings("primaire");
  expect(overview).toMatchObject({
    ...{ week: "2026-W10", today: { day: 3, id: "probleme" }, themes: { 0: { id: "contre_montre" } } },
    schools: [{ ...school, topScores: [70, 50.5, 30, 20] }],
  });
  expect(JSON.stringify(overview)).not.toMatch(/Prénom|Tomtom|Maxou/);
  expect((await standings("college"))["totalSchools"]).toBe(0);
  // Once Lea withdraws her consent, her name is blank for the others, while her 50.5 points stay
  // in the total.
  profile("lea", { school: "Jaurès", schoolWarConsent: false });
  expect((await own("zoe")).body).toMatchObject({
    ...{ registered: true, school, rank: 1, totalInCategory: 1, dailyAttempts: 2, contribution: 30 },
    myTopPlayers: [
      { playerName: "Tomtom", bestScore: 70 },
      { playerName: "", bestScore: 50.5 },
      { playerName: "Joueur", bestScore: 30 },
      { playerName: "Maxou", bestScore: 20 },
    ],
  });
  // Without a token the reply only asks for authentication; a wrong token, as in the next line, is
  // an error.
  expect((await war.ask("/api/school-war/my-school?playerId=zoe")).body["reason"]).toBe("authentication_required");
  expect((await war.read("zoe", "school-war/my-school", {}, "guessed")).status).toBe(403);

  await war.close();
  const later = await startWar([], { dataDir: war.dataDir });
  expect((await later.standings())["schools"]).toEqual(overview["schools"]);
  later.goTo(WEDNESDAY + 7 * DAY);
  expect(await later.standings()).toMatchObject({
    ...{ week: "2026-W11", totalSchools: 0, history: [{ week: "2026-W10", schools: [school] }] },
  });
});

test("the first day after the holidays counts for its week, even if the server restarts that night", async () => {
  const war = await startWar(PUPILS);
  for (const id of PUPILS) war.profile(id, { school: "Jaurès" });
  for (const id of PUPILS) await war.play(id, 50);
  // From Wednesday 4 March, 61 days lead to Monday 4 May, the first day of week 2026-W19.
  war.skip(61 * DAY);
  for (const id of PUPILS) await war.play(id, 20);
  await war.close();

  const { context, standings, skip } = await startWar([], { dataDir: war.dataDir });
  const weeks = () => context.schoolWarData.history.map(({ week, schools }) => `${week} ${schools[0]!.weeklyTotal}`);
  // The setup has put the clock back to 4 March, so 62 days lead to 5 May, the day after the last
  // plays. Their 4 × 20 = 80 points must still be the current scores.
  skip(62 * DAY);
  expect((await standings())["schools"]).toMatchObject([{ weeklyTotal: 80 }]);
  // Only W10 with 4 × 50 = 200 is in the history: the weeks of the holidays, in which nobody
  // played, leave no entry.
  expect(weeks()).toEqual(["2026-W10 200"]);
  skip(7 * DAY);
  expect((await standings())["schools"]).toEqual([]);
  expect(weeks()).toEqual(["2026-W10 200", "2026-W19 80"]);
});

test("allows three attempts for each school and UTC day", async () => {
  const { play, goTo } = await startWar(["lea"]);
  const used = async (more?: Fields) => {
    const { status, body } = await play("lea", 10, more);
    return [status, body["attemptsUsed"]];
  };
  expect([await used(), await used(), await used()]).toEqual([1, 2, 3].map((count) => [200, count]));
  expect((await play("lea", 99)).body).toEqual({ ok: false, error: "max_attempts", attemptsUsed: 3, maxAttempts: 3 });
  // The lower-case spelling is a different school, so its attempts start at 1 again.
  expect(await used({ school: "jaurès" })).toEqual([200, 1]);
  // Midnight UTC begins a new day within the same week, and the attempts start again.
  goTo(Date.UTC(2026, 2, 5));
  expect(await used()).toEqual([200, 1]);
});

test("refuses invalid scores, rude names and players without consent", async () => {
  const { play, profile, send, context } = await startWar(["lea", "tom"]);
  profile("tom", { schoolWarConsent: false });
  const cases: [string, Fields, string][] = [
    ["lea", { school: "" }, "400 Missing fields"],
    ["lea", { school: " \n" }, "400 no_school"],
    ["lea", { accountToken: "guessed" }, "403 Token invalide"],
    ["lea", { score: 10_001 }, "400 Score invalide"],
    [
      "lea",
      { school: "École des con.nards" },
      "400 Ce nom d’école contient un mot inapproprié. Corrige-le dans ton profil.",
    ],
    ["tom", {}, "403 consent_required"],
  ];
  // The score of 10 is valid, so each case fails only for the field it changes or, for Tom, for
  // the missing consent.
  for (const [id, more, error] of cases) expect(errorOf(await play(id, 10, more))).toBe(error);
  expect(context.schoolWarData.scores.size).toBe(0);
  // A place name that merely contains a rude word must be accepted.
  expect((await play("lea", 10, { school: "Collège de Bitche" })).status).toBe(200);
  // Sent directly instead of with play, so the ten seconds between scores are missing and the
  // server answers 429.
  expect((await send("lea", "school-war/submit", { school: "x", deviceId: "a" })).status).toBe(429);
  // Lea has already played on device "a", so a second device is refused.
  expect((await play("lea", 10, { deviceId: "b" })).status).toBe(409);
});

test("counts the weeks that a school has won, and remembers its best player", async () => {
  const { play, goTo, own, profile, close, dataDir } = await startWar(PUPILS);
  for (const id of PUPILS) profile(id, { school: "Jaurès" });
  for (let week = 0; week < 14; week++) {
    goTo(WEDNESDAY + week * 7 * DAY);
    // Tom scores 50, Lea 49 and Zoe 48 every week, so the school always has enough players and Tom
    // is always its best.
    for (const [place, id] of ["tom", "lea", "zoe"].entries()) await play(id, 50 - place);
  }
  // Fourteen weeks were played, but the last is still running, so only 13 are won.
  expect((await own("tom")).body).toMatchObject({ victories: 13, wasBest: true });
  expect((await own("max")).body).toMatchObject({ victories: 13, wasBest: false });
  await close();
  const later = await startWar([], { dataDir });
  // The fourteenth week ends only after the restart and must still be counted. Nobody has played
  // in the new week, so the school is not registered.
  later.goTo(WEDNESDAY + 14 * 7 * DAY);
  expect((await later.own("tom")).body).toMatchObject({ victories: 14, wasBest: true, registered: false });
  expect((await later.own("lea")).body).toMatchObject({ wasBest: false, ownVictories: 14 });
  // Max sees the 14 victories of his school, but he never scored in a winning week and has none of
  // his own.
  expect((await later.own("max")).body).toMatchObject({ victories: 14, ownVictories: 0 });
});
