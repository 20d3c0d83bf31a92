// Merges the card collections of an account by the same rules as the page, but with the server's clock.
import { recordOf, textOf } from "../../core/record/record-shapes.ts";
import { mergeAccountCards } from "../../rules/card-merge.ts";
import { isStillToCome } from "../period-keys.ts";

/** Ignores a quota dated in the future. It would win every merge, and today's quota would start again each time. */
function withReachedQuota(cards: unknown, now: number): unknown {
  const { dailyQuota, ...rest } = recordOf(cards);
  return isStillToCome(textOf(recordOf(dailyQuota).date), now) ? rest : cards;
}

/** `now` is also the date of cards that have none on either side. */
export function mergeCardsCollections(existing: unknown, incoming: unknown, now = Date.now()) {
  const merged = mergeAccountCards(withReachedQuota(existing, now), withReachedQuota(incoming, now));
  for (const id in merged?.collection) merged.acquiredAt[id] ??= new Date(now).toISOString();
  return merged;
}
