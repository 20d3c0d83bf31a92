// The server stores no credentials in plain text, only hashes keyed with a secret that is never replaced.
import { createHash, createHmac, randomBytes, timingSafeEqual } from "node:crypto";
import {
  closeSync,
  existsSync,
  fstatSync,
  fsyncSync,
  mkdirSync,
  openSync,
  readFileSync,
  readSync,
  rmSync,
  writeFileSync,
} from "node:fs";
import { join } from "node:path";
import { sanitizeText } from "../request/sanitize.ts";
import type { AccountEntry } from "./account-records.ts";
import { readSpan, withFile } from "./json-reader.ts";

/** Prefixes, so that equal values of different kinds have different hashes. Stored hashes depend on them. */
export const HASH_LABELS = {
  deletedAccount: "deleted-account:",
  pairingCode: "pairing-code:",
  classroomAccess: "classroom-access",
  roomCode: "room-code:",
  recoveryNetwork: "recovery-network",
  analyticsVisitor: "analytics-visitor",
} as const;

interface Keyed {
  secret: string;
}

export const hmac = ({ secret }: Keyed, text: string): string =>
  createHmac("sha256", secret).update(text).digest("hex");

/** The name of the file in the data folder and in the backup folder. */
export const SECRET_FILE = ".token-secret";

const CURRENT = "v2:";

export const hashToken = (server: Keyed, value: unknown): string =>
  value ? CURRENT + hmac(server, String(value)) : "";

/** A hash without the server's key. Such stored hashes are accepted, but never written. */
export const hashTokenLegacy = (value: unknown): string =>
  value ? createHash("sha256").update(String(value)).digest("hex") : "";

export function safeTokenCompare(a: unknown, b: unknown): boolean {
  const left = Buffer.from(String(a ?? ""));
  const right = Buffer.from(String(b ?? ""));
  return left.length === right.length && timingSafeEqual(left, right);
}

/** If `needsRehash` is true, the caller should store `hashToken` of the value instead. */
export function verifyToken(
  server: Keyed,
  presented: unknown,
  stored: unknown,
): { match: boolean; needsRehash: boolean } {
  if (presented && typeof stored === "string") {
    if (stored.startsWith(CURRENT))
      return { match: safeTokenCompare(hashToken(server, presented), stored), needsRehash: false };
    if (/^[0-9a-f]{64}$/.test(stored)) {
      const match = safeTokenCompare(hashTokenLegacy(presented), stored);
      return { match, needsRehash: match };
    }
  }
  return { match: false, needsRehash: false };
}

const errorCode = (error: unknown) => (error as NodeJS.ErrnoException | undefined)?.code;

function refusal(reason: string): Error {
  const message = `Chargement des comptes refusé : secret serveur persistant (.token-secret) indisponible (${reason}). Restaurez ce fichier ou ses permissions avant de redémarrer.`;
  return Object.assign(new Error(message), { code: "SERVER_SECRET_UNAVAILABLE" });
}

function readSecret(file: string): string {
  const secret = readFileSync(file, "utf8").trim();
  if (!secret) throw Object.assign(new Error(), { code: "EMPTY_SECRET" });
  return secret;
}

const isCurrent = (value: unknown) => typeof value === "string" && value.startsWith(CURRENT);

const hasCurrent = (entry: AccountEntry | null) =>
  [entry?.tokenHash, entry?.recoveryHash, ...(Array.isArray(entry?.tokenHashes) ? entry.tokenHashes : [])].some(
    isCurrent,
  );

/** Whether the state contains hashes that can only be verified with the lost secret. */
function needsLostSecret(stateFile: string): boolean {
  if (!existsSync(stateFile)) return false;
  return withFile(stateFile, (file) => {
    const everything = { start: 0, end: fstatSync(file).size };
    try {
      const reader = readSpan(file, everything);
      let isNeeded = false;
      for (const name of reader.members())
        if (name === "rankings" && reader.isObject())
          for (const _ of reader.members()) isNeeded = hasCurrent(reader.parse() as AccountEntry | null) || isNeeded;
        else if (name === "deletedAccountIds" && reader.isList())
          for (const _ of reader.items()) isNeeded = isCurrent(reader.parse()) || isNeeded;
        else reader.bytes();
      return isNeeded;
    } catch {
      return holdsHash(file);
    }
  });
}

const HASH = /"v2:[0-9a-f]{64}"/;
const HASH_LENGTH = 69;

/** Searches for hashes in a damaged state file. */
function holdsHash(file: number): boolean {
  const chunk = Buffer.alloc(1024 * 1024);
  for (let position = 0; ; position += chunk.length - HASH_LENGTH) {
    const count = readSync(file, chunk, 0, chunk.length, position);
    if (HASH.test(chunk.toString("latin1", 0, count))) return true;
    if (count < chunk.length) return false;
  }
}

function createSecret(file: string): string {
  const secret = randomBytes(32).toString("hex");
  let handle: number;
  try {
    handle = openSync(file, "wx", 0o600);
  } catch (error) {
    // Another process with the same folder has created the file first.
    if (errorCode(error) === "EEXIST") return readSecret(file);
    throw error;
  }
  try {
    writeFileSync(handle, secret);
    fsyncSync(handle);
  } catch (error) {
    // The disk is full. An empty file would prevent every later start.
    rmSync(file, { force: true });
    throw error;
  } finally {
    closeSync(handle);
  }
  console.log(`[Tallyfox] Server secret généré dans ${file}`);
  return secret;
}

/** Throws an error with advice if the folder cannot be used, for example for a service account without a home folder. */
function useFolder<Result>(dataDir: string, use: () => Result): Result {
  try {
    return use();
  } catch (error) {
    const reason = sanitizeText(errorCode(error), "INVALID_FOLDER");
    const message = `Chargement des comptes refusé : impossible de créer ${join(dataDir, SECRET_FILE)} (${reason}). Corrigez les permissions du dossier, ou choisissez-en un autre avec TALLYFOX_DATA_DIR.`;
    throw Object.assign(new Error(message), { code: "DATA_FOLDER_UNUSABLE" });
  }
}

export function loadServerSecret(dataDir: string): string {
  const file = join(dataDir, SECRET_FILE);
  useFolder(dataDir, () => mkdirSync(dataDir, { recursive: true, mode: 0o700 }));
  try {
    try {
      return readSecret(file);
    } catch (error) {
      if (errorCode(error) !== "ENOENT") throw error;
    }
    if (needsLostSecret(join(dataDir, "rankings.json"))) throw Object.assign(new Error(), { code: "SECRET_REQUIRED" });
  } catch (error) {
    throw refusal(sanitizeText(errorCode(error), "INVALID_SECRET"));
  }
  return useFolder(dataDir, () => createSecret(file));
}
