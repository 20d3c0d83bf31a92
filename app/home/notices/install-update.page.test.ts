/*
 * Tests the update banner in two steps: whether a version check shows it, and what its install
 * button does. The server and the desktop host are replaced by small objects whose answers each
 * case chooses. The result is read from the page itself, from the button's label and state and
 * from the addresses opened.
 */
import { afterEach, expect, test, vi } from "vitest";
import { APP_VERSION } from "../../core/device.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import "../../core/screen/page-listeners.ts";
import type { UpdateAnswer } from "../shell/native-hosts.ts";
import { afficherBannerMiseAJour, checkAppUpdate } from "./updates.ts";

const hosts = globalThis as { tfxAPI?: object };

// Without tfxAPI and the banner removed, a case would start with the host and page of the one
// before.
afterEach(() => {
  delete hosts.tfxAPI;
  document.body.innerHTML = "";
  vi.restoreAllMocks();
});

// An older and an equal version stay silent. "99.0" also shows that a version of two parts can be
// compared.
test.each([
  ["0.0.1", false],
  [APP_VERSION, false],
  ["99.0", true],
])("when %s is the newest version, the player is told: %s", async (version, isTold) => {
  page.RoomClient = { fetchVersionManifest: async () => ({ version }) } as unknown as typeof page.RoomClient;
  saveData(loadData());
  // The check is made with consent saved, so a missing banner comes from the version and not from
  // a refused permission.
  saveSettings({ rgpdConsent: true });
  await checkAppUpdate();
  expect(document.querySelector("#update-banner") !== null).toBe(isTold);
  delete page.RoomClient;
});

const MANUAL = { ok: false, reason: "manual_install_required", downloadUrl: "https://tallyfox.example/get" };
const REFUSED = { ok: false, reason: "untrusted_sender" };

// The columns are the agent's answer, the answer of installUpdateNow, the final label, whether the
// button stays disabled, and the addresses opened. In the first case the second answer is MANUAL,
// yet no address may open: a started agent settles the matter.
test.each<[string, UpdateAnswer | Error, UpdateAnswer, string, boolean, string[]]>([
  ["starts", { ok: true }, MANUAL, "Installation lancée en arrière-plan", true, []],
  ["is not approved", MANUAL, REFUSED, "Télécharger sur le site", false, [MANUAL.downloadUrl]],
  [
    "is missing",
    { ok: false, reason: "agent_missing" },
    MANUAL,
    "Télécharger sur le site",
    false,
    [MANUAL.downloadUrl],
  ],
  ["breaks", new Error("gone"), REFUSED, "Échec, réessayer", false, []],
])("install now, when the update agent %s", async (_, agent, window, label, busy, opened) => {
  // Records the addresses without opening a window.
  const open = vi.spyOn(globalThis, "open").mockReturnValue(null);
  hosts.tfxAPI = {
    triggerSystemAgent: async () => {
      if (agent instanceof Error) throw agent;
      return agent;
    },
    installUpdateNow: async () => window,
  };
  // Called twice on purpose: the last line expects a single banner.
  afficherBannerMiseAJour("0.9.9");
  afficherBannerMiseAJour("0.9.9");
  const button = document.querySelector<HTMLButtonElement>("#update-banner-install")!;
  button.click();
  // Checked before anything is awaited, so the button must be disabled within the click itself,
  // which keeps a second click from starting another installation.
  expect(button.disabled).toBe(true);
  await vi.waitFor(() => expect(button.textContent).toBe(label));
  expect(button.disabled).toBe(busy);
  expect(open.mock.calls.map(([url]) => url)).toEqual(opened);
  expect(document.querySelectorAll("#update-banner")).toHaveLength(1);
});
