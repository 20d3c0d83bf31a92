// What all players share has no place left once one address has taken everything. Only since the server started: that is long
// enough.
import { problem } from "../request/problem.ts";

/** Refuses one more from an address that has its share of them. */
export function createAddressShare(most: number, refusal: string) {
  /** By id: the network from which each came. */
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
