import { MAX_ACCOUNT_BYTES } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { createStoredSet, createStoredTable, section } from "../state/stored-table.ts";

/** An account in `overfull` must not grow any more. */
export const rankings = section("rankings", () =>
  createStoredTable<AccountEntry>({ forget: "own rows", maxBytes: MAX_ACCOUNT_BYTES }),
);

export const deletedAccountIds = section("deletedAccountIds", () => createStoredSet({ forget: "nobody" }));
