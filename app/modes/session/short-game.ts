// Short games without a clock: an introduction with the choice of a level, some puzzles, and the result. A game provides its
// puzzles and its screen.

import { endActivity, runningActivity } from "../../core/activity.ts";
import { isNiveau, LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelChoiceLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { playClock } from "../../core/play-clock.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";
import { menuHubTraining } from "../../home/pages/catalogue.ts";
import { sayAloud } from "./aloud.ts";
import { focusNext } from "./focus-next.ts";
import { resultPanel } from "./result-panel.ts";
import {
  asksFirst,
  finishSpecialModeSession,
  leaveForHome,
  type SpecialModeSession,
  specialModeSessionOwned,
  startSession,
} from "./session.ts";

export interface ShortSession extends SpecialModeSession {
  niveau: Niveau;
  style: string;
  /** The number of puzzles, or of pairs to find. */
  total: number;
  /** The number of puzzles solved without help and without a mistake. */
  correctes: number;
  score: number;
  startTime: number;
}

export const newShortSession = (niveau: Niveau, total: number, style = "calme"): ShortSession => ({
  niveau,
  style,
  total,
  correctes: 0,
  score: 0,
  startTime: playClock(),
});

/** Counts a puzzle that was solved without help and without a mistake. */
export function countSolvedAlone(session: ShortSession): void {
  session.correctes += 1;
  session.score += 10;
}

export interface ShortGame {
  /** A key of `LEARNING_ACTIVITY_LABELS`. */
  id: string;
  title: () => string;
}

interface ShortIntro {
  subtitle: string;
  heroBadge: string;
  heading: string;
  lines: readonly string[];
  /** Additional settings besides the level. */
  settings?: Markup;
  startLabel: string;
  start: (niveau: Niveau) => unknown;
}

/** The requested level, or the player's own. An unknown level becomes the first one. */
export function tfxMiniLevel(level?: unknown): Niveau {
  const { settings, profile } = viewData();
  const wanted = level || settings.defaultLevel || profile.teacherClassLevel;
  return isNiveau(wanted) ? wanted : "ce1";
}

/** The options of a `<select>`. */
export const tfxMiniLevelOptions = (chosen: Niveau): Markup =>
  html`${LEVELS.map((level) => html`<option value="${level}" ${level === chosen && "selected"}>${getLevelChoiceLabel(level)}</option>`)}`;

const backToCatalogue = () => menuHubTraining();
const LEVEL = "shortGameLevel";

export function showShortIntro(game: ShortGame, intro: ShortIntro): void {
  const start = () => intro.start(tfxMiniLevel(document.querySelector<HTMLSelectElement>(`#${LEVEL}`)?.value));
  renderScreen({
    title: game.title(),
    subtitle: intro.subtitle,
    heroBadge: intro.heroBadge,
    navSection: "home",
    backAction: backToCatalogue,
    content: html`<section class="info-panel tfx-play-intro"><h2>${intro.heading}</h2>
${intro.lines.map((line) => html`<p>${line}</p>`)}
<div class="short-settings">${selectField({ id: LEVEL, label: t("level"), options: tfxMiniLevelOptions(tfxMiniLevel()) })}
${intro.settings}</div>
<div class="setup-next"><button type="button" class="validate-btn" ${uiActionAttrs(start)}>${intro.startLabel}</button></div></section>`,
  });
}

/** Stops the running activity and starts the new game. Returns false when the parents' time limit is reached. */
export function startShortGame(game: ShortGame, newSession: () => ShortSession): boolean {
  if (!verifierAccesJeuParental()) return false;
  cleanupSpecialModes();
  // The stopped activity may have used up the remaining minutes of the day.
  if (!verifierAccesJeuParental()) return false;
  startSession({ name: game.id, session: newSession() });
  return true;
}

interface ShortScreen {
  subtitle: string;
  heroBadge: string;
  content: Markup;
  /** The puzzle with its number, for screen readers. It is announced once, before the message. */
  task: string;
  /** The reply to the player's last step. It is announced when it is another function than before. */
  message: () => string;
  /** Selectors. The first element that exists and is enabled gets the focus. */
  focus: readonly string[];
}

/** Draws the game. Navigation and header are kept while it is running. */
export function drawShortGame(game: ShortGame, { subtitle, heroBadge, content, focus, ...said }: ShortScreen): void {
  let screen = document.querySelector(`#app [data-short-game="${game.id}"]`);
  if (screen) {
    noteNewView();
    // Done first, because drawing another part removes the actions of elements that are not in the page yet.
    redraw(screen, content);
    redraw(document.querySelector("#app .subtitle")!, html`${subtitle}`);
  } else {
    renderScreen({
      kind: "game",
      title: game.title(),
      subtitle,
      heroBadge,
      accent: "hero-series",
      navSection: "home",
      backAction: asksFirst(backToCatalogue),
      homeAction: leaveForHome,
      content: html`<section class="tfx-game-screen tfx-play-game" data-short-game="${game.id}">${content}</section>`,
    });
    screen = document.querySelector(`[data-short-game="${game.id}"]`)!;
  }
  speak(screen, said);
  for (const selector of focus) {
    const target = screen.querySelector<HTMLElement>(`:is(${selector}):not(:disabled)`);
    if (!target) continue;
    if (target.classList.contains("short-next")) focusNext(target);
    else target.focus({ preventScroll: true });
    return;
  }
}

const heard = new WeakMap<Element, Pick<ShortScreen, "task" | "message">>();

function speak(screen: Element, said: Pick<ShortScreen, "task" | "message">): void {
  const before = heard.get(screen);
  heard.set(screen, said);
  if (before?.task !== said.task) sayAloud(said.task, said.message());
  else if (before.message !== said.message) sayAloud(said.message());
}

/** The visible message. It is announced separately, by `drawShortGame`. A leading "✓" is replaced by an icon. */
export const shortStatus = (message: string): Markup =>
  html`<p class="tfx-play-feedback">${renderUiLabel(message)}</p>`;

interface ShortResult {
  headline: string;
  /** The feedback on the last step, if the results follow at once. */
  verdict?: string;
  closing: string;
  /** Shown after the score. */
  detail?: Fragment;
  /** The number of answers, if it differs from the number of puzzles. */
  answered?: number;
  difficulty?: number;
  discovery?: boolean;
  again: () => unknown;
}

/** Ends the game, saves it once and shows the result. Does nothing when another player uses the device. */
export function showShortResult(game: ShortGame, session: ShortSession, result: ShortResult): void {
  if (!specialModeSessionOwned(session)) return;
  finishSpecialModeSession(session);
  endActivity(runningActivity());
  const { niveau, style, total, correctes, score } = session;
  recordSpecialGameResult(session, {
    operation: game.id,
    niveau,
    style,
    total: result.answered ?? total,
    correctes,
    score,
    completed: true,
    allowChallengeProgress: false,
    metadata: {
      difficulty: result.difficulty ?? "calme",
      discovery: Boolean(result.discovery),
      assisted: correctes < total,
    },
  });
  if (!specialModeSessionOwned(session)) return;

  const title = game.title();
  renderScreen({
    kind: "results",
    title: runtimeUi("{title} — Résultats", { title }),
    subtitle: runtimeUi("Une petite étape de plus."),
    heroBadge: t("sm_badge_game_over"),
    accent: "hero-success",
    navSection: "home",
    backAction: backToCatalogue,
    content: html`${resultPanel({
      label: runtimeUi("Résultats {title}", { title }),
      heading: result.headline,
      content: html`<p>${result.closing}</p><p class="num">${runtimeUi("Score : {v0}", { v0: score })}${result.detail && html` ${result.detail}`}</p>`,
      earned: session,
      buttons: [
        ["replay", runtimeUi("Rejouer"), result.again],
        ["grid", runtimeUi("Choisir un autre jeu"), backToCatalogue],
      ],
      face: correctes === total ? "celebrate" : "happy",
    })}
${renderSpecialProgressionMarkup(session, { retry: () => showShortResult(game, session, result) })}`,
  });
  document.querySelector<HTMLElement>(".tfx-play-results h2")!.focus({ preventScroll: true });
  sayAloud(result.verdict, result.closing, runtimeUi("Score : {v0}", { v0: score }));
}

/** For the results of games that offer help. */
export const withoutHelp = ({ correctes }: ShortSession): string =>
  runtimeUi("· {v0} {v0|réponse|réponses} sans aide ni erreur.", { v0: correctes });

export const nextPuzzleButton = (isLast: boolean, last: string, next: string, advance: () => void): Markup =>
  html`<button type="button" class="validate-btn short-next" ${uiActionAttrs(advance)}>${isLast ? last : next}</button>`;
