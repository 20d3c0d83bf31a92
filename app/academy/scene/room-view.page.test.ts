import { afterEach, expect, test, vi } from "vitest";
import { cdp } from "vitest/browser";
import { create } from "../../rules/academy/room/room-record.ts";
import { AcademyRoom3D, type Room3DOptions } from "./room-view.ts";
// Here already: no page waits for it longer than 15 s.
import "./scene.ts";

const room = create("me");
room.upgrades = { desks: 2, board: 1, library: 3, decor: 1 };
const host = document.createElement("div");
host.style.cssText = "width: 600px; height: 400px";

const open = (options: Room3DOptions = {}) => {
  document.body.append(host);
  return AcademyRoom3D.mount(host, { room, interactiveScene: true, ...options });
};
afterEach(() => host.remove());

/** Furniture first, then apprentices: where the drawing shows them. */
function tap(target: { x: number; y: number }): void {
  const at = { clientX: target.x, clientY: target.y, bubbles: true, pointerId: 1 };
  const canvas = host.querySelector("canvas")!;
  canvas.dispatchEvent(new PointerEvent("pointerdown", at));
  canvas.dispatchEvent(new PointerEvent("pointerup", at));
}

test("a piece of furniture is picked, tried elsewhere and shown one level higher", async () => {
  const [onSelect, onPlacementChange] = [vi.fn(), vi.fn()];
  const view = open({ onSelect, onPlacementChange });
  expect(view.previewUpgrade("desks")).toBe(false);
  await view.ready;
  for (const target of view.getDebugInfo().pickTargets!) tap(target);
  expect(onSelect.mock.calls.flat()).toEqual(["desks", "board", "library", "decor"]);
  // The browser presses nothing that has come under the finger meanwhile.
  const lifted = new TouchEvent("touchend", { cancelable: true });
  host.querySelector("canvas")!.dispatchEvent(lifted);
  expect(lifted.defaultPrevented).toBe(true);

  expect(view.previewUpgrade("library")).toBe(false);
  expect(view.previewUpgrade("desks")).toBe(true);
  expect(view.setPlacementMode(true)).toBe(true);
  expect(view.getDebugInfo().previewUpgrade).toBeNull();
  host.querySelector("canvas")!.dispatchEvent(new KeyboardEvent("keydown", { key: "ArrowLeft" }));
  expect(onPlacementChange).toHaveBeenLastCalledWith(expect.objectContaining({ id: "decor", x: 5, z: 2, valid: true }));
  expect(view.previewPlacement({ id: "decor", x: 3, z: 7, rotation: 0 })).toMatchObject({
    valid: false,
    error: "Gardez l’entrée de la salle libre.",
  });
  view.updateRoom(room);
  expect(view.getDebugInfo()).toMatchObject({ placementMode: false, preview: null });

  expect(view.previewClassroom({ wall: "sky" })).toBe(true);
  expect(view.previewClassroom({ wall: "velvet" })).toBe(false);
  expect(view.previewClassroom({ teacherDesk: 3 })).toBe(false);
  view.destroy();
});

test("the room moves again as soon as its player allows it", async () => {
  const ask = (value: string) =>
    cdp().send("Emulation.setEmulatedMedia", { features: [{ name: "prefers-reduced-motion", value }] });
  await ask("reduce");
  const view = open({ reduceMotion: matchMedia("(prefers-reduced-motion: reduce)").matches });
  await view.ready;
  const frames = () => view.getDebugInfo().frameCount!;
  const still = frames();
  await ask("no-preference");
  await vi.waitFor(() => expect(frames()).toBeGreaterThan(still + 1), 10_000);
  view.destroy();
});

test("a piece that was put somewhere stays there while the mouse goes to the buttons", async () => {
  const view = open();
  await view.ready;
  const [desks, , , decor] = view.getDebugInfo().pickTargets!;
  // No real pointer is down.
  vi.spyOn(host.querySelector("canvas")!, "setPointerCapture").mockReturnValue();
  const hover = ({ x, y }: { x: number; y: number }) => {
    const at = { clientX: x, clientY: y, pointerType: "mouse" };
    host.querySelector("canvas")!.dispatchEvent(new PointerEvent("pointermove", at));
    const { x: column, z: row } = view.getDebugInfo().preview!;
    return [column, row];
  };
  view.select("desks");
  view.setPlacementMode(true);
  const first = hover(decor!);
  expect(hover(desks!)).not.toEqual(first);
  tap(decor!);
  expect(hover(desks!)).toEqual(first);
  view.destroy();
});

test("a room that is only visited has a ground of its own", async () => {
  const view = open({ readOnly: true });
  await view.ready;
  const canvas = host.querySelector("canvas")!;
  const copy = new OffscreenCanvas(1, 1).getContext("2d")!;
  const opacity = async () => {
    view.fit();
    // The drawing can be read until the frame is shown.
    await new Promise(requestAnimationFrame);
    copy.drawImage(canvas, 0, 0);
    return copy.getImageData(0, 0, 1, 1).data[3];
  };
  await expect.poll(opacity).toBe(255);
  view.destroy();
});

test("only what the room holds is celebrated, and once", async () => {
  const earned = { ...room, revision: 4, receipts: ["r4"] };
  const view = open({ room: earned, cosmetics: { effect: "celebration-trail" } });
  expect(view.playSuccessEvent("me:4")).toBe(false);
  await view.ready;
  expect(view.playSuccessEvent("me:4")).toBe(true);
  expect(view.playSuccessEvent("me:4")).toBe(false);
  expect(view.playLivingEvent({ id: "r4", kind: "craft", target: "compass", revision: 4 })).toBe(false);
  view.destroy();
});

test("a hundred openings leave one canvas and no more memory behind", async () => {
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
  expect(new Set(sizes.slice(1)).size).toBe(1);
  expect(contexts.mock.calls.length).toBeLessThanOrEqual(1);
  expect(AcademyRoom3D.getDebugInfo().activeMounts).toBe(0);
});

test("a room that is torn away before it stands says nothing, and one that cannot be drawn says so once", async () => {
  const [onReady, onError] = [vi.fn(), vi.fn()];
  const early = open({ onReady, onError });
  host.remove();
  expect(await early.ready).toBeNull();
  expect(onReady).not.toHaveBeenCalled();
  expect(onError).not.toHaveBeenCalled();

  const view = open({ onError });
  await view.ready;
  const lost = new Event("webglcontextlost", { cancelable: true });
  host.querySelector("canvas")!.dispatchEvent(lost);
  expect(onError).toHaveBeenCalledOnce();
  expect(view.getDebugInfo()).toMatchObject({ destroyed: true, ready: false });
});
