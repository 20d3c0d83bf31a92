// The current state of a view. The controller changes it and the stage draws it.
import type { ClassroomRecord } from "../../rules/academy/classroom/classroom.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { Placement } from "../../rules/academy/room/floor-plan.ts";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";
import type { LivingCelebration, MarketCelebration } from "../models/celebrations.ts";
import type { Cosmetics, MarketLook, Monument } from "../models/settings.ts";
import type { SceneRoom } from "./scene-room.ts";

export interface Camera {
  /** Number of quarter turns, 0 to 3. */
  quarter: number;
  /** From 0.7 to 1.8. */
  zoom: number;
}

/** A possible place for a piece of furniture, and whether the rules allow it. */
export interface PlacementPreview {
  id: FurnitureId;
  x: number;
  z: number;
  rotation: number;
  valid: boolean;
  /** French text; "" for an allowed place. */
  error: string;
}

/** Relative to the upper left corner of the view: 0 to 1 in both directions. */
export interface ViewPoint {
  x: number;
  y: number;
}

export type Anchors = Record<"lina" | "workshop", ViewPoint>;

/** The stock and monuments of a school's counter. */
export interface SceneCounter {
  market: MarketLook;
  monuments: Monument[];
}

export interface View {
  readonly host: HTMLElement;
  readonly readOnly: boolean;
  /** Has a transparent background, shows the whole room and reports its anchors. */
  readonly interactive: boolean;
  readonly theme: string;
  /** Animations are switched off. */
  readonly still: boolean;
  /** Description for screen readers. */
  readonly label: string;
  camera: Camera;
  room: SceneRoom;
  /** The counter to show instead of the room. */
  counter: SceneCounter | null;
  cosmetics: Cosmetics;
  guildIdentity: GuildIdentity | null;
  selectedId: FurnitureId | null;
  placing: boolean;
  placement: PlacementPreview | null;
  /** The piece whose next level is shown as a preview. */
  upgrading: FurnitureId | null;
  /** The colours of an open preview. */
  classroom: ClassroomRecord | null;
}

/** Input events of the 3D view, handled by the controller. */
export interface ViewEvents {
  pickFurniture: (id: string) => void;
  pickApprentice: (id: string) => void;
  /** Requests this place for the selected piece. */
  place: (placement: Placement) => void;
  zoom: (zoom: number) => void;
  anchors: (anchors: Anchors) => void;
  /** The host was removed from the page. */
  detached: () => void;
  lost: () => void;
}

export interface Celebration {
  id: string;
  kind: MarketCelebration | LivingCelebration;
  at: readonly [x: number, y: number, z: number];
  /** Number of people in the scene who take part. */
  actors: number;
}

/** A model and its centre in pixels of the page. */
export interface PickTarget {
  id: string;
  x: number;
  y: number;
}

interface ApprenticeState {
  id: string;
  /** In cells from the centre of the room. */
  x: number;
  z: number;
  walking: boolean;
  /** Id of the furniture at which the apprentice is busy, or to which the apprentice is walking. */
  activity: string;
}

export interface StageInfo {
  frameCount: number;
  drawCalls: number;
  triangles: number;
  /** Number of geometries on the graphics card. */
  geometries: number;
  pickTargets: PickTarget[];
  apprenticePickTargets: PickTarget[];
  apprenticeStates: ApprenticeState[];
}
