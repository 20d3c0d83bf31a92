import type { AcademyAction, ActionDetails } from "../action.ts";
import { type Amounts, RESOURCES } from "../resources.ts";
import { LIMIT } from "../values.ts";
import type { AcademyRoom } from "./room-record.ts";

/** What one type of action asks for, and what it does. */
export interface ActionKind {
  /** Undefined: there is no such target. An empty error allows the action. */
  check: (
    room: AcademyRoom,
    action: AcademyAction,
    now: unknown,
  ) => (Partial<ActionDetails> & { error: string }) | undefined;
  /** Changes the room, whose cost is paid, and says in a sentence what happened. */
  perform: (room: AcademyRoom, action: AcademyAction, done: Done) => string;
}

interface Done {
  details: ActionDetails;
  /** The room before the action, its cost not yet paid. */
  before: AcademyRoom;
  receiptId: string;
  /** Exercises right at the first try, 0 to 3. */
  quality: number;
}

export const gain = (room: AcademyRoom, amounts: Amounts = {}): void => {
  for (const id of RESOURCES) room.resources[id] = Math.min(room.resources[id] + (amounts[id] ?? 0), LIMIT);
};
