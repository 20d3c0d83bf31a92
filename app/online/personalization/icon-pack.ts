// The choice between the three styles of game icons.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { GAME_ICON_PACKS, renderGameIcon } from "../../core/look/game-icons.ts";
import { type IconPack, normalizeIconPack } from "../../core/record/field-kinds.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { edited } from "../profile/profile-fields.ts";

const select = () => document.querySelector<HTMLSelectElement>("#iconPackSelect");

/**
 * Shows three sample icons in the given pack. `pack` is passed next to `data`, so an unsaved
 * choice can be drawn while `data` still holds the saved one.
 */
const renderProfileIconPackPreview = (pack: IconPack, data: SavedData = viewData()): Markup =>
  html`${["new-game", "story", "training"].map((name) => renderGameIcon(name, "", data, pack))}`;

/**
 * The preview is placed below the field and starts with the saved pack. Later changes reach it
 * through `connectIconPack`, which redraws the preview and leaves the field alone.
 */
export function renderProfileIconPackSelector(data: SavedData): Markup {
  // Normalized once, so that the selected option and the first preview agree.
  const stored = normalizeIconPack(data.settings.iconPack);
  return selectField({
    id: "iconPackSelect",
    label: runtimeUi("Style des icônes du jeu"),
    options: Object.entries(GAME_ICON_PACKS).map(([pack, { label }]) => [pack, runtimeUi(label)]),
    value: stored,
    after: html`<div id="iconPackPreview" aria-hidden="true">${renderProfileIconPackPreview(stored, data)}</div>`,
    hint: runtimeUi(
      "Choisissez le style qui vous plaît. Ce choix ne change ni votre rôle ni votre niveau scolaire. Enregistrez le profil pour l’appliquer.",
    ),
  });
}

/** Call it after the selector was drawn. */
export function connectIconPack(): void {
  // Does nothing if the selector is not on the page. A change updates the preview and saves
  // nothing; the value waits in the field until `readProfileIconPack` reads it.
  select()?.addEventListener("change", ({ target }) =>
    mettreAJourApercuIconesProfil((target as HTMLSelectElement).value),
  );
}

/** Previews an icon pack that is not saved yet. */
export function mettreAJourApercuIconesProfil(value: string): void {
  // The preview may be missing, as the selector is not part of every screen; then there is nothing
  // to update.
  const preview = document.getElementById("iconPackPreview");
  if (preview) redraw(preview, renderProfileIconPackPreview(normalizeIconPack(value)));
}

/** The pack selected on the open form, or else the saved one. */
export const readProfileIconPack = (): IconPack =>
  normalizeIconPack(edited("iconPackSelect"), viewData().settings.iconPack);
