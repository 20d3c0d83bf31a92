// The preview of an avatar or wallpaper in a list, and the text that tells how to unlock it.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { OwnedAvatar, OwnedBackground } from "../../core/look/player-theme.ts";
import type { Wallpaper } from "../../core/neighbours.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export function cosmeticUnlockDescription(item: OwnedAvatar | OwnedBackground): string {
  const { unlocked } = item;
  if (item.source === "chest") return runtimeUi(unlocked ? "Gagné dans un coffre" : "À trouver dans un coffre");
  if ("unlockBadge" in item && item.unlockBadge)
    return runtimeUi(unlocked ? "Récompense de tournoi" : "Récompense de tournoi à gagner");
  const french = unlocked ? "Débloqué au niveau de joueur {v0}" : "À débloquer au niveau de joueur {v0}";
  return runtimeUi(french, { v0: item.unlockLevel });
}

const isDark = (): boolean =>
  (document.documentElement.dataset["theme"] ?? (viewData().settings.darkMode ? "dark" : "light")) === "dark";

/** The wallpaper as it looks behind the hill of the home screen. */
export function cosmeticBackgroundPreview({ cssAccent, cssLight, cssDark, src }: Wallpaper): Markup {
  const paint = cssAccent || (isDark() ? cssDark || cssLight : cssLight || cssDark);
  return paint
    ? html`<span class="wallpaper" style="--paint:${paint}"></span>`
    : html`<img class="wallpaper" src="${src}" alt="" loading="lazy">`;
}
