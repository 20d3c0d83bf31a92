// The optional question about a card. Its dialog is above the screen or reward that contains the card's button. It only reads
// the record.

import { sentences } from "../../core/language/joined-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { loadData } from "../../core/record/storage.ts";
import { addToPage, redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import type { CardDef } from "./card-def.ts";
import { type CardLearningQuestion, getOwnedCardLearningDefinition } from "./card-questions.ts";
import { getCardLearningUiPresentation } from "./card-translations.ts";
import {
  cardFrenchContentNoticeHTML,
  cardFrenchLanguageAttr,
  cardTextHTML,
  cardUiDefinition,
  cardUiRender,
  cardUiText,
} from "./card-ui.ts";

/**
 * The state of the one open dialog. Selecting, checking and retrying change this object in place
 * and then redraw from it.
 */
interface CardLearningDialogState {
  card: CardDef;
  question: CardLearningQuestion;
  /** The player who opened the dialog. */
  ownerId: string;
  /**
   * A position in `choices`, from 0. Compare it with null, never by truthiness, because 0 is the
   * first answer.
   */
  selected: number | null;
  /**
   * While true, another selection or check is refused. Only a retry sets it back to false.
   */
  checked: boolean;
  dialog: HTMLDialogElement;
  /** The dialog closes when this element is removed from the page. */
  source: Element | null;
  onClose: (() => void) | undefined;
  /**
   * What had the focus just before the dialog opened. It gets the focus back only if it is still
   * on the page.
   */
  returnFocus: Element | null;
}

/**
 * Null means that no dialog is open. There is never more than one, because opening closes the
 * previous one first.
 */
let _cardLearningDialogState: CardLearningDialogState | null = null;

/** Returns nothing for a card without a question. With `drop`, the caller handles the click itself. */
export function cardLearningButtonHTML(card: CardDef, { drop = false } = {}): Markup {
  // Ownership counts too: a card with a question but a count of 0 gets no button.
  if (!getOwnedCardLearningDefinition(card.id)) return NOTHING;
  const label = drop
    ? cardUiText("learn.button", "Petit défi")
    : cardUiText("learn.optional", "Petit défi · facultatif");
  const click = drop
    ? html`data-card-learning-open="${card.id}"`
    : uiActionAttrs(() => openCardLearningQuestion(card.id));
  return html`<button type="button" class="mini-action-btn" ${click}>${renderUiIcon("hint")}${label}</button>`;
}

/**
 * Returns false if the card is not owned, has no question, or there is no player. An already open
 * dialog then stays, because it is closed only after these checks. The state must be set before
 * the first drawing, which reads it.
 */
export function openCardLearningQuestion(
  cardId: string,
  { source = null, onClose }: { source?: Element | null; onClose?: () => void } = {},
): boolean {
  const data = loadData();
  const definition = getOwnedCardLearningDefinition(cardId, data);
  const ownerId = data.profile.playerId;
  if (!definition || !ownerId) return false;
  // Without this, the new state would replace the old one and leave the earlier dialog on the
  // page. The earlier dialog's `onClose` runs here.
  closeCardLearningQuestion({ restoreFocus: false });

  // Must be read before `showModal`, which moves the focus into the dialog.
  const returnFocus = document.activeElement;
  const dialog = addToPage(
    html`<dialog class="dialog card-learning-dialog" aria-modal="true" aria-labelledby="cardLearningTitle"></dialog>`,
  ) as HTMLDialogElement;
  _cardLearningDialogState = {
    ...definition,
    ownerId,
    selected: null,
    checked: false,
    dialog,
    onClose,
    returnFocus,
    // The last element is the screen. A reminder may be before it for some seconds.
    source: source ?? document.querySelector("#app > :last-child"),
  };
  // The browser can ask to close a modal dialog itself. Left alone, it would hide the element but
  // keep the state and the window listeners, so the request goes through the common closing
  // function.
  dialog.addEventListener("cancel", (event) => {
    event.preventDefault();
    closeCardLearningQuestion();
  });
  dialog.showModal();
  window.addEventListener("keydown", onKey, true);
  window.addEventListener("storage", onStorage);
  return renderCardLearningQuestion();
}

/**
 * The single way out for buttons, keys, outdated dialogs and a newly opened question. Returns
 * false when nothing is open, so a second call is harmless.
 */
export function closeCardLearningQuestion({ restoreFocus = true } = {}): boolean {
  const closing = _cardLearningDialogState;
  if (!closing) return false;
  // Must come before the state is cleared: without a state, the check would answer false and the
  // focus would never return.
  const giveBack = restoreFocus && isCardLearningDialogCurrent();
  // Cleared before the rest, so that a nested call finds nothing to close and `onClose` runs once.
  // It also lets `onClose` open another question without losing the new state.
  _cardLearningDialogState = null;
  // The capture flag must match the one used when adding, or the listener would stay on the
  // window.
  window.removeEventListener("keydown", onKey, true);
  window.removeEventListener("storage", onStorage);
  closing.dialog.close();
  closing.dialog.remove();
  if (giveBack && closing.returnFocus instanceof HTMLElement && closing.returnFocus.isConnected)
    closing.returnFocus.focus({ preventScroll: true });
  // Comes last, so the caller finds the dialog gone and the focus already settled.
  closing.onClose?.();
  return true;
}

/** Whether the player, the card and the element that opened the dialog are still the same. */
function isCardLearningDialogCurrent(): boolean {
  if (!_cardLearningDialogState) return false;
  const { ownerId, source, card } = _cardLearningDialogState;
  const data = loadData();
  // A missing source does not make the dialog outdated: `null?.isConnected` is undefined, which
  // differs from false. Only an element that has left the page does.
  return (
    data.profile.playerId === ownerId &&
    source?.isConnected !== false &&
    getOwnedCardLearningDefinition(card.id, data) !== null
  );
}

/** Returns the open dialog, or closes it if it is outdated. */
function currentDialog(): CardLearningDialogState | null {
  // Every handler starts here and stops on null, so an outdated dialog closes at the next key,
  // click or storage event instead of acting for the wrong player or card.
  if (isCardLearningDialogCurrent()) return _cardLearningDialogState;
  closeCardLearningQuestion({ restoreFocus: false });
  return null;
}

function onStorage({ key }: StorageEvent): void {
  // The key is null when another window clears the whole storage.
  if (key === "tallyfox_data" || key === null) currentDialog();
}

/** Runs before the key handlers of the screen behind the dialog. */
function onKey(event: KeyboardEvent): void {
  const dialog = currentDialog()?.dialog;
  // During text composition, Escape and Tab belong to the input method.
  if (!dialog || event.isComposing) return;
  if (event.key === "Escape") {
    event.preventDefault();
    event.stopImmediatePropagation();
    closeCardLearningQuestion();
  } else if (event.key === "Tab") {
    // Collected at each Tab because the list changes: the check button is disabled until an answer
    // is chosen, and the answers are disabled after the check. Controls without a box on the page
    // are left out.
    const controls = [...dialog.querySelectorAll<HTMLElement>("button:enabled, summary")].filter(
      (control) => control.getClientRects().length > 0,
    );
    const place = controls.indexOf(document.activeElement as HTMLElement);
    const last = controls.length - 1;
    // The browser moves the focus itself except at the edges. Before a choice, the close button,
    // the summary, three answers and the skip button have places 0 to 5: Tab at 5 goes to 0,
    // Shift+Tab at 0 goes to 5. The title and the feedback are not in the list, so their place is
    // -1 and they also go to an edge.
    if (place >= 0 && place !== (event.shiftKey ? 0 : last)) return;
    event.preventDefault();
    controls[event.shiftKey ? last : 0]?.focus();
  }
}

// ------------------------------------------------------------------ answering

function selectCardLearningAnswer(index: number): boolean {
  const dialogState = currentDialog();
  if (!dialogState || dialogState.checked) return false;
  dialogState.selected = index;
  // Positions start at 0 but `nth-child` at 1, so answer 1 is `nth-child(2)`. The focus is set on
  // the chosen answer again after the redraw.
  return renderCardLearningQuestion(`.card-answer:nth-child(${index + 1})`);
}

/**
 * False means either a wrong answer or that no check took place.
 */
function verifyCardLearningAnswer(): boolean {
  const dialogState = currentDialog();
  if (!dialogState || dialogState.checked || dialogState.selected === null) return false;
  // Set before drawing, because the markup derives the verdict from it.
  dialogState.checked = true;
  renderCardLearningQuestion(".card-feedback");
  return dialogState.selected === dialogState.question.answer;
}

function retryCardLearningQuestion(): boolean {
  const dialogState = currentDialog();
  if (!dialogState) return false;
  // The question and the order of its answers stay the same; only the player's attempt is
  // forgotten.
  Object.assign(dialogState, { selected: null, checked: false });
  return renderCardLearningQuestion();
}

// ------------------------------------------------------------------ drawing

function renderCardLearningQuestion(focus = "#cardLearningTitle"): boolean {
  const dialogState = currentDialog();
  if (!dialogState) return false;
  const { dialog } = dialogState;
  // Read before the redraw, which would otherwise fold the card's text that the player is reading.
  // On the first drawing there is no such element, hence false.
  const loreIsOpen = dialog.querySelector("details")?.open ?? false;
  redraw(
    dialog,
    cardUiRender(() => cardLearningMarkup(dialogState, loreIsOpen)),
  );
  dialog.querySelector<HTMLElement>(focus)?.focus();
  return true;
}

function cardLearningMarkup(dialogState: CardLearningDialogState, loreIsOpen: boolean): Markup {
  const { selected, checked } = dialogState;
  const card = cardUiDefinition(dialogState.card);
  const question = getCardLearningUiPresentation(card.id, dialogState.question);
  const cardLanguage = cardFrenchLanguageAttr(card);
  const language = cardFrenchLanguageAttr(question);
  // False until the check, then "right" or "wrong". For card 01 the right position is 1, so a
  // checked selection of 0 gives "wrong". Translated answers must keep their order, since only
  // positions are compared.
  const verdict = checked && (selected === question.answer ? "right" : "wrong");

  const choices = question.choices.map((choice, position) => {
    const isSelected = position === selected;
    // Only the selected answer is marked. After a wrong one, the right answer gets no mark.
    const mark = isSelected && verdict && html`data-answer="${verdict}"`;
    return html`<button type="button" class="card-answer" aria-pressed="${String(isSelected)}" ${aloud(choice, language)} ${mark} ${checked && "disabled"} ${uiActionAttrs(() => selectCardLearningAnswer(position))}><span class="card-answer-letter" aria-hidden="true">${"ABC"[position]}</span><span${language}>${cardTextHTML(choice)}</span>${mark && verdictMark(verdict)}</button>`;
  });

  return html`<div class="card-learning-top"><p class="panel-kicker">${cardUiText("learn.kicker", "Facultatif · sans points ni pénalité")}</p>
<button type="button" class="icon-btn" aria-label="${cardUiText("learn.closeAria", "Fermer le petit défi")}" ${uiActionAttrs(() => closeCardLearningQuestion())}>${renderUiIcon("close")}</button></div>
<h2 id="cardLearningTitle" tabindex="-1">${cardUiText("learn.button", "Petit défi")}</h2>
${cardFrenchContentNoticeHTML(question)}
<p class="card-learning-name"${cardLanguage}>${cardTextHTML(card.name)}</p>
<details class="fold" ${loreIsOpen && "open"}><summary>${cardUiText("learn.reread", "Relire la carte")}</summary><p${cardLanguage}>${cardTextHTML(card.lore)}</p></details>
<h3 id="cardLearningPrompt"${language} ${aloud(question.prompt, language)}>${cardTextHTML(question.prompt)}</h3>
<div class="card-answers" role="group" aria-labelledby="cardLearningPrompt">${choices}</div>
${verdict ? feedback(verdict, question, language) : html`<p class="panel-desc">${cardUiText("learn.instructions", "Choisissez une réponse, puis vérifiez. Vous pouvez aussi passer.")}</p>`}
<div class="network-actions">${mainButton(verdict, selected)}
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => closeCardLearningQuestion())}>${verdict ? cardUiText("close", "Fermer") : cardUiText("learn.skip", "Passer pour le moment")}</button></div>`;
}

/**
 * The spoken form of a calculation. Texts without a translation stay French and have no spoken form in the player's language.
 */
function aloud(text: string, language: Markup): Markup | false {
  const said = spokenMaths(text);
  return said !== text && !language.markup && html`aria-label="${said}"`;
}

type Verdict = "right" | "wrong";

/**
 * Shows a cross for anything but "right", so it must be used only once there is a verdict, as the
 * answers do.
 */
const verdictMark = (verdict: Verdict | false): Markup =>
  html`<span class="verdict-mark">${renderUiIcon(verdict === "right" ? "check" : "close")}</span>`;

/** Does not name the right answer, because the player can find it on the card. */
function feedback(verdict: Verdict, { explanation }: CardLearningQuestion, language: Markup): Markup {
  const [title, next] =
    verdict === "right"
      ? [
          cardUiText("learn.correct", "Oui, c’est bien cela !"),
          cardUiText("learn.correctNext", "Vous pouvez revenir à votre collection ou rejouer ce petit défi."),
        ]
      : [
          cardUiText("learn.rereadFeedback", "Prenez le temps de relire la carte."),
          cardUiText("learn.retryNext", "Vous pouvez essayer à nouveau. Rien n’est retiré de votre collection."),
        ];
  // The element gets the focus, and a status has no accessible name of its own.
  const said = spokenMaths(sentences(title, explanation, next));
  return html`<div class="card-feedback" data-answer="${verdict}" role="status" aria-live="polite" tabindex="-1" aria-label="${said}"><strong>${title}</strong><p${language}>${cardTextHTML(explanation)}</p><p class="panel-desc">${next}</p></div>`;
}

/**
 * One place, two roles: it checks until there is a verdict, then starts again. Both later labels
 * lead to the same retry, after a right answer as after a wrong one.
 */
function mainButton(verdict: Verdict | false, selected: number | null): Markup {
  if (!verdict)
    return html`<button type="button" class="validate-btn" ${selected === null && "disabled"} ${uiActionAttrs(verifyCardLearningAnswer)}>${cardUiText("verify", "Vérifier")}</button>`;
  const label =
    verdict === "right" ? cardUiText("learn.replay", "Rejouer le petit défi") : cardUiText("retry", "Réessayer");
  return html`<button type="button" class="validate-btn" ${uiActionAttrs(retryCardLearningQuestion)}>${label}</button>`;
}
