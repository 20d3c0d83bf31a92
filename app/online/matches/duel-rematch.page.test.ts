/*
 * Checks that a player with no play time left today cannot accept a rematch. The same click is
 * made twice: with no minutes recorded the request goes out, and with the daily limit used up it
 * must not, while the pause message appears. Both rematch requests are mocked.
 */
import { expect, test, vi } from "vitest";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { dispatchUiAction } from "../../core/screen/actions.ts";
import "../../texts/area.ts";
import { RoomClient } from "../client/room-client.ts";
import { startFriendlyRematch } from "./duel-rematch.ts";

test("a player whose time limit is reached accepts no rematch, in which the opponent would be alone", () => {
  document.body.innerHTML = '<main id="app"><section id="duelRematchPanel"></section></main>';
  document.addEventListener("click", dispatchUiAction);
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, parentTimeLimit: 20 });
  saveProfile({ playerId: "player_lea000000000", accountToken: "t".repeat(48) });
  vi.spyOn(RoomClient, "fetchDuelRematch").mockResolvedValue({ status: "waiting", accepted: [] } as never);
  const send = vi
    .spyOn(RoomClient, "requestDuelRematch")
    .mockResolvedValue({ status: "waiting", accepted: [] } as never);
  // The panel is drawn before the first poll is answered, so its button can be clicked at once.
  const accept = () => {
    startFriendlyRematch("AB23CD", currentOwner());
    document.querySelector("button")!.click();
  };
  accept();
  expect(send).toHaveBeenCalledOnce();

  const data = loadData();
  // Twenty minutes under today's date equal the parentTimeLimit of 20 set above.
  data.stats.dailyMinutesByDate = { [toLocalDateString(Date.now())]: 20 };
  saveData(data);
  document.body.innerHTML = '<main id="app"><section id="duelRematchPanel"></section></main>';
  // Without this, the accept sent by the first click would still be on record and fail the check
  // below.
  send.mockClear();
  accept();
  expect(send).not.toHaveBeenCalledWith(expect.anything(), "AB23CD", expect.objectContaining({ action: "accept" }));
  expect(document.body.innerText).toContain("C'est l'heure de la pause");
  // The listener sits on the document, which outlives the replaced body.
  document.removeEventListener("click", dispatchUiAction);
});
