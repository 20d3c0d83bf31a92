// The parents' area and the player's account.
import { page } from "../../app/core/page.ts";
import { toLocalDateString } from "../../app/core/record/ids-dates.ts";
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { menuAppareilsCompte } from "../../app/online/devices/devices-screen.ts";
import { genererCodeRattachement, menuRattachementCompte } from "../../app/online/devices/pairing-screen.ts";
import { menuParentDashboard } from "../../app/online/family/dashboard.ts";
import { _confirmerParentPin } from "../../app/online/family/pin-question.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/** Sets the daily time limit and the minutes played on the previous days and today. */
function limit(minutes: number, ...played: number[]): void {
  const data = loadData();
  // Counts back in steps of 24 hours, given in milliseconds, and turns the result into the local
  // date that serves as the key.
  const day = (ago: number) => toLocalDateString(Date.now() - ago * 86_400_000);
  // The last number given is today. Reversing puts it at index 0, so limit(45, 20, 35, 15, 0, 40,
  // 12, 18, 25, 30) stores 30 for today, 25 for yesterday and 20 for eight days ago. Without any
  // numbers the table becomes empty, which removes all earlier minutes.
  data.stats.dailyMinutesByDate = Object.fromEntries(played.reverse().map((count, i) => [day(i), count]));
  // The limit and the PIN hash change together, so a call with zero minutes undoes both settings
  // of an earlier call.
  Object.assign(data.settings, { parentTimeLimit: minutes, parentPinHash: minutes ? "0".repeat(64) : "" });
  saveData(data);
}

/**
 * The id is made from the age in days, so two devices in one list need different ages. Above 20
 * days the creation date is null: the device last seen 40 days ago has none, the one seen 3 days
 * ago has one.
 */
const device = (label: string, days: number, current = false) => {
  const seen = new Date(Date.now() - days * 86_400_000).toISOString();
  return { deviceId: `device-${days}`, label, current, lastSeenAt: seen, createdAt: days > 20 ? null : seen };
};

/**
 * Keyed by the path of the request. The dates of the devices are worked out once, when the module
 * loads, and not at each request.
 */
const REPLIES: Readonly<Record<string, object>> = {
  "/api/account/devices": {
    maxDevices: 5,
    devices: [device("Chrome · Windows", 0, true), device("Application · Android", 3), device("Safari · iPadOS", 40)],
  },
  "/api/account/pairing-code": {
    ...{ pairingCode: "HKTM-42QX-9RWB", scope: "family", ttlSeconds: 900 },
    permissions: { progress: true, homework: true, recovery: false },
  },
  "/api/family/where-am-i": { families: [], classes: [] },
};

/** Opens a screen for a player who may go online, with a simulated server. */
async function withServer(open: () => unknown): Promise<void> {
  const [{ fetch }, data] = [window, loadData()];
  const { settings } = data;
  // Saves a copy with new settings instead of changing the loaded object, so `settings` still
  // holds the original values for the end of this function.
  saveData({ ...data, settings: { ...settings, offlineMode: false } });
  // Only the path decides the reply. The address must be absolute, because URL throws on a bare
  // path. A path that is not in the table still gets a reply, with nothing but `ok: true`.
  window.fetch = async (address) =>
    new Response(JSON.stringify({ ok: true, ...REPLIES[new URL(String(address)).pathname] }));
  // The simulated server lasts only as long as this wait, so an opener has to return the promise
  // of its requests.
  await open();
  window.fetch = fetch;
  // Loads the record again, so that whatever the screen saved is kept and only the settings go
  // back.
  saveData({ ...loadData(), settings });
}

export const accountScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "play-limit": [
    "week",
    () => {
      // 30.4 minutes played today is just over the limit of 30. The limit has to be in the record
      // before the check below and is lifted right after it, so it does not block later screens.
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
      // Submits the form with nothing typed in, so the screen shows the answer to an empty PIN.
      press(".pin-form .validate-btn");
    },
  ],
  "parent-question": [
    "week",
    () => {
      page.menuStats!();
      // The result is dropped on purpose: nobody replies to the question here, and the opener must
      // not wait for a reply.
      void _confirmerParentPin();
    },
  ],
  "parent-dashboard-fresh": ["fresh", menuParentDashboard],
  "parent-dashboard": [
    "full",
    () => {
      // Nine days of play, the oldest first and today last, with one day of 0 minutes. They are
      // removed again once the dashboard has been drawn.
      limit(45, 20, 35, 15, 0, 40, 12, 18, 25, 30);
      menuParentDashboard();
      limit(0);
    },
  ],

  "account-recovery": ["week", () => page.menuRecupererCompte!()],
  "account-recovery-refused": [
    "week",
    () => {
      page.menuRecupererCompte!();
      // Far too short for a real code, so that pressing the button leads to the refusal.
      document.querySelector<HTMLInputElement>("#recoveryInput")!.value = "abc";
      press(".recovery-ways .validate-btn");
    },
  ],
  "account-change-user": [
    "week",
    () => {
      page.menuProfil!();
      page.changerUtilisateur!();
    },
  ],
  "account-devices": ["week", () => withServer(menuAppareilsCompte)],
  "account-devices-offline": ["week", menuAppareilsCompte],
  "account-pairing": [
    "week",
    () =>
      withServer(() => {
        menuRattachementCompte();
        // Returned so that withServer() waits for the code to arrive before it puts the real fetch
        // back.
        return genererCodeRattachement();
      }),
  ],
  "account-pairing-offline": ["week", menuRattachementCompte],
};
