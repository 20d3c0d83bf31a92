// The state of the co-operative fight on this page. Updates from the server may arrive late or twice, so an older view of the
// room is ignored.
import { shownName } from "../../core/language/shown-name.ts";
import type { Owner } from "../../core/record/owner.ts";
import type { ProgressionSession } from "../../game/progress/learning-results.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { forgetOpenGame } from "./closed-page.ts";

export interface CoopState {
  room: CoopRoomView;
  iAmHost: boolean;
  code: string;
  me: Owner;
  /** Redraws what has changed in the room, or shows the result of the fight. */
  react: () => void;
  /** True while this player's game runs, and after it until the fight ends. */
  isFighting: boolean;
  /** The last request in a chain that sends the answers one after the other. */
  answers: Promise<void>;
  progression?: ProgressionSession;
  /** A vote for a team action is being sent. */
  powerBusy: boolean;
  /** The message about the last vote, shown as long as the meter is still in the state `stage`. */
  powerNotice: { text: string; stage: string };
  unfollow?: () => void;
}

export const coopSession: { now: CoopState | null } = { now: null };

export function dropCoop(): void {
  const { now } = coopSession;
  coopSession.now = null;
  now?.unfollow?.();
  if (now) forgetOpenGame();
}

export function acceptCoopSnapshot(session: CoopState, room: CoopRoomView | undefined): boolean {
  if (!room || room.code !== session.code || isOlder(room.revision, session)) return false;
  session.room = withShownNames(room);
  return true;
}

export const withShownNames = (room: CoopRoomView): CoopRoomView => ({
  ...room,
  hostName: shownName(room.hostName),
  guestName: room.guestName && shownName(room.guestName),
});

export const meterStage = ({ teamwork }: CoopRoomView): string =>
  teamwork ? `${teamwork.cycle}:${teamwork.charge >= teamwork.target}` : "";

export const isOlder = (revision: unknown, { room }: CoopState): boolean =>
  Number.isSafeInteger(revision) && Number.isSafeInteger(room.revision) && (revision as number) < room.revision;

const MOST = 1_000_000;

/** Accepts any value that a room may contain. */
export function coopMissionCount(value: unknown): number {
  const count = Number(value);
  return Number.isFinite(count) ? Math.min(MOST, Math.max(0, Math.floor(count))) : 0;
}
