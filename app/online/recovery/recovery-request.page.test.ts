/*
 * Runs recovery requests against a minimal page, with a replaced fetch and the real saved record,
 * and checks the returned flag, the status text and the stored profile. Consent is saved before
 * each test, and both fields already hold codes of the right form. In two tests the replaced fetch
 * reads the saved record while it answers, which shows what was already stored when that request
 * went out.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { HELP_CODE, OWN_CODE, recoverAccountRequest } from "./recovery-request.ts";

beforeEach(() => {
  // The ids are those named in OWN_CODE and HELP_CODE. The codes are in small letters on purpose:
  // "abcd2345" passes the form only after the request has turned it into "ABCD2345".
  document.body.innerHTML = `<main id="app"><input id="recoveryInput" value="abcd2345"><p id="recoveryStatus"></p>
<input id="resetCodeInput" value="abc-234"><p id="resetCodeStatus"></p></main>`;
  saveSettings({ rgpdConsent: true });
});
afterEach(() => {
  vi.restoreAllMocks();
  localStorage.clear();
});

const CLOSED = "Connexion au serveur public désactivée pour ce profil.";

test.each([
  ["under fifteen", { age: "8" }, {}, CLOSED],
  ["whose parents have blocked the server", {}, { parentBlockOnline: true }, CLOSED],
  ["who has chosen to stay offline", {}, { offlineMode: true }, CLOSED],
  ["who has just left a lesson", {}, { activeMode: "classroom" }, "Code invalide"],
])("a player %s sees why the recovery fails", async (_, profile, settings, said) => {
  // The same refusal waits for each row. The closed profiles must show their own message instead
  // of it, while the player from the lesson must get as far as this answer.
  vi.spyOn(globalThis, "fetch").mockResolvedValue(
    Response.json({ ok: false, error: "Code invalide" }, { status: 404 }),
  );
  saveSettings(settings);
  saveProfile({ studentName: "Tom", ...profile });
  expect(await recoverAccountRequest(OWN_CODE)).toBe(false);
  expect(document.getElementById("recoveryStatus")!.textContent).toContain(said);
});

/** Experience that the server has not confirmed, so that a recovery has to send it first. */
function earnUnsentExperience(): void {
  const data = loadData();
  ExperienceLedger.credit(data, 70);
  Object.assign(data.stats.xpLedger as object, { epoch: "epoch:1" });
  saveData(data);
}

test("with a help code, the open account is sent first, and the new recovery code is saved at once", async () => {
  vi.spyOn(window, "confirm").mockReturnValue(true);
  earnUnsentExperience();
  const asked: string[] = [];
  let leave = () => {};
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url) => {
    const { recoveryCode } = loadData().profile;
    // The stored code is read at the moment of the request, so the mark "with the new code" proves
    // that it was saved before that request.
    asked.push(`${new URL(String(url)).pathname} ${recoveryCode === "NEWCODE2" ? "with the new code" : ""}`.trim());
    leave();
    const lea = { ok: true, playerId: "player_lea", playerName: "Léa", newRecoveryCode: "NEWCODE2", profile: {} };
    return Response.json(String(url).includes("redeem") ? lea : { ok: false }, { status: 200 });
  });

  // Removing the status element during the first sync ends the attempt before the help code is
  // sent.
  leave = () => document.getElementById("resetCodeStatus")?.remove();
  expect(await recoverAccountRequest(HELP_CODE)).toBe(false);
  expect(asked, "the code is not used up for a player who has left").toEqual(["/api/account/sync"]);

  leave = () => {};
  // Without a status element the request would return false at once.
  document.getElementById("app")!.insertAdjacentHTML("beforeend", '<p id="resetCodeStatus"></p>');
  expect(await recoverAccountRequest(HELP_CODE)).toBe(true);
  // Entry 0 belongs to the abandoned attempt.
  expect(asked.slice(1, 4)).toEqual([
    "/api/account/sync",
    "/api/account/redeem-reset-code",
    "/api/account/sync with the new code",
  ]);
  expect(document.getElementById("resetCodeStatus")!.textContent).toContain("NEWCODE2");
});

test("a player whose account was deleted on another device can still restore another account", async () => {
  vi.spyOn(window, "confirm").mockReturnValue(true);
  earnUnsentExperience();
  const lea = { ok: true, playerId: "player_lea", playerName: "Léa", profile: {} };
  vi.spyOn(globalThis, "fetch").mockImplementation(async (url) => {
    if (String(url).includes("/api/account/recover")) return Response.json(lea);
    // The deleted account gets 410, and the restored one 200 as soon as it is the stored player.
    return Response.json({ ok: false }, { status: loadData().profile.playerId === lea.playerId ? 200 : 410 });
  });
  expect(await recoverAccountRequest(OWN_CODE)).toBe(true);
  expect(loadData().profile).toMatchObject({ playerId: lea.playerId, remoteAccountDeleted: false });
});
