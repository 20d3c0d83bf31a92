// The list of devices that may use an account. The player sees who has access and can withdraw it.
import { randomUUID } from "node:crypto";
import type { ServerContext } from "../server-context.ts";
import type { AccountDeviceRow, AccountEntry } from "../state/account-records.ts";

/** A device as the player sees it, without the hash of its token. */
interface AccountDeviceView extends Omit<AccountDeviceRow, "tokenHash"> {
  /** Whether this device sent the request. */
  current: boolean;
}

type Table = readonly (readonly [label: string, test: RegExp])[];

/** The first match wins, because every browser also names the browsers that it is compatible with. */
const BROWSERS: Table = [
  // The desktop window.
  ["Tallyfox", /Tallyfox\//i],
  ["Firefox", /(Firefox|FxiOS)\//i],
  ["Edge", /(Edg|EdgA|EdgiOS|Edge)\//i],
  ["Opera", /(OPR|Opera)\//i],
  ["Chrome", /(Chrome|CriOS)\//i],
  ["Safari", /Safari\//i],
];
const OTHER_BROWSER = "Application";

const SYSTEMS: Table = [
  ["iOS", /iPhone|iPad|iPod/i],
  ["Android", /Android/i],
  ["Windows", /Windows/i],
  ["macOS", /Macintosh|Mac OS X/i],
  ["Linux", /Linux/i],
];

const joinLabel = (browser: string, system?: string) => (system ? `${browser} · ${system}` : browser);

const LABELS = new Set(
  [OTHER_BROWSER, ...BROWSERS.map(([browser]) => browser)].flatMap((browser) => [
    browser,
    ...SYSTEMS.map(([system]) => joinLabel(browser, system)),
  ]),
);

const knownLabel = (label: unknown): string => (LABELS.has(label as string) ? (label as string) : OTHER_BROWSER);

function deviceLabel(userAgent: unknown): string {
  const agent = typeof userAgent === "string" ? userAgent.slice(0, 4096) : "";
  const find = (table: Table) => table.find(([, test]) => test.test(agent))?.[0];
  return joinLabel(find(BROWSERS) ?? OTHER_BROWSER, find(SYSTEMS));
}

const isUuid = (value: unknown) => typeof value === "string" && /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(value);

const isTokenHash = (value: unknown) => typeof value === "string" && /^(v2:)?[\da-f]{64}$/i.test(value);

function isStamp(value: unknown): value is string {
  const time = typeof value === "string" ? Date.parse(value) : Number.NaN;
  return !Number.isNaN(time) && new Date(time).toISOString() === value;
}

interface DeviceSighting {
  /** The hashes of the authorised tokens, earliest registration first. */
  hashes: readonly string[];
  /** The device that has just sent a valid token. */
  currentHash?: string;
  userAgent?: string;
  now: number;
  /** Maps the old hash of a token to its new one, so that the device keeps its row. */
  aliases?: ReadonlyMap<string, string>;
}

/** Lists made by `syncDevices`. They need no further validation. */
const checked = new WeakSet<readonly AccountDeviceRow[]>();

/** Updates the last visit of a known device. False when the list does not match the hashes and must be rebuilt. */
function noteVisit({ _devices: rows }: AccountEntry, sighting: DeviceSighting): boolean {
  const { hashes, currentHash, userAgent, now } = sighting;
  if (!rows || !checked.has(rows) || rows.length !== hashes.length) return false;
  if (!rows.every((row, i) => row.tokenHash === hashes[i])) return false;
  const row = rows.find(({ tokenHash }) => tokenHash === currentHash);
  if (!row) return true;
  const stamp = new Date(now).toISOString();
  row.createdAt ??= stamp;
  if (!row.lastSeenAt || row.lastSeenAt < stamp) row.lastSeenAt = stamp;
  if (userAgent) row.label = deviceLabel(userAgent);
  return true;
}

/** Rebuilds the list from the authorised hashes. Dates stay null until the device itself has sent a request. */
export function syncDevices(entry: AccountEntry, sighting: DeviceSighting): void {
  if (noteVisit(entry, sighting)) return;
  const { hashes, currentHash, userAgent, now, aliases } = sighting;
  const stamp = new Date(now).toISOString();
  const oldRows = (Array.isArray(entry._devices) ? entry._devices : []).filter(Boolean);
  const taken = new Set<string>();
  entry._devices = [...new Set(hashes)].filter(isTokenHash).map((tokenHash) => {
    const prior =
      oldRows.find((row) => row.tokenHash === tokenHash) ??
      oldRows.find((row) => aliases?.get(row.tokenHash) === tokenHash);
    const deviceId = prior && isUuid(prior.deviceId) && !taken.has(prior.deviceId) ? prior.deviceId : randomUUID();
    taken.add(deviceId);
    const current = tokenHash === currentHash;
    const createdAt = isStamp(prior?.createdAt) ? prior.createdAt : current ? stamp : null;
    const seenAt = isStamp(prior?.lastSeenAt) ? prior.lastSeenAt : createdAt;
    return {
      deviceId,
      tokenHash,
      label: current && userAgent ? deviceLabel(userAgent) : knownLabel(prior?.label),
      createdAt,
      lastSeenAt: current && (!seenAt || Date.parse(seenAt) < now) ? stamp : seenAt,
    };
  });
  checked.add(entry._devices);
}

export const listDevices = ({ _devices = [] }: AccountEntry, currentHash: string): AccountDeviceView[] =>
  _devices
    .filter(
      (row) =>
        isUuid(row.deviceId) &&
        isTokenHash(row.tokenHash) &&
        [row.createdAt, row.lastSeenAt].every((date) => date === null || isStamp(date)),
    )
    .map(({ deviceId, tokenHash, label, createdAt, lastSeenAt }) => ({
      deviceId,
      label: knownLabel(label),
      createdAt,
      lastSeenAt,
      current: tokenHash === currentHash,
    }));

type Revocation = { ok: true; removedHash: string } | { ok: false; code: "device_not_found" | "current_device" };

/** Removes the row only. The caller removes the hash from the credentials. */
export function revokeDevice(entry: AccountEntry, deviceId: string, currentHash: string): Revocation {
  const row = entry._devices?.find((device) => device.deviceId === deviceId);
  if (!row) return { ok: false, code: "device_not_found" };
  if (row.tokenHash === currentHash) return { ok: false, code: "current_device" };
  entry._devices = entry._devices?.filter((device) => device !== row);
  return { ok: true, removedHash: row.tokenHash };
}

/**
 * Waits while a revocation is written to disk. If writing fails, the revocation is undone, so nobody may read or change the
 * devices of the account before.
 */
export async function waitForDeviceWrite({ accountDeviceWrites }: ServerContext, playerId: string): Promise<void> {
  while (accountDeviceWrites.has(playerId)) await accountDeviceWrites.get(playerId);
}
