/** A storage that is lost when the page is closed. As in a browser, `Object.keys` returns the stored keys. */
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
    // A full storage still works, and its content must stay in use.
    if (Object.keys(store).length) return false;
    store.setItem(PROBE, "1");
    store.removeItem(PROBE);
    return false;
  } catch {
    return true;
  }
}

let isForgetful = false;

/**
 * Some browsers, sometimes on all computers of a school, store nothing for a site. The game then works in memory. Must be
 * called before anything else uses the storage.
 */
export function playWithoutStorage(): void {
  for (const name of ["localStorage", "sessionStorage"] as const) {
    if (!keepsNothing(name)) continue;
    Object.defineProperty(globalThis, name, { value: memoryStorage(), configurable: true });
    if (name === "localStorage") isForgetful = true;
  }
}

/** Whether all data is lost when the page is closed. */
export const isStorageForgetful = (): boolean => isForgetful;
