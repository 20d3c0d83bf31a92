// Draws the current exercise of a series, with its answer, the help, and the buttons to continue or leave.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { currentExercise, isFinished, isSolving } from "../../../rules/exercise-steps.ts";
import { exercisePrompt, exerciseSaid, exerciseSolved, nextButton, typedAnswer } from "../exercise-parts.ts";
import { finish } from "./finishing.ts";
import type { KeptSession } from "./kept-game.ts";
import { goOn, hintsLeft, pause, takeHint } from "./solving.ts";

/** The data from which a screen is drawn. */
export interface KeptView<Session extends KeptSession> {
  session: Session;
  /** Returns a function that performs the step and redraws the screen. */
  act: (step: (session: Session) => unknown) => () => Promise<void>;
  /** The same as attributes for a button. */
  does: (step: (session: Session) => unknown) => Markup;
}

interface KeptExercise {
  /** The answer field or the choices, shown until the answer is right. */
  entry: () => Fragment;
  /** The labels of the buttons that finish the series and that leave it for later. */
  end: string;
  leave: string;
}

export function keptExercise<Session extends KeptSession>(
  { session, act, does }: KeptView<Session>,
  { entry, end, leave }: KeptExercise,
): Markup {
  const run = session.run!;
  const solved = !isSolving(run);
  const { prompt, explanation } = session.game.present(currentExercise(run));
  const next = isFinished(run) ? nextButton(end, act(finish)) : nextButton(runtimeUi("Exercice suivant"), act(goOn));
  return html`${exercisePrompt(prompt)}
${solved ? exerciseSolved(explanation) : entry()}
${exerciseSaid(session)}
<div class="network-actions exercise-ways ${!solved && "may-follow"}">${solved && next}<button type="button" class="text-btn" ${does(pause)}>${leave}</button></div>`;
}

/** Keeps the text in the answer field, because requesting help redraws it. */
export const helpButton = <Session extends KeptSession>(
  { does }: KeptView<Session>,
  take: (session: Session) => unknown,
  isOff: boolean,
  label: Fragment,
): Markup =>
  html`<button type="button" class="mini-action-btn" ${isOff && "disabled"} ${does((session) => {
    session.typed = typedAnswer();
    return take(session);
  })}>${label}</button>`;

/** Only shown to players who have earned hints. */
export function hintButton<Session extends KeptSession>(view: KeptView<Session>): Fragment {
  const { run, game } = view.session;
  const count = hintsLeft(view.session);
  const label = runtimeUi("Un coup de pouce ({count} {count|restant|restants})", { count });
  return (
    game.hints(game.stateIn()) > 0 &&
    helpButton(view, takeHint, !count || run!.questionHintUsed, html`${renderUiIcon("hint")} ${label}`)
  );
}
