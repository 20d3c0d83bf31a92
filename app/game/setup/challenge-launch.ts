// Starts the games of the daily and the weekly challenge. Whether a game completes the challenge is decided when the game ends.
// If the challenge was already started in its day or week, its progress is shown first, with a button to try again until it is
// completed.

import { isOperationAllowedForLevel, type Operation } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { getIsoWeekNumber, getIsoWeekYear, toLocalDateString } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { choisirStyle } from "../play/start.ts";
import { getChallengeUiPresentation } from "../progress/challenge-texts.ts";
import {
  type DailyChallengeView,
  getDailyChallenge,
  getWeeklyChallenge,
  type WeeklyChallengeView,
} from "../progress/challenges.ts";
import { verifierAccesJeuParental } from "../stand-ins.ts";
import { lastLevel, ownLevelFor } from "./own-level.ts";
import { lancerPartieRapide } from "./quick-games.ts";

/**
 * Holds what differs between the daily and the weekly challenge. launch, play and showStanding
 * read it, so they need no branches of their own.
 */
interface Gate {
  /** The setting that contains the last day or week in which the challenge was started. */
  setting: "lastDefiDuJour" | "lastDefiHebdo";
  /**
   * Its result is saved by play and compared as text by launch, so both have to use the same
   * function. A new day or week gives another key, and nothing has to be reset.
   */
  keyOf: (date: Date) => string;
  /**
   * Kept in French here and passed through runtimeUi when the screen is drawn, so it follows the
   * language of that moment.
   */
  badge: string;
  /** The first part of the keys of its texts. */
  texts: "solo_daily" | "solo_weekly";
  challengeOf: (data: SavedData) => DailyChallengeView | WeeklyChallengeView;
}

/**
 * Uses the year of the ISO week, not of the calendar: the last days of December can belong to week
 * 1 of the next year. The number is padded, so week 1 of 2025 gives 2025-W01.
 */
const _defiIsoWeekKey = (date: Date): string =>
  `${getIsoWeekYear(date)}-W${String(getIsoWeekNumber(date)).padStart(2, "0")}`;

const DAILY: Gate = {
  setting: "lastDefiDuJour",
  keyOf: toLocalDateString,
  badge: "Défi quotidien",
  texts: "solo_daily",
  challengeOf: getDailyChallenge,
};
const WEEKLY: Gate = {
  setting: "lastDefiHebdo",
  keyOf: _defiIsoWeekKey,
  badge: "Défi hebdomadaire",
  texts: "solo_weekly",
  challengeOf: getWeeklyChallenge,
};

/** Returns true when a game was started, and undefined if the challenge was started before. */
export const lancerDefiDuJour = (): boolean | undefined => launch(DAILY, "melange");
export const lancerDefiHebdo = (operation: Operation = "melange"): boolean | undefined => launch(WEEKLY, operation);

/**
 * Returns false if the parental check refuses or the game does not start, true after a start, and
 * undefined when a screen with the standing is shown instead.
 */
function launch(gate: Gate, operation: Operation): boolean | undefined {
  if (!verifierAccesJeuParental()) return false;
  const data = loadData();
  // The setting records a start, not a success, so whether the challenge is completed has to be
  // asked separately below.
  if (data.settings[gate.setting] !== gate.keyOf(new Date())) return play(gate, operation);
  const challenge = gate.challengeOf(data);
  return challenge.completed ? showAlreadyDone(gate) : showNotWon(gate, challenge, () => play(gate, operation));
}

function play(gate: Gate, operation: Operation): boolean {
  // Reads the record again, because the button to try again can call this long after launch read
  // it.
  const data = loadData();
  const last = lastLevel(data) ?? "";
  // The last level is kept if it allows the operation. Otherwise ownLevelFor picks a level for it.
  const niveau = isOperationAllowedForLevel(operation, last) ? last : ownLevelFor(operation, data);
  Object.assign(state, { niveau, operation, negatifs: false });
  // The key is saved only after a successful start. After a refused one, the next press tries to
  // start the game again instead of showing the progress screen.
  if (!choisirStyle("normal")) return false;
  saveSettings({ [gate.setting]: gate.keyOf(new Date()) });
  return true;
}

const showAlreadyDone = (gate: Gate): undefined =>
  showStanding(gate, {
    subtitle: t(`${gate.texts}_already_done_subtitle`),
    title: t(`${gate.texts}_already_done_title`),
    description: t(`${gate.texts}_already_done_desc`),
    label: t("solo_quick_game"),
    action: lancerPartieRapide,
  });

function showNotWon(gate: Gate, challenge: DailyChallengeView | WeeklyChallengeView, again: () => unknown): undefined {
  const { label, desc } = getChallengeUiPresentation(challenge);
  // Only a challenge with a target has a count to show. At 2 of 5 the title ends in 2/5 and the
  // button offers to continue; at 0 of 5 the count is still shown, but the button offers another
  // try.
  const goesOn = "target" in challenge && challenge.current > 0;
  return showStanding(gate, {
    subtitle: runtimeUi(goesOn ? "Tu avances, continue !" : "Pas encore gagné. Retente ta chance !"),
    title: "target" in challenge ? `${label} · ${challenge.current}/${challenge.target}` : label,
    description: desc,
    label: runtimeUi(goesOn ? "Continuer" : "Réessayer"),
    action: again,
  });
}

/**
 * The part of the screen that depends on the progress. The screen title and the badge come from
 * the gate.
 */
interface Standing {
  subtitle: string;
  title: string;
  description: string;
  /** The main button. */
  label: string;
  /**
   * The result type is unknown so that functions with different results fit, such as play, which
   * returns a boolean.
   */
  action: () => unknown;
}

function showStanding({ texts, badge }: Gate, { subtitle, title, description, label, action }: Standing): undefined {
  // Looked up when the button is pressed, not when the screen is drawn. If no main menu is
  // registered on page, nothing happens.
  const menu = () => page.menuPrincipal?.();
  renderScreen({
    title: renderUiLabel(t(`${texts}_title`)),
    subtitle,
    heroBadge: runtimeUi(badge),
    navSection: "home",
    backAction: menu,
    content: html`<section class="info-panel"><h2>${renderUiLabel(title)}</h2>
<p class="panel-desc">${description}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(action)}>${renderUiLabel(label)}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(menu)}>${renderUiLabel(t("solo_menu_button"))}</button></div></section>`,
  });
}
