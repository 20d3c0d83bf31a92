// A game with others that ended with its page. Whoever opens the page again at once shall know why he stands at home.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { read, write } from "../classroom/room-memory.ts";
import { showOnlineToast } from "../online-toast.ts";

const KEY = "tallyfox_closed_game";
const SOON_MS = 60_000;

/** `isSent`: what he had reached until then counts. */
export const noteClosedGame = (isSent = false): void => write(KEY, { at: Date.now(), isSent });

export function tellOfClosedGame(): void {
  const closed = read<{ at: number; isSent?: boolean } | null>(KEY);
  write(KEY, null);
  if (!closed || Math.abs(Date.now() - closed.at) > SOON_MS) return;
  showOnlineToast(
    closed.isSent
      ? runtimeUi("Ta partie s’est arrêtée quand la page s’est fermée. Ton score est envoyé.")
      : runtimeUi("Ta partie en ligne s’est arrêtée quand la page s’est fermée."),
  );
}
