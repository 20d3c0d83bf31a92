// What the host of a salon has chosen to play. It is there again for the next round, also in a page that was loaded anew.

import { chosenForRound, operationsOfRound, ROUND_STYLES, styleForRound } from "../../core/catalogue/round-levels.ts";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { read, write } from "../classroom/room-memory.ts";

interface PrivateRoomChoice {
  level: string;
  operation: string;
  style: string;
}

interface KeptChoice extends Partial<PrivateRoomChoice> {
  playerId: string;
}

const KEY = "tallyfox_salon_choice";

export function chosen(): PrivateRoomChoice {
  const { teacherClassLevel, playerId } = viewData().profile;
  const kept = read<KeptChoice>(KEY);
  const { operation = "", style, ...choice }: Partial<KeptChoice> = kept?.playerId === playerId ? kept : {};
  const level = choice.level || teacherClassLevel || "cm1";
  return { level, operation: chosenForRound(level, operation), style: styleForRound(style) };
}

const keep = (choice: Partial<PrivateRoomChoice>): void =>
  write(KEY, { playerId: viewData().profile.playerId, ...chosen(), ...choice });

const FIELDS: Readonly<Record<string, keyof PrivateRoomChoice>> = {
  salonLevel: "level",
  salonOperation: "operation",
  salonStyle: "style",
};

export function renderPrivateRoomSettings(): Markup {
  const { level, style } = chosen();
  return html`<section class="info-panel" id="salonSettings"><p class="panel-kicker">${renderUiIcon("settings")} ${runtimeUi("Configurer la partie")}</p><div class="salon-choices">
${selectField({ id: "salonLevel", label: runtimeUi("Niveau"), value: level, options: LEVELS.map((id) => [id, getLevelChoiceLabel(id)]) })}
<div id="salonOperations">${renderOperations()}</div>
${selectField({ id: "salonStyle", label: runtimeUi("Mode"), value: style, options: ROUND_STYLES.map((id) => [id, uiLabelText(getStyleLabel(id))]) })}</div></section>`;
}

function renderOperations(): Markup {
  const { level, operation } = chosen();
  return selectField({
    id: "salonOperation",
    label: runtimeUi("Opération"),
    value: operation,
    options: operationsOfRound(level).map(({ id }) => [id, getOperationLabel(id)]),
  });
}

/** Call it once the settings stand on the page. */
export function keepPrivateRoomSettings(): void {
  document.getElementById("salonSettings")?.addEventListener("change", ({ target }) => {
    const { id, value } = target as HTMLSelectElement;
    const field = FIELDS[id];
    if (!field) return;
    keep({ [field]: value });
    if (field === "level") redraw(document.getElementById("salonOperations")!, renderOperations());
  });
}
