// What the room's tab remembers while the academy is open: the camera, the furniture that is looked at, and whatever is
// tried on and not saved yet.

import type { ClassroomPart } from "../../rules/academy/classroom/classroom.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { Placement } from "../../rules/academy/room/floor-plan.ts";
import type { Room3DController } from "../scene/room-view.ts";
import type { Anchors, Camera } from "../scene/view.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { forgetWithRoom } from "../session/tabs.ts";

export interface RoomState {
  camera: Camera;
  /** "again": the 3D view has stood before and will in a moment, so no picture flashes up. "fallback": it stays away. */
  look: "loading" | "again" | "ready" | "fallback";
  view: Room3DController | null;
  /** Where the pins stand in the drawing. */
  anchors: Anchors | null;
  selected: FurnitureId;
  /** A piece on its way to another place. */
  draft: Placement | null;
  /** What was last said about moving it. */
  draftNote: string;
  /** A colour that is tried on. `baseRevision`: of the room then. */
  colour: { part: ClassroomPart; choice: string; baseRevision: number } | null;
  /** The next level of the selected piece is shown. */
  upgrading: boolean;
}

/** Whether this page has drawn a room in 3D. */
export const drawing = { hasStood: false };

const states = new WeakMap<AcademySession, RoomState>();

export const expectedLook = (): RoomState["look"] => (drawing.hasStood ? "again" : "loading");

export function roomState(session: AcademySession): RoomState {
  const state = states.get(session) ?? {
    camera: { quarter: 0, zoom: 1 },
    look: expectedLook(),
    view: null,
    anchors: null,
    selected: "desks" as const,
    draft: null,
    draftNote: "",
    colour: null,
    upgrading: false,
  };
  states.set(session, state);
  return state;
}

/** A view that has just been drawn, or has got another room, knows nothing of what is selected and tried on. */
export function showDrafts({ view, selected, draft, colour, upgrading }: RoomState): void {
  view?.select(selected);
  if (draft) {
    view?.setPlacementMode(true);
    view?.previewPlacement({ id: selected, ...draft });
  }
  if (colour) view?.previewClassroom({ [colour.part]: colour.choice });
  if (upgrading) view?.previewUpgrade(selected);
}

/** Whatever was tried on is put back. */
export function forgetDrafts(session: AcademySession): void {
  const state = roomState(session);
  state.view?.setPlacementMode(false);
  state.view?.cancelClassroomPreview();
  state.view?.cancelUpgradePreview();
  Object.assign(state, { draft: null, draftNote: "", colour: null, upgrading: false });
}

forgetWithRoom(forgetDrafts);
