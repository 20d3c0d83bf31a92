// The end of a series: the result is saved and sent once, then the results are shown.

import { endActivity, runningActivity } from "../../core/activity.ts";
import { SOLO_LEVEL_MULTIPLIER, STYLES } from "../../core/catalogue/tables.ts";
import { t } from "../../core/language/legacy-text.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon, renderUiLives, uiLabelText } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { homeworkLine } from "../../game/results/homework-line.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { sayAloud } from "./aloud.ts";
import { examMistakes, rightAnswers } from "./exam-mistakes.ts";
import { unlockCustomModeBadges } from "./mode-badge-awards.ts";
import { resultPanel } from "./result-panel.ts";
import type { SeriesGame, SeriesResults, SeriesSession } from "./series-game.ts";
import { joined, renderSpecialModeTitle } from "./series-head.ts";
import { finishSpecialModeSession, specialModeSessionOwned } from "./session.ts";

/** Ends the series. After a failed save, another call sends and counts nothing twice. */
export function afficherResultatsSpecial<Question>(
  game: SeriesGame<Question>,
  session: SeriesSession<Question>,
  replay: () => void,
): void {
  // Must be read before the flag is set below. It is true only for the first call that gets past
  // the ownership check, and decides whether the result is sent.
  const first = !session._resultsSubmitted;
  finishSpecialModeSession(session);
  const data = loadData();
  // If the record belongs to another player, the function ends before the session is marked as
  // submitted, and nothing is saved or shown.
  if (!specialModeSessionOwned(session, data)) return;
  session._resultsSubmitted = true;
  // Keeps the first value, so the time spent on the results screen before another attempt does not
  // lengthen the game.
  session._endTime ??= playClock();
  // If the time runs out during a question, that question does not count.
  session.questionNum = session.answeredCount ?? session.questionNum;
  endActivity(runningActivity());

  if (record(game, session, data, first)) show(game, session, replay);
}

/** Returns false when another player uses the device. */
function record<Question>(
  game: SeriesGame<Question>,
  session: SeriesSession<Question>,
  { profile }: SavedData,
  first: boolean,
): boolean {
  const { id: operation } = game;
  const { niveau, style, score, correctes, questionNum, answeredCount, bestStreak } = session;
  const total = answeredCount ?? questionNum;
  // Uses `questionNum`, which the caller has already set to the number of answered questions.
  const completed = isCompleted(session);
  // Three right answers out of three are not perfect if the series was ended early, because it
  // must also be completed.
  const perfect = completed && correctes === total;
  // The values of the game come last, so it can add fields such as `contextCounts` or replace
  // `completed` and `perfect` with its own definition.
  const badges = { score, bestStreak, correctes, niveau, completed, perfect, ...game.badges?.(session) };
  // Runs in every call, also after a failed save. Here `completed` is true for any series that has
  // ended, while the badges use the stricter value from above.
  recordSpecialGameResult(
    session,
    { operation, niveau, style, correctes, score, total, completed: true },
    {
      // Works on the record that is handed in for this save, not on the one loaded earlier, so the
      // badges are saved together with the result.
      beforeSave(data) {
        unlockCustomModeBadges(data, operation, badges);
      },
    },
  );
  // Checked again after saving, so that nothing is sent or shown if the device has changed to
  // another player in the meantime.
  if (!specialModeSessionOwned(session)) return false;
  if (first) {
    // Not awaited, so a slow or failed connection does not delay the results screen.
    void ignoreFailure(() => page.soumettreResultatDevoir?.(operation, niveau, style, score, correctes, questionNum));
    // The call above runs synchronously up to its first wait, so the owner is checked once more
    // before the score is sent.
    if (!specialModeSessionOwned(session)) return false;
    void ignoreFailure(() => page.submitSoloScore?.(profile, soloScore(session), niveau));
    page.syncAccountInBackground?.();
  }
  return true;
}

/** A series without a fixed length may end after a single answer, so it is only complete after the usual number. */
const isCompleted = ({ questionNum, totalQuestions }: SeriesSession<unknown>): boolean =>
  questionNum >= (totalQuestions ?? STYLES["normal"]!.questions!);

/**
 * The `await` inside `try` catches both an error thrown directly and a rejected promise. Either
 * one only leads to a warning.
 */
async function ignoreFailure(send: () => unknown): Promise<void> {
  try {
    await send();
  } catch (error) {
    console.warn("[series]", error);
  }
}

/**
 * Rounded to whole points: a score of 85 with a multiplier of 1.5 would give 127.5 and therefore
 * 128. The same function is used for the score that is sent and the one on the screen, so they
 * cannot differ.
 */
export const soloScore = ({ score, niveau }: { score: number; niveau: keyof typeof SOLO_LEVEL_MULTIPLIER }): number =>
  Math.round(score * SOLO_LEVEL_MULTIPLIER[niveau]);

function show<Question>(game: SeriesGame<Question>, session: SeriesSession<Question>, replay: () => void): void {
  const { score, lives, questionNum, niveau } = session;
  const title = game.title();
  const items = game.items?.(questionNum) ?? runtimeUi("{n|question|questions}", { n: questionNum });
  // `_endTime` is always set here, because the caller fills it before showing the results. Parts
  // of a second are dropped: 125.9 seconds become 125 and are shown as 2:05.
  const seconds = Math.floor((session._endTime! - session.startTime) / 1000);
  const time = { minutes: Math.floor(seconds / 60), seconds: String(seconds % 60).padStart(2, "0") };
  // Each part that the game does not provide falls back to a general text or icon below.
  const own: SeriesResults = game.results?.(session) ?? {};
  const backToMenu = () => menuPrincipal();
  // A homework game is restarted by the page itself. Only if that function is missing or returns a
  // falsy value does the normal replay start.
  const again = () => {
    if (!page.rejouerDevoirEnCours?.()) replay();
  };
  renderScreen({
    kind: "results",
    navSection: "home",
    title: renderSpecialModeTitle(own.title ?? runtimeUi("{title} — Résultats", { title })),
    subtitle:
      own.subtitle ?? runtimeUi("{count} {items} en {minutes}:{seconds}", { count: questionNum, items, ...time }),
    heroBadge: own.heroBadge ?? t("sm_badge_finished"),
    accent: "hero-success",
    backAction: backToMenu,
    content: html`${resultPanel({
      label: runtimeUi("Résultats {title}", { title: uiLabelText(title) }),
      heading: html`${renderUiIcon(own.icon ?? (lives === 0 ? "brain" : "trophy"))} ${runtimeUi("Score : {v0}", { v0: score })}`,
      content: html`<p>${session.isExamen ? rightAnswers(session) : (own.stats ?? defaultStats(session))}</p>
<p class="num">${runtimeUi("+{points} pts au classement solo (×{multiplier})", { points: soloScore(session), multiplier: uiNumber(SOLO_LEVEL_MULTIPLIER[niveau]) })}</p>
${homeworkLine()}${own.more}`,
      earned: session,
      buttons: [
        ["replay", runtimeUi("Rejouer"), again],
        ["home", t("backToMenu"), backToMenu],
      ],
      face: faceFor(session),
    })}
${examMistakes(game, session)}
${renderSpecialProgressionMarkup(session, { retry: () => afficherResultatsSpecial(game, session, replay) })}`,
  });
  sayAloud(
    session.unheard,
    runtimeUi("{title} : partie terminée. Score : {score}. {count} {items}.", {
      title: uiLabelText(title),
      score,
      count: questionNum,
      items,
    }),
    session.isExamen && rightAnswers(session),
  );
}

/**
 * All answers right gives "celebrate", at least half gives "happy": 5 of 10 is enough, 4 of 10 is
 * "idle". A series without any answer also counts as "happy", because 0 is not less than 0.
 */
const faceFor = ({ correctes, answeredCount = 0 }: SeriesSession<unknown>) =>
  correctes && correctes === answeredCount ? "celebrate" : correctes * 2 >= answeredCount ? "happy" : "idle";

/**
 * `lives` is null in games without lives, and the line is then left out. With 0 lives it is still
 * shown.
 */
function defaultStats({ bestStreak, lives }: SeriesSession<unknown>): Fragment {
  const parts: Fragment[] = [unbroken(runtimeUi("Meilleur combo : {combo}", { combo: bestStreak }))];
  if (lives !== null) parts.push(livesLeft(lives));
  return joined(parts);
}

/** For games with their own results. */
export const livesLeft = (lives: number): Markup =>
  html`${runtimeUi("Vies restantes : ")}${renderUiLives(lives, Math.max(3, lives))}`;
