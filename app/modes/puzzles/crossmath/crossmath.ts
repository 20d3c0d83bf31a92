// Cross numbers: equations that cross like the words of a crossword. This file contains the menu and the start of a grid.

import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { offerScreens } from "../../../core/page.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { menuPrincipal } from "../../../home/pages/main-menu.ts";
import {
  CROSSMATH_CALCULATIONS,
  CROSSMATH_DIFFICULTIES,
  type CrossmathCalculation,
  type CrossmathDifficulty,
  type CrossmathScreen,
} from "../../../rules/puzzles/crossmath-levels.ts";
import { genererGrilleChiffresCroises } from "../../../rules/puzzles/crossmath-maker.ts";
import { startSession } from "../../session/session.ts";
import { makeWay } from "../make-way.ts";
import { crossmathTitle, difficultyLabel, renderChiffresCroises } from "./crossmath-game.ts";
import { newCrossmathSession } from "./crossmath-moves.ts";

const NARROW = 600;
/** A phone in landscape format is too low for the rows of a wide grid. */
const LOW = 480;

/**
 * Both limits are exclusive: a window of 600 × 480 counts as wide, while 844 × 390 is narrow
 * because of its height.
 */
const screenNow = (): CrossmathScreen => (window.innerWidth < NARROW || window.innerHeight < LOW ? "narrow" : "wide");

/** Returns false when the parents' time limit is reached. */
export function lancerChiffresCroises(
  difficulty: string,
  { zen = false, calculationLevel = "classique" }: { zen?: boolean; calculationLevel?: string } = {},
): boolean {
  // This comes before a grid is made or a session started, so a refusal leaves nothing half begun.
  if (!makeWay()) return false;
  // The window is measured once for each grid. A replay comes through here again, so it can get
  // the other layout after the phone was turned. Zen needs a real `true`; another truthy value
  // starts a game without it.
  const session = newCrossmathSession(
    genererGrilleChiffresCroises(difficulty, calculationLevel, screenNow()),
    zen === true,
  );
  startSession({ name: "chiffres_croises", session });
  // `again` repeats the arguments of this call, while `menu` goes back with the calculation level
  // that the session holds.
  renderChiffresCroises(session, {
    again: () => lancerChiffresCroises(difficulty, { zen, calculationLevel }),
    menu: () => menuChiffresCroises(session.calculationLevel),
  });
  return true;
}

// ---- menu

const CALCULATION = "crossmathCalculationLevel";
const ZEN = "crossmathZen";

function menuChiffresCroises(calculationLevel = "classique"): void {
  cleanupSpecialModes();
  // The level can be any string. `Object.hasOwn` also turns down inherited names such as
  // "toString", which `in` would accept, so one radio button is always chosen in the menu.
  const chosen = Object.hasOwn(CROSSMATH_CALCULATIONS, calculationLevel) ? calculationLevel : "classique";
  renderScreen({
    title: crossmathTitle(),
    subtitle: runtimeUi("Complète les égalités avec les nombres de la réserve."),
    heroBadge: t("sm_badge_puzzle"),
    accent: "hero-levels",
    navSection: "home",
    backAction: () => menuPrincipal(),
    content: html`<section class="info-panel cm-setup">
<fieldset><legend>${runtimeUi("Niveau des calculs")}</legend><div class="cm-levels">${(
      Object.keys(CROSSMATH_CALCULATIONS) as CrossmathCalculation[]
    ).map((level) => calculationChoice(level, level === chosen))}</div></fieldset>
<p class="panel-desc">${runtimeUi("Choisis ensuite la difficulté de la grille. L’initiation garde ses petits nombres.")}</p>
<label class="cm-zen"><input type="checkbox" id="${ZEN}"><span>${runtimeUi("Mode Zen · essais illimités, sans chronomètre affiché")}</span></label>
<p class="panel-desc">${runtimeUi("L’initiation commence toujours en mode Zen. Pour les autres grilles, choisis si tu souhaites jouer avec des vies.")}</p></section>
<div class="card-list">${(Object.keys(CROSSMATH_DIFFICULTIES) as CrossmathDifficulty[]).map(difficultyCard)}</div>`,
  });
}

/**
 * The shared `name` makes the browser keep a single choice in the group, and
 * `choisirGrilleChiffresCroises` finds the chosen level by the same name.
 */
function calculationChoice(level: CrossmathCalculation, isChosen: boolean): Markup {
  const { label, description } = CROSSMATH_CALCULATIONS[level];
  return html`<label><input type="radio" name="${CALCULATION}" value="${level}" ${isChosen && "checked"}><span><strong>${runtimeUi(label)}</strong> <small>${runtimeUi(description)}</small></span></label>`;
}

/**
 * `place` is the index that `map` passes, so the first card has `--i:0` but shows the number 1.
 */
function difficultyCard(difficulty: CrossmathDifficulty, place: number): Markup {
  return html`<button type="button" class="card" style="--i:${place}" ${uiActionAttrs(() => choisirGrilleChiffresCroises(difficulty))}><span class="setup-symbol num" aria-hidden="true">${place + 1}</span><span class="card-title">${difficultyLabel(difficulty)}</span><span>${descriptionOf(difficulty)}</span></button>`;
}

/**
 * A difficulty whose `lives` is null gets a fixed sentence without figures. For the others, taking
 * out `lives` and `ops` leaves the entries per screen type, from which `screenNow` picks one. If
 * that entry had a grid size of 9, with + and − and 3 lives, the text would be "9 × 9 · + − · 3
 * vies ou Zen".
 */
function descriptionOf(difficulty: CrossmathDifficulty): Markup {
  const { lives, ops, ...sizes } = CROSSMATH_DIFFICULTIES[difficulty];
  if (lives === null) return html`${runtimeUi("Une mini-grille de 2 ou 3 égalités pour découvrir le jeu.")}`;
  const size = sizes[screenNow()].gridSize;
  const facts = { v0: size, v1: size, v2: ops.join(" "), v3: lives };
  return html`${runtimeUi("{v0} × {v1} · {v2} · {v3} vies ou Zen", facts)}${
    difficulty === "expert" && html`<br>${runtimeUi("Cases croisées et déductions en chaîne.")}`
  }`;
}

/**
 * The menu keeps no state of its own: both choices are read from the page at the moment a card is
 * pressed. It therefore works only while the menu is on the screen, since the two queries rely on
 * finding their element.
 */
const choisirGrilleChiffresCroises = (difficulty: CrossmathDifficulty): boolean =>
  lancerChiffresCroises(difficulty, {
    zen: document.querySelector<HTMLInputElement>(`#${ZEN}`)!.checked,
    calculationLevel: document.querySelector<HTMLInputElement>(`[name="${CALCULATION}"]:checked`)!.value,
  });

// This runs when the module is loaded, so an import is enough to offer both functions.
offerScreens({ menuChiffresCroises, lancerChiffresCroises });
