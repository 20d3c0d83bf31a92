/*
 * Runs the background work of the page with a fake clock and with hand-made functions in place of
 * the server. The first test saves settings one after another and reads from a shared list which
 * functions were called, so its steps build on each other and must keep their order. The second
 * stores a player's record and compares the reminder on the screen with the expected sentence.
 * Both start with empty storage and a fresh body.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { checkInAppReminders } from "../notices/home-reminders.ts";
import { watchNetworkPermission } from "./network-gate.ts";

const before = { ...page };

beforeEach(() => {
  // The dates in the reminder table count from this moment: 2024-03-02 is two days earlier and
  // 2024-02-04 is 29, because that February had 29 days.
  vi.useFakeTimers({ now: new Date("2024-03-04T12:00:00Z") });
  localStorage.clear();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
});
afterEach(() => {
  vi.useRealTimers();
  // Deletes only the names that a test added, so that its substitutes do not reach the next test.
  for (const name of Object.keys(page) as (keyof typeof page)[]) if (!(name in before)) delete page[name];
});

test("requests to the server start and stop with the player’s choice, once each time", async () => {
  const calls: string[] = [];
  const note = (name: string) => () => void calls.push(name);
  Object.assign(page, {
    startOnlineActivityPolling: note("online"),
    startHomeworkPolling: note("homework"),
    stopOnlineActivityPolling: note("no online"),
    stopHomeworkPolling: note("no homework"),
    RoomClient: {
      fetchVersionManifest: async () => {
        calls.push("version");
        return {
          version: "99.0.0",
          downloads: { windows: "javascript:alert(1)", linux_appimage: "javascript:alert(1)" },
        };
      },
      fetchReleaseNotice: async () => {
        calls.push("notice");
        return {
          ok: true,
          notice: { active: true, minVersion: "99", title: "<b>Neu</b>", ctaUrl: "javascript:alert(1)" },
        };
      },
    },
  });
  // Returns the shared list itself, so each result must be compared before the next save empties
  // it. The five saves move the clock by only 50 ms in total, well short of the 5000 ms timer of
  // watchNetworkPermission, so the calls come from the saves.
  const saved = async (settings: object) => {
    calls.length = 0;
    saveSettings({ ...settings });
    await vi.advanceTimersByTimeAsync(10);
    return calls;
  };
  watchNetworkPermission();
  expect(await saved({ langChosen: true })).toEqual(["no online", "no homework"]);

  // Homework polling is missing because the first start is not completed yet.
  expect(await saved({ rgpdConsent: true })).toEqual(["version", "notice", "online"]);
  // Texts from the network are escaped, and only web addresses become links.
  const notices = [...document.querySelectorAll(".page-notice")];
  expect(notices.map((notice) => notice.querySelectorAll("b, a, .mini-action-btn").length)).toEqual([0, 0]);
  expect(document.body.textContent).toContain("<b>Neu</b>");

  // The permission was already active, so the checks are not repeated.
  expect(await saved({ onboardingCompleted: true })).toEqual(["homework"]);
  expect(await saved({ offlineMode: true })).toEqual(["no online", "no homework"]);
  // The notice is closed while offline. The next save asks the server again, and the same notice
  // must stay closed.
  document.querySelector<HTMLElement>("#appReleaseNoticeBanner button")!.click();
  expect(await saved({ offlineMode: false })).toEqual(["homework", "version", "notice", "online"]);
  expect(document.querySelector("#appReleaseNoticeBanner")).toBeNull();
});

test.each<[string, string, string[]?]>([
  ["2024-03-02", "Tu n’as pas joué depuis 2 jours ! Ta série est en danger."],
  // The last game was yesterday evening, on a device whose clock showed another year.
  ["2018-01-01", "", ["2018-01-01", "2024-03-01", "2024-03-02"]],
  // A game can no longer save this streak.
  ["2024-03-01", "Tu n’as pas joué depuis 3 jours !"],
  ["2024-02-04", "Tu n’as pas joué depuis 29 jours !"],
  ["2024-02-03", ""],
  ["2024-03-03", ""],
  ["", ""],
])("a player whose last game was on %s sees the reminder “%s”", (lastPlayedDate, said, activityDays = []) => {
  const data = loadData();
  Object.assign(data.stats, { lastPlayedDate, activityDays, streakDays: 5, streakFreezes: 1 });
  localStorage.setItem("tallyfox_data", JSON.stringify(data));
  document.querySelector("#app")!.innerHTML = '<div class="hv2-welcome-modes"></div>';
  checkInAppReminders();
  vi.advanceTimersByTime(1600);
  const reminder = document.querySelector(".reminder p");
  // A missing reminder becomes the empty text of the table, and non-breaking spaces become plain
  // ones.
  expect(reminder?.textContent.replaceAll("\u00a0", " ") ?? "").toBe(said);
  vi.advanceTimersByTime(10_000);
  expect(document.querySelectorAll(".reminder").length).toBe(0);
});
