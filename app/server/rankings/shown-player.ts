// The data of a player in public lists. Only values that the game itself offers are shown, because a device may send anything.
// Ids are hidden, because a player enters lessons with them.
import { CHEST_TITLES } from "../../core/catalogue/chest-tables.ts";
import { badgeIds } from "../../texts/badge-ids.ts";
import type { Exchange } from "../server-context.ts";
import type { SyncedProfile } from "../state/account-records.ts";

const COUNTRY = /^(?:[a-z]{2}|other)$/i;
/** The page ignores avatars that it does not know. */
const AVATAR = /^avatar_\w{1,60}$/;

/** Returns the first valid code. */
export const shownNationality = (...codes: unknown[]): string =>
  codes.find((code): code is string => typeof code === "string" && COUNTRY.test(code)) ?? "";

export const shownLooks = ({ activeTitle, avatarId }: SyncedProfile = {}) => ({
  activeTitle: CHEST_TITLES.find(({ id }) => id === activeTitle)?.id ?? "",
  avatarId: AVATAR.test(avatarId ?? "") ? avatarId! : "",
});

const BADGES = badgeIds();

export const shownBadges = ({ badges }: SyncedProfile = {}): string[] =>
  Array.isArray(badges) ? badges.filter((id) => BADGES.has(id)) : [];

/** Keeps the reader's own id, and replaces the others by their place. */
export function listedIds({ query }: Exchange): (playerId: string, place: number) => string {
  const own = query.get("playerId");
  return (playerId, place) => (playerId === own ? playerId : `place_${place}`);
}
