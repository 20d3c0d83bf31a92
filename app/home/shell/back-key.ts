// The browser's Back key, which every phone has: it leads where the screen's own way back leads, not out of the page.

import { goBack } from "../../core/screen/screen.ts";
import { isHomeShown } from "../notices/quiet-moment.ts";
import { desktopBridge } from "./native-hosts.ts";
import { navigateAppShell } from "./shell.ts";

/** The page's two entries in the browser's history: Back leads from the second to the first, and is heard there. */
const OUTSIDE = "outside";
const INSIDE = "inside";

/** Undefined where nothing lies behind the screen: on a home, and before the first one. */
function wayBack(): (() => unknown) | undefined {
  if (document.querySelector('dialog[open], [role="dialog"]')) return pressEscape;
  const button = document.querySelector<HTMLElement>("#app .hero-back-btn");
  if (button) return () => button.click();
  const hasHome = document.body.dataset["tfxShell"] === "true" && !isHomeShown();
  return hasHome ? () => goBack(() => navigateAppShell("home")) : undefined;
}

const pressEscape = () =>
  (document.activeElement ?? document.body).dispatchEvent(
    new KeyboardEvent("keydown", { key: "Escape", bubbles: true, cancelable: true }),
  );

export function followBackKey(): void {
  // The desktop window has no such key, and takes each new entry for a page that has to ask again for the microphone.
  if (desktopBridge()) return;
  // The browser knows the place of one screen only, and every screen is drawn into the same two entries.
  history.scrollRestoration = "manual";
  if (history.state === null) history.replaceState(OUTSIDE, "");
  const comeInside = () => {
    if (history.state !== INSIDE && wayBack()) history.pushState(INSIDE, "");
  };
  // Each screen and each dialog is drawn into one of them.
  const drawn = new MutationObserver(comeInside);
  for (const place of [document.body, document.getElementById("app")!]) drawn.observe(place, { childList: true });

  window.addEventListener("popstate", ({ state }) => {
    if (state !== OUTSIDE) return;
    const leave = wayBack();
    if (!leave) return history.back();
    leave();
    comeInside();
  });
}
