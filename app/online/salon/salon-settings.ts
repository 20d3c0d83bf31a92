// What the host of a salon has chosen to play. It stands for as long as the page is open: friends play more than once.
import { getOperationsForLevel, isNiveau, NIVEAUX, OPERATIONS, STYLES } from "../../core/catalogue/tables.ts";
import { getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../account/profile-fields.ts";
import { onlineLevelLabel } from "../matches/level-choice.ts";

interface SalonChoice {
  level: string;
  operation: string;
  style: string;
}

/**
 * Holds just the fields that the host has changed. The others are worked out afresh at each call
 * of chosen().
 */
const choice: Partial<SalonChoice> = {};

export function chosen(): SalonChoice {
  const { teacherClassLevel } = viewData().profile;
  // The spread comes last so that a choice beats the default. With a class level of "ce2" and no
  // choice, the level is "ce2"; after the host picks "cm2", it stays "cm2" whatever the profile
  // says.
  return { level: teacherClassLevel || "cm1", operation: "melange", style: "normal", ...choice };
}

/**
 * Links the id of each select to the field it sets. keepSalonSettings ignores a change from any
 * other id, so a new select needs an entry here.
 */
const FIELDS: Readonly<Record<string, keyof SalonChoice>> = {
  salonLevel: "level",
  salonOperation: "operation",
  salonStyle: "style",
};

export function renderSalonSettings(): Markup {
  const { level, style } = chosen();
  const styles = Object.keys(STYLES).filter((id) => id !== "examen");
  return html`<section class="info-panel" id="salonSettings"><p class="panel-kicker">${renderUiIcon("settings")} ${runtimeUi("Configurer la partie")}</p><div class="salon-choices">
${selectField({ id: "salonLevel", label: runtimeUi("Niveau"), value: level, options: Object.keys(NIVEAUX).map((id) => [id, onlineLevelLabel(id)]) })}
<div id="salonOperations">${renderOperations()}</div>
${selectField({ id: "salonStyle", label: runtimeUi("Mode"), value: style, options: styles.map((id) => [id, uiLabelText(getStyleLabel(id))]) })}</div></section>`;
}

function renderOperations(): Markup {
  const { level, operation } = chosen();
  // A level that is not in the table gets the full list of operations instead of an empty select.
  const operations = isNiveau(level) ? getOperationsForLevel(level) : OPERATIONS;
  return selectField({
    id: "salonOperation",
    label: runtimeUi("Opération"),
    value: operation,
    options: operations.map(({ id, symbol }) => [id, `${symbol} ${getOperationLabel(id)}`]),
  });
}

/** Call it once the settings stand on the page. */
export function keepSalonSettings(): void {
  // One listener on the section serves all three selects, since change events bubble. A listener
  // on the operation select itself would be lost when that select is redrawn.
  document.getElementById("salonSettings")?.addEventListener("change", ({ target }) => {
    const { id, value } = target as HTMLSelectElement;
    const field = FIELDS[id];
    if (!field) return;
    // The choice must be stored before chosen() is called below, which would otherwise return the
    // previous level.
    choice[field] = value;
    if (field !== "level") return;
    const { level, operation } = chosen();
    // An operation that the new level lacks falls back to "melange", and one that it has is kept.
    // This comes before the redraw, so the list and its selected value agree.
    if (isNiveau(level) && !getOperationsForLevel(level).some((known) => known.id === operation))
      choice.operation = "melange";
    redraw(document.getElementById("salonOperations")!, renderOperations());
  });
}
