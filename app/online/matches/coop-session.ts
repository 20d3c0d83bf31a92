// The co-operative fight of this page. What the server tells may come late or twice: an older view of the room changes
// nothing.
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
  /** Draws again what the room has changed, or shows how the fight ended. */
  react: () => void;
  /** This player's game runs, or is over while the fight goes on. */
  isFighting: boolean;
  /** The answers on their way, one after the other. */
  answers: Promise<void>;
  progression?: ProgressionSession;
  /** A choice of a team action is on its way. */
  powerBusy: boolean;
  /** What was said of the last choice, as long as the meter stands where it stood then. */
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

/** Whatever a room holds there. */
export function coopMissionCount(value: unknown): number {
  const count = Number(value);
  return Number.isFinite(count) ? Math.min(MOST, Math.max(0, Math.floor(count))) : 0;
}
