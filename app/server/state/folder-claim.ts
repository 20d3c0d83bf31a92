// Prevents two servers from using the same data folder: they would overwrite each other's accounts.
import { createHash } from "node:crypto";
import { constants, openSync, readFileSync, realpathSync } from "node:fs";
import { createServer } from "node:net";
import { join } from "node:path";

/** The value on the systems that have this flag. Node has no constant for it. */
const O_EXLOCK = 0x20;

const claimed = new Set<string>();

/** The lock is a socket or a file lock of the system, which ends with the process, even after a crash. */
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
  // A hardened system may forbid such sockets. That is no reason to refuse the start.
  return platform !== "linux" || readFileSync("/proc/self/net/unix", "latin1").includes(name);
}

/** Locks the folder until this process ends. Throws if another server uses it. */
export function claimFolder(dataDir: string): void {
  const folder = realpathSync.native(dataDir);
  if (claimed.has(folder)) return;
  if (isHeldByOther(folder)) {
    const message = `Chargement des comptes refusé : un autre Tallyfox utilise déjà le dossier ${dataDir}. Fermez-le, ou choisissez un autre dossier avec TALLYFOX_DATA_DIR.`;
    throw Object.assign(new Error(message), { code: "DATA_FOLDER_IN_USE" });
  }
  claimed.add(folder);
}
