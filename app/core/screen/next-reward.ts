// The panel that shows the next avatar or wallpaper to be unlocked.

import { getCosmeticProgress } from "../catalogue/cosmetics-catalog.ts";
import { _ti18nFormat, t } from "../language/legacy-text.ts";
import { getUnlockUiLabel } from "../look/avatar-pictures.ts";
import { renderUiLabel } from "../look/icons.ts";
import type { SavedData } from "../record/saved-data-types.ts";
import { loadData } from "../record/storage.ts";
import { html, type Markup } from "./markup.ts";

const getCosmeticProgressState = (data: SavedData = loadData()): ReturnType<typeof getCosmeticProgress> =>
  getCosmeticProgress(data);

/**
 * Without an argument, the stored data is loaded. The reward, the counts and the percentage all
 * come from one call on the same data, so that the texts and the bar agree.
 */
export function renderNextRewardMarkup(data: SavedData = loadData()): Markup {
  const { nextReward, unlocked, total, completionPct } = getCosmeticProgressState(data);
  // The early return also narrows the type: below it, `nextReward` can be taken apart without a
  // check.
  if (!nextReward) {
    return html`<div class="info-panel level-master">
      <p class="panel-kicker">${renderUiLabel(t("res_collection_complete"))}</p>
      <h3>${renderUiLabel(t("res_all_cosmetics_unlocked"))}</h3>
      <p class="panel-desc">${renderUiLabel(t("res_collection_100"))}</p>
    </div>`;
  }

  const { type, unlockLevel, levelsAway } = nextReward;
  // The text key is built from two choices: an avatar 2 levels away gives
  // `res_avatar_unlocked_at`, and another type with `levelsAway` 0 gives
  // `res_background_unlocked_at_now`. `as const` keeps the four possible keys as a type instead of
  // a plain string.
  const when = `res_${type === "avatar" ? "avatar" : "background"}_unlocked_at${levelsAway > 0 ? "" : "_now"}` as const;
  const label = getUnlockUiLabel(nextReward);
  // A reward without `src` is shown as a patch of `cssAccent`, or of `cssDark` if it has no
  // accent. The patch contains no text, so its role and label name it as `alt` names the picture.
  const preview =
    "src" in nextReward
      ? html`<img class="cosmetic-progress-preview" src="${nextReward.src}" alt="${label}" data-fallback-icon="sparkles">`
      : html`<span class="cosmetic-progress-preview" role="img" aria-label="${label}" style="background:${nextReward.cssAccent ?? nextReward.cssDark}"></span>`;
  return html`<div class="info-panel cosmetic-progress-panel">
    <p class="panel-kicker">${renderUiLabel(t("res_next_reward"))}</p>
    <div class="cosmetic-progress-row">
      <span>${preview}</span>
      <div>
        <h3>${label}</h3>
        <p class="panel-desc">${_ti18nFormat(t(when), { lvl: unlockLevel, n: levelsAway })}</p>
      </div>
    </div>
    <div class="xp-track"><div class="xp-track-fill" style="width:${completionPct}%"></div></div>
    <p class="panel-desc">${_ti18nFormat(t("res_cosmetics_unlocked"), { n: unlocked, total, pct: completionPct })}</p>
  </div>`;
}
