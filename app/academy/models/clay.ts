// A builder for models: it merges hundreds of small coloured parts into one mesh, which needs a single draw call.
import { type BufferGeometry, Euler, Matrix4, Mesh, type MeshStandardMaterial, Quaternion, Vector3 } from "three";
import { clayMaterial } from "./clay-material.ts";
import { type Finish, type Part, pressTogether } from "./press.ts";
import {
  ballShape,
  boxShape,
  crystalShape,
  cylinderShape,
  type Outline,
  plateShape,
  ringShape,
  type Shape,
  type Vec,
} from "./shapes.ts";

interface Pose {
  /** Rotations about x, y and z in radians. */
  turn?: Vec;
  /**
   * A single number scales all three axes alike; a triple can flatten a shape, as with the
   * crystals on clothes.
   */
  scale?: Vec | number;
}

/**
 * A finish given here replaces the default of the shape.
 */
interface Look extends Pose {
  finish?: Finish;
}

export type Clay = ReturnType<typeof createClay>;

/**
 * Finishes are stored per part and not as materials, so matte, metal and crystal parts can share
 * one mesh.
 */
const MATTE: Finish = { roughness: 0.76, metalness: 0.02, glow: 0 };
const METAL: Finish = { roughness: 0.38, metalness: 0.48, glow: 0 };
const CRYSTAL: Finish = { roughness: 0.28, metalness: 0.16, glow: 0.16 };

/** Number of sides that makes a shape of this radius look round. */
const sidesOf = (radius: number) => (radius > 0.12 ? 20 : radius > 0.035 ? 12 : 8);

/**
 * The scale applies first, then the rotation, then the move. A flattened shape is therefore
 * flattened along its own axes, before it is turned.
 */
const poseMatrix = ([x, y, z]: Vec, { turn = [0, 0, 0], scale = 1 }: Pose) =>
  new Matrix4().compose(
    new Vector3(x, y, z),
    new Quaternion().setFromEuler(new Euler(...turn)),
    typeof scale === "number" ? new Vector3(scale, scale, scale) : new Vector3(...scale),
  );

/** Shapes by kind and size, since most models use the same few ones. */
const shapes = new Map<string, Shape>();

/**
 * Cached shapes are shared between models, so nobody may change a shape after it was created.
 * Colour, finish and place belong to the part instead.
 */
function shapeOf<Sizes extends readonly unknown[]>(
  kind: string,
  create: (...sizes: Sizes) => Shape,
  ...sizes: Sizes
): Shape {
  // All sizes must be in the key, including the number of sides and the bevel, or different shapes
  // would be mixed up. A box gives a key such as "box 0.1,0.2,0.3 0.02".
  const name = `${kind} ${sizes.join(" ")}`;
  const shape = shapes.get(name) ?? create(...sizes);
  shapes.set(name, shape);
  return shape;
}

/**
 * Each call has its own list of parts and its own frame, so several models can be built side by
 * side. Add all parts first and call mesh at the end.
 */
export function createClay() {
  const parts: Part[] = [];
  // The place, rotation and scale that new parts are relative to; within changes it for a while.
  let frame = new Matrix4();

  function press(shape: Shape, color: number, at: Vec, look: Look, finish: Finish): void {
    // The frame is cloned because multiply changes a matrix in place, which would shift every
    // later part.
    parts.push({ shape, matrix: frame.clone().multiply(poseMatrix(at, look)), color, finish: look.finish ?? finish });
  }

  const clay = {
    box(size: Vec, hex: number, at: Vec, { bevel = 0.02, ...look }: Look & { bevel?: number } = {}): void {
      // The bevel is at most a fifth of the shortest side, so opposite bevels can't meet. A side
      // of 0.02 limits the default to 0.004. A side of 0.012 gives 0.0024, which is below 0.003
      // and becomes a sharp edge.
      const widest = Math.min(bevel, ...size.map((side) => side / 5));
      const edge = widest < 0.003 ? 0 : widest;
      press(shapeOf("box", boxShape, size, edge), hex, at, look, MATTE);
    },
    /** The axis is vertical. */
    cylinder([top, bottom, height]: Vec, hex: number, at: Vec, look: Look & { sides?: number } = {}): void {
      // The wider end decides, so a cone with radii 0.03 and 0.13 gets 20 sides.
      const sides = look.sides ?? sidesOf(Math.max(top, bottom));
      press(
        shapeOf("cylinder", cylinderShape, top, bottom, height, sides, Math.min(0.02, height / 5)),
        hex,
        at,
        look,
        MATTE,
      );
    },
    ball(radius: number, hex: number, at: Vec, look: Look = {}): void {
      press(shapeOf("ball", ballShape, radius, sidesOf(radius)), hex, at, look, MATTE);
    },
    // The default arc is a full circle; a smaller one leaves the ring open.
    ring([radius, tube]: readonly [number, number], hex: number, at: Vec, look: Look & { arc?: number } = {}): void {
      press(shapeOf("ring", ringShape, radius, tube, look.arc ?? 2 * Math.PI), hex, at, look, METAL);
    },
    crystal(radius: number, hex: number, at: Vec, look: Look = {}): void {
      press(shapeOf("crystal", crystalShape, radius), hex, at, look, CRYSTAL);
    },
    // Makes a thin cylinder between two points, which must differ, since the direction comes from
    // their distance. From height 0 to 0.13 it is 0.13 long with its centre at 0.065.
    rod(from: Vec, to: Vec, hex: number, thickness = 0.015): void {
      const way = new Vector3(...to).sub(new Vector3(...from));
      const middle = from.map((start, axis) => (start + to[axis]!) / 2) as unknown as Vec;
      // Finds the rotation that takes the upright axis of the cylinder to the direction of the
      // rod. It is then converted to angles, because a pose holds angles.
      const upright = new Quaternion().setFromUnitVectors(new Vector3(0, 1, 0), way.clone().normalize());
      const { x, y, z } = new Euler().setFromQuaternion(upright);
      // Six sides and no bevel are enough for something this thin. The length is part of the cache
      // key, so only rods of equal length and thickness share a shape.
      press(
        shapeOf("cylinder", cylinderShape, thickness, thickness, way.length(), 6, 0),
        hex,
        middle,
        { turn: [x, y, z] },
        MATTE,
      );
    },
    plate(outline: Outline, depth: number, hex: number, at: Vec, look: Look = {}): void {
      // Plates skip the cache, so each call makes a new shape.
      press(plateShape(outline, depth), hex, at, look, MATTE);
    },
    /** Places everything that `model` adds at this position, with this rotation and scale. */
    within(at: Vec, pose: Pose, model: () => void): void {
      // Calls can be nested, and each one puts back the frame it found. The model must add its
      // parts before it returns, because later parts would land in the outer frame.
      const outside = frame;
      frame = outside.clone().multiply(poseMatrix(at, pose));
      model();
      frame = outside;
    },
    mesh(): Mesh<BufferGeometry, MeshStandardMaterial> {
      // The material is the one shared by the clay models, so changing or disposing of it here
      // would affect them all.
      const mesh = new Mesh(pressTogether(parts), clayMaterial());
      mesh.castShadow = true;
      mesh.receiveShadow = true;
      return mesh;
    },
  };
  return clay;
}
