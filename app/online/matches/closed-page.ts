// Remembers an online game that ended because its page was closed. When the page is opened again soon, the player returns to
// the friends or reads why the game has stopped.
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
/** A phone may end a page while another application is open, so the player can be away for longer than a reload takes. */
const AWAY_MS = 600_000;

interface ClosedGame {
  at: number;
  /** "sent": the score reached so far was sent and counts. "conquest": the game goes on, and the player can return to it. */
  how: "lost" | "sent" | "conquest";
}

/** The note of a game whose page did not report its end. The other players may still be waiting. */
interface OpenGame {
  at: number;
  how: "arena" | "coop" | "salon" | "conquest";
  code: string;
  playerId: string;
  page: string;
}

const open: { noted?: AbortController | undefined } = {};

/** Called when a game begins. The note is written again whenever the page is hidden or shown. */
export function noteOpenGame(how: OpenGame["how"], code: string): void {
  forgetOpenGame();
  const noted = new AbortController();
  const { playerId } = currentOwner();
  const note = () => write(KEY, { at: Date.now(), how, code, playerId, page: livingPage() } satisfies OpenGame);
  addEventListener("visibilitychange", note, noted);
  open.noted = noted;
  note();
}

/** Called when the game is over or the player has left it. */
export function forgetOpenGame(): void {
  if (!open.noted) return;
  open.noted.abort();
  open.noted = undefined;
  write(KEY, null);
}

/** Called when the page is being closed. */
export function noteClosedGame(how: ClosedGame["how"] = "lost"): void {
  forgetOpenGame();
  write(KEY, { at: Date.now(), how } satisfies ClosedGame);
}

/**
 * Closing the page or navigating away ends the game. A browser may keep the page and discard it later without an event, so
 * `send` must run at once. If the browser shows the kept page again, it is reloaded.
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
