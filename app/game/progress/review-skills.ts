// Three views on what was played: operations to revise, the day's objectives, how far each operation is mastered.
import { uiActionAttrs } from "../../core/actions.ts";
import { renderGameIcon } from "../../core/game-icons.ts";
import { state } from "../../core/game-state.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel } from "../../core/icons.ts";
import { toLocalDateString } from "../../core/ids-dates.ts";
import { getOperationLabel } from "../../core/labels.ts";
import { _ti18nFormat, t } from "../../core/legacy-text.ts";
import { html, type Markup } from "../../core/markup.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/saved-data-types.ts";
import { renderScreen } from "../../core/screen.ts";
import { loadData } from "../../core/storage.ts";
import { getOperationsForLevel, isNiveau, NIVEAUX, type OperationDef } from "../../core/tables.ts";
import { localizeNavigationText as hubUi } from "../../texts/navigation.ts";
import { lancerRevisionCiblee } from "../setup/quick-games.ts";
import { choisirOperation } from "../setup/solo-setup.ts";
import { getDailyObjectives } from "./challenges.ts";
import { type GameSums, percentOf, sumGames } from "./game-sums.ts";
import { dailyPracticeLevel, defaultFocus, recentPracticeStats, weakestFirst } from "./practice-stats.ts";

/**
 * Replaces the default limit of 12 in recentPracticeStats. That function filters by level and date
 * before it cuts, so this means 40 matching games, not the last 40 of the history.
 */
const GAMES_LOOKED_AT = 40;
const MOST_CARDS = 5;

/**
 * Counts errors with recentPracticeStats, ranks them with weakestFirst and draws one card per
 * operation. If no operation has errors, a single card from defaultFocus takes their place, with
 * an empty description.
 */
export function menuRevisionIntelligente(): void {
  const data = loadData();
  const level = dailyPracticeLevel(data);
  // The window ends at the end of the given day, so games already played today are included.
  const stats = recentPracticeStats(data, toLocalDateString(new Date()), level, GAMES_LOOKED_AT);
  // Operations without errors are gone before the cut. 3 errors in 10 questions (30%) come before
  // 4 in 20 (20%), although the second has more errors.
  const weak = weakestFirst(stats).slice(0, MOST_CARDS);
  const card = (operation: string, description = "") =>
    html`<button type="button" class="card" style="--accent:var(--accent-2)" ${uiActionAttrs(() => lancerRevisionCiblee(operation))}>${renderGameIcon("modes/icon-revision-intelligente", "", data)}<span class="card-title">${_ti18nFormat(t("solomenu_review_card_title"), { label: getOperationLabel(operation) })}</span><span>${description}</span></button>`;
  // The stats count errors but the text needs the success rate, so 5 errors in 20 questions become
  // `percentOf(15, 20)`.
  const cards = weak.map(({ operation, total, errors }) =>
    card(operation, _ti18nFormat(t("solomenu_review_card_desc"), { pct: percentOf(total - errors, total), errors })),
  );
  renderScreen({
    title: t("solomenu_review_title"),
    subtitle: hubUi("{level} · 5 questions à votre rythme", { level: NIVEAUX[level].label }),
    navSection: "home",
    backAction: () => page.menuHubTraining?.(),
    content: html`<div class="card-list menu-grid">${cards.length ? cards : card(defaultFocus(level))}</div>`,
  });
}

/**
 * The width stops at 100, so 12 of 10 fills the bar without overflowing. `colour` is a whole style
 * declaration, such as the `--bar` value from menuCompetences.
 */
const bar = (pct: number, colour = "") =>
  html`<span class="bar" style="${colour}">${pct > 0 && html`<span style="inline-size:${Math.min(100, pct)}%"></span>`}</span>`;

export function renderDailyObjectivesCard(data: SavedData): Markup {
  // The objective is shown unchanged if no presentation function is registered on `page` or if it
  // returns null or undefined.
  const objectives = getDailyObjectives(data).map(
    (objective) => page.getChallengeUiPresentation?.(objective, "objective", data) ?? objective,
  );
  const allDone = objectives.every(({ completed }) => completed);
  return html`<section class="objectives"><h2>${t("solomenu_daily_kicker")}${allDone && ` ${t("solomenu_daily_all_done")}`}</h2>
<ul class="objective-list">${objectives.map(
    ({ icon, label, completed, current, target, xpReward }) =>
      html`<li class="${completed && "is-done"}">${renderUiIcon(getUiIconForSymbol(icon) ?? "target")}<span>${label}</span>
${bar(percentOf(current, target))}
<small class="num">${current}/${target}${completed && html` ${renderUiIcon("check")}`} • +${xpReward} XP</small></li>`,
  )}</ul></section>`;
}

type Mastery = 0 | 1 | 2 | 3;
/**
 * Both arrays are indexed by Mastery, so their order must follow its values.
 */
const MASTERY_LOOK = ["", "level-starter", "level-rising", "level-master"];
const MASTERY_BAR = ["none", "weak", "fair", "good"];

/**
 * Level 2 and 3 need accuracy and practice together: 95% gives 3 after 5 games, 2 after 4 games
 * and only 1 after 2 games. One game is enough for level 1, whatever the rate.
 */
function masteryOf({ parties, correctes, total }: Pick<GameSums, "parties" | "correctes" | "total">): Mastery {
  if (!parties) return 0;
  const pct = percentOf(correctes, total);
  if (pct >= 90 && parties >= 5) return 3;
  return pct >= 70 && parties >= 3 ? 2 : 1;
}

const NOT_PLAYED = { parties: 0, correctes: 0, total: 0, best: 0 };

/**
 * Joins the sums per operation to the operations of the level, so those never played get a card
 * too. The grouping key is the operation alone and does not separate games by their level.
 */
export function menuCompetences(): void {
  const { historique, profile, settings } = loadData();
  // The class level comes first here, while dailyPracticeLevel prefers the default level. `||`
  // also skips an empty string.
  const asked = profile.teacherClassLevel || settings["defaultLevel"];
  const niveau = isNiveau(asked) ? asked : "cm1";
  const played = sumGames(historique, ({ operation }) => operation);
  const skills = getOperationsForLevel(niveau).map((operation) => {
    const sums = played.get(operation.id) ?? NOT_PLAYED;
    return { operation, sums, mastery: masteryOf(sums) };
  });
  const card = ({
    operation,
    sums,
    mastery,
  }: {
    operation: OperationDef;
    sums: typeof NOT_PLAYED;
    mastery: Mastery;
  }) => {
    const { parties: games, correctes, total, best } = sums;
    const pct = percentOf(correctes, total);
    // Runs on the click, so merely looking at this screen does not change `state.niveau`. The
    // level is set before choisirOperation is called.
    const open = () => {
      state.niveau = niveau;
      choisirOperation(operation.id);
    };
    return html`<button type="button" class="card skill ${MASTERY_LOOK[mastery]}" ${uiActionAttrs(open)}><span class="setup-symbol num" aria-hidden="true">${renderUiLabel(operation.symbol)}</span>
<span class="card-title">${getOperationLabel(operation.id)}</span>
${bar(pct, `--bar:var(--chart-${MASTERY_BAR[mastery]})`)}<span class="skill-level">${t(`solomenu_skills_master_lvl${mastery}`)}</span>
<small>${_ti18nFormat(t("solomenu_skills_card_desc"), { games, pct, best })}</small></button>`;
  };
  const mastered = skills.filter(({ mastery }) => mastery === 3).length;
  renderScreen({
    title: t("solomenu_skills_title"),
    subtitle: _ti18nFormat(t("solomenu_skills_subtitle"), { mastered, total: skills.length }),
    heroBadge: t("solomenu_skills_badge"),
    accent: "hero-levels",
    backAction: () => page.menuStats?.(),
    content: html`<div class="card-list menu-grid">${skills.map(card)}</div>`,
  });
}

// Code that holds `page` can call these two without importing this module, but only after the
// module has been loaded.
page.menuRevisionIntelligente = menuRevisionIntelligente;
page.renderDailyObjectivesCard = renderDailyObjectivesCard;
