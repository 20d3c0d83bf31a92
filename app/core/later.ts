// Loads the scripts of the areas that the first screen does not need. Until a script is there, the table `page` holds a
// stand-in for each of its screens: the buttons that lead to the screen are shown, and a press waits for the script.
import { runtimeUi } from "./language/runtime-texts.ts";
import { type AwaitableScreen, page } from "./page.ts";
import { redraw, uiActionAttrs } from "./screen/actions.ts";
import { html } from "./screen/markup.ts";
import { type Modal, openModal } from "./screen/modal.ts";

/** The screens of the later scripts, written by the build. In unit tests, which run unbuilt, all screens are there at once. */
declare const LATER_SCREENS: readonly AwaitableScreen[] | undefined;

const areas: (() => Promise<unknown>)[] = [];
const standIns = new Map<AwaitableScreen, unknown>();
/** Functions to call once all areas are loaded; undefined afterwards. */
let waiting: Set<() => void> | undefined;

/** Called once, before the first screen is drawn. */
export function expectAreas(...loads: typeof areas): void {
  areas.push(bringLooks, ...loads);
  waiting = new Set();
  for (const name of typeof LATER_SCREENS === "undefined" ? [] : LATER_SCREENS) standInFor(name);
  const load = () => void bringAreas().catch((error) => console.warn("[later]", error));
  // The browser paints nothing in a hidden tab.
  if (document.hidden) setTimeout(load);
  else onFirstPaint(load);
}

/** Loading earlier would delay the first screen on slow computers. */
function onFirstPaint(act: () => void): void {
  new PerformanceObserver((entries, observer) => {
    if (!entries.getEntriesByName("first-contentful-paint").length) return;
    observer.disconnect();
    act();
  }).observe({ type: "paint", buffered: true });
}

let looks: Promise<unknown> | undefined;

/** Loads the style sheet of these areas, which the page names without loading it. */
function bringLooks(): Promise<unknown> {
  looks ??= new Promise((resolve, reject) => {
    const sheet = document.querySelector<HTMLLinkElement>('link[rel="after-home"]');
    if (!sheet) return resolve(undefined);
    sheet.onload = resolve;
    sheet.onerror = () => {
      looks = undefined;
      sheet.rel = "after-home";
      reject(new Error(`${sheet.href} did not come`));
    };
    sheet.rel = "stylesheet";
  });
  return looks;
}

/** Resolves when all areas are loaded. Rejects when one cannot be loaded; the next call tries again. */
export async function bringAreas(): Promise<void> {
  await Promise.all(areas.map((load) => load()));
  const asked = waiting ?? [];
  waiting = undefined;
  for (const ask of asked) ask();
}

/** For calls that the start makes into the later areas without waiting for them: made now, or once the areas are loaded. */
export function whenComplete(ask: () => void): void {
  if (waiting) waiting.add(ask);
  else ask();
}

function standInFor(name: AwaitableScreen): void {
  const open = (...values: unknown[]) => (page[name] as (...values: unknown[]) => unknown)(...values);
  const standIn = async (...values: unknown[]) => (isThere(name) || (await waitFor(name))) && open(...values);
  page[name] ??= standIn;
  standIns.set(name, standIn);
}

const isThere = (name: AwaitableScreen) => page[name] !== standIns.get(name);

async function bring(name: AwaitableScreen): Promise<void> {
  let trouble: unknown;
  for (const load of areas)
    if (!isThere(name))
      await load().catch((error) => {
        trouble = error;
      });
  if (!isThere(name)) throw trouble;
  // The other areas may have failed to load as well.
  if (waiting) void bringAreas().catch(() => {});
}

/** Shows a dialog until the script is loaded. Resolves to false when the player cancelled. */
function waitFor(name: AwaitableScreen): Promise<boolean> {
  return new Promise((resolve) => {
    const show = (text: string, again?: () => void) =>
      redraw(
        modal.element,
        html`<p id="laterText" class="message-text">${text}</p>
${again && html`<button type="button" class="validate-btn" ${uiActionAttrs(again)}>${runtimeUi("Réessayer")}</button>`}
<button type="button" class="text-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Annuler")}</button>`,
      );
    const attempt = async () => {
      show(runtimeUi("Un instant, ça arrive…"));
      // Otherwise a second press of Enter would cancel what the first one opened.
      modal.element.focus();
      try {
        await bring(name);
        modal.close();
      } catch (error) {
        console.warn("[later]", error);
        const isOutdated = (error as Error).cause === "outdated";
        if (modal.element.isConnected)
          show(
            runtimeUi("Cette page n’a pas pu être chargée. Vérifie ta connexion, puis réessaie."),
            isOutdated ? () => location.reload() : attempt,
          );
      }
    };
    const modal: Modal = openModal(
      html`<dialog class="dialog message is-late" aria-labelledby="laterText" aria-live="polite" tabindex="-1"></dialog>`,
      () => resolve(isThere(name)),
    );
    void attempt();
  });
}
