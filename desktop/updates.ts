// Informs the player about new versions and starts the school's own update agent. This process installs nothing.
import { spawn } from "node:child_process";
import { existsSync } from "node:fs";
import { type } from "node:os";
import { join } from "node:path";
import { ONLINE_SERVER_URL, SITE_URL } from "../app/core/sharing/addresses.ts";
import { compareVersionsSimple } from "../app/home/notices/versions.ts";
import type { NetworkPermissionGate } from "./network-permission.ts";
import type { AppPage, Platform, Sender } from "./platform.ts";
import { isTrustedAppSender } from "./trust.ts";
import { readWindowsUpdatePolicy, systemProgram } from "./update-policy.ts";

/**
 * The reason tells which other fields exist. Only an exit code of 0 from the task command gives
 * ok: true, so the answers of installUpdateNow are refusals.
 */
type UpdateAnswer =
  | { ok: true }
  | { ok: false; reason: "untrusted_sender" | "network_disabled" }
  | { ok: false; reason: "manual_install_required"; downloadUrl: string }
  | { ok: false; reason: "agent_missing"; code: number | null; stderr: string }
  | { ok: false; reason: "exec_error"; error: string };

interface Updates {
  /** Asks the page for permission, and starts the only update check of this session when it is due and allowed. */
  refreshDesktopUpdatePermission(page: AppPage): Promise<boolean>;
  /** Called when the page has had time to start. */
  delayElapsed(): void;
  installUpdateNow(sender: Sender): UpdateAnswer;
  triggerSystemAgent(sender: Sender): Promise<UpdateAnswer>;
}

/**
 * The common answer whenever the agent is not used. It sends the player to the site to download by
 * hand.
 */
const manualUpdateResult = (): UpdateAnswer => ({
  ok: false,
  reason: "manual_install_required",
  downloadUrl: SITE_URL,
});

/**
 * Limits the whole version request in milliseconds, including the reading of its body.
 */
const CHECK_MS = 8000;
const AGENT_TASK = "TallyfoxUpdater";
const AGENT_SCRIPT = "windows-update-security.ps1";

export function createUpdates(
  { indexFile, version, isPackaged, resourcesDir }: Platform,
  pages: ReadonlySet<AppPage>,
  gate: NetworkPermissionGate,
): Updates {
  // Both flags only go from false to true. The check needs the first one set and the second one
  // unset, so a failed check is not repeated in this session.
  let updateDelayElapsed = false;
  let updateCheckStarted = false;

  // The page must still belong to the open set, and the sender must also pass the check against
  // the index file.
  const isTrusted = (sender: Sender) => pages.has(sender.page) && isTrustedAppSender(sender, indexFile);

  async function refreshDesktopUpdatePermission(page: AppPage): Promise<boolean> {
    if (!pages.has(page)) return false;
    const allowed = await gate.refresh(page);
    // No await separates the test from the assignment, so two refreshes that overlap cannot both
    // start a check.
    if (allowed && updateDelayElapsed && !updateCheckStarted) {
      updateCheckStarted = true;
      // Not awaited, so the page gets its permission answer at once. A timeout, an HTTP error or
      // invalid JSON ends here as a log line.
      checkForUpdates().catch((error) => console.error("Vérification mise à jour échouée :", error.message));
    }
    return allowed;
  }

  async function checkForUpdates(): Promise<void> {
    const response = await fetch(`${ONLINE_SERVER_URL}/downloads/version.json`, {
      // The server publishes one version per system, and recognises the system by the browser's names for it.
      headers: { "User-Agent": `Tallyfox/${version} (${type().replace("Darwin", "Macintosh")})` },
      signal: AbortSignal.timeout(CHECK_MS),
    });
    if (!response.ok) throw new Error(`HTTP ${response.status}`);
    // A version field that is missing or null becomes an empty text, and a number becomes its
    // digits, so the comparison receives a string in each case.
    const published = String(((await response.json()) as { version?: unknown }).version ?? "");
    if (compareVersionsSimple(published, version) > 0) await announceVersion(published);
    else console.log("Aucune mise à jour disponible");
  }

  async function announceVersion(published: string): Promise<void> {
    console.log("Mise à jour disponible :", published, "— téléchargement manuel ou agent approuvé requis");
    // A set keeps the order of insertion, so this is the oldest open page, or undefined when no
    // page is left.
    const [page] = pages;
    // The player may have gone offline during the check.
    if (!page || !(await gate.refresh(page)) || page.isDestroyed) return;
    const name = "afficherBannerMiseAJour";
    // JSON.stringify turns the published text into a quoted literal, so quotes in it cannot end
    // the argument. A page without the banner function skips the call, and a script that fails is
    // ignored.
    await page.runScript(`typeof ${name} === "function" && void ${name}(${JSON.stringify(published)})`).catch(() => {});
  }

  return {
    refreshDesktopUpdatePermission,
    // Starts nothing by itself: the check begins with the next permission refresh that is allowed.
    delayElapsed() {
      updateDelayElapsed = true;
    },
    installUpdateNow: (sender) =>
      isTrusted(sender) ? manualUpdateResult() : { ok: false, reason: "untrusted_sender" },
    // The order matters: a refused sender causes no permission refresh, and without permission the
    // policy is not read.
    async triggerSystemAgent(sender) {
      if (!isTrusted(sender)) return { ok: false, reason: "untrusted_sender" };
      if (!(await gate.refresh(sender.page))) return { ok: false, reason: "network_disabled" };
      if (process.platform !== "win32" || !isPackaged) return manualUpdateResult();
      const { enabled } = await readWindowsUpdatePolicy();
      // Only the presence of the script is tested here. What gets started is the scheduled task
      // with the fixed name.
      if (!enabled || !existsSync(join(resourcesDir, AGENT_SCRIPT))) return manualUpdateResult();
      // The player may have gone offline while the policy was being read.
      if (!(await gate.refresh(sender.page))) return { ok: false, reason: "network_disabled" };
      return runAgentTask();
    },
  };
}

/**
 * Resolves in each case and does not reject. If the program cannot be started, "error" settles the
 * answer and a later "close" changes nothing. The code is null when a signal ended the program.
 */
function runAgentTask(): Promise<UpdateAnswer> {
  return new Promise((resolve) => {
    const task = spawn(systemProgram("schtasks.exe"), ["/Run", "/TN", AGENT_TASK], {
      windowsHide: true,
      stdio: ["ignore", "ignore", "pipe"],
    });
    let stderr = "";
    task.stderr.on("data", (piece) => {
      stderr += piece;
    });
    task.on("error", (error) => resolve({ ok: false, reason: "exec_error", error: error.message || String(error) }));
    task.on("close", (code) =>
      resolve(code === 0 ? { ok: true } : { ok: false, reason: "agent_missing", code, stderr: stderr.trim() }),
    );
  });
}
