// Simulates a screen reader: it records the name of each element that gets the focus, every change of a live region, and each
// new alert. Live regions outside an open dialog are silent. A `role="status"` that is inserted together with its text is
// silent too, so it counts as a fault unless the page has announced the text.
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { PATIENCE_MS } from "./patience.ts";

const AXE = readFileSync("node_modules/axe-core/axe.min.js", "utf8");

declare const axe: {
  setup(root: Element): void;
  teardown(): void;
  commons: { text: { accessibleText(element: Element): string }; aria: { getRole(element: Element): string | null } };
};
declare const heard: string[];
declare const unsaid: string[];

/** Call this once the page is loaded. The returned function gives the texts announced since its last call, in order. */
async function listen(page: Page): Promise<() => Promise<string[]>> {
  await page.evaluate(AXE);
  await page.evaluate(() => {
    const said: string[] = [];
    const silent: string[] = [];
    Object.assign(window, { heard: said, unsaid: silent });
    const plain = (text: string | null | undefined) => (text ?? "").replace(/\s+/g, " ").trim();
    document.addEventListener("focusin", ({ target }) => {
      const element = target as HTMLElement;
      axe.setup(document.documentElement);
      const name = plain(axe.commons.text.accessibleText(element));
      const role = axe.commons.aria.getRole(element);
      axe.teardown();
      const ids = element.getAttribute("aria-describedby")?.split(" ") ?? [];
      const description = ids.map((id) => plain(document.getElementById(id)?.textContent)).join(" ");
      say(`[${role}] ${[name, description].filter(Boolean).join(" — ")}`);
    });
    const LIVE = "[aria-live]:not([aria-live=off]), [role=status], [role=alert]";
    const isSilent = (region: Element) => {
      const dialog = [...document.querySelectorAll("dialog:modal")].at(-1);
      return !region.isConnected || (dialog !== undefined && !dialog.contains(region));
    };
    const letters = (text: string) => text.replace(/[^\p{L}\d]/gu, "");
    const isSaid = (text: string) => letters(all.join(" ")).includes(letters(text));
    const expectSaid = (message: Element) => {
      const words = message.cloneNode(true) as Element;
      for (const other of words.querySelectorAll("button, [aria-hidden=true]")) other.remove();
      const text = plain(words.textContent);
      const whole = message.textContent;
      const check = () => {
        const isThere = !isSilent(message) && message.textContent === whole && message.checkVisibility();
        if (isThere && !isSaid(text)) silent.push(text);
      };
      // The page announces a waiting message when it is still there after a second. On a slow computer both timers may end at
      // the same moment, so this one waits longer.
      if (text) setTimeout(() => setTimeout(check, 500), 1000);
    };
    const all: string[] = [];
    const say = (text: string) => {
      said.push(text);
      all.push(text);
    };
    new MutationObserver((changes) => {
      const regions = new Set(
        changes.map(({ target }) => (target instanceof Element ? target : target.parentElement)?.closest(LIVE)),
      );
      for (const { addedNodes, target } of changes)
        for (const added of addedNodes)
          if (added instanceof Element)
            for (const one of [added, ...added.querySelectorAll("*")]) {
              if (one.matches("[role=alert]")) regions.add(one);
              else if (one.matches("[role=status]") && !(target as Element).closest(LIVE)) expectSaid(one);
            }
      for (const region of regions) {
        const text = region && !isSilent(region) && plain(region.textContent);
        if (text) say(text);
      }
    }).observe(document.documentElement, { subtree: true, childList: true, characterData: true });
  });
  return async () => {
    const [said, silent] = await page.evaluate(() => [heard.splice(0), unsaid.splice(0)] as const);
    if (silent.length) throw new Error(`Nobody has heard: ${silent.join(" | ")}`);
    return said;
  };
}

/** Reads the announcements in order, as a user who reacts to them. */
export async function openEar(page: Page) {
  const takeNews = await listen(page);
  let unheard: string[] = [];
  const ear = {
    /** The new announcements since the last call of `news` or `hear`. They stay available for `hear`. */
    async news(): Promise<string[]> {
      unheard = await takeNews();
      return unheard;
    },
    /** Waits for an announcement that matches. Later announcements stay available for the next call. */
    async hear(pattern: RegExp): Promise<RegExpExecArray> {
      const end = Date.now() + PATIENCE_MS;
      while (Date.now() < end) {
        unheard.push(...(await takeNews()));
        const place = unheard.findIndex((line) => pattern.test(line));
        if (place >= 0) return pattern.exec(unheard.splice(0, place + 1).at(-1)!)!;
        await page.waitForFunction(() => heard.length, null, { timeout: end - Date.now() }).catch(() => {});
      }
      throw new Error(`${pattern} was not said, but: ${unheard.join(" | ")}`);
    },
  };
  return ear;
}
