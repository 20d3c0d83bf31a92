// The host's choice of the next game.

import { ROUND_STYLES } from "../../core/catalogue/round-levels.ts";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { followLevel, roundOperations } from "../../core/screen/round-operations.ts";
import { selectField } from "../../core/screen/select-field.ts";

const field = (id: string) => document.querySelector<HTMLSelectElement>(`#${id}`);

/**
 * Read from the page at the moment the host starts a game; nothing is stored between draws. A
 * missing or empty field falls back on its own, so with no settings on the page the result is cm1,
 * melange and normal.
 */
export const chosen = () => ({
  level: field("salonLevel")?.value || "cm1",
  operation: field("salonOperation")?.value || "melange",
  style: field("salonStyle")?.value || "normal",
});

export function renderPrivateRoomSettings(): Markup {
  // Used both as the selected level and for the list of operations, so the two fields agree when
  // first drawn.
  const level = viewData().profile.teacherClassLevel || "cm1";
  return html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("settings")} ${runtimeUi("Configurer la partie")}</p><div class="salon-choices">
${selectField({ id: "salonLevel", label: runtimeUi("Niveau"), value: level, options: LEVELS.map((id) => [id, getLevelChoiceLabel(id)]) })}
${selectField({ id: "salonOperation", label: runtimeUi("Opération"), options: roundOperations(level, "melange") })}
${selectField({ id: "salonStyle", label: runtimeUi("Mode"), value: "normal", options: ROUND_STYLES.map((id) => [id, uiLabelText(getStyleLabel(id))]) })}</div></section>`;
}

/** Must be called after the settings have been drawn. */
export function followPrivateRoomSettings(): void {
  const [level, operation] = [field("salonLevel"), field("salonOperation")];
  // Either field may be absent, for instance when the settings are not on the page; then nothing
  // is connected and no error is raised.
  if (level && operation) followLevel(level, operation);
}
