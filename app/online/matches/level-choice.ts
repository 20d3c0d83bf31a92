// The choice of a level for online games. Pupils first see their own level and the neighbouring ones.
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export const onlineLevelLabel = (id: string): string => (id === "concours" ? runtimeUi("Concours") : getLevelLabel(id));

interface LevelChoice {
  levels: Niveau[];
  selected: Niveau | undefined;
  /** The banner tells whether other levels are hidden. */
  banner: Markup | "";
}

interface LevelChoiceOptions {
  /** The level that was chosen last time. */
  wanted?: string;
  showAll?: boolean;
  /** Draws the caller's screen again. */
  reopen: (options: { showAll?: boolean }) => unknown;
  among?: readonly Niveau[];
  /** Shown together with all levels. */
  warning?: string;
}

export function chooseLevels({
  wanted = "",
  showAll = false,
  reopen,
  among = LEVELS,
  warning = runtimeUi("Tu peux choisir un niveau hors de ton programme. "),
}: LevelChoiceOptions): LevelChoice {
  const { settings, profile } = viewData();
  const own = settings.defaultLevel || profile.teacherClassLevel;
  const isPupil = settings.userType === "eleve" && isNiveau(own);
  const place = LEVELS.indexOf(own as Niveau);
  const far = (id: Niveau) => Math.abs(LEVELS.indexOf(id) - place);
  const near = isPupil ? among.filter((id) => far(id) <= 1) : [];
  const levels = near.length && !showAll ? near : [...among];
  const isOffered = (id: string): id is Niveau => levels.includes(id as Niveau);
  // When the pupil's own level is not offered, the nearest one is selected.
  const nearest = isPupil ? [...levels].sort((a, b) => far(a) - far(b))[0] : undefined;
  const selected = [wanted, own].find(isOffered) ?? nearest ?? ["cm1"].find(isOffered) ?? levels[0];
  const link = (text: string, options: { showAll?: boolean }) =>
    html`<button type="button" class="text-btn" ${uiActionAttrs(() => reopen(options))}>${text}</button>`;
  const banner =
    near.length > 0 &&
    html`<section class="notice">${renderUiIcon(showAll ? "search" : "target")}<div>${
      showAll
        ? html`<strong>${runtimeUi("Tous les niveaux affichés")}</strong><p>${warning}</p>`
        : html`<strong>${runtimeUi("Niveaux adaptés à ton programme ({v1})", { v1: getLevelChoiceLabel(own as Niveau) })}</strong>
<p>${runtimeUi("Le sélecteur ne propose que ton niveau et les voisins immédiats.")}</p>`
    }</div>${
      showAll
        ? link(runtimeUi("Revenir à mon niveau"), {})
        : levels.length < among.length && link(runtimeUi("Voir tous les niveaux"), { showAll: true })
    }</section>`;
  return { levels, selected, banner: banner || "" };
}

interface LevelSelect {
  optionsHtml: Markup;
  banner: Markup | "";
  defaultLevel: string;
}

export const renderLevelOptions = ({ levels, selected }: LevelChoice): Markup =>
  html`${levels.map((id) => html`<option value="${id}" ${id === selected && "selected"}>${getLevelChoiceLabel(id)}</option>`)}`;

/** The options of a `<select>`. `rebuild` draws the screen that contains it. */
export function buildFilteredLevelSelect(
  wanted: string,
  showAll: boolean,
  rebuild: LevelChoiceOptions["reopen"],
): LevelSelect {
  const choice = chooseLevels({ wanted, showAll, reopen: rebuild });
  return { optionsHtml: renderLevelOptions(choice), banner: choice.banner, defaultLevel: choice.selected ?? "cm1" };
}
