// Avatars of the player and of others, and the icons shown when a picture does not load.

import { AVATAR_DEFS } from "../catalogue/avatars.ts";
import { CHEST_EXCLUSIVE_AVATARS } from "../catalogue/chest-tables.ts";
import { migrateLegacyAvatarId } from "../catalogue/cosmetics-catalog.ts";
import { page } from "../page.ts";
import type { SavedProfile } from "../record/saved-data-types.ts";
import { viewData } from "../record/storage.ts";
import { redraw } from "../screen/actions.ts";
import { html, type Markup, NOTHING } from "../screen/markup.ts";
import { UI_ICON_DEFS } from "./icon-drawings.ts";
import { getUiIconForSymbol, renderUiIcon } from "./icons.ts";
import { getSelectedAvatar } from "./player-theme.ts";

/** The name of an avatar or wallpaper in the current language. */
export const getUnlockUiLabel = (item: { id: string; label: string; type?: "avatar" | "background" }): string =>
  page.getCosmeticUiLabel?.(item, item.type) || item.label;

const picture = (avatar: { id: string; label: string; src: string }, fallback = "profile") =>
  html`<img src="${avatar.src}" alt="${getUnlockUiLabel({ ...avatar, type: "avatar" })}" data-fallback-icon="${fallback}">`;

/** The player's own avatar. `profile` replaces fields of the saved profile while it is being edited. */
export function renderAvatarMarkup(profile: Partial<SavedProfile> = {}, size = "avatar-medium"): Markup {
  const data = viewData();
  const avatar = getSelectedAvatar({ ...data, profile: { ...data.profile, ...profile } });
  return html`<div class="player-avatar ${size}">${picture(avatar)}</div>`;
}

/** The avatar of any player, or nothing for an unknown id: the same default face for several players would be misleading. */
export function renderAvatarById(avatarId: string | null | undefined): Markup {
  const id = avatarId && migrateLegacyAvatarId(avatarId);
  const won = CHEST_EXCLUSIVE_AVATARS.find((avatar) => avatar.id === id);
  if (won) {
    const icon = getUiIconForSymbol(won.icon) ?? "profile";
    return html`<span class="player-avatar avatar-mini chest-avatar chest-avatar-${won.rarity}">${picture(won, icon)}</span>`;
  }
  const avatar = AVATAR_DEFS.find((known) => known.id === id);
  return avatar ? html`<span class="player-avatar avatar-mini">${picture(avatar)}</span>` : NOTHING;
}

/** Replaces the content of the picture's parent by an icon, when a picture with `data-fallback-icon` did not load. */
function showIconFallback(image: HTMLImageElement): void {
  const place = image.parentElement;
  if (!place) return;
  const name = image.dataset["fallbackIcon"] ?? "";
  redraw(place, renderUiIcon(Object.hasOwn(UI_ICON_DEFS, name) ? name : "help"));
  place.classList.add("tfx-image-fallback");
  if (!image.alt) return;
  place.setAttribute("role", "img");
  place.setAttribute("aria-label", image.alt);
}

/** The listener must be a capturing one, because error events do not bubble. */
export function replaceBrokenPicture(event: Event): void {
  if (event.target instanceof HTMLImageElement && event.target.dataset["fallbackIcon"]) showIconFallback(event.target);
}
