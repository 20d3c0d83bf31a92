import type { AcademyAction, ActionDetails } from "../action.ts";
import { type Amounts, RESOURCES } from "../resources.ts";
import { LIMIT } from "../values.ts";
import type { AcademyRoom } from "./room-record.ts";

/** Conditions and effect of one type of action. */
export interface ActionKind {
  /** Undefined for an unknown target. An empty `error` allows the action. */
  check: (
    room: AcademyRoom,
    action: AcademyAction,
    now: unknown,
  ) => (Partial<ActionDetails> & { error: string }) | undefined;
  /** Changes the room, from which the cost is already deducted, and returns a French sentence about the result. */
  perform: (room: AcademyRoom, action: AcademyAction, done: Done) => string;
}

interface Done {
  details: ActionDetails;
  /** The room before the action, with the cost not yet deducted. */
  before: AcademyRoom;
  receiptId: string;
  /** Number of exercises solved at the first try, 0 to 3. */
  quality: number;
}

export const gain = (room: AcademyRoom, amounts: Amounts = {}): void => {
  for (const id of RESOURCES) room.resources[id] = Math.min(room.resources[id] + (amounts[id] ?? 0), LIMIT);
};
