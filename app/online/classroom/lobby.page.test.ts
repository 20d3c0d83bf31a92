import { expect, onTestFinished, test, vi } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { saveProfile } from "../../core/record/writers.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuLobbyEnseignant } from "./lobby.ts";
import "../../style.css";
import "../../after-home.css";

test("the address on the board stands in one line, however long it is", async () => {
  const before = [innerWidth, innerHeight] as const;
  onTestFinished(() => browserWindow.viewport(...before));
  document.body.innerHTML = '<main id="app"></main>';
  vi.spyOn(RoomClient, "sendRoomPresence").mockRejectedValue(new Error("Serveur de salle indisponible"));
  const addresses = ["http://192.168.100.120:31845", "https://calcul.college-victor-hugo.example.org"];
  for (const hostUrl of addresses) {
    saveProfile({ roomCode: "AB23CD45", adminKey: "key", isTeacherHost: true, hostUrl });
    menuLobbyEnseignant();
    const address = await vi.waitFor(() => document.querySelector(".class-ip")!.firstChild!);
    const text = document.createRange();
    text.selectNodeContents(address);
    for (const width of [768, 1024, 1280, 1366, 1920]) {
      await browserWindow.viewport(width, 768);
      expect([hostUrl, width, text.getClientRects().length]).toEqual([hostUrl, width, 1]);
    }
  }
});
