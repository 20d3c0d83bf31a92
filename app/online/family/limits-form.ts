// The parents' settings: how long the child may play each day, and whether online play is allowed.

import { sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { isKnownMinorProfile } from "../../core/record/profile-age.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { _supprimerParentPin } from "./remove-pin.ts";

export const SETTINGS_ID = "parentSettings";

const USUAL_LIMIT = 30;
const SHORTEST = 5;
const LONGEST = 120;

/** A parent may have chosen the role of a teacher, so every role but the pupil's counts. */
export const isAdults = ({ settings }: Readonly<SavedData>): boolean => (settings.userType || "eleve") !== "eleve";

const input = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`);

/** `show` draws the dashboard again, with a notice. */
export function limitsForm(data: Readonly<SavedData>, show: (notice?: string) => void): Markup {
  const limit = data.settings.parentTimeLimit ?? 0;
  const save = (event: MouseEvent) => {
    event.preventDefault();
    show(enregistrerParentSettings());
  };
  return html`<form class="settings-form" id="${SETTINGS_ID}">
${isAdults(data) && html`<p class="panel-desc">${runtimeUi("Ces réglages protègent le profil de cet appareil. Si ton enfant joue sur un autre, ouvre le Mode Parent là-bas, dans les paramètres.")}</p>`}
<section class="info-panel settings-group"><h2>${renderUiIcon("timer")} ${t("parent_time_limit_section")}</h2>
<label><input type="checkbox" id="parentTimeLimitToggle" ${limit > 0 && "checked"}>${t("parent_time_limit_toggle")}</label>
<div class="field" id="parentTimeLimitValue" ${limit <= 0 && "hidden"}><label for="parentTimeLimitMin">${t("parent_time_limit_min")}</label>
<input class="form-input" id="parentTimeLimitMin" type="number" min="${SHORTEST}" max="${LONGEST}" step="5" value="${limit > 0 ? limit : USUAL_LIMIT}"></div>
<p class="panel-desc">${runtimeUi("Chaque appareil compte ses propres minutes. Avec deux appareils, ton enfant peut jouer plus longtemps.")}</p></section>
<section class="info-panel settings-group"><h2>${renderUiIcon("wifi")} ${t("parent_online_section")}</h2>
<label><input type="checkbox" id="parentOnlineToggle" ${!data.settings.parentBlockOnline && "checked"}>${t("parent_online_toggle")}</label>
<p class="panel-desc">${
    // Under fifteen, online play stays closed even when the box is ticked.
    isKnownMinorProfile(data)
      ? renderUiLabel(runtimeUi("🔒 Jeu en ligne à partir de 15 ans"))
      : runtimeUi("Sans lui, les devoirs et le suivi à distance s’arrêtent aussi.")
  }</p></section>
<div class="settings-save"><button class="validate-btn" ${uiActionAttrs(save)}>${renderUiLabel(t("parent_save_btn"))}</button></div>
<button type="button" class="text-btn" ${uiActionAttrs(_supprimerParentPin)}>${renderUiLabel(t("parent_delete_pin_btn"))}</button></form>`;
}

/** Must be called once the form is in the document. */
export function followLimitToggle(): void {
  const toggle = input("parentTimeLimitToggle");
  toggle?.addEventListener("change", () => {
    document.getElementById("parentTimeLimitValue")!.hidden = !toggle.checked;
  });
}

/** Saves the form and returns a text about the limits that now apply; "" when they could not be stored. */
function enregistrerParentSettings(): string {
  const typed = Number(input("parentTimeLimitMin")?.value) || USUAL_LIMIT;
  const before = viewData().settings.parentTimeLimit ?? 0;
  const parentTimeLimit = input("parentTimeLimitToggle")?.checked ? Math.min(Math.max(typed, SHORTEST), LONGEST) : 0;
  saveSettings({ parentTimeLimit, parentBlockOnline: !input("parentOnlineToggle")?.checked });
  if (viewData().settings.parentTimeLimit !== parentTimeLimit) return "";
  void syncAccountInBackground();
  // Synchronised devices keep the stricter limit, so a higher one must be set on each of them.
  const isRaised = before > 0 && !(parentTimeLimit > 0 && parentTimeLimit <= before);
  return sentences(
    whatHolds(parentTimeLimit),
    isRaised && !isOfflineMode()
      ? runtimeUi("Sur ses autres appareils, l’ancienne limite reste jusqu’à ce que tu la changes là-bas aussi.")
      : "",
  );
}

/** On an adult's profile the text names this device, because the limit does not apply to the child's. */
function whatHolds(limit: number): string {
  if (!isAdults(viewData()))
    return limit
      ? runtimeUi("Réglages enregistrés : {n} {n|minute|minutes} de jeu par jour.", { n: limit })
      : runtimeUi("Réglages enregistrés : pas de limite de temps.");
  return limit
    ? runtimeUi("Réglages enregistrés : {n} {n|minute|minutes} de jeu par jour sur cet appareil.", { n: limit })
    : runtimeUi("Réglages enregistrés : pas de limite de temps sur cet appareil.");
}
