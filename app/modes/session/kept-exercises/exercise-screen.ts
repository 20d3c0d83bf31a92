// The exercise of a series on the screen, with its answer, the help and the ways on and out.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../../core/screen/markup.ts";
import { currentExercise, isFinished, isSolving } from "../../../rules/exercise-steps.ts";
import { exercisePrompt, exerciseSaid, exerciseSolved, nextButton, typedAnswer } from "../exercise-parts.ts";
import { finish } from "./finishing.ts";
import type { KeptSession } from "./kept-game.ts";
import { goOn, hintsLeft, pause, takeHint } from "./solving.ts";

/** What a screen is drawn from. */
export interface KeptView<Session extends KeptSession> {
  session: Session;
  /** Takes the step, then draws what came of it. */
  act: (step: (session: Session) => unknown) => () => Promise<void>;
  /** The same for inside a button. */
  does: (step: (session: Session) => unknown) => Markup;
}

interface KeptExercise {
  /** Where the answer is given, until it is right. */
  entry: () => Fragment;
  /** On the buttons that end the series and that leave it for later. */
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

/** A help that is on the way keeps what stands in the field. */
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

/** For who has earned some. */
export function hintButton<Session extends KeptSession>(view: KeptView<Session>): Fragment {
  const { run, game } = view.session;
  const count = hintsLeft(view.session);
  const label = runtimeUi("Un coup de pouce ({count} {count|restant|restants})", { count });
  return (
    game.hints(game.stateIn()) > 0 &&
    helpButton(view, takeHint, !count || run!.questionHintUsed, html`${renderUiIcon("hint")} ${label}`)
  );
}
