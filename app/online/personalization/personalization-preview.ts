// The wallpaper that the whole page previews. It ends with the screen and is never saved.

import { applyPlayerTheme, getCosmeticState, type OwnedBackground } from "../../core/look/player-theme.ts";
import { offer } from "../../core/page.ts";

let personalizationPreviewId: string | null = null;

export const getPersonalizationPreviewBackground = (): OwnedBackground | null =>
  (personalizationPreviewId !== null &&
    getCosmeticState().backgrounds.find(({ id }) => id === personalizationPreviewId)) ||
  null;

/** Does not redraw the theme: the change of screen does that afterwards. */
function resetPersonalizationPreview(): void {
  personalizationPreviewId = null;
}

/** Null ends the preview. */
export function showPersonalizationPreview(id: string | null): void {
  personalizationPreviewId = id;
  applyPlayerTheme();
}

offer({ getPersonalizationPreviewBackground, resetPersonalizationPreview });
