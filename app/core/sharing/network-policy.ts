import { PAGE_SERVER_URL } from "../device.ts";
import { appProfileAge, isPublicServerClosed, type PolicyData, PUBLIC_NETWORK_AGE } from "../record/profile-age.ts";
import { viewData } from "../record/storage.ts";
import { ONLINE_SERVER_URL } from "./addresses.ts";

/** Whether the player may use the maker's server, update notices and rankings. Every failure refuses. */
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
      // Records made before the age was asked for have no answer, and keep what they could do.
      (!Object.hasOwn(settings, "onlineAgeConfirmed") ||
        settings.onlineAgeConfirmed === true ||
        (appProfileAge(record) ?? 0) >= PUBLIC_NETWORK_AGE)
    );
  } catch {
    return false;
  }
}

export const isOfflineMode = (): boolean => !canUsePublicInternet();

/** Whether the page may contact this address at all. Every failure refuses. */
export function appNetworkAllowed(url: string | URL, data?: PolicyData): boolean {
  try {
    const address = new URL(url);
    if (!hasNetworkScheme(address)) return false;
    const record: PolicyData = data ?? viewData();
    const settings = record.settings ?? {};
    if (isEducationalLanUrl(address) || isSchoolServer(address))
      return settings.rgpdConsent === true && !settings.offlineMode;
    const isOnline = address.origin === new URL(ONLINE_SERVER_URL).origin;
    // A classroom hosted online is a public service: its room stays open while background traffic is off.
    const isOnlineLesson = isOnline && isForLessons(address);
    return settings.activeMode === "classroom" && isOnlineLesson
      ? canUsePublicInternet({ ...record, settings: { ...settings, activeMode: "solo" } })
      : canUsePublicInternet(record);
  } catch {
    return false;
  }
}

/** A school's own server on the internet brought this page to the pupil: its lessons are as near as the page itself. */
const isSchoolServer = (address: URL): boolean =>
  address.origin === PAGE_SERVER_URL && address.origin !== new URL(ONLINE_SERVER_URL).origin && isForLessons(address);

/** Rooms, and the question whether there is a room server at all, which comes before any of them. */
const isForLessons = ({ pathname }: URL): boolean => pathname === "/api/meta" || pathname.startsWith("/api/rooms/");

/** Whether the address lies on the school's local network. */
export function isEducationalLanUrl(url: string | URL): boolean {
  try {
    const address = new URL(url);
    if (!hasNetworkScheme(address)) return false;
    const host = address.hostname;
    // Only the brackets tell an IPv6 address from a public name such as fdab.org.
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
