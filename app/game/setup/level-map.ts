// The map of the school levels, and the conditions for opening a closed level.

import { LEVELS, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { getLevelGroupUiLabel } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiStatus } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { GAMES_TO_OPEN, GOOD_RUNS_TO_MASTER, getNiveauProgressionStatus } from "./level-progress.ts";
import { soloSetupCopy } from "./solo-setup-texts.ts";

/** Groups the levels by school stage. `write` returns the markup for the levels of a stage. */
export const byLevelGroup = (write: (title: string, levels: readonly Niveau[]) => Markup): Markup[] =>
  [...new Set(LEVELS.map((level) => NIVEAUX[level].groupe))].map((group) =>
    write(
      getLevelGroupUiLabel(group),
      LEVELS.filter((level) => NIVEAUX[level].groupe === group),
    ),
  );

/**
 * Draws one button for each level, grouped by school stage. The statuses come from the record that
 * is passed in, so the map has to be drawn again after a game to show a change.
 */
export function renderSoloLevelProgression(data: SavedData): Markup {
  const progress = getNiveauProgressionStatus(data);
  const { locked } = soloSetupCopy();
  const step = (level: Niveau) => {
    const { status, parties, goodRuns: good } = progress[level];
    // A locked level gets a lock and a mastered one a star. For other levels this is false, and
    // the template then leaves out both the separator and the icon.
    const icon =
      status === "locked"
        ? renderUiIcon("lock", { label: locked })
        : status === "mastered" && renderUiIcon("star", { label: t("solomenu_skills_master_lvl3") });
    // The number of games decides which text is used, but the number shown is that of the good
    // ones. Three games without a good result therefore show 0, not the text for an unplayed
    // level.
    const line = parties ? _ti18nFormat(t("solomenu_progress_runs"), { good }) : t("solomenu_progress_empty");
    // A locked level can still be pressed. Its button leads to the explanation instead of to the
    // choice of the level.
    const open = () => (status === "locked" ? afficherNiveauVerrouille(level) : page.choisirNiveau?.(level));
    return html`<button type="button" class="setup-choice is-${status}" ${uiActionAttrs(open)}><span class="card-title">${getLevelChoiceLabel(level)}${icon && html` · ${icon}`}</span><small>${line}</small></button>`;
  };
  return html`<div class="level-map">${byLevelGroup(
    (title, levels) => html`<section><h2>${title}</h2><div class="setup-choices">${levels.map(step)}</div></section>`,
  )}</div>`;
}

/**
 * Explains what is missing for a locked level and offers the nearest open level before it. It
 * reads the saved record itself, so it needs just the key.
 */
export function afficherNiveauVerrouille(key: Niveau): void {
  const progress = getNiveauProgressionStatus(loadData());
  // Takes the last open level before the wanted one in the order of LEVELS. With ce1 and ce2 open,
  // both cm1 and 6eme lead to ce2. At least one earlier level must be open: for the first level
  // the list would be empty, and reading its progress would fail.
  const reference = LEVELS.slice(0, LEVELS.indexOf(key))
    .filter((level) => progress[level].status !== "locked")
    .at(-1)!;
  const { parties: games, goodRuns: good } = progress[reference];
  const level = NIVEAUX[key].label;
  const prev = NIVEAUX[reference].label;
  // These names come from getLevelChoiceLabel, as on the buttons of the map, while the two above
  // are the plain labels of the table.
  const [wanted, before] = [getLevelChoiceLabel(key), getLevelChoiceLabel(reference)];
  // The first number may reach zero or less, and the sentence about missing games is then left
  // out. The second is held at zero because it can appear in that sentence while enough games have
  // been played.
  const missing = {
    missing: GOOD_RUNS_TO_MASTER - good,
    missingTotal: Math.max(0, GAMES_TO_OPEN - games),
  };
  renderScreen({
    title: renderUiStatus(_ti18nFormat(t("solomenu_locked_title"), { level })),
    subtitle: t("solomenu_locked_subtitle"),
    heroBadge: t("solomenu_locked_badge"),
    navSection: "home",
    // Both ways back to the map call the function that is registered on page at the moment of the
    // press.
    backAction: () => page.menuNiveau?.(),
    content: html`<section class="info-panel">
<p class="panel-kicker">${_ti18nFormat(t("solomenu_locked_kicker"), { level: wanted })}</p>
<p class="panel-desc">${_ti18nFormat(t("solomenu_locked_desc_full"), { prev, games, good })}${missing.missing > 0 && _ti18nFormat(t("solomenu_locked_missing"), missing)}</p>
${
  // The competition level cannot be chosen as a school level in the profile.
  key !== "concours" && html`<p>${_ti18nFormat(t("solomenu_locked_own_class"), { level })}</p>`
}
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => page.choisirNiveau?.(reference))}>${_ti18nFormat(t("solomenu_locked_btn_play_prev"), { level: before })}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => page.menuNiveau?.())}>${t("solomenu_locked_btn_back_map")}</button></div>
</section>`,
  });
}
