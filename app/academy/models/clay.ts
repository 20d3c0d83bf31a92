// Modelling: hundreds of small coloured parts are pressed into one mesh, which the graphics card draws in one go.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  Euler,
  Matrix3,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  Quaternion,
  Vector3,
} from "three";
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

export interface Pose {
  /** Radians about x, y and z. */
  turn?: Vec;
  scale?: Vec | number;
}

export interface Finish {
  roughness: number;
  metalness: number;
  /** The part of its own colour that it shines with. */
  glow: number;
}

export interface Look extends Pose {
  finish?: Finish;
}

export type Clay = ReturnType<typeof createClay>;

const MATTE: Finish = { roughness: 0.76, metalness: 0.02, glow: 0 };
const METAL: Finish = { roughness: 0.38, metalness: 0.48, glow: 0 };
const CRYSTAL: Finish = { roughness: 0.28, metalness: 0.16, glow: 0.16 };

/** As many as the eye needs to see something round at that size. */
const sidesOf = (radius: number) => (radius > 0.12 ? 20 : radius > 0.035 ? 12 : 8);

let shared: MeshStandardMaterial | undefined;

/** One material for all that is modelled, as each part brings its colour and finish along. */
export function clayMaterial(): MeshStandardMaterial {
  shared ??= createMaterial({ vertexColors: true });
  return shared;
}

/** For one model alone: whoever drops the model disposes of it. */
export const translucentClay = (opacity: number): MeshStandardMaterial =>
  createMaterial({ vertexColors: true, transparent: true, depthWrite: false, opacity });

function createMaterial(parameters: MeshStandardMaterialParameters): MeshStandardMaterial {
  const material = new MeshStandardMaterial(parameters);
  material.onBeforeCompile = (shader) => {
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      "attribute vec4 finish; varying vec4 vFinish;\nvoid main() { vFinish = finish;",
    );
    shader.fragmentShader = shader.fragmentShader
      .replace("void main() {", "varying vec4 vFinish;\nvoid main() {")
      .replace("#include <roughnessmap_fragment>", "float roughnessFactor = vFinish.x;")
      .replace("#include <metalnessmap_fragment>", "float metalnessFactor = vFinish.y;")
      .replace("#include <emissivemap_fragment>", "totalEmissiveRadiance += diffuseColor.rgb * vFinish.z;");
  };
  return material;
}

const poseMatrix = ([x, y, z]: Vec, { turn = [0, 0, 0], scale = 1 }: Pose) =>
  new Matrix4().compose(
    new Vector3(x, y, z),
    new Quaternion().setFromEuler(new Euler(...turn)),
    typeof scale === "number" ? new Vector3(scale, scale, scale) : new Vector3(...scale),
  );

/** The same few shapes come back in everything that is modelled. */
const shapes = new Map<string, Shape>();

function shapeOf<Sizes extends readonly unknown[]>(
  kind: string,
  create: (...sizes: Sizes) => Shape,
  ...sizes: Sizes
): Shape {
  const name = `${kind} ${sizes.join(" ")}`;
  const shape = shapes.get(name) ?? create(...sizes);
  shapes.set(name, shape);
  return shape;
}

interface Part {
  shape: Shape;
  matrix: Matrix4;
  color: number;
  finish: Finish;
}

function pressTogether(parts: readonly Part[]): BufferGeometry {
  const corners = parts.reduce((sum, { shape }) => sum + shape.positions.length, 0);
  const positions = new Float32Array(corners);
  const normals = new Float32Array(corners);
  const colors = new Float32Array(corners);
  const finishes = new Uint8Array((corners / 3) * 4);
  const faces = new Uint32Array(parts.reduce((sum, { shape }) => sum + shape.faces.length, 0));
  const tone = new Color();
  let [next, nextFace] = [0, 0];
  for (const { shape, matrix, color, finish } of parts) {
    const m = matrix.elements;
    const n = new Matrix3().getNormalMatrix(matrix).elements;
    const { r, g, b } = tone.setHex(color);
    const first = next / 3;
    for (const corner of shape.faces) faces[nextFace++] = first + corner;
    for (let i = 0; i < shape.positions.length; i += 3, next += 3) {
      const [x, y, z] = [shape.positions[i]!, shape.positions[i + 1]!, shape.positions[i + 2]!];
      const [u, v, w] = [shape.normals[i]!, shape.normals[i + 1]!, shape.normals[i + 2]!];
      for (let axis = 0; axis < 3; axis++) {
        positions[next + axis] = m[axis]! * x + m[axis + 4]! * y + m[axis + 8]! * z + m[axis + 12]!;
        normals[next + axis] = n[axis]! * u + n[axis + 3]! * v + n[axis + 6]! * w;
      }
      const length = Math.hypot(normals[next]!, normals[next + 1]!, normals[next + 2]!);
      for (let axis = 0; axis < 3; axis++) normals[next + axis]! /= length;
      colors[next] = r;
      colors[next + 1] = g;
      colors[next + 2] = b;
      const at = (next / 3) * 4;
      finishes[at] = finish.roughness * 255;
      finishes[at + 1] = finish.metalness * 255;
      finishes[at + 2] = finish.glow * 255;
    }
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(positions, 3));
  geometry.setAttribute("normal", new BufferAttribute(normals, 3));
  geometry.setAttribute("color", new BufferAttribute(colors, 3));
  geometry.setAttribute("finish", new BufferAttribute(finishes, 4, true));
  geometry.setIndex(new BufferAttribute(faces, 1));
  return geometry;
}

export function createClay() {
  const parts: Part[] = [];
  let frame = new Matrix4();

  function press(shape: Shape, color: number, at: Vec, look: Look, finish: Finish): void {
    parts.push({ shape, matrix: frame.clone().multiply(poseMatrix(at, look)), color, finish: look.finish ?? finish });
  }

  const clay = {
    box(size: Vec, hex: number, at: Vec, { bevel = 0.02, ...look }: Look & { bevel?: number } = {}): void {
      const widest = Math.min(bevel, ...size.map((side) => side / 5));
      const edge = widest < 0.003 ? 0 : widest;
      press(shapeOf("box", boxShape, size, edge), hex, at, look, MATTE);
    },
    /** Stands upright. */
    cylinder([top, bottom, height]: Vec, hex: number, at: Vec, look: Look & { sides?: number } = {}): void {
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
    ring([radius, tube]: readonly [number, number], hex: number, at: Vec, look: Look & { arc?: number } = {}): void {
      press(shapeOf("ring", ringShape, radius, tube, look.arc ?? 2 * Math.PI), hex, at, look, METAL);
    },
    crystal(radius: number, hex: number, at: Vec, look: Look = {}): void {
      press(shapeOf("crystal", crystalShape, radius), hex, at, look, CRYSTAL);
    },
    rod(from: Vec, to: Vec, hex: number, thickness = 0.015): void {
      const way = new Vector3(...to).sub(new Vector3(...from));
      const middle = from.map((start, axis) => (start + to[axis]!) / 2) as unknown as Vec;
      const upright = new Quaternion().setFromUnitVectors(new Vector3(0, 1, 0), way.clone().normalize());
      const { x, y, z } = new Euler().setFromQuaternion(upright);
      press(
        shapeOf("cylinder", cylinderShape, thickness, thickness, way.length(), 6, 0),
        hex,
        middle,
        { turn: [x, y, z] },
        MATTE,
      );
    },
    plate(outline: Outline, depth: number, hex: number, at: Vec, look: Look = {}): void {
      press(plateShape(outline, depth), hex, at, look, MATTE);
    },
    /** Everything that `model` makes stands there, turned and scaled like that. */
    within(at: Vec, pose: Pose, model: () => void): void {
      const outside = frame;
      frame = outside.clone().multiply(poseMatrix(at, pose));
      model();
      frame = outside;
    },
    mesh(): Mesh<BufferGeometry, MeshStandardMaterial> {
      const mesh = new Mesh(pressTogether(parts), clayMaterial());
      mesh.castShadow = true;
      mesh.receiveShadow = true;
      return mesh;
    },
  };
  return clay;
}
