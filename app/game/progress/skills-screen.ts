// How far each operation of the player's class is mastered.

import { getOperationsForLevel, isNiveau, type OperationDef } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { getOperationLabel, getOperationSymbol } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { choisirOperation } from "../setup/solo-setup.ts";
import { type GameSums, percentOf, sumGames } from "./game-sums.ts";

type Mastery = 0 | 1 | 2 | 3;
const MASTERY_LOOK = ["", "level-starter", "level-rising", "level-master"];
const MASTERY_BAR = ["none", "weak", "fair", "good"];

function masteryOf({ parties, correctes, total }: Pick<GameSums, "parties" | "correctes" | "total">): Mastery {
  if (!parties) return 0;
  const pct = percentOf(correctes, total);
  if (pct >= 90 && parties >= 5) return 3;
  return pct >= 70 && parties >= 3 ? 2 : 1;
}

const NOT_PLAYED = { parties: 0, correctes: 0, total: 0, best: 0 };

export function menuCompetences(): void {
  const { historique, profile, settings } = loadData();
  const asked = profile.teacherClassLevel || settings.defaultLevel;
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
    const open = () => {
      state.niveau = niveau;
      choisirOperation(operation.id);
    };
    return html`<button type="button" class="card skill ${MASTERY_LOOK[mastery]}" ${uiActionAttrs(open)}><span class="setup-symbol num" aria-hidden="true">${renderUiLabel(getOperationSymbol(operation.id))}</span>
<span class="card-title">${getOperationLabel(operation.id)}</span>
<span class="bar" style="--bar:var(--chart-${MASTERY_BAR[mastery]})">${pct > 0 && html`<span style="inline-size:${pct}%"></span>`}</span><span class="skill-level">${t(`solomenu_skills_master_lvl${mastery}`)}</span>
<small>${_ti18nFormat(t("solomenu_skills_card_desc"), { games, pct, best })}</small></button>`;
  };
  const mastered = skills.filter(({ mastery }) => mastery === 3).length;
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
