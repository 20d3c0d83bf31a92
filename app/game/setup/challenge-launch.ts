// The games of the challenge of the day and of the week. Each starts once in its day or week; whether a game meets the
// challenge is decided when it ends.

import { isOperationAllowedForLevel, OPERATION_FIRST_LEVEL } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { t } from "../../core/language/legacy-text.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { getIsoWeekNumber, getIsoWeekYear, toLocalDateString } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { choisirStyle } from "../play/start.ts";
import { verifierAccesJeuParental } from "../stand-ins.ts";
import { lancerPartieRapide } from "./quick-games.ts";

interface Gate {
  /** Where the last day or week with a start is kept. */
  setting: "lastDefiDuJour" | "lastDefiHebdo";
  keyOf: (date: Date) => string;
  badge: string;
  /** How the names of its texts begin. */
  texts: "solo_daily" | "solo_weekly";
}

const _defiIsoWeekKey = (date: Date): string =>
  `${getIsoWeekYear(date)}-W${String(getIsoWeekNumber(date)).padStart(2, "0")}`;

const DAILY: Gate = {
  setting: "lastDefiDuJour",
  keyOf: toLocalDateString,
  badge: "Défi quotidien",
  texts: "solo_daily",
};
const WEEKLY: Gate = {
  setting: "lastDefiHebdo",
  keyOf: _defiIsoWeekKey,
  badge: "Défi hebdomadaire",
  texts: "solo_weekly",
};

/** True when a game started, undefined when this one was played already. */
export const lancerDefiDuJour = (): boolean | undefined => launch(DAILY, "melange");
export const lancerDefiHebdo = (operation = "melange"): boolean | undefined => launch(WEEKLY, operation);

function launch(gate: Gate, operation: string): boolean | undefined {
  if (!verifierAccesJeuParental()) return false;
  const data = loadData();
  if (data.settings[gate.setting] === gate.keyOf(new Date())) return void showAlreadyDone(gate);
  Object.assign(state, { niveau: levelFor(operation, data), operation, negatifs: false });
  if (!choisirStyle("normal")) return false;
  saveSettings({ [gate.setting]: gate.keyOf(new Date()) });
  return true;
}

/** The level of the last game, or the next best one that has the operation. */
function levelFor(operation: string, { historique, profile, settings }: SavedData): string {
  const levels = [historique.at(-1)?.niveau, profile.teacherClassLevel, String(settings["defaultLevel"])];
  return (
    levels.find((level) => isOperationAllowedForLevel(operation, level ?? null)) ?? OPERATION_FIRST_LEVEL[operation]!
  );
}

function showAlreadyDone({ texts, badge }: Gate): void {
  const menu = () => page.menuPrincipal?.();
  renderScreen({
    title: renderUiLabel(t(`${texts}_title`)),
    subtitle: t(`${texts}_already_done_subtitle`),
    heroBadge: badge,
    navSection: "home",
    backAction: menu,
    content: html`<section class="info-panel"><h2>${renderUiLabel(t(`${texts}_already_done_title`))}</h2>
<p class="panel-desc">${t(`${texts}_already_done_desc`)}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(lancerPartieRapide)}>${renderUiLabel(t("solo_quick_game"))}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(menu)}>${renderUiLabel(t("solo_menu_button"))}</button></div></section>`,
  });
}

offer({ lancerDefiDuJour, lancerDefiHebdo });
