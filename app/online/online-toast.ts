// A short message at the foot of the page, one at a time.
import { runtimeUi } from "../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiStatus } from "../core/look/icons.ts";
import { offer } from "../core/page.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "../core/screen/actions.ts";
import { appShellActiveGame } from "../core/screen/activity-exit.ts";
import { html } from "../core/screen/markup.ts";
import { SFX } from "../game/sound/sfx.ts";

const SHOWN_MS = 12_000;
const LEAVING_MS = 400;

let gameWatch: MutationObserver | undefined;

/** Nobody is called away from a game, nor startled in it. */
function showAfterGame(show: () => void): void {
  gameWatch = new MutationObserver(() => appShellActiveGame() || show());
  // Every screen writes its kind there.
  gameWatch.observe(document.body, { attributeFilter: ["data-tfx-view"] });
}

/** With an action it invites to join. */
export function showOnlineToast(message: string, action?: (() => void) | null): void {
  if (action) {
    gameWatch?.disconnect();
    if (appShellActiveGame()) {
      showAfterGame(() => showOnlineToast(message, action));
      return;
    }
  }
  document.getElementById("onlineToast")?.remove();
  const shown = new AbortController();
  const close = () => {
    shown.abort();
    toast.remove();
    pruneUiActions();
  };
  const join = () => {
    close();
    action?.();
  };
  const toast = addToPage(
    html`<div id="onlineToast" class="toast online-toast" role="status"><p>${renderUiStatus(message)}</p>
${action && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(join)}>${runtimeUi("Rejoindre")}</button>`}
<button type="button" class="icon-btn" aria-label="${runtimeUi("Fermer la notification")}" ${uiActionAttrs(close)}>${renderUiIcon("close")}</button></div>`,
  );
  // Who goes on has read it, and may need what it stands on. Under a dialog nobody has.
  const goOn = ({ target }: Event) => {
    if (!(target as Element).closest("dialog, [role=dialog]")) close();
  };
  if (!action) document.addEventListener("click", goOn, { capture: true, signal: shown.signal });
  SFX.notification();
  setTimeout(() => {
    toast.classList.add("is-leaving");
    setTimeout(close, LEAVING_MS);
  }, SHOWN_MS);
}

offer({ showOnlineToast });
