// The avatar in use, and the choice of another one.

import { labelled } from "../../core/language/joined-texts.ts";
import { getAvatarLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { renderAvatarMarkup } from "../../core/look/avatar-pictures.ts";
import { getSelectedAvatar } from "../../core/look/player-theme.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { commitLocalProfileChanges } from "../../home/start/profile-write.ts";
import { markLook } from "./looks.ts";

/**
 * The picture has to stay in this markup, because selectionnerAvatar copies it from here to the
 * top bar.
 */
export const renderProfileAvatarHeader = (data: SavedData): Markup =>
  html`${renderAvatarMarkup(data.profile, "avatar-large")}<p class="sr-only">${labelled(t("profile_avatar_current"), getAvatarLabel(getSelectedAvatar(data).id))}</p>`;

/** Saves only the avatar, at once. Other changes on the form stay unsaved. */
export function selectionnerAvatar(avatarId: string): boolean | undefined {
  // The result tells three cases apart: undefined for an avatar that is not unlocked, false when
  // saving failed, true when it is saved.
  if (!viewData().settings.unlockedAvatarIds.includes(avatarId)) return;
  if (!commitLocalProfileChanges({ avatarId })) return false;
  const header = document.querySelector(".profile-avatar-header");
  // Without the header there is nothing to update in place, so the profile menu is opened instead,
  // if the page offers it.
  if (!header) {
    page.menuProfil?.();
    return true;
  }
  redraw(header, renderProfileAvatarHeader(viewData()));
  // Comes after the redraw, so that the new picture and its text are copied, not the old ones.
  wearInTopBar(header.querySelector("img")!);
  markLook("avatar", avatarId);
  return true;
}

/** Updates the avatar in the top bar. */
function wearInTopBar({ src, alt }: HTMLImageElement): void {
  // A page without this picture is left as it is.
  const corner = document.querySelector<HTMLImageElement>(".tfx-player img");
  if (corner) Object.assign(corner, { src, alt });
}
