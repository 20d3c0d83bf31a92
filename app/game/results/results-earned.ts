// What the game earned, the player's progress, and what to practise next.

import type { LevelReward } from "../../core/catalogue/cosmetics-catalog.ts";
import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { state } from "../../core/game-state.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUnlockUiLabel } from "../../core/look/avatar-pictures.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel, renderUiStatus } from "../../core/look/icons.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { getLevelTheme } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderNextRewardMarkup } from "../../core/screen/next-reward.ts";
import { getChallengeUiPresentation } from "../progress/challenge-texts.ts";
import { getDailyChallenge } from "../progress/challenges.ts";
import { showBadge } from "../rewards/badge-screens.ts";
import { badgeLanguageAttr, getBadgeUiPresentation } from "../rewards/badge-texts.ts";
import { chestName } from "../rewards/chest-overlay.ts";
import type { PlayedGame } from "./played-game.ts";
import { genererConseilPedagogique, genererProfilSession } from "./session-profile.ts";

/**
 * `gains` is empty for a revision, so the missing list becomes an empty one and the panel is left
 * out. Each button keeps the id of its own badge for `showBadge`.
 */
export function renderBadges({ gains }: PlayedGame): Markup | false {
  const badges = gains.newBadges ?? [];
  return (
    badges.length > 0 &&
    html`<section class="info-panel"><h2>${renderUiLabel(t("res_new_badges"))}</h2><div class="badge-grid">${badges.map(
      (badge, i) => {
        const shown = getBadgeUiPresentation(badge);
        return html`<button type="button" class="badge-card is-new" style="--i:${i}" ${badgeLanguageAttr(shown)} ${uiActionAttrs(() => showBadge(badge.id))}><span class="coin">${renderUiIcon(getUiIconForSymbol(shown.icone) ?? "award")}</span>${shown.nom}</button>`;
      },
    )}</div></section>`
  );
}

/**
 * `map` passes the index as the second argument, which `renderNewCosmetic` uses as `place`. A
 * further parameter there would receive the whole array from this call.
 */
export function renderCosmetics({ gains }: PlayedGame): Markup | false {
  const items = gains.newUnlocks ?? [];
  return (
    items.length > 0 &&
    html`<section class="info-panel"><h2>${renderUiIcon("sparkles")} ${runtimeUi("Nouvelles récompenses visuelles !")}</h2><div class="badge-grid">${items.map(renderNewCosmetic)}</div></section>`
  );
}

/** Shows the picture of the avatar or wallpaper. */
export function renderNewCosmetic(item: LevelReward, place: number): Markup {
  const label = getUnlockUiLabel(item);
  const what = runtimeUi(item.type === "avatar" ? "Avatar débloqué" : "Fond débloqué");
  // The two kinds of reward are told apart by the presence of `src`, not by `type`. Without a
  // picture, the preview is a coloured area, with `cssAccent` preferred to `cssDark`. It has no
  // text of its own, so the role and the label describe it.
  const picture =
    "src" in item
      ? html`<img class="cosmetic-progress-preview" src="${item.src}" alt="${label}" data-fallback-icon="sparkles">`
      : html`<span class="cosmetic-progress-preview" role="img" aria-label="${label}" style="background:${item.cssAccent ?? item.cssDark}"></span>`;
  return html`<div class="badge-card is-new" style="--i:${place}"><span>${picture}</span><strong>${label}</strong><small>${what}</small></div>`;
}

/**
 * The order matters: `renderChestHint` takes the tiers from the skipped one to the end as those at
 * least as good.
 */
const TIERS = ["bronze", "silver", "gold"] as const;

/** Explains why the game earned no chest and how to get the next one. */
export function renderChestHint({ gains, data }: Pick<PlayedGame, "gains" | "data">): Markup | false {
  // Missing if the save reported no skipped chest, and for a revision, whose `gains` are empty.
  const skip = gains.chestSkipped;
  // With 50 closed chests, the player needs no hint about getting another one.
  if (!skip?.tier || skip.reason === "pendingLimit") return false;
  // The limit comes from the save. The 5 is only used in the text if the save gave none.
  if (skip.reason === "dailyLimit")
    return chestHint(
      "moon",
      runtimeUi("Plafond quotidien atteint"),
      runtimeUi("Tu as déjà gagné tes {limit} coffres du jour. Reviens demain pour en ouvrir de nouveaux !", {
        limit: skip.dailyLimit ?? 5,
      }),
    );
  // The tiers already earned are kept per `comboKey`. A key without an entry gives an empty list,
  // so `isBest` below is false.
  const earned = (data.settings.chestTiersEarned as Record<string, string[]> | undefined)?.[skip.comboKey] ?? [];
  // True if the skipped tier and all higher ones are already earned here. With "silver" skipped
  // and silver and gold earned, only another game, operation or level helps. With silver alone,
  // gold is still open, so the text also suggests doing better here.
  const isBest = TIERS.slice(TIERS.indexOf(skip.tier)).every((tier) => earned.includes(tier));
  return chestHint(
    "medal",
    runtimeUi("Déjà gagné ici aujourd’hui : {tier}", { tier: chestName(skip.tier) }),
    runtimeUi(
      isBest
        ? "Change de jeu, d’opération ou de niveau pour gagner le prochain. Celui-ci revient demain."
        : "Fais mieux ici, ou change de jeu, d’opération ou de niveau, pour gagner le prochain.",
    ),
  );
}

const chestHint = (icon: string, kicker: string, text: string): Markup =>
  html`<section class="notice">${renderUiIcon(icon)}<div><strong>${kicker}</strong><p>${text}</p></div></section>`;

/** Only shown if the player has started the challenge today, or this game has completed it. */
export function renderDailyChallenge({ data, gains }: Pick<PlayedGame, "gains" | "data">): Markup | false {
  const daily = getDailyChallenge(data);
  // Uses the local date, so the challenge counts as tried until midnight on the player's device.
  const isTried = data.settings.lastDefiDuJour === toLocalDateString(new Date());
  // A win in this game is tested first, so it is announced even if `completed` is already true.
  // Otherwise the notice is only for a challenge tried today and still open; one completed earlier
  // is not repeated.
  if (!gains.dailyChallengeWon && (daily.completed || !isTried)) return false;
  const { label, desc } = getChallengeUiPresentation(daily);
  const [news, rule] = gains.dailyChallengeWon
    ? [t("res_daily_challenge_won"), desc]
    : [
        _ti18nFormat(t("res_daily_challenge_pending"), { label }),
        sentences(desc, runtimeUi("Pas encore gagné. Retente ta chance !")),
      ];
  return challengeNotice(news, rule);
}

const challengeNotice = (news: string, rule: string): Markup =>
  html`<section class="notice"><div><strong>${renderUiStatus(news)}</strong><p>${rule}</p></div></section>`;

/**
 * The XP gain comes from `gains` and the total from `data`, so a revision shows +0 XP beside the
 * unchanged total. The level, its title and the width of the bar are all derived from that total.
 */
export function renderProgress(game: PlayedGame): Markup {
  const { data, gains, right, total, seconds, pct } = game;
  const portrait = genererProfilSession(right, total, seconds);
  // `pct` and `tempsMoyen` come after the spread, so they replace any fields of the same name in
  // `state`. `seconds` is formatted text and is converted back to a number here.
  const advice = genererConseilPedagogique({ ...state, pct, tempsMoyen: Number(seconds) });
  const { level, title, progressPct } = getLevelInfo(data.stats.xp);
  return html`<details class="fold"><summary>${renderUiLabel(t("res_progression_conseils"))}</summary><div class="results-progress">
<section class="info-panel"><p class="panel-kicker">${t("res_portrait_du_jour")}</p><h3>${renderUiLabel(runtimeUi(portrait.titre))}</h3><p class="panel-desc">${runtimeUi(portrait.desc)}</p></section>
<section class="info-panel ${getLevelTheme(level)}"><p class="panel-kicker">${t("res_xp_gagnee")}</p><h3 class="num">+${gains.xpGain ?? 0} XP</h3>
<p class="panel-desc num">${_ti18nFormat(t("res_xp_total"), { xp: data.stats.xp || 0, lvl: level, title: runtimeUi(title) })}</p>
<div class="xp-track"><div class="xp-track-fill" style="inline-size:${progressPct}%"></div></div></section>
${renderNextRewardMarkup(data)}
<section class="info-panel"><p class="panel-kicker">${t("res_conseil_pedagogique")}</p><h3>${advice.title}</h3><p class="panel-desc">${advice.desc}</p>
<ul class="results-goals">${goalsOf(game).map(
    ([done, text]) => html`<li class="${done && "is-done"}">${renderUiStatus(text)}</li>`,
  )}</ul></section>
</div></details>`;
}

/**
 * Lists the goals in a fixed order: the daily challenge, the teacher's challenge, then the daily
 * objectives. The first is always present, so the list is never empty. The flag of each pair sets
 * the class `is-done`.
 */
function goalsOf({ data, gains, record }: PlayedGame): [done: boolean, text: string][] {
  const goals: [boolean, string][] = [];
  const daily = getDailyChallenge(data);
  const { label } = getChallengeUiPresentation(daily);
  // A win in this game goes before `completed`, so the player reads that it was won now and not
  // merely done. Only one of the three texts is added.
  if (gains.dailyChallengeWon) goals.push([true, t("res_daily_challenge_won")]);
  else if (daily.completed) goals.push([true, t("res_daily_challenge_done")]);
  else goals.push([false, _ti18nFormat(t("res_daily_challenge_pending"), { label })]);

  const asked: Partial<PlayedGame["data"]["profile"]["teacherChallenge"]> & { niveau?: string } =
    data.profile.teacherChallenge;
  // A challenge without a `niveau` applies to every level. One with a `niveau` is listed only
  // after a game at that level.
  if (asked?.active && (!asked.niveau || asked.niveau === state.niveau)) {
    // Only an exact true counts as won. A record without this field leaves the challenge pending.
    const won = record["classChallengeSuccess"] === true;
    const text = t(won ? "res_teacher_challenge_won" : "res_teacher_challenge_pending");
    goals.push([won, _ti18nFormat(text, { title: asked.title })]);
  }
  // Added only when XP was earned; 0 or a missing value adds no line, not even an open goal.
  if (gains.dailyObjectivesXp)
    goals.push([true, _ti18nFormat(t("res_daily_objectives"), { xp: gains.dailyObjectivesXp })]);
  return goals;
}
