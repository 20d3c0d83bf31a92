// A short message at the foot of the page, one at a time.
import { runtimeUi } from "../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiStatus } from "../core/look/icons.ts";
import { offer } from "../core/page.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "../core/screen/actions.ts";
import { html } from "../core/screen/markup.ts";
import { SFX } from "../game/sound/sfx.ts";
import { isOccupied } from "./occupied.ts";

interface Invitation {
  label?: string;
  /** Whoever begins something else has missed it. Otherwise it comes back after that, if he has not read it. */
  isPassing?: boolean;
}

const SHOWN_MS = 12_000;
const LEAVING_MS = 400;
/** Whoever presses earlier, as for the next digit of his answer, has not read it yet. */
const READ_MS = 3000;

let watch: MutationObserver | undefined;

/** Once the player is occupied, or is no more. */
function when(occupied: boolean, act: () => void): void {
  watch?.disconnect();
  watch = new MutationObserver(() => {
    if (isOccupied() !== occupied) return;
    watch?.disconnect();
    act();
  });
  // Every screen writes its kind there.
  watch.observe(document.body, { attributeFilter: ["data-tfx-view"] });
}

/** What nobody could read yet, because he played or because another message took its place. The last comes first. */
const unread: (() => void)[] = [];
const showNext = (): void => unread.pop()?.();

function waitForQuiet(show: () => void): void {
  unread.push(show);
  when(false, showNext);
}

/** Chests and cards stand over everything, and the next ones may take a moment to come. */
function whenRewardsAreSeen(show: () => void): void {
  let isOver = false;
  const look = setInterval(() => {
    const wasOver = isOver;
    isOver = !isRewardShown();
    if (!wasOver || !isOver) return;
    clearInterval(look);
    show();
  }, REWARD_LOOK_MS);
}

const REWARD_LOOK_MS = 500;
const isRewardShown = () => document.querySelector(".overlay.reward") !== null;

/** Pushes aside what stands there. */
let makeRoom = (_next: string): void => {};

/** With an action it invites to join: nobody is called away from a game or from his friends, nor startled there. */
export function showOnlineToast(message: string, action?: (() => void) | null, invitation: Invitation = {}): void {
  const { label = runtimeUi("Rejoindre"), isPassing = false } = invitation;
  const showAgain = () => showOnlineToast(message, action, invitation);
  if (action && isOccupied()) {
    waitForQuiet(showAgain);
    return;
  }
  if (isRewardShown()) {
    whenRewardsAreSeen(showAgain);
    return;
  }
  makeRoom(message);
  const shown = new AbortController();
  const remove = () => {
    shown.abort();
    toast.remove();
    pruneUiActions();
  };
  const close = () => {
    if (!toast.isConnected) return;
    remove();
    showNext();
  };
  const join = () => {
    remove();
    action?.();
    showNext();
  };
  const toast = addToPage(
    html`<div id="onlineToast" class="toast online-toast" role="status"><p>${renderUiStatus(message)}</p>
${action && html`<button type="button" class="mini-action-btn" ${uiActionAttrs(join)}>${label}</button>`}
<button type="button" class="icon-btn" aria-label="${runtimeUi("Fermer la notification")}" ${uiActionAttrs(close)}>${renderUiIcon("close")}</button></div>`,
  );
  const shownAt = performance.now();
  const isRead = () => performance.now() - shownAt >= READ_MS;
  // Who goes on has read it, and may need what it stands on. Under a dialog nobody has.
  const goOn = ({ target }: Event) => {
    if (isRead() && !(target as Element).closest("dialog, [role=dialog]")) close();
  };
  if (!action) document.addEventListener("click", goOn, { capture: true, signal: shown.signal });
  else
    when(true, () => {
      if (!toast.isConnected) return;
      remove();
      if (!isPassing && !isRead()) waitForQuiet(showAgain);
      else if (unread.length) when(false, showNext);
    });
  makeRoom = (next) => {
    if (!toast.isConnected) return;
    remove();
    // One without a button is old by now: a refusal that was put right, a count that has grown.
    if (action && !isPassing && !isRead() && next !== message) unread.push(showAgain);
  };
  SFX.notification();
  setTimeout(() => {
    toast.classList.add("is-leaving");
    setTimeout(close, LEAVING_MS);
  }, SHOWN_MS);
}

offer({ showOnlineToast });
