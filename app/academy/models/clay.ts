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

/** Beyond this radius a dozen sides show as corners. */
const LARGE = 0.12;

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

export function createClay() {
  const positions: number[] = [];
  const normals: number[] = [];
  const colors: number[] = [];
  const finishes: number[] = [];
  const faces: number[] = [];
  let frame = new Matrix4();
  const point = new Vector3();
  const color = new Color();

  function press(shape: Shape, hex: number, at: Vec, look: Look, finish: Finish): void {
    const matrix = frame.clone().multiply(poseMatrix(at, look));
    const turn = new Matrix3().getNormalMatrix(matrix);
    const { roughness, metalness, glow } = look.finish ?? finish;
    const first = positions.length / 3;
    color.setHex(hex);
    for (let i = 0; i < shape.positions.length; i += 3) {
      point.fromArray(shape.positions, i).applyMatrix4(matrix);
      positions.push(point.x, point.y, point.z);
      point.fromArray(shape.normals, i).applyMatrix3(turn).normalize();
      normals.push(point.x, point.y, point.z);
      colors.push(color.r, color.g, color.b);
      finishes.push(roughness * 255, metalness * 255, glow * 255, 0);
    }
    for (const corner of shape.faces) faces.push(first + corner);
  }

  const clay = {
    box(size: Vec, hex: number, at: Vec, { bevel = 0.02, ...look }: Look & { bevel?: number } = {}): void {
      const edge = Math.min(bevel, ...size.map((side) => side / 5));
      press(boxShape(size, edge < 0.003 ? 0 : edge), hex, at, look, MATTE);
    },
    /** Stands upright. */
    cylinder([top, bottom, height]: Vec, hex: number, at: Vec, look: Look & { sides?: number } = {}): void {
      const sides = look.sides ?? (Math.max(top, bottom) > LARGE ? 24 : 12);
      press(cylinderShape(top, bottom, height, sides, Math.min(0.02, height / 5)), hex, at, look, MATTE);
    },
    ball(radius: number, hex: number, at: Vec, look: Look = {}): void {
      press(ballShape(radius, radius > LARGE ? 20 : 12), hex, at, look, MATTE);
    },
    ring([radius, tube]: readonly [number, number], hex: number, at: Vec, look: Look & { arc?: number } = {}): void {
      press(ringShape(radius, tube, look.arc ?? 2 * Math.PI), hex, at, look, METAL);
    },
    crystal(radius: number, hex: number, at: Vec, look: Look = {}): void {
      press(crystalShape(radius), hex, at, look, CRYSTAL);
    },
    rod(from: Vec, to: Vec, hex: number, thickness = 0.015): void {
      const way = new Vector3(...to).sub(new Vector3(...from));
      const middle = from.map((start, axis) => (start + to[axis]!) / 2) as unknown as Vec;
      const upright = new Quaternion().setFromUnitVectors(new Vector3(0, 1, 0), way.clone().normalize());
      const { x, y, z } = new Euler().setFromQuaternion(upright);
      press(cylinderShape(thickness, thickness, way.length(), 6, 0), hex, middle, { turn: [x, y, z] }, MATTE);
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
      const geometry = new BufferGeometry();
      geometry.setAttribute("position", new BufferAttribute(new Float32Array(positions), 3));
      geometry.setAttribute("normal", new BufferAttribute(new Float32Array(normals), 3));
      geometry.setAttribute("color", new BufferAttribute(new Float32Array(colors), 3));
      geometry.setAttribute("finish", new BufferAttribute(new Uint8Array(finishes), 4, true));
      geometry.setIndex(faces);
      const mesh = new Mesh(geometry, clayMaterial());
      mesh.castShadow = true;
      mesh.receiveShadow = true;
      return mesh;
    },
  };
  return clay;
}
