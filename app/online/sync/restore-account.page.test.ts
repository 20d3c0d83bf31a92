/*
 * Runs restoreAccountFromResponse in a page with a stubbed network and checks the stored record,
 * the status element and the errors. Each test starts from Tom's record, opens an attempt and
 * passes it in with a server reply. An attempt copies the owner and the status element at that
 * moment, so it must be opened after the record and the page are set up.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { type RecoveryAttempt, recoveries, restoreAccountFromResponse } from "./restore-account.ts";

const CODE = "ABCD2345";
const asked: string[] = [];

beforeEach(() => {
  document.body.innerHTML = '<main id="app"><p id="recoveryStatus"></p></main>';
  asked.length = 0;
  localStorage.clear();
  // Each request gets this same reply. Its entries serve the battle archive, and the noted paths
  // show the order of the requests.
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url) => {
    asked.push(new URL(String(url)).pathname);
    return Response.json({ ok: true, entries: [{ battleId: "b1" }] });
  });
  // Volume, language and colours differ from those in the reply of `account`, so the tests can
  // tell which side won.
  saveSettings({ rgpdConsent: true, volume: 0, lang: "es", colorblindMode: "deutan", parentPinHash: "pin" });
  saveProfile({ studentName: "Tom", recoveryCode: "TOMTOM22" });
});
afterEach(() => void vi.restoreAllMocks());

/**
 * Raises `recoveries.latest`, which makes each earlier attempt outdated.
 */
function openAttempt(): RecoveryAttempt {
  const { playerId, accountToken } = loadData().profile;
  const statusEl = document.getElementById("recoveryStatus")!;
  return {
    serial: ++recoveries.latest,
    statusId: statusEl.id,
    statusEl,
    playerId,
    accountToken,
    token: "t".repeat(48),
  };
}

const account = (playerId: string, profile: object = {}) => ({
  ...{ ok: true, playerId, playerName: "Léa", nationality: "FR", elo: 1000 },
  profile: {
    ...{ studentName: "Léa", xp: 500, badges: ["combo_5"], darkMode: true, parentControl: {} },
    ...{ volume: 1, lang: "fr", colorblindMode: "", ...profile },
  },
});

const play = (xp: number) => {
  const data = loadData();
  ExperienceLedger.credit(data, xp);
  saveData(data);
};

test("another account replaces the open one only after the player has agreed", async () => {
  // With 70 XP, hasProgress is true, so replacing Tom needs his consent.
  play(70);
  const question = vi.spyOn(window, "confirm").mockReturnValueOnce(false).mockReturnValue(true);
  expect(await restoreAccountFromResponse(openAttempt(), account("player_lea"), CODE)).toBe(false);
  expect(loadData().profile.studentName).toBe("Tom");
  expect(await restoreAccountFromResponse(openAttempt(), account("player_lea"), CODE)).toBe(true);
  // The refusal saved nothing, so the second attempt had to ask again.
  expect(question).toHaveBeenCalledTimes(2);

  // Volume stays 0 although the account sends 1, because 0 counts as chosen. The device has no
  // darkMode of its own here, so the account's value is used.
  expect(loadData()).toMatchObject({
    profile: { playerId: "player_lea", accountToken: "t".repeat(48), recoveryCode: CODE, studentName: "Léa" },
    stats: { xp: 500 },
    settings: { volume: 0, lang: "es", colorblindMode: "deutan", parentPinHash: "pin", darkMode: true },
    battleArchive: [{ battleId: "b1" }],
  });
  expect(document.getElementById("recoveryStatus")?.textContent).toContain("Léa · 500 XP · 1 trophée · 0 carte");
});

test("restoring the player’s own account keeps what he has won since", async () => {
  play(70);
  const { playerId } = loadData().profile;
  const xpLedger = { schema: 1, ownerId: playerId, epoch: "epoch:1", revision: 3, confirmedXp: 70, ackedIds: [] };
  expect(await restoreAccountFromResponse(openAttempt(), account(playerId, { xp: 70, xpLedger }), CODE)).toBe(true);
  // The account may have counted the same game already, so only the synchronisation adds it.
  expect(loadData().stats.xp).toBe(70);
  // The synchronisation starts before the archive is requested, and is awaited when gains are
  // pending.
  expect(asked[0]).toBe("/api/account/sync");
});

test("a late answer changes nothing, and a refused one shows the reason", async () => {
  const late = openAttempt();
  openAttempt();
  // The serial of `late` is one below the latest, so the reply is not even read.
  expect(await restoreAccountFromResponse(late, account("player_lea"), CODE)).toBe(false);
  const refused = restoreAccountFromResponse(openAttempt(), { ok: false, error: "Code invalide" }, CODE);
  await expect(refused).rejects.toThrow("Code invalide");
  // Without a typed or new code, another player's code is "" and fails the check for eight
  // characters before anything is saved.
  await expect(restoreAccountFromResponse(openAttempt(), account("player_lea"))).rejects.toThrow("code permanent");
  expect(loadData().profile.studentName).toBe("Tom");
});
