/** A storage that lasts as long as the page. As in a browser, its own keys are what is stored. */
export const memoryStorage = (): Storage =>
  Object.create({
    getItem(this: Record<string, string>, key: string) {
      return this[key] ?? null;
    },
    setItem(this: Record<string, string>, key: string, value: string) {
      this[key] = String(value);
    },
    removeItem(this: Record<string, string>, key: string) {
      delete this[key];
    },
  });

const PROBE = "tallyfox_probe";

function keepsNothing(name: "localStorage" | "sessionStorage"): boolean {
  try {
    const store = globalThis[name];
    // Full is not closed: what it holds must stay in use.
    if (Object.keys(store).length) return false;
    store.setItem(PROBE, "1");
    store.removeItem(PROBE);
    return false;
  } catch {
    return true;
  }
}

let isForgetful = false;

/** Some browsers keep nothing of a site, and whole schools may have them: there the game lives in memory. Call it first. */
export function playWithoutStorage(): void {
  for (const name of ["localStorage", "sessionStorage"] as const) {
    if (!keepsNothing(name)) continue;
    Object.defineProperty(globalThis, name, { value: memoryStorage(), configurable: true });
    if (name === "localStorage") isForgetful = true;
  }
}

/** Whether all ends with the page. */
export const isStorageForgetful = (): boolean => isForgetful;
