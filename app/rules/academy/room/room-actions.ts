// Applies every change to a room, in the page and on the server, so that the same actions give the same room in both.

import { MAX_DATE } from "../../../core/durations.ts";
import { isReceiptId } from "../../record-ids.ts";
import type { AcademyAction, ActionDetails, ActionType, ApplyResult } from "../action.ts";
import { canPay, RESOURCES, type ResourceId } from "../resources.ts";
import { toCount } from "../values.ts";
import { AcademyWorkshopRules } from "../workshop/workshop-rules.ts";
import { type ActionKind, gain } from "./action-kind.ts";
import * as choices from "./choice-actions.ts";
import * as earned from "./classroom-actions.ts";
import * as trips from "./expedition-actions.ts";
import {
  type AcademyRoom,
  isValidSnapshot,
  MAX_REVISION,
  normalize,
  ownRoom,
  RECEIPT_LIMIT,
  TOTAL_LIMIT,
} from "./room-record.ts";

/**
 * The workshop rules work from `before`, the room prior to payment. Only `room.workshop` is taken
 * from their result, so the price already subtracted from `room.resources` stays paid.
 */
const inWorkshop: ActionKind = {
  check: (room, action) => AcademyWorkshopRules.canAction(room, action),
  perform(room, action, { before, details }) {
    const { workshop, summary } = AcademyWorkshopRules.commit(before, action);
    room.workshop = workshop;
    gain(room, details.reward);
    return summary;
  },
};

/**
 * The record type demands an entry for each action type. In the spreads a later entry replaces an
 * earlier one of the same name.
 */
const KINDS: Readonly<Record<ActionType, ActionKind>> = {
  ...earned,
  ...trips,
  ...choices,
  craft: inWorkshop,
  deliverTheory: inWorkshop,
  deliverCommission: inWorkshop,
};

export interface ApplyOptions {
  /** Identifies the action: a room applies each receipt once. */
  receiptId: string;
  /** The revision of the room on which the exercises began. */
  baseRevision?: number;
  /** Number of exercises solved at the first try, 0 to 3. */
  quality?: number;
  now?: number;
}

/**
 * Looks for a reason to refuse in a fixed order: unknown action, then the rules of its kind, then
 * the price. `canAction` and `apply` share it, so a button and its action follow the same rules.
 */
function detailsIn(room: AcademyRoom, action: AcademyAction, now: unknown): ActionDetails {
  const { type, target } = action ?? {};
  // `Object.hasOwn` keeps inherited names such as "constructor" from passing as a kind of action.
  const found =
    typeof target === "string" && Object.hasOwn(KINDS, type) ? KINDS[type].check(room, action, now) : undefined;
  // These defaults stand when no kind was found. A check that accepts must therefore return an
  // empty `error`, or "Action inconnue." would remain.
  const details: ActionDetails = {
    ok: false,
    error: "Action inconnue.",
    cost: {},
    questions: 0,
    description: "",
    ...found,
  };
  // The price is tested last, so a more specific refusal keeps its message.
  if (!details.error && !canPay(room.resources, details.cost))
    details.error = "Il manque des ressources. Réalisez une mission pour préparer cette amélioration.";
  details.ok = !details.error;
  return details;
}

export const canAction = (raw: unknown, action: AcademyAction, { now = Date.now() }: { now?: number } = {}) =>
  detailsIn(ownRoom(raw), action, now);

export function apply(
  raw: unknown,
  action: AcademyAction,
  { receiptId, baseRevision, quality, now = Date.now() }: ApplyOptions,
): ApplyResult<AcademyRoom> {
  const before = ownRoom(raw);
  const refuse = (error: string, alreadyApplied = false) => ({
    ok: false,
    state: before,
    reward: { summary: "", deltas: [] },
    effect: "none" as const,
    error,
    alreadyApplied,
  });
  // Tests `raw` and not `before`, in which the damage would already be repaired.
  if (!isValidSnapshot(raw, before.ownerId)) return refuse("La sauvegarde de cette salle est invalide.");
  if (!isReceiptId(receiptId)) return refuse("Le reçu de cette action est invalide.");
  // Comes before the revision test: a repeated action often carries an old base revision too, and
  // has to be reported as already applied.
  if (before.receipts.includes(receiptId)) return refuse("Cette action est déjà enregistrée.", true);
  if (baseRevision !== undefined && baseRevision !== before.revision)
    return refuse("La salle a changé. Chargez sa dernière sauvegarde avant de continuer.");
  const details = detailsIn(before, action, now);
  if (!details.ok) return refuse(details.error);
  if (before.revision >= MAX_REVISION) return refuse("Cette salle doit être mise à jour avant de continuer.");

  // `before` must stay unchanged, since the kinds of action and the deltas below still read it.
  const room = structuredClone(before);
  for (const id of RESOURCES) room.resources[id] -= details.cost[id] ?? 0;
  const firstTries = toCount(quality, 3);
  const summary = KINDS[action.type].perform(room, action, { details, before, receiptId, quality: firstTries });
  if (details.questions) {
    // All questions of the action count as correct, however many tries they took; only three first
    // tries count as perfect.
    room.totals.mathCorrect = Math.min(room.totals.mathCorrect + details.questions, TOTAL_LIMIT);
    if (firstTries === 3) room.totals.perfect = Math.min(room.totals.perfect + 1, TOTAL_LIMIT);
  }
  room.revision += 1;
  // The date rises even if the clock went back: after 1000, an action at 5 is stored as 1001.
  room.updatedAt = Math.max(before.updatedAt + 1, toCount(now, MAX_DATE));
  room.receipts = [...room.receipts, receiptId].slice(-RECEIPT_LIMIT);

  // Measures what really changed, so a gain cut off at the limit is reported at its true size.
  const deltas = RESOURCES.map((resource: ResourceId) => ({
    resource,
    amount: room.resources[resource] - before.resources[resource],
  })).filter(({ amount }) => amount !== 0);
  return {
    ok: true,
    state: normalize(room, room.ownerId),
    reward: { summary, deltas },
    effect: action.type,
    error: "",
    alreadyApplied: false,
  };
}
