// The JSON text of every account, renewed in small steps, so that a state file of a hundred megabytes is written without
// holding up a request.
import { setImmediate as otherWork } from "node:timers/promises";
import type { AccountTable } from "../accounts/account-table.ts";
import { MAX_ACCOUNT_BYTES } from "../server-limits.ts";

/** How long making texts may keep the process from answering. */
const STEP_MS = 4;

/** Whoever took an account may change it for so long without taking it again. */
const HOLD_MS = 60_000;

/** So many writes renew every account, in case one was changed without having been taken. */
const WRITES_PER_ROUND = 60;

export async function inSteps<Item>(items: Iterable<Item>, work: (item: Item) => void): Promise<void> {
  let stepEnd = performance.now() + STEP_MS;
  for (const item of items) {
    work(item);
    if (performance.now() < stepEnd) continue;
    await otherWork();
    stepEnd = performance.now() + STEP_MS;
  }
}

export interface AccountTexts {
  /** Renews what may have changed since the last write. */
  prepare(): Promise<void>;
  /** All accounts as they are at this moment: JSON members, each after a comma. */
  collect(): Buffer[];
}

export function createAccountTexts(accounts: AccountTable): AccountTexts {
  const texts = new Map<string, Buffer>();
  let prepared = 0;
  let round = accounts.keys();

  const renew = (id: string): Buffer => {
    accounts.changed.delete(id);
    // Past the table's own `get`, which would count as handing the account out.
    const entry = Map.prototype.get.call(accounts, id);
    const text = Buffer.from(`,${JSON.stringify(id)}:${JSON.stringify(entry ?? null)}`);
    texts.set(id, text);
    if (text.length > MAX_ACCOUNT_BYTES) accounts.overfull.add(id);
    else accounts.overfull.delete(id);
    return text;
  };

  function* nextOfRound(): Generator<string> {
    for (let left = accounts.size / WRITES_PER_ROUND; left > 0; left--) {
      const { done, value } = round.next();
      if (!done) yield value;
      else round = accounts.keys();
    }
  }

  return {
    async prepare() {
      prepared = performance.now();
      const warm = [...accounts.handedOut];
      for (const [id, at] of warm) if (at < prepared - HOLD_MS) accounts.handedOut.delete(id);
      await inSteps(warm, ([id]) => renew(id));
      await inSteps([...accounts.changed], renew);
      await inSteps(nextOfRound(), renew);
    },
    collect() {
      for (const [id, at] of accounts.handedOut) if (at >= prepared) renew(id);
      for (const id of accounts.changed) renew(id);
      const all = Array.from(accounts.keys(), (id) => texts.get(id) ?? renew(id));
      if (texts.size > all.length) for (const id of texts.keys()) if (!accounts.has(id)) texts.delete(id);
      return all;
    },
  };
}
