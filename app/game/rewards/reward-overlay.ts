// The stage for what a player earned: the page goes dark and one thing at a time is lit. What it shows has been saved
// before, so it may be skipped, closed or lost with the page.

import type { SoundName } from "../../core/neighbours.ts";
import { addToPage, pruneUiActions } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { SFX } from "../sound/sfx.ts";

export interface RewardStage {
  readonly element: HTMLElement;
  /** Fulfilled when the overlay has left the page. */
  readonly gone: Promise<void>;
  /** Only the first call counts. */
  close(): void;
  /** Lets the overlay stay until the clock is started again, from its beginning. */
  stopClock(): void;
  startClock(): void;
}

interface RewardStageOptions {
  /** Id of the heading inside the content. */
  labelledBy: string;
  /** What screen readers say at once; the focus stays where it is. */
  spoken: string;
  className?: string;
  /** Colour of the light, from a table of our own. */
  glow?: string;
  closesAfterMs: number;
  fadeMs: number;
  /** Before the overlay fades out. */
  onClose?: () => unknown;
}

/** The last press of a game is often a double one. It must not skip the chest. */
const HASTE_MS = 700;

/**
 * Shows finished markup with one `validate-btn` that calls `close`. An element with `data-sound` is heard when its
 * animation starts.
 */
export function openRewardStage(content: Markup, options: RewardStageOptions): RewardStage {
  const { labelledBy, spoken, className, glow, closesAfterMs, fadeMs, onClose } = options;
  const element = addToPage(
    html`<div class="overlay reward ${className}" role="dialog" aria-labelledby="${labelledBy}" ${glow && html`style="--glow:${glow}"`}><div class="reward-box">${content}</div></div>`,
  );
  const shownAt = performance.now();
  const focused = document.activeElement;
  let clock: ReturnType<typeof setTimeout> | undefined;
  let closed = false;
  let leave = () => {};
  const gone = new Promise<void>((resolve) => {
    leave = resolve;
  });

  element.addEventListener("animationstart", ({ target }) => {
    const sound = (target as HTMLElement).dataset["sound"];
    if (sound && !closed) play(sound as SoundName);
  });
  // Without movement everything comes at once.
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) keepOneSound(element);

  const isHasty = () => performance.now() - shownAt < HASTE_MS;
  element.addEventListener("click", ({ target }) => {
    if (!(target as Element).closest("button") && !isHasty()) skipToEnd(element);
  });
  const onKey = (event: KeyboardEvent) => {
    if (event.isComposing || !element.isConnected || document.querySelector("dialog[open]")) return;
    const inside = element.contains(document.activeElement);
    if (event.key === "Tab") {
      event.preventDefault();
      moveFocus(element, event.shiftKey);
    } else if (["Enter", " ", "Escape"].includes(event.key)) {
      // A button of the overlay that has the focus is pressed by the browser.
      if (!inside || event.key === "Escape") {
        event.preventDefault();
        if (!event.repeat && !isHasty() && !skipToEnd(element))
          element.querySelector<HTMLElement>(".validate-btn")?.click();
      }
    } else return;
    // The screen below has keys of its own.
    event.stopImmediatePropagation();
  };
  window.addEventListener("keydown", onKey, true);

  const stopClock = () => clearTimeout(clock);
  function startClock(): void {
    stopClock();
    if (!closed && element.isConnected) clock = setTimeout(close, closesAfterMs);
  }

  function close(): void {
    if (closed) return;
    closed = true;
    stopClock();
    window.removeEventListener("keydown", onKey, true);
    onClose?.();
    element.classList.remove("is-visible");
    setTimeout(() => {
      const hadFocus = element.contains(document.activeElement);
      element.remove();
      pruneUiActions();
      if (hadFocus && focused instanceof HTMLElement && focused.isConnected) focused.focus({ preventScroll: true });
      leave();
    }, fadeMs);
  }

  requestAnimationFrame(() => {
    if (!closed) element.classList.add("is-visible");
  });
  announce(spoken);
  startClock();
  return { element, gone, close, stopClock, startClock };
}

function play(sound: SoundName): void {
  try {
    SFX[sound]();
  } catch {
    // A sound that fails is not worth a word.
  }
}

/** What comes all at once is heard once: the great moment, else the last. */
function keepOneSound(element: Element): void {
  const heard = [...element.querySelectorAll<HTMLElement>("[data-sound]")];
  const kept = heard.find(({ dataset }) => dataset["sound"] === "record") ?? heard.at(-1);
  for (const other of heard) if (other !== kept) delete other.dataset["sound"];
}

/** False when everything had been shown already. What turns for ever goes on turning. */
function skipToEnd(element: HTMLElement): boolean {
  const running = element
    .getAnimations({ subtree: true })
    .filter(
      (animation) =>
        animation.playState !== "finished" && Number.isFinite(animation.effect?.getComputedTiming().endTime),
    );
  if (running.length) keepOneSound(element);
  for (const animation of running) animation.finish();
  return running.length > 0;
}

function moveFocus(element: HTMLElement, back: boolean): void {
  const buttons = [...element.querySelectorAll("button")];
  const from = buttons.indexOf(document.activeElement as HTMLButtonElement);
  const next = from < 0 ? (back ? -1 : 0) : (from + (back ? -1 : 1)) % buttons.length;
  buttons.at(next)?.focus();
}
