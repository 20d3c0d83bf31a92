// The desktop application on a virtual display, from its start to the closing of its window.
import { type ChildProcess, spawn, spawnSync } from "node:child_process";
import { once } from "node:events";
import {
  chmodSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { createServer, type Server } from "node:net";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { emptyFolder } from "../app/server/testing.ts";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { RECORDS } from "./records.ts";
import { ESCAPE, openDisplay, RETURN, type VirtualDisplay } from "./virtual-display.ts";

/**
 * The error is set only when the program could not be started. Its exit code does not matter here.
 */
const hasDisplay = spawnSync("Xvfb", ["-help"]).error === undefined;
if (!hasDisplay) console.warn("The desktop window is not tested: Xvfb is missing (Debian package xvfb).");

const ROOM_SERVER = "http://127.0.0.1:31845";
/**
 * Ten minutes, used both for waiting for the port and as the limit of the setup that contains this
 * wait.
 */
const TURN_MS = 600_000;

/**
 * Each test gets a new folder. The paths below are functions because a constant would be computed
 * before the first folder exists.
 */
let home: string;
const dataDir = () => join(home, "server");
const netLog = () => join(home, "net.json");
const profile = () => join(home, ".config/Tallyfox/window");

/**
 * Puts an executable shell script into the home folder. That folder comes first in the program's
 * PATH, so a script with the name of a system command is found instead of that command.
 */
function writeProgram(name: string, script: string): string {
  const file = join(home, name);
  writeFileSync(file, `#!/bin/sh\n${script}\n`);
  chmodSync(file, 0o755);
  return file;
}

interface Program {
  process: ChildProcess;
  output: () => string;
  ended: Promise<number | null>;
}

/**
 * Starts the built application with the test's own home folder, data folder and display. The
 * entries after the inherited environment replace those of the same name, so the application does
 * not use the settings and files of the person who runs the tests.
 */
function startProgram(display: string, folder = "dist"): Program {
  const env = {
    ...process.env,
    HOME: home,
    XDG_CONFIG_HOME: "",
    DISPLAY: display,
    WAYLAND_DISPLAY: "",
    TALLYFOX_DATA_DIR: dataDir(),
    // The application opens no debugging port. The test needs one to look inside the window.
    TALLYFOX_BROWSER: writeProgram(
      "browser",
      `exec "${findBrowser()}" --remote-debugging-port=0 --use-fake-device-for-media-stream --log-net-log="${netLog()}" "$@"`,
    ),
    PATH: `${home}:${process.env.PATH}`,
  };
  const child = spawn(process.execPath, [join(folder, "desktop.mjs")], { env, stdio: ["ignore", "pipe", "pipe"] });
  // Both output streams are collected in one text. Callers get a function, since the text is still
  // growing when they receive it.
  let text = "";
  for (const stream of [child.stdout, child.stderr])
    stream.on("data", (piece) => {
      text += piece;
    });
  // The listener is attached at once, so an exit is not missed when a test asks for it much later.
  // The code is null when a signal ended the process.
  const ended = once(child, "exit").then(([code]) => code as number | null);
  // Waits for the end as well as asking for it, because the next test needs the same port. This
  // also means that the function can be called only from within a running test.
  onTestFinished(async () => {
    child.kill();
    await ended;
  });
  return { process: child, output: () => text, ended };
}

/** Finds the debugging port of the application's browser. */
function findInspector(): Promise<string> {
  const file = join(profile(), "DevToolsActivePort");
  // The browser picks a free port and writes it on the file's first line. The line break must be
  // there too, so a half-written number is not taken for the port. A missing file or a failed
  // match throws, and the wait tries again.
  return vi.waitFor(() => `http://127.0.0.1:${readFileSync(file, "utf8").match(/^\d+(?=\n)/)![0]}`);
}

async function openApplication(display: string): Promise<Program & { page: Page; pages: () => Page[] }> {
  // A test may start the application twice in one home folder. The port of the first browser would
  // otherwise be found again before the second has written its own.
  rmSync(join(profile(), "DevToolsActivePort"), { force: true });
  const program = startProgram(display);
  const browser = await chromium.connectOverCDP(await findInspector(), { noDefaults: true, timeout: PATIENCE_MS });
  for (const context of browser.contexts()) context.setDefaultTimeout(PATIENCE_MS);
  const pages = () => browser.contexts().flatMap((context) => context.pages());
  const page = await findPage(pages, "ready");
  // Without a listener the test library would close the page's dialogs.
  page.on("dialog", () => {});
  return { ...program, page, pages };
}

async function findPage(pages: () => Page[], roomServerStatus: string): Promise<Page> {
  // The page's address tells how the start of the room server went. While no page matches, the
  // expectation fails on undefined and the wait repeats it.
  const page = await vi.waitFor(() => {
    const found = pages().find((candidate) => candidate.url().includes(`roomServerStatus=${roomServerStatus}`));
    expect(found?.url()).toContain("index.html");
    return found!;
  });
  // The address is known before anything is drawn, so this waits until the application has filled
  // its page.
  await page.waitForSelector("#app > *");
  return page;
}

/** The key with which the page proves to the room server that it is in the application's window. */
const findWindowKey = (page: Page): Promise<string> =>
  page.evaluate(() => `windowKey=${(globalThis as { __ROOM_SERVER_KEY__?: string }).__ROOM_SERVER_KEY__}`);

/** Reads from the browser's own log the addresses that it has connected to over TCP, and the names that it has looked up. */
function readNetLog(): { reached: string[]; wanted: string[] } {
  const { constants, events } = JSON.parse(readFileSync(netLog(), "utf8")) as NetLog;
  // The log gives event types as numbers and lists their names separately. A name that the browser
  // does not know matches no event and gives an empty list, so a test must also check that
  // something was found.
  const paramsOf = (type: string) =>
    events.flatMap((event) => (event.type === constants.logEventTypes[type] && event.params ? [event.params] : []));
  return {
    reached: [
      ...paramsOf("TCP_CONNECT_ATTEMPT").map(({ address }) => address!),
      ...paramsOf("HOST_RESOLVER_MANAGER_JOB").map(({ host }) => host!),
    ],
    wanted: paramsOf("URL_REQUEST_START_JOB").map(({ url }) => url!),
  };
}

/**
 * Which parameters are present depends on the type of the event, so all of them are optional.
 */
interface NetLog {
  constants: { logEventTypes: Record<string, number> };
  events: { type: number; params?: { address?: string; host?: string; url?: string } }[];
}

/** All rooms of a computer use one port, so tests in other folders have to finish first. */
async function takeTurn(): Promise<Server> {
  // Holding port 31844 is the lock, since only one process at a time can listen on it. If it is
  // taken, listening fails, `once` rejects and the wait tries again. The application's own port is
  // 31845, so the lock does not get in its way.
  const turn = createServer();
  const take = () => once(turn.listen(31844, "127.0.0.1"), "listening");
  await vi.waitFor(take, TURN_MS);
  // Any reply counts, even one with an error status, because fetch rejects only when there is no
  // usable answer. As the turn is already held, a reply comes from an application that these tests
  // did not start.
  const isOpen = await fetch(ROOM_SERVER).then(
    () => true,
    () => false,
  );
  if (!isOpen) return turn;
  // Gives the lock back before failing, so that tests in other folders can go on.
  turn.close();
  throw new Error("Tallyfox is open on this computer: close it, then test again.");
}

/** The report of a battle can be printed without a network once it was opened. */
function teacherWithBattle(): object {
  const report = { battleId: "b", class1Name: "CM1 A", class2Name: "CM1 B", week: "2026-W11", classes: [], gap: 0 };
  // The archive entry repeats the fields of the report and also contains the report itself.
  return { ...RECORDS.teacher(new Date()), battleArchive: [{ ...report, archivedAt: "2026-03-10", report }] };
}

describe.skipIf(!hasDisplay)("the desktop window", () => {
  let display: VirtualDisplay;
  let turn: Server;
  beforeAll(async () => {
    // The turn is taken first, so nothing is started on this computer while other tests are still
    // running.
    turn = await takeTurn();
    display = await openDisplay();
  }, TURN_MS);
  afterAll(() => {
    // Either may be unset here if the setup failed halfway.
    display?.close();
    turn?.close();
  });
  beforeEach(() => {
    home = emptyFolder();
    mkdirSync(dataDir());
  });

  test("behaves like a desktop program", async () => {
    // Instead of opening a browser, this command notes each address in a file, which the test
    // reads further down.
    writeProgram("xdg-open", `echo "$1" >> "${home}/opened"`);
    const { page, pages, ended } = await openApplication(display.name);

    const status = (url: string) => fetch(url).then((response) => response.status);
    const asWindow = await findWindowKey(page);
    expect(await page.evaluate(status, `${ROOM_SERVER}/api/beta-count?${asWindow}`)).toBe(200);
    // Without the key the page does not even get a status: fetch itself fails.
    await expect(page.evaluate(status, `${ROOM_SERVER}/api/beta-count`)).rejects.toThrow("Failed to fetch");
    expect(await page.evaluate(() => navigator.userAgent)).toMatch(/ Tallyfox\/[\d.]+$/);
    // The list is exact, so a function added to this interface makes the test fail until it is
    // listed here.
    expect(await page.evaluate(() => Object.keys((globalThis as unknown as { tfxAPI: object }).tfxAPI))).toEqual([
      "installUpdateNow",
      "triggerSystemAgent",
    ]);

    /**
     * Answers the browser's dialog with the keyboard. The dialog ignores keys in its first half second, so the key is repeated.
     */
    const answer = <T>(answered: Promise<T>, key: number): Promise<T> => {
      // The keys stop as soon as the answer has arrived, also when it is a failure. A key that
      // came later could act on the next dialog.
      const presses = setInterval(() => display.press(key), 1000);
      return answered.finally(() => clearInterval(presses));
    };
    // This is not awaited yet, because the promise settles only after the dialog has been
    // answered.
    const confirmed = page.evaluate(() => confirm("On y va ?"));
    expect(await answer(confirmed, RETURN)).toBe(true);

    // The record is stored first and the page loaded again, so that it starts with this data.
    await page.evaluate((record) => localStorage.setItem("tallyfox_data", record), JSON.stringify(teacherWithBattle()));
    await page.reload();
    for (const name of ["Compétitions de classe", /Bataille/, "Historique des batailles"])
      await page.getByRole("button", { name }).first().click();
    // The print dialog is looked for in the inspector's own list of targets, where its address
    // ends in `://print/`.
    const windows = `${await findInspector()}/json`;
    // Printing works twice: the first sheet must not block the second.
    for (const _ of [1, 2]) {
      // The click is not awaited here, since it may not finish while the print dialog is open.
      const pressed = page.getByRole("button", { name: "PDF" }).click();
      await vi.waitFor(async () => {
        const shown: { url: string; title: string }[] = await (await fetch(windows)).json();
        // The print dialog gets this title once it shows the pages.
        expect(shown.find(({ url }) => url.endsWith("://print/"))?.title).toMatch(/^Bataille CM1 A vs CM1 B - /);
      });
      await answer(
        pressed.then(() => page.evaluate(() => document.title)),
        ESCAPE,
      );
    }
    // The print dialog showed the name of the battle as its title, so the page must have its usual
    // one back. No Downloads folder means that the sheet was not saved as a file instead.
    expect(await page.title()).toBe("Tallyfox");
    expect(existsSync(join(home, "Downloads"))).toBe(false);

    // Tries the ways out of the page in turn: a download, a link, a new window, another protocol
    // and a change of address. The last would replace the page if it were let through, so it comes
    // at the end.
    await page.evaluate(() => {
      const link = document.createElement("a");
      link.href = URL.createObjectURL(new Blob(["élève;note"]));
      link.download = "notes.csv";
      link.click();
      link.removeAttribute("download");
      link.href = "https://example.com/link";
      document.body.append(link);
      link.click();
      open("https://example.com/window");
      open("ftp://example.com/");
      location.href = "https://example.com/script";
    });
    await vi.waitFor(() => {
      expect(readFileSync(join(home, "Downloads/notes.csv"), "utf8")).toBe("élève;note");
      // The commands run separately and may write in any order, so the lines are sorted. The ftp
      // address is missing from the expected list because it must not be passed on.
      const opened = readFileSync(join(home, "opened"), "utf8").trim().split("\n").sort();
      expect(opened).toEqual(["link", "script", "window"].map((name) => `https://example.com/${name}`));
    });
    await expect.poll(() => pages().map((each) => each.url())).toEqual([expect.stringContaining("index.html")]);

    // The page asks for confirmation, as during a game.
    await page.evaluate(() => addEventListener("beforeunload", (event) => event.preventDefault()));
    // Closing this way runs the page's `beforeunload` handler and does not wait for the page to
    // go, so the dialog is awaited instead.
    const close = () => Promise.all([page.waitForEvent("dialog"), page.close({ runBeforeUnload: true })]);
    await close();
    const title = page.evaluate(() => document.title);
    // Escape keeps the window, and the page answers again. The second time Return confirms, and
    // the whole program ends with code 0.
    expect(await answer(title, ESCAPE)).toBe("Tallyfox");
    await close();
    expect(await answer(ended, RETURN)).toBe(0);
    await expect(fetch(ROOM_SERVER)).rejects.toThrow();
  });

  test("connects to no other computer before the player has agreed to anything", async () => {
    const { process, ended } = await openApplication(display.name);
    // Gives the browser time for the requests that it makes by itself in the background.
    await sleep(15_000);
    process.kill();
    // The log is read only after the end, because the browser completes the file when it closes.
    await ended;
    const { reached, wanted } = readNetLog();
    // The browser has tried to reach other addresses.
    expect(wanted.some((url) => /^https?:/.test(url))).toBe(true);
    // The check below would also pass on an empty list, so the log must contain at least one
    // connection. A name that was looked up fails that check too, as it does not start with
    // 127.0.0.1.
    expect(reached.length).toBeGreaterThan(0);
    expect(reached.filter((address) => !address.startsWith("127.0.0.1:"))).toEqual([]);
  });

  test("allows the microphone only after a confirmation, until the page is reloaded", async () => {
    const { page } = await openApplication(display.name);
    // Gives a text in both cases: the state of the audio track, or the name of the error.
    const listen = () =>
      page.evaluate(() =>
        navigator.mediaDevices.getUserMedia({ audio: true }).then(
          (stream) => stream.getAudioTracks()[0]!.readyState,
          (error) => error.name,
        ),
      );
    const choose = (name: string) => page.getByRole("button", { name }).click();
    // The request stays open until the player has chosen, so both have to run together.
    expect(await Promise.all([listen(), choose("Refuser")])).toContain("NotAllowedError");
    expect(await Promise.all([listen(), choose("Autoriser")])).toContain("live");
    // Nobody presses a button here: the earlier consent must be enough. After the reload the
    // question has to come back, or there would be no button to press.
    expect(await listen()).toBe("live");
    await page.reload();
    expect(await Promise.all([listen(), choose("Refuser")])).toContain("NotAllowedError");
    // The application provides the list of music, also after a reload.
    await page.waitForFunction(() => "__BGM_TRACKS__" in globalThis);
  });

  test.each(["by its window", "from the terminal"])(
    "keeps what was changed a moment before it was closed %s",
    async (how) => {
      const first = await openApplication(display.name);
      await first.page.evaluate(
        async (url) => {
          // One change is kept by the browser and the other by the room server, so both have to
          // reach the disk before the program ends.
          localStorage.setItem("last", "CM2 B");
          const body = JSON.stringify({ email: "lea@example.com", role: "eleve", consent: true });
          await fetch(url, { method: "POST", body });
        },
        `${ROOM_SERVER}/api/beta-signup?${await findWindowKey(first.page)}`,
      );
      // The timer lets this call return before the window closes. Otherwise the call could fail
      // together with its page.
      if (how === "by its window") await first.page.evaluate(() => void setTimeout(close));
      else {
        // A terminal that is being closed sends this signal several times.
        const signals = setInterval(() => first.process.kill("SIGHUP"), 5);
        void first.ended.then(() => clearInterval(signals));
      }
      // Code 0 also shows that the program handled the signals itself, since a process killed by a
      // signal gives null.
      expect(await first.ended).toBe(0);

      const second = await openApplication(display.name);
      expect(await second.page.evaluate(() => localStorage.getItem("last"))).toBe("CM2 B");
      expect(await (await fetch(`${ROOM_SERVER}/api/beta-count`)).json()).toMatchObject({ count: 1 });
    },
  );

  test("a second copy runs without a room server and does not change the files of the first", async () => {
    const { pages } = await openApplication(display.name);
    // Names and modification times together reveal a file that was added, removed or written
    // again.
    const files = () =>
      readdirSync(dataDir(), { recursive: true, encoding: "utf8" }).map((name) => [
        name,
        statSync(join(dataDir(), name)).mtimeMs,
      ]);
    const before = files();
    const second = startProgram(display.name);
    expect(await second.ended).toBe(0);
    expect(second.output()).toContain("port 31845 is already in use");
    // The pages are those of the first browser, so the window of the second copy opens there, with
    // a note that its room server is unavailable.
    await findPage(pages, "unavailable");
    expect(files()).toEqual(before);
  });

  test("closes a window that cannot open its page, and keeps serving other browsers", async () => {
    // A missing page has the same effect as one that is blocked by a school's policy.
    const folder = join(home, "program");
    // Only the program and its window folder are copied, so the page itself is not there.
    for (const name of ["desktop.mjs", "window"]) cpSync(join("dist", name), join(folder, name), { recursive: true });
    const program = startProgram(display.name, folder);
    await vi.waitFor(() => expect(program.output()).toContain("open http://localhost:31845 in any browser"));
    expect((await fetch(`${ROOM_SERVER}/api/meta`)).status).toBe(200);
    // The port file is still there, but nobody answers on that port any more: the browser has been
    // closed while the server goes on.
    await expect(fetch(await findInspector())).rejects.toThrow();
    program.process.kill("SIGINT");
    expect(await program.ended).toBe(0);
  });

  test("prints the page's address when no window can open, and ends on request", async () => {
    // With no display name at all, a window has nowhere to open. The missing profile folder below
    // shows that no browser has set one up.
    const program = startProgram("");
    await vi.waitFor(() => expect(program.output()).toContain("open http://localhost:31845 in any browser"));
    expect(await (await fetch(ROOM_SERVER)).text()).toContain("<title>Tallyfox</title>");
    expect(existsSync(profile())).toBe(false);
    program.process.kill("SIGINT");
    expect(await program.ended).toBe(0);
  });
});
