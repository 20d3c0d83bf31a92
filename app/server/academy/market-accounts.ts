// Checks the ledger in the stored file. It holds deposits and purchases both as totals and as receipts, so that a
// damaged ledger is recognised.
import { isCount } from "../../core/record/record-shapes.ts";
import { type CosmeticReward, KINDS, reward, rewards } from "../../rules/academy/classroom/rewards.ts";
import { isPlayerId } from "../../rules/academy/player-ids.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { entryOf, hasExactly, idsOf, isMapOf, partOf, sum } from "../../rules/academy/values.ts";
import { equipDigest, purchaseDigest } from "./receipt-digests.ts";
import { isSafeId } from "./school-action.ts";
import type {
  DepositReceipt,
  EquipReceipt,
  LegacyMarketAccount,
  MarketAccount,
  PurchaseReceipt,
  RewardedMarketAccount,
} from "./school-record.ts";

/**
 * A list of exactly this length still loads. The ledger refuses to open another account at this
 * size, so it never writes a list that validation would reject.
 */
export const MAX_ACCOUNTS = 30_000;
/** Receipts of deposits that an account keeps. */
export const MAX_REQUESTS = 200;
/** Accounts without rewards may hold more receipts. */
const LEGACY_MAX_REQUESTS = 396;
/**
 * Older changes drop out of the account beyond this number, but `cosmeticRevision` still counts
 * them.
 */
export const MAX_EQUIP_REQUESTS = 100;
export const MAX_REVISION = 1_000_000_000;
const MAX_QUANTITY = 10;

const { WORKSHOP } = AcademyRules;

const LEGACY_FIELDS = ["playerId", "room", "requests"];
const REWARD_FIELDS = ["format", "owned", "equipped", "cosmeticRevision", "purchases", "equips"];
const DEPOSIT_FIELDS = ["id", "fingerprint", "schoolId", "recipeId", "quantity"];
const PURCHASE_FIELDS = ["id", "fingerprint", "schoolId", "itemId"];
const EQUIP_FIELDS = ["id", "fingerprint", "kind", "itemId", "expectedRevision"];

/**
 * Goes by the presence of the field alone. That the format is 2 is settled in `isAccount` when the
 * ledger is loaded.
 */
export const isRewarded = (account: MarketAccount): account is RewardedMarketAccount => "format" in account;

export const isQuantity = (value: unknown): value is number => isCount(value, MAX_QUANTITY) && value > 0;
export const isKind = (value: unknown): value is CosmeticReward["kind"] => KINDS.some((kind) => kind === value);

const isListOf = <Entry>(value: unknown, most: number, accepts: (entry: unknown) => entry is Entry): value is Entry[] =>
  Array.isArray(value) && value.length <= most && value.every(accepts);

/**
 * Equal neighbours fail too: 1, 2, 4 passes and 1, 2, 2 does not. The first number is compared
 * with minus infinity, so an empty list passes.
 */
const areAscending = (numbers: readonly number[]): boolean =>
  numbers.every((number, i) => number > (numbers[i - 1] ?? Number.NEGATIVE_INFINITY));

const areDifferent = (values: readonly unknown[]): boolean => new Set(values).size === values.length;

/**
 * Leaves `recipeId` open, since the recipes allowed depend on the account format; `givenBy` checks
 * them. The fingerprint is checked only for its form, because its digest also covers the room that
 * was sent, which the receipt does not keep.
 */
const isDeposit = (value: unknown): value is DepositReceipt =>
  hasExactly(value, DEPOSIT_FIELDS) &&
  isSafeId(value.id) &&
  isSafeId(value.schoolId) &&
  typeof value.fingerprint === "string" &&
  /^[\da-f]{64}$/.test(value.fingerprint) &&
  isQuantity(value.quantity);

/** Sums the receipts of one recipe; null when a receipt has an unknown recipe. */
function givenBy(requests: readonly DepositReceipt[], recipeIds: readonly string[]) {
  if (!requests.every(({ recipeId }) => recipeIds.includes(recipeId))) return null;
  return (id: string) => sum(requests.filter(({ recipeId }) => recipeId === id).map(({ quantity }) => quantity));
}

/**
 * This format drops no receipts, so they must explain the totals exactly: receipts for 4 and 6
 * compasses need a deposited total of 10.
 */
function isLegacyRight({ room, requests }: LegacyMarketAccount): boolean {
  const recipes = idsOf(WORKSHOP.BASE_RECIPES);
  const [given, deposited] = [givenBy(requests, recipes), WORKSHOP.deposits(room)];
  return (
    given !== null &&
    requests.length > 0 &&
    !room.workshop?.specialized &&
    !room.workshop?.assemblies &&
    recipes.every((id) => deposited[id] === given(id))
  );
}

function isRewardedRight(account: RewardedMarketAccount): boolean {
  const { playerId, room, requests, owned, equipped, cosmeticRevision, purchases, equips } = account;
  const recipes = idsOf(WORKSHOP.RECIPES);
  const [given, deposited] = [givenBy(requests, recipes), WORKSHOP.deposits(room)];
  // The totals may exceed the receipts, since the oldest receipts are dropped. After 67 deposits
  // of one compass, of which one receipt is gone, the room has 67 and the receipts give 66.
  if (!given || !recipes.every((id) => entryOf(deposited, id) >= given(id))) return false;

  const isOwned = (id: unknown): id is string => reward(id) !== undefined && owned.some((own) => own === id);
  const isWorn = (id: unknown, kind: unknown) => id === "" || (isOwned(id) && reward(id)?.kind === kind);
  // Computes the digest again from the player and the receipt, so a changed school, item or player
  // is noticed.
  const isPurchase = (value: unknown): value is PurchaseReceipt =>
    hasExactly(value, PURCHASE_FIELDS) &&
    isSafeId(value.id) &&
    isSafeId(value.schoolId) &&
    isOwned(value.itemId) &&
    value.fingerprint === purchaseDigest(playerId, value as unknown as PurchaseReceipt);
  // Applying a change raises the revision by one, so the revision that it expected is at most one
  // below the current one.
  const isEquip = (value: unknown): value is EquipReceipt =>
    hasExactly(value, EQUIP_FIELDS) &&
    isSafeId(value.id) &&
    isKind(value.kind) &&
    isWorn(value.itemId, value.kind) &&
    isCount(value.expectedRevision, cosmeticRevision - 1) &&
    value.fingerprint === equipDigest(playerId, value as unknown as EquipReceipt);

  // The order matters: `owned` and `cosmeticRevision` are checked before the receipts that rely on
  // them. Equal lengths and different items give every owned reward exactly one purchase. Each
  // purchase and each change adds one to the revision, which may be higher because old changes are
  // dropped: 2 purchases and 100 kept changes fit revision 104. Receipt ids are unique across all
  // three lists, since the ledger looks an id up in all of them.
  return (
    isListOf(owned, rewards().length, isOwned) &&
    areDifferent(owned) &&
    (owned.length > 0 || WORKSHOP.hasDeposits(room)) &&
    isMapOf(equipped, KINDS, () => true) &&
    KINDS.every((kind) => isWorn(equipped[kind], kind)) &&
    isCount(cosmeticRevision, MAX_REVISION) &&
    isListOf(purchases, owned.length, isPurchase) &&
    purchases.length === owned.length &&
    areDifferent(purchases.map(({ itemId }) => itemId)) &&
    isListOf(equips, MAX_EQUIP_REQUESTS, isEquip) &&
    areAscending(equips.map(({ expectedRevision }) => expectedRevision)) &&
    cosmeticRevision >= purchases.length + equips.length &&
    areDifferent([...requests, ...purchases, ...equips].map(({ id }) => id))
  );
}

function isAccount(value: unknown): value is MarketAccount {
  // Any other `format` leads to the shorter field list, where the extra field itself makes the
  // account invalid.
  const hasRewards = partOf(value, "format") === 2;
  if (!hasExactly(value, hasRewards ? [...LEGACY_FIELDS, ...REWARD_FIELDS] : LEGACY_FIELDS)) return false;
  const { playerId, room, requests } = value;
  return (
    isPlayerId(playerId) &&
    AcademyRules.isValidSnapshot(room, playerId) &&
    isListOf(requests, hasRewards ? MAX_REQUESTS : LEGACY_MAX_REQUESTS, isDeposit) &&
    areDifferent(requests.map(({ id }) => id)) &&
    (hasRewards
      ? isRewardedRight(value as unknown as RewardedMarketAccount)
      : isLegacyRight(value as unknown as LegacyMarketAccount))
  );
}

/**
 * A second account of the same player would never be read, as the ledger takes the first match.
 */
export const validAccounts = (value: unknown): value is MarketAccount[] =>
  isListOf(value, MAX_ACCOUNTS, isAccount) && areDifferent(value.map(({ playerId }) => playerId));
