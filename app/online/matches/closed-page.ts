// A game with others that ended with its page. Whoever opens the page again at once shall know why he stands at home.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { read, write } from "../classroom/room-memory.ts";
import { showOnlineToast } from "../online-toast.ts";

const KEY = "tallyfox_closed_game";
const SOON_MS = 60_000;

export const noteClosedGame = (): void => write(KEY, { at: Date.now() });

/**
 * Closing the page counts like giving up. So does leaving it for another one: a browser may keep it and forget it later
 * without a word, and the try would have cost nothing. Who comes back finds a new page.
 */
export function whenPageIsLeft(send: () => unknown, signal: AbortSignal): void {
  const leave = ({ persisted }: PageTransitionEvent) => {
    send();
    noteClosedGame();
    if (persisted) addEventListener("pageshow", () => location.reload(), { once: true });
  };
  addEventListener("pagehide", leave, { signal });
}

export function tellOfClosedGame(): void {
  const closed = read<{ at: number } | null>(KEY);
  write(KEY, null);
  if (!closed || Math.abs(Date.now() - closed.at) > SOON_MS) return;
  showOnlineToast(runtimeUi("Ta partie en ligne s’est arrêtée quand la page s’est fermée."));
}
