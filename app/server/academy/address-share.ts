// Limits how much of a common resource one network address can take, so that it cannot use up everything. Only entries
// added since the server's start are counted.
import { problem } from "../request/problem.ts";

/** Returns a function that throws `refusal` when the address already has `most` entries. */
export function createAddressShare(most: number, refusal: string) {
  /** Network address by entry id. */
  const origins = new Map<string, string>();
  return (existing: readonly string[], newcomer: string, network: string): void => {
    const known = new Set(existing);
    let own = 0;
    for (const [id, origin] of origins)
      if (!known.has(id)) origins.delete(id);
      else if (origin === network) own++;
    if (own >= most) throw problem(503, refusal);
    origins.set(newcomer, network);
  };
}
