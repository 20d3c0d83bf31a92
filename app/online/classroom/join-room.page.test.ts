/*
 * Drives a pupil's way into a room through the real modules, with only window.fetch replaced. The
 * tests store a profile and settings on an empty page, then call the direct join or press the
 * submit button of the class form. They check the order of the requests, the stored mode and the
 * text of the alert, so they cover both the search for a server and the choice of the notice after
 * a failure.
 */
import { afterEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { duelSession } from "../matches/duel-session.ts";
import { menuAccueilClasse } from "./class-home.ts";
import { rejoindreClasseDirecte } from "./join-room.ts";

// Puts the real fetch back, so that the answers of one test do not reach the next.
afterEach(() => vi.restoreAllMocks());

test("a pupil who joins a lesson leaves the search for a duel first", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const player = { playerId: "player_lea000000000", accountToken: "t".repeat(48) };
  saveProfile({ ...player, studentName: "Léa" });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, activeMode: "online" });
  // Without a search in the session, the join skips the whole step of leaving the duel queue.
  duelSession.search = { ...player, level: "cm1", active: true };
  const asked: string[] = [];
  // A request made without options counts as a GET, as it does in the browser.
  vi.spyOn(window, "fetch").mockImplementation(async (address, { method = "GET" } = {}) => {
    const { pathname } = new URL(String(address));
    // The account is registered before every other request.
    if (pathname === "/api/account/sync") return new Response('{"ok":true}');
    // Account requests have returned above, so asked[0] is the first request that belongs to the
    // join itself.
    asked.push(`${method} ${pathname}`);
    return new Response('{"ok":false}', { status: 404 });
  });
  await rejoindreClasseDirecte("AB23CD45", "http://127.0.0.1:31845");
  expect(asked[0]).toBe("DELETE /api/matchmaking/cancel/player_lea000000000");
  expect(asked[1]).toContain("/api/rooms/AB23CD45/");
  // The mode passes from "online" through "solo" during the cancel request to "classroom".
  expect([duelSession.search, loadData().settings.activeMode]).toEqual([null, "classroom"]);
});

test("a pupil whose room is not found reads why, and can try again with one press", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  // Stored names may contain signs that are refused in new ones.
  saveProfile({ studentName: "@dam", roomCode: "AB23CD45" });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  // The spy reads this variable at each call, so the loop below can change the answer without a
  // new spy.
  let answer = () => new Response("", { status: 500 });
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    // No other computer in the network answers.
    if (!String(address).startsWith(ONLINE_SERVER_URL)) throw new TypeError("Failed to fetch");
    return answer();
  });
  menuAccueilClasse();
  // Status 429 and an unreadable page with status 200 lead to the "not found" text that names the
  // online server. Status 503 is reported as a fault, and 404 sends the pupil to the teacher.
  const answers: [status: number, body: string, told: string][] = [
    [429, '{"ok":false,"error":"Trop de codes"}', "Vérifie le code, puis réessaie"],
    [503, "<html>", "Impossible de rejoindre la salle AB23CD45. Serveur de salle indisponible"],
    [200, "<html>Site bloqué par le collège", "le serveur en ligne ne répond pas"],
    [404, '{"ok":false}', "Vérifie que l’enseignant a bien lancé la salle"],
  ];
  for (const [status, body, told] of answers) {
    answer = () => new Response(body, { status });
    // Looked up again in each pass, because the search screen has replaced the form in between.
    // Nothing is typed: the code comes from the stored profile.
    document.querySelector<HTMLButtonElement>("#classEntry [type=submit]")!.click();
    // The alert of the first case also contains the text of the third. The 503 case between them
    // makes sure that the third does not pass on an old alert.
    await vi.waitFor(() => expect(document.querySelector("[role=alert]")?.textContent).toContain(told));
  }
});

test("a pupil who is in the room on another device is told so, whatever other servers answer", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  // An "@" within a name is no reason to refuse it.
  const teacher = "http://192.168.1.7:31845";
  saveProfile({ studentName: "L@ra", roomCode: "AB23CD45", hostUrl: teacher });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  const entered: string[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    const { origin, pathname } = new URL(String(address));
    // The further address named here answers 404 below, and the online server answers 429. Neither
    // may hide the refusal that comes from the teacher's address.
    if (pathname === "/api/meta") return Response.json({ ok: true, urls: ["http://192.168.1.20:31845"] });
    if (origin === ONLINE_SERVER_URL) return Response.json({ ok: false, retryAfterSeconds: 9 }, { status: 429 });
    if (origin !== teacher) return Response.json({ ok: false }, { status: 404 });
    entered.push(pathname);
    return Response.json({ ok: false, error: "Déjà connectée", code: "place_taken" }, { status: 403 });
  });
  menuAccueilClasse();
  document.querySelector<HTMLButtonElement>("#classEntry [type=submit]")!.click();
  await vi.waitFor(() =>
    expect(document.querySelector("[role=alert]")?.textContent).toContain("Quitte la séance sur l’autre appareil"),
  );
  // Only requests to the teacher's address, other than /api/meta, are noted, and the first of them
  // has to be the join.
  expect(entered[0]).toBe("/api/rooms/AB23CD45/join");
});
