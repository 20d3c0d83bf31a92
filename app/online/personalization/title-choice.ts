// The title below the player's name, won in chests. It is saved with the profile.

import { CHEST_TITLES } from "../../core/catalogue/chest-tables.ts";
import { quoted } from "../../core/language/joined-texts.ts";
import { getChestTitleLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";

const quotedTitle = (id: string) => quoted(getChestTitleLabel(id));

/**
 * Draws nothing if the active title has no label, which also covers a player who wears none.
 */
export const renderWornTitle = ({ settings: { activeTitle } }: SavedData): Markup =>
  getChestTitleLabel(activeTitle)
    ? html`<p class="earned-line" id="wornTitle">${renderUiIcon("medal")}${quotedTitle(activeTitle)}</p>`
    : NOTHING;

/**
 * Goes through the catalogue rather than the player's list. The options therefore keep the
 * catalogue's order, and an unlocked id that the catalogue doesn't contain is neither offered nor
 * counted.
 */
export function renderTitlePicker({ settings }: SavedData): Markup {
  const titles = CHEST_TITLES.filter(({ id }) => settings.unlockedTitles.includes(id));
  // Without titles there is no `activeTitleSelect` on the form, so code that reads the field has
  // to cope with its absence.
  if (!titles.length) return NOTHING;
  // The first option stands for no title and isn't counted: two unlocked titles give three options
  // and a hint with n = 2.
  return html`<details class="fold" open><summary>${renderUiLabel(t("profile_my_title"))}</summary>${selectField({
    id: "activeTitleSelect",
    label: t("profile_active_title_label"),
    value: settings.activeTitle,
    hint: _ti18nFormat(t("profile_titles_unlocked"), { n: titles.length }),
    options: [["", t("profile_active_title_none")], ...titles.map(({ id }): [string, string] => [id, quotedTitle(id)])],
  })}</details>`;
}
