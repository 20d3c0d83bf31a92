// Whether the page that has noted something still runs. Phones end what they do not show without a word, and then the next
// page goes on with it; but a second page beside the first must not take its game away.

const LATE_MS = 1000;

const own: { name?: string } = {};

/** The browser frees it when this page ends, however that happens. */
export function livingPage(): string {
  own.name ??= `tallyfox_page_${Math.random()}`;
  const forEver = () => new Promise(() => {});
  // Asked for twice, it is held once.
  void navigator.locks?.request(own.name, { ifAvailable: true }, (lock) => lock && forEver()).catch(() => {});
  return own.name;
}

/**
 * A page that is loaded again may begin a moment before the old one is gone. Browsers lend no locks to pages that came by plain
 * http: there only a page that has said goodbye has ended.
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
