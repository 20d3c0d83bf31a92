// Touch, mouse and keyboard input of the 3D view. One finger scrolls the page, two fingers zoom, and a tap selects. In
// placement mode a finger, the mouse or the arrow keys move the selected piece.
import { footprint, GRID_SIZE } from "../../rules/academy/room/floor-plan.ts";
import type { Cell } from "./grid.ts";
import type { View, ViewEvents } from "./view.ts";

interface Picked {
  kind: "station" | "apprentice";
  id: string;
}

interface Sight {
  view: () => View;
  events: () => ViewEvents;
  /** The model at this point of the page. `floorPoint` gives the position on the floor. */
  pick: (point: PointerEvent) => Picked | null;
  floorPoint: (point: PointerEvent) => Cell | null;
}

/** A touch that moves further than this is not a tap. */
const TAP_PIXELS = 12;

const KEYS: Readonly<Record<string, { x?: number; z?: number; rotation?: number }>> = {
  ArrowLeft: { x: -1 },
  ArrowRight: { x: 1 },
  ArrowUp: { z: -1 },
  ArrowDown: { z: 1 },
  r: { rotation: 1 },
  R: { rotation: 1 },
};

export function listenTo(canvas: HTMLCanvasElement, { view, events, pick, floorPoint }: Sight): void {
  const fingers = new Map<number, PointerEvent>();
  let pressed: PointerEvent | null = null;
  let pinch: { distance: number; zoom: number } | null = null;
  /** Set by a touch with two fingers until both are lifted, so that neither of them counts as a tap. */
  let pinched = false;
  /** Whether the last tap selected something. */
  let hasPicked = false;
  /** Whether the player has fixed the place with a press. */
  let isPut = false;

  const spread = () => {
    const [first, second] = [...fingers.values()];
    return first && second ? Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY) : 0;
  };

  function placeUnder(point: PointerEvent): void {
    const { selectedId, placement, room } = view();
    const floor = selectedId && floorPoint(point);
    if (!floor) return;
    const { rotation } = placement ?? room.layout[selectedId];
    const { width, depth } = footprint(selectedId, rotation)!;
    events().place({
      x: Math.round(floor.x + (GRID_SIZE - width) / 2),
      z: Math.round(floor.z + (GRID_SIZE - depth) / 2),
      rotation,
    });
  }

  /**
   * The piece follows the mouse until the player fixes or rotates it. Otherwise it would move again on the way to the
   * save button.
   */
  function followsMouse(): boolean {
    const { selectedId, placement, room } = view();
    return !isPut && selectedId !== null && (!placement || placement.rotation === room.layout[selectedId].rotation);
  }

  function lift(event: PointerEvent): void {
    fingers.delete(event.pointerId);
    if (fingers.size < 2) pinch = null;
    if (fingers.size === 0) pinched = false;
  }

  const on = <Name extends keyof HTMLElementEventMap>(
    name: Name,
    react: (event: HTMLElementEventMap[Name]) => void,
    options?: AddEventListenerOptions,
  ) => canvas.addEventListener(name, react, options);

  on("pointerdown", (event) => {
    if (event.pointerType === "touch") {
      fingers.set(event.pointerId, event);
      if (fingers.size > 1) {
        [pressed, pinched] = [null, true];
        pinch = { distance: spread(), zoom: view().camera.zoom };
        for (const finger of fingers.keys()) canvas.setPointerCapture(finger);
      }
      if (pinched) return;
    } else if (event.button !== 0) return;
    pressed = event;
    if (!view().placing) return;
    event.preventDefault();
    canvas.setPointerCapture(event.pointerId);
    isPut = true;
    placeUnder(event);
  });

  on("pointermove", (event) => {
    if (fingers.has(event.pointerId)) fingers.set(event.pointerId, event);
    const { placing } = view();
    if (!placing) isPut = false;
    if (pinch && pinch.distance > 0) events().zoom((pinch.zoom * spread()) / pinch.distance);
    else if (placing) {
      if (!pinched && (pressed || (event.pointerType === "mouse" && followsMouse()))) placeUnder(event);
    } else if (event.pointerType === "mouse" && !pressed) canvas.style.cursor = pick(event) ? "pointer" : "";
  });

  on("pointerup", (event) => {
    const [start, wasPinch] = [pressed, pinched];
    pressed = null;
    hasPicked = false;
    lift(event);
    if (wasPinch || !start) return;
    if (Math.hypot(event.pageX - start.pageX, event.pageY - start.pageY) > TAP_PIXELS) return;
    if (view().placing) {
      placeUnder(event);
      return;
    }
    const found = pick(event);
    hasPicked = found !== null;
    if (found?.kind === "station") events().pickFurniture(found.id);
    if (found?.kind === "apprentice") events().pickApprentice(found.id);
  });

  on("pointercancel", (event) => {
    pressed = null;
    lift(event);
  });

  // Prevents the page from scrolling or zooming with two fingers.
  const keepPage = (event: TouchEvent) => {
    if (event.touches.length > 1) event.preventDefault();
  };
  on("touchstart", keepPage, { passive: false });
  on("touchmove", keepPage, { passive: false });
  // After a tap the screen may have changed. Without this, the browser would also click the element now under the
  // finger.
  on("touchend", (event) => hasPicked && event.preventDefault(), { passive: false });

  on("keydown", (event) => {
    const { placing, selectedId, placement, room } = view();
    const move = KEYS[event.key];
    if (!placing || !selectedId || !move) return;
    event.preventDefault();
    const { x, z, rotation } = placement ?? room.layout[selectedId];
    events().place({ x: x + (move.x ?? 0), z: z + (move.z ?? 0), rotation: rotation + (move.rotation ?? 0) });
  });
}
