/*
 * Mounts the 3D room in a real browser page and drives it with synthetic pointer, touch and
 * keyboard events. Results are read from the callbacks and from `getDebugInfo`. The tests share
 * one room record and one host element, which `open` attaches before mounting and `afterEach`
 * removes. Loading is asynchronous, so a test waits for `view.ready` before it touches the canvas.
 */
import { afterEach, expect, test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { create } from "../../rules/academy/room/room-record.ts";
import { AcademyRoom3D, type Room3DOptions } from "./room-view.ts";
// Loaded in advance, since loading it inside a test can exceed the time limit.
import "./scene.ts";

const room = create("me");
// The levels matter below: the library at 3 has no further preview, while the desks can go from 2
// to 3.
room.upgrades = { desks: 2, board: 1, library: 3, decor: 1 };
const host = document.createElement("div");
host.style.cssText = "width: 600px; height: 400px";

const open = (options: Room3DOptions = {}) => {
  document.body.append(host);
  // The options come last, so a test can replace the shared room.
  return AcademyRoom3D.mount(host, { room, interactiveScene: true, ...options });
};
afterEach(() => host.remove());

/** Taps on the model's position in the 3D view. */
function tap(target: { x: number; y: number }): void {
  // Without a pointer type the event doesn't count as touch, and its button defaults to 0, so the
  // input code accepts it as a press. Both events share one point, well within the limit for a
  // tap.
  const at = { clientX: target.x, clientY: target.y, bubbles: true, pointerId: 1 };
  const canvas = host.querySelector("canvas")!;
  canvas.dispatchEvent(new PointerEvent("pointerdown", at));
  canvas.dispatchEvent(new PointerEvent("pointerup", at));
}

test("furniture can be selected, moved and previewed one level higher", async () => {
  const [onSelect, onPlacementChange] = [vi.fn(), vi.fn()];
  const view = open({ onSelect, onPlacementChange });
  // Refused because the scene is not loaded yet.
  expect(view.previewUpgrade("desks")).toBe(false);
  await view.ready;
  for (const target of view.getDebugInfo().pickTargets!) tap(target);
  // One call with one argument for each tap, in the order of the pick targets. A tap that hit a
  // neighbouring piece would change this list.
  expect(onSelect.mock.calls.flat()).toEqual(["desks", "board", "library", "decor"]);
  // The browser must not click an element that appears under the finger.
  const lifted = new TouchEvent("touchend", { cancelable: true });
  // The last tap hit a piece, so the input code still prevents the click that would follow.
  host.querySelector("canvas")!.dispatchEvent(lifted);
  expect(lifted.defaultPrevented).toBe(true);

  expect(view.previewUpgrade("library")).toBe(false);
  expect(view.previewUpgrade("desks")).toBe(true);
  expect(view.setPlacementMode(true)).toBe(true);
  // Placement mode ends the upgrade preview that was just accepted.
  expect(view.getDebugInfo().previewUpgrade).toBeNull();
  // The decor was tapped last and is still selected. The key moves it one column to the left, from
  // x 6 to x 5.
  host.querySelector("canvas")!.dispatchEvent(new KeyboardEvent("keydown", { key: "ArrowLeft" }));
  expect(onPlacementChange).toHaveBeenLastCalledWith(expect.objectContaining({ id: "decor", x: 5, z: 2, valid: true }));
  expect(view.previewPlacement({ id: "decor", x: 3, z: 7, rotation: 0 })).toMatchObject({
    valid: false,
    error: "Gardez l’entrée de la salle libre.",
  });
  // Even an update with the same room ends placement mode and discards the preview.
  view.updateRoom(room);
  expect(view.getDebugInfo()).toMatchObject({ placementMode: false, preview: null });

  expect(view.previewClassroom({ wall: "sky" })).toBe(true);
  expect(view.previewClassroom({ wall: "velvet" })).toBe(false);
  expect(view.previewClassroom({ teacherDesk: 3 })).toBe(false);
  view.destroy();
});

test("animations start again as soon as the player allows them", async () => {
  const ask = (value: string) =>
    cdp().send("Emulation.setEmulatedMedia", { features: [{ name: "prefers-reduced-motion", value }] });
  // Must come before `open`, whose argument reads the media query once.
  await ask("reduce");
  const view = open({ reduceMotion: matchMedia("(prefers-reduced-motion: reduce)").matches });
  await view.ready;
  const frames = () => view.getDebugInfo().frameCount!;
  const still = frames();
  await ask("no-preference");
  // A single redraw would raise the count by one, so at least two more frames are required. The
  // options are not passed again: the view must notice the changed preference itself.
  await vi.waitFor(() => expect(frames()).toBeGreaterThan(still + 1), 10_000);
  view.destroy();
});

test("a fixed piece stays in place while the mouse moves to the buttons", async () => {
  const view = open();
  await view.ready;
  // The targets have the same order as in the first test: desks, board, library, decor.
  const [desks, , , decor] = view.getDebugInfo().pickTargets!;
  // setPointerCapture fails without a real pointer.
  vi.spyOn(host.querySelector("canvas")!, "setPointerCapture").mockReturnValue();
  const hover = ({ x, y }: { x: number; y: number }) => {
    // The mouse type is essential, since other pointers move a piece only while pressed.
    const at = { clientX: x, clientY: y, pointerType: "mouse" };
    host.querySelector("canvas")!.dispatchEvent(new PointerEvent("pointermove", at));
    const { x: column, z: row } = view.getDebugInfo().preview!;
    return [column, row];
  };
  view.select("desks");
  view.setPlacementMode(true);
  const first = hover(decor!);
  // Before any press the piece follows the mouse, so a second point gives another cell.
  expect(hover(desks!)).not.toEqual(first);
  // The press fixes the piece at the decor's position, the same point as the first hover. The next
  // hover must therefore still report the first cell.
  tap(decor!);
  expect(hover(desks!)).toEqual(first);
  view.destroy();
});

test("a visited room has an opaque background", async () => {
  const view = open({ readOnly: true });
  await view.ready;
  const canvas = host.querySelector("canvas")!;
  // A single pixel is enough; the fourth byte of its data is the opacity, with 255 for fully
  // opaque.
  const copy = new OffscreenCanvas(1, 1).getContext("2d")!;
  const opacity = async () => {
    view.fit();
    // The canvas can be read only before the frame is presented.
    await new Promise(requestAnimationFrame);
    copy.drawImage(canvas, 0, 0);
    return copy.getImageData(0, 0, 1, 1).data[3];
  };
  // Polling draws and reads again until the value fits, so one early frame doesn't decide the
  // result.
  await expect.poll(opacity).toBe(255);
  view.destroy();
});

test("celebrates each event once, and only when the room contains its result", async () => {
  const earned = { ...room, revision: 4, receipts: ["r4"] };
  const view = open({ room: earned, cosmetics: { effect: "celebration-trail" } });
  // An event refused before the view is ready must not count as played: the same id is accepted
  // below, and only its repetition is refused.
  expect(view.playSuccessEvent("me:4")).toBe(false);
  await view.ready;
  expect(view.playSuccessEvent("me:4")).toBe(true);
  expect(view.playSuccessEvent("me:4")).toBe(false);
  // Revision and receipt match the room, but the room doesn't hold the invention "compass", so
  // livingCelebration returns null.
  expect(view.playLivingEvent({ id: "r4", kind: "craft", target: "compass", revision: 4 })).toBe(false);
  view.destroy();
});

test("one hundred openings reuse one canvas and do not leak memory", async () => {
  // The spy sits on the prototype, so it counts the calls of all canvases and still passes them
  // on.
  const contexts = vi.spyOn(HTMLCanvasElement.prototype, "getContext");
  const sizes: unknown[] = [];
  for (let opening = 0; opening < 100; opening++) {
    const view = open({ camera: { quarter: opening } });
    await view.ready;
    const { geometries, drawCalls } = view.getDebugInfo();
    sizes.push(geometries);
    expect(drawCalls).toBeGreaterThan(0);
    view.destroy();
    expect(host.childElementCount).toBe(0);
  }
  // The first opening is left out, as it may differ from the later ones. The other 99 must report
  // the same number of geometries; a leak would make it grow.
  expect(new Set(sizes.slice(1)).size).toBe(1);
  // Zero is allowed too, because an earlier test may already have created the shared context.
  expect(contexts.mock.calls.length).toBeLessThanOrEqual(1);
  expect(AcademyRoom3D.getDebugInfo().activeMounts).toBe(0);
});

test("a view removed before it is ready reports nothing, and a lost context is reported once", async () => {
  const [onReady, onError] = [vi.fn(), vi.fn()];
  const early = open({ onReady, onError });
  // Removed in the same turn as mounting, so loading cannot have finished. `ready` then resolves
  // to null instead of rejecting.
  host.remove();
  expect(await early.ready).toBeNull();
  expect(onReady).not.toHaveBeenCalled();
  expect(onError).not.toHaveBeenCalled();

  const view = open({ onError });
  await view.ready;
  const lost = new Event("webglcontextlost", { cancelable: true });
  host.querySelector("canvas")!.dispatchEvent(lost);
  expect(onError).toHaveBeenCalledOnce();
  // The lost context has already destroyed the view, so the test doesn't call `destroy` itself.
  expect(view.getDebugInfo()).toMatchObject({ destroyed: true, ready: false });
});
