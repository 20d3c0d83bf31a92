// Actions at the common counter of a school. A deposit changes the player's room and the counter together, or neither.
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import type { SchoolMarket } from "../../rules/academy/school/market-record.ts";
import { AcademyMarketRules, type MarketResult } from "../../rules/academy/school/market-rules.ts";
import { problem } from "../request/problem.ts";
import type { DecidedOn } from "./decided-on.ts";
import { checkRoom } from "./giving-away.ts";
import * as ledger from "./market-ledger.ts";
import { digestOf } from "./receipt-digests.ts";
import {
  bump,
  type Deed,
  isSafeId,
  type Journal,
  type MemberAction,
  once,
  type SchoolAction,
} from "./school-action.ts";

/**
 * Sales, upgrades and purchases keep their receipts here through once. Deposits and equipping
 * borrow only the text for a malformed request, since the ledger handles their repeats.
 */
const requests: Journal = {
  receipts: "marketRequests",
  kept: 200,
  malformed: "Demande de comptoir invalide.",
  reused: "Cette demande a déjà été utilisée pour une autre opération.",
  outdated: "Le comptoir a changé. Actualisez-le avant de réessayer.",
};

/**
 * Turns a refusal by the rules into a 409 with their own message. Callers assign school.market
 * only from the returned value, so a refused operation leaves the market as it was.
 */
function marketOf({ ok, market, error }: MarketResult): SchoolMarket {
  if (!ok || !market) throw problem(409, error);
  return market;
}

/**
 * Runs the action only when the page showed the school that the player is in now and the request
 * has a usable id.
 */
const atCounter =
  (act: MemberAction): MemberAction =>
  (deed, school) => {
    if (deed.body.schoolId !== school.id)
      throw problem(409, "L’école a changé. Actualisez le comptoir avant de réessayer.");
    if (!isSafeId(deed.body.requestId)) throw problem(400, requests.malformed);
    return act(deed, school);
  };

/** Undefined for a purchase of a reward, since its price never changes. */
function decidedOn(action: string, { kind }: Deed["body"]): DecidedOn | undefined {
  // The order's aspect is the number of completed sales, so a deposit or an upgrade made in the
  // meantime does not outdate a sale.
  if (action === "market-fulfill") return ["order", "Cette commande vient d’être vendue. Voici la suivante."];
  const isBuilding = action === "market-upgrade" && (kind === "counter" || kind === "monument");
  return isBuilding ? [kind, "Cette amélioration vient d’être construite. Voici la suivante."] : undefined;
}

const withReceipt = (action: string, act: MemberAction): MemberAction =>
  atCounter((deed, school) => {
    const { schoolId, schoolRevision, kind, itemId } = deed.body;
    // The digest covers what the player asked for, so that a request id cannot be used again for
    // something else. An empty or missing kind counts as null, and itemId matters only for a
    // purchase.
    const request = {
      action,
      schoolId,
      schoolRevision,
      kind: kind || null,
      ...(action === "market-buy" && { itemId }),
    };
    return once(requests, deed, school, digestOf(request), decidedOn(action, deed.body), () => act(deed, school));
  });

/**
 * The ledger keeps the receipt of a deposit. Other changes at the counter do not matter: the rules refuse a deposit
 * only when the reserve is full.
 */
const deposit: MemberAction = (deed, school) => {
  const { state, playerId, body, now } = deed;
  const { room, requestId } = body;
  const [recipeId, quantity] = [body.recipeId as string, body.quantity as number];
  const gift = { playerId, schoolId: school.id, room, recipeId, quantity, requestId, now };
  // The ledger comes first: a repeated deposit must return before checkRoom, because the room may
  // have changed since the first one and the check would refuse a deposit that has already been
  // made.
  const { accounts, alreadyApplied } = ledger.deposit(state.marketAccounts, gift);
  if (alreadyApplied) return { alreadyApplied };
  checkRoom(deed, {
    hasChanged: "Votre réserve a changé. Synchronisez votre salle avant de déposer.",
    isPlaying: "Terminez votre série personnelle avant de déposer un objet.",
  });
  // This can still throw when the rules refuse. The new accounts are therefore stored only
  // afterwards, so that the room's side and the counter change together.
  school.market = marketOf(AcademyMarketRules.deposit(school.market, { playerId, recipeId, quantity }));
  state.marketAccounts = accounts;
  // A deposit does not pass through once, so it calls bump itself after both changes.
  bump(school, now);
  return { alreadyApplied };
};

/**
 * Takes nothing from the request: the rules work on the market's current order. The sale is read
 * only after marketOf has accepted the result.
 */
const fulfill: MemberAction = (_deed, school) => {
  const result = AcademyMarketRules.fulfill(school.market);
  school.market = marketOf(result);
  return { sale: result.sale };
};

const upgrade: MemberAction = ({ playerId, body }, school) => {
  // The permission is looked up in the school's current state, so an officer who has just been
  // demoted is refused.
  if (!AcademyGuildRules.permissions(school, playerId).spendTreasury)
    throw problem(403, "Seuls le maître et les officiers peuvent utiliser la caisse commune.");
  const kind = body.kind as "counter" | "monument";
  school.market = marketOf(AcademyMarketRules.upgrade(school.market, { kind }));
  return { sale: null };
};

/**
 * A purchase touches the player's account and the school's market. The ledger works out new
 * accounts without storing them in the state, spend may still refuse, and only then are they
 * stored. The room comes from the server's room(), not from the request.
 */
const buy: MemberAction = ({ state, playerId, body, room }, school) => {
  const { itemId, requestId } = body;
  const purchase = { playerId, schoolId: school.id, itemId, requestId, room: room() };
  const { accounts, alreadyApplied } = ledger.buy(state.marketAccounts, purchase);
  if (alreadyApplied) return { alreadyApplied };
  school.market = marketOf(AcademyMarketRules.spend(school.market, { playerId, itemId: itemId as string }));
  state.marketAccounts = accounts;
  return { sale: null };
};

/**
 * A deposit gets only the checks of atCounter, since the ledger keeps its receipt. The other three
 * also need withReceipt.
 */
export const counterActions: Readonly<Record<string, MemberAction>> = {
  "market-deposit": atCounter(deposit),
  "market-fulfill": withReceipt("market-fulfill", fulfill),
  "market-upgrade": withReceipt("market-upgrade", upgrade),
  "market-buy": withReceipt("market-buy", buy),
};

/** Players keep their rewards after leaving a school, so this action needs no membership. */
export const equipActions: Readonly<Record<string, SchoolAction>> = {
  "market-equip": ({ state, playerId, body }) => {
    const { itemId, kind, requestId, expectedRevision } = body;
    if (!isSafeId(requestId)) throw problem(400, requests.malformed);
    // No school is involved, so the revision that the page expects goes to the ledger instead of
    // being compared with a school's revision.
    const request = { playerId, itemId, kind, requestId, expectedRevision };
    const { accounts, alreadyApplied } = ledger.equip(state.marketAccounts, request);
    state.marketAccounts = accounts;
    return { alreadyApplied };
  },
};
