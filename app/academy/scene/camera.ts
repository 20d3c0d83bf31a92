import { type Group, Mesh, type Object3D, OrthographicCamera, Vector3 } from "three";
import type { Anchors, Camera, ViewPoint } from "./view.ts";

const ANCHORS = { lina: [-2.9, 0.7, 2.9], workshop: [2.9, 0.7, -2.9] } as const;

/** The camera looks at the centre of the room, at the height `target`. */
const EYE = { distance: 14, height: 11.5, target: 0.7 };

/** Height of the visible section in landscape format. */
const SPAN = 12.4;
const MARGIN = 1.1;

export const createCamera = (): OrthographicCamera => new OrthographicCamera(-6, 6, 6, -6, 0.1, 100);

/** `quarter` may have fractions during a rotation. */
export function placeCamera(camera: OrthographicCamera, { quarter, zoom }: Camera): void {
  const angle = Math.PI / 4 + (quarter * Math.PI) / 2;
  camera.position.set(EYE.distance * Math.sin(angle), EYE.height, EYE.distance * Math.cos(angle));
  camera.zoom = zoom;
  camera.lookAt(0, EYE.target, 0);
  camera.updateMatrixWorld();
  camera.updateProjectionMatrix();
}

/** Hides the walls between the camera and the room. */
export function cutWalls(camera: OrthographicCamera, walls: readonly Group[]): void {
  for (const wall of walls) wall.visible = camera.position[wall.userData.wallSide as "x" | "z"] >= 0;
}

/** Distances on the screen from the point at which the camera looks. */
export interface Extent {
  side: number;
  up: number;
  down: number;
}

/** The result covers all rotations, so that a rotation does not change the scale. */
export function extentOf(whole: Object3D): Extent {
  const slope = Math.atan2(EYE.height - EYE.target, EYE.distance);
  const extent = { side: 1, up: 0, down: 0 };
  const point = new Vector3();
  whole.updateWorldMatrix(true, true);
  whole.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    const positions = node.geometry.getAttribute("position");
    for (let i = 0; i < positions.count; i++) {
      const { x, y, z } = point.fromBufferAttribute(positions, i).applyMatrix4(node.matrixWorld);
      const side = (Math.abs(x) + Math.abs(z)) * Math.SQRT1_2;
      const height = (y - EYE.target) * Math.cos(slope);
      extent.side = Math.max(extent.side, side);
      extent.up = Math.max(extent.up, height + side * Math.sin(slope));
      extent.down = Math.max(extent.down, side * Math.sin(slope) - height);
    }
  });
  return extent;
}

/** Fits the whole extent into the canvas; without one, shows the default section of the scene. */
export function fitCamera(camera: OrthographicCamera, aspect: number, extent: Extent | null): void {
  const { side, up, down } = extent ?? { side: 0, up: 0, down: 0 };
  const span = extent ? MARGIN * Math.max(up + down, (2 * side) / aspect) : SPAN * Math.max(1, 1 / aspect);
  const [across, middle] = [(span * aspect) / 2, (up - down) / 2];
  Object.assign(camera, { left: -across, right: across, top: middle + span / 2, bottom: middle - span / 2 });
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
