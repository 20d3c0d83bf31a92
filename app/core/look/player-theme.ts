// The player's chosen avatar, if it is unlocked, and the wallpaper behind all screens.
import { getCosmeticCatalog } from "../catalogue/cosmetics-catalog.ts";
import type { Wallpaper } from "../neighbours.ts";
import { page } from "../page.ts";
import type { SavedData } from "../record/saved-data-types.ts";
import { viewData } from "../record/storage.ts";

type Catalog = ReturnType<typeof getCosmeticCatalog>;
type Owned<T> = T & { unlocked: boolean; selected: boolean };
export type OwnedAvatar = Owned<Catalog["avatars"][number]>;
export type OwnedBackground = Owned<Catalog["backgrounds"][number]>;

type LookData = Pick<SavedData, "profile" | "settings">;

/**
 * An avatar or background can be selected and still locked, because the two marks come from
 * separate saved fields. Callers that need a usable item must check both, as `inUse` does.
 */
export function getCosmeticState(data: LookData = viewData()): {
  avatars: OwnedAvatar[];
  backgrounds: OwnedBackground[];
} {
  const { avatars, backgrounds } = getCosmeticCatalog();
  const { settings, profile } = data;
  // Spreads each item into a new object, so the marks of one player never land in the catalogue.
  // Saved ids that the catalogue does not contain simply match nothing.
  const mark = <T extends { id: string }>(items: readonly T[], unlocked: readonly string[], chosen: string) =>
    items.map((item) => ({ ...item, unlocked: unlocked.includes(item.id), selected: item.id === chosen }));
  return {
    avatars: mark(avatars, settings.unlockedAvatarIds, profile.avatarId),
    backgrounds: mark(backgrounds, settings.unlockedBackgroundIds, settings.backgroundId),
  };
}

/**
 * A chosen item that is locked gives way to the first unlocked one, and if none is unlocked, to
 * the first of the list. An empty list would return undefined despite the type.
 */
const inUse = <T>(items: Owned<T>[]): Owned<T> =>
  items.find((item) => item.selected && item.unlocked) ?? items.find((item) => item.unlocked) ?? items[0]!;

export const getSelectedAvatar = (data?: LookData): OwnedAvatar => inUse(getCosmeticState(data).avatars);
export const getSelectedBackground = (data?: LookData): OwnedBackground => inUse(getCosmeticState(data).backgrounds);

/** Shows the wallpaper, or the one being previewed, and sets the volume of the sound effects. */
export function applyPlayerTheme(data: LookData = viewData()): void {
  const wallpaper: Wallpaper = page.getPersonalizationPreviewBackground?.() ?? getSelectedBackground(data);
  const theme = document.documentElement.dataset["theme"];
  // A theme set on the root element overrides the saved setting, and any value other than "dark"
  // then counts as light.
  const dark = theme ? theme === "dark" : data.settings.darkMode === true;
  const { cssLight, cssDark, src } = wallpaper;
  // A wallpaper with a background for one theme only uses it in both. The result is empty only if
  // it has neither, and only then is the picture in `src` used.
  const paint = (dark ? cssDark || cssLight : cssLight || cssDark) || "";
  const accent = wallpaper.cssAccent || cssDark || cssLight || "";

  const { dataset, style } = document.body;
  dataset["tfxWallpaper"] = wallpaper.id || "selected";
  // An empty value removes the property.
  style.setProperty("--tfx-wallpaper-hero", accent);
  style.setProperty("--hub-wallpaper-accent", accent);
  // `encodeURI` turns a double quote into %22, so a quote in `src` cannot end the CSS string
  // early.
  style.setProperty("--app-background-image", !paint && src ? `url("${encodeURI(src)}")` : "none");
  style.background = paint;
  // A saved volume of 0 stays 0, because `??` replaces only null and undefined.
  page.SFX?.setVolume(data.settings.volume ?? 0.7);
}
