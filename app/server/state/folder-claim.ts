// Two servers of one data folder would write over each other's accounts: the second one does not start.
import { createHash } from "node:crypto";
import { constants, openSync, readFileSync, realpathSync } from "node:fs";
import { createServer } from "node:net";
import { join } from "node:path";

/** As the systems with this flag define it; Node does not name it. */
const O_EXLOCK = 0x20;

const claimed = new Set<string>();

/** The system itself ends what holds the folder, however the program ends: no claim is ever left behind. */
function isHeldByOther(folder: string): boolean {
  const name = `tallyfox-${createHash("sha256").update(folder).digest("hex").slice(0, 32)}`;
  const { platform } = process;
  if (platform !== "linux" && platform !== "win32")
    try {
      openSync(join(folder, ".lock"), constants.O_RDWR | constants.O_CREAT | constants.O_NONBLOCK | O_EXLOCK, 0o600);
      return false;
    } catch (error) {
      return (error as NodeJS.ErrnoException).code === "EAGAIN";
    }

  const path = platform === "linux" ? `\0${name}` : `\\\\.\\pipe\\${name}`;
  const holder = createServer((socket) => socket.destroy())
    .on("error", () => {})
    .listen(path)
    .unref();
  if (holder.listening) return false;
  // A hardened system may forbid such sockets: no reason to refuse the class its server.
  return platform !== "linux" || readFileSync("/proc/self/net/unix", "latin1").includes(name);
}

/** The folder then belongs to this process until it ends. */
export function claimFolder(dataDir: string): void {
  const folder = realpathSync.native(dataDir);
  if (claimed.has(folder)) return;
  if (isHeldByOther(folder)) {
    const message = `Chargement des comptes refusé : un autre Tallyfox utilise déjà le dossier ${dataDir}. Fermez-le, ou choisissez un autre dossier avec TALLYFOX_DATA_DIR.`;
    throw Object.assign(new Error(message), { code: "DATA_FOLDER_IN_USE" });
  }
  claimed.add(folder);
}
