// The two menus before a series: the level, then the style.

import { NIVEAUX, type Niveau, STYLES } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel, getStyleDesc, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderMenuScreen, renderScreen } from "../../core/screen/screen.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { renderSpecialModeTitle } from "./series-head.ts";
import { SERIES_STYLES } from "./styles.ts";

/**
 * The texts are functions, called again each time a menu is drawn. `levels` is not read by the
 * menus below: `startSpecialMode` derives the permitted list from it and passes that list
 * separately.
 */
export interface SetupMenus {
  title: () => string;
  subtitle: () => string;
  levels?: readonly Niveau[] | undefined;
  /**
   * Without this list the second menu offers `SERIES_STYLES`.
   */
  styles?: readonly string[] | undefined;
  styleText?: ((style: string) => string) | undefined;
  /**
   * Runs when a style card is pressed, with the level kept from the first menu.
   */
  launch: (niveau: Niveau, style: string) => void;
}

/**
 * `levels` must already be filtered for the player, since each entry becomes a card that can be
 * chosen. Pressing one opens the style menu for that level.
 */
export function menuChoixNiveauSpecial(game: SetupMenus, levels: readonly Niveau[]): void {
  const screen = {
    title: renderSpecialModeTitle(game.title()),
    subtitle: game.subtitle(),
    heroBadge: t("solomenu_step1_badge"),
    accent: "hero-levels",
    navSection: "home" as const,
    backAction: () => menuPrincipal(),
  };
  // Happens for a pupil below the game's first level: "cm2" with the advanced levels gives an
  // empty list. A text and a button to other training then replace the cards.
  if (!levels.length) {
    const later = runtimeUi(
      "Cette activité sera disponible à partir d’une prochaine classe. Retrouvez les activités adaptées à votre niveau dans l’accueil.",
    );
    return void renderScreen({
      ...screen,
      content: html`<section class="info-panel"><p>${later}</p>
<p><button type="button" class="validate-btn" ${uiActionAttrs(() => menuHubTraining())}>${runtimeUi("S’entraîner")}</button></p></section>`,
    });
  }
  renderMenuScreen({
    ...screen,
    cards: html`${levels.map((level, i) =>
      card(i, i + 1, getLevelChoiceLabel(level), specialLevelDescription(level), () =>
        menuChoixStyleSpecial(game, level, levels),
      ),
    )}`,
  });
}

/**
 * `levels` is passed through only for the way back, so that the first menu reappears with the same
 * choices, including a homework level. A style without an entry in `STYLES` still gets a card,
 * with the 🎯 icon.
 */
function menuChoixStyleSpecial(game: SetupMenus, level: Niveau, levels: readonly Niveau[]): void {
  renderMenuScreen({
    navSection: "home",
    title: renderSpecialModeTitle(game.title()),
    subtitle: runtimeUi("{subtitle} • Niveau : {level}", { subtitle: game.subtitle(), level: NIVEAUX[level].label }),
    heroBadge: t("solomenu_step2_badge"),
    accent: "hero-style",
    backAction: () => menuChoixNiveauSpecial(game, levels),
    cards: html`${(game.styles ?? SERIES_STYLES).map((style, i) => {
      const icon = renderUiLabel(STYLES[style]?.icon ?? "🎯");
      return card(i, icon, getStyleLabel(style), (game.styleText ?? getStyleDesc)(style), () =>
        game.launch(level, style),
      );
    })}`,
  });
}

/**
 * `place` counts from 0 and goes into the CSS variable `--i`, while `sign` is what the player
 * sees: the first level has place 0 and sign 1. The sign is hidden from screen readers, so title
 * and description must be enough to identify the choice.
 */
const card = (place: number, sign: Fragment, title: string, description: string, choose: () => void): Markup =>
  html`<button type="button" class="card" style="--i:${place}" ${uiActionAttrs(choose)}><span class="setup-symbol num" aria-hidden="true">${sign}</span><span class="card-title">${title}</span><span>${description}</span></button>`;

export const specialLevelDescription = (level: Niveau): string => runtimeUi(NIVEAUX[level].desc);
