/*
 * Builds the screen that follows a paid order: what was earned, the progress it brought and the
 * next goal. The end of the series comes from `session.result`, while the goal is worked out from
 * the economy as it is now, after the reward. The button back clears that result, and the redraw
 * after it then finds the workshop. After a craft, the new item can also be equipped from here.
 */
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderEarnedChest, renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { recipe } from "../../rules/forge/catalogue.ts";
import { goal } from "../../rules/forge/goal.ts";
import { tell } from "../session/kept-exercises/keeping.ts";
import type { SeriesEnd } from "../session/kept-exercises/kept-game.ts";
import { artOf, type ForgeView, forgeActionButton, resourceIcon, resourceLabel } from "./forge-parts.ts";
import { type ForgeTypes, forgeText } from "./forge-session.ts";

/**
 * Amounts carry their sign: 2 is shown as "+2" and -3 as "−3", with a real minus sign instead of
 * the hyphen.
 */
export function forgeResultsMarkup(
  view: ForgeView,
  { run, outcome: { reward, effect }, correct, progression }: SeriesEnd<ForgeTypes>,
): Markup {
  const { type, target } = run.action;
  // Undefined when the target is a material, a region or a workshop post.
  const item = recipe(target);
  const next = goal(view.economy);
  const back = view.does((session) => {
    // An order for an item returns to the equipment tab, where the item belongs; everything else
    // returns to the workshop.
    Object.assign(session, { result: null, tab: item ? "equipment" : "workshop" });
    tell(session);
  });
  // Only one button gets the strong look: equipping after a craft, otherwise the way back.
  const isCraft = type === "craft";
  return html`<section class="spotlight forge-earned" data-effect="${effect}"><div class="spotlight-copy">
<h2 tabindex="-1">${forgeText(reward.summary)}</h2>
<p>${runtimeUi("{correct}/{total} du premier coup. Tous les exercices ont été retravaillés et validés.", { correct, total: run.questions.length })}</p>
<ul class="earned-amounts">${reward.deltas.map(
    ({ resource, amount }) =>
      html`<li>${resourceIcon(resource)}<strong class="num">${amount > 0 && "+"}${uiNumber(amount).replace("-", "−")}</strong> ${resourceLabel(resource, amount)}</li>`,
  )}</ul>
${renderEarnedChest(progression)}
<div class="network-actions">${isCraft && forgeActionButton(view, { type: "equip", target }, runtimeUi("Équiper cette création"), "validate-btn")}
<button type="button" class="${isCraft ? "mini-action-btn" : "validate-btn"}" ${back}>${runtimeUi("Retour à l’atelier")}</button></div></div>
<span class="earned-prize">${artOf(run.action)}<small aria-hidden="true">${renderUiIcon("sparkles")} ${runtimeUi("Bien joué")}</small></span></section>
${renderSpecialProgressionMarkup(progression)}
<section class="info-panel forge-goal">${renderUiIcon("sparkles")}<div><h2>${runtimeUi("La suite : {goal}", { goal: forgeText(next.title) })}</h2><p class="panel-desc">${forgeText(next.description)}</p></div></section>`;
}
