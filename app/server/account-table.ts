import type { AccountEntry } from "./account-records.ts";

export interface AccountTable extends Map<string, AccountEntry> {
  /** Player id → when the account was last handed out, by `performance.now()`. The writer of the state file reads it. */
  readonly handedOut: Map<string, number>;
}

/**
 * The accounts are most of the state, and few change between two writes. So that only those are turned into text again,
 * the table remembers which accounts it handed out. Hence the one rule: to change an account, take it with `get`. What is
 * changed on a walk over the table reaches the file late.
 */
export function createAccountTable(): AccountTable {
  const table = new Map<string, AccountEntry>();
  const handedOut = new Map<string, number>();
  const { get, set } = table;
  return Object.assign(table, {
    handedOut,
    get(id: string) {
      const entry = get.call(table, id);
      if (entry) handedOut.set(id, performance.now());
      return entry;
    },
    set(id: string, entry: AccountEntry) {
      handedOut.set(id, performance.now());
      return set.call(table, id, entry);
    },
  }) as AccountTable;
}
