import type { Page } from "playwright-core";

/**
 * Gives a new device its player's record. Only the first page looks, once: where a script of the test touches the storage
 * while a page loads again, Chromium loses all of it in one case of ten.
 */
export const storeRecord = (page: Page, record: object, theme = ""): Promise<unknown> =>
  page.addInitScript(
    ([text, look]) => {
      const known = `stored at ${location.origin}`;
      if (window.name === known) return;
      window.name = known;
      if (localStorage.getItem("tallyfox_data")) return;
      localStorage.setItem("tallyfox_data", text!);
      if (look) localStorage.setItem("theme", look);
    },
    [JSON.stringify(record), theme],
  );

/**
 * For the page that follows one of the same device: on a busy machine Chromium gives it an empty storage in one case of
 * thirty, for good. Then it gets back what the last page held.
 */
export const keepStorage = (page: Page, held: [key: string, value: string][]): Promise<unknown> =>
  page.addInitScript((entries) => {
    const known = `kept at ${location.origin}`;
    if (window.name === known) return;
    window.name = known;
    if (!localStorage.length) for (const [key, value] of entries) localStorage.setItem(key, value);
  }, held);
