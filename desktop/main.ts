// Starts the desktop application.
import { homedir } from "node:os";
import { join } from "node:path";
import { endOnSignals } from "../app/server/ending.ts";
import { version } from "../package.json";
import { createApplication } from "./application.ts";
import { createBrowserPlatform } from "./browser-platform.ts";
import { ROOM_SERVER_PORT } from "./room-server-manager.ts";

/**
 * Limits how long isServed waits. When it runs out, the fetch is aborted and the answer is false.
 */
const ANSWER_MS = 5000;

/** The system's folder for application data of the user. */
function findUserDataDir(): string {
  const { APPDATA, XDG_CONFIG_HOME } = process.env;
  // An empty variable counts like a missing one, because || falls back for both. The same holds
  // for XDG_CONFIG_HOME below.
  if (process.platform === "win32") return join(APPDATA || join(homedir(), "AppData", "Roaming"), "Tallyfox");
  if (process.platform === "darwin") return join(homedir(), "Library", "Application Support", "Tallyfox");
  return join(XDG_CONFIG_HOME || join(homedir(), ".config"), "Tallyfox");
}

// In dist/, this file is in the same folder as its resources.
const resourcesDir = import.meta.dirname;
const pageDir = join(resourcesDir, "page");
const userDataDir = findUserDataDir();

/**
 * Any non-empty TALLYFOX_DEVTOOLS makes isPackaged false, even the text "0".
 */
const platform = createBrowserPlatform({
  version,
  userDataDir,
  resourcesDir,
  indexFile: join(pageDir, "index.html"),
  windowDir: join(resourcesDir, "window"),
  isPackaged: !process.env.TALLYFOX_DEVTOOLS,
});
const music = { userDataDir, assetsDir: join(pageDir, "assets"), addedDir: join(resourcesDir, "..", "a rajouter") };
/**
 * Without an argument, process.exit keeps the code in process.exitCode, so a 1 set at the end of
 * this file survives.
 */
const application = createApplication(platform, music, () => process.exit());

endOnSignals(application.quit);
// With these handlers, Node no longer ends the process on such an error. It is logged first,
// because there may be no room server to record it.
for (const type of ["uncaughtException", "unhandledRejection"] as const)
  process.on(type, (error) => {
    console.error(`[Tallyfox] ${type}:`, error);
    application.rooms.getServer()?.recordServerError(type, error);
  });

/** Whether another copy of Tallyfox on this computer serves the page, so that any browser can open it. */
const isServed = (): Promise<boolean> =>
  fetch(`http://127.0.0.1:${ROOM_SERVER_PORT}/api/meta`, { signal: AbortSignal.timeout(ANSWER_MS) })
    .then((answer) => answer.json() as Promise<{ port?: number }>)
    .then(({ port }) => port === ROOM_SERVER_PORT)
    .catch(() => false);

// A failed start still counts as usable if the game can be opened in a browser. The server of this
// process is looked at first, and the port is only asked when there is none. The exit code becomes
// 1 if neither serves the page.
try {
  await application.start();
} catch (error) {
  const { message } = error as Error;
  if (application.rooms.getServer() || (await isServed()))
    console.log(`${message}: open http://localhost:${ROOM_SERVER_PORT} in any browser to play.`);
  else {
    console.log(`${message}, and the room server does not run.`);
    process.exitCode = 1;
  }
}
