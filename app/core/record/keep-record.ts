let isAsked = false;

/**
 * Safari deletes the data of a site after seven days without a visit, unless the site asks to keep it. Browsers grant this
 * without asking the user, except Firefox, which does not delete data by itself.
 */
export function askToKeepRecord(): void {
  if (isAsked || !globalThis.navigator?.storage?.persist || navigator.userAgent.includes("Firefox/")) return;
  isAsked = true;
  navigator.storage.persist().catch(() => {});
}
