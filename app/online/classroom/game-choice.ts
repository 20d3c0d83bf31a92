// The fields for the class's next game. The teacher can change them between two rounds, in the lobby and at the room's table.

import { operationsOfRound, ROUND_STYLES } from "../../core/catalogue/round-levels.ts";
import { LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { sessionChoice } from "./session-choice.ts";

export function renderGameChoice(): Markup {
  const { level, operation, style } = sessionChoice();
  return html`${selectField({ id: "expressLevel", label: runtimeUi("Niveau"), value: level, options: LEVELS.map((id) => [id, getLevelChoiceLabel(id as Niveau)]) })}
${selectField({ id: "expressOperation", label: runtimeUi("Opération"), value: operation, options: operationsOfRound(level).map(({ id }) => [id, getOperationLabel(id)]) })}
${selectField({ id: "expressStyle", label: runtimeUi("Style de partie"), value: style, options: ROUND_STYLES.map((id) => [id, getStyleLabel(id)]) })}`;
}

const KEPT: Readonly<Record<string, string>> = {
  expressLevel: "teacherClassLevel",
  expressOperation: "_lastQuickOp",
  expressStyle: "_lastQuickStyle",
};

/** Returns false when the field does not belong to the game choice. */
export function keepGameChoice({ id, value }: HTMLSelectElement): boolean {
  const field = KEPT[id];
  if (!field) return false;
  saveProfile({ [field]: value });
  return true;
}
