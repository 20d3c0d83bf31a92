// The academy's room in 3D, as the screens around it know it. A view draws and reports; it never changes a room.
import type { FurnitureId } from "../../rules/academy/furniture.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";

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

export interface Cosmetics {
  decor: string;
  outfit: string;
  effect: string;
}

export interface MarketEvent {
  id: string;
  kind: "sale" | "upgrade" | "deposit";
}

export interface LivingEvent {
  /** The receipt of the action that is celebrated. */
  id: string;
  kind: "craft" | "assemble" | "commission";
  /** What was made or delivered. */
  target: string;
  /** Of the room after the action. */
  revision: number;
}

export interface GrandQuestEvent {
  id: string;
  questId: string;
}

export interface Room3DOptions {
  room?: AcademyRoom | null;
  /** The school's counter, instead of a room. It is always read only. */
  market?: object | null;
  guildIdentity?: GuildIdentity | null;
  /** With their `monuments`, as the rules give them. */
  grandQuests?: object | null;
  cosmetics?: Partial<Cosmetics> | null;
  readOnly?: boolean;
  camera?: Partial<Camera>;
  /** The player's own room: it lies on the page without a background, fits its frame and reports where its pins go. */
  interactiveScene?: boolean;
  theme?: string;
  reduceMotion?: boolean;
  onReady?: (info: Room3DInfo) => void;
  /** At most once. Its message may be shown. The view has already cleared itself away. */
  onError?: (error: Error) => void;
  onSelect?: (id: FurnitureId) => void;
  onApprenticeSelect?: (id: string) => void;
  onPlacementChange?: (preview: PlacementPreview) => void;
  /** The player turned or zoomed. */
  onCameraChange?: (camera: Camera) => void;
  onAnchorLayout?: (anchors: Record<"lina" | "workshop", ViewPoint>) => void;
}

/** A thing in the view with its middle, in pixels of the page. */
export interface PickTarget {
  id: string;
  x: number;
  y: number;
}

/** What tests and success effects want to know of a view. */
export interface Room3DInfo {
  ready: boolean;
  destroyed: boolean;
  frameCount: number;
  pickTargets: PickTarget[];
  apprenticePickTargets: PickTarget[];
}

/** Nothing here throws: what cannot be done gives false or null and changes nothing. */
export interface Room3DController {
  select: (id: string) => boolean;
  previewPlacement: (candidate: { id: string; x: number; z: number; rotation: number }) => PlacementPreview | null;
  previewUpgrade: (id: string) => boolean;
  /** Whether there was one. */
  cancelUpgradePreview: () => boolean;
  previewClassroom: (patch: object) => boolean;
  cancelClassroomPreview: () => boolean;
  /** The resulting mode. */
  setPlacementMode: (enabled: boolean) => boolean;
  destroy: () => void;
  getDebugInfo: () => Room3DInfo;
  getCamera: () => Camera;
  playMarketEvent: (event: MarketEvent) => boolean;
  playLivingEvent: (event: LivingEvent) => boolean;
  playGrandQuestEvent: (event: GrandQuestEvent) => boolean;
  playSuccessEvent: (id: string) => boolean;
  updateGuildIdentity: (identity: GuildIdentity | null) => boolean;
  updateGrandQuests: (grandQuests: object | null) => boolean;
  updateCosmetics: (equipped: Partial<Cosmetics> | null) => boolean;
  updateMarket: (market: object) => boolean;
  updateRoom: (room: AcademyRoom) => void;
  rotateView: (quarters?: number) => void;
  zoomBy: (change?: number) => void;
  fit: () => void;
  /** Null when the view failed, or was destroyed before it stood. Never rejects. */
  ready: Promise<Room3DController | null>;
}

export interface AcademyRoom3D {
  /** Returns at once. The host is empty until `onReady`, or `onError`. */
  mount: (host: HTMLElement, options?: Room3DOptions) => Room3DController;
}
