/*
 * Checks the league screen in a page, with the server call replaced by a spy. The league helper
 * builds a reply, menuLigue draws it into the app element, and the tests read the text and the
 * separators of the table. The cases cover the zones at different ranks and tiers, then a failed
 * request with its retry, and finally the states in which no request may be sent. A fresh page and
 * a valid profile are set before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { dispatchUiAction } from "../../core/screen/actions.ts";
import type { LeagueView } from "../../rules/replies/ranking-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import "../home/online-home.ts";
import { menuLigue } from "./league.ts";

const HOUR = 3_600_000;

/**
 * The flags for rising and falling follow the rank alone, whatever the tier, so the screen itself
 * must leave out zones that a tier does not have. Names begin with a tag to show that they are
 * escaped. The part comes last and so replaces the defaults.
 */
const league = (myRank: number, totalPlayers: number, part: Partial<LeagueView> = {}): LeagueView => ({
  ...{
    leagueId: "l",
    tier: "diamond",
    tierLabel: "Diamant",
    tierIcon: "💠",
    tierColor: "#B9F2FF",
    weekKey: "2026-W10",
  },
  ...{ category: "junior", myRank, myXp: 5, promotionRank: 10, relegationStartRank: 21, totalPlayers },
  timeLeftMs: 52 * HOUR,
  players: Array.from({ length: totalPlayers }, (_, i) => ({
    ...{ rank: i + 1, playerId: `p${i}`, playerName: `<i>${i + 1}`, xp: 99 - i, isMe: i + 1 === myRank },
    ...{ willPromote: i < 10, willRelegate: i >= 20 },
  })),
  ...part,
});

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, parentBlockOnline: false });
  saveProfile({ playerId: "player_me0000000000", accountToken: "t".repeat(32) });
});

const text = () => document.getElementById("app")!.innerText;
/** For each separator in the list, the number of players above it. */
const zones = () =>
  [...document.querySelectorAll("tbody tr")].flatMap((row, i, all) =>
    row.matches(".ranking-gap") ? all.slice(0, i).filter((one) => !one.matches(".ranking-gap")).length : [],
  );

// The list holds the number of players above each separator. With 25 players in the ruby league
// the lines come after 10 and 20. In bronze only the first remains, and the diamond league with 15
// players has none, because relegation starts at rank 21.
test.each([
  [1, 1, "zone de promotion", [], { tier: "gold" }],
  [12, 15, "Tu es dans la plus haute ligue, bravo !", [], { timeLeftMs: 3 * HOUR + 5 * 60_000 }],
  [21, 21, "zone de relégation", [10, 20], { tier: "gold" }],
  [25, 25, "monter en ligue Argent.", [10], { tier: "bronze" }],
  [15, 25, "monter en ligue Diamant.", [10, 20], { tier: "ruby" }],
] as [number, number, string, number[], Partial<LeagueView>][])(
  "place %i of %i: %s",
  async (rank, total, zone, lines, part) => {
    vi.spyOn(RoomClient, "fetchMyLeague").mockResolvedValue({ ok: true, league: league(rank, total, part) });
    await menuLigue();
    expect(text()).toContain(zone);
    // Only the second case sets its own time; the others use 52 hours, which are 2 days and 4
    // hours.
    expect(text()).toContain(part.timeLeftMs ? "3h 5min" : "2j 4h");
    expect(zones()).toEqual(lines);
    // The tag is found as plain text, which it would not be if the name had been inserted as
    // markup.
    expect(document.querySelector("tr.is-me")!.textContent).toContain(`<i>${rank}`);
  },
);

test("a league that failed to load can be requested again; offline or without an account nothing is sent", async () => {
  // Only the first request fails; the reply set below serves the retry.
  const ask = vi.spyOn(RoomClient, "fetchMyLeague").mockRejectedValueOnce(new Error("Impossible de charger la ligue"));
  await menuLigue();
  ask.mockResolvedValue({ ok: true, league: league(3, 4) });
  // The page has no click handling of its own here, so the dispatcher is attached by hand, for one
  // click only.
  document.addEventListener("click", dispatchUiAction, { once: true });
  document.querySelector<HTMLElement>("#app .validate-btn")!.click();
  // The click starts an asynchronous load, so the text is awaited. Rank 3 would be in the
  // promotion zone, but the default tier is diamond.
  await vi.waitFor(() => expect(text()).toContain("plus haute ligue"));

  // Forgets the two earlier requests, so the last expectation covers just the offline and account
  // cases.
  ask.mockClear();
  saveSettings({ offlineMode: true });
  await menuLigue();
  expect(text()).toContain("Mode hors ligne actif");
  saveProfile({ accountToken: "" });
  await menuLigue();
  expect(ask).not.toHaveBeenCalled();
});
