import { afterEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { duelSession } from "../matches/duel-session.ts";
import { menuAccueilClasse } from "./class-home.ts";
import { rejoindreClasseDirecte } from "./join-room.ts";

afterEach(() => vi.restoreAllMocks());

test("nobody is given an opponent who has gone to his class", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const player = { playerId: "player_lea000000000", accountToken: "t".repeat(48) };
  saveProfile({ ...player, studentName: "Léa" });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, activeMode: "online" });
  duelSession.search = { ...player, level: "cm1", active: true };
  const asked: string[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address, { method = "GET" } = {}) => {
    const { pathname } = new URL(String(address));
    // Every account makes itself known first.
    if (pathname === "/api/account/sync") return new Response('{"ok":true}');
    asked.push(`${method} ${pathname}`);
    return new Response('{"ok":false}', { status: 404 });
  });
  await rejoindreClasseDirecte("AB23CD45", "http://127.0.0.1:31845");
  expect(asked[0]).toBe("DELETE /api/matchmaking/cancel/player_lea000000000");
  expect(asked[1]).toContain("/api/rooms/AB23CD45/");
  expect([duelSession.search, loadData().settings.activeMode]).toEqual([null, "classroom"]);
});

test("who finds no room reads why, and asks again at one press", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  // Nobody could take this name today.
  saveProfile({ studentName: "@dam", roomCode: "AB23CD45" });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  let answer = () => new Response("", { status: 500 });
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    // No other computer is there.
    if (!String(address).startsWith(ONLINE_SERVER_URL)) throw new TypeError("Failed to fetch");
    return answer();
  });
  menuAccueilClasse();
  const answers: [status: number, body: string, told: string][] = [
    [429, '{"ok":false,"error":"Trop de codes"}', "Vérifie le code, puis réessaie"],
    [503, "<html>", "Impossible de rejoindre la salle AB23CD45. Serveur de salle indisponible"],
    [200, "<html>Site bloqué par le collège", "le serveur en ligne ne répond pas"],
    [404, '{"ok":false}', "Vérifie que l’enseignant a bien lancé la salle"],
  ];
  for (const [status, body, told] of answers) {
    answer = () => new Response(body, { status });
    document.querySelector<HTMLButtonElement>("#classEntry [type=submit]")!.click();
    await vi.waitFor(() => expect(document.querySelector("[role=alert]")?.textContent).toContain(told));
  }
});

test("whoever is in the room from another device reads what helps, whatever other servers say of the code", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  // Her teacher knows her by that name.
  const teacher = "http://192.168.1.7:31845";
  saveProfile({ studentName: "L@ra", roomCode: "AB23CD45", hostUrl: teacher });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  const entered: string[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address) => {
    const { origin, pathname } = new URL(String(address));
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
  expect(entered[0]).toBe("/api/rooms/AB23CD45/join");
});
