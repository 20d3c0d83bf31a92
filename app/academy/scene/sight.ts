// Converts between points of the page and the 3D scene.
import { Box3, type Object3D, type OrthographicCamera, Plane, Raycaster, Vector2, Vector3 } from "three";
import { GRID_SIZE } from "../../rules/academy/room/floor-plan.ts";
import { viewPoint } from "./camera.ts";
import type { Cell } from "./grid.ts";
import type { PickTarget } from "./view.ts";

/**
 * The horizontal plane at height 0, on which furniture is placed.
 */
const FLOOR = new Plane(new Vector3(0, 1, 0));

interface PagePoint {
  clientX: number;
  clientY: number;
}

function rayThrough(canvas: HTMLCanvasElement, camera: OrthographicCamera, { clientX, clientY }: PagePoint): Raycaster {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  const ray = new Raycaster();
  // Three.js expects -1 to 1 with y upwards, while page pixels grow downwards. In a canvas 400
  // wide that starts at 100, clientX 200 gives -0.5.
  ray.setFromCamera(new Vector2((2 * (clientX - left)) / width - 1, 1 - (2 * (clientY - top)) / height), camera);
  return ray;
}

/** The front model of the list at this point. */
export function modelAt(
  canvas: HTMLCanvasElement,
  camera: OrthographicCamera,
  point: PagePoint,
  models: readonly Object3D[],
): Object3D | null {
  // Hits are sorted by distance, so the first is the front one. The search includes the children
  // of each model.
  const hit = rayThrough(canvas, camera, point).intersectObjects([...models])[0];
  let found: Object3D | null = hit?.object ?? null;
  // The ray hits a single mesh deep inside a model, so this climbs to the ancestor that is in the
  // list.
  while (found && !models.includes(found)) found = found.parent;
  return found;
}

/**
 * Null beside the square floor, which is centred on the origin. The point is not rounded to a cell
 * here.
 */
export function floorAt(canvas: HTMLCanvasElement, camera: OrthographicCamera, point: PagePoint): Cell | null {
  const hit = rayThrough(canvas, camera, point).ray.intersectPlane(FLOOR, new Vector3());
  return hit && Math.max(Math.abs(hit.x), Math.abs(hit.z)) <= GRID_SIZE / 2 ? hit : null;
}

/** The centre of a model in pixels of the page. */
export function targetOf(
  canvas: HTMLCanvasElement,
  camera: OrthographicCamera,
  id: string,
  model: Object3D,
): PickTarget {
  const { left, top, width, height } = canvas.getBoundingClientRect();
  // The point comes as shares of the canvas, so 0.5 lies in its middle.
  const { x, y } = viewPoint(camera, new Box3().setFromObject(model).getCenter(new Vector3()));
  return { id, x: left + width * x, y: top + height * y };
}
