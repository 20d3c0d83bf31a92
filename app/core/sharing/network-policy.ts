import { PAGE_SERVER_URL } from "../device.ts";
import { appProfileAge, isPublicServerClosed, type PolicyData, PUBLIC_NETWORK_AGE } from "../record/profile-age.ts";
import { viewData } from "../record/storage.ts";
import { ONLINE_SERVER_URL } from "./addresses.ts";

/** Whether the player may use the maker's server, update notices and rankings. The answer is no if anything fails. */
export function canUsePublicInternet(data?: PolicyData): boolean {
  try {
    const record: PolicyData = data ?? viewData();
    const settings = record.settings ?? {};
    return (
      settings.rgpdConsent === true &&
      !settings.offlineMode &&
      !settings.lanOnlyMode &&
      settings.activeMode !== "classroom" &&
      !isPublicServerClosed(record) &&
      // Records without an answer about the age were made before the question existed, and keep their permission.
      (!Object.hasOwn(settings, "onlineAgeConfirmed") ||
        settings.onlineAgeConfirmed === true ||
        (appProfileAge(record) ?? 0) >= PUBLIC_NETWORK_AGE)
    );
  } catch {
    return false;
  }
}

export const isOfflineMode = (): boolean => !canUsePublicInternet();

/** Whether the page may send requests to this address at all. The answer is no if anything fails. */
export function appNetworkAllowed(url: string | URL, data?: PolicyData): boolean {
  try {
    const address = new URL(url);
    if (!hasNetworkScheme(address)) return false;
    const record: PolicyData = data ?? viewData();
    const settings = record.settings ?? {};
    if (isEducationalLanUrl(address) || isSchoolServer(address))
      return settings.rgpdConsent === true && !settings.offlineMode;
    const isOnline = address.origin === new URL(ONLINE_SERVER_URL).origin;
    // A room hosted online is on a public server. It stays reachable while all other public traffic is off.
    const isOnlineLesson = isOnline && isForLessons(address);
    return settings.activeMode === "classroom" && isOnlineLesson
      ? canUsePublicInternet({ ...record, settings: { ...settings, activeMode: "solo" } })
      : canUsePublicInternet(record);
  } catch {
    return false;
  }
}

/** A school can run its own server on the internet. Pupils who loaded the page from it may join its lessons. */
const isSchoolServer = (address: URL): boolean =>
  address.origin === PAGE_SERVER_URL && address.origin !== new URL(ONLINE_SERVER_URL).origin && isForLessons(address);

/** The addresses of rooms, and the one that tells whether there is a room server, which the page requests first. */
const isForLessons = ({ pathname }: URL): boolean => pathname === "/api/meta" || pathname.startsWith("/api/rooms/");

/** Whether the address lies on the school's local network. */
export function isEducationalLanUrl(url: string | URL): boolean {
  try {
    const address = new URL(url);
    if (!hasNetworkScheme(address)) return false;
    const host = address.hostname;
    // Only brackets distinguish an IPv6 address from a public name such as fdab.org.
    if (host.startsWith("[")) return host === "[::1]" || /^\[(f[cd][0-9a-f]{2}|fe80):/.test(host);
    return host === "localhost" || /\.(local|lan)$/.test(host) || isPrivateIpv4(host);
  } catch {
    return false;
  }
}

const hasNetworkScheme = ({ protocol }: URL) => /^(https?|wss?):$/.test(protocol);

function isPrivateIpv4(host: string): boolean {
  if (!/^\d+\.\d+\.\d+\.\d+$/.test(host)) return false;
  const [first, second] = host.split(".").map(Number) as [number, number];
  return (
    first === 10 ||
    first === 127 ||
    (first === 192 && second === 168) ||
    (first === 172 && second >= 16 && second <= 31) ||
    (first === 169 && second === 254)
  );
}
