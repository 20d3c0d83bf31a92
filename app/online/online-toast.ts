// A short message at the bottom of the page. Only one is shown at a time.
import { runtimeUi } from "../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiStatus } from "../core/look/icons.ts";
import { offer } from "../core/page.ts";
import { addToPage, pruneUiActions, uiActionAttrs } from "../core/screen/actions.ts";
import { html } from "../core/screen/markup.ts";
import { SFX } from "../game/sound/sfx.ts";
import { isOccupied } from "./occupied.ts";

interface Invitation {
  label?: string;
  /** Dropped when the player starts something else. Other invitations are shown again afterwards if they were not read. */
  isPassing?: boolean;
}

const SHOWN_MS = 12_000;
const LEAVING_MS = 400;
/** If the player presses something earlier, for example the next digit of an answer, he has not read the message yet. */
const READ_MS = 3000;

let watch: MutationObserver | undefined;

/** Calls `act` as soon as `isOccupied` returns this value. */
function when(occupied: boolean, act: () => void): void {
  watch?.disconnect();
  watch = new MutationObserver(() => {
    if (isOccupied() !== occupied) return;
    watch?.disconnect();
    act();
  });
  // Every new screen changes this attribute.
  watch.observe(document.body, { attributeFilter: ["data-tfx-view"] });
}

/** Messages that could not be read because of a game or a newer message. The last one is shown first. */
const unread: (() => void)[] = [];
const showNext = (): void => unread.pop()?.();

function waitForQuiet(show: () => void): void {
  unread.push(show);
  when(false, showNext);
}

/** Chests and cards cover the page, and the next one may appear after a moment. */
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

/** Removes the message shown now, because `next` follows. */
let makeRoom = (_next: string): void => {};

/** A message with an action is an invitation. It waits while the player is in a game or in a room with others. */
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
  // After the reading time, any press closes the message, because it may cover something. Presses in a dialog do not count,
  // since a dialog may have covered the message.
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
    // Messages without a button are outdated by now, for example an error that was corrected or a count that has changed.
    if (action && !isPassing && !isRead() && next !== message) unread.push(showAgain);
  };
  SFX.notification();
  setTimeout(() => {
    toast.classList.add("is-leaving");
    setTimeout(close, LEAVING_MS);
  }, SHOWN_MS);
}

offer({ showOnlineToast });
