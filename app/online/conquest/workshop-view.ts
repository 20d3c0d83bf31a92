// The panel beside the board: the calculation for the cell that the camp has chosen.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { ConquestOperation } from "../../rules/conquest/conquest-levels.ts";
import { ConquestRules } from "../../rules/conquest/conquest-rules.ts";
import type { ConquestOwnPart, ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { RoomClient } from "../client/room-client.ts";
import { conquestPlayerName } from "./camps.ts";
import {
  conquestCombine,
  conquestCommand,
  conquestSelectOperation,
  conquestSelectToken,
  stepInWords,
  tokenLabel,
} from "./conquest-moves.ts";
import type { ConquestSession } from "./conquest-session.ts";
import { lastRoundInShort, sumOf } from "./reveal-view.ts";

/**
 * The names are functions, so the text is looked up at each drawing and not once at loading. The
 * keys are the typographic signs: "−" is not the hyphen of the keyboard. A sign without an entry
 * is used as its own label.
 */
const OPERATION_NAMES: Readonly<Record<ConquestOperation, () => string>> = {
  "+": () => runtimeUi("Addition"),
  "−": () => runtimeUi("Soustraction"),
  "×": () => runtimeUi("Multiplication"),
  "÷": () => runtimeUi("Division"),
};

/**
 * All panels of the workshop go through here. The kind becomes the data-key that tells one panel
 * from another, and tabindex -1 lets a script move the focus to the heading without adding it to
 * the tab order.
 */
const panel = (kind: string, heading: string | Markup, content: Markup): Markup =>
  html`<section class="conquest-work" data-key="${kind}"><h2 tabindex="-1">${heading}</h2>${content}</section>`;

function waiting({ room }: ConquestSession): Markup {
  // The last step holds the whole calculation: after 2 + 4 = 6 and (2 + 4) × 3 = 18, only the
  // second is shown. Without a calculation the paragraph stays empty.
  const last = room.me.calculation?.steps.at(-1);
  return panel(
    "waiting",
    html`${renderUiIcon("check-circle")} ${runtimeUi("Conquête validée !")}`,
    html`<p class="conquest-made num">${last && sumOf(last.expression, last.value)}</p>
<p>${runtimeUi("Votre choix reste caché jusqu’à la résolution. Vous pouvez observer le plateau et préparer votre prochain trajet.")}</p>
<p class="panel-desc" role="status">${runtimeUi("En attente de l’autre camp ou de la fin de la manche.")}</p>`,
  );
}

/**
 * Shown while no cell is chosen. It is the place for the short account of the last round, which
 * adds nothing when lastRound is null.
 */
const choosing = (session: ConquestSession): Markup =>
  panel(
    "choosing",
    runtimeUi("Votre prochain coup"),
    html`<p class="conquest-lead">${runtimeUi("Choisissez une case accessible du plateau. Vous verrez son objectif et les nombres disponibles.")}</p>
${lastRoundInShort(session.room.lastRound)}
<p class="panel-desc">${sentences(runtimeUi("Une case doit toucher votre territoire par un côté. Les bases ne comptent pas dans l’alignement."), runtimeUi("Vous pouvez changer de case avant le premier calcul."))}</p>`,
  );

/** The points that the camp gets if it wins the cell. */
function preview({ room }: ConquestSession): Markup {
  const { board, me, alignmentBonus } = room;
  // The value comes from the rules and the current board, so this view does no scoring itself. The
  // camp's present alignment bonus is passed along with the selected cell.
  const { points, alignmentBonus: bonus } = ConquestRules.previewCapture(
    board,
    me.team,
    me.selectedCell,
    alignmentBonus[me.team],
  );
  // The points already include the bonus, so the text only mentions it and nothing is added here.
  const text = bonus
    ? runtimeUi("Ce coup peut rapporter {n} {n|point|points} : alignement +3 inclus, si votre camp remporte la case.", {
        n: points,
      })
    : runtimeUi("Ce coup peut rapporter {n} {n|point|points}, si votre camp remporte la case.", { n: points });
  return html`<p class="conquest-worth" data-bonus="${bonus}"><b class="num" aria-hidden="true">+${points}</b><span>${text}</span></p>`;
}

/** An absent partner. The player then makes both steps. */
const absentPartner = ({ players, me }: ConquestRoomView) =>
  players.find(({ id, team, away }) => away && team === me.team && id !== me.playerId);

/**
 * Concerns the player in person, unlike absentPartner, which looks for someone else of the same
 * camp.
 */
const isLeftOut = ({ players, me }: ConquestRoomView): boolean =>
  players.some(({ id, away }) => away && id === me.playerId);

/**
 * Turns the player's part in the room into one sentence. The order of the cases matters, since
 * several can hold at the same time.
 */
function whoActs({ room }: ConquestSession): string {
  const { canStep, calculation, actorId } = room.me;
  const absent = absentPartner(room);
  // The partner's absence is mentioned only if this player can act; otherwise the text would
  // promise steps that the buttons refuse.
  if (canStep && absent)
    return runtimeUi("{name} n’est plus là : vous réalisez les deux étapes.", { name: shownName(absent.name) });
  if (canStep) return runtimeUi("À vous de construire cette étape.");
  // With one number left there is no step to make. This is tested before the actor is named, or
  // the text would ask somebody for a step that does not exist.
  if (calculation?.tokens.length === 1) return runtimeUi("Votre construction est terminée.");
  return runtimeUi("C’est à {name} de réaliser cette étape.", { name: conquestPlayerName(room, actorId) });
}

function tokens(session: ConquestSession): Markup {
  // The calculation must exist here. building, the only caller, is reached only after
  // renderConquestWorkshop has checked it.
  const { calculation, canStep } = session.room.me;
  // The order is 0 for a number that is not selected, 1 for the first and 2 for the second, since
  // indexOf gives -1 when nothing is found. The selection holds ids and not values, so two equal
  // numbers remain distinct. The order is shown because it changes a subtraction or a division.
  return html`<div class="conquest-tokens" role="group" aria-label="${runtimeUi("Nombres disponibles")}">${calculation!.tokens.map(
    ({ id, value }) => {
      const order = session.tokenSelection.indexOf(id) + 1;
      return html`<button type="button" class="tile num" data-key="${id}" data-conquest-token="${id}" aria-pressed="${String(order > 0)}" aria-label="${tokenLabel(value, order)}" ${!canStep && "disabled"} ${uiActionAttrs(() => conquestSelectToken(session, id))}>${value}<small data-drawn="${order || ""}"></small></button>`;
    },
  )}</div>`;
}

function operations(session: ConquestSession, offered: readonly ConquestOperation[]): Markup {
  // The chosen sign lives in the session and may not be among those offered for this cell. It is
  // then replaced by the first one offered, so the list must not be empty. This runs before the
  // buttons are built, because aria-pressed compares each sign with it.
  if (!offered.includes(session.operation)) session.operation = offered[0]!;
  const { canStep } = session.room.me;
  return html`<div class="conquest-operations" role="group" aria-label="${runtimeUi("Opération")}">${offered.map(
    (sign) =>
      html`<button type="button" class="tile" data-conquest-operation="${sign}" aria-pressed="${String(sign === session.operation)}" aria-label="${OPERATION_NAMES[sign]?.() ?? sign}" ${!canStep && "disabled"} ${uiActionAttrs(() => conquestSelectOperation(session, sign))}>${sign}</button>`,
  )}</div>`;
}

/** The next useful action is the only large button. */
function nextButton(session: ConquestSession, { canCommit, canStep, calculation }: ConquestOwnPart): Markup {
  const reset = () => conquestCommand(session, RoomClient.resetConquest);
  const restart = runtimeUi("Recommencer le calcul");
  // Tested first, because a calculation that can be validated also has just one number left and
  // would otherwise get the restart button.
  if (canCommit)
    return html`<button type="button" class="validate-btn" data-key="commit" ${uiActionAttrs(() => conquestCommand(session, RoomClient.commitConquest))}>${renderUiIcon("flag")}${runtimeUi("Valider la conquête")}</button>`;
  // One number is left and it cannot be validated, so starting again is the only move offered
  // here.
  if (calculation?.tokens.length === 1)
    return html`<button type="button" class="validate-btn" data-key="reset" ${uiActionAttrs(reset)}>${renderUiIcon("replay")}${restart}</button>`;
  // A step takes exactly two numbers and the right to act. Until then the button is visible but
  // disabled, so the player can see what comes next.
  const isReady = canStep && session.tokenSelection.length === 2;
  return html`<button type="button" class="validate-btn" data-key="step" data-conquest-step ${!isReady && "disabled"} ${uiActionAttrs(() => conquestCombine(session))}>${runtimeUi("Calculer cette étape")}</button>`;
}

/**
 * Draws the calculation in progress. Puzzle and calculation must both be set, which
 * renderConquestWorkshop checks before it calls this; the non-null assertions below depend on it.
 */
function building(session: ConquestSession): Markup {
  const { me } = session.room;
  const { puzzle, calculation, canCommit } = me;
  // Each step replaces two numbers with their result, so the three numbers become two and then
  // one. The length of this list therefore tells how far the calculation has come.
  const { steps, tokens: left } = calculation!;
  // With a target of 18, a single remaining 14 is wrong, while 14 next to another number is just
  // an intermediate state.
  const isWrong = left.length === 1 && left[0]!.value !== puzzle!.target;
  const reset = () => conquestCommand(session, RoomClient.resetConquest);
  // After two steps the sum would be 3, and the text would read "3 / 2" without the limit.
  const number = Math.min(steps.length + 1, 2);
  // While several numbers are left, the panel shows tiles, signs, the sum being formed and the
  // steps made. With one left, the final sum takes their place. The small restart button appears
  // after a first step, but not for a wrong result, because nextButton then offers the same action
  // as the large button.
  return panel(
    "building",
    html`<span>${runtimeUi("Objectif")}</span> <b class="num">${puzzle!.target}</b>`,
    html`${preview(session)}
<p class="conquest-turn" role="status">${sentences(runtimeUi("Étape {number} / 2", { number }), whoActs(session))}</p>
<div class="conquest-numbers">${left.length > 1 ? html`${tokens(session)}${operations(session, puzzle!.operations)}` : html`<p class="conquest-made num" data-answer="${canCommit ? "right" : "wrong"}">${sumOf(steps.at(-1)!.expression, steps.at(-1)!.value)}</p>`}
<p role="status">${isWrong && runtimeUi("Ce résultat ne correspond pas encore à l’objectif. Recommencez pour chercher un autre chemin.")}</p></div>
<div class="conquest-actions">${left.length > 1 && html`<p class="conquest-sum num" data-conquest-sum aria-hidden="true">${stepInWords(session)}</p>`}${nextButton(session, me)}${steps.length > 0 && !isWrong && html`<button type="button" class="icon-btn" aria-label="${runtimeUi("Recommencer le calcul")}" title="${runtimeUi("Recommencer le calcul")}" ${uiActionAttrs(reset)}>${renderUiIcon("replay")}</button>`}</div>
<ol class="conquest-steps num">${left.length > 1 && steps.map(({ expression, value }) => html`<li>${sumOf(expression, value)}</li>`)}</ol>
<p class="panel-desc conquest-help">${runtimeUi("Utilisez les trois nombres une seule fois. Les divisions doivent tomber juste. Sélectionnez deux nombres dans l’ordre du calcul.")}</p>`,
  );
}

/**
 * For a player who is marked as away and whose camp has not validated yet. It offers no controls,
 * since the partner finishes the round.
 */
const returning = (): Markup =>
  panel(
    "returning",
    runtimeUi("Vous revoilà !"),
    html`<p class="conquest-lead" role="status">${runtimeUi("Votre partenaire termine cette manche. Vous jouez de nouveau dès la prochaine.")}</p>`,
  );

/**
 * Chooses one panel from the player's own part of the room. It keeps no state of its own, so each
 * drawing decides again.
 */
export function renderConquestWorkshop(session: ConquestSession): Markup {
  const { committed, puzzle, calculation } = session.room.me;
  // A validated choice takes precedence: a returning player whose camp has already committed sees
  // the waiting panel.
  if (isLeftOut(session.room) && !committed) return returning();
  if (committed) return waiting(session);
  // A puzzle and a calculation exist once a cell is chosen. If either is missing, the player is
  // asked to choose one.
  return puzzle && calculation ? building(session) : choosing(session);
}
