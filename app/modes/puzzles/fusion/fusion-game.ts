// The screen of an expedition. It is drawn once, and every move changes it in place.

import { NIVEAUX, type Niveau } from "../../../core/catalogue/tables.ts";
import { IS_MOBILE_APP } from "../../../core/device.ts";
import { labelled, sentences } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { redraw, uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { buildNumpad } from "../../../core/screen/numpad.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { noteNewView } from "../../../core/screen/second-press.ts";
import { bringIntoView } from "../../../core/screen/shared-height.ts";
import { SFX } from "../../../game/sound/sfx.ts";
import { menuHubTraining } from "../../../home/pages/catalogue.ts";
import { type FusionOperation, fusionGuardianDescription, fusionMode } from "../../../rules/puzzles/fusion-rules.ts";
import { sayStep } from "../../session/aloud.ts";
import { asksFirst, leaveForHome, specialModeSessionOwned } from "../../session/session.ts";
import { answerWithEnter } from "../answer-with-enter.ts";
import { fusionMoveFocus, fusionTiles } from "./fusion-board-view.ts";
import { fusionCompanion, fusionCompanionMarkup, fusionCompanionUiName } from "./fusion-companions.ts";
import { FUSION_GUARDIANS, guardianPicture } from "./fusion-guardians.ts";
import { FUSION_POWERS, type FusionPower, fusionPowerText } from "./fusion-powers.ts";
import { type FusionEffect, type FusionExpedition, saveFusionCheckpoint } from "./fusion-session.ts";
import {
  chooseFusionPower,
  confirmFusionMove,
  fusionSelectedCalculation,
  hintFusionTarget,
  isBlockedAttack,
  offeredPowers,
  selectFusionOperation,
  selectFusionTile,
  useFusionPower,
  validateFusionAnswer,
} from "./fusion-turns.ts";

/** Turns a move of the player into an action for a button. */
type Step = (act: (session: FusionExpedition) => boolean, keepsFocus?: boolean) => () => void;

const ANSWER = "fusionAnswer";

/**
 * Each move of the player goes through `step`, which checks the session, performs the move, plays
 * its sound and then either finishes or redraws. The functions that build the markup receive
 * `step` as an argument, so buttons, tiles and keys share this one path.
 */
export function openFusionGame(session: FusionExpedition, finish: () => unknown): void {
  const step: Step =
    (act, keepsFocus = false) =>
    () => {
      // The move itself is tested last, so it cannot change a session that has finished or is no
      // longer owned. A move that returns false ends here, without a sound or a redraw.
      if (session._finished || !specialModeSessionOwned(session) || !act(session)) return;
      // These are read after the move, which may have set them, and before `show`, because drawing
      // clears `effect`.
      const { effect, endReason } = session;
      // An attack and a plain fusion sound the same. A power makes no sound here.
      if (effect && effect.kind !== "power") SFX[effect.kind === "error" ? "wrong" : "correct"]();
      // The last move is not redrawn; `finish` takes over from here.
      if (endReason) return void finish();
      show(session, step, keepsFocus);
    };
  renderScreen({
    kind: "game",
    title: runtimeUi("Fusion Glimmerkins"),
    subtitle: subtitleOf(session),
    heroBadge: runtimeUi("Votre expédition"),
    accent: "hero-series",
    navSection: "home",
    backAction: asksFirst(() => menuHubTraining()),
    homeAction: leaveForHome,
    content: html`<section class="tfx-game-screen fusion" data-mode="${fusionMode(session)}">${gameContent(session, step)}</section>`,
  });
  // The listeners are on the section itself. Later moves only redraw its content, so they are
  // added once and last for the whole expedition.
  const screen = document.querySelector<HTMLElement>(".fusion")!;
  screen.addEventListener("keydown", answerWithEnter);
  screen.addEventListener("keydown", (event) => {
    // `answerWithEnter` was added first, so a key that it has already handled is skipped here.
    // Browser shortcuts with Ctrl, Meta or Alt are left alone too.
    if (event.defaultPrevented || event.ctrlKey || event.metaKey || event.altKey) return;
    // In the answer field, the arrows and signs belong to the text being typed.
    if (event.target instanceof HTMLInputElement) return;
    const operation = SIGNS[event.key];
    if (operation) step((now) => selectFusionOperation(now, operation))();
    // For a sign, the `||` stops before `fusionMoveFocus`, so one key never chooses an operation
    // and moves the focus as well.
    if (operation || fusionMoveFocus(event)) event.preventDefault();
  });
  giveFocus();
  sayTarget(session);
}

/** Reads the new target aloud. The status line has already announced the result of the last move. */
function sayTarget({ target, phase, phaseChoice }: FusionExpedition): void {
  const asked = labelled(runtimeUi("Cible à atteindre"), target);
  const screen = document.querySelector(".fusion")!;
  // During the choice of a power the text is empty, because no target is to be reached until the
  // next guardian starts.
  sayStep(screen, "", phaseChoice ? "" : sentences(FUSION_GUARDIANS[phase]!.name(), asked));
}

/** The signs of a keyboard. */
const SIGNS: Readonly<Record<string, FusionOperation>> = {
  "+": "+",
  "-": "−",
  "*": "×",
  x: "×",
  "/": "÷",
  ":": "÷",
};

function show(session: FusionExpedition, step: Step, keepsFocus: boolean): void {
  const screen = document.querySelector(".fusion");
  if (!screen) return;
  // This has to be read before the redraw. Afterwards the page would already match `phaseChoice`,
  // and the change of view would go unnoticed.
  const wasChoice = screen.querySelector(".fusion-choice > *") !== null;
  redrawInPlace(screen, gameContent(session, step));
  // The subtitle is outside the `.fusion` section but contains the number of the guardian, so it
  // needs its own redraw.
  redraw(document.querySelector("#app .subtitle")!, html`${subtitleOf(session)}`);
  // The choice of a power and the board replace each other, so the page scrolls to the top.
  if (wasChoice !== session.phaseChoice) {
    noteNewView();
    window.scrollTo({ top: 0, left: 0, behavior: "instant" });
  }
  // Even a move that keeps the focus needs a new place for it when the focused element was
  // removed, since the browser then falls back to the body.
  if (!keepsFocus || document.activeElement === document.body) giveFocus();
  sayTarget(session);
}

/** Focuses the element for the next step, or a tile when the player has to choose one. */
function giveFocus(): void {
  // The order is the priority: a failed save first, then the powers, then the answer. Disabled
  // controls do not count, so while the powers are locked by a failed save the focus goes to the
  // retry button.
  const next = [".fusion-retry", ".fusion-choice", ".fusion-answer"]
    .map((place) => document.querySelector<HTMLElement>(`${place} :is(button, input):not(:disabled)`))
    .find(Boolean);
  const isOnBoard = document.activeElement?.matches(".fusion-tile");
  const tile = (marks: string) => document.querySelector<HTMLElement>(`.fusion-tile${marks}:not(:disabled)`);
  // With nothing to press or fill in, a player who is already on a tile stays there. Otherwise the
  // tile that has just changed is preferred, then the first one that is not empty.
  const target = next ?? (isOnBoard ? null : (tile(".is-new") ?? tile("")));
  // The focus must not scroll the page itself, because `bringIntoView` takes care of that on the
  // next line.
  target?.focus({ preventScroll: true });
  bringIntoView(next);
}

// ---- screen

const guardianNumber = ({ phase }: FusionExpedition): string =>
  runtimeUi("Gardien {number} / 3", { number: phase + 1 });

const subtitleOf = (session: FusionExpedition): string =>
  [
    guardianNumber(session),
    NIVEAUX[session.niveau as Niveau].label,
    session.difficulty === "defi" ? runtimeUi("Défi") : runtimeUi("Découverte"),
  ].join(" · ");

/** Optional parts have a wrapper that is always present, so that redrawing does not replace the other parts. */
function gameContent(session: FusionExpedition, step: Step): Markup {
  const { effect, repairNotice, phaseChoice, checkpointSaveFailed, target } = session;
  // The notice is added to the message and then cleared, or each redraw would add it again.
  // `effect` is cleared as well, but the local copy taken above still serves this drawing, so its
  // animation and mark belong to one drawing only.
  if (repairNotice) session.message += ` ${repairNotice}`;
  Object.assign(session, { effect: undefined, repairNotice: undefined });
  // It returns true after a failure too, so the screen is redrawn in both cases, but only a
  // successful save changes the message.
  const retry = step((now) => {
    if (saveFusionCheckpoint(now)) now.message = runtimeUi("C’est enregistré. Vous pouvez continuer.");
    return true;
  });
  // A fusion that is not an attack gets no mark, although `step` plays the sound of a correct
  // answer for it.
  const verdicts = { attack: "right", error: "wrong", fusion: "", power: "" } as const;
  // In this case the message is about the device, not about the calculation.
  const verdict = checkpointSaveFailed ? "refused" : effect ? verdicts[effect.kind] : "";
  // The mark is only shown until the next move. It is beside the message, because a change inside the message would be read
  // aloud again.
  const icons = { right: "check", wrong: "close", refused: "warning" } as const;

  return html`${route(session)}
${battle(session, effect)}
${figures(session)}
<p class="fusion-goal"><span>${renderUiIcon("target")}${runtimeUi("Cible à atteindre")}</span><b data-key="${target}">${target}</b><small>${runtimeUi("Deux tuiles, une combinaison.")}</small></p>
<p class="fusion-rule">${fusionGuardianDescription(session)}</p>
<div class="fusion-retry">${checkpointSaveFailed && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(retry)}>${renderUiIcon("refresh")}${runtimeUi("Réessayer la sauvegarde locale")}</button>`}</div>
<p class="fusion-status" data-answer="${verdict}"><span class="fusion-mark">${verdict && html`<span class="verdict-mark">${renderUiIcon(icons[verdict])}</span>`}</span><span role="status"><span data-key="${session.answeredCount}">${session.message}</span></span></p>
<div class="fusion-choice">${phaseChoice && powerChoice(session, step)}</div>
<div class="fusion-board">${!phaseChoice && boardPanel(session, effect, step)}</div>
<div class="fusion-command">${!phaseChoice && commandPanel(session, step)}</div>`;
}

function route({ phase, phaseChoice }: FusionExpedition): Markup {
  const steps = [runtimeUi("Explorer"), runtimeUi("Combiner"), runtimeUi("Maîtriser")];
  return html`<ol class="fusion-route" aria-label="${runtimeUi("Progression de l’expédition")}">${steps.map(
    (name, i) => {
      const isDone = i < phase || (i === phase && phaseChoice);
      return html`<li class="${isDone && "is-done"}" ${i === phase && html`aria-current="step"`}><span class="num">${isDone ? renderUiIcon("check") : i + 1}</span>${name}</li>`;
    },
  )}</ol>`;
}

function battle(session: FusionExpedition, effect: FusionEffect | undefined): Markup {
  const { phase, phaseHits, phaseChoice, companionId, hits } = session;
  const companion = fusionCompanion(companionId);
  // A guardian falls after three hits. With `phaseHits` 2, one attack is left, so pips 2 and 3 are
  // drawn as lost.
  const left = 3 - phaseHits;
  const { name, icon } = FUSION_GUARDIANS[phase]!;
  const isHit = effect?.kind === "attack";
  // The choice of a power is tested first, because the hit that beats a guardian is an attack too,
  // and the guardian must then look asleep.
  const mood = phaseChoice ? "asleep" : isHit ? "hit" : "awake";
  // The keys contain `hits`, so a new hit replaces the figure and the burst, and their animation
  // can start afresh.
  return html`<div class="fusion-battle" data-guardian="${phase + 1}">
<figure class="fusion-friend ${isHit && "is-attacking"}">${fusionCompanionMarkup(companion)}<figcaption>${fusionCompanionUiName(companion)}</figcaption></figure>
<div class="fusion-guardian ${isHit && "is-hit"}"><span class="fusion-figure" data-key="${phase}-${hits}">${guardianPicture(phase, mood)}</span>
<p><small>${renderUiIcon(icon)}${guardianNumber(session)}</small><strong>${name()}</strong></p>
<span class="fusion-resistance" role="progressbar" aria-label="${runtimeUi("Résistance du gardien")}" aria-valuemin="0" aria-valuemax="3" aria-valuenow="${left}">${[1, 2, 3].map((pip) => html`<i class="${pip > left && "is-lost"}"></i>`)}</span>
<small>${runtimeUi("{count} {count|attaque restante|attaques restantes}", { count: left })}</small></div>
<span>${isHit && effect.points > 0 && html`<strong class="fusion-burst num" data-key="${hits}" aria-hidden="true">${renderUiIcon("sparkles")}+${effect.points}</strong>`}</span></div>`;
}

function figures({ movesLeft, lives, rules, shielded, score, combo, hits }: FusionExpedition): Markup {
  const figure = (icon: string, value: string | number, label: string, marks?: Markup) =>
    html`<li ${marks}>${renderUiIcon(icon)}<strong>${value}</strong> <span>${label}</span></li>`;
  const protectedBy = shielded ? runtimeUi(" · Bouclier actif") : "";
  // The key is the number of lives, so this entry is replaced when a life is lost and stays as it
  // is otherwise.
  const lost = html`data-key="${lives}" class="${lives < rules.lives && "is-less"}"`;
  // A combo of 0 is shown as ×1. The nine targets are three guardians with three hits each.
  return html`<ul class="fusion-figures num">${figure("grid", movesLeft, runtimeUi("coups"))}
${figure("heart", lives, runtimeUi("{lives|vie|vies}", { lives }) + protectedBy, lost)}
${figure("star", score, runtimeUi("points"))}
${figure("flame", `×${Math.max(1, combo)}`, runtimeUi("Combo"))}
${figure("target", `${hits} / 9`, runtimeUi("cibles"))}</ul>`;
}

/**
 * The powers stay disabled while the last save has failed, so the player has to save again before
 * going on to the next guardian.
 */
function powerChoice(session: FusionExpedition, step: Step): Markup {
  return html`<h2>${runtimeUi("Gardien vaincu : choisissez un pouvoir.")}</h2>
<p>${runtimeUi("Le prochain gardien vous attend. Vos coups et vos vies sont conservés.")}</p>
<div class="fusion-gifts">${offeredPowers(session).map(
    (power) =>
      html`<button type="button" class="fusion-gift" ${session.checkpointSaveFailed && "disabled"} ${uiActionAttrs(step((now) => chooseFusionPower(now, power)))}>${renderUiIcon(FUSION_POWERS[power].icon)}<strong>+1 ${fusionPowerText(power, "name", session)}</strong><span>${fusionPowerText(power, "description", session)}</span></button>`,
  )}</div>`;
}

/**
 * `isSecond` is worked out at the click, before the move changes the selection. The second tile
 * lets the focus go on to the answer, while a first choice or a tile that is clicked again keeps
 * it on the board.
 */
const boardPanel = (session: FusionExpedition, effect: FusionEffect | undefined, step: Step): Markup =>
  html`<p class="fusion-caption"><span>${renderUiIcon("grid")}${runtimeUi("Votre plateau")}</span><span>${runtimeUi("Choisissez 2 nombres")}</span></p>
<div class="fusion-tiles ${session.powerMode && "is-aimed-at"}" role="group" aria-label="${runtimeUi("Plateau de 16 tuiles")}">${fusionTiles(
    session,
    effect,
    (cell) => {
      const isSecond = session.selected.length === 1 && !session.selected.includes(cell);
      step((now) => selectFusionTile(now, cell), !isSecond)();
    },
  )}</div>`;

/**
 * The names are functions, so each text is looked up when the button is drawn and not when the
 * module loads.
 */
const OPERATION_NAMES: Readonly<Record<FusionOperation, () => string>> = {
  "+": () => runtimeUi("Addition"),
  "−": () => runtimeUi("Soustraction"),
  "×": () => runtimeUi("Multiplication"),
  "÷": () => runtimeUi("Division"),
};

function commandPanel(session: FusionExpedition, step: Step): Markup {
  const { board, selected, operation, rules, powerMode } = session;
  const isReady = selected.length === 2;
  const isPossible = fusionSelectedCalculation(session, operation) !== null;
  // A blocked attack is a calculation that works but that the guardian does not accept. Only the
  // confirm button uses this; the form for typed answers depends on `isPossible` alone.
  const isBlocked = isPossible && isBlockedAttack(session);
  // The order of choice decides, not the place on the board: choosing 8 and then 3 with − gives "8
  // − 3 = ?".
  const sum = isReady
    ? `${board[selected[0]!]} ${operation} ${board[selected[1]!]} = ?`
    : runtimeUi("Choisissez deux tuiles");
  const operations = rules.operations.map((sign) => {
    // Signs are switched off only once two tiles are chosen and give no result with that sign.
    // Before that all of them are open, so the player may choose the operation first.
    const isOff = isReady && fusionSelectedCalculation(session, sign) === null;
    return html`<button type="button" class="tile" aria-label="${OPERATION_NAMES[sign]()}" aria-pressed="${String(sign === operation)}" ${isOff && "disabled"} ${uiActionAttrs(step((now) => selectFusionOperation(now, sign)))}>${sign}</button>`;
  });
  const help = powerMode
    ? fusionPowerText(powerMode, "description", session) +
      runtimeUi(" Cliquez sur une tuile ; recliquez sur le pouvoir pour annuler.")
    : runtimeUi(
        "Une attaque consomme les deux tuiles. Une autre fusion prépare le plateau. L’ordre compte pour − et ÷.",
      );
  const confirm = html`<p class="fusion-sum num ${!isReady && "is-open"}">${sum}</p>
<button type="button" class="validate-btn" ${(!isPossible || isBlocked) && "disabled"} aria-label="${isReady ? labelled(runtimeUi("Confirmer la fusion"), sum) : runtimeUi("Confirmer la fusion")}" ${uiActionAttrs(step(confirmFusionMove))}>${runtimeUi("Confirmer la fusion")}</button>
<small class="${isBlocked && "is-blocked"}">${isBlocked ? fusionGuardianDescription(session) : runtimeUi("Le résultat sera calculé après votre confirmation.")}</small>`;

  // In the mode "strategie" the player only confirms and the game calculates. In the others the
  // result has to be typed.
  return html`<div class="tiles fusion-operations" role="group" aria-label="${runtimeUi("Opération de fusion")}">${operations}</div>
<div class="fusion-answer">${fusionMode(session) === "strategie" ? confirm : answerForm(session, step, sum, isPossible)}</div>
<div class="fusion-powers" role="group" aria-label="${runtimeUi("Pouvoirs du compagnon")}">${(Object.keys(FUSION_POWERS) as FusionPower[]).map((power) => fusionPowerButtonMarkup(session, power, step))}</div>
<p class="fusion-help">${help}</p>
<button type="button" class="text-btn fusion-hint" ${uiActionAttrs(step(hintFusionTarget, true))}>${renderUiIcon("hint")}${runtimeUi("Une piste pour la cible")}</button>`;
}

/** The key changes with each answer, so that the field is empty again. */
function answerForm(session: FusionExpedition, step: Step, sum: string, isPossible: boolean): Markup {
  // The field is read when the answer is sent, not when the form is drawn. The button and the
  // number pad share this action.
  const check = step((now) => validateFusionAnswer(now, document.querySelector<HTMLInputElement>(`#${ANSWER}`)!.value));
  // In the mobile app the field is read-only and opens no system keyboard, so input comes from the
  // number pad. The pad receives `check` too, which is why the separate button is left out there.
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="numeric"`;
  return html`<div class="answer-row" data-key="${session.answeredCount}"><label class="fusion-sum num ${session.selected.length < 2 && "is-open"}" for="${ANSWER}">${sum}</label><input class="form-input answer-input" id="${ANSWER}" type="text" placeholder=" " aria-label="${isPossible ? labelled(runtimeUi("Résultat de la fusion"), sum) : runtimeUi("Résultat de la fusion")}" autocomplete="off" enterkeyhint="done" ${typing} ${!isPossible && "disabled"}>
${!IS_MOBILE_APP && html`<button type="button" class="validate-btn" ${!isPossible && "disabled"} ${uiActionAttrs(check)}>${runtimeUi("Fusionner")}</button>`}</div>
<div>${isPossible && buildNumpad(ANSWER, check)}</div>`;
}

function fusionPowerButtonMarkup(session: FusionExpedition, power: FusionPower, step: Step): Markup {
  const { powers, shielded, powerMode } = session;
  const isShield = power === "shield" && shielded;
  // The shield is active as long as `shielded` is set. The other powers are active only while they
  // wait for a tile, as `powerMode`.
  const isActive = isShield || powerMode === power;
  const name = fusionPowerText(power, "name", session);
  const count = powers[power];
  const label = runtimeUi("{name}, {count} {count|charge|charges}. {description}", {
    name,
    count,
    description: fusionPowerText(power, "description", session),
  });
  const active = () =>
    fusionMode(session) === "strategie"
      ? runtimeUi("Actif contre la prochaine pression.")
      : runtimeUi("Actif pour la prochaine erreur.");
  // A power without charges and a shield that is already up cannot be pressed. A power waiting for
  // its tile stays enabled while it has charges, because a second press cancels it.
  return html`<button type="button" class="fusion-power" aria-pressed="${String(isActive)}" aria-label="${label}" ${(count === 0 || isShield) && "disabled"} ${uiActionAttrs(step((now) => useFusionPower(now, power), true))}>${renderUiIcon(FUSION_POWERS[power].icon)}<strong>${name} <span class="num" data-drawn="${count}"></span></strong><small data-drawn="${isShield ? active() : fusionPowerText(power, "summary", session)}"></small></button>`;
}
