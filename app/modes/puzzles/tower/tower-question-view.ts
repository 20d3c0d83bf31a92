/*
 * Draws the question of a tower game and keeps the header in step with the session. The first
 * question builds the whole screen; later ones replace only the question part and then refresh the
 * header. The caller passes in `submit`, which is reached by the Enter key, the button and the
 * numpad alike, and `typedAnswer` gives back what stands in the field. The session is only read
 * here, apart from `unheard`, which is emptied once it has been announced.
 */
import { NIVEAUX } from "../../../core/catalogue/tables.ts";
import { IS_MOBILE_APP } from "../../../core/device.ts";
import { sentences } from "../../../core/language/joined-texts.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../../core/screen/actions.ts";
import { announce } from "../../../core/screen/announcer.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { buildNumpad } from "../../../core/screen/numpad.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { noteNewView } from "../../../core/screen/second-press.ts";
import { leaveForHome, leaveForMenu } from "../../session/session.ts";
import { buildTowerHtml } from "./tower-drawing.ts";
import { PROTECTED_FLOOR, TOUR_PARCOURS } from "./tower-paths.ts";
import type { TowerQuestion } from "./tower-questions.ts";
import { routeLine } from "./tower-route.ts";
import type { TowerSession } from "./tower-session.ts";

/**
 * Shared by the input, its label, the numpad and the two lookups in the page, so they must all use
 * this constant.
 */
const INPUT = "tourInput";

export const towerTitle = (): Markup => renderUiLabel(`🏗️ ${t("towerCalc")}`);

/**
 * Depends on the path alone, whether or not the floor has been reached. 0 means that the path has
 * no protected floor. What the player has secured so far is in `checkpointFloor`.
 */
export const protectedFloorOf = ({ parcours }: TowerSession): number =>
  parcours === "initiation" ? PROTECTED_FLOOR : 0;

/**
 * The raw text, not yet a number: empty if nothing was typed, undefined if no answer field is in
 * the page.
 */
export const typedAnswer = (): string | undefined => document.querySelector<HTMLInputElement>(`#${INPUT}`)?.value;

const heightOf = ({ floors, target }: TowerSession): string => `${floors}/${target}`;

function subtitleOf(session: TowerSession): string {
  const { niveau, parcours, questionNum, maxQuestions } = session;
  // Question 4 gives `Q4/30` on a path with 30 questions, and just `Q4` where `maxQuestions` is 0.
  const number = `Q${questionNum}${maxQuestions ? `/${maxQuestions}` : ""}`;
  const path = TOUR_PARCOURS[parcours].label();
  return `${NIVEAUX[niveau].label} · ${path} · ${t("sm_floor")} ${heightOf(session)} · ${number}`;
}

/** Updates the floor in the header, which must match the drawing. */
export function updateTowerHead(session: TowerSession): void {
  // Both elements must exist, so this may only be called while the game screen is shown.
  redraw(document.querySelector("#app .subtitle")!, html`${subtitleOf(session)}`);
  document.querySelector("#app .hero-badge")!.textContent = heightOf(session);
}

/** Only replaces the question, so that the tower stays on the screen. */
export function renderQuestionTour(session: TowerSession, question: TowerQuestion, submit: () => void): void {
  const { floors, target, questionNum } = session;
  // Building the markup already registers the actions of its buttons. Nothing else may be drawn
  // between this line and the moment the markup is put in the page.
  const content = questionMarkup(session, question, submit);
  // Missing for the first question, and also after a route was chosen, because that screen has
  // `.tower-routes` instead. The whole screen is then built again.
  const play = document.querySelector("#app .tower-play");
  if (play) {
    noteNewView();
    // Done first, because drawing another part removes the actions of elements that are not in the page yet. The line about the
    // protected floor stays, so that it is not read aloud with every question.
    redrawInPlace(play, content);
    updateTowerHead(session);
  } else
    renderScreen({
      kind: "game",
      title: towerTitle(),
      subtitle: subtitleOf(session),
      heroBadge: heightOf(session),
      accent: "hero-levels",
      navSection: "home",
      backAction: leaveForMenu,
      homeAction: leaveForHome,
      content: html`<section class="tfx-game-screen tower"><div class="tower-visual">${buildTowerHtml(floors, target, { checkpoint: protectedFloorOf(session) })}</div>
<div class="tower-play">${content}</div></section>`,
    });
  // Looked up only now, since the field comes from the markup that was just drawn.
  const field = document.querySelector<HTMLInputElement>(`#${INPUT}`)!;
  field.addEventListener("keydown", (event) => {
    // While an input method is composing text, Enter confirms the composition and must not send
    // the answer.
    if (event.key !== "Enter" || event.isComposing) return;
    event.preventDefault();
    submit();
  });
  field.focus({ preventScroll: true });
  const asked = { v0: floors, v1: target, v2: questionNum, v3: question.texte };
  // After the feedback the player already knows the floor, so only the question is announced.
  const next = runtimeUi("Question {v0}{v1} : {v2}", { v0: questionNum, v1: "", v2: question.texte });
  // Copied before it is emptied, so that the feedback is heard once and not again with the
  // following question.
  const { unheard } = session;
  session.unheard = "";
  // With feedback waiting, the announcement is that feedback and the question. Otherwise it also
  // gives the floor, as at the start of a game.
  announce(unheard ? sentences(unheard, next) : runtimeUi("Étage {v0} sur {v1}. Question {v2} : {v3}", asked));
}

function questionMarkup(session: TowerSession, { a, op, b, texte }: TowerQuestion, submit: () => void): Markup {
  // In the app the field is read-only and asks for no system keyboard, so digits come from the
  // numpad. The button for validating is left out there too.
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="numeric"`;
  const name = runtimeUi("Ta réponse à {v4}", { v4: texte });
  // Differs between a question and its practice try: question 4 has `4-false`, then `4-true`.
  const asked = `${session.questionNum}-${session.retrying}`;
  // `--len` is the length of the whole line on the screen: `12 + 7` has 6 characters, and ` = ?`
  // adds 4, which makes 10. The feedback element starts empty.
  return html`<div class="tower-lines">${routeLine(session)}${guardLine(session)}${
    session.retrying && html`<p>${runtimeUi("Entraînement : cet essai ne change pas ta tour.")}</p>`
  }</div>
<p class="question-text" data-key="${asked}" style="--len:${texte.length + 4}">${a} <span class="op">${op}</span> ${b} <span class="op">=</span> <span class="unknown">?</span></p>
<div class="tower-feedback"></div>
<div class="answer-row" data-key="${asked}"><label class="sr-only" for="${INPUT}">${name}</label><input class="form-input answer-input" id="${INPUT}" type="text" placeholder="?" aria-label="${name}" autocomplete="off" enterkeyhint="done" ${typing}>${
    !IS_MOBILE_APP &&
    html`<button type="button" class="validate-btn" aria-label="${runtimeUi("Valider la réponse")}" ${uiActionAttrs(submit)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`
  }</div>
${buildNumpad(INPUT, submit)}`;
}

/**
 * Returns false on paths without a protected floor, so the text chosen below is used for the
 * beginner's path only.
 */
function guardLine(session: TowerSession): Markup | false {
  const { checkpointFloor, checkpointUnsaved } = session;
  const kept = () =>
    checkpointUnsaved
      ? runtimeUi(
          "🔒 Palier 5 protégé pour cette partie. L’appareil n’a pas pu l’enregistrer : nouvel essai à la prochaine réponse.",
        )
      : runtimeUi("🔒 Palier 5 protégé et sauvegardé sur cet appareil.");
  // 0 means that the floor has not been secured yet. A game that starts at floor 5 has
  // `checkpointFloor` 5 from the beginning and shows the protected text at once.
  const said = checkpointFloor ? kept() : runtimeUi("Prochain palier protégé : 5 étages.");
  return protectedFloorOf(session) > 0 && html`<p role="status">${renderUiLabel(said)}</p>`;
}
