// The moves in an expedition. They return false when nothing has changed.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { chance } from "../../../rules/draws.ts";
import {
  type FusionOperation,
  type FusionSession,
  fusionAttackAllowed,
  fusionCalculate,
  fusionGuardianDescription,
  fusionGuardianRule,
  fusionMode,
} from "../../../rules/puzzles/fusion-rules.ts";
import {
  fusionAddTile,
  fusionChooseTarget,
  fusionMoves,
  fusionPreparationPlans,
} from "../../../rules/puzzles/fusion-targets.ts";
import { parseIntegerAnswer } from "../../session/parse-answer.ts";
import { type FusionPower, fusionPowerText, isFusionPower } from "./fusion-powers.ts";
import { type FusionExpedition, saveFusionCheckpoint } from "./fusion-session.ts";

/**
 * Hits needed to beat one guardian. The validation of stored runs and the result screen count with
 * 3 as well, so they must change together.
 */
const HITS = 3;
/**
 * Phases count from 0, so this is the third guardian.
 */
const LAST_GUARDIAN = 2;

/**
 * While a reward is open the board is locked: no tile, answer, power or hint is accepted until the
 * next guardian starts.
 */
const isPlaying = ({ _finished, endReason, phaseChoice }: FusionExpedition): boolean =>
  !_finished && !endReason && !phaseChoice;

/** The result of the two selected tiles, or null when there is none. */
export function fusionSelectedCalculation(
  { board, selected, rules }: FusionSession,
  operation: FusionOperation,
): number | null {
  // The order of selection is the order of the operands, which matters for subtraction. Cell 0 is
  // a valid cell, so the test is for undefined and not for a falsy value.
  const [left, right] = selected;
  if (left === undefined || right === undefined) return null;
  return fusionCalculate(board[left], operation, board[right], rules.maxValue);
}

/** Whether the result is the target, but the guardian's rule does not allow this calculation. */
export function isBlockedAttack(session: FusionSession): boolean {
  const { selected, operation, target } = session;
  if (fusionSelectedCalculation(session, operation) !== target) return false;
  return !fusionAttackAllowed(session, { left: selected[0]!, right: selected[1]!, operation });
}

// ---- choosing

/** Selects a tile or cancels its selection. If a power is active, it is used on the tile. */
export function selectFusionTile(session: FusionExpedition, cell: number): boolean {
  // A cell outside the board reads as undefined and is treated like an empty one.
  if (!isPlaying(session) || (session.board[cell] ?? null) === null) return false;
  if (session.powerMode) return changeTile(session, cell, session.powerMode);
  const { selected } = session;
  // A third tile starts a new selection: with 3 and 7 selected, choosing 9 leaves only 9. The list
  // is replaced, never changed in place, because the effect of an attack keeps a reference to it
  // for the drawing.
  if (selected.includes(cell)) session.selected = selected.filter((other) => other !== cell);
  else session.selected = selected.length === 2 ? [cell] : [...selected, cell];
  return true;
}

export function selectFusionOperation(session: FusionExpedition, operation: FusionOperation): boolean {
  if (!isPlaying(session) || !session.rules.operations.includes(operation)) return false;
  // With two tiles selected, an operation without a valid result is refused. With fewer tiles any
  // operation of the level can be set in advance.
  if (session.selected.length === 2 && fusionSelectedCalculation(session, operation) === null) return false;
  session.operation = operation;
  return true;
}

// ---- answering

/** Strategy mode: the player chooses the calculation, and the game calculates the result. */
export function confirmFusionMove(session: FusionExpedition): boolean {
  // The calculated result is passed on as the answer, so it always equals the expected one and
  // strategy mode never reaches `fail`. Whether the game is still running is checked in
  // `applyFusionAnswer`.
  const result = fusionSelectedCalculation(session, session.operation);
  return fusionMode(session) === "strategie" && result !== null && applyFusionAnswer(session, result);
}

/** Practice mode: the player types the result. */
export function validateFusionAnswer(session: FusionExpedition, typed: string): boolean {
  const expected = fusionSelectedCalculation(session, session.operation);
  if (!isPlaying(session) || session.powerMode || expected === null) return false;
  const answer = parseIntegerAnswer(typed, expected);
  // Text that is not a whole number costs neither a move nor a life. It still returns true,
  // because the new message has to be drawn.
  if (!Number.isNaN(answer)) return applyFusionAnswer(session, answer);
  session.message = runtimeUi("Écrivez un nombre entier pour fusionner ces tuiles.");
  return true;
}

/**
 * Both modes meet here. An accepted answer uses one move, changes the board through `succeed` or
 * `fail`, and only then is the end of the expedition decided.
 */
function applyFusionAnswer(session: FusionExpedition, answer: number): boolean {
  const { board, selected, operation } = session;
  const expected = fusionSelectedCalculation(session, operation);
  if (!isPlaying(session) || session.powerMode || expected === null) return false;
  // The guardian's rule is explained before anything is counted, so a blocked attack is free and
  // the selection stays. A wrong answer does not stop here and is counted as an error.
  if (answer === expected && isBlockedAttack(session)) {
    session.message = fusionGuardianDescription(session);
    return true;
  }
  // Has to be built now, because `succeed` empties or overwrites the two tiles.
  const expression = `${board[selected[0]!]} ${operation} ${board[selected[1]!]}`;
  // Both counters move together, since a stored run is valid only if their sum equals all moves.
  // They must change before `succeed`, which may save the expedition.
  session.answeredCount += 1;
  session.movesLeft -= 1;
  if (answer === expected) succeed(session, expected, expression);
  else fail(session, expected, expression);
  // A victory or an open reward was already settled in `succeed`. Leaving here keeps a victory
  // from being replaced when the last move or the last life went with it.
  if (session.endReason || session.phaseChoice) return true;

  session.selected = [];
  // If lives and moves run out on the same move, the lives are given as the reason.
  if (session.lives <= 0) session.endReason = "vies";
  else if (session.movesLeft <= 0) session.endReason = "coups";
  return true;
}

function fail(session: FusionExpedition, expected: number, expression: string): void {
  session.errors += 1;
  session.combo = 0;
  session.effect = { kind: "error", cells: [], points: 0 };
  const values = { expression, expected };
  // The shield saves the life only; the move was counted before, and the combo is lost either way.
  if (session.shielded) {
    session.shielded = false;
    session.message = runtimeUi(
      "{expression} = {expected}. Le bouclier protège votre vie, mais ce coup est utilisé.",
      values,
    );
  } else {
    session.lives -= 1;
    session.message = runtimeUi(
      "{expression} = {expected}. Une vie et un coup sont utilisés. Vos tuiles sont conservées.",
      values,
    );
  }
  // The return value is ignored here, so a board without room costs no second life after an error.
  fusionAddTile(session);
}

function succeed(session: FusionExpedition, expected: number, expression: string): void {
  const { board, preparedTiles, selected, rules } = session;
  const [left, right] = selected as [number, number];
  const isHit = expected === session.target;
  session.correctes += 1;
  // The result lands on the tile chosen first. With 3 + 5 and target 8 both cells become empty;
  // with another target the 8 replaces the 3 and the cell of the 5 becomes empty.
  board[left] = isHit ? null : expected;
  board[right] = null;
  // Only a tile made by a fusion counts as prepared. An empty cell must not keep the mark, or the
  // stored run would be refused.
  preparedTiles[left] = !isHit;
  preparedTiles[right] = false;

  if (isHit) attack(session, expected, expression);
  else {
    // A fusion leaves the combo as it is; only an error resets it.
    session.score += 5;
    session.effect = { kind: "fusion", cells: [left], points: 0 };
    session.message = runtimeUi("{expression} = {expected}. Cette tuile est prête pour une prochaine combinaison.", {
      expression,
      expected,
    });
  }
  fusionAddTile(session);
  // In the challenge each second correct answer (2, 4, 6 and so on) brings an extra tile. The call
  // itself adds it, and only when that fails does the pressure follow. It comes after the merge,
  // which has just freed at least one cell, and after the message that `press` extends.
  if (rules.difficulty === "defi" && session.correctes % 2 === 0 && !fusionAddTile(session)) press(session);

  // Checked after the pressure, which may have taken the last life. Before the last guardian that
  // means defeat, while the final hit on the last guardian still wins.
  if (isHit && session.phaseHits === HITS) {
    if (session.phase === LAST_GUARDIAN) session.endReason = "victoire";
    // Without moves or lives the expedition ends here.
    else if (session.movesLeft > 0 && session.lives > 0) {
      // The flag must be set before saving, because three hits on a guardian are only valid in a
      // stored run together with an open choice. If the save fails, `chooseFusionPower` stays
      // locked until a later save succeeds.
      Object.assign(session, { phaseChoice: true, selected: [] });
      saveFusionCheckpoint(session);
    }
  }
  // Needs the finished board, so it runs after all tiles were added. With an open reward it is
  // left out, as the target for the next guardian is chosen together with the power.
  if (!session.endReason && !session.phaseChoice) fusionChooseTarget(session, !isHit);
}

function attack(session: FusionExpedition, expected: number, expression: string): void {
  session.hits += 1;
  session.phaseHits += 1;
  session.combo += 1;
  session.bestStreak = Math.max(session.bestStreak, session.combo);
  session.lastAttackOperation = session.operation;
  // The combo already includes this hit, hence the minus 1: the first hit gives 20, the second in
  // a row 25, the fifth and all later ones 40. A target for which a hint was shown gives 10,
  // whatever the combo.
  const points = session.targetAssisted ? 10 : 20 + 5 * Math.min(4, session.combo - 1);
  session.score += points;
  session.effect = { kind: "attack", cells: session.selected, points };
  session.message = runtimeUi("Cible atteinte ! {expression} = {expected}. Attaque {hits} / 3 · +{points} points.", {
    expression,
    expected,
    hits: session.phaseHits,
    points,
  });
}

/** In the challenge new tiles fill the board, and a full board costs a life. */
function press(session: FusionExpedition): void {
  // In practice mode the shield is kept for a wrong answer, so the pressure costs a life there
  // even with an active shield. The texts are appended, because the message already describes the
  // calculation.
  if (session.shielded && fusionMode(session) === "strategie") {
    session.shielded = false;
    session.message += runtimeUi(" Le bouclier absorbe la pression du plateau.");
  } else {
    session.lives -= 1;
    session.message += runtimeUi(" Le plateau est plein : la pression coûte une vie.");
  }
}

// ---- powers

/** The shield is used at once. The other powers wait for a tile; pressing the button again cancels them. */
export function useFusionPower(session: FusionExpedition, power: FusionPower): boolean {
  if (!isPlaying(session) || session.powers[power] <= 0) return false;
  if (power === "shield") {
    // A second shield would have no further effect, so its charge is kept.
    if (session.shielded) return false;
    session.powers.shield -= 1;
    Object.assign(session, { shielded: true, powerMode: undefined, effect: { kind: "power", cells: [], points: 0 } });
    session.message =
      fusionMode(session) === "strategie"
        ? runtimeUi("Bouclier activé : la prochaine pression du plateau ne retirera pas de vie.")
        : runtimeUi("Bouclier activé : la prochaine erreur ne retirera pas de vie. Le coup sera tout de même compté.");
    return true;
  }
  // Only the mode is switched here. The charge is spent in `changeTile`, which is why cancelling
  // costs nothing.
  session.powerMode = session.powerMode === power ? undefined : power;
  // The next tile pressed is meant for the power, so a half-made calculation is dropped.
  session.selected = [];
  session.message = session.powerMode
    ? fusionPowerText(power, "description", session)
    : runtimeUi("Pouvoir annulé : aucune charge n’a été dépensée.");
  return true;
}

/**
 * Uses a charge but no move, and adds no tile. The caller has made sure that the game is running
 * and the cell is occupied.
 */
function changeTile(session: FusionExpedition, cell: number, power: "clear" | "replace"): boolean {
  const { board, preparedTiles, powers, rules, phase } = session;
  if (powers[power] <= 0) return false;
  if (power === "clear") board[cell] = null;
  else {
    // The range grows by 2 with each guardian up to the level's largest number: a base of 10 gives
    // 12 in phase 1 and 14 in phase 2.
    const most = Math.min(rules.maxValue, rules.baseMax + 2 * phase);
    const drawn = chance(1, most);
    // If the old number is drawn again, the next one is taken, so the charge is not wasted: 5
    // becomes 6, and the largest number wraps round to 1.
    board[cell] = drawn === board[cell] ? (drawn % most) + 1 : drawn;
  }
  preparedTiles[cell] = false;
  powers[power] -= 1;
  Object.assign(session, { powerMode: undefined, selected: [], effect: { kind: "power", cells: [cell], points: 0 } });
  // The board has changed, so the target is chosen anew, after the tile was replaced or removed.
  fusionChooseTarget(session, true, power === "clear" ? cell : undefined);
  session.message =
    power === "clear"
      ? runtimeUi("Une case est libérée. Votre cible reste atteignable.")
      : runtimeUi("Une nouvelle tuile ouvre d’autres combinaisons. Vérifiez la cible.");
  return true;
}

/** After the first guardian a power for tiles is offered, after the second one also the shield. */
export const offeredPowers = ({ phase }: FusionSession): readonly FusionPower[] =>
  phase === 0 ? ["clear", "replace"] : ["replace", "shield"];

/** Takes the reward for a guardian and starts the next one. */
export function chooseFusionPower(session: FusionExpedition, power: string): boolean {
  const { _finished, phaseChoice, checkpointSaveFailed, phase } = session;
  // After a failed save the reward cannot be taken, so play does not run ahead of what is stored.
  if (_finished || !phaseChoice || checkpointSaveFailed) return false;
  if (!isFusionPower(power) || !offeredPowers(session).includes(power)) return false;
  // The next state is prepared on a copy, so a failed save leaves the session as it was. The board
  // and the powers are copied too, since a shallow copy would share them. The fields set to
  // undefined are needed: the later `Object.assign` must overwrite the old effect, hint and
  // operation, which missing keys would not do. `hits` stays, so 3 hits with phase 1 and no hit on
  // the new guardian fit together.
  const candidate: FusionExpedition = {
    ...session,
    board: [...session.board],
    preparedTiles: Array(16).fill(false),
    powers: { ...session.powers, [power]: session.powers[power] + 1 },
    phase: phase + 1,
    phaseHits: 0,
    phaseChoice: false,
    selected: [],
    effect: undefined,
    lastAttackOperation: undefined,
    powerMode: undefined,
    hint: undefined,
  };
  // Chosen before saving, because the target is part of the stored run and must respect the cap of
  // the new phase.
  fusionChooseTarget(candidate);
  // If the save fails, the choice stays open.
  if (!saveFusionCheckpoint(session, candidate)) return true;
  // Only now does the session itself move on; objects that refer to it stay valid.
  Object.assign(session, candidate, { effect: { kind: "power", cells: [], points: 0 } });
  session.message = runtimeUi("+1 {power}. Le gardien {number} vous attend !", {
    power: fusionPowerText(power, "name", session),
    number: session.phase + 1,
  });
  return true;
}

// ---- help

export function hintFusionTarget(session: FusionExpedition): boolean {
  if (!isPlaying(session)) return false;
  // The target may change here, so it is read from the session only afterwards.
  fusionChooseTarget(session, true);
  const { board, rules, target } = session;
  const direct = fusionMoves(board, rules.operations, rules.maxValue, target).find((move) =>
    fusionAttackAllowed(session, move),
  );
  // Plans with two steps are sought only when no allowed attack reaches the target at once and the
  // guardian has the rule "chaine".
  const [plan] = direct || fusionGuardianRule(session) !== "chaine" ? [] : fusionPreparationPlans(session, target);
  const hint = direct ?? plan?.first;
  if (!hint) return false;
  // `assisted` stays for the whole expedition and is shown in the result, while `targetAssisted`
  // lowers the points of the attack.
  Object.assign(session, { hint, assisted: true, targetAssisted: true });
  const { left, right, operation } = hint;
  const values = { left: board[left], operation, right: board[right] };
  if (!plan) {
    session.message = runtimeUi(
      "Une piste : combinez {left} {operation} {right}. Les deux tuiles sont encadrées. Une cible aidée rapporte 10 points.",
      values,
    );
    return true;
  }
  const { first, second } = plan;
  // The second step is described before the first is played, so the board still shows the old
  // numbers. With 3 + 5 as the first step, the cell of the 3 must already read as 8 in the text.
  const after = (cell: number) => (cell === first.left ? first.value : board[cell]);
  session.message = runtimeUi(
    "Une piste en deux étapes : {left} {operation} {right} = {intermediate}, puis {secondLeft} {secondOperation} {secondRight} = {target}. Une cible aidée rapporte 10 points.",
    {
      ...values,
      intermediate: first.value,
      target,
      secondLeft: after(second.left),
      secondOperation: second.operation,
      secondRight: after(second.right),
    },
  );
  return true;
}
