// How a player stands in lists that anybody may read: by what the game itself offers to choose from, never by what a device has
// made up, and without the id under which he enters a lesson.
import { CHEST_TITLES } from "../../core/catalogue/chest-tables.ts";
import { badgeIds } from "../../texts/badge-ids.ts";
import type { Exchange } from "../server-context.ts";
import type { SyncedProfile } from "../state/account-records.ts";

const COUNTRY = /^(?:[a-z]{2}|other)$/i;
/** Pages draw none that they do not know. */
const AVATAR = /^avatar_\w{1,60}$/;

/** Of several, the first that is one. */
export const shownNationality = (...codes: unknown[]): string =>
  codes.find((code): code is string => typeof code === "string" && COUNTRY.test(code)) ?? "";

export const shownLooks = ({ activeTitle, avatarId }: SyncedProfile = {}) => ({
  activeTitle: CHEST_TITLES.find(({ id }) => id === activeTitle)?.id ?? "",
  avatarId: AVATAR.test(avatarId ?? "") ? avatarId! : "",
});

const BADGES = badgeIds();

export const shownBadges = ({ badges }: SyncedProfile = {}): string[] =>
  Array.isArray(badges) ? badges.filter((id) => BADGES.has(id)) : [];

/** The asker finds his row by his own id. The others have that of their place. */
export function listedIds({ query }: Exchange): (playerId: string, place: number) => string {
  const own = query.get("playerId");
  return (playerId, place) => (playerId === own ? playerId : `place_${place}`);
}
