/*
 * Presses each of the two launch buttons of the session form twice and checks that only one room
 * is requested.
 */
import { beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { menuHubTeacherSessions } from "../../home/pages/teacher-pages.ts";
import { RoomClient } from "../client/room-client.ts";
import "./launch-session.ts";

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  localStorage.clear();
});

test.each(["Créer la salle", "Lancer tout de suite"])("an impatient teacher opens one room: %s", async (label) => {
  saveSettings({ rgpdConsent: true, userType: "enseignant" });
  // The promise never settles, so the second press surely falls into the time when the first
  // launch is still running.
  const create = vi.spyOn(RoomClient, "createHostedRoom").mockReturnValue(new Promise(() => {}));
  // The spy may still hold the call counted in the previous case.
  create.mockClear();
  menuHubTeacherSessions();
  const button = [...document.querySelectorAll("button")].find(({ textContent }) => textContent === label)!;
  button.click();
  button.click();
  await vi.waitFor(() => expect(create).toHaveBeenCalled());
  expect(create).toHaveBeenCalledOnce();
});
