/*
 * Turns the day's objectives into one card: a heading that gains a suffix once all are completed,
 * a bonus line and a list with one progress bar each.
 */
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { getUiIconForSymbol, renderUiIcon } from "../../core/look/icons.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { getChallengeUiPresentation } from "./challenge-texts.ts";
import { areObjectivesPaid, getDailyObjectives } from "./challenges.ts";
import { percentOf } from "./game-sums.ts";

export function renderDailyObjectivesCard(data: SavedData): Markup {
  const objectives = getDailyObjectives(data).map(getChallengeUiPresentation);
  // An empty list also counts as all done, since `every` is true when there is nothing to test.
  const allDone = objectives.every(({ completed }) => completed);
  const xp = objectives.reduce((sum, { xpReward }) => sum + xpReward, 0);
  // An objective at zero gets no inner bar, and the width stops at 100%, so progress beyond the
  // target stays inside the bar.
  return html`<section class="objectives"><h2>${t("solomenu_daily_kicker")}${allDone && ` ${t("solomenu_daily_all_done")}`}</h2>
<p class="panel-desc">${_ti18nFormat(t(areObjectivesPaid(data) ? "solomenu_daily_paid" : "solomenu_daily_bonus"), { xp })}</p>
<ul class="objective-list">${objectives.map(
    ({ icon, label, completed, current, target, xpReward }) =>
      html`<li class="${completed && "is-done"}">${renderUiIcon(getUiIconForSymbol(icon) ?? "target")}<span>${label}</span>
<span class="bar">${current > 0 && html`<span style="inline-size:${Math.min(100, percentOf(current, target))}%"></span>`}</span>
<small class="num">${current}/${target}${completed && html` ${renderUiIcon("check")}`} • +${xpReward} XP</small></li>`,
  )}</ul></section>`;
}
