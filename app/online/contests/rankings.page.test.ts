/*
 * Checks the ranking screens and the sending of solo scores against replies prepared in the test.
 * The ranking tests first set the replies with `answerWith`, then open a screen and read the drawn
 * text and table rows. The requests made on the way collect in `sent`, which shows when nothing
 * may reach the server. Page, requests, settings and profile are set anew before each test, so a
 * test changes only what it needs. The last test replaces the client method instead of `fetch` and
 * moves the clock by hand.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { requestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import "../home/online-home.ts";
import { menuClassementBadges } from "./badge-ranking.ts";
import { menuClassementEnLigne } from "./rating-ranking.ts";
import { menuClassementSolo } from "./solo-ranking.ts";
import { submitSoloScore } from "./solo-score.ts";

/**
 * Maps a path to the fields of its reply; `ok: true` is added when it is sent.
 */
type Replies = Record<string, object>;
/**
 * Emptied through its length, because the constant array is shared by all tests.
 */
const sent: { path: string; body: Record<string, unknown> }[] = [];

/** Paths without a reply are answered with 404. */
function answerWith(replies: Replies): void {
  // A second call within a test replaces the earlier replies, which lets one test open the same
  // screen with different data.
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url, init) => {
    const path = new URL(String(url)).pathname;
    sent.push({ path, body: JSON.parse(String(init?.body ?? "{}")) });
    // Answered before the lookup, so that tests need not list it; the request is still recorded in
    // `sent`.
    if (path === "/api/account/sync") return Response.json({ ok: true });
    const reply = replies[path];
    return reply ? Response.json({ ok: true, ...reply }) : Response.json({ ok: false, error: "no" }, { status: 404 });
  });
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  sent.length = 0;
  // With these settings the screens may ask the server. Tests of a blocked state change a single
  // one of them afterwards.
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, parentBlockOnline: false });
  saveProfile({ playerId: "player_me0000000000", onlinePseudo: "Léa", studentName: "Léa" });
});

const text = () => document.getElementById("app")!.innerText;
/**
 * White space is collapsed so that patterns can match a whole row. A separator is a table row too
 * and is counted here.
 */
const rows = () =>
  [...document.querySelectorAll("tbody tr")].map((row) => row.textContent!.replace(/\s+/g, " ").trim());
/**
 * Carries the fields of all three rankings at once. Position 1 gets 1499 points, and `part` comes
 * last so that it can override anything. The tags in the name and the unknown nationality and
 * title probe how odd data is shown.
 */
const player = (position: number, part = {}) => ({
  ...{ playerId: `p${position}`, playerName: `<b>N${position}</b>`, position, nationality: "xx", activeTitle: "odd" },
  ...{ elo: 1500 - position, wins: 2, losses: 1, score: 90, gamesPlayed: 3, badgeCount: 9, level: 4, gender: "" },
  ...part,
});

test.each([
  ["duels", () => menuClassementEnLigne("weekly"), "Aucun duel cette semaine"],
  ["solo", () => menuClassementSolo(), "Aucun score pour le moment"],
  ["badges", () => menuClassementBadges(), "Joue en ligne pour apparaître"],
])("a player without any game sees the ranking of %s", async (_, open, invitation) => {
  const empty = { rankings: [], totalPlayers: 0 };
  answerWith({ "/api/rankings": empty, "/api/solo-rankings": empty, "/api/badge-rankings": empty });
  await open();
  expect(text()).toContain(invitation);

  // None of these ids is the player's own, and the request for the own standing gets a 404, so no
  // row may be marked.
  const rankings = [1, 2, 3, 4].map((position) => player(position));
  const list = { rankings, totalPlayers: 4 };
  answerWith({ "/api/rankings": list, "/api/solo-rankings": list, "/api/badge-rankings": list });
  await open();
  expect([rows().length, document.querySelectorAll("tr.is-me").length]).toEqual([4, 0]);
  // The tags must be readable as text, which shows that the name was escaped.
  expect(rows()[3]).toMatch(/^4 .*<b>N4<\/b>/);
  expect(text().search(/Rangs|Points par niveau/), "what points are worth").toBeLessThan(text().indexOf("N1"));
  expect(text()).not.toMatch(/undefined|NaN/);

  // The earlier openings have filled the list; without this the check for no requests would fail.
  sent.length = 0;
  saveSettings({ parentBlockOnline: true });
  await open();
  expect(text()).toContain("désactivé par un parent");
  expect(sent).toEqual([]);
});

test("a player too far down for the list has a row below it", async () => {
  // `weekly: null` means no duel this week, so the overall 990 points and place 150 must appear
  // under the overall heading.
  const own = player(150, { playerId: viewData().profile.playerId, elo: 990, totalPlayers: 200, weekly: null });
  const rankings = [player(1), player(2)];
  answerWith({ "/api/rankings": { rankings, totalPlayers: 200 }, [`/api/rankings/${own.playerId}`]: own });
  await menuClassementEnLigne("weekly");
  // After the two listed players come the separator and the own row, four table rows in all.
  expect(rows().slice(2)).toEqual(["···", expect.stringMatching(/^150 .*990.*2V\/1D$/)]);
  expect(text()).toContain("990 pts — #150 sur 200");
  expect(text()).not.toMatch(/Ton classement cette semaine/i);

  // Now the player is in the list, so the existing row is marked and none is added.
  answerWith({ "/api/rankings": { rankings: [player(1), own] }, [`/api/rankings/${own.playerId}`]: own });
  await menuClassementEnLigne();
  expect([rows().length, document.querySelectorAll("tr.is-me").length]).toEqual([2, 1]);
});

test("a player outside the list of the week sees the points of this week, without a place or older points", async () => {
  // Only `Date` is faked; real timers keep running. The moment is late on a Wednesday in UTC.
  vi.useFakeTimers({ now: Date.parse("2027-01-06T23:00:00Z"), toFake: ["Date"] });
  const { playerId } = viewData().profile;
  const record = { playerId, playerName: "Léa", position: 130, totalScore: 900, gamesPlayed: 7 };
  // The week began on this week's Monday, so 272 still counts. The day is the Tuesday before, so
  // 60 is out of date.
  const periods = { weeklyScore: 272, weekStart: "2027-01-04", dailyScore: 60, dayStart: "2027-01-05" };
  answerWith({
    "/api/solo-rankings": { rankings: [player(1)], totalPlayers: 1 },
    [`/api/solo-rankings/${playerId}`]: { ...record, ...periods },
  });
  const own = () => document.querySelector<HTMLElement>(".own-standing")!.innerText;
  await menuClassementSolo("weekly");
  expect(own()).toContain("272 pts • 7 parties en tout");
  // Position 130 belongs to the overall ranking and must not pass for a place in the week.
  expect(own()).not.toContain("#");
  expect(rows().at(-1)).toMatch(/^– .*Léa.*272.*7$/);
  await menuClassementSolo("daily");
  expect(own()).toContain("Joue en solo pour entrer");
  expect(rows()).toHaveLength(1);
  vi.useRealTimers();
});

test("a full list shows how many badges are missing", async () => {
  // Two badges against 9 for the last of the hundred: 10 are needed to pass that player, hence 8
  // more.
  saveData({ ...loadData(), badges: ["a", "b"].map((id) => ({ id, date: "" })) });
  const hundred = Array.from({ length: 100 }, (_, i) => player(i + 1));
  answerWith({ "/api/badge-rankings": { rankings: hundred } });
  await menuClassementBadges();
  expect(text()).toContain("Encore 8 badges pour entrer dans le top 100 !");
});

test("a ranking that arrives late does not replace the next screen", async () => {
  answerWith({ "/api/solo-rankings": { rankings: [] } });
  // Deliberately not awaited, so that the next screen is drawn while the reply is still on its
  // way.
  const opening = menuClassementSolo();
  renderScreen({ navSection: "home", title: "Une partie", content: html`<p>12 × 8</p>` });
  await opening;
  expect(text()).toContain("12 × 8");
});

test("a solo score waits while the server counts another one, and is not sent offline", async () => {
  vi.useFakeTimers();
  const submitted = vi
    .spyOn(RoomClient, "submitSoloScore")
    .mockRejectedValueOnce(requestError("Trop vite", { status: 429 }))
    .mockResolvedValue({ ok: true, soloScore: 120, totalScore: 120 });
  saveProfile({ onlinePseudo: "", studentName: "Joueur" });
  const sending = submitSoloScore(viewData().profile, 120, "cm1");
  // After 5.5 seconds there is still one call, and after 6.5 there are two, so the second try
  // falls in between.
  await vi.advanceTimersByTimeAsync(5500);
  expect(submitted).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1000);
  // Awaited only after the clock has moved, since the faked wait would otherwise never end.
  await sending;
  vi.useRealTimers();
  expect(submitted).toHaveBeenCalledTimes(2);
  expect(submitted.mock.lastCall![1]).toMatchObject({
    score: 120,
    level: "cm1",
    playerName: expect.stringMatching(/^joueur\d{6}$/),
  });

  saveSettings({ offlineMode: true });
  await submitSoloScore(viewData().profile, 120, "cm1");
  // Still two calls: the offline attempt added none.
  expect(submitted).toHaveBeenCalledTimes(2);
});
