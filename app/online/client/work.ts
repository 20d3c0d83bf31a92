// Where somebody invents accounts by the thousand, the server refuses new ones from his address, which may be a whole school's.
// A device that is serious shows it: it looks for a number that only many tries find. See `server/accounts/new-accounts.ts`.
import { sha256 } from "@noble/hashes/sha2.js";

/** The server asks for more where others do such work too. */
const FIRST_TRIES = 400_000;
/** Some minutes of a slow tablet. */
const MOST_TRIES = 150_000_000;
const RAISE = 4;

/** What the page may be held up for at a time. */
const SLICE_MS = 8;

/** Numbers for the player, each of which took more tries than the one before. */
export async function* worksFor(playerId: string): AsyncGenerator<string, void> {
  const name = new TextEncoder().encode(playerId);
  const text = new Uint8Array(name.length + 4);
  text.set(name);
  const suffix = new DataView(text.buffer, name.length);
  let wanted = FIRST_TRIES;
  let end = performance.now() + SLICE_MS;
  for (let number = 0; number < 2 ** 32 && wanted <= MOST_TRIES; number++) {
    suffix.setUint32(0, number);
    const digest = new DataView(sha256(text).buffer);
    if (digest.getUint16(0) * 2 ** 32 + digest.getUint32(2) < 2 ** 48 / wanted) {
      yield String(number);
      wanted *= RAISE;
    }
    if (number % 64 || performance.now() < end) continue;
    await new Promise((resolve) => setTimeout(resolve));
    end = performance.now() + SLICE_MS;
  }
}

interface Search {
  playerId: string;
  works: ReturnType<typeof worksFor>;
  found: Promise<IteratorResult<string, void>>[];
}

let search: Search | undefined;

/** One of these numbers, by its place; nothing after the last. Requests that wait at once, or try again, share one search. */
export async function workFor(playerId: string, place: number): Promise<string | undefined> {
  if (search?.playerId !== playerId) search = { playerId, works: worksFor(playerId), found: [] };
  const { works, found } = search;
  found[place] ??= works.next();
  return (await found[place]).value || undefined;
}
