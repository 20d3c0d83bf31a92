// Areas whose scripts come after the first screen. Until they are there, the table `page` holds a stand-in for every
// screen that they open: the ways to it stand in their places, and whoever takes one waits for the script.
import { runtimeUi } from "./language/runtime-texts.ts";
import { type Page, page } from "./page.ts";
import { redraw, uiActionAttrs } from "./screen/actions.ts";
import { html } from "./screen/markup.ts";
import { type Modal, openModal } from "./screen/modal.ts";

type Verb = "menu" | "lancer" | "ouvrir" | "open" | "reprendre" | "resume" | "rejoindre" | "voir" | "donner";
const OPENS_SCREEN = /^(menu|lancer|ouvrir|open|reprendre|resume|rejoindre|voir|donner)[A-Z]/;

/** What opens a screen is named by its verb. Nobody looks at what it returns, so it may take its time. */
type Opener = keyof { [Name in keyof Page as Name extends `${Verb}${Capitalize<string>}` ? Name : never]: true };

/** All that the later scripts offer, written by the build. Where nothing is built, everything is there at once. */
declare const OFFERED_LATER: readonly string[] | undefined;

const areas: (() => Promise<unknown>)[] = [];
const standIns = new Map<Opener, unknown>();
let waiting: (() => void)[] | undefined;

/** Called once, before the first screen is drawn. */
export function expectAreas(...loads: typeof areas): void {
  areas.push(...loads);
  waiting = [];
  for (const name of typeof OFFERED_LATER === "undefined" ? [] : OFFERED_LATER)
    if (OPENS_SCREEN.test(name)) standInFor(name as Opener);
  const load = () => void loadAll().catch((error) => console.warn("[later]", error));
  // Nothing is painted in a tab that nobody looks at.
  if (document.hidden) setTimeout(load);
  else requestAnimationFrame(() => setTimeout(load));
}

/** Runs what asks the later areas for something at the start: now, or once all of them are there. */
export function whenComplete(ask: () => void): void {
  if (waiting) waiting.push(ask);
  else ask();
}

async function loadAll(): Promise<void> {
  await Promise.all(areas.map((load) => load()));
  const asked = waiting ?? [];
  waiting = undefined;
  for (const ask of asked) ask();
}

function standInFor(name: Opener): void {
  const standIn = async (...values: unknown[]): Promise<unknown> => {
    if (!(await waitFor(name))) return;
    return (page[name] as (...values: unknown[]) => unknown)(...values);
  };
  page[name] ??= standIn;
  standIns.set(name, standIn);
}

const isThere = (name: Opener) => page[name] !== standIns.get(name);

async function bring(name: Opener): Promise<void> {
  for (const load of areas) if (!isThere(name)) await load();
  if (!isThere(name)) throw new Error(`${name} is not offered`);
  // The first attempt may have failed for all of them.
  if (waiting) void loadAll().catch(() => {});
}

/** Holds the page until the script is there. False: the player did not want to wait. */
function waitFor(name: Opener): Promise<boolean> {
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
      // Nobody shall cancel with a second Enter what the first one asked for.
      modal.element.focus();
      try {
        await bring(name);
        modal.close();
      } catch (error) {
        console.warn("[later]", error);
        if (modal.element.isConnected)
          show(runtimeUi("Cette page n’a pas pu être chargée. Vérifie ta connexion, puis réessaie."), attempt);
      }
    };
    const modal: Modal = openModal(
      html`<dialog class="dialog message is-late" aria-labelledby="laterText" tabindex="-1"></dialog>`,
      () => resolve(isThere(name)),
    );
    void attempt();
  });
}
