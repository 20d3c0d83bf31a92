// Limits the number of new accounts per network address. The limit is high enough for a whole school on its first morning.
// Beyond it, new players can play and join lessons without an account, which is created later.
import { networkKey } from "../request/client-address.ts";
import type { ServerContext } from "../server-context.ts";
import { MAX_NEW_ACCOUNTS_PER_HOUR, NEW_ACCOUNTS_WINDOW_MS } from "../server-limits.ts";
import { countOf } from "../state/operation-records.ts";

const creationsFrom = ({ newAccountsByIp, now }: ServerContext, address: string) =>
  countOf(newAccountsByIp, networkKey(address), NEW_ACCOUNTS_WINDOW_MS, now());

/** Whether another account may be created. Refused registrations are not counted, because a class may have to retry. */
export const checkAccountCreationRate = (server: ServerContext, address: string): boolean =>
  creationsFrom(server, address).count < MAX_NEW_ACCOUNTS_PER_HOUR;

export function countAccountCreation(server: ServerContext, address: string): void {
  const creations = creationsFrom(server, address);
  creations.count++;
  server.newAccountsByIp.set(networkKey(address), creations);
}
