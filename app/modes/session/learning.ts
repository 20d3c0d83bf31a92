// After an answer: the solution, and another try for practice. Only the first answer counts.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, isMarkup, type Markup } from "../../core/screen/markup.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { sayAloud, textOf } from "./aloud.ts";
import { focusNext } from "./focus-next.ts";
import type { SpecialModeSession } from "./session.ts";

/** The state of the current question. "asked" is also used for another try after a mistake. */
export type Outcome = "right" | "wrong" | "asked";

interface LearningOptions {
  /** The id of the element for the feedback. */
  targetId: string;
  correct: boolean;
  /** The explanation of the solution, as steps or as markup. */
  explanation: readonly string[] | Markup;
  /** The ids of the answer fields. */
  inputIds: readonly string[];
  next: () => void;
  /** Writes the answer into the question, or removes it for another try. */
  reveal?: ((outcome: Outcome) => void) | undefined;
  /** The right answer, if the question itself does not show it. */
  expected?: Markup | undefined;
  /** Milliseconds until the next question. Not used in the calm style. */
  delay?: number;
  /** Shown above the explanation, which then opens at once. */
  lead?: Markup | undefined;
}

interface Review extends LearningOptions {
  questionNum: number | undefined;
}

export interface LearningSession extends SpecialModeSession {
  style: string;
  isExamen?: boolean;
  /** The feedback on the last answer, until it has been announced. */
  unheard?: string;
  /** An answer is being processed, and further ones are ignored. */
  _validating?: boolean;
  _learningReview?: Review | null;
  _learningRetryActive?: boolean;
}

/** Whether the feedback still belongs to the current question. Its buttons have no effect after that. */
const specialLearningIsCurrent = (session: LearningSession): boolean =>
  !session._finished &&
  session._learningReview?.questionNum === session.questionNum &&
  Boolean(session._learningReview);

/** Returns false when there is no feedback, for example in exams. The game then continues by itself. */
export function showSpecialLearningFeedback(session: LearningSession, options: LearningOptions): boolean {
  const panel = document.getElementById(options.targetId);
  if (!panel || session.isExamen) return false;
  session._learningReview = { ...options, questionNum: session.questionNum };
  session._learningRetryActive = false;
  if (options.lead) {
    openSpecialLearning(session);
  } else if (session.style === "calme") {
    const said = options.correct
      ? runtimeUi("✓ Bonne réponse !")
      : runtimeUi("Une étape à revoir. Prenons le temps de comprendre.");
    const verdict = (line: Fragment) =>
      html`<p class="series-verdict" data-answer="${options.correct ? "right" : "wrong"}">${line}</p>`;
    const { expected } = options;
    redraw(
      panel,
      correction(
        "learningSolution",
        expected ? html`${verdict(expected)}<p class="panel-desc">${said}</p>` : verdict(renderUiLabel(said)),
        understand(session),
        !options.correct && retry(session),
        goOn(session),
      ),
    );
    sayNow(session, expected ? textOf(expected) : "", said);
    // With the keyboard, one key continues after a right answer and opens the explanation after a mistake.
    focusNext(panel.querySelector<HTMLElement>(options.correct ? ".validate-btn" : ".mini-action-btn"));
  } else {
    if (!options.correct) panel.insertAdjacentHTML("beforeend", understand(session).markup);
    afterPause(session, options.delay ?? 1200, () => continueSpecialLearning(session));
  }
  return true;
}

/** The page waits for the player, so the announcement is not interrupted. */
function sayNow(session: LearningSession, ...said: readonly string[]): void {
  session.unheard = "";
  sayAloud(...said);
}

/** Continues after `delay`, but not while a dialog is open or the page is hidden. */
export function afterPause(session: SpecialModeSession, delay: number, next: () => void): void {
  session._nextTimeoutId = setTimeout(() => {
    if (session._finished) return;
    if (document.hidden) {
      document.addEventListener("visibilitychange", () => afterPause(session, delay, next), { once: true });
    } else if (document.querySelector("[role=dialog], dialog[open]")) afterPause(session, 300, next);
    else next();
  }, delay);
}

type Correction = "learningSolution" | "learningRetry";

/** The style sheets use this id to hide the answer field while a solution is shown. */
const correction = (id: Correction, content: Markup, ...buttons: (Markup | false)[]): Markup =>
  html`<section class="tfx-play-correction" id="${id}">${content}<div class="network-actions">${buttons}</div></section>`;

const understand = (session: LearningSession): Markup =>
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => openSpecialLearning(session))}>${runtimeUi("Comprendre")}</button>`;
const retry = (session: LearningSession): Markup =>
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => retrySpecialLearning(session))}>${runtimeUi("Réessayer pour apprendre")}</button>`;
const goOn = (session: LearningSession): Markup =>
  html`<button type="button" class="validate-btn" ${uiActionAttrs(() => continueSpecialLearning(session))}>${runtimeUi("Continuer")}</button>`;

function stopWaiting(session: LearningSession): void {
  clearTimeout(session._nextTimeoutId ?? undefined);
  session._nextTimeoutId = null;
}

function openSpecialLearning(session: LearningSession): void {
  if (!specialLearningIsCurrent(session)) return;
  stopWaiting(session);
  const { targetId, explanation, correct, lead, reveal } = session._learningReview!;
  const panel = document.getElementById(targetId);
  if (!panel) return;
  if (session._learningRetryActive) {
    // The explanation contains the answer, which ends the retry.
    session._learningRetryActive = false;
    session._validating = true;
  }
  if (!correct) reveal?.("wrong");
  const steps = isMarkup(explanation)
    ? explanation
    : html`<ol>${(explanation as readonly string[]).map((step) => html`<li>${step}</li>`)}</ol>`;
  const note = runtimeUi("Les points et les vies de la première réponse restent inchangés.");
  redraw(
    panel,
    correction(
      "learningSolution",
      html`${lead}<h3 tabindex="-1">${runtimeUi("Comprendre la solution")}</h3>${steps}<p class="panel-desc">${note}${
        Boolean(session.contreMontreFin) && ` ${runtimeUi("Le chronomètre de la partie continue.")}`
      }</p>`,
      !correct && retry(session),
      goOn(session),
    ),
  );
  panel.querySelector("h3")!.focus();
  sayNow(session, session.unheard ?? "", ...textsOf(steps));
}

/** Returns the text of each item separately, so that each one ends like a sentence. */
function textsOf(steps: Markup): string[] {
  const template = document.createElement("template");
  template.innerHTML = steps.markup.replace(/<br/g, " $&");
  const items = [...template.content.querySelectorAll("li, p")].filter((item) => !item.querySelector("li, p"));
  return items.map(({ textContent }) => textContent.trim());
}

function retrySpecialLearning(session: LearningSession): void {
  if (!specialLearningIsCurrent(session)) return;
  if (session.contreMontreFin && performance.now() >= session.contreMontreFin)
    return void continueSpecialLearning(session);
  stopWaiting(session);
  session._learningRetryActive = true;
  session._validating = false;
  const { targetId, inputIds, reveal } = session._learningReview!;
  const fields = inputIds.map((id) => document.getElementById(id)).filter((field) => field instanceof HTMLInputElement);
  for (const field of fields) {
    field.disabled = false;
    field.value = "";
  }
  reveal?.("asked");
  const panel = document.getElementById(targetId);
  const said = runtimeUi(
    "Réessaie cette question. Le premier résultat reste enregistré ; cet essai ne rapporte pas de points supplémentaires.",
  );
  if (panel)
    redraw(
      panel,
      correction(
        "learningRetry",
        html`<p class="panel-desc">${said}</p><p id="specialLearningRetryStatus" role="status" aria-live="polite"></p>`,
        understand(session),
        goOn(session),
      ),
    );
  fields[0]?.focus();
}

/** Returns true when the answer belonged to a retry. It has then been processed and does not count. */
export function handleSpecialLearningRetry(session: LearningSession, correct: boolean): boolean {
  if (!session._learningRetryActive || !specialLearningIsCurrent(session)) return false;
  const status = document.getElementById("specialLearningRetryStatus");
  const said = correct
    ? runtimeUi("✓ Tu as retrouvé la solution. Tu peux continuer.")
    : runtimeUi("Ce n’est pas encore la solution. Tu peux réessayer ou consulter l’explication.");
  if (status) redraw(status, renderUiLabel(said));
  session._validating = correct;
  if (correct) {
    session._learningRetryActive = false;
    // The found answer stays marked as right.
    session._learningReview!.reveal = undefined;
    // The text about the retry is removed to make space for the question. With the new id the answer field and the keypad are
    // hidden.
    status?.previousElementSibling?.remove();
    status?.parentElement?.setAttribute("id", "learningSolution" satisfies Correction);
    focusNext(status?.parentElement?.querySelector<HTMLElement>(".validate-btn"));
  }
  SFX[correct ? "correct" : "wrong"]();
  return true;
}

function continueSpecialLearning(session: LearningSession): void {
  if (!specialLearningIsCurrent(session)) return;
  stopWaiting(session);
  const { next } = session._learningReview!;
  session._learningReview = null;
  session._learningRetryActive = false;
  next();
}
