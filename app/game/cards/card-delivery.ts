// Shows the cards of a chest after it was opened. They are usually drawn and saved with the chest; for a stored chest without
// cards they are drawn here.

import type { ChestTier } from "../../core/catalogue/chest-tables.ts";
import { listed, sentences } from "../../core/language/joined-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { openRewardStage, type RewardStage } from "../rewards/reward-overlay.ts";
import { CARD_RARITY } from "./card-catalog.ts";
import type { CardRarity } from "./card-def.ts";
import { cardLearningButtonHTML, closeCardLearningQuestion, openCardLearningQuestion } from "./card-question-dialog.ts";
import {
  CHEST_CARD_COUNT,
  cardRewardOwnerMatches,
  DAILY_CARD_LIMIT,
  type DrawnCard,
  getQuotaRemaining,
  type RewardOwner,
  tirerCartesCoffre,
} from "./card-state.ts";
import { bringCardTexts } from "./card-translations.ts";
import { cardUiDefinition, cardUiRender, cardUiText, cardVisualHTML, getCardRarityLabel } from "./card-ui.ts";

/** If the translated texts are not loaded after this time, the cards are shown in French. */
const TEXTS_MS = 2000;
const FADE_MS = 250;
const CARDS_CLOSE_AFTER_MS = 15_000;
const QUOTA_CLOSES_AFTER_MS = 12_000;

interface DeliveryOptions {
  /** The player who earned the chest; by default the current player. */
  owner?: RewardOwner;
  /** The cards saved with the chest. The list may be empty. */
  drawn?: DrawnCard[];
}

/** Resolves when the player has closed the cards, or to false when none could be given. */
export async function deliverChestCards(tier: ChestTier, options: DeliveryOptions = {}): Promise<false | undefined> {
  if (!Object.hasOwn(CHEST_CARD_COUNT, tier)) return;
  const data = loadData();
  if (!cardRewardOwnerMatches(options.owner ?? data.profile, data)) return false;

  const left = getQuotaRemaining();
  const drawn = Array.isArray(options.drawn) ? options.drawn : tirerCartesCoffre(tier);
  if ("storageFailed" in drawn) {
    tellCardsNotSaved();
    return false;
  }
  if (drawn.length) await afficherDropCartes(drawn);
  else if (left === 0) await afficherQuotaAtteint();
  return;
}

export const tellCardsNotSaved = (): void =>
  alert(
    cardUiText("drop.saveFailed", "Les cartes n’ont pas pu être enregistrées. Libérez de l’espace puis réessayez."),
  );

export async function afficherDropCartes(drawn: readonly DrawnCard[] | null | undefined): Promise<void> {
  if (!drawn?.length) return;
  const texts = bringCardTexts();
  if (texts) await Promise.race([texts, new Promise((resolve) => setTimeout(resolve, TEXTS_MS))]);
  let hasQuestion = false;
  const stage = cardUiRender((): RewardStage => {
    const star = rarestOf(drawn);
    const opened: RewardStage = openRewardStage(
      html`<h2 id="cardDropTitle">${renderUiIcon("cards")} ${cardUiText("drop.title", "Cartes Glimmerkins reçues !")}</h2>
<ul class="reward-cards">${drawn.map((card, i) => dropHTML(card, i, i === star && drawn.length))}</ul>
<button type="button" class="validate-btn" style="--cards:${drawn.length}" ${uiActionAttrs(() => opened.close())}>${cardUiText("drop.collect", "Collecter")} ${renderUiIcon("sparkles")}</button>`,
      {
        labelledBy: "cardDropTitle",
        spoken: sentences(cardUiText("drop.title", "Cartes Glimmerkins reçues !"), ...drawn.map(spokenCard)),
        className: "card-drops",
        closesAfterMs: CARDS_CLOSE_AFTER_MS,
        fadeMs: FADE_MS,
        onClose: () => hasQuestion && closeCardLearningQuestion({ restoreFocus: false }),
      },
    );
    return opened;
  });
  stage.element.addEventListener("click", ({ target }) => {
    const button = (target as Element).closest<HTMLElement>("[data-card-learning-open]");
    if (!button) return;
    // The overlay must not close while the player answers a question. Its time starts again afterwards.
    stage.stopClock();
    hasQuestion = openCardLearningQuestion(button.dataset["cardLearningOpen"]!, {
      source: stage.element,
      onClose() {
        hasQuestion = false;
        stage.startClock();
      },
    });
    if (!hasQuestion) stage.startClock();
  });
  await stage.gone;
}

const NEUTRAL = { color: "#9ca3af", glow: "#9ca3af" };

const lightOf = (rarity: string) => (Object.hasOwn(CARD_RARITY, rarity) ? CARD_RARITY[rarity as CardRarity] : NEUTRAL);

/** Draws a card that turns over. The rarest card of the chest shines again at the end, unless all are common. */
function dropHTML(card: DrawnCard, position: number, starOf: number | false): Markup {
  const { color, glow } = lightOf(card.rarity);
  return html`<li class="card-drop ${starOf && "is-star"}" style="--i:${position};--cards:${starOf || 1};--light:${color};--glow-of-card:${glow}">
<span class="card-slot"><span class="card-turn" data-sound="tick"><span class="card-back" aria-hidden="true"></span>${cardVisualHTML(card)}</span>${starOf && html`<span class="card-shine" data-sound="record" aria-hidden="true"></span>`}${card.isNew && html`<span class="new">${cardUiText("new", "NEW")}</span>`}</span>
${card.isNew && cardLearningButtonHTML(card, { drop: true })}
</li>`;
}

const RISING: readonly string[] = ["rare", "epique", "legendaire", "special"];

/** The position of the rarest card, the later one if two are equal, or -1 if all are common. */
function rarestOf(drawn: readonly DrawnCard[]): number {
  const ranks = drawn.map(({ rarity }) => RISING.indexOf(rarity));
  const best = Math.max(...ranks);
  return best < 0 ? -1 : ranks.lastIndexOf(best);
}

const spokenCard = (card: DrawnCard): string =>
  listed([
    cardUiDefinition(card).name,
    getCardRarityLabel(card.rarity),
    ...(card.isNew ? [cardUiText("new", "NEW")] : []),
  ]);

export async function afficherQuotaAtteint(): Promise<void> {
  const stage = cardUiRender((): RewardStage => {
    const title = cardUiText("quota.title", "Quota de cartes atteint");
    const received = cardUiText("quota.received", "Tu as déjà reçu tes");
    const daily = cardUiText("quota.daily", "{count} {count|carte|cartes} du jour !", { count: DAILY_CARD_LIMIT });
    const tomorrow = cardUiText("quota.tomorrow", "Reviens demain pour en découvrir de nouvelles.");
    const opened: RewardStage = openRewardStage(
      html`${renderUiIcon("cards", { className: "quota-icon" })}
<h2 id="cardQuotaTitle">${title}</h2>
<p>${received} <strong>${daily}</strong><br>${tomorrow} ${renderUiIcon("moon")}<br><small>(${cardUiText("quota.trade", "En attendant, tu peux échanger tes doublons avec un copain")} ${renderUiIcon("upload")})</small></p>
<button type="button" class="validate-btn" ${uiActionAttrs(() => opened.close())}>${cardUiText("quota.close", "OK, à demain !")} ${renderUiIcon("sparkles")}</button>`,
      {
        labelledBy: "cardQuotaTitle",
        spoken: sentences(title, `${received} ${daily}`, tomorrow),
        className: "card-quota",
        closesAfterMs: QUOTA_CLOSES_AFTER_MS,
        fadeMs: FADE_MS,
      },
    );
    return opened;
  });
  await stage.gone;
}
