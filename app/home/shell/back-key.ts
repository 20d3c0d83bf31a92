// The browser's Back button, which also exists on every phone. It leads to the previous screen instead of leaving the page.

import { goBack } from "../../core/screen/screen.ts";
import { isHomeShown } from "../notices/quiet-moment.ts";
import { desktopBridge } from "./native-hosts.ts";
import { navigateAppShell } from "./shell.ts";

/** The page uses two entries of the browser's history. Back goes from the second to the first, which triggers an event. */
const OUTSIDE = "outside";
const INSIDE = "inside";

/** Undefined if there is no previous screen: on a home screen, and during the first start. */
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
  // The desktop window has no Back button. There, each new entry would count as a new page, which has to ask for the microphone
  // again.
  if (desktopBridge()) return;
  // The browser would restore the scroll position of another screen, because all screens share the same two entries.
  history.scrollRestoration = "manual";
  if (history.state === null) history.replaceState(OUTSIDE, "");
  const comeInside = () => {
    if (history.state !== INSIDE && wayBack()) history.pushState(INSIDE, "");
  };
  // Every new screen and dialog changes the content of one of these elements.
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
