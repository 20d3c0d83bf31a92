// What an activity earned, shown below its results, and the closed chests.

import type { ChestTier } from "../../core/catalogue/chest-tables.ts";
import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { renderEmpty } from "../../core/empty.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUiIconForSymbol, renderUiIcon } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { afficherDropCartes, tellCardsNotSaved } from "../cards/card-delivery.ts";
import { cardRewardOwnerMatches, prepareChestCardsReward } from "../cards/card-state.ts";
import { cleanupSpecialModes } from "../play/clean-up.ts";
import {
  getPendingLearningChests,
  learningUiText,
  type ProgressionResult,
  type ProgressionSession,
} from "../progress/learning-results.ts";
import { renderChestHint, renderDailyChallenge, renderNewCosmetic } from "../results/results-earned.ts";
import { menuBadges, showBadge } from "./badge-screens.ts";
import { badgeLanguageAttr, getBadgeUiPresentation } from "./badge-texts.ts";
import { showChestReward } from "./chest-overlay.ts";

const CLAIMS_KEPT = 500;

// ------------------------------------------------------------------ under the results

type Progression = ProgressionSession | ProgressionResult | null | undefined;

/**
 * If the result could not be saved, a button calls `retry` to record it again. The chest is drawn separately by
 * `renderEarnedChest`, at the start of the results.
 */
export function renderSpecialProgressionMarkup(source: Progression, { retry }: { retry?: () => unknown } = {}): Markup {
  const result = resultOf(source);
  if (!result) return NOTHING;
  if (result.persisted === false) return renderNotSaved(retry);

  const { savedData, partie, newUnlocks, chest } = result;
  // The total already includes the experience in a closed chest. It is subtracted, so that the content stays a surprise.
  const hidden = isClosed(result) && chest?.reward.type === "xp" ? chest.reward.bonusXp : 0;
  const { level, currentXp, nextLevelXp } = getLevelInfo(savedData.stats.xp - hidden);
  return html`<section class="info-panel learning-progress" aria-label="${learningUiText("progress.aria", "Progression de la partie")}">
${!(result.alreadyRecorded && !result.xpGain) && html`<p class="earned-line num"><strong>+${Math.min(Math.max(Math.floor(result.xpGain) || 0, 0), 10_000)} XP</strong></p>`}
<p class="num">${learningUiText("progress.level", "Niveau de joueur {level} · {xp}/{next} XP", { level, xp: currentXp, next: nextLevelXp })}</p>
<p class="panel-desc">${learningUiText("progress.added", "Votre activité est ajoutée à votre progression.")}</p>
${result.dailyChallengeWon && renderDailyChallenge({ gains: result, data: savedData })}
${newUnlocks.length > 0 && html`<div class="badge-grid">${newUnlocks.map(renderNewCosmetic)}</div>`}
${partie && page.renderWeeklyGameMissionProgress?.(partie)}
${renderTrophies(result)}
${renderChestHint({ gains: result, data: savedData })}
</section>`;
}

const isClosed = ({ rewardId }: ProgressionResult): boolean =>
  Boolean(rewardId) && getPendingLearningChests().some(({ id }) => id === rewardId);

/** The chest of this result with the button to open it, while it is closed. */
export function renderEarnedChest(source: Progression): Markup | false {
  const result = resultOf(source);
  if (!result || result.persisted === false || !isClosed(result)) return false;
  const open = learningUiText("progress.openChest", "Ouvrir mon coffre");
  return html`<div class="waiting-chest is-earned">${closedChest(result.chest?.tier ?? "bronze")}${openButton(result.rewardId!, open, "validate-btn")}</div>`;
}

function resultOf(source: Progression): ProgressionResult | null {
  if (!source) return null;
  return "savedData" in source ? source : (source._progressionResult ?? null);
}

const renderNotSaved = (retry?: () => unknown): Markup =>
  html`<section class="notice is-error" role="alert">${renderUiIcon("save")}<div><p>${learningUiText(
    "progress.saveFailed",
    "La partie reste disponible pour cette session, mais son enregistrement sur cet appareil a échoué. Libérez de l’espace avant de fermer l’application.",
  )}</p>${retry && html`<button type="button" class="mini-action-btn" data-learning-retry-save ${uiActionAttrs(retry)}>${renderUiIcon("refresh")}${runtimeUi("Réessayer l’enregistrement")}</button>`}</div></section>`;

/** All badges after this one appear together, so that the player need not wait for the last. */
const LAST_PLACE = 4;

function renderTrophies(result: ProgressionResult): Markup | false {
  if (!result.newBadges.length) return false;
  const isNew = !result._trophiesPresented;
  result._trophiesPresented = true;
  const heading = learningUiText("progress.newTrophies", "Nouveaux trophées");
  return html`<section class="new-trophies" aria-label="${heading}">
<h3>${renderUiIcon("award")} ${heading}</h3>
<div class="trophy-row table-scroll" tabindex="0" role="group" aria-label="${heading}"><ul>${result.newBadges.map(
    (def, i) => {
      const badge = getBadgeUiPresentation(def);
      return html`<li data-learning-badge-id="${def.id}"><button type="button" class="badge-card ${isNew && "is-new"}" style="--i:${Math.min(i, LAST_PLACE)}" ${badgeLanguageAttr(badge)} ${uiActionAttrs(() => showBadge(def.id))}><span class="coin">${renderUiIcon(getUiIconForSymbol(badge.icone) ?? "award")}</span><strong>${badge.nom}</strong><small>${badge.desc}</small></button></li>`;
    },
  )}</ul></div>
<button type="button" class="text-btn" ${uiActionAttrs(voirTropheesApprentissage)}>${learningUiText("progress.viewTrophies", "Voir mes trophées")}</button>
</section>`;
}

/** Leaves an online room that is still open, because its next update would replace the screen with the badges. */
export async function voirTropheesApprentissage(): Promise<boolean> {
  if (!(await leaveRunningActivity())) return false;
  cleanupSpecialModes();
  menuBadges();
  return true;
}

// ------------------------------------------------------------------ waiting chests

/**
 * Opens a chest. The cards are saved and the chest is removed with a single save, before the animation starts. So a second
 * click or a closed page changes nothing. The other content was saved with the result of the activity.
 */
export async function ouvrirCoffreApprentissage(key: string): Promise<boolean> {
  const data = loadData();
  const pending = getPendingLearningChests(data);
  const opened = pending.find(({ id }) => id === key);
  if (!opened) return false;

  const { profile } = data;
  const cards = prepareChestCardsReward(data, opened.chest.tier);
  profile.pendingLearningChests = pending.filter((chest) => chest !== opened);
  profile.claimedLearningChests = [...new Set([...(profile.claimedLearningChests ?? []), key])].slice(-CLAIMS_KEPT);
  if (!saveData(data)) {
    tellCardsNotSaved();
    return false;
  }
  // Sent together with the cards, so that another device cannot restore the chest.
  page.syncAccountInBackground?.();
  markOpened(key);

  await showChestReward(opened.chest);
  // Another player may have taken over the device in the meantime.
  if (cardRewardOwnerMatches(profile)) await afficherDropCartes(cards);
  return true;
}

const openButton = (key: string, label: string, look = "mini-action-btn"): Markup =>
  html`<button type="button" class="${look}" data-learning-reward="${key}" ${uiActionAttrs(() => ouvrirCoffreApprentissage(key))}>${label}</button>`;

const closedChest = (tier: ChestTier): Markup =>
  html`<span class="waiting-chest-pic"><img src="assets/chests/chest-${tier}-closed.png" alt="" data-fallback-icon="award"></span>`;

function markOpened(key: string): void {
  for (const button of document.querySelectorAll<HTMLButtonElement>("[data-learning-reward]")) {
    if (button.dataset["learningReward"] !== key) continue;
    button.disabled = true;
    button.textContent = learningUiText("progress.chestOpened", "Coffre ouvert");
    const picture = button.closest(".waiting-chest")?.querySelector("img");
    if (picture) picture.src = picture.src.replace("-closed", "");
  }
}

const TIER_NAMES: Readonly<Record<ChestTier, string>> = { bronze: "bronze", silver: "argent", gold: "or" };

export function menuRecompensesApprentissage(): void {
  const chests = getPendingLearningChests();
  renderScreen({
    title: learningUiText("progress.chestsTitle", "Vos coffres à ouvrir"),
    subtitle: learningUiText(
      "progress.chestsSubtitle",
      "Les récompenses de vos jeux de réflexion restent disponibles ici.",
    ),
    heroBadge: learningUiText("progress.collection", "Collection"),
    navSection: "collection",
    backAction: () => page.menuHubCollection?.(),
    content: chests.length
      ? html`<div class="chest-shelf">${chests.map(({ id, chest: { tier } }) => {
          const name = learningUiText(`progress.chest.${tier}`, `Coffre ${TIER_NAMES[tier]}`);
          return html`<section class="info-panel waiting-chest">${closedChest(tier)}<h2>${name}</h2>${openButton(id, learningUiText("progress.openThis", "Ouvrir ce coffre"))}</section>`;
        })}</div>`
      : renderEmpty(
          "award",
          learningUiText("progress.noChests", "Vos coffres sont tous ouverts. Continuez à explorer les jeux !"),
        ),
  });
}
