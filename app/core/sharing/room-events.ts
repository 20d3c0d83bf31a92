// The event stream of the shared room screen: whose it is, how it ends, how it comes back after a failure.
import { live } from "../game-state.ts";
import { page } from "../page.ts";
import { loadData } from "../record/storage.ts";

const LONGEST_DELAY = 10_000;

/** The life of one open shared room screen. */
export interface SharedRoomViewSession {
  /** Normalised host address, room code and player id, joined by "|". */
  key: string;
  playerId: string;
  /** Counts the loads of the screen. */
  requestId: number;
  autoJoinRound: boolean;
  /** What was done last. It stays while news come in. */
  notice?: string | undefined;
  refreshTimeoutId?: ReturnType<typeof setTimeout> | null;
  joiningRound?: boolean;
  lastJoinedRoundId?: string;
}

interface RoomView {
  sharedRoomViewSession: SharedRoomViewSession | null;
  /** Apart from the timer of the screen, so a screen that redraws itself keeps its pending reconnection. */
  roomReconnectTimeoutId: ReturnType<typeof setTimeout> | null;
}

export const roomView: RoomView = { sharedRoomViewSession: null, roomReconnectTimeoutId: null };

/** False once the player left the screen, opened another room or became somebody else. */
export function isSharedRoomViewCurrent(session: SharedRoomViewSession | null): boolean {
  return (
    session !== null &&
    session === roomView.sharedRoomViewSession &&
    document.getElementById("sharedRoomView")?.dataset["roomKey"] === session.key &&
    (loadData().profile.playerId || "") === session.playerId
  );
}

export function closeRoomEvents(): void {
  clearTimeout(roomView.sharedRoomViewSession?.refreshTimeoutId ?? undefined);
  roomView.sharedRoomViewSession = null;
  stopReconnecting();
  live.roomEventSource?.close();
  live.roomEventSource = null;
}

/** Waits 1, 2, 4, 8, then 10 s; whoever opens a stream sets the delay back. */
export function scheduleRoomEventReconnect(): void {
  const session = roomView.sharedRoomViewSession;
  stopReconnecting();
  roomView.roomReconnectTimeoutId = setTimeout(() => {
    roomView.roomReconnectTimeoutId = null;
    // The room may have been opened anew since, with another key.
    if (isSharedRoomViewCurrent(session) && !live.roomEventSource) page.connectRoomEvents?.(loadData().profile);
  }, live.roomEventReconnectDelay);
  live.roomEventReconnectDelay = Math.min(live.roomEventReconnectDelay * 2, LONGEST_DELAY);
}

function stopReconnecting(): void {
  clearTimeout(roomView.roomReconnectTimeoutId ?? undefined);
  roomView.roomReconnectTimeoutId = null;
}
