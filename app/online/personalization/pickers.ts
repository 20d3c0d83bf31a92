// Lists of the player's avatars and wallpapers. A selection is saved at once.

import { getAvatarLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { applyPlayerTheme, type getCosmeticState, type OwnedBackground } from "../../core/look/player-theme.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { commitLocalProfileChanges } from "../../home/start/profile-write.ts";
import { accountCosmeticLabel } from "../account/account-ui.ts";
import { selectionnerAvatar } from "./avatar-choice.ts";
import { cosmeticBackgroundPreview, cosmeticUnlockDescription } from "./cosmetics.ts";
import { type Look, markLook, renderLooks } from "./looks.ts";

/**
 * Taken from the return type of `getCosmeticState`, so the pickers follow its shape. The caller
 * passes the state in.
 */
type Cosmetics = ReturnType<typeof getCosmeticState>;

/**
 * If nothing is selected, the id is empty. When a chosen id matches no look, `renderLooks` gives
 * the tab stop to the first look that can be chosen.
 */
const chosenOf = (items: readonly { id: string; selected: boolean }[]) =>
  items.find(({ selected }) => selected)?.id ?? "";

/**
 * Passes no `canChoose`, so locked avatars are drawn but disabled. Only avatars from chests get
 * the extra classes for their rarity.
 */
export function renderPlayerAvatarPicker({ avatars }: Cosmetics): Markup {
  const looks = avatars.map((avatar): Look => {
    const { id, src, unlocked } = avatar;
    return {
      id,
      picture: html`<span class="player-avatar ${avatar.source === "chest" && `chest-avatar chest-avatar-${avatar.rarity}`}"><img src="${src}" alt="" loading="lazy" data-fallback-icon="profile"></span>`,
      label: getAvatarLabel(id),
      description: cosmeticUnlockDescription(avatar),
      locked: !unlocked,
    };
  });
  return html`<div><h3 id="avatarLooks">${runtimeUi("Avatar du joueur")}</h3>
<div class="looks" role="radiogroup" aria-labelledby="avatarLooks">${renderLooks("avatar", looks, chosenOf(avatars), selectionnerAvatar)}</div></div>`;
}

/**
 * Leaves out `state`. The personalization screen adds its own, while the picker below shows none.
 */
export const wallpaperLook = (background: OwnedBackground): Look => ({
  id: background.id,
  picture: cosmeticBackgroundPreview(background),
  label: accountCosmeticLabel(background),
  description: cosmeticUnlockDescription(background),
  locked: !background.unlocked,
});

/**
 * Here a click saves at once through `selectionnerFond`, and locked wallpapers are disabled. The
 * personalization screen previews first.
 */
export function renderWallpaperPicker({ backgrounds }: Cosmetics): Markup {
  const looks = backgrounds.map(wallpaperLook);
  return html`<div><h3 id="wallpaperLooks">${runtimeUi("Fond d'écran")}</h3>
<div class="looks is-wide" role="radiogroup" aria-labelledby="wallpaperLooks">${renderLooks("wallpaper", looks, chosenOf(backgrounds), selectionnerFond)}</div></div>`;
}

/** Saves an unlocked wallpaper and shows it. False when it could not be saved. */
export function selectionnerFond(backgroundId: string): boolean | undefined {
  // A wallpaper that isn't unlocked gives undefined, without an attempt to save.
  // `equiperApercuFond` treats this like false and keeps the preview.
  if (!viewData().settings.unlockedBackgroundIds.includes(backgroundId)) return;
  // Saving comes before any visible change, so after a failure the theme and the checked look stay
  // as they were.
  if (!commitLocalProfileChanges({}, { backgroundId })) return false;
  applyPlayerTheme();
  markLook("wallpaper", backgroundId);
  return true;
}
