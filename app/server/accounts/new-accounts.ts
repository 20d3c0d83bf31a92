// How many accounts may come from one address: those of a whole school on its first morning. Where somebody invents so many,
// newcomers play and enter lessons without an account, and get theirs later.
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import { MAX_NEW_ACCOUNTS_PER_HOUR, NEW_ACCOUNTS_WINDOW_MS } from "../server-limits.ts";
import { countOf } from "../state/operation-records.ts";

const creationsFrom = ({ newAccountsByIp, now }: ServerContext, address: string) =>
  countOf(newAccountsByIp, networkKey(address), NEW_ACCOUNTS_WINDOW_MS, now());

/** Whether one more may come. What is refused for another reason costs nothing: a class retries. */
export const checkAccountCreationRate = (server: ServerContext, address: string): boolean =>
  creationsFrom(server, address).count < MAX_NEW_ACCOUNTS_PER_HOUR;

export function countAccountCreation(server: ServerContext, address: string): void {
  const creations = creationsFrom(server, address);
  creations.count++;
  server.newAccountsByIp.set(networkKey(address), creations);
}
