// Tells whether the page that stored something is still open. Phones close background pages without any event; the next page
// may then resume the game. A second tab must not take over the game of a tab that is still open.

const LATE_MS = 1000;

const own: { name?: string } = {};

/** Returns the name of a lock that this page holds until it ends. The browser releases the lock even if the page crashes. */
export function livingPage(): string {
  own.name ??= `tallyfox_page_${Math.random()}`;
  const forEver = () => new Promise(() => {});
  // `ifAvailable`: a second call must not queue for the lock that this page already holds.
  void navigator.locks?.request(own.name, { ifAvailable: true }, (lock) => lock && forEver()).catch(() => {});
  return own.name;
}

/**
 * Waits for a moment, because a reloaded page may start before the old one has ended. Without the Web Locks API, which browsers
 * offer only over HTTPS, the result is always false: there the old page must report its end itself.
 */
export async function hasEnded(name: string): Promise<boolean> {
  if (!navigator.locks) return false;
  const late = new AbortController();
  setTimeout(() => late.abort(), LATE_MS);
  try {
    await navigator.locks.request(name, late, () => {});
  } catch {
    return !late.signal.aborted;
  }
  return true;
}
