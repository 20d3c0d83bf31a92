// Opens the page in installed browsers of other makers. Playwright only drives its own builds of them, so they are driven over
// WebDriver, and Firefox over its own protocol.
import { type ChildProcess, spawn } from "node:child_process";
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { connect, type Socket } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { onTestFinished } from "vitest";
import { freePort } from "../app/server/testing.ts";
import { PATIENCE_MS } from "./patience.ts";
import { openDisplay } from "./virtual-display.ts";

/** The path of each command in WebDriver, and its name in Firefox. */
const COMMANDS = {
  open: ["/url", "Navigate"],
  run: ["/execute/sync", "ExecuteScript"],
  act: ["/actions", "PerformActions"],
} as const;

type Send = (command: keyof typeof COMMANDS, body: object) => Promise<unknown>;

interface Engine {
  name: string;
  /** The programs that the engine needs. */
  files: readonly string[];
  start: (folder: string, run: (file: string, ...args: string[]) => void) => Promise<Send>;
}

async function patiently<T>(act: () => Promise<T> | T): Promise<T> {
  const end = Date.now() + PATIENCE_MS;
  for (;;)
    try {
      return await act();
    } catch (error) {
      if (Date.now() > end) throw error;
      await sleep(100);
    }
}

const inTime = <T>(promise: Promise<T>): Promise<T> => {
  const late = sleep(PATIENCE_MS, undefined, { ref: false }).then(() => {
    throw new Error("no answer in time");
  });
  return Promise.race([promise, late]);
};

const overHttp =
  (driver: string, options: object = {}): Engine["start"] =>
  async (_, run) => {
    const port = await freePort();
    run(driver, `--port=${port}`);
    const ask = async (path: string, body: object) => {
      const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
        method: "POST",
        body: JSON.stringify(body),
      });
      const { value } = (await answer.json()) as { value: { error?: string; message?: string; sessionId?: string } };
      if (!answer.ok) throw new Error(`${value.error}: ${value.message}`);
      return value;
    };
    const { sessionId } = await patiently(() => ask("", { capabilities: { alwaysMatch: options } }));
    return (command, body) => ask(`/${sessionId}${COMMANDS[command][0]}`, body);
  };

/** Each message consists of its length, a colon and JSON. */
function talkTo(socket: Socket): (name: string, body: object) => Promise<unknown> {
  const waiting = new Map<number, [(value: unknown) => void, (error: Error) => void]>();
  let heard = Buffer.alloc(0);
  socket.on("data", (piece: Buffer) => {
    heard = Buffer.concat([heard, piece]);
    for (;;) {
      const colon = heard.indexOf(":");
      const end = colon + 1 + Number(heard.subarray(0, Math.max(colon, 0)));
      if (colon < 0 || heard.length < end) return;
      const message = JSON.parse(heard.subarray(colon + 1, end).toString());
      heard = heard.subarray(end);
      // The first message is a greeting.
      if (!Array.isArray(message)) continue;
      const [, id, error, result] = message;
      const [resolve, reject] = waiting.get(id)!;
      waiting.delete(id);
      if (error) reject(new Error(`${error.error}: ${error.message}`));
      else resolve(result?.value);
    }
  });
  const end = (error = new Error("Firefox has gone")) => {
    for (const [, reject] of waiting.values()) reject(error);
  };
  socket.on("error", end).on("close", () => end());
  let id = 0;
  return (name, body) =>
    new Promise((resolve, reject) => {
      waiting.set(++id, [resolve, reject]);
      const message = JSON.stringify([0, id, `WebDriver:${name}`, body]);
      socket.write(`${Buffer.byteLength(message)}:${message}`);
    });
}

const startFirefox: Engine["start"] = async (folder, run) => {
  writeFileSync(join(folder, "user.js"), 'user_pref("marionette.port", 0);\n');
  run(FIREFOX, "--headless", "--marionette", "--no-remote", "--profile", folder);
  const port = await patiently(() => {
    const [written] = readFileSync(join(folder, "MarionetteActivePort"), "utf8").match(/^\d+$/)!;
    return Number(written);
  });
  const send = talkTo(connect(port, "127.0.0.1"));
  await send("NewSession", {});
  return (command, body) => send(COMMANDS[command][1], body);
};

const FIREFOX = "/usr/bin/firefox-esr";
const WEBKIT = "/usr/bin/WebKitWebDriver";
const XVFB = "/usr/bin/Xvfb";
const WPE = "/usr/bin/WPEWebDriver";
const COG = "/usr/bin/cog";

/** Current versions of Firefox and Safari, and the Safari of iPads that are some years old. */
export const ENGINES: readonly Engine[] = [
  { name: "Firefox", files: [FIREFOX], start: startFirefox },
  { name: "WebKit", files: [WEBKIT, XVFB], start: overHttp(WEBKIT) },
  {
    name: "WebKit of 2022",
    files: [WPE, COG],
    start: overHttp(WPE, {
      "wpe:browserOptions": { binary: COG, args: ["--automation", "--platform=headless"] },
    }),
  },
];

interface EnginePage {
  open: (url: string) => Promise<unknown>;
  /** `body` is the body of a function that runs in the page. */
  run: <T>(body: string, ...args: unknown[]) => Promise<T>;
  /**
   * Presses the first of these buttons and links that can be reached, found by its name or a part of it. Returns the name used.
   */
  press: (...names: string[]) => Promise<string>;
  type: (text: string) => Promise<void>;
  /** Waits until the page shows the text. */
  says: (text: string) => Promise<void>;
}

export const ENTER = "\ue007";

/** Runs in the page. Returns the name and position of the first element that can be pressed. */
const FIND = `
const nameOf = (element) => (element.getAttribute("aria-label") || element.innerText).replace(/\\s+/g, " ").trim();
const all = [...document.querySelectorAll("button, a, label")];
for (const name of arguments) {
  const found = all.find((element) => nameOf(element) === name) || all.find((element) => nameOf(element).includes(name));
  if (!found) continue;
  found.scrollIntoView({ block: "center", behavior: "instant" });
  const { left, top, width, height } = found.getBoundingClientRect();
  const [x, y] = [Math.round(left + width / 2), Math.round(top + height / 2)];
  if (found.contains(document.elementFromPoint(x, y))) return { name, x, y };
}
return null;`;

/** A driver does not close its browser, which belongs to the same process group. */
function endGroup(pid: number): void {
  try {
    process.kill(-pid, "SIGKILL");
  } catch {
    // All processes of the group have already ended.
  }
}

/** The browser is closed at the end of the test. */
export async function openEngine({ name, files, start }: Engine): Promise<EnginePage> {
  const folder = mkdtempSync(join(tmpdir(), "tallyfox-engine-"));
  const started: ChildProcess[] = [];
  onTestFinished(() => {
    for (const { pid } of started) endGroup(pid!);
    rmSync(folder, { recursive: true, force: true, maxRetries: 20, retryDelay: 100 });
  });
  const env: NodeJS.ProcessEnv = { ...process.env, HOME: folder };
  if (files.includes(XVFB)) {
    const display = await openDisplay();
    onTestFinished(display.close);
    Object.assign(env, { DISPLAY: display.name, GDK_BACKEND: "x11" });
  }
  const send = await inTime(
    start(folder, (file, ...args) => {
      started.push(spawn(file, args, { env, stdio: "ignore", detached: true }));
    }),
  );
  const run = <T>(script: string, ...args: unknown[]) => send("run", { script, args }) as Promise<T>;
  // The window may open before the process that shows pages is ready.
  await inTime(run("return 1"));

  const need = async <T>(what: string, look: () => Promise<T | null>): Promise<T> =>
    patiently(async () => {
      const found = await look();
      if (found) return found;
      throw new Error(`${name} does not show "${what}" but ${await run("return document.body.innerText")}`);
    });
  return {
    run,
    open: (url) => send("open", { url }),
    async press(...names) {
      const find = () => run<{ name: string; x: number; y: number } | null>(FIND, ...names);
      const { name, x, y } = await need(names.join(" or "), async () => {
        const [before, after] = [await find(), await find()];
        return before?.x === after?.x && before?.y === after?.y ? after : null;
      });
      const actions = [
        { type: "pointerMove", x, y, duration: 0 },
        { type: "pointerDown", button: 0 },
        { type: "pointerUp", button: 0 },
      ];
      await send("act", { actions: [{ type: "pointer", id: "mouse", actions }] });
      return name;
    },
    async type(text) {
      const actions = [...text].flatMap((value) => ["keyDown", "keyUp"].map((type) => ({ type, value })));
      await send("act", { actions: [{ type: "key", id: "keys", actions }] });
    },
    async says(text) {
      const script = 'return document.body.innerText.replace(/\\s+/g, " ").includes(arguments[0])';
      await need(text, () => run<boolean>(script, text));
    },
  };
}
