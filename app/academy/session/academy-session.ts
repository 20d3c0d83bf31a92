// The open academy and its part of the player's record.

import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import type { ProgressionResult } from "../../game/progress/learning-results.ts";
import type { KeptSession } from "../../modes/session/kept-exercises/kept-game.ts";
import type { AcademyAction, ApplyResult } from "../../rules/academy/action.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { type AcademyRoom, normalize } from "../../rules/academy/room/room-record.ts";
import type { RoomChange } from "./room-change.ts";

/** In the order of the dock. The last four are in the menu "Plus". */
export const TAB_IDS = ["room", "workshop", "school", "missions", "apprentices", "adventures", "expeditions"] as const;
export type TabId = (typeof TAB_IDS)[number];

/** The content of the results page. */
export interface AcademyResult {
  action: AcademyAction;
  reward: ApplyResult<AcademyRoom>["reward"];
  change: RoomChange | null;
  /** After a series: number of exercises solved at the first try. */
  correct?: number;
  progression?: ProgressionResult;
}

export interface AcademyTypes {
  state: AcademyRoom;
  run: AcademyRun;
  action: AcademyAction;
  outcome: ApplyResult<AcademyRoom>;
}

/** The state that all tabs share. A tab keeps its own state in a WeakMap with the session as its key. */
export interface AcademySession extends KeptSession<AcademyTypes> {
  tab: TabId;
  result: AcademyResult | null;
  /** What the last action changed; null after a change from elsewhere. */
  lastChange: RoomChange | null;
  /** Number of the message about the departure of an expedition. The message is removed on arrival. */
  departure?: number;
  /** Open state of the panels that the player has opened or closed. */
  panels: Record<string, boolean>;
}

export const academyRoom = ({ profile }: Readonly<SavedData> = viewData()): AcademyRoom =>
  normalize(profile.academyRoom, profile.playerId);
