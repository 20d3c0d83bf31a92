// A game with others that ended with its page. Whoever opens the page again soon shall know why he stands at home, or go
// back to his friends.
import { runningActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { read, write } from "../classroom/room-memory.ts";
import { hasEnded, livingPage } from "../client/living-page.ts";
import { RoomClient } from "../client/room-client.ts";
import { showOnlineToast } from "../online-toast.ts";
import "./neighbours.ts";

const KEY = "tallyfox_closed_game";
const SOON_MS = 60_000;
/** Who has only looked at another application comes back later than who loads the page again. */
const AWAY_MS = 600_000;

interface ClosedGame {
  at: number;
  /** "sent": what he had reached counts. "conquest": it goes on, and he has his seat in it. */
  how: "lost" | "sent" | "conquest";
}

/** Its page has said nothing at its end: the others may still count on him. */
interface OpenGame {
  at: number;
  how: "arena" | "coop" | "salon" | "conquest";
  code: string;
  playerId: string;
  page: string;
}

const open: { noted?: AbortController | undefined } = {};

/** From here on, whatever happens to the page. */
export function noteOpenGame(how: OpenGame["how"], code: string): void {
  forgetOpenGame();
  const noted = new AbortController();
  const { playerId } = currentOwner();
  const note = () => write(KEY, { at: Date.now(), how, code, playerId, page: livingPage() } satisfies OpenGame);
  addEventListener("visibilitychange", note, noted);
  open.noted = noted;
  note();
}

/** It is over, or left. */
export function forgetOpenGame(): void {
  if (!open.noted) return;
  open.noted.abort();
  open.noted = undefined;
  write(KEY, null);
}

/** The page says goodbye. */
export function noteClosedGame(how: ClosedGame["how"] = "lost"): void {
  forgetOpenGame();
  write(KEY, { at: Date.now(), how } satisfies ClosedGame);
}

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

export async function tellOfClosedGame(): Promise<void> {
  const game = read<ClosedGame | OpenGame | null>(KEY);
  if (!game) return;
  const wasOpen = "page" in game;
  if (wasOpen && !(await hasEnded(game.page))) return;
  write(KEY, null);
  if (Math.abs(Date.now() - game.at) > (wasOpen ? AWAY_MS : SOON_MS)) return;
  if (wasOpen && game.playerId !== currentOwner().playerId) return;
  const text = runtimeUi("Ta partie en ligne s’est arrêtée quand la page s’est fermée.");
  if (game.how === "conquest") {
    if (!runningActivity()) page.reprendreConquete?.();
  } else if (game.how === "arena") {
    if (!runningActivity()) page.afficherLobbyBR?.(game.code);
  } else if (game.how === "coop") showOnlineToast(text, () => page.rejoindreCoop?.(game.code));
  else if (game.how === "sent")
    showOnlineToast(runtimeUi("Ta partie s’est arrêtée quand la page s’est fermée. Ton score est envoyé."));
  else {
    showOnlineToast(text);
    if (game.how !== "salon") return;
    const { playerId, accountToken } = currentOwner();
    RoomClient.leavePermanentRoom(ONLINE_SERVER_URL, game.code, playerId, accountToken).catch(() => {});
  }
}
