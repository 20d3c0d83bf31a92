import { expect, test, vi } from "vitest";
import { LOCAL_ROOM_SERVER_URL } from "../../core/device.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { RoomClient } from "../client/room-client.ts";
import { addressBefore, addressesOf } from "./lesson-address.ts";
import { startSession } from "./start-session.ts";

test("a teacher hears of an address that her class does not know, and of no other", async () => {
  localStorage.clear();
  saveSettings({ rgpdConsent: true });
  const room = { teams: [], presence: [], teacherChallenge: {}, leaderboard: { players: [], teams: [] } } as never;
  const commands = [
    "updateSharedSession",
    "updateSharedTeams",
    "updateSharedTeacherChallenge",
    "updateSharedRound",
  ] as const;
  for (const command of ["sendRoomPresence", ...commands] as const)
    vi.spyOn(RoomClient, command).mockResolvedValue(room);
  const profile = { ...loadData().profile, hostUrl: LOCAL_ROOM_SERVER_URL };
  const lesson = async (...hosts: string[]) => {
    const urls = hosts.map((host) => `http://${host}:31845`);
    vi.spyOn(window, "fetch").mockImplementation(async () => Response.json({ ok: true, urls }));
    const [address] = await addressesOf(LOCAL_ROOM_SERVER_URL);
    const before = addressBefore(address!);
    const round = { title: "", level: "cm1", operation: "addition", style: "normal" };
    await startSession(profile, { title: "", round });
    await vi.waitFor(() => expect(addressBefore(address!)).toBe(""));
    return [address, before].map((url) => url && new URL(url).hostname);
  };
  const [class1, cable, other] = ["192.168.1.20", "10.4.0.7", "172.16.3.9"] as const;
  expect(await lesson(class1)).toEqual([class1, ""]);
  // The cable is in: the number that the tablets know stays on the board.
  expect(await lesson(cable, class1)).toEqual([class1, ""]);
  expect(await lesson("192.168.1.34")).toEqual(["192.168.1.34", class1]);
  // She has given it back, as she was told to.
  expect(await lesson(class1)).toEqual([class1, ""]);
  expect(await lesson("192.168.1.34", class1)).toEqual([class1, ""]);
  // A second school, and back.
  expect(await lesson(other)).toEqual([other, class1]);
  expect([await lesson(class1), await lesson(other)]).toEqual([
    [class1, ""],
    [other, ""],
  ]);
  expect(await lesson("calcul.ecole.example", other)).toEqual([other, ""]);
  expect(await lesson("[fd12::5]")).toEqual(["[fd12::5]", other]);
});
