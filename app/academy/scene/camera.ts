import { Box3, type Group, type Object3D, OrthographicCamera, Vector3 } from "three";
import type { Anchors, Camera, ViewPoint } from "./view.ts";

const ANCHORS = { lina: [-2.9, 0.7, 2.9], workshop: [2.9, 0.7, -2.9] } as const;

/** Looks down on the middle of the room, at that height. */
const EYE = { distance: 14, height: 11.5, target: 0.7 };

/** How much of the scene a landscape view shows from top to bottom. */
const SPAN = 12.4;
const MARGIN = 1.1;

export const createCamera = (): OrthographicCamera => new OrthographicCamera(-6, 6, 6, -6, 0.1, 100);

/** Quarters may be in between while the camera turns. */
export function placeCamera(camera: OrthographicCamera, { quarter, zoom }: Camera): void {
  const angle = Math.PI / 4 + (quarter * Math.PI) / 2;
  camera.position.set(EYE.distance * Math.sin(angle), EYE.height, EYE.distance * Math.cos(angle));
  camera.zoom = zoom;
  camera.lookAt(0, EYE.target, 0);
  camera.updateMatrixWorld();
  camera.updateProjectionMatrix();
}

/** A wall between the camera and the room would hide it. */
export function cutWalls(camera: OrthographicCamera, walls: readonly Group[]): void {
  for (const wall of walls) wall.visible = camera.position[wall.userData.wallSide as "x" | "z"] >= 0;
}

/** The smallest span that keeps the whole of it in view from every corner, whatever the shape of the view. */
function spanOf(whole: Object3D, aspect: number): number {
  const { min, max } = new Box3().setFromObject(whole);
  const reach = Math.SQRT2 * Math.max(-min.x, max.x, -min.z, max.z);
  const slope = Math.atan2(EYE.height - EYE.target, EYE.distance);
  const height = Math.max(max.y - EYE.target, EYE.target - min.y);
  const halfHeight = reach * Math.sin(slope) + height * Math.cos(slope);
  return MARGIN * Math.max(1, 2 * halfHeight, (2 * reach) / aspect);
}

export function fitCamera(camera: OrthographicCamera, width: number, height: number, whole: Object3D | null): void {
  const aspect = width / height;
  const span = whole ? spanOf(whole, aspect) : aspect >= 1 ? SPAN : SPAN / aspect;
  const [across, up] = [(span * aspect) / 2, span / 2];
  Object.assign(camera, { left: -across, right: across, top: up, bottom: -up });
  camera.updateProjectionMatrix();
}

export function viewPoint(camera: OrthographicCamera, point: Vector3): ViewPoint {
  const { x, y } = point.clone().project(camera);
  return { x: (x + 1) / 2, y: (1 - y) / 2 };
}

export const anchorsIn = (camera: OrthographicCamera): Anchors => ({
  lina: viewPoint(camera, new Vector3(...ANCHORS.lina)),
  workshop: viewPoint(camera, new Vector3(...ANCHORS.workshop)),
});
