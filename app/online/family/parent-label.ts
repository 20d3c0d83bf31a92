// What the children call a parent. The French word is stored and sent, its translation is shown.

import { t } from "../../core/language/legacy-text.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { familyUiRows } from "./family-ui-rows.ts";

addUiRows("family", familyUiRows);

export const FAMILY_PARENT_LABELS: readonly string[] = [
  ...["Papa", "Maman", "Belle-Maman", "Beau-Papa", "Mamie", "Papi", "Belle-Mamie", "Beau-Papi"],
  ...["Marraine", "Parrain", "Tuteur", "Tutrice", "Frère", "Sœur", "Nounou"],
];
const FAMILY_LABEL_CUSTOM = "__custom__";
const LONGEST = 20;

/** Each form has its own fields for the label. */
type LabelForm = "Create" | "Join" | "Edit";

export const familySuggestedLabel = (label: string): string =>
  FAMILY_PARENT_LABELS.includes(label) ? runtimeUi(label) : label;

export const familyLabelOptions = (labels = FAMILY_PARENT_LABELS, selected = ""): Markup =>
  html`${labels.map((label) => html`<option value="${label}" ${label === selected && "selected"}>${familySuggestedLabel(label)}</option>`)}`;

const nothingChosen = (): Markup =>
  html`<option value="" selected disabled>${runtimeUi("Choisis…")}</option>${familyLabelOptions()}`;

/** `followLabelField` must be called once the field is in the document. */
export const labelField = (form: LabelForm, question: string, options = nothingChosen()): Markup => {
  const id = `parentLabel${form}`;
  return selectField({
    id,
    label: question,
    options: html`${options}<option value="${FAMILY_LABEL_CUSTOM}">${t("family_label_other")}</option>`,
    after: html`<input class="form-input" id="${id}Custom" maxlength="${LONGEST}" autocomplete="off" aria-label="${t("family_label_other")}" placeholder="${t("family_label_custom_placeholder")}" hidden>`,
  });
};

const fieldsOf = (form: LabelForm) => ({
  list: document.getElementById(`parentLabel${form}`) as HTMLSelectElement | null,
  own: document.getElementById(`parentLabel${form}Custom`) as HTMLInputElement | null,
});

export const followLabelField = (form: LabelForm): void =>
  fieldsOf(form).list?.addEventListener("change", () => toggleCustomLabel(form));

function toggleCustomLabel(form: LabelForm): void {
  const { list, own } = fieldsOf(form);
  if (!list || !own) return;
  own.hidden = list.value !== FAMILY_LABEL_CUSTOM;
  if (own.hidden) own.value = "";
  // A list that has just closed takes the focus back, so the field gets it a moment later.
  else setTimeout(() => own.focus(), 30);
}

/** A typed label may contain letters of any alphabet, as on the server. */
export function resoudreLabelParentDepuisForm(form: LabelForm): string {
  const { list, own } = fieldsOf(form);
  if (list?.value !== FAMILY_LABEL_CUSTOM) return list?.value || t("family_default_parent");
  const letters = (own?.value ?? "")
    .normalize("NFKC")
    .replace(/[^\p{L} '-]/gu, "")
    .trim();
  return [...letters].slice(0, LONGEST).join("") || t("family_default_parent");
}
