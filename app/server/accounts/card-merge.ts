// The cards of an account: as the page joins them, and by the clock of the server.
import { recordOf, textOf } from "../../core/record/record-shapes.ts";
import { mergeAccountCards } from "../../rules/card-merge.ts";
import { isStillToCome } from "../period-keys.ts";

/** The quota of a day still to come would make today's begin anew after every synchronisation. */
function withReachedQuota(cards: unknown, now: number): unknown {
  const { dailyQuota, ...rest } = recordOf(cards);
  return isStillToCome(textOf(recordOf(dailyQuota).date), now) ? rest : cards;
}

/** `now`: also the date of a card that neither side has dated. */
export function mergeCardsCollections(existing: unknown, incoming: unknown, now = Date.now()) {
  const merged = mergeAccountCards(withReachedQuota(existing, now), withReachedQuota(incoming, now));
  for (const id in merged?.collection) merged.acquiredAt[id] ??= new Date(now).toISOString();
  return merged;
}
