// The title that a player wears under the name. Won in chests, and put on as simply as an avatar: at once.

import { CHEST_TITLES } from "../../core/catalogue/chest-tables.ts";
import { quoted } from "../../core/language/joined-texts.ts";
import { getChestTitleLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { commitLocalProfileChanges } from "../../home/start/profile-write.ts";

const quotedTitle = (id: string) => quoted(getChestTitleLabel(id));

const worn = (title: string): Markup =>
  getChestTitleLabel(title) ? html`${renderUiIcon("medal")}${quotedTitle(title)}` : NOTHING;

export const renderWornTitle = ({ settings }: SavedData): Markup =>
  html`<p class="earned-line" id="wornTitle">${worn(settings.activeTitle)}</p>`;

export function renderTitlePicker({ settings }: SavedData): Markup {
  const titles = CHEST_TITLES.filter(({ id }) => settings.unlockedTitles.includes(id));
  if (!titles.length) return NOTHING;
  return html`<details class="fold" open><summary>${renderUiLabel(t("profile_my_title"))}</summary>${selectField({
    id: "activeTitleSelect",
    label: t("profile_active_title_label"),
    value: settings.activeTitle,
    hint: _ti18nFormat(t("profile_titles_unlocked"), { n: titles.length }),
    options: [["", t("profile_active_title_none")], ...titles.map(({ id }): [string, string] => [id, quotedTitle(id)])],
  })}</details>`;
}

/** Call it once the picker stands in the page. */
export function connectTitlePicker(): void {
  document.getElementById("activeTitleSelect")?.addEventListener("change", ({ target }) => {
    const activeTitle = (target as HTMLSelectElement).value;
    if (commitLocalProfileChanges({}, { activeTitle }))
      redraw(document.getElementById("wornTitle")!, worn(activeTitle));
  });
}
