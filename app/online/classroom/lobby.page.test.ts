/*
 * Opens the real lobby in a browser, with its style sheets, and checks both its layout and its
 * behaviour when another window changes the saved profile. Every presence request fails here, so
 * the lobby has to manage with what is saved on the device. The layout tests measure positions and
 * lines of text at given window sizes; the others change the profile after the lobby has opened
 * and wait for its next request.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { saveProfile } from "../../core/record/writers.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuLobbyEnseignant } from "./lobby.ts";
import { forgetRoom, rememberRoom } from "./room-memory.ts";
import "../../style.css";
import "../../after-home.css";

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  vi.spyOn(RoomClient, "sendRoomPresence").mockRejectedValue(new Error("Serveur de salle indisponible"));
  // The window size outlives a test, so it is noted before each one and put back afterwards.
  const before = [innerWidth, innerHeight] as const;
  onTestFinished(() => browserWindow.viewport(...before));
});

test("a notice in the lobby does not push the start button down", async () => {
  saveProfile({ roomCode: "AB23CD45", adminKey: "key", isTeacherHost: true, hostUrl: "http://192.168.1.20:31845" });
  await browserWindow.viewport(1366, 645);
  // The empty notice gives the position to compare with. The second one contains a blank line, so
  // it is drawn as two paragraphs and takes more room.
  const places = ["", "Salle créée en ligne !\n\nLes échanges utilisent HTTPS."].map((notice) => {
    menuLobbyEnseignant({ notice });
    return document.querySelector(".class-launch")!.getBoundingClientRect().top;
  });
  expect(document.querySelector("#app .notice")!.getBoundingClientRect().bottom).toBeLessThan(645);
  expect(places[1]).toBe(places[0]);
});

test("the address on the board stays on one line, however long it is", async () => {
  const addresses = ["http://192.168.100.120:31845", "https://calcul.college-victor-hugo.example.org"];
  for (const hostUrl of addresses) {
    saveProfile({ roomCode: "AB23CD45", adminKey: "key", isTeacherHost: true, hostUrl });
    menuLobbyEnseignant();
    // The address is missing from the first drawing and appears only once `addressesOf` has
    // answered.
    const address = await vi.waitFor(() => document.querySelector(".class-ip")!.firstChild!);
    // A range over text gives one rectangle for each line it occupies, so a length of 1 means that
    // the address does not wrap.
    const text = document.createRange();
    text.selectNodeContents(address);
    for (const width of [768, 1024, 1280, 1366, 1920]) {
      await browserWindow.viewport(width, 768);
      // The address and the width are compared as well, only so that a failure names the case.
      expect([hostUrl, width, text.getClientRects().length]).toEqual([hostUrl, width, 1]);
    }
  }
});

const room = { roomCode: "AB23CD45", adminKey: "key", hostUrl: "http://192.168.1.20:31845" };

test("the board closes when the lesson is ended in another window, and opens no new room", async () => {
  const create = vi.spyOn(RoomClient, "createHostedRoom");
  saveProfile({ ...room, isTeacherHost: true });
  menuLobbyEnseignant();
  forgetRoom();
  saveProfile({ roomCode: "", adminKey: "" });
  // The lobby notices the change only when it asks again, hence the longer limit.
  await vi.waitFor(() => expect(document.getElementById("classLobby")).toBeNull(), 10_000);
  expect(create).not.toHaveBeenCalled();
});

test("the board stays the host's while the teacher plays for herself in another window", async () => {
  saveProfile({ ...room, isTeacherHost: true });
  rememberRoom(room);
  menuLobbyEnseignant();
  const reports = vi.mocked(RoomClient.sendRoomPresence);
  saveProfile({ isTeacherHost: false });
  // Drops the reports sent while the lobby opened; they would satisfy the wait below without
  // showing anything about the changed flag.
  reports.mockClear();
  await vi.waitFor(() => expect(reports).toHaveBeenCalled(), 10_000);
  expect(reports.mock.lastCall![0]).toMatchObject({ isTeacherHost: true });
});
