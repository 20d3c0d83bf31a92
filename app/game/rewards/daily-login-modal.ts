// The dialog for the daily reward. `computeDailyLoginReward` has already saved the reward.

import { appRewardUiLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUiIconForSymbol, renderUiIcon } from "../../core/look/icons.ts";
import { loadData } from "../../core/record/storage.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { deliverChestCards } from "../cards/card-delivery.ts";
import { cardRewardOwnerMatches, type RewardOwner } from "../cards/card-state.ts";
import { SFX } from "../sound/sfx.ts";
import { showChestReward } from "./chest-overlay.ts";
import { DAILY_LOGIN_REWARDS, type DailyLoginClaim, type DailyLoginReward } from "./daily-login.ts";

/**
 * This id also guards against a second dialog, since the element exists until `claimed` removes
 * it.
 */
const MODAL = "daily-reward-modal";

/**
 * The dialog shows a claim whose content is already drawn. Its button or its close event leads to
 * `claimed`, and from there to `openChest`.
 */
export function afficherModalDailyReward(claim: DailyLoginClaim): void {
  const { day, reward } = claim;
  if (!reward || document.getElementById(MODAL)) return;
  // Read while the dialog opens, because the button may be pressed much later, when `openChest`
  // checks the owner.
  const owner: RewardOwner = loadData().profile;

  const modal =
    addToPage(html`<dialog id="${MODAL}" class="dialog daily-reward" closedby="none" aria-labelledby="daily-reward-title" aria-describedby="daily-reward-day daily-reward-today">
${renderUiIcon("sparkles", { className: "daily-reward-spark" })}
<h2 id="daily-reward-title">${runtimeUi("Récompense quotidienne !")}</h2>
<p class="panel-desc" id="daily-reward-day">${runtimeUi("Jour {v2} / 7", { v2: day })}</p>
<ol class="week">${DAILY_LOGIN_REWARDS.map((row) => dayCell(row, day))}</ol>
<section class="daily-reward-today" id="daily-reward-today"><p class="panel-kicker">${runtimeUi("Aujourd'hui")}</p>${todaysReward(reward)}</section>
<p class="panel-desc">${runtimeUi("Reviens demain pour continuer le cycle ! Rater un jour remet à J1.")}</p>
<button type="button" id="daily-reward-claim-btn" class="validate-btn" autofocus ${uiActionAttrs(claimed)}>${renderUiIcon("sparkles")}${runtimeUi("{v6} Récupérer", { v6: "" }).trim()}</button>
</dialog>`) as HTMLDialogElement;

  // The dialog should only close with its button. If the browser closes it in another way, the chest is opened as well.
  modal.addEventListener("close", claimed);
  modal.showModal();
  SFX.badge();

  // Runs from the button and from the close event. `close()` queues that event instead of firing
  // it at once, so the dialog is already removed when it arrives and the `isConnected` check ends
  // the second run. Without this, the chest would open twice.
  function claimed(): Promise<void> | undefined {
    if (!modal.isConnected) return;
    modal.close();
    modal.remove();
    pruneUiActions();
    return openChest(reward, owner);
  }
}

/**
 * On day 3, cells 1 and 2 are past, cell 3 is today and cells 4 to 7 get no state class.
 */
function dayCell(row: DailyLoginReward, today: number): Markup {
  const state = row.day < today ? "is-past" : row.day === today ? "is-today" : "";
  return html`<li class="week-day ${state}" ${row.day === today && html`aria-current="date"`}><span>${runtimeUi("J{day}", row)}</span>${pictureOf(row)}<span>${runtimeUi(row.label)}</span></li>`;
}

const SYMBOLS = { bronze: "🪨", silver: "🥈", gold: "🥇" };

/**
 * With the amounts in the table, days 1 to 3 (10, 15 and 25 XP) get sparkles, days 4 and 6 (40 and
 * 60 XP) the star.
 */
const pictureOf = (row: DailyLoginReward): Markup =>
  row.type === "xp"
    ? renderUiIcon(row.bonusXp < 40 ? "sparkles" : "star")
    : html`<span class="week-chest"><img src="assets/chests/chest-${row.tier}-closed.png" alt="" data-fallback-icon="${getUiIconForSymbol(SYMBOLS[row.tier])}"></span>`;

/**
 * The XP line shows the amount that was credited, while the cells of the week show the fixed label
 * from the table.
 */
function todaysReward(reward: DailyLoginClaim["reward"]): Markup {
  if (reward.type === "xp")
    return html`<p class="earned-line num">${renderUiIcon("sparkles")}+${reward.bonusXp} XP</p>`;
  const { chestReward } = reward;
  // A chest can itself hold XP. Other content is named by its label, or by a general text if that
  // label is empty.
  const content =
    chestReward.type === "xp"
      ? runtimeUi("+{v0} XP bonus", { v0: chestReward.bonusXp })
      : appRewardUiLabel(chestReward) || runtimeUi("Récompense débloquée");
  return html`${pictureOf(reward)}<p class="earned-line">${runtimeUi(reward.label)}</p><p>${content}</p>`;
}

/** Another player may take over the device while the overlay is open, and must not see the reward. */
async function openChest(reward: DailyLoginClaim["reward"], owner: RewardOwner): Promise<void> {
  if (reward.type !== "chest" || !cardRewardOwnerMatches(owner)) return;
  const { tier, chestReward, cards } = reward;
  // A failure here is only logged, so the cards still follow.
  try {
    await showChestReward({ tier, reward: chestReward });
  } catch (error) {
    console.warn("[dailyReward chest] fail:", error);
  }
  // Checked again, because the player may have changed during the await.
  if (!cardRewardOwnerMatches(owner)) return;
  try {
    await deliverChestCards(tier, { owner, drawn: cards ?? [] });
  } catch (error) {
    console.warn("[dailyReward cards] fail:", error);
  }
}
