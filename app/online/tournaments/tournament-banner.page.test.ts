/*
 * Checks which of several tournaments the banner on the page prefers. The reply of the server is
 * replaced by two made-up tournaments, one already lost and one with a match still to play, and
 * the banner's own check then fills the slot.
 */
import { expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import "../../texts/area.ts";
import type { ListedTournament, TournamentMatch } from "../../rules/replies/competition-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import "./tournament-banner.ts";

const ME = "player_me0000000000";

test("an open match is shown rather than a lost tournament of another class", async () => {
  document.body.innerHTML = '<main id="app"><div id="tournamentSlot"></div></main>';
  saveSettings({ rgpdConsent: true, onlineAgeConfirmed: true });
  saveProfile({ playerId: ME, accountToken: "t".repeat(48) });
  const match = { matchId: "m", playerA: ME, playerB: "other", nameA: "Nina", nameB: "Tom", winnerId: "other" };
  // `myMatch` also sets the status: without it the match is finished and, as `winnerId` names the
  // other player, lost; with it the match is pending.
  const tournament = (id: string, myMatch: object | null) => {
    const matches = [{ ...match, status: myMatch ? "pending" : "finished" }] as TournamentMatch[];
    const rounds = [{ roundNum: 0, totalRounds: 1, deadline: "2030-01-01T10:00:00Z", matches }];
    return { ...{ id, className: id, status: "active", currentRound: 0, players: [] }, rounds, myMatch };
  };
  // The lost tournament comes first, so simply taking the first entry would fail the test.
  const tournaments = [tournament("Club", null), tournament("CM1", match)] as unknown as ListedTournament[];
  vi.spyOn(RoomClient, "listTournamentsPlayer").mockResolvedValue({ ok: true, tournaments });
  await page.checkMesTournoisEnLigne!();
  expect(document.getElementById("tournamentSlot")!.innerText).toMatch(/CM1/i);
});
