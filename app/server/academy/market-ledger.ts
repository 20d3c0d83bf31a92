// The ledger of deposits and purchased rewards. Both belong to the player and stay after a change of school. The ledger
// stores the room after its last deposit, so that an older copy from another device cannot restore deposited things.
// Every operation returns a new list or throws a refusal. Accounts are replaced and never modified, since several lists
// share them.
import { MAX_DATE } from "../../core/durations.ts";
import { isCount } from "../../core/record/record-shapes.ts";
import { type CosmeticReward, reward } from "../../rules/academy/classroom/rewards.ts";
import { isPlayerId } from "../../rules/academy/player-ids.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { PersonalCosmetics, WornRewards } from "../../rules/academy/school/school-view.ts";
import { entryOf, idsOf } from "../../rules/academy/values.ts";
import { problem } from "../request/problem.ts";
import {
  isKind,
  isQuantity,
  isRewarded,
  MAX_ACCOUNTS,
  MAX_EQUIP_REQUESTS,
  MAX_REQUESTS,
  MAX_REVISION,
} from "./market-accounts.ts";
import { depositDigest, equipDigest, purchaseDigest } from "./receipt-digests.ts";
import { isSafeId } from "./school-action.ts";
import type { DepositReceipt, LegacyMarketAccount, MarketAccount, RewardedMarketAccount } from "./school-record.ts";

type Accounts = MarketAccount[];

/** Fields of type `unknown` come unchecked from the request. */
interface DepositRequest {
  playerId: string;
  schoolId: string;
  /**
   * The player's copy from before the deposit. It is part of the digest, so a repeat must send the
   * same content.
   */
  room: unknown;
  recipeId: unknown;
  quantity: unknown;
  requestId: unknown;
  now: number;
}

interface PurchaseRequest {
  playerId: string;
  schoolId: string;
  itemId: unknown;
  requestId: unknown;
  /**
   * Used only when the player has no account yet. With an account, the stored room counts.
   */
  room: AcademyRoom | null;
}

interface EquipRequest {
  playerId: string;
  /** "" takes off the current reward of this kind. */
  itemId: unknown;
  /** Defaults to the kind of the reward. */
  kind?: unknown;
  /**
   * One id stands for one operation of the player, across deposits, purchases and changes.
   */
  requestId: unknown;
  /** The revision of the rewards that the page showed. */
  expectedRevision: unknown;
}

/**
 * For a repeated request, `accounts` is the very list that was passed in, and `personal` shows the
 * present state, which may be later than that of the first answer.
 */
interface RewardsResult {
  accounts: Accounts;
  alreadyApplied: boolean;
  personal: PersonalCosmetics;
}

/**
 * The functions taken out here are called without their object, so they must not depend on `this`.
 */
const { WORKSHOP, normalize, isValidSnapshot, matchesSnapshot, merge } = AcademyRules;

const REUSED = "Ce reçu a déjà été utilisé pour une autre opération.";
const NOT_IN_STOCK = "Le stock personnel ne contient pas les objets demandés.";
const NO_MORE_CHANGES = "Votre collection a atteint sa limite de modifications.";

const accountOf = (accounts: Accounts, playerId: string) => accounts.find((account) => account.playerId === playerId);

function replace(accounts: Accounts, account: MarketAccount): Accounts {
  const place = accounts.findIndex(({ playerId }) => playerId === account.playerId);
  // The test for a negative place is needed: `with` counts negative places from the end, so −1
  // would overwrite the last player's account.
  return place < 0 ? [...accounts, account] : accounts.with(place, account);
}

/**
 * Concerns only players without an account. Replacing an account does not lengthen the list.
 */
function ensureCapacity(accounts: Accounts, account: MarketAccount | undefined): void {
  if (!account && accounts.length >= MAX_ACCOUNTS)
    throw problem(503, "Le carnet du comptoir a atteint sa capacité de sauvegarde.");
}

/**
 * A new object for each call, so that no two accounts share one.
 */
const noRewards = (): WornRewards => ({ decor: "", outfit: "", effect: "" });

/** Stored accounts are compared with their order of fields. */
const modernize = (account: MarketAccount): RewardedMarketAccount =>
  isRewarded(account)
    ? account
    : {
        format: 2,
        playerId: account.playerId,
        room: account.room,
        requests: account.requests.slice(-MAX_REQUESTS),
        owned: [],
        equipped: noRewards(),
        cosmeticRevision: 0,
        purchases: [],
        equips: [],
      };

/**
 * Searches every kind of receipt, so that an id used for a purchase cannot serve for a deposit. A
 * receipt that was dropped for its age is no longer found.
 */
const operationReceipt = (account: MarketAccount | undefined, requestId: string) =>
  account &&
  [...account.requests, ...(isRewarded(account) ? [...account.purchases, ...account.equips] : [])].find(
    ({ id }) => id === requestId,
  );

/** Whether the same request was already applied. The digests of different operations always differ. */
function isRepeat(account: MarketAccount | undefined, requestId: string, fingerprint: string): boolean {
  // An id with the same digest is a repeat, and with another digest a conflict. An unknown id is a
  // new request.
  const receipt = operationReceipt(account, requestId);
  if (receipt && receipt.fingerprint !== fingerprint) throw problem(409, REUSED);
  return receipt !== undefined;
}

/**
 * Looks only at deposits, because `deposit` has its own message for a reused deposit id. Ids of
 * other operations are caught there by `operationReceipt`.
 */
function lookup(accounts: Accounts, playerId: string, requestId: string): DepositReceipt | null {
  const receipt = accountOf(accounts, playerId)?.requests.find(({ id }) => id === requestId);
  return receipt ? { ...receipt } : null;
}

/** Merges the stored room with all candidates that have the same deposits. Null when there is no valid room. */
export function resolveRoom(accounts: Accounts, playerId: string, ...candidates: unknown[]): AcademyRoom | null {
  const account = accountOf(accounts, playerId);
  const given = WORKSHOP.deposits(account?.room);
  let room = account ? normalize(account.room, playerId) : null;
  for (const candidate of candidates) {
    // Unusable candidates are skipped without an error, so one bad copy does not block the others.
    if (!isValidSnapshot(candidate, playerId)) continue;
    const theirs = WORKSHOP.deposits(candidate);
    // A copy with other totals is from before or beside the last deposit. Merging it could bring
    // deposited things back into the stock.
    if (Object.keys(given).some((id) => theirs[id] !== given[id])) continue;
    // Without an account, the first acceptable candidate becomes the base for the rest.
    room = room ? merge(room, candidate, playerId) : normalize(candidate, playerId);
  }
  return room;
}

/** The room after the deposit, as a new revision. */
function handOver(room: AcademyRoom, recipeId: string, quantity: number, now: number): AcademyRoom {
  if (room.revision >= MAX_REVISION) throw problem(409, "Ce carnet a atteint sa limite de dépôts.");
  // The room's own date must be below the limit as well, since the new date is at least one
  // higher.
  if (!isCount(now, MAX_DATE) || room.updatedAt >= MAX_DATE) throw problem(400, "Date de dépôt invalide.");
  const given = WORKSHOP.deposits(room);
  // Deposits are running totals and nothing is taken from what was crafted. With 10 made and 4
  // deposited, a deposit of 6 sets the total to 10 and leaves none in stock.
  const workshop =
    room.workshop && entryOf(WORKSHOP.status(room).inventory, recipeId) >= quantity
      ? WORKSHOP.withDeposits(room.workshop, { ...given, [recipeId]: entryOf(given, recipeId) + quantity })
      : null;
  if (!workshop) throw problem(409, NOT_IN_STOCK);
  // With a room dated 1000 and a clock at 3, the new date is 1001.
  const updatedAt = Math.max(now, room.updatedAt + 1);
  return normalize({ ...room, workshop, revision: room.revision + 1, updatedAt }, room.ownerId);
}

/** An account keeps the first format until it needs a feature of the second one. */
function withDeposit(account: MarketAccount, room: AcademyRoom, receipt: DepositReceipt): MarketAccount {
  // The length is that before the new receipt, so the 200th deposit keeps the first format and the
  // 201st converts the account. `room` is already the room after the deposit. An account with
  // rewards never goes back.
  const isLegacy =
    !isRewarded(account) &&
    account.requests.length < MAX_REQUESTS &&
    !WORKSHOP.needsNewCapability(room) &&
    !WORKSHOP.needsSpecializedCapability(room) &&
    !WORKSHOP.needsLivingCapability(room);
  const base = isLegacy ? account : modernize(account);
  // A full account briefly has 201 receipts here, and the cut removes the oldest. `room` and
  // `requests` already exist in `base`, so setting them again keeps the order of the fields.
  return { ...base, room, requests: [...base.requests, receipt].slice(-MAX_REQUESTS) };
}

/**
 * Checks the request, then looks for a repeat, and only then compares the rooms. This order is
 * needed because a repeat sends the room from before its own deposit, which would otherwise be
 * refused as outdated. Nothing is written until all checks have passed.
 */
export function deposit(
  accounts: Accounts,
  { playerId, schoolId, room, recipeId, quantity, requestId, now }: DepositRequest,
): { accounts: Accounts; room: AcademyRoom; alreadyApplied: boolean } {
  const isRecipe = (id: unknown): id is string => idsOf(WORKSHOP.RECIPES).some((recipe) => recipe === id);
  const isSound = isPlayerId(playerId) && isSafeId(schoolId) && isValidSnapshot(room, playerId);
  if (!isSound || !isSafeId(requestId) || !isRecipe(recipeId) || !isQuantity(quantity))
    throw problem(400, "Dépôt de comptoir invalide.");

  const fingerprint = depositDigest(playerId, { schoolId, recipeId, quantity }, normalize(room, playerId));
  const account = accountOf(accounts, playerId);
  // The sent room may hold newer progress than the stored one. It is merged in when both have the
  // same deposits.
  const current = resolveRoom(accounts, playerId, room);
  const done = lookup(accounts, playerId, requestId);
  if (done && done.fingerprint !== fingerprint)
    throw problem(409, "Ce reçu de dépôt a déjà été utilisé pour une autre demande.");
  // A receipt exists only within an account, and an account always yields its stored room, so
  // `current` cannot be null here.
  if (done) return { accounts, room: current!, alreadyApplied: true };
  if (operationReceipt(account, requestId)) throw problem(409, REUSED);
  ensureCapacity(accounts, account);
  // The sent room must match the merged one, so that a player deposits only from a state they have
  // seen. For a new account, `current` comes from the sent room itself.
  if (!current || !matchesSnapshot(room, current, playerId))
    throw problem(409, "La salle a changé. Actualisez-la avant de déposer.");

  const left = handOver(current, recipeId, quantity, now);
  // Only a starting point for `withDeposit`, which adds the receipt. An account of this format
  // without receipts would not pass validation.
  const opened: LegacyMarketAccount = { playerId, room: left, requests: [] };
  const receipt = { id: requestId, fingerprint, schoolId, recipeId, quantity };
  // The caller gets its own copy of the room, so changing it cannot reach the ledger.
  return {
    accounts: replace(accounts, withDeposit(account ?? opened, left, receipt)),
    room: structuredClone(left),
    alreadyApplied: false,
  };
}

/**
 * Players without an account or without rewards get revision 0, the same number with which
 * `modernize` starts. The lists and objects are copied, so callers cannot change the account
 * through them.
 */
export function personal(accounts: Accounts, playerId: string): PersonalCosmetics {
  const account = accountOf(accounts, playerId);
  if (!account || !isRewarded(account)) return { owned: [], equipped: noRewards(), revision: 0 };
  return { owned: [...account.owned], equipped: { ...account.equipped }, revision: account.cosmeticRevision };
}

/** The rewards that the player wears. */
export const cosmetics = (accounts: Accounts, playerId: string): WornRewards => personal(accounts, playerId).equipped;

const rewardsResult = (accounts: Accounts, playerId: string, alreadyApplied: boolean): RewardsResult => ({
  accounts,
  alreadyApplied,
  personal: personal(accounts, playerId),
});

/** Records the purchase and puts the reward on. The caller takes the tokens from the school's counter. */
export function buy(
  accounts: Accounts,
  { playerId, schoolId, itemId, requestId, room }: PurchaseRequest,
): RewardsResult {
  const item = reward(itemId);
  if (!isPlayerId(playerId) || !isSafeId(schoolId) || !isSafeId(requestId) || !item)
    throw problem(400, "Récompense personnelle invalide.");
  const receipt = { id: requestId, fingerprint: purchaseDigest(playerId, { schoolId, itemId: item.id }) };
  const account = accountOf(accounts, playerId);
  // Must come before the check for owned rewards. Otherwise the repeat of a successful purchase
  // would be refused because the player already has the reward.
  if (isRepeat(account, requestId, receipt.fingerprint)) return rewardsResult(accounts, playerId, true);
  ensureCapacity(accounts, account);
  if (personal(accounts, playerId).owned.includes(item.id))
    throw problem(409, "Cette récompense est déjà dans votre collection.");
  // A room with deposits but without an account is a copy from before the account was deleted; `resolveRoom` ignores
  // it.
  const wallet = account?.room ?? resolveRoom(accounts, playerId, room);
  if (!wallet) throw problem(409, "Synchronisez votre salle avant d’acheter une récompense.");

  // A purchase can open an account without any deposits. Validation accepts that only in the
  // second format, where an owned reward may take the place of deposits.
  const base = modernize(account ?? { playerId, room: wallet, requests: [] });
  if (base.cosmeticRevision >= MAX_REVISION) throw problem(409, NO_MORE_CHANGES);
  // The reward, its receipt and the higher revision must be written together, since validation
  // expects one purchase per owned reward and counts each purchase in the revision.
  const next: RewardedMarketAccount = {
    ...base,
    owned: [...base.owned, item.id],
    equipped: { ...base.equipped, [item.kind]: item.id },
    cosmeticRevision: base.cosmeticRevision + 1,
    purchases: [...base.purchases, { ...receipt, schoolId, itemId: item.id }],
  };
  return rewardsResult(replace(accounts, next), playerId, false);
}

/** Whether `itemId` is "" or a reward of this kind. */
const isWearable = (itemId: unknown, kind: unknown): itemId is string =>
  isKind(kind) && (itemId === "" || reward(itemId)?.kind === kind);

export function equip(accounts: Accounts, request: EquipRequest): RewardsResult {
  const { playerId, itemId, requestId, expectedRevision } = request;
  // The cast is not yet checked. `isWearable` tests the kind before anything else uses it.
  const kind = (request.kind ?? reward(itemId)?.kind) as CosmeticReward["kind"];
  const isSound = isPlayerId(playerId) && isSafeId(requestId) && isWearable(itemId, kind);
  if (!isSound || !isCount(expectedRevision, MAX_REVISION))
    throw problem(400, "Choisissez une récompense de votre collection.");
  // Uses the kind worked out above, so a request that leaves it out and one that names the
  // reward's own kind have the same digest.
  const fingerprint = equipDigest(playerId, { itemId, kind, expectedRevision });
  const account = accountOf(accounts, playerId);
  // A change that expected revision 2 leaves the account at 3. Its repeat still expects 2 and
  // would fail the comparison below, so repeats are answered first.
  if (isRepeat(account, requestId, fingerprint)) return rewardsResult(accounts, playerId, true);
  // Taking a reward off needs no ownership, but it does need an account with rewards.
  if (!account || !isRewarded(account) || (itemId && !account.owned.includes(itemId)))
    throw problem(409, "Cette récompense n’est pas encore dans votre collection.");
  // Of two pages that show the same revision, only the first can make its change. The other must
  // load the collection again.
  if (account.cosmeticRevision !== expectedRevision)
    throw problem(409, "Votre collection a changé. Actualisez-la avant de réessayer.");
  if (account.equipped[kind] === itemId) throw problem(409, "Cette récompense est déjà équipée.");
  if (account.cosmeticRevision >= MAX_REVISION) throw problem(409, NO_MORE_CHANGES);

  const receipt = { id: requestId, fingerprint, kind, itemId, expectedRevision };
  // The accepted revisions grow with every change, and the cut removes receipts from the front.
  // The kept ones thus stay in ascending order, as validation requires.
  const next: RewardedMarketAccount = {
    ...account,
    equipped: { ...account.equipped, [kind]: itemId },
    cosmeticRevision: account.cosmeticRevision + 1,
    equips: [...account.equips, receipt].slice(-MAX_EQUIP_REQUESTS),
  };
  return rewardsResult(replace(accounts, next), playerId, false);
}

/**
 * Also removes the record of deposits. A copy of the room that still shows deposits is then
 * ignored by `resolveRoom`.
 */
export const forgetPlayer = (accounts: Accounts, playerId: string): Accounts =>
  accounts.filter((account) => account.playerId !== playerId);

/**
 * A full copy with the room and all kept receipts. Cloning a missing account gives undefined,
 * which becomes null.
 */
export const exportPlayer = (accounts: Accounts, playerId: string): MarketAccount | null =>
  structuredClone(accountOf(accounts, playerId)) ?? null;
