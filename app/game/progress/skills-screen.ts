// The player's mastery of each operation at the school level.

import { getOperationsForLevel, isNiveau, type OperationDef } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { getOperationLabel, getOperationSymbol } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { NO_SKILL, type SkillSums } from "../../core/record/lifetime.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { choisirOperation } from "../setup/solo-setup.ts";
import { lifetimeOf, skillsIn } from "./all-games.ts";
import { percentOf } from "./game-sums.ts";

/** With at least this many games in the history, they determine the mastery. Otherwise all games ever played do. */
const GAMES_TO_JUDGE = 5;
/**
 * The mastery from 0 to 3 is the index into both arrays, so their entries must stay in this order.
 */
const MASTERY_LOOK = ["", "level-starter", "level-rising", "level-master"];
const MASTERY_BAR = ["none", "weak", "fair", "good"];

/**
 * Each operation has two sums: `played` for the lifetime and `lately` for the kept history. The
 * number of games and the best score on a card come from the first, the rate and the mastery from
 * the one chosen as `judged`.
 */
export function menuCompetences(): void {
  const data = loadData();
  const { profile, settings } = data;
  const asked = profile.teacherClassLevel || settings.defaultLevel;
  const niveau = isNiveau(asked) ? asked : "cm1";
  const played = lifetimeOf(data).skills;
  const lately = skillsIn(data.historique);
  const skills = getOperationsForLevel(niveau).map((operation) => {
    const sums = played[operation.id] ?? NO_SKILL;
    const kept = lately[operation.id] ?? NO_SKILL;
    // With 6 games in the history out of 50, those 6 decide; with only 4 in the history, all 50
    // do.
    return { operation, sums, judged: kept.games >= GAMES_TO_JUDGE ? kept : sums };
  });
  const card = ({ operation, sums, judged }: { operation: OperationDef; sums: SkillSums; judged: SkillSums }) => {
    const { games, best } = sums;
    // The cast checks nothing at run time. Any other value would find no entry in the two arrays
    // and form an unknown text key.
    const mastery = judged.mastery as 0 | 1 | 2 | 3;
    const pct = percentOf(judged.right, judged.total);
    // The rate may cover fewer games than the number shown, as with 6 judged out of 50 played, and
    // then a different text is used. Equal counts keep the usual one.
    const figures = judged.games < games ? "solomenu_skills_card_late" : "solomenu_skills_card_desc";
    // The level is stored only on the click, before choisirOperation is called, so opening this
    // screen leaves the state alone.
    const open = () => {
      state.niveau = niveau;
      choisirOperation(operation.id);
    };
    return html`<button type="button" class="card skill ${MASTERY_LOOK[mastery]}" ${uiActionAttrs(open)}><span class="setup-symbol num" aria-hidden="true">${renderUiLabel(getOperationSymbol(operation.id))}</span>
<span class="card-title">${getOperationLabel(operation.id)}</span>
<span class="bar" style="--bar:var(--chart-${MASTERY_BAR[mastery]})">${pct > 0 && html`<span style="inline-size:${pct}%"></span>`}</span><span class="skill-level">${t(`solomenu_skills_master_lvl${mastery}`)}</span>
<small>${_ti18nFormat(t(figures), { games, pct, best })}</small></button>`;
  };
  // Counts by `judged`, as the cards do, so the subtitle agrees with them.
  const mastered = skills.filter(({ judged }) => judged.mastery === 3).length;
  renderScreen({
    title: t("solomenu_skills_title"),
    subtitle: _ti18nFormat(t("solomenu_skills_subtitle"), { mastered, total: skills.length }),
    heroBadge: t("solomenu_skills_badge"),
    accent: "hero-levels",
    navSection: "progress",
    backAction: () => page.menuStats?.(),
    content: html`<div class="card-list menu-grid">${skills.map(card)}</div>`,
  });
}
