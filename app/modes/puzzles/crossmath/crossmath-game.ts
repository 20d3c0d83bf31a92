// The screen of a grid of cross numbers. It is drawn once, and every move changes it in place, so that grid, focus and scroll
// position stay.

import { t } from "../../../core/language/legacy-text.ts";
import { runtimeMessage, runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, renderUiLives } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { announce } from "../../../core/screen/announcer.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";
import { renderScreen, turnIntoResults } from "../../../core/screen/screen.ts";
import { bringIntoView } from "../../../core/screen/shared-height.ts";
import { renderSpecialProgressionMarkup } from "../../../game/rewards/learning-rewards.ts";
import { CROSSMATH_CALCULATIONS, CROSSMATH_DIFFICULTIES } from "../../../rules/puzzles/crossmath-levels.ts";
import { resultPanel } from "../../session/result-panel.ts";
import { asksFirst, leaveForHome, specialModeSessionOwned } from "../../session/session.ts";
import { beginnerLabel } from "../beginner-label.ts";
import { crossmathBank, crossmathGrid, crossmathLines } from "./crossmath-board-view.ts";
import { playByKeyboard } from "./crossmath-keys.ts";
import {
  type CrossmathSession,
  cmClickBank,
  cmClickCell,
  cmShowHint,
  elapsedSeconds,
  isLost,
  isOver,
} from "./crossmath-moves.ts";
import { enregistrerResultatChiffresCroises } from "./crossmath-result.ts";

interface CrossmathWays {
  /** Starts a new grid with the same settings. */
  again: () => unknown;
  menu: () => unknown;
}

/** The time for which the cells of a wrong grid stay marked, except in Zen mode. */
const MARKS_MS = 1500;

export const crossmathTitle = (): Markup => renderUiLabel(`🧩 ${t("crossword")}`);

export const difficultyLabel = (difficulty: keyof typeof CROSSMATH_DIFFICULTIES): string =>
  difficulty === "initiation" ? beginnerLabel() : runtimeUi(CROSSMATH_DIFFICULTIES[difficulty].label);

export function renderChiffresCroises(session: CrossmathSession, ways: CrossmathWays): void {
  renderScreen({
    kind: "game",
    title: crossmathTitle(),
    subtitle: headOf(session),
    heroBadge: t("sm_badge_puzzle"),
    accent: "hero-series",
    navSection: "home",
    backAction: asksFirst(ways.menu),
    homeAction: leaveForHome,
    content: html`<section class="tfx-game-screen cm" data-difficulty="${session.difficulty}" style="${crossmathLines(session)}">${contentOf(session, ways)}</section>`,
  });
  const screen = document.querySelector<HTMLElement>(".cm")!;
  playByKeyboard(screen, (typed) => {
    const free = session.bank.flatMap((value, index) => (session.bankUsed[index] ? [] : [{ index, text: `${value}` }]));
    const found = free.find(({ text }) => text === typed) ?? free.find(({ text }) => text.startsWith(typed));
    if (found && found.index !== session.selectedBank) move(session, ways, () => cmClickBank(session, found.index));
    return found !== undefined;
  });
  screen.querySelector<HTMLElement>("button.cm-cell")!.focus({ preventScroll: true });
}

/** Ignores moves after the end of the game, or when another player uses the device. */
function move(session: CrossmathSession, ways: CrossmathWays, change: () => string | undefined): void {
  if (session._finished || isOver(session) || !specialModeSessionOwned(session)) return;
  const said = change();
  if (said === undefined) return;
  if (isOver(session)) enregistrerResultatChiffresCroises(session);
  else if (session.showErrors && !session.zen) hideMarksSoon(session, ways);
  update(session, ways);
  announce(said);
}

function update(session: CrossmathSession, ways: CrossmathWays): void {
  const screen = document.querySelector(".cm");
  if (!screen) return;
  redrawInPlace(screen, contentOf(session, ways));
  redrawInPlace(document.querySelector("#app .subtitle")!, headOf(session));
  if (!isOver(session)) return;
  turnIntoResults();
  screen.querySelector<HTMLElement>(".tfx-play-results h2")!.focus({ preventScroll: true });
}

function hideMarksSoon(session: CrossmathSession, ways: CrossmathWays): void {
  clearTimeout(session._nextTimeoutId ?? undefined);
  session._nextTimeoutId = setTimeout(() => {
    if (session._finished) return;
    session.showErrors = false;
    update(session, ways);
  }, MARKS_MS);
}

// ---- screen

const clock = (seconds: number) => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;

function headOf(session: CrossmathSession): Markup {
  const { difficulty, calculationLevel, zen, lives } = session;
  const sums = runtimeUi("Calculs {level}", { level: runtimeUi(CROSSMATH_CALCULATIONS[calculationLevel].label) });
  const parts: Fragment[] = [
    html`${difficultyLabel(difficulty)}<span class="cm-sums"> · ${sums}</span>`,
    zen ? runtimeUi("Zen · essais illimités") : renderUiLives(lives!, CROSSMATH_DIFFICULTIES[difficulty].lives!),
  ];
  if (!zen) parts.push(html`<span class="num">${renderUiIcon("timer")} ${clock(elapsedSeconds(session))}</span>`);
  return html`${parts.map((part, i) => (i ? html` · ${part}` : part))}`;
}

/** Prevents line breaks inside an equation. */
const inOneLine = (advice: string) => advice.replace(/ (?=[+−×÷=])|([+−×÷=]) /g, "$1\u00a0");

/** Optional parts have a wrapper that is always present, so that redrawing does not replace the other parts. */
function contentOf(session: CrossmathSession, ways: CrossmathWays): Markup {
  const { difficulty, gridSize, zen, lives, helpText } = session;
  const over = isOver(session);
  const tries = zen
    ? runtimeUi("Tu peux essayer autant de fois que nécessaire.")
    : runtimeUi("Il te reste {v0} {v0|vie|vies}.", { v0: lives! });
  const placed = (click: (session: CrossmathSession, index: number) => string | undefined) => (index: number) =>
    move(session, ways, () => click(session, index));
  return html`<p class="sr-only">${runtimeUi(
    "Grille de chiffres croisés de {v1} par {v2}. Utilise Tab pour naviguer entre les nombres à placer et les cases vides. Appuie sur Entrée sur un nombre de la banque pour le sélectionner, puis sur une case vide pour le placer. {v3}",
    { v1: gridSize, v2: gridSize, v3: tries },
  )}</p>
<div class="cm-frame" tabindex="0" role="region" aria-label="${runtimeUi("Zone défilante de la grille de chiffres croisés")}">${crossmathGrid(session, placed(cmClickCell))}</div>
<div class="cm-side">
<div>${over && outcome(session, ways)}</div>
<div class="cm-note">${difficulty === "expert" && !over && html`<p>${runtimeUi("Plusieurs inconnues sont liées. Une égalité résolue débloque les lignes et les colonnes croisées.")}</p>`}</div>
<div>${!over && crossmathBank(session, placed(cmClickBank))}</div>
<div class="cm-help">${!over && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => explain(session, ways))}>${renderUiIcon("hint")}${runtimeUi("Comprendre une égalité")}</button>`}</div>
<p class="cm-advice" role="status" aria-live="polite">${!over && inOneLine(runtimeMessage(helpText))}</p>
<p class="cm-keys">${!over && runtimeUi("Au clavier : les flèches changent de case, les chiffres choisissent un nombre, Entrée le place.")}</p>
</div>
<div class="cm-earned may-follow">${over && renderSpecialProgressionMarkup(session, { retry: () => retry(session, ways) })}</div>`;
}

function explain(session: CrossmathSession, ways: CrossmathWays): void {
  if (session._finished || isOver(session)) return;
  cmShowHint(session);
  // The status area reads the hint aloud.
  update(session, ways);
  bringIntoView(document.querySelector(".cm-advice"));
}

function retry(session: CrossmathSession, ways: CrossmathWays): void {
  enregistrerResultatChiffresCroises(session);
  update(session, ways);
}

function outcome(session: CrossmathSession, { again, menu }: CrossmathWays): Markup {
  const { zen, errors, answers } = session;
  if (isLost(session))
    return resultPanel({
      label: runtimeUi("Partie perdue"),
      heading: html`${renderUiIcon("error")} ${runtimeUi("Perdu !")}`,
      content: html`<p>${runtimeUi("Plus de vies. Les bonnes réponses étaient : {v1}", { v1: answers.join(", ") })}</p>`,
      earned: session,
      buttons: [
        ["replay", runtimeUi("Réessayer"), again],
        ["back", runtimeUi("Retour"), menu],
      ],
      face: "idle",
    });
  const time = zen ? "" : ` ${runtimeUi("en {time}", { time: clock(elapsedSeconds(session)) })}`;
  return resultPanel({
    label: runtimeUi("Grille résolue"),
    heading: html`${renderUiIcon("sparkles")} ${runtimeUi("Bravo !")}`,
    content: html`<p>${runtimeUi("Grille complétée{v1} avec {v2} {v2|erreur|erreurs}", { v1: time, v2: errors })}</p>`,
    earned: session,
    buttons: [
      ["replay", runtimeUi("Nouvelle grille"), again],
      ["back", runtimeUi("Changer la difficulté"), menu],
    ],
    face: errors || session.hintsUsed ? "happy" : "celebrate",
  });
}
