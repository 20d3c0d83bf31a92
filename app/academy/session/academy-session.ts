// The academy that is open, and what it reads of the player's record.

import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import type { ProgressionResult } from "../../game/progress/learning-results.ts";
import type { KeptSession } from "../../modes/session/kept-exercises/kept-game.ts";
import type { AcademyAction, ApplyResult } from "../../rules/academy/action.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { type AcademyRoom, normalize } from "../../rules/academy/room/room-record.ts";
import type { RoomChange } from "./room-change.ts";

/** In the order of the dock. The last four stand behind "Plus". */
export const TAB_IDS = ["room", "workshop", "school", "missions", "apprentices", "adventures", "expeditions"] as const;
export type TabId = (typeof TAB_IDS)[number];

/** What the last action brought. */
export interface AcademyResult {
  action: AcademyAction;
  reward: ApplyResult<AcademyRoom>["reward"];
  change: RoomChange | null;
  /** After a series: exercises right at the first try. */
  correct?: number;
  progression?: ProgressionResult;
}

export interface AcademyTypes {
  state: AcademyRoom;
  run: AcademyRun;
  action: AcademyAction;
  outcome: ApplyResult<AcademyRoom>;
}

/** A tab that keeps something of its own while the academy is open declares it here from its own file. */
export interface AcademySession extends KeptSession<AcademyTypes> {
  tab: TabId;
  result: AcademyResult | null;
  /** What the last action changed, for as long as the room is as it left it. */
  lastChange: RoomChange | null;
  /** The message that a team has left: it goes when the team arrives. */
  departure?: number;
  /** Panels that the player opened or closed. */
  panels: Record<string, boolean>;
}

export const academyRoom = ({ profile }: Readonly<SavedData> = viewData()): AcademyRoom =>
  normalize(profile.academyRoom, profile.playerId);
