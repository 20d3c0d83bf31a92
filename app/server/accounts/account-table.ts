import type { AccountEntry } from "../state/account-records.ts";

export interface AccountTable extends Map<string, AccountEntry> {
  /** Player id → when the account was last handed out, by `performance.now()`. The writer of the state file reads it. */
  readonly handedOut: Map<string, number>;
  /** Accounts taken inside `atOnce` since their text was made. */
  readonly changed: Set<string>;
  /** Accounts whose text exceeds `MAX_ACCOUNT_BYTES`: they must not grow any more. */
  readonly overfull: Set<string>;
  /**
   * For work that does not wait: what it takes, it changes now or never. The writer then makes the account's text once,
   * instead of at every write for as long as somebody might still hold the account.
   */
  atOnce<Result>(work: () => Result): Result;
}

/**
 * The accounts are most of the state, and few change between two writes. So that only those are turned into text again,
 * the table remembers which accounts it handed out. Hence the one rule: to change an account, take it with `get`. What is
 * changed on a walk over the table reaches the file late.
 */
export function createAccountTable(): AccountTable {
  const table = new Map<string, AccountEntry>();
  const handedOut = new Map<string, number>();
  const changed = new Set<string>();
  const { get, set } = table;
  let isAtOnce = false;
  const note = (id: string) => {
    if (isAtOnce) changed.add(id);
    else handedOut.set(id, performance.now());
  };
  return Object.assign(table, {
    handedOut,
    changed,
    overfull: new Set<string>(),
    atOnce<Result>(work: () => Result) {
      isAtOnce = true;
      try {
        return work();
      } finally {
        isAtOnce = false;
      }
    },
    get(id: string) {
      const entry = get.call(table, id);
      if (entry) note(id);
      return entry;
    },
    set(id: string, entry: AccountEntry) {
      note(id);
      return set.call(table, id, entry);
    },
  }) as AccountTable;
}
