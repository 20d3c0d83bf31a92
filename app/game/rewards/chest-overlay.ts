// The opening of a chest. Its content was saved when the chest was earned.

import {
  CHEST_EXCLUSIVE_AVATARS,
  CHEST_EXCLUSIVE_BACKGROUNDS,
  type ChestRarity,
  type ChestTier,
} from "../../core/catalogue/chest-tables.ts";
import { quoted, sentences } from "../../core/language/joined-texts.ts";
import { getChestAvatarLabel, getChestEffectLabel, getChestTitleLabel } from "../../core/language/labels.ts";
import { type TextKey, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUnlockUiLabel } from "../../core/look/avatar-pictures.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { ChestReward } from "./chest-rewards.ts";
import { openRewardStage, type RewardStage } from "./reward-overlay.ts";

interface ShownChest {
  tier: ChestTier;
  reward: ChestReward;
}

const CLOSES_AFTER_MS = 8000;
const FADE_MS = 300;

/**
 * Also serves as the list of accepted tiers. The keys are part of the picture file names, so a new
 * tier needs its two pictures as well.
 */
const TIERS: Readonly<Record<ChestTier, { symbol: string; nameKey: TextKey; glow: string }>> = {
  bronze: { symbol: "🪨", nameKey: "chestBronze", glow: "#cd7f32" },
  silver: { symbol: "🥈", nameKey: "chestSilver", glow: "#c0c0c0" },
  gold: { symbol: "🥇", nameKey: "chestGold", glow: "#ffd700" },
};

/**
 * These texts pass through runtimeUi before they are shown or spoken.
 */
const RARITIES: Readonly<Record<ChestRarity, string>> = {
  rare: "⭐ RARE",
  epic: "💎 ÉPIQUE",
  legendary: "👑 LÉGENDAIRE",
};

/**
 * Expects a tier that is a key of TIERS; any other value throws here. showChestReward checks this
 * first.
 */
export const chestName = (tier: ChestTier): string => t(TIERS[tier].nameKey);

/** Resolves when the overlay was closed. */
export async function showChestReward(chest: Partial<ShownChest> | null | undefined): Promise<void> {
  const { tier, reward } = chest ?? {};
  // An incomplete chest opens nothing, and the promise resolves at once. `Object.hasOwn` also
  // refuses inherited names such as "toString", which the `in` operator would accept.
  if (!tier || !reward || !Object.hasOwn(TIERS, tier)) return;
  const { symbol, glow } = TIERS[tier];
  const name = chestName(tier);
  // May be undefined. The overlay then shows the chest, its name and the button, without a reward
  // block.
  const content = describe(reward);
  const icon = iconFor(symbol);

  // The click callback reads `stage` only after the assignment is done. With a `value`, the
  // heading is plain and the value is emphasised; without one, as for experience, the heading
  // itself is emphasised. Only a legendary reward plays "record". The spoken text follows the
  // order on the screen: name, heading, rarity, value.
  const stage: RewardStage = openRewardStage(
    html`<div class="chest-scene">
<span class="chest-halo" data-sound="tick" aria-hidden="true"></span>
<span class="chest-shut" aria-hidden="true"><img src="assets/chests/chest-${tier}-closed.png" alt="" data-fallback-icon="${icon}"></span>
<span class="chest-open"><img src="assets/chests/chest-${tier}.png" alt="${name}" data-fallback-icon="${icon}"></span>
<span class="chest-burst" data-sound="bonus" aria-hidden="true"></span>
<span class="chest-signs" aria-hidden="true">${FLYING_SIGNS.map((sign, i) => html`<i style="--i:${i}">${sign}</i>`)}</span>
</div>
<h2 id="chestTitle">${name}</h2>
${content && html`<div class="reward-content ${content.rarity && `chest-avatar-${content.rarity}`}" data-sound="${content.rarity === "legendary" ? "record" : "badge"}">${content.visual}${content.value ? html`<span>${content.heading}</span>` : html`<strong>${content.heading}</strong>`}${content.rarity && html` <span class="rarity">${renderUiLabel(runtimeUi(RARITIES[content.rarity]))}</span>`}${content.value && html`<strong>${content.value}</strong>`}</div>`}
<button type="button" class="validate-btn" id="chestCollectBtn" ${uiActionAttrs(() => stage.close())}>${renderUiLabel(t("chestCollect"))}</button>`,
    {
      labelledBy: "chestTitle",
      spoken: sentences(
        name,
        content?.heading ?? "",
        content?.rarity ? uiLabelText(runtimeUi(RARITIES[content.rarity])) : "",
        content?.value ?? "",
      ),
      className: "chest",
      glow,
      closesAfterMs: CLOSES_AFTER_MS,
      fadeMs: FADE_MS,
    },
  );
  // The caller goes on only after the stage is gone, so chests awaited one after another do not
  // overlap.
  await stage.gone;
}

/**
 * Each sign hands its position to the styles as `--i`, which keeps the repeated "+" and "×" apart.
 */
const FLYING_SIGNS = ["+", "7", "×", "=", "−", "3", "÷", "+", "×"];

const iconFor = (symbol: string, otherwise = "award"): string => getUiIconForSymbol(symbol) ?? otherwise;

/**
 * `heading` stands alone for experience. For the other kinds it names the sort of reward, and
 * `value` names the reward itself.
 */
interface Content {
  visual: Markup;
  heading: string;
  value?: string;
  rarity?: ChestRarity | undefined;
}

/**
 * The picture and the colours come from our own tables, because a chest received from the account may have been changed by
 * others. Undefined for a kind of content that this version does not have.
 */
function describe(reward: ChestReward): Content | undefined {
  const value = labelOf(reward);
  // `name` becomes part of a file path, so the callers pass fixed words and no data from the
  // reward.
  const picture = (name: string, symbol: string) =>
    html`<span class="reward-pic"><img src="assets/rewards/reward-${name}.png" alt="" data-fallback-icon="${iconFor(symbol)}"></span>`;

  switch (reward.type) {
    case "xp":
      return { visual: picture("xp", "✨"), heading: value };
    case "title":
      return { visual: picture("title", "🏅"), heading: t("chestNewTitle"), value: quoted(value) };
    case "effect":
      // The icon of the reward only serves to look up one of the interface icons. An unknown
      // symbol ends as "award".
      return {
        visual: picture("effect", reward.icon),
        heading: t("chestNewEffect"),
        value,
      };
    case "avatar": {
      // Only the id of the reward is used to find the picture and the rarity. An unknown id gives
      // a plain icon and no rarity, so the overlay still works.
      const known = CHEST_EXCLUSIVE_AVATARS.find(({ id }) => id === reward.id);
      const icon = iconFor(reward.icon, "profile");
      return {
        visual: html`<span class="player-avatar chest-avatar">${known ? html`<img src="${known.src}" alt="${value}" data-fallback-icon="${icon}">` : renderUiIcon(icon)}</span>`,
        heading: runtimeUi("Avatar"),
        value,
        rarity: known?.rarity,
      };
    }
    case "background": {
      // The colour is taken from the table entry. An id that is not in the table gets the dark
      // grey "#333".
      const known = CHEST_EXCLUSIVE_BACKGROUNDS.find(({ id }) => id === reward.id);
      return {
        visual: html`<span class="reward-swatch" style="background:${known?.cssLight ?? "#333"}"></span>`,
        heading: runtimeUi("Fond"),
        value,
        rarity: known?.rarity,
      };
    }
    default:
      return;
  }
}

/**
 * Prefers the translated label for the id and uses the stored label when the lookup gives an empty
 * text.
 */
function labelOf(reward: ChestReward): string {
  switch (reward.type) {
    case "xp":
      // Only the standard wording can be translated: with `bonusXp` 15, the label "+15 XP bonus"
      // is rebuilt from the template. Any other label is shown as it was saved.
      return reward.label === `+${reward.bonusXp} XP bonus`
        ? runtimeUi("+{xp} XP bonus", { xp: reward.bonusXp })
        : reward.label;
    case "title":
      return getChestTitleLabel(reward.id) || reward.label;
    case "effect":
      return getChestEffectLabel(reward.id) || reward.label;
    case "avatar":
      return getChestAvatarLabel(reward.id) || reward.label;
    case "background":
      return getUnlockUiLabel(reward) || reward.label;
    default:
      return "";
  }
}
