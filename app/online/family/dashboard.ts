// The parents' area behind the PIN: the child's week and skills first, the limits last.

import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { getLevelChoiceLabel, getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, type TextKey, type TextPart, t } from "../../core/language/legacy-text.ts";
import { withMinus } from "../../core/language/minus.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { currentStreak } from "../../core/record/streaks.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { getLevelTheme } from "../../core/screen/effects.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { activityCalendar } from "../../game/progress/stats-charts.ts";
import { masteryOf } from "../../rules/mastery.ts";
import { READY, type Readiness } from "../../rules/readiness.ts";
import { menuParametres } from "../settings/settings.ts";
import { ratedSkills, readinessOf, type Skill, type WeekFigures, weekFigures } from "./dashboard-figures.ts";
import { _hydrateParentFamilySection, FAMILY_SLOT } from "./family-section.ts";
import { followLimitToggle, isAdults, limitsForm, SETTINGS_ID } from "./limits-form.ts";

/** `notice` is the result of the last action. */
export function menuParentDashboard({ notice = "" } = {}): void {
  // Read at each drawing. After a change of the limits, the form's callback draws the whole
  // dashboard again with a notice, so the figures and the form show the new state.
  const data = viewData();
  // On a parent's own device without any games there are no figures to show.
  const hasPlayer = !isAdults(data) || data.stats.activityDays.length > 0;
  // Decides where the family's slot stands: inside `playerOfDevice`, or alone in its place. It is
  // in the page once either way, as its id requires.
  renderScreen({
    title: renderUiLabel(t("parent_dashboard_title")),
    subtitle: t("parent_dashboard_subtitle"),
    heroBadge: t("parent_badge"),
    accent: "hero-style",
    navSection: "settings",
    compact: true,
    backAction: () => menuParametres(),
    content: html`<div class="parent-area">
${notice && html`<p class="notice is-done" role="status">${renderUiIcon("check")}<span>${notice}</span></p>`}
${hasPlayer ? playerOfDevice(data) : familySlot}
${limitsForm(data, (notice) => menuParentDashboard({ notice }))}
</div>`,
  });
  followLimitToggle();
  // Must follow `renderScreen`, because it finds its slot by id. It is not awaited: the dashboard
  // is usable at once, and a failure leaves the slot empty with a warning in the console.
  _hydrateParentFamilySection().catch((error) => console.warn("[parent-family] hydrate fail:", error));
}

/** Filled with the other children once the server has answered. */
const familySlot = html`<div id="${FAMILY_SLOT}"></div>`;

/**
 * Computes the figures once and hands them to the panels: `week` feeds both the headline and the
 * activity panel, `skills` both the list and the strengths. Strengths need at least one rated
 * operation, and the last panel is left out when `readinessOf` gives undefined.
 */
function playerOfDevice(data: Readonly<SavedData>): Markup {
  const week = weekFigures(data);
  const skills = ratedSkills(data);
  const readiness = readinessOf(data);
  return html`${headline(week)}
${skillsPanel(data, skills)}
${familySlot}
${playerRecap(data)}
${section("parent_week_activity", weekRecap(week))}
${skills.length > 0 && section("parent_strengths", strengths(skills))}
${section("parent_calendar_title", calendar(data))}
${readiness && readinessPanel(data, readiness)}`;
}

const section = (key: TextKey, content: Markup, look = ""): Markup =>
  html`<section class="info-panel ${look}"><h2>${t(key)}</h2>${content}</section>`;

/**
 * The value is also passed to the label as `n`, so that a label can agree with the number above
 * it.
 */
const stats = (...figures: (readonly [key: TextKey, value: Fragment])[]): Markup =>
  html`<div class="stats">${figures.map(
    ([key, value]) =>
      html`<div class="stat"><strong class="num">${value}</strong><span>${_ti18nFormat(t(key), { n: value })}</span></div>`,
  )}</div>`;

/**
 * The order of the tests matters. No minutes comes first: with 0 now and 50 before, `change` is
 * -100, but the text says that the child was not here instead of showing a fall. The null test
 * must precede the comparisons, since null is neither above nor below 0 and would end up as
 * stable. With 40 minutes against 50, `change` is -20 and the result is `delta_neg` in the tone
 * `weak`.
 */
function headline({ minutes, minutesBefore, change }: WeekFigures): Markup {
  const [key, tone]: [key: TextPart<"v046_parent_">, tone?: string] = !minutes
    ? ["not_here"]
    : change === null
      ? ["first_week"]
      : change > 0
        ? ["delta_pos", "good"]
        : change < 0
          ? ["delta_neg", "weak"]
          : ["delta_stable"];
  // Looks for the form at the time of the click, because `limitsForm` comes later in the page than
  // this button.
  const toLimits = () => document.getElementById(SETTINGS_ID)?.scrollIntoView({ behavior: "smooth" });
  return html`<section class="info-panel parent-headline"><div><h2 class="panel-kicker">${t("v046_parent_engagement_kick")}</h2>
<p class="parent-minutes num"><strong>${minutes}</strong> ${t("v046_parent_minutes_unit")}</p>
<p class="parent-change" data-tone="${tone}">${_ti18nFormat(t(`v046_parent_${key}`), { n: withMinus(String(change)), before: minutesBefore })}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(toLimits)}>${renderUiIcon("timer")} ${runtimeUi("Régler le temps de jeu")}</button></section>`;
}

/**
 * Keeps the order of `ratedSkills`, the best first. The list is empty until some operation has
 * enough answers to be rated, and then a sentence replaces the whole panel.
 */
function skillsPanel({ profile }: Readonly<SavedData>, skills: readonly Skill[]): Markup {
  if (!skills.length) return html`<section class="info-panel"><p>${t("v046_parent_skills_empty")}</p></section>`;
  // Translates a mastery into the ending of its text key. `as const` keeps the exact strings, so
  // the compiler can check the composed key; a new mastery needs an entry here.
  const states = { good: "acquired", fair: "inprogress", weak: "towork" } as const;
  const title = _ti18nFormat(t("v046_parent_skills_kick"), {
    name: givenName(profile) || t("parent_child_default_pronoun"),
  });
  return html`<section class="info-panel"><h2 class="panel-kicker">${title} — ${t("v046_parent_skills_period_lifetime")}</h2>
<ul class="parent-skills">${skills.map(
    ({ operation, pct, mastery }) =>
      html`<li><span>${getOperationLabel(operation)}</span>${bar(pct, mastery)}<small>${t(`v046_parent_skill_${states[mastery]}`)}</small></li>`,
  )}</ul><p class="panel-desc"><small>${t("v046_parent_skills_legend")}</small></p></section>`;
}

/**
 * Needs a non-empty list sorted from best to worst; the caller checks the length. With addition at
 * 73 and division at 40, they become the strong and the weak point. A single skill is named only
 * as strong, because the first and the last entry are then the same.
 */
function strengths(skills: readonly Skill[]): Markup {
  const point = (key: TextKey, { operation, pct }: Skill) =>
    html`<p>${t(key)} <strong>${getOperationLabel(operation)} (${pct}%)</strong></p>`;
  return html`${point("parent_strong_point", skills[0]!)}${skills.length > 1 && point("parent_weak_point", skills.at(-1)!)}`;
}

/**
 * `tone` completes the name of a CSS variable, so it must be a mastery for which a chart colour
 * exists. `pct` becomes the width and is expected between 0 and 100.
 */
const bar = (pct: number, tone: string): Markup =>
  html`<span class="bar" style="--bar:var(--chart-${tone})"><span style="inline-size:${pct}%"></span></span>`;

/**
 * The level and the title are derived from the points at each drawing, and missing points count as
 * 0. The level also picks the look of the panel.
 */
function playerRecap(data: Readonly<SavedData>): Markup {
  const { profile } = data;
  const { xp } = data.stats;
  const { level, title } = getLevelInfo(xp || 0);
  const figures = stats(
    ["parent_label_name", givenName(profile) || t("parent_child_default")],
    ["parent_label_level", html`${renderUiIcon("star")} ${level}`],
    ["parent_label_xp", xp || 0],
    ["parent_label_title", runtimeUi(title)],
  );
  return section(isAdults(data) ? "parent_device_profile" : "parent_child_profile", figures, getLevelTheme(level));
}

const weekRecap = ({ games, accuracy, minutes }: WeekFigures): Markup =>
  stats(
    ["solomenu_stats_label_games", games],
    ["parent_label_accuracy", accuracy === null ? "—" : `${accuracy}%`],
    ["parent_label_time", `~${minutes} ${t("v046_parent_minutes_unit")}`],
  );

/**
 * The streak of today is calculated, while the best one is read from the record. The names `cur`
 * and `best` are the placeholders of the text.
 */
function calendar({ stats }: Readonly<SavedData>): Markup {
  const streaks = { cur: currentStreak(stats), best: stats.bestStreak || 0 };
  return html`${activityCalendar(stats.activityDays)}<p class="panel-desc">${_ti18nFormat(t("parent_streak_label"), streaks)}</p>`;
}

/**
 * Shows either the message that the child is ready or the three goals still to reach. `ops` and
 * `acc` are renamed for the placeholders of the texts.
 */
function readinessPanel({ profile }: Readonly<SavedData>, readiness: Readiness): Markup {
  const { games, operations: ops, accuracy: acc, isReady } = readiness;
  const levels = { curr: getLevelLabel(readiness.niveau), next: getLevelLabel(readiness.next) };
  const next = getLevelChoiceLabel(readiness.next);
  // `values` is spread last, so a caller's `next` replaces the one from `levels`. The sentences
  // that pass it show the choice label of the next level, the others its plain label.
  const say = (key: TextPart<"parent_">, values: object) => _ti18nFormat(t(`parent_${key}`), { ...levels, ...values });
  if (isReady) {
    const name = givenName(profile) || t("parent_child_default_pronoun");
    return section(
      "parent_school_progress",
      html`<p class="notice is-done">${renderUiIcon("check")}<span><strong>${say("ready_kicker", { next })}</strong> ${say("ready_desc", { name, games, ops, acc })}</span></p>`,
    );
  }
  // The bar is coloured by the share of the goal, not by the value itself: 6 of 10 gives 60 %, a
  // `fair` bar. Above the goal the bar stops at 100 % while the text keeps the real number, as in
  // 12 / 10.
  const goal = (key: TextKey, value: number, target: number, unit = "") => {
    const pct = Math.min(100, Math.round((value / target) * 100));
    return html`<li><span>${t(key)}</span>${bar(pct, masteryOf(pct))}<small class="num">${value}${unit} / ${target}${unit}</small></li>`;
  };
  // The goals in the sentence and in the bars both come from READY, so a change of the rule needs
  // no change here.
  return section(
    "parent_school_progress",
    html`<p class="panel-kicker">${say("current_kicker", {})}</p>
<p class="panel-desc">${say("current_desc", { next, games: READY.games, ops: READY.operations, acc: READY.accuracy })}</p>
<ul class="parent-skills">${goal("parent_label_games", games, READY.games)}${goal("parent_label_operations", ops, READY.operations)}${goal("parent_label_success", acc, READY.accuracy, "%")}</ul>`,
  );
}
