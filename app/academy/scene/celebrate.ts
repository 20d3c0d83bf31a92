// Decides which events are celebrated, and where. An event counts only when the room contains its result.
import { isReceiptId } from "../../rules/record-ids.ts";
import { ASSEMBLY_PLACES } from "../models/assembly-places.ts";
import { MONUMENT_PLACES } from "../models/monument-places.ts";
import type { SceneRoom } from "./scene-room.ts";
import type { Celebration, SceneCounter } from "./view.ts";

export interface LivingEvent {
  /** The receipt of the celebrated action. */
  id: string;
  kind: "craft" | "assemble" | "commission";
  /** Id of the invention made or the commission delivered. */
  target: string;
  /** The room's revision after the action. */
  revision: number;
}

export interface MarketEvent {
  id: string;
  kind: "sale" | "upgrade" | "deposit";
}

const MIDDLE = [0, 0.95, 0.3] as const;

export const successCelebration = (id: unknown): Celebration | null =>
  isReceiptId(id) ? { id, kind: "success", at: MIDDLE, actors: 0 } : null;

export function livingCelebration(event: LivingEvent, room: SceneRoom): Celebration | null {
  const { id, kind, target, revision } = event;
  const holds = (things: readonly { id: string }[]) => things.some((thing) => thing.id === target);
  const earned = {
    craft: () => holds(room.look.theories),
    assemble: () => holds(room.look.assemblies),
    commission: () => room.commissions.includes(target),
  };
  if (revision !== room.revision || !room.receipts.includes(id) || !earned[kind]?.()) return null;
  const x = (ASSEMBLY_PLACES as Readonly<Record<string, number>>)[target];
  return { id: `living:${id}`, kind, at: x === undefined ? MIDDLE : [x, 0.95, 4.25], actors: 3 };
}

const COUNTER = [-0.25, 0.95, -2] as const;
const EVERYBODY = 6;

export function marketCelebration({ id, kind }: MarketEvent): Celebration | null {
  if (!isReceiptId(id)) return null;
  return { id, kind, at: COUNTER, actors: kind === "deposit" ? 0 : EVERYBODY };
}

/** Null when the monument does not exist. */
export function inauguration(
  { id, questId }: { id: string; questId: string },
  { monuments }: SceneCounter,
): Celebration | null {
  if (!isReceiptId(id) || !monuments.some((monument) => monument.questId === questId)) return null;
  const [x, z] = MONUMENT_PLACES[questId]!;
  return { id: `grand:${id}`, kind: "inauguration", at: [x, 0.95, z], actors: EVERYBODY };
}
