// Number target: combine two numbers at a time until only the target is left.

import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { listed } from "../../core/language/joined-texts.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { offerScreens } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import {
  countSolvedAlone,
  drawShortGame,
  newShortSession,
  nextPuzzleButton,
  type ShortGame,
  type ShortSession,
  shortStatus,
  showShortIntro,
  showShortResult,
  startShortGame,
  tfxMiniLevel,
  withoutHelp,
} from "../session/short-game.ts";
import { generateNumberTarget, numberTargetOperation, type Operation, type TargetPuzzle } from "./target-puzzles.ts";

/**
 * Runs a round of five puzzles in which the player merges numbers two at a time until one is left,
 * to be checked against the target. The session keeps the progress and the current puzzle in now.
 * Moves go through change, which merges new values and redraws, except for the choice of an
 * operation, which updates the page directly. combine replaces two tokens with one and stores the
 * earlier list, so undo can restore it. validate or showSolution ends the puzzle, after which
 * advance moves on.
 */
interface Token {
  /**
   * Identifies the token apart from its value, so two equal numbers can be selected separately.
   */
  id: number;
  value: number;
  /** The calculation that led to the number: "((5 + 3) × 2)". */
  expression: string;
}

interface Step {
  /**
   * The complete list as it was before the step, not just the two numbers used.
   */
  before: readonly Token[];
  /** The step as text: "5 + 4 = 9". */
  display: string;
}

interface Puzzle {
  puzzle: TargetPuzzle;
  /** The numbers that are left. */
  tokens: readonly Token[];
  /** The selected numbers, at most two. The left operand comes first. */
  selected: readonly number[];
  /**
   * Stays chosen after a calculation, an undo or a reset, and returns to + with a new puzzle.
   */
  operation: Operation;
  history: readonly Step[];
  message: () => string;
  /**
   * Kept through undo and reset, like hadError, so starting the same puzzle again does not make
   * the player count as unaided.
   */
  hintShown: boolean;
  hadError: boolean;
  solved: boolean;
  /**
   * Ends the puzzle as solved does, but without raising completedCount.
   */
  solutionShown: boolean;
}

interface Session extends ShortSession {
  index: number;
  /** The number of reached targets, with or without help. */
  completedCount: number;
  /**
   * The last id given out. It keeps rising through resets and new puzzles, so a new token does not
   * share an id with an earlier one of this session.
   */
  tokenSerial: number;
  now: Puzzle;
}

const PUZZLES = 5;

const game: ShortGame = { id: "nombre_cible", title: () => runtimeUi("Nombre cible") };

export function menuNombreCible(niveau?: string): boolean {
  if (niveau) return start(tfxMiniLevel(niveau));
  showShortIntro(game, {
    subtitle: runtimeUi("Construisez le résultat avec les nombres proposés."),
    heroBadge: runtimeUi("Réflexion"),
    heading: runtimeUi("Plusieurs chemins, une cible."),
    lines: [
      runtimeUi(
        "Choisissez un premier nombre, une opération et un second nombre, puis calculez. Réutilisez les résultats pour atteindre la cible. Tous les nombres doivent être utilisés une fois.",
      ),
      runtimeUi(
        "Exemple : avec 2, 3 et 4, on peut construire 9 en faisant 2 + 3, puis 5 + 4. Les opérations proposées s’adaptent au niveau choisi.",
      ),
      runtimeUi("5 énigmes, sans chronomètre. Les divisions doivent tomber juste ; vous pouvez annuler une étape."),
    ],
    startLabel: runtimeUi("Commencer les énigmes"),
    start,
  });
  return true;
}

function start(niveau: Niveau): boolean {
  // The cast covers the missing field now, which nextPuzzle fills before the first draw.
  const session = {
    ...newShortSession(niveau, PUZZLES),
    index: 0,
    completedCount: 0,
    tokenSerial: 0,
  } as Session;
  // A refused start stops before a puzzle is generated.
  if (!startShortGame(game, () => session)) return false;
  nextPuzzle(session);
  return true;
}

function nextPuzzle(session: Session): void {
  // Indexes 0 to 4 are puzzles; 5 leads to the results.
  if (session.index >= PUZZLES) return void showResults(session);
  const puzzle = generateNumberTarget(session.niveau);
  // Replaces the whole puzzle state, so selection, history and the marks for help do not carry
  // over.
  session.now = {
    puzzle,
    tokens: startTokens(session, puzzle),
    selected: [],
    operation: "+",
    history: [],
    message: () => runtimeUi("Choisissez deux nombres et une opération."),
    hintShown: false,
    hadError: false,
    solved: false,
    solutionShown: false,
  };
  draw(session);
}

const startTokens = (session: Session, { numbers }: TargetPuzzle): Token[] =>
  numbers.map((value) => ({ id: ++session.tokenSerial, value, expression: String(value) }));

const showResults = (session: Session): void =>
  showShortResult(game, session, {
    headline: runtimeUi("{v0} / {v1} cibles atteintes", { v0: session.completedCount, v1: PUZZLES }),
    closing:
      session.completedCount === PUZZLES
        ? runtimeUi("Vous avez trouvé un chemin vers chaque cible.")
        : runtimeUi(
            "{v0} {v0|cible atteinte|cibles atteintes}. Les solutions consultées vous aident à préparer la prochaine partie.",
            { v0: session.completedCount },
          ),
    detail: withoutHelp(session),
    again: () => start(session.niveau),
  });

// ---- moves

/** Changes the puzzle and redraws it. `focus` is the id of the number that gets the focus. */
function change(session: Session, changes: Partial<Puzzle>, focus?: number): void {
  Object.assign(session.now, changes);
  draw(session, focus);
}

function selectNumber(session: Session, id: number): void {
  const { selected } = session.now;
  // With two numbers already selected, a third starts a new selection. A press on a selected
  // number removes it instead: from 5 and 3, pressing 5 leaves 3, which then becomes the left
  // operand.
  const others = selected.length === 2 ? [] : selected;
  change(session, { selected: selected.includes(id) ? selected.filter((other) => other !== id) : [...others, id] }, id);
}

function selectOperation(session: Session, operation: Operation): void {
  // Written directly instead of through change, so there is no redraw. The pressed states and the
  // sign in the displayed sum therefore have to be brought up to date by hand below.
  session.now.operation = operation;
  for (const button of document.querySelectorAll<HTMLElement>("[data-target-operation]"))
    button.ariaPressed = String(button.dataset["targetOperation"] === operation);
  const sign = document.querySelector(".target-sum .op");
  // The displayed sum is left out once a single number remains, so there may be no sign to update.
  if (sign) sign.textContent = operation;
}

function combine(session: Session): void {
  const { tokens, selected, operation, history } = session.now;
  // Needs exactly two selected ids, which the calculate button ensures by staying disabled
  // otherwise. The order of selection decides the operands, which matters for − and ÷.
  const [left, right] = selected.map((id) => tokens.find((token) => token.id === id)!) as [Token, Token];
  const value = numberTargetOperation(left.value, operation, right.value);
  // A function in place of a number is the message for an operation that is not accepted. Numbers,
  // selection and history stay as they are, and it does not count as a mistake.
  if (typeof value === "function") return void change(session, { message: value });
  // The parentheses keep the order of the calculation when this expression becomes part of a
  // longer one.
  const made: Token = {
    id: ++session.tokenSerial,
    value,
    expression: `(${left.expression} ${operation} ${right.expression})`,
  };
  // Compares tokens rather than values, so another token with the same number stays available.
  const rest = tokens.filter((token) => token !== left && token !== right);
  const then = () =>
    rest.length ? runtimeUi("Vous pouvez réutiliser ce nombre.") : runtimeUi("Vous pouvez valider votre solution.");
  // From 5, 3 and 2, the step 5 + 3 leaves 2 and 8, and the history keeps the list 5, 3, 2. The
  // focus goes to the new number, since the two that were selected are gone.
  change(
    session,
    {
      tokens: [...rest, made],
      selected: [],
      history: [...history, { before: tokens, display: `${left.value} ${operation} ${right.value} = ${value}` }],
      message: () => runtimeUi("Résultat obtenu : {v0}. {v1}", { v0: value, v1: then() }),
    },
    made.id,
  );
}

/**
 * Expects a history that is not empty; the button is disabled without one. The stored tokens come
 * back with their former ids and expressions, so earlier results can be combined again.
 */
const undo = (session: Session): void => {
  const { history } = session.now;
  change(session, {
    tokens: history.at(-1)!.before,
    history: history.slice(0, -1),
    selected: [],
    message: () => runtimeUi("Dernière opération annulée."),
  });
};

/**
 * Creates fresh tokens from the numbers of the same puzzle. Errors and hints already recorded for
 * it remain.
 */
const reset = (session: Session): void =>
  change(session, {
    tokens: startTokens(session, session.now.puzzle),
    history: [],
    selected: [],
    message: () => runtimeUi("Les nombres de départ sont rétablis."),
  });

function validate(session: Session): void {
  const { tokens, puzzle, hadError, hintShown } = session.now;
  const { target } = puzzle;
  // A merge turns two tokens into one, so it cannot empty the list. More than one token here means
  // that numbers are still unused.
  const [last, ...others] = tokens as [Token, ...Token[]];
  // Checking too early is only answered with a message and is not recorded as an error.
  if (others.length)
    return void change(session, { message: () => runtimeUi("Utilisez encore tous les nombres avant de valider.") });
  // A wrong final number is recorded, but the tokens and history stay, so the player can undo
  // steps from here.
  if (last.value !== target)
    return void change(session, {
      hadError: true,
      message: () =>
        runtimeUi(
          "Vous obtenez {v0}, la cible est {v1}. Annulez une étape ou recommencez pour chercher un autre chemin.",
          { v0: last.value, v1: target },
        ),
    });
  const helped = hadError || hintShown;
  // Counts the target with or without help. The redraw then replaces the validation button, so the
  // same puzzle offers no second count.
  session.completedCount += 1;
  if (!helped) countSolvedAlone(session);
  // Drops the outer parentheses that combine added last: ((5 + 3) × 2) is shown as (5 + 3) × 2.
  const reached = () => runtimeUi("✓ Cible atteinte ! {v0} = {v1}.", { v0: last.expression.slice(1, -1), v1: target });
  const advice = () => runtimeUi("Vous avez progressé avec de l’aide ; essayez sans aide à la prochaine énigme.");
  change(session, { solved: true, message: () => (helped ? `${reached()} ${advice()}` : reached()) });
}

/**
 * Asking for a hint changes neither the numbers nor the history, but the puzzle no longer counts
 * as solved alone.
 */
const hint = (session: Session): void => change(session, { hintShown: true, message: session.now.puzzle.hint });

const showSolution = (session: Session): void =>
  change(session, {
    solutionShown: true,
    message: () =>
      runtimeUi("Une solution possible : {v0}. D’autres chemins peuvent aussi fonctionner.", {
        v0: session.now.puzzle.solution,
      }),
  });

/**
 * Raises the index before nextPuzzle compares it with the number of puzzles.
 */
function advance(session: Session): void {
  session.index += 1;
  nextPuzzle(session);
}

// ---- screen

const OPERATION_IDS: Readonly<Record<Operation, string>> = {
  "+": "addition",
  "−": "soustraction",
  "×": "multiplication",
  "÷": "division",
};

/**
 * focus is the id of a token. Calls without it produce a first selector that matches no number,
 * since ids are numeric.
 */
function draw(session: Session, focus?: number): void {
  const { index, niveau, now } = session;
  const { puzzle, tokens, selected, operation, history, message, solved, solutionShown } = now;
  const over = solved || solutionShown;
  // Only the next useful button is highlighted.
  const isLast = tokens.length === 1;
  // The session is passed in when the button is pressed, so moves such as undo and validate can be
  // handed over directly and read the state of that moment.
  const button = (text: string, act: (session: Session) => void, look = "mini-action-btn", enabled = true) =>
    html`<button type="button" class="${look}" ${!enabled && "disabled"} ${uiActionAttrs(() => act(session))}>${text}</button>`;

  const number = ({ id, value }: Token) => {
    // Turns the position into 1 or 2 for the spoken label. A number that is not selected gives −1
    // + 1 = 0, which counts as not pressed.
    const place = selected.indexOf(id) + 1;
    const said = place ? runtimeUi(", sélection {v0}", { v0: place }) : "";
    return html`<button type="button" class="tile tfx-play-number ${solved && "seq-correct"}" data-target-token="${id}" aria-pressed="${String(place > 0)}" aria-label="${runtimeUi("Nombre {v1}{v2}", { v1: value, v2: said })}" ${over && "disabled"} ${uiActionAttrs(() => selectNumber(session, id))}>${value}</button>`;
  };
  // The button carries its symbol in a data attribute, which selectOperation compares to update
  // the pressed states without a redraw.
  const sign = (symbol: Operation) =>
    html`<button type="button" class="tile" data-target-operation="${symbol}" aria-pressed="${String(symbol === operation)}" aria-label="${getOperationLabel(OPERATION_IDS[symbol])}" ${uiActionAttrs(() => selectOperation(session, symbol))}>${symbol}</button>`;

  drawShortGame(game, {
    subtitle: runtimeUi("Énigme {v0} / {v1} · {v2} · Sans chronomètre", {
      v0: index + 1,
      v1: PUZZLES,
      v2: NIVEAUX[niveau].label,
    }),
    heroBadge: runtimeUi("Construire une solution"),
    content: html`<p class="tfx-play-goal">${runtimeUi("À atteindre :")} <strong class="num">${puzzle.target}</strong></p>
${!over && html`<p class="panel-desc">${runtimeUi("Utilisez tous les nombres une fois. L’ordre de sélection est important pour − et ÷.")}</p>`}
<div class="tiles tfx-play-number-bank">${tokens.map(number)}</div>
${
  !over &&
  html`<div class="tiles tfx-play-operations" role="group" aria-label="${runtimeUi("Opération")}">${puzzle.operations.map(sign)}</div>
<div class="network-actions">${!isLast && chosenSum(now)}${button(runtimeUi("Calculer"), combine, isLast ? "mini-action-btn" : "validate-btn", selected.length === 2)}
<span class="target-back">${button(runtimeUi("Annuler une étape"), undo, "text-btn", history.length > 0)}${button(runtimeUi("Recommencer la cible"), reset, "text-btn")}</span></div>`
}
${history.length > 0 && html`<ol class="tfx-play-calculations num">${history.map(({ display }) => html`<li>${display}</li>`)}</ol>`}
${shortStatus(message())}
<div class="network-actions">${
      over
        ? nextPuzzleButton(index + 1 === PUZZLES, runtimeUi("Voir les résultats"), runtimeUi("Énigme suivante"), () =>
            advance(session),
          )
        : html`${button(runtimeUi("Valider ma solution"), validate, isLast ? "validate-btn" : "mini-action-btn")}${button(runtimeUi("Un indice"), hint)}${button(runtimeUi("Comprendre une solution"), showSolution)}`
    }</div>`,
    task: runtimeUi("Énigme {v0} sur {v1}. À atteindre : {v2}, avec {v3}.", {
      v0: index + 1,
      v1: PUZZLES,
      v2: puzzle.target,
      v3: listed(puzzle.numbers),
    }),
    message,
    focus: [`[data-target-token="${focus}"]`, ".short-next", ".tfx-play-number"],
  });
}

/** The selected calculation, with a gap for each missing number. */
function chosenSum({ tokens, selected, operation }: Puzzle): Markup {
  const slot = (place: number) => {
    // With fewer than two numbers selected, the missing place has no id and matches no token, so a
    // question mark fills the gap. After selecting just 5 with +, the sum reads 5 + ?.
    const token = tokens.find(({ id }) => id === selected[place]);
    return html`<span class="tile ${!token && "is-gap"}">${token ? token.value : "?"}</span>`;
  };
  // Hidden from screen readers, as the labels of the number buttons already tell the order of
  // selection. The class op is what selectOperation looks for when it replaces the sign.
  return html`<span class="target-sum num" aria-hidden="true">${slot(0)}<span class="op">${operation}</span>${slot(1)}</span>`;
}

offerScreens({ menuNombreCible });
