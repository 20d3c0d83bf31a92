// The state of the room's tab while the academy is open: the camera, the selected furniture and all unsaved previews.

import type { ClassroomPart } from "../../rules/academy/classroom/classroom.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { Placement } from "../../rules/academy/room/floor-plan.ts";
import type { Room3DController } from "../scene/room-view.ts";
import type { Anchors, Camera } from "../scene/view.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { forgetWithRoom } from "../session/tabs.ts";

export interface RoomState {
  camera: Camera;
  /**
   * "again": this page has shown a 3D view before, so the picture is not shown while it loads. "fallback": 3D is not
   * available.
   */
  look: "loading" | "again" | "ready" | "fallback";
  view: Room3DController | null;
  /** Positions of the pins in the 3D view. */
  anchors: Anchors | null;
  selected: FurnitureId;
  /** The unsaved place of the selected piece. */
  draft: Placement | null;
  /** The last message about the placement. */
  draftNote: string;
  /** The colour of an open preview, with the room's revision at its start. */
  colour: { part: ClassroomPart; choice: string; baseRevision: number } | null;
  /** Whether the preview of the selected piece's next level is open. */
  upgrading: boolean;
}

/** Whether this page has shown a 3D view. */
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

/** Shows selection and previews in a 3D view that was created or updated since. */
export function showDrafts({ view, selected, draft, colour, upgrading }: RoomState): void {
  view?.select(selected);
  if (draft) {
    view?.setPlacementMode(true);
    view?.previewPlacement({ id: selected, ...draft });
  }
  if (colour) view?.previewClassroom({ [colour.part]: colour.choice });
  if (upgrading) view?.previewUpgrade(selected);
}

/** Cancels all unsaved previews. */
export function forgetDrafts(session: AcademySession): void {
  const state = roomState(session);
  state.view?.setPlacementMode(false);
  state.view?.cancelClassroomPreview();
  state.view?.cancelUpgradePreview();
  Object.assign(state, { draft: null, draftNote: "", colour: null, upgrading: false });
}

forgetWithRoom(forgetDrafts);
