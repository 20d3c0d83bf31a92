// The calculation tower: each right answer adds a floor. This file contains the menus and the start of a game.

import { NIVEAUX, type Niveau } from "../../../core/catalogue/tables.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { offerScreens } from "../../../core/page.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { renderMenuScreen, renderScreen } from "../../../core/screen/screen.ts";
import { verifierAccesJeuParental } from "../../../game/stand-ins.ts";
import { menuPrincipal } from "../../../home/pages/main-menu.ts";
import { TOUR_LEVELS } from "../../../rules/puzzles/tower-levels.ts";
import { startSession } from "../../session/session.ts";
import { specialLevelDescription } from "../../session/setup-menus.ts";
import { makeWay } from "../make-way.ts";
import { getTowerPracticeCheckpoint, saveTowerPracticeCheckpoint } from "./tower-checkpoint.ts";
import { prochaineTour } from "./tower-game.ts";
import { isTowerPath, TOUR_PARCOURS, type TowerPathId } from "./tower-paths.ts";
import { towerTitle } from "./tower-question-view.ts";
import { newTowerSession } from "./tower-session.ts";

/**
 * The cast only satisfies the compiler; the test at run time is the search in the list.
 */
const isTowerLevel = (niveau: unknown): niveau is Niveau => TOUR_LEVELS.includes(niveau as Niveau);

/** Shows the levels when no level is given. Returns false when the parents' time limit is reached. */
export function menuTourDeCalcul(niveau?: string, parcours = "defi"): boolean {
  // Without a level only the access check is made, since the menu starts no game yet. With a level
  // makeWay must agree first, and a level that is not in the tower then leads to the list instead
  // of an error.
  if (niveau === undefined) {
    if (!verifierAccesJeuParental()) return false;
  } else {
    if (!makeWay()) return false;
    // An unknown path becomes "defi", while an unknown level is not replaced.
    if (isTowerLevel(niveau)) return start(niveau, isTowerPath(parcours) ? parcours : "defi");
  }
  showLevels();
  return true;
}

/**
 * Callers make their checks before this point; nothing here can refuse, so the result is always
 * true.
 */
function start(niveau: Niveau, parcours: TowerPathId, fromTheGround = false): boolean {
  // Only "initiation" resumes at the stored floor: with 5 stored for ce2 the game opens on floor
  // 5, and the other paths open on 0.
  const floors = parcours === "initiation" && !fromTheGround ? getTowerPracticeCheckpoint(niveau) : 0;
  // The callback goes through menuTourDeCalcul, not start, so that makeWay is asked again and the
  // stored floor is read afresh instead of reusing floors.
  const session = newTowerSession(niveau, parcours, floors, () => menuTourDeCalcul(niveau, parcours));
  // The session is handed over before its first question is requested.
  startSession({ name: "tour_calcul", session });
  prochaineTour(session);
  return true;
}

/** Starts on the ground, even if the protected floor could not be deleted from the storage. */
function recommencerInitiationTour(niveau: Niveau): void {
  if (!makeWay()) return;
  // The outcome of the saving is not looked at. If it fails, the old 5 is still stored, and only
  // the third argument of start keeps this game from reading it back.
  saveTowerPracticeCheckpoint(niveau, 0);
  start(niveau, "initiation", true);
}

// ---- menus

function showLevels(): void {
  // Also the way back from the choice of paths. It makes no access check of its own.
  renderMenuScreen({
    title: towerTitle(),
    subtitle: t("sm_towerStart").replace("{0}", String(TOUR_PARCOURS.defi.target)),
    heroBadge: t("step1"),
    accent: "hero-levels",
    navSection: "home",
    backAction: () => menuPrincipal(),
    cards: html`${TOUR_LEVELS.map((level, i) =>
      card(i, String(i + 1), NIVEAUX[level].label, specialLevelDescription(level), () => menuChoixParcoursTour(level)),
    )}`,
  });
}

function menuChoixParcoursTour(niveau: Niveau): void {
  // Asked again here because time can pass while the list of levels is on the screen.
  if (!verifierAccesJeuParental()) return;
  // 0 means that no floor is held, which is also what the restart writes.
  const isHeld = getTowerPracticeCheckpoint(niveau) > 0;
  // The space is part of the inserted text because {v1} directly follows a full stop; without a
  // held floor the sentence ends there.
  const held = isHeld ? ` ${runtimeUi("Reprends au palier 5.")}` : "";
  // The ids go back through menuTourDeCalcul, so each one has to pass isTowerPath; otherwise its
  // card would silently open "defi".
  const paths: readonly [id: TowerPathId, icon: string, title: string, description: string][] = [
    [
      "initiation",
      "leaf",
      runtimeUi("Initiation · 10 étages"),
      runtimeUi("Un palier protégé à 5 étages, un étage perdu par erreur. Jusqu’à 30 questions.{v1}", { v1: held }),
    ],
    [
      "defi",
      "trophy",
      runtimeUi("Défi · 20 étages"),
      runtimeUi("Un étage gagné par bonne réponse, deux perdus par erreur. Le défi original."),
    ],
    [
      "aventure",
      "compass",
      runtimeUi("Aventure · Choisis ta montée"),
      runtimeUi(
        "20 étages, des choix aux paliers 5, 10 et 15. Jusqu’à 50 questions pour cette aventure personnelle sans classement.",
      ),
    ],
  ];
  // Is false instead of a button when no floor is held.
  const restart =
    isHeld &&
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => recommencerInitiationTour(niveau))}>${renderUiIcon("replay")}${runtimeUi("Recommencer l’initiation depuis le début")}</button>`;
  renderScreen({
    title: towerTitle(),
    subtitle: runtimeUi("{v0} · Choisis ton parcours.", { v0: NIVEAUX[niveau].label }),
    heroBadge: runtimeUi("Une tour à ton rythme"),
    accent: "hero-levels",
    navSection: "home",
    backAction: showLevels,
    content: html`<div class="card-list">${paths.map(([id, icon, title, description], i) =>
      card(i, renderUiIcon(icon), title, description, () => menuTourDeCalcul(niveau, id)),
    )}</div><div class="network-actions">${restart}</div>`,
  });
}

/**
 * The sign is a number in the list of levels and an icon in the choice of paths. It is hidden from
 * screen readers, so the title and the description must be enough to understand the card.
 */
const card = (place: number, sign: Fragment, title: string, description: string, choose: () => unknown): Markup =>
  html`<button type="button" class="card" style="--i:${place}" ${uiActionAttrs(choose)}><span class="setup-symbol num" aria-hidden="true">${sign}</span><span class="card-title">${title}</span><span>${description}</span></button>`;

// Stays at the end: card is a constant and has its value only once the module has run down to
// here.
offerScreens({ menuTourDeCalcul });
