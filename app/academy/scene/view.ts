// What a view shows at the moment. The screens change it through the controller; the stage draws it.
import type { ClassroomRecord } from "../../rules/academy/classroom/classroom.ts";
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { Placement } from "../../rules/academy/room/floor-plan.ts";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";
import type { LivingCelebration, MarketCelebration } from "../models/celebrations.ts";
import type { Cosmetics, MarketLook, Monument } from "../models/settings.ts";
import type { SceneRoom } from "./scene-room.ts";

export interface Camera {
  /** Quarter turns, 0 to 3. */
  quarter: number;
  /** 0.7 to 1.8 */
  zoom: number;
}

/** Where a piece of furniture could stand, and what the rules say to that. */
export interface PlacementPreview {
  id: FurnitureId;
  x: number;
  z: number;
  rotation: number;
  valid: boolean;
  /** In French; empty when it may stand there. */
  error: string;
}

/** A point of the view, from its upper left corner: 0 to 1 across and down. */
export interface ViewPoint {
  x: number;
  y: number;
}

export type Anchors = Record<"lina" | "workshop", ViewPoint>;

/** What a school sells, and what it has built together. */
export interface SceneCounter {
  market: MarketLook;
  monuments: Monument[];
}

export interface View {
  readonly host: HTMLElement;
  readonly readOnly: boolean;
  /** Lies on the page without a background, fits its frame and reports its anchors. */
  readonly interactive: boolean;
  readonly theme: string;
  /** Nothing moves by itself. */
  readonly still: boolean;
  /** For those who cannot see the drawing. */
  readonly label: string;
  camera: Camera;
  room: SceneRoom;
  /** Shown instead of the room. */
  counter: SceneCounter | null;
  cosmetics: Cosmetics;
  guildIdentity: GuildIdentity | null;
  selectedId: FurnitureId | null;
  placing: boolean;
  placement: PlacementPreview | null;
  /** The piece that shows its next level. */
  upgrading: FurnitureId | null;
  /** Colours that are tried on. */
  classroom: ClassroomRecord | null;
}

/** What happens in the drawing, for the controller to decide. */
export interface ViewEvents {
  pickFurniture: (id: string) => void;
  pickApprentice: (id: string) => void;
  /** The selected piece is to stand there. */
  place: (placement: Placement) => void;
  zoom: (zoom: number) => void;
  anchors: (anchors: Anchors) => void;
  /** The host left the page. */
  detached: () => void;
  lost: () => void;
}

export interface Celebration {
  id: string;
  kind: MarketCelebration | LivingCelebration;
  at: readonly [x: number, y: number, z: number];
  /** How many of those in the scene take part. */
  actors: number;
}

/** A thing in the view with its middle, in pixels of the page. */
export interface PickTarget {
  id: string;
  x: number;
  y: number;
}

interface ApprenticeState {
  id: string;
  /** In cells from the middle of the room. */
  x: number;
  z: number;
  walking: boolean;
  /** The furniture that the apprentice is busy with, or on the way to. */
  activity: string;
}

export interface StageInfo {
  frameCount: number;
  drawCalls: number;
  triangles: number;
  /** That the graphics card keeps. */
  geometries: number;
  pickTargets: PickTarget[];
  apprenticePickTargets: PickTarget[];
  apprenticeStates: ApprenticeState[];
}
