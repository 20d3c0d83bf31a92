let isAsked = false;

/**
 * Safari forgets a site after seven days without a visit, unless it is asked to keep it. Asking costs nobody a question,
 * except in Firefox, which forgets nothing by itself.
 */
export function askToKeepRecord(): void {
  if (isAsked || !globalThis.navigator?.storage?.persist || navigator.userAgent.includes("Firefox/")) return;
  isAsked = true;
  navigator.storage.persist().catch(() => {});
}
