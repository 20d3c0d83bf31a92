// Protects a game from being lost by accident: Escape and closing the page ask first.
import { gameRules, state } from "../../core/game-state.ts";
import { t } from "../../core/language/legacy-text.ts";
import { page } from "../../core/page.ts";

/** Games of activities that are left in their own way, because they inform a server or save the progress. */
const hasOwnWayOut = (): boolean => Boolean(state.sharedRoundId || (state.activity && !gameRules().guarded));

/** Browsers show their own text, but some only ask if `returnValue` is set. */
export function askBeforeClosing(event: BeforeUnloadEvent): void {
  event.preventDefault();
  event.returnValue = t("v046_beforeunload_msg");
}

export function _installerGardesPartie(): void {
  if (state._partieGuardsInstalled || hasOwnWayOut()) return;
  state._partieGuardsInstalled = true;
  state._escapeKeyHandler = (event) => {
    if (event.key !== "Escape" || !page.quitterPartieSolo) return;
    event.preventDefault();
    void page.quitterPartieSolo();
  };
  state._beforeUnloadHandler = askBeforeClosing;
  document.addEventListener("keydown", state._escapeKeyHandler);
  window.addEventListener("beforeunload", state._beforeUnloadHandler);
}

export function _supprimerGardesPartie(): void {
  if (state._escapeKeyHandler) document.removeEventListener("keydown", state._escapeKeyHandler);
  if (state._beforeUnloadHandler) window.removeEventListener("beforeunload", state._beforeUnloadHandler);
  state._escapeKeyHandler = state._beforeUnloadHandler = null;
  state._partieGuardsInstalled = false;
}
