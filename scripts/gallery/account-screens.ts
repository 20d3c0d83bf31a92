// The parents' area and the account of a player.
import { page } from "../../app/core/page.ts";
import { toLocalDateString } from "../../app/core/record/ids-dates.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { menuParentDashboard } from "../../app/online/family/dashboard.ts";
import { _confirmerParentPin } from "../../app/online/family/pin-question.ts";
import type { Owner } from "./owner.ts";

/** So many minutes were played on the days before today and today, and the parents allow so many a day. */
function limit(minutes: number, ...played: number[]): void {
  const data = loadData();
  const day = (ago: number) => toLocalDateString(Date.now() - ago * 86_400_000);
  data.stats["dailyMinutesByDate"] = Object.fromEntries(played.reverse().map((count, i) => [day(i), count]));
  Object.assign(data.settings, { parentTimeLimit: minutes, parentPinHash: minutes ? "0".repeat(64) : "" });
  saveData(data);
}

export const accountScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "play-limit": [
    "week",
    () => {
      limit(30, 30.4);
      page.verifierAccesJeuParental!();
      limit(0);
    },
  ],
  "parent-setup": ["week", () => page.menuParentSetup!()],
  "parent-login": [
    "week",
    () => {
      page.menuParentLogin!();
      document.querySelector<HTMLElement>(".pin-form .validate-btn")!.click();
    },
  ],
  "parent-question": [
    "week",
    () => {
      page.menuStats!();
      void _confirmerParentPin();
    },
  ],
  "parent-dashboard-fresh": ["fresh", menuParentDashboard],
  "parent-dashboard": [
    "full",
    () => {
      limit(45, 20, 35, 15, 0, 40, 12, 18, 25, 30);
      menuParentDashboard();
      limit(0);
    },
  ],
};
