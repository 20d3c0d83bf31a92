// Plays a series: one question after the other, until the questions, the lives or the time run out.

import { CONTRE_MONTRE_DUREE, type Niveau } from "../../core/catalogue/tables.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { livesAloud, renderUiIcon, renderUiLabel, uiLabelText } from "../../core/look/icons.ts";
import { playClock } from "../../core/play-clock.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad, numpadSwitchTarget } from "../../core/screen/numpad.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { scrollToTop } from "../../core/screen/shared-height.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { drawOther } from "../../rules/draws.ts";
import { sayAloud, textOf } from "./aloud.ts";
import { expireSpecialModeIfNeeded, watchSpecialModeDeadline } from "./deadline.ts";
import { solutionOf } from "./exam-mistakes.ts";
import { afterPause, handleSpecialLearningRetry, showSpecialLearningFeedback } from "./learning.ts";
import { parseIntegerAnswer } from "./parse-answer.ts";
import { questionClockMarkup, type RunningClock, startQuestionClock } from "./question-clock.ts";
import { afficherResultatsSpecial } from "./results.ts";
import type { AnswerField, SeriesGame, SeriesLauncher, SeriesSession } from "./series-game.ts";
import { renderSpecialModeTitle, specialModeSubtitle } from "./series-head.ts";
import { leaveForHome, leaveForMenu, recordSpecialModeAttempt, startSession } from "./session.ts";
import { sessionUiRows } from "./session-ui-rows.ts";
import { startSpecialMode } from "./start.ts";
import type { SeriesRules } from "./styles.ts";

addUiRows("session", sessionUiRows);

/**
 * Questions 7, 14, 21 and so on are boss questions.
 */
const BOSS_EVERY = 7;
const BOSS_POINTS = 30;
/**
 * In milliseconds. A game with its own `pause` replaces both values together.
 */
const PAUSE = { right: 600, wrong: 1200 };
/**
 * The id of the panel that `questionMarkup` creates empty and that the messages and the verdict
 * are later drawn into.
 */
const FEEDBACK = "seriesFeedback";

/** Returns the function that starts the game. The file of the game offers it under the name that the catalogue uses. */
export function seriesGame<Question>(game: SeriesGame<Question>): SeriesLauncher {
  // `launch` is handed on to the start of the game and is also called for another round. With both
  // level and style given, that round is the same kind of series again.
  const launch: SeriesLauncher = (niveau, style) =>
    startSpecialMode(
      {
        ...game,
        subtitle: game.subtitle ?? (() => t("chooseLevelThenStyle")),
        launch,
        // The order matters: the game prepares the new session before it is registered as the
        // running one, and the first question is drawn last, because `question` may read what
        // `begin` has set.
        begin(level, chosen, rules) {
          const session = newSession<Question>(level, chosen, rules);
          game.begin?.(session);
          startSession({ name: game.id, session });
          nextQuestion({
            game,
            session,
            end: () => afficherResultatsSpecial(game, session, () => launch(level, chosen)),
          });
        },
      },
      niveau,
      style,
    );
  return launch;
}

/**
 * One object for the whole series, passed from step to step. `clock` belongs to the current
 * question and is replaced by `nextQuestion`, so callbacks must read it from here when they run
 * and not keep an older one.
 */
interface Run<Question> {
  game: SeriesGame<Question>;
  session: SeriesSession<Question>;
  end: () => void;
  clock?: RunningClock | undefined;
}

/**
 * Starts at question 0, because `nextQuestion` counts up before it draws. `contreMontreFin` is a
 * moment on the scale of `performance.now()`, and 0 means that the series has no time limit.
 */
const newSession = <Question>(niveau: Niveau, style: string, rules: SeriesRules): SeriesSession<Question> => ({
  niveau,
  style,
  score: 0,
  correctes: 0,
  streak: 0,
  bestStreak: 0,
  lives: rules.lives,
  questionNum: 0,
  totalQuestions: rules.totalQuestions,
  startTime: playClock(),
  contreMontreFin: rules.isContreMontre ? performance.now() + CONTRE_MONTRE_DUREE * 1000 : 0,
  isExamen: Boolean(rules.isExamen),
  isBoss: false,
  secondsLeft: 0,
  asked: [],
  typed: [],
  timedOut: false,
  solved: [],
  missed: [],
});

// ---- question

function nextQuestion<Question>(run: Run<Question>): void {
  const { game, session, end } = run;
  // A pause may still call this after the series is over, and then nothing may be drawn.
  if (session._finished) return;
  // Unlocks the answer field. `settle` sets `_validating`, and until it is cleared here a further
  // answer to the same question is ignored.
  session._validating = session._learningRetryActive = false;
  session._learningReview = null;
  const { lives, totalQuestions } = session;
  // Null stands for no limit and equals neither 0 nor a question number, so such a series goes on.
  // With 20 questions, the call after the twentieth ends it before the count rises to 21.
  if (lives === 0 || session.questionNum === totalQuestions) return void end();
  if (expireSpecialModeIfNeeded(session, end)) return;

  // Must come before the boss check and the drawing of the question, which both depend on the new
  // number.
  session.questionNum += 1;
  session.isBoss = Boolean(game.boss) && session.style !== "calme" && session.questionNum % BOSS_EVERY === 0;
  // Earlier questions are kept as JSON, and new ones are turned into a key in the same way.
  // `asked` must be filled with the same function, or a repeated question would not be recognised.
  const question = drawOther(session.asked, () => game.question(session), JSON.stringify);
  session.question = question;
  session.asked.push(JSON.stringify(question));
  const fields = fieldsOf(game, question);
  // The fields must be in the page before they can get listeners and the focus. The clock comes
  // last, so that the time for drawing is not taken from the player.
  draw(run, question, fields);
  watchSpecialModeDeadline(session, end);
  focusFirst(run, fields);
  // Reads the feedback on the last answer together with the new question and then clears it, so
  // that it is not heard twice.
  sayAloud(session.unheard, readQuestion(run, question));
  session.unheard = "";
  run.clock = game.clock && startQuestionClock(session, game.clock, () => timeUp(run));
}

function readQuestion<Question>({ game, session }: Run<Question>, question: Question): string {
  const { questionNum, totalQuestions, contreMontreFin } = session;
  // The total is only spoken where it exists, for example "Question 3 sur 20". A timed series just
  // says "Question 3".
  const total = !contreMontreFin && totalQuestions !== null ? runtimeUi(" sur {v0}", { v0: totalQuestions }) : "";
  return runtimeUi("Question {v0}{v1} : {v2}", { v0: questionNum, v1: total, v2: game.read(question, session) });
}

const fieldsOf = <Question>({ inputId }: SeriesGame<Question>, question: Question): readonly AnswerField[] =>
  typeof inputId === "string" ? [{ id: inputId, label: "" }] : inputId(question);

function draw<Question>(run: Run<Question>, question: Question, fields: readonly AnswerField[]): void {
  const { game, session } = run;
  const head = html`${game.head?.(session) ?? specialModeSubtitle(session)}`;
  const badge = session.isBoss ? runtimeUi("Boss") : (game.heroBadge?.(session) ?? uiLabelText(game.title()));
  const content = questionMarkup(run, question, fields);
  // The first question draws the whole screen even if a `.series` element is there, since that may
  // belong to an earlier game with another title and other actions.
  const shown = session.questionNum > 1 && document.querySelector("#app .series");
  // Only the question is redrawn, because redrawing the navigation would take longer than everything else.
  if (shown) {
    noteNewView();
    // Done first, because drawing another part removes the actions of elements that are not in the page yet.
    redraw(shown, content);
    redraw(document.querySelector("#app .subtitle")!, head);
    document.querySelector("#app .hero-badge")!.textContent = badge;
    scrollToTop();
    return;
  }
  renderScreen({
    kind: "game",
    navSection: "home",
    title: renderSpecialModeTitle((game.heading ?? game.title)()),
    subtitle: head,
    heroBadge: badge,
    accent: "hero-series",
    backAction: leaveForMenu,
    homeAction: leaveForHome,
    content: html`<section class="tfx-game-screen series">${content}</section>`,
  });
}

/**
 * Needs at least one field, because the number pad writes into the first one. The button and the
 * pad share `submit`, so both take the same way through `answer`.
 */
function questionMarkup<Question>(run: Run<Question>, question: Question, fields: readonly AnswerField[]): Markup {
  const { game, session } = run;
  const submit = () => answer(run);
  return html`<div class="question-box" data-mode="${session.isBoss && "special"}">
${game.clock && game.clock.seconds(session) > 0 && questionClockMarkup()}
<div class="series-ask">${session.isBoss && html`<p class="seq-boss">${game.boss!()}</p>`}${game.show(question, session)}</div>
<div id="${FEEDBACK}" class="series-feedback"></div>
<div class="answer-row">${fields.map(answerField)}${
    !IS_MOBILE_APP &&
    html`<button type="button" class="validate-btn" ${uiActionAttrs(submit)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`
  }</div>
${buildNumpad(fields[0]!.id, submit)}
</div>`;
}

/**
 * In the mobile app the field is read-only and asks for no keyboard, so input comes from the
 * number pad. Of several labelled fields, the first one is marked as active.
 */
function answerField({ id, label }: AnswerField, place: number): Markup {
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="text"`;
  return html`<label for="${id}">${label || runtimeUi("Ta réponse")}</label><input class="form-input answer-input ${label && "eq2-input"} ${label && !place && "eq2-input-active"}" id="${id}" type="text" placeholder="?" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" ${typing}>`;
}

/**
 * Leaves out ids without an input element in the page, so the result can be shorter than `fields`.
 */
const inputs = (fields: readonly AnswerField[]): HTMLInputElement[] =>
  fields.map(({ id }) => document.getElementById(id)).filter((field) => field instanceof HTMLInputElement);

/**
 * Called once for each drawn question, because the inputs are new each time and have no listeners
 * yet.
 */
function focusFirst<Question>(run: Run<Question>, fields: readonly AnswerField[]): void {
  const all = inputs(fields);
  all.forEach((field, i) => {
    if (all.length > 1) field.addEventListener("focus", () => numpadSwitchTarget(field.id));
    field.addEventListener("keydown", (event) => {
      // During text composition Enter only confirms the composed characters and must not submit.
      if (event.key !== "Enter" || event.isComposing) return;
      event.preventDefault();
      // With the fields X and Y, Enter in X moves to Y while Y is empty. Once Y is filled, Enter
      // in X submits as well.
      const following = all[i + 1];
      if (following && !following.value) following.focus();
      else answer(run);
    });
  });
  all[0]?.focus({ preventScroll: true });
}

// ---- answer

function answer<Question>(run: Run<Question>): void {
  const { game, session, end, clock } = run;
  const { question } = session;
  if (question === undefined || expireSpecialModeIfNeeded(session, end)) return;
  const retrying = session._learningRetryActive;
  // The timer can be late, for example after the device was asleep, so the time is checked again
  // here before the answer is judged. Another try is exempt, because the clock was already stopped
  // at the first answer.
  if (clock && !retrying && !session._validating && clock.left() <= 0) return void timeUp(run);
  const typed = inputs(fieldsOf(game, question)).map(({ value }) => value);
  const correct = judge(game, question, typed);
  if (correct === undefined) return void sayUnread(session, typed);
  // A mistake may have left the gap empty, so a right retry fills it here. `settle` is not reached
  // again for this question.
  if (retrying && correct) game.reveal?.(question, "right");
  // Must stand before `settle`: a retry is handled by the learning part and changes neither score
  // nor lives, and a second press during the feedback is dropped.
  if (handleSpecialLearningRetry(session, correct) || session._validating) return;
  session.typed = typed;
  session.timedOut = false;
  settle(run, question, correct);
}

/** An unreadable answer does not count and stays in the field for correction. */
function sayUnread(session: SeriesSession<unknown>, typed: readonly string[]): void {
  // The panel now shows the verdict, which a message about unreadable text must not replace.
  if (session._validating) return;
  const place = document.getElementById(session._learningRetryActive ? "specialLearningRetryStatus" : FEEDBACK);
  // Fields with only spaces count as empty. One empty field among several is enough for the
  // message that an answer is missing.
  const said = typed.every((text) => text.trim())
    ? runtimeUi("Écris seulement un nombre, sans mot ni unité.")
    : runtimeUi("Il manque encore une réponse.");
  if (place) redraw(place, html`<p class="panel-desc">${said}</p>`);
}

/**
 * A game needs `judge` or `answer`, and `judge` wins if both exist. Without it only the first
 * field is read, and a text that is no integer gives undefined, which is not a mistake.
 */
function judge<Question>(game: SeriesGame<Question>, question: Question, typed: string[]): boolean | undefined {
  if (game.judge) return game.judge(typed, question);
  const answer = game.answer!(question);
  const value = parseIntegerAnswer(typed[0], answer);
  return Number.isNaN(value) ? undefined : value === answer;
}

/**
 * Reached from the clock and from `answer`, so the guards keep a question from being settled
 * twice. `typed` still holds an older answer, which is why `timedOut` must be set before `settle`
 * notes the mistake.
 */
function timeUp<Question>(run: Run<Question>): void {
  const { session, end } = run;
  if (session._validating || session.question === undefined || expireSpecialModeIfNeeded(session, end)) return;
  SFX.timeout();
  session.timedOut = true;
  settle(run, session.question, false);
}

/**
 * Counts an answer exactly once. The lock is set first, and the remaining time is read before the
 * clock stops, so that `points` can use it.
 */
function settle<Question>(run: Run<Question>, question: Question, correct: boolean): void {
  const { game, session, clock } = run;
  session._validating = true;
  session.secondsLeft = clock?.left() ?? 0;
  clock?.stop();
  recordSpecialModeAttempt(session, correct);
  if (correct) {
    session.correctes += 1;
    session.streak += 1;
    session.bestStreak = Math.max(session.bestStreak, session.streak);
    // The streak has already grown, so with `10 + streak` the first right answer brings 11. A boss
    // ignores the streak.
    session.score += session.isBoss ? BOSS_POINTS : game.points(session, question);
    session.solved.push(question);
  } else {
    session.streak = 0;
    session.missed.push({ number: session.questionNum, question, given: typedText(run, question) });
    // Losing the last life does not end the series here. The feedback is shown first, and
    // `nextQuestion` then finds 0 lives.
    if (session.lives !== null) session.lives -= 1;
  }
  SFX[correct ? "correct" : "wrong"]();
  if (!correct && game.endsAtMistake) {
    // No verdict is drawn for this question, so its text is left in `unheard` and the question
    // keeps its gap.
    session.unheard = textOf(usualVerdict(game, question, false));
    return void run.end();
  }
  if (correct || !isToBeFound(run)) game.reveal?.(question, correct ? "right" : "wrong");
  showVerdict(run, question, correct);
}

/** In the calm style the player can try again, so the answer is only shown with its explanation. */
const isToBeFound = <Question>({ game, session }: Run<Question>): boolean =>
  session.style === "calme" && !game.showsAnswer;

/** The typed answer as one text, for example "X = 4, Y = 2". */
const typedText = <Question>({ game, session }: Run<Question>, question: Question): string =>
  session.timedOut
    ? ""
    : fieldsOf(game, question)
        .map(({ label }, i) => `${label} ${session.typed[i]}`.trim())
        .join(", ");

function showVerdict<Question>(run: Run<Question>, question: Question, correct: boolean): void {
  const { game, session } = run;
  // The panel is looked up before anything is drawn, and without it the series still continues,
  // only without visible feedback.
  const panel = document.getElementById(FEEDBACK);
  const said = html`${game.verdict?.(question, correct, session) ?? usualVerdict(game, question, correct)}`;
  const verdict = html`<p class="series-verdict" data-answer="${correct ? "right" : "wrong"}">${said}</p>`;
  if (panel) redraw(panel, verdict);
  // Feedback that is only shown for a moment is announced with the next question, which would interrupt it otherwise.
  const lives = !correct && session.lives ? livesAloud(session.lives, 3) : "";
  session.unheard = sentences(textOf(verdict), lives);
  const delay = (game.pause ?? PAUSE)[correct ? "right" : "wrong"];
  const next = () => nextQuestion(run);
  // True means that the learning part decides when `next` is called, for example after
  // "Continuer". Otherwise the last line plans it, so exactly one of the two must move the series
  // on.
  const inCharge = showSpecialLearningFeedback(session, {
    targetId: FEEDBACK,
    correct,
    explanation: game.explain(question),
    inputIds: fieldsOf(game, question).map(({ id }) => id),
    next,
    // Also called with "asked" when the player tries again, which empties the gap so that the
    // answer cannot be copied.
    reveal: (outcome) => game.reveal?.(question, outcome),
    expected: correct || game.reveal || isToBeFound(run) ? undefined : said,
    delay,
    lead: !correct && game.explainsMistakes && session.style !== "calme" ? verdict : undefined,
  });
  if (!inCharge) afterPause(session, delay, next);
}

/**
 * The usual text when a game has no `verdict`. It is also used directly when a mistake ends the
 * game.
 */
function usualVerdict<Question>(game: SeriesGame<Question>, question: Question, correct: boolean): Markup {
  if (correct) return renderUiLabel(runtimeUi("✓ Bonne réponse !"));
  const answer = solutionOf(game, question);
  return html`${renderUiIcon("close")} ${runtimeUi("La réponse attendue était {answer}.", { answer })}`;
}
