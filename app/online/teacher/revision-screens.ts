// Prepared homework for each level, created with one press.
import { LEVELS } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getLevelLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, uiLabelText } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import "./neighbours.ts";
import { envoyerDevoirRapide } from "./quick-homework.ts";
import { drawTeacherScreen } from "./teacher-request.ts";
import { type HomeworkTheme, homeworkThemes } from "./theme-rows.ts";

/**
 * Lets a teacher assign prepared homework in two steps: menuRevisionProgramme lists the levels,
 * and menuRevisionNiveau lists the themes of the chosen one. Pressing a theme sends it to the
 * class through envoyerDevoirRapide. The title worked out here is both shown on the card and sent
 * as the name of the homework, so it is fixed in the language the teacher uses at that moment. A
 * theme's titleKey goes before its plain title, and a missing theme gives an empty text.
 */
export const _homeworkThemeTitle = (theme?: HomeworkTheme): string =>
  theme ? (theme.titleKey ? t(theme.titleKey) : runtimeUi(theme.title)) : "";

export function menuRevisionProgramme(classId: string): void {
  // Levels without themes are left out, so no card leads to an empty list.
  const levels = LEVELS.filter((level) => homeworkThemes(level).length > 0);
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("book")} ${runtimeUi("Révision par programme")}`,
      subtitle: t("teacher_revision_subtitle"),
      heroBadge: runtimeUi("Révision"),
      backAction: () => page.menuDetailClasse?.(classId),
    },
    html`<div class="card-list">${levels.map(
      (level) =>
        html`<button type="button" class="card" ${uiActionAttrs(() => menuRevisionNiveau(classId, level))}>${renderUiIcon("graduation")}<span class="card-title">${getLevelChoiceLabel(level)}</span><span>${runtimeUi("{n} {n|thème|thèmes} de révision", { n: homeworkThemes(level).length })}</span></button>`,
    )}</div>`,
  );
}

/**
 * Each card keeps its own operation, style and title for the moment it is pressed. The text "3
 * parties • 7 jours" is written out and not taken from QUICK, so a change to those values must be
 * made here too.
 */
export function menuRevisionNiveau(classId: string, niveau: string): void {
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("book")} ${runtimeUi("Programme {v1}", { v1: getLevelLabel(niveau) })}`,
      subtitle: t("teacher_homework_create_subtitle"),
      heroBadge: runtimeUi("Révision"),
      backAction: () => menuRevisionProgramme(classId),
    },
    html`<div class="card-list">${homeworkThemes(niveau).map((theme) => {
      const { operation, style } = theme;
      const title = _homeworkThemeTitle(theme);
      const send = () => envoyerDevoirRapide(classId, niveau, operation, style, title);
      return html`<button type="button" class="card" ${uiActionAttrs(send, { asks: true })}>${renderUiIcon("book")}<span class="card-title">${title}</span><span>${runtimeUi("3 parties • 7 jours • {style}", { style: uiLabelText(getStyleLabel(style)) })}</span></button>`;
    })}</div>`,
  );
}
