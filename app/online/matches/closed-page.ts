// A game with others that ended with its page. Whoever opens the page again at once shall know why he stands at home, or go
// back to his friends.
import { runningActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { read, write } from "../classroom/room-memory.ts";
import { showOnlineToast } from "../online-toast.ts";

const KEY = "tallyfox_closed_game";
const SOON_MS = 60_000;

interface ClosedGame {
  at: number;
  /** "sent": what he had reached counts. "conquest": it goes on, and he has his seat in it. */
  how: "lost" | "sent" | "conquest";
}

export const noteClosedGame = (how: ClosedGame["how"] = "lost"): void =>
  write(KEY, { at: Date.now(), how } satisfies ClosedGame);

/**
 * Closing the page counts like giving up. So does leaving it for another one: a browser may keep it and forget it later
 * without a word, and the try would have cost nothing. Who comes back finds a new page.
 */
export function whenPageIsLeft(send: () => unknown, signal: AbortSignal): void {
  const leave = ({ persisted }: PageTransitionEvent) => {
    send();
    if (persisted) addEventListener("pageshow", () => location.reload(), { once: true });
  };
  addEventListener("pagehide", leave, { signal });
}

export function tellOfClosedGame(): void {
  const closed = read<ClosedGame | null>(KEY);
  write(KEY, null);
  if (!closed || Math.abs(Date.now() - closed.at) > SOON_MS) return;
  if (closed.how === "conquest") {
    if (!runningActivity()) page.reprendreConquete?.();
    return;
  }
  showOnlineToast(
    closed.how === "sent"
      ? runtimeUi("Ta partie s’est arrêtée quand la page s’est fermée. Ton score est envoyé.")
      : runtimeUi("Ta partie en ligne s’est arrêtée quand la page s’est fermée."),
  );
}
