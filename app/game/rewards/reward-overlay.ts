// The overlay for rewards. The page behind it becomes dark. Everything it shows is already saved, so it can be skipped or
// closed at any time.

import type { SoundName } from "../../core/neighbours.ts";
import { addToPage, pruneUiActions } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { SFX } from "../sound/sfx.ts";

export interface RewardStage {
  readonly element: HTMLElement;
  /** Resolves when the overlay was removed. */
  readonly gone: Promise<void>;
  /** Further calls have no effect. */
  close(): void;
  /** Keeps the overlay open until its time is started again from the beginning. */
  stopClock(): void;
  startClock(): void;
}

interface RewardStageOptions {
  /** The id of the heading in the content. */
  labelledBy: string;
  /** Announced at once to screen readers. The focus does not move. */
  spoken: string;
  className?: string;
  /** The colour of the light, from our own tables. */
  glow?: string;
  closesAfterMs: number;
  fadeMs: number;
  /** Called before the overlay fades out. */
  onClose?: () => unknown;
}

/** A press within this time may be the second half of the double press that ended the game. It must not skip the chest. */
const HASTE_MS = 700;

/**
 * Shows markup with one `validate-btn`, which calls `close`. The sound named by an element's `data-sound` is played when its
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
  // With reduced motion, everything appears at once.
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
      // If a button in the overlay has the focus, the browser handles the key.
      if (!inside || event.key === "Escape") {
        event.preventDefault();
        if (!event.repeat && !isHasty() && !skipToEnd(element))
          element.querySelector<HTMLElement>(".validate-btn")?.click();
      }
    } else return;
    // The key must not reach the screen behind the overlay.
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
    // A missing sound is no reason for an error message.
  }
}

/** If all elements appear at once, only one sound is played: the most important one, or else the last. */
function keepOneSound(element: Element): void {
  const heard = [...element.querySelectorAll<HTMLElement>("[data-sound]")];
  const kept = heard.find(({ dataset }) => dataset["sound"] === "record") ?? heard.at(-1);
  for (const other of heard) if (other !== kept) delete other.dataset["sound"];
}

/** Returns false if everything was already shown. Endless animations continue. */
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
