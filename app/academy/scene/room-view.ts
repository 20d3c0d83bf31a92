// The interface of the 3D view for all screens. A view draws and reports events; it never changes a room.
import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { AcademyClassroom, type ClassroomRecord } from "../../rules/academy/classroom/classroom.ts";
import { type FurnitureId, isFurniture } from "../../rules/academy/furniture.ts";
import { canPlace, type Placement } from "../../rules/academy/room/floor-plan.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { GuildIdentity } from "../../rules/academy/school/guild-identity.ts";
import type { MarketView } from "../../rules/academy/school/market-view.ts";
import type { GrandQuestView } from "../../rules/academy/school/quest-view.ts";
import {
  type Cosmetics,
  cosmeticSettings,
  grandQuestSettings,
  guildIdentitySettings,
  marketSettings,
} from "../models/settings.ts";
import {
  inauguration,
  type LivingEvent,
  livingCelebration,
  type MarketEvent,
  marketCelebration,
  successCelebration,
} from "./celebrate.ts";
import { findPath } from "./grid.ts";
import { loadScene } from "./load-scene.ts";
import type { Scene } from "./scene.ts";
import { type RoomLook, readRoom } from "./scene-room.ts";
import { sceneRows } from "./scene-ui-rows.ts";
import type {
  Anchors,
  Camera,
  Celebration,
  PlacementPreview,
  SceneCounter,
  StageInfo,
  View,
  ViewEvents,
} from "./view.ts";

// Runs when the module loads, so the texts are registered before mount looks up a label with
// runtimeUi.
addUiRows("academy-scene", sceneRows);

/**
 * Mount copies the values into the view once, so a later change of the room, market, monuments,
 * guild identity or cosmetics must go through the controller. The callbacks are read from this
 * object at each call.
 */
export interface Room3DOptions {
  room?: AcademyRoom | null;
  /** Shows the school's counter instead of a room. Only the camera can be changed. */
  market?: MarketView | null;
  /** The monuments of the school at its counter. */
  grandQuests?: GrandQuestView | null;
  guildIdentity?: GuildIdentity | null;
  cosmetics?: Partial<Cosmetics> | null;
  /** For another player's room: only the camera can be changed. */
  readOnly?: boolean;
  /**
   * Missing parts get defaults: quarter 0 and zoom 1.
   */
  camera?: Partial<Camera>;
  /** For the player's own room: transparent background, camera fitted to the whole room, and positions for the pins. */
  interactiveScene?: boolean;
  theme?: string;
  reduceMotion?: boolean;
  /** Called once, after the first frame. */
  onReady?: (info: Room3DInfo) => void;
  /** Called at most once, after the view has removed itself. The message is suitable for players. */
  onError?: (error: Error) => void;
  /**
   * Called only for a pick inside the scene that select accepted. A call of the controller's own
   * select does not trigger it.
   */
  onSelect?: (id: FurnitureId) => void;
  onApprenticeSelect?: (id: string) => void;
  /**
   * Also called for previews that the host requests through previewPlacement, but not when the
   * preview equals the last one reported.
   */
  onPlacementChange?: (preview: PlacementPreview) => void;
  /** Called when the player rotates or zooms. */
  onCameraChange?: (camera: Camera) => void;
  onAnchorLayout?: (anchors: Anchors) => void;
}

/** For tests, and for effects that start or end at a model. Details of the stage are present once it is ready. */
interface Room3DInfo extends Partial<StageInfo> {
  ready: boolean;
  destroyed: boolean;
  /** The options from which the room's models are made. */
  room: RoomLook;
  counter: SceneCounter | null;
  camera: Camera;
  /**
   * Empty while nothing is selected; the view itself holds null for that.
   */
  selectedId: string;
  placementMode: boolean;
  preview: PlacementPreview | null;
  /**
   * The level is the one being previewed, which is the current level plus one.
   */
  previewUpgrade: { id: FurnitureId; level: number } | null;
  classroomPreview: ClassroomRecord | null;
}

/** The functions never throw. An impossible operation returns false or null and changes nothing. */
export interface Room3DController {
  /** Never rejects. Null when the view failed or was destroyed before it was ready. */
  ready: Promise<Room3DController | null>;
  select: (id: string) => boolean;
  /** Returns the new mode. */
  setPlacementMode: (enabled: boolean) => boolean;
  /**
   * A position that breaks the rules still gives a preview, with valid set to false and the error.
   * Null means that no preview was made at all.
   */
  previewPlacement: (candidate: Placement & { id: string }) => PlacementPreview | null;
  previewUpgrade: (id: string) => boolean;
  /** Returns whether a preview was open. */
  cancelUpgradePreview: () => boolean;
  /**
   * The patch needs only the changed fields; the others come from the room's current classroom.
   */
  previewClassroom: (patch: object) => boolean;
  cancelClassroomPreview: () => boolean;
  playLivingEvent: (event: LivingEvent) => boolean;
  playSuccessEvent: (id: string) => boolean;
  playMarketEvent: (event: MarketEvent) => boolean;
  /** Celebrates a new monument. */
  playGrandQuestEvent: (event: { id: string; questId: string }) => boolean;
  /**
   * Closes placement mode and all previews, but keeps the selection and the camera.
   */
  updateRoom: (room: AcademyRoom) => void;
  updateMarket: (market: MarketView) => boolean;
  updateGrandQuests: (grandQuests: GrandQuestView | null) => boolean;
  updateGuildIdentity: (identity: GuildIdentity | null) => boolean;
  updateCosmetics: (equipped: Partial<Cosmetics> | null) => boolean;
  getCamera: () => Camera;
  rotateView: (quarters?: number) => void;
  zoomBy: (change?: number) => void;
  fit: () => void;
  getDebugInfo: () => Room3DInfo;
  destroy: () => void;
}

/** Maximum number of celebrations in one view. */
const MOMENTS = 128;

/**
 * Null, undefined and text that is not a number become 0, so a careless caller cannot bring NaN
 * into a position. 2.6 becomes 3.
 */
const whole = (value: unknown) => Math.round(Number(value)) || 0;
/**
 * The remainder keeps the sign of its left side in JavaScript, hence the second step: -1 gives -1,
 * then 3, and 5 gives 1.
 */
const quarterOf = (value: unknown) => ((whole(value) % 4) + 4) % 4;
/**
 * Zero and unreadable values mean the normal zoom of 1 and are not clamped to the minimum: 0 gives
 * 1, while 0.2 gives 0.7 and 5 gives 1.8.
 */
const zoomOf = (value: unknown) => Math.min(Math.max(Number(value) || 1, 0.7), 1.8);

/**
 * Shared by all mounts of the page. Active equals mounts minus disposals, so a value that keeps
 * growing shows views that were not destroyed.
 */
const views = { active: 0, mounts: 0, disposals: 0 };

/** Returns immediately. The host stays empty until `onReady` or `onError`. */
function mount(host: HTMLElement, options: Room3DOptions = {}): Room3DController {
  const { market, theme = "dark" } = options;
  // A counter is read-only whatever the option says, which also rules out the interactive scene
  // for it.
  const readOnly = options.readOnly === true || Boolean(market);
  // The stage keeps a reference to this one object and reads it for each frame. It must be changed
  // in place through show; a replacement object would never be drawn.
  const view: View = {
    host,
    readOnly,
    theme,
    interactive: options.interactiveScene === true && !readOnly,
    // The stage follows the system's own setting, which can change while the view is open.
    still: options.reduceMotion === true && !matchMedia("(prefers-reduced-motion: reduce)").matches,
    label: market
      ? runtimeUi(
          "Comptoir de l’école en trois dimensions. Les commandes de caméra et les actions du comptoir sont disponibles sous la vue.",
        )
      : runtimeUi(
          "Salle en trois dimensions. Les commandes de sélection, de caméra et de placement sont disponibles sous la vue.",
        ),
    camera: { quarter: quarterOf(options.camera?.quarter), zoom: zoomOf(options.camera?.zoom) },
    room: readRoom(options.room),
    counter: market ? { market: marketSettings(market), monuments: grandQuestSettings(options.grandQuests) } : null,
    cosmetics: cosmeticSettings(options.cosmetics),
    guildIdentity: options.guildIdentity ? guildIdentitySettings(options.guildIdentity) : null,
    selectedId: null,
    placing: false,
    placement: null,
    upgrading: null,
    classroom: null,
  };
  // Null until the scene has opened and again after destroy. Several functions use it as their
  // test of whether the view can be used.
  let scene: Scene | null = null;
  let destroyed = false;
  // The last preview given to onPlacementChange, as JSON text. A drag that stays within one cell
  // therefore does not call the host again.
  let reported = "";
  // Ids enter only after the scene accepted the celebration, so one refused because the canvas was
  // hidden can be requested again.
  const played = new Set<string>();

  /** Changes the state of the view and redraws it. Always returns true, which most functions pass on. */
  function show(change: Partial<View>): true {
    // Before the scene is open only the object changes. Nothing is lost, because the stage draws
    // the whole view when it is entered.
    Object.assign(view, change);
    scene?.refresh();
    return true;
  }

  // Every camera change after mounting passes through here, from the canvas or from the
  // controller. The host is told even if the limits left the zoom as it was, and it receives a
  // copy that it may change.
  function moveCamera(camera: Camera): void {
    if (destroyed) return;
    show({ camera });
    options.onCameraChange?.({ ...camera });
  }

  function celebrate(celebration: Celebration | null): boolean {
    if (!scene || !celebration || played.has(celebration.id) || played.size >= MOMENTS) return false;
    if (!scene.celebrate(celebration)) return false;
    played.add(celebration.id);
    return true;
  }

  // The view is destroyed before the host is told, so onError can already fill the empty host. The
  // first test keeps the report to one and silences errors that arrive after destroy.
  function fail(error: Error): void {
    if (destroyed) return;
    controller.destroy();
    if (host.isConnected) options.onError?.(error);
  }

  // Input on the canvas goes through the same controller functions as the host's buttons, so both
  // obey the same checks.
  const events: ViewEvents = {
    pickFurniture: (id) => controller.select(id) && options.onSelect?.(id as FurnitureId),
    pickApprentice: (id) => readOnly || options.onApprenticeSelect?.(id),
    // The canvas reports only a position; the furniture is the current selection, and without one
    // nothing happens.
    place: (placement) => view.selectedId && controller.previewPlacement({ id: view.selectedId, ...placement }),
    zoom: (zoom) => moveCamera({ ...view.camera, zoom: zoomOf(zoom) }),
    anchors: (anchors) => options.onAnchorLayout?.(anchors),
    detached: () => controller.destroy(),
    lost: () =>
      fail(new Error(runtimeUi("La vue 3D a été interrompue. Les commandes de la salle restent disponibles."))),
  };

  async function open(): Promise<Room3DController | null> {
    try {
      const { openScene } = await loadScene();
      // Loading takes time in which the host may leave the page or destroy the view. openScene
      // asks this again after its own wait, before it takes a stage.
      const isWanted = () => !destroyed && host.isConnected;
      scene = await openScene(view, events, isWanted);
      // A null scene means that nobody wants the view any more, so it closes without onReady or
      // onError.
      if (!scene) controller.destroy();
      else options.onReady?.(controller.getDebugInfo());
    } catch (error) {
      // Also receives an error thrown by the host's onReady, which closes the view like a failed
      // start.
      fail(error as Error);
    }
    return destroyed ? null : controller;
  }

  const controller: Room3DController = {
    ready: Promise.resolve(null),

    // Show comes last in the chain, so a refused id changes nothing. Success closes the previews,
    // since they may belong to the furniture selected before.
    select: (id) =>
      !destroyed &&
      !view.counter &&
      isFurniture(id) &&
      show({ selectedId: id, classroom: null, upgrading: null, placement: null }),

    setPlacementMode(enabled) {
      if (destroyed) return false;
      const { selectedId, room, placement, classroom } = view;
      // Needs a selected piece of furniture of at least level 1. If one of the conditions fails,
      // the mode is switched off, even when it was on before.
      const placing = enabled && !readOnly && selectedId !== null && room.look.levels[selectedId] > 0;
      if (!placing) reported = "";
      show({
        placing,
        placement: placing ? placement : null,
        upgrading: null,
        classroom: enabled ? null : classroom,
      });
      return placing;
    },

    previewPlacement({ id, ...wanted }) {
      if (!scene || readOnly || !isFurniture(id)) return null;
      // Input may be fractional or turned past a full circle: x 1.4 becomes 1 and rotation -1
      // becomes 3.
      const candidate = { id, x: whole(wanted.x), z: whole(wanted.z), rotation: quarterOf(wanted.rotation) };
      // Checked against the saved layout, which the preview never alters. Moving the furniture for
      // good is up to the host, followed by updateRoom.
      const { ok, error } = canPlace(view.room, candidate);
      const placement: PlacementPreview = { ...candidate, valid: ok, error };
      show({ placement, classroom: null, upgrading: null });
      const text = JSON.stringify(placement);
      if (text !== reported) options.onPlacementChange?.({ ...placement });
      reported = text;
      return { ...placement };
    },

    // Level 3 is the highest, so level 2 can be previewed as 3 and level 3 gives false. Refused
    // during a placement, as the two previews exclude each other.
    previewUpgrade: (id) =>
      scene !== null &&
      !readOnly &&
      !view.placing &&
      !view.placement &&
      isFurniture(id) &&
      view.room.look.levels[id] < 3 &&
      show({ upgrading: id, classroom: null }),

    cancelUpgradePreview: () => view.upgrading !== null && show({ upgrading: null }),

    previewClassroom(patch) {
      if (!scene || readOnly || view.placing) return false;
      const current = AcademyClassroom.normalize(view.room.look.classroom);
      // The spread keeps the key order of current, which the comparison of the JSON texts below
      // relies on.
      const classroom = { ...current, ...patch };
      // The level of the desk must be earned and cannot be previewed as a style.
      if (!AcademyClassroom.valid(classroom) || classroom.teacherDesk !== current.teacherDesk) return false;
      // Choosing the present style again ends the preview but still returns true, because the
      // request was valid.
      const isSame = JSON.stringify(classroom) === JSON.stringify(current);
      return show({ classroom: isSame ? null : classroom, upgrading: null });
    },

    cancelClassroomPreview: () => view.classroom !== null && show({ classroom: null }),

    playLivingEvent: (event) => !readOnly && celebrate(livingCelebration(event, view.room)),
    // Depends on the equipped effect: without the celebration trail, success shows nothing.
    playSuccessEvent: (id) =>
      !readOnly && view.cosmetics.effect === "celebration-trail" && celebrate(successCelebration(id)),

    playMarketEvent: (event) => view.counter !== null && celebrate(marketCelebration(event)),
    playGrandQuestEvent: (event) => view.counter !== null && celebrate(inauguration(event, view.counter)),

    // Only the market part is replaced; the monuments stay as they are.
    updateMarket: (market) =>
      !destroyed && view.counter !== null && show({ counter: { ...view.counter, market: marketSettings(market) } }),
    updateGrandQuests: (grandQuests) =>
      !destroyed &&
      view.counter !== null &&
      show({ counter: { ...view.counter, monuments: grandQuestSettings(grandQuests) } }),
    // The open previews were checked against the old room, so they are dropped with it. Clearing
    // the last report lets the same position be reported again for the new room.
    updateRoom(room) {
      if (destroyed) return;
      show({ room: readRoom(room), placing: false, placement: null, upgrading: null, classroom: null });
      reported = "";
    },
    updateGuildIdentity: (identity) =>
      !destroyed && show({ guildIdentity: identity && guildIdentitySettings(identity) }),
    updateCosmetics: (equipped) => !destroyed && show({ cosmetics: cosmeticSettings(equipped) }),

    getCamera: () => ({ ...view.camera }),
    rotateView: (quarters = 1) =>
      moveCamera({ ...view.camera, quarter: quarterOf(view.camera.quarter + whole(quarters)) }),
    // A change that is not a number counts as 0. From 1.75, the default step ends at the limit of
    // 1.8.
    zoomBy: (change = 0.1) => moveCamera({ ...view.camera, zoom: zoomOf(view.camera.zoom + (Number(change) || 0)) }),
    fit: () => moveCamera({ ...view.camera, zoom: 1 }),

    // Everything is copied, so a caller cannot change the view through the result. The stage's
    // details come first, and the view's own fields win over equal names.
    getDebugInfo() {
      const { camera, selectedId, placing, placement, upgrading, classroom, room } = view;
      return {
        ...scene?.describe(),
        room: structuredClone(room.look),
        counter: structuredClone(view.counter),
        ready: scene !== null,
        destroyed,
        camera: { ...camera },
        selectedId: selectedId ?? "",
        placementMode: placing,
        preview: placement && { ...placement },
        previewUpgrade: upgrading && { id: upgrading, level: room.look.levels[upgrading] + 1 },
        classroomPreview: classroom && { ...classroom },
      };
    },

    destroy() {
      if (destroyed) return;
      // Set before closing, so a second call neither closes nor counts twice, and an opening still
      // in progress sees that it is unwanted. Closing the scene may keep its stage for the next
      // view.
      destroyed = true;
      scene?.close();
      scene = null;
      views.active--;
      views.disposals++;
    },
  };
  views.active++;
  views.mounts++;
  // Open runs at once up to its first wait and may call destroy if it fails, so the controller and
  // both counts must exist before this line.
  controller.ready = open();
  return controller;
}

export const AcademyRoom3D = Object.freeze({
  mount,
  findPath,
  getDebugInfo: () => ({ activeMounts: views.active, mounts: views.mounts, disposals: views.disposals }),
});
