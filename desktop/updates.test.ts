/*
 * Tests the update check, the start of the update agent and the reading of the machine's policy. A
 * stubbed `fetch` stands in for the version feed, and shell scripts in a temporary folder play the
 * Windows programs. The network permission comes from a list of answers, which lets a test
 * withdraw it halfway through an operation.
 */
import { chmodSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { emptyFolder } from "../app/server/testing.ts";
import { createNetworkPermissionGate } from "./network-permission.ts";
import { fakePage, INDEX } from "./page.fixture.ts";
import type { AppPage, Platform } from "./platform.ts";
import { parseUpdatePolicy } from "./update-policy.ts";
import { createUpdates } from "./updates.ts";

/**
 * 64 hexadecimal digits, the length that the policy parser requires. They are in lower case so
 * that the conversion to upper case shows in the results.
 */
const SIGNER = "ab".repeat(32);

/** `answers` are the permissions that the page returns one after the other. The last one is repeated. */
function open(answers: boolean[], platform: Partial<Platform> = {}) {
  const page = fakePage({ runScript: vi.fn(async () => undefined) });
  const pages = new Set<AppPage>([page]);
  // With `[true, false]` the first request is allowed and every later one refused, because the
  // last answer is never removed.
  const gate = createNetworkPermissionGate(async () => (answers.length > 1 ? answers.shift()! : answers[0]!));
  const settings = { indexFile: INDEX, version: "1.2.0", isPackaged: true, resourcesDir: emptyFolder(), ...platform };
  const updates = createUpdates(settings as Platform, pages, gate);
  // The frame must be the very object in `page.mainFrame`, since the sender check compares
  // identity.
  return { page, pages, updates, sender: { page, frame: page.mainFrame }, resourcesDir: settings.resourcesDir };
}

// Also keeps the output quiet. One test below waits for the spied `console.log`.
beforeEach(() => {
  for (const level of ["log", "error"] as const) vi.spyOn(console, level).mockReturnValue();
});
// A stubbed `fetch`, `process` or `SystemRoot` would otherwise reach the next test.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

const publish = (version: string) => {
  // Builds a new response for each call, because a body can be read only once.
  const feed = vi.fn(async () => Response.json({ version }));
  vi.stubGlobal("fetch", feed);
  return feed;
};

// The first permission comes before the delay has passed and the second is a refusal, so only the
// third leads to a request. Compared as text, "1.10.0" would be older than "1.2.0".
test("checks once per start, after the first seconds and when the player allows it", async () => {
  const feed = publish("1.10.0");
  const { page, updates } = open([true, false, true]);
  await updates.refreshDesktopUpdatePermission(page);
  updates.delayElapsed();
  await updates.refreshDesktopUpdatePermission(page);
  expect(feed).not.toHaveBeenCalled();
  await updates.refreshDesktopUpdatePermission(page);
  await vi.waitFor(() => expect(page.runScript).toHaveBeenCalledWith(expect.stringContaining('"1.10.0"')));
  // Permission is still given here, but the check of this start has been used up.
  await updates.refreshDesktopUpdatePermission(page);
  expect(feed).toHaveBeenCalledOnce();
});

test.each([
  ["the version is the same", "1.2.0", [true]],
  ["the player went offline meanwhile", "2.0.0", [true, false]],
])("announces nothing when %s", async (_, version, answers) => {
  publish(version);
  const { page, updates } = open(answers);
  updates.delayElapsed();
  await updates.refreshDesktopUpdatePermission(page);
  await vi.waitFor(() => expect(console.log).toHaveBeenCalled());
  // A missing call proves something only once the check has ended, so pending callbacks get one
  // more turn after the log entry.
  await new Promise(setImmediate);
  expect(page.runScript).not.toHaveBeenCalled();
});

/** Simulates a Windows folder with two scripts as programs: one prints the policy, the other runs the update task. */
function stubWindows(policy: object, task: string): string {
  const root = emptyFolder();
  const program = (path: string, script: string) => {
    const file = join(root, "System32", path);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, `#!/bin/sh\n${script}\n`);
    chmodSync(file, 0o755);
  };
  program("WindowsPowerShell/v1.0/powershell.exe", `echo '${JSON.stringify(policy)}'`);
  // Records its arguments in the file `task`, then runs the given shell text. An empty text
  // creates no program, which makes the start fail with ENOENT.
  if (task) program("schtasks.exe", `echo "$@" > "${root}/task"; ${task}`);
  // `systemProgram` reads this variable at every call, so setting it after the import is early
  // enough.
  vi.stubEnv("SystemRoot", root);
  // Only `platform` is replaced; everything else is inherited from the real `process`.
  vi.stubGlobal("process", Object.create(process, { platform: { value: "win32" } }));
  return root;
}

const APPROVED = { enabled: true, fingerprints: [SIGNER] };
const MANUAL = { ok: false, reason: "manual_install_required", downloadUrl: expect.stringMatching(/^https:/) };
const OFFLINE = { ok: false, reason: "network_disabled" };

// Not on Windows, which cannot run shell scripts named like programs.
test.skipIf(process.platform === "win32").each<[string, object, string, boolean[], object]>([
  ["started", APPROVED, "exit 0", [true], { ok: true }],
  [
    "not installed",
    APPROVED,
    "echo ' no task ' >&2; exit 3",
    [true],
    { ok: false, reason: "agent_missing", code: 3, stderr: "no task" },
  ],
  [
    "impossible to start",
    APPROVED,
    "",
    [true],
    { ok: false, reason: "exec_error", error: expect.stringContaining("ENOENT") },
  ],
  ["not approved by the machine", { enabled: true, fingerprints: ["ab"] }, "exit 0", [true], MANUAL],
  ["forbidden by the player", APPROVED, "exit 0", [false], OFFLINE],
  ["forbidden while the policy is read", APPROVED, "exit 0", [true, false], OFFLINE],
])("says when the update agent is %s", async (_, policy, task, answers, expected) => {
  // The fingerprint "ab" in one of the rows is too short and is dropped by the parser. An empty
  // list then disables the policy, although it says `enabled`.
  const root = stubWindows(policy, task);
  const { updates, sender, resourcesDir } = open(answers);
  writeFileSync(join(resourcesDir, "windows-update-security.ps1"), "");
  expect(await updates.triggerSystemAgent(sender)).toEqual(expected);
  // Only a successful start must have left the arguments behind; `echo` adds the line break.
  if ("ok" in expected && expected.ok)
    expect(readFileSync(join(root, "task"), "utf8")).toBe("/Run /TN TallyfoxUpdater\n");
});

test("without an update agent, the player gets the download page, and untrusted senders get nothing", async () => {
  const { page, pages, updates, sender } = open([true]);
  expect([await updates.triggerSystemAgent(sender), updates.installUpdateNow(sender)]).toEqual([MANUAL, MANUAL]);
  const untrusted = { ok: false, reason: "untrusted_sender" };
  const inner = { page, frame: null };
  expect([await updates.triggerSystemAgent(inner), updates.installUpdateNow(inner)]).toEqual([untrusted, untrusted]);
  // Page and frame are unchanged, but a page that is no longer in the set of windows loses its
  // trust.
  pages.clear();
  expect(updates.installUpdateNow(sender)).toEqual(untrusted);
});

// `enabled` must be exactly `true`: the number 1 disables the policy but keeps the fingerprint. A
// single string instead of a list counts as no fingerprints. Text that is not JSON, and null, give
// the disabled policy instead of an error.
test.each([
  [{ enabled: true, fingerprints: [SIGNER, "short", 5] }, true, 1],
  [`{"enabled":true,"fingerprints":["${SIGNER}"]}\r\n`, true, 1],
  [{ enabled: 1, fingerprints: [SIGNER] }, false, 1],
  [{ enabled: true, fingerprints: SIGNER }, false, 0],
  ["Policy absent", false, 0],
  [null, false, 0],
])("reads the policy %j", (value, enabled, count) => {
  expect(parseUpdatePolicy(value)).toEqual({ enabled, fingerprints: Array(count).fill(SIGNER.toUpperCase()) });
});
