/*
 * Checks what a player is told when the classroom room can't be reached, and which profile goes
 * with requests to it. The panel is drawn into the document and read back as text; the profiles
 * are compared before and after a room is remembered, so storage is emptied for each test.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { getRoomApiProfile, renderSharedRoomDiagnostics } from "./room-diagnostics.ts";
import { rememberRoom } from "./room-memory.ts";
import "../../texts/keyed/keyed-texts.ts";

beforeEach(() => {
  localStorage.clear();
  page.menuParametres = () => {};
});
afterEach(() => {
  delete page.menuParametres;
});

test("the room panel says why the room cannot be reached and offers what helps", () => {
  const show = (profile: Partial<SavedProfile>, error?: Error) => {
    document.body.innerHTML = renderSharedRoomDiagnostics(profile, error).markup;
    const texts = (selector: string) => [...document.querySelectorAll(selector)].map((e) => e.textContent!.trim());
    // Returns the pills marked as not in order and the second button, the one that depends on
    // whether there is an error.
    return [texts(".collection-pill:not(.done)"), texts("button")[1]];
  };
  expect(show({ roomCode: "AB12" })).toEqual([["URL hôte manquante"], "Ouvrir les paramètres"]);
  const room = { roomCode: "AB12", hostUrl: "192.168.1.5:31845" };
  expect(show(room, new Error("<i>non</i>"))).toEqual([["URL hôte 192.168.1.5:31845"], "Réessayer"]);
  // The tags come back as plain text, which shows that the message was escaped; as markup, only
  // "non" would remain.
  expect(document.querySelector(".panel-desc")!.textContent).toBe("<i>non</i>");
});

test("a teacher without a stored address asks the page's own server; a pupil's request names the chosen team", () => {
  const profile = saveProfile({ roomCode: "AB23CD45" });
  const { teamName } = profile;
  // No room is remembered yet, so the default team name is sent as "".
  expect(getRoomApiProfile(profile)).toEqual({ ...profile, teamName: "" });
  rememberRoom({ roomCode: "AB23CD45", hostUrl: "", team: teamName });
  // The same name is now a choice made for this room code, and is sent although it equals the
  // default.
  expect(getRoomApiProfile(profile)).toEqual(profile);
  const host = (hostUrl: string) => getRoomApiProfile({ ...profile, isTeacherHost: true, hostUrl }).hostUrl;
  expect([host(""), host("https://play.example")]).toEqual([location.origin, "https://play.example"]);
});
