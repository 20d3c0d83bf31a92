// The avatar in use, and the choice of another one.
import { redraw } from "../../core/actions.ts";
import { renderAvatarMarkup } from "../../core/avatar-pictures.ts";
import { getAvatarLabel } from "../../core/labels.ts";
import { t } from "../../core/legacy-text.ts";
import { html, type Markup } from "../../core/markup.ts";
import { page } from "../../core/page.ts";
import { getSelectedAvatar } from "../../core/player-theme.ts";
import type { SavedData } from "../../core/saved-data-types.ts";
import { viewData } from "../../core/storage.ts";
import { commitLocalProfileChanges } from "../../home/profile-write.ts";
import { markLook } from "./looks.ts";

export const renderProfileAvatarHeader = (data: SavedData): Markup =>
  html`${renderAvatarMarkup(data.profile, "avatar-large")}<p class="sr-only">${t("profile_avatar_current")} : ${getAvatarLabel(getSelectedAvatar(data).id)}</p>`;

/** Saved at once and alone: what else stands on the form stays as typed. */
export function selectionnerAvatar(avatarId: string): boolean | undefined {
  if (!viewData().settings.unlockedAvatarIds.includes(avatarId)) return;
  if (!commitLocalProfileChanges({ avatarId })) return false;
  const header = document.querySelector(".profile-avatar-header");
  if (!header) {
    page.menuProfil?.();
    return true;
  }
  redraw(header, renderProfileAvatarHeader(viewData()));
  wearInTopBar(header.querySelector("img")!);
  markLook("avatar", avatarId);
  return true;
}

/** The corner of every screen shows the player too. */
function wearInTopBar({ src, alt }: HTMLImageElement): void {
  const corner = document.querySelector<HTMLImageElement>(".tfx-player img");
  if (corner) Object.assign(corner, { src, alt });
}
