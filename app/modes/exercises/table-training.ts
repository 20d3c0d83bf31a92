// Training of one table: after choosing operation, table and style, a classic game only asks this table.

import { isFlawless } from "../../core/catalogue/flawless.ts";
import { STYLES } from "../../core/catalogue/tables.ts";
import { chooseGame } from "../../core/game-state.ts";
import { getOperationLabel, getStyleDesc, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { setupMenuKeys } from "../../core/screen/menu-keys.ts";
import { renderMenuScreen, renderScreen } from "../../core/screen/screen.ts";
import { quitterPartieSolo } from "../../game/play/leave-replay.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { earnedIds } from "../../game/rewards/badge-catalog.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { unlockCustomModeBadges } from "../session/mode-badge-awards.ts";
import {
  getTablePreview,
  levelOfTable,
  TRAINING_OPS,
  type TrainingOperation,
  tableQuestions,
  tablesOf,
} from "./table-questions.ts";

/**
 * The order decides which number key starts which style: "1" starts calme. Each name must exist in
 * `STYLES`, because the menu reads its icon without a check.
 */
const TRAINING_STYLES = ["calme", "normal", "endurant", "expert", "vies", "contre_montre"];

const nameInSentence = ({ id }: TrainingOperation): string => getOperationLabel(id).toLocaleLowerCase(getUiLocale());

/** `place` is also the key that chooses the card. */
const card = (place: number, sign: Fragment, title: string, description: Fragment, choose: () => unknown): Markup =>
  html`<button type="button" class="card" ${uiActionAttrs(choose)}><span class="setup-symbol num" aria-hidden="true">${sign}</span><span class="card-title">${title}<kbd aria-hidden="true">${place + 1}</kbd></span><span>${description}</span></button>`;

/**
 * First of three steps: operation, table, style. Each screen hands its choice to the next one as
 * an argument, so nothing is stored until the game starts.
 */
function menuEntrainement(): void {
  // Builds the handler for one operation. Cards and number keys both get theirs from here, so they
  // cannot lead to different places.
  const open = (operation: TrainingOperation) => () => menuEntrainementTable(operation);
  renderMenuScreen({
    navSection: "home",
    title: renderUiLabel(`🎯 ${t("training")}`),
    subtitle: t("chooseOp"),
    heroBadge: t("step1"),
    backAction: () => menuPrincipal(),
    cards: html`${TRAINING_OPS.map((operation, i) =>
      card(
        i,
        renderUiIcon(operation.uiIcon),
        getOperationLabel(operation.id),
        `${t("trainOnTablesOf")} ${nameInSentence(operation)}`,
        open(operation),
      ),
    )}`,
  });
  // The keys must follow the same order as the cards, since each card shows its position plus one
  // as its key. Division is third and opens with "3".
  setupMenuKeys(TRAINING_OPS.map(open));
}

/** Shows all tables at once, five in a row. Tables that were completed without a mistake have a star. */
export function menuEntrainementTable(operation: TrainingOperation): void {
  // The earned badges are read each time the screen is drawn. A tile looks for an id made of
  // operation and table, such as `training_division_7`, so this pattern must match the ids under
  // which the badges are stored.
  const earned = earnedIds(viewData());
  const flawless = renderUiIcon("star", { label: runtimeUi("Réussie sans faute") });
  // `--place` is the column from 1 to 5, calculated from the table and not from its position in
  // the list. Division therefore begins in column 2 with table 2, and table 7 stands right below
  // it, since (7 − 1) % 5 + 1 is 2 as well.
  renderScreen({
    navSection: "home",
    title: html`${renderUiIcon(operation.uiIcon)} ${t("tablesOf")} ${nameInSentence(operation)}`,
    subtitle: t("chooseTable"),
    heroBadge: t("step2"),
    backAction: menuEntrainement,
    content: html`<div class="table-grid">${tablesOf(operation).map(
      (table) =>
        html`<button type="button" class="tile" style="--place:${((table - 1) % 5) + 1}" ${uiActionAttrs(() => menuEntrainementStyle(operation, table))}><span aria-hidden="true">${table}</span><span class="sr-only">${t("tableOf")} ${table}. </span><small>${getTablePreview(operation.id, table)}</small>${earned.has(`training_${operation.id}_${table}`) && flawless}</button>`,
    )}</div>`,
  });
}

export function menuEntrainementStyle(operation: TrainingOperation, table: number): void {
  const start = (style: string) => () => lancerEntrainement(operation, table, style);
  renderMenuScreen({
    navSection: "home",
    title: html`${renderUiIcon(operation.uiIcon)} ${runtimeUi("Table de {table} ({operation})", { table, operation: nameInSentence(operation) })}`,
    subtitle: t("chooseSessionStyle"),
    heroBadge: t("step3"),
    // The operation has to be passed on, so that going back shows the tables of the same
    // operation.
    backAction: () => menuEntrainementTable(operation),
    cards: html`${TRAINING_STYLES.map((style, i) =>
      card(i, renderUiLabel(STYLES[style]!.icon), getStyleLabel(style), getStyleDesc(style), start(style)),
    )}`,
  });
  setupMenuKeys(TRAINING_STYLES.map(start));
}

/**
 * Starts the game, and is also what a replay calls. The result of `choisirStyle` is handed through
 * to the caller.
 */
export function lancerEntrainement(operation: TrainingOperation, table: number, style: string): boolean {
  // The level comes from the table and not from the player: table 7 is played and recorded as cm1.
  // Level and operation are set before the style starts the game.
  chooseGame(levelOfTable(table), operation.id);
  // `tableQuestions` is called once per start and remembers which calculations are left. A replay
  // comes through here again and so begins with a full round of ten, instead of continuing the old
  // one.
  return choisirStyle(style, {
    activity: {
      name: "training",
      leave: quitterPartieSolo,
      game: {
        reviewed: true,
        guarded: true,
        question: tableQuestions(operation.id, table),
        // Adds the badges to the data that is about to be saved. Operation and table are taken
        // from this start, not from the menus, and only a game that `isFlawless` accepts counts as
        // perfect.
        beforeSave(data, partie) {
          unlockCustomModeBadges(data, "training", {
            score: partie.score,
            completed: true,
            perfect: isFlawless(partie),
            trainingOp: operation.id,
            trainingTable: table,
          });
        },
        replay: () => lancerEntrainement(operation, table, style),
      },
    },
  });
}

// Makes the first menu available as `page.menuEntrainement`. The two later screens need arguments
// and are exported as functions instead.
offerScreens({ menuEntrainement });
