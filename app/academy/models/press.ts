/*
 * Merges many placed and coloured shapes into a single indexed geometry. It first adds up the
 * sizes to allocate the arrays, then writes part after part into them. Position, colour and finish
 * are baked into each vertex, so parts of different materials can share one mesh. The shapes
 * themselves are only read and can be used again.
 */
import { BufferAttribute, BufferGeometry, Color, Matrix3, type Matrix4 } from "three";
import type { Shape } from "./shapes.ts";

/**
 * Each value is a share from 0 to 1. It is stored as one byte, so anything above 1 would wrap
 * around to a small number.
 */
export interface Finish {
  roughness: number;
  metalness: number;
  /** Share of its own colour that the surface emits. */
  glow: number;
}

export interface Part {
  shape: Shape;
  matrix: Matrix4;
  color: number;
  finish: Finish;
}

/** Merges all parts into one geometry. */
export function pressTogether(parts: readonly Part[]): BufferGeometry {
  // Counts numbers, not vertices: three for each vertex. A box with 24 vertices adds 72 here and
  // 96 bytes to the finishes.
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
    // Under uneven scaling, the matrix for positions would tilt the normals off their surfaces.
    // The normal matrix, the inverse transpose, keeps them perpendicular.
    const n = new Matrix3().getNormalMatrix(matrix).elements;
    const { r, g, b } = tone.setHex(color);
    // Indices in a shape start at 0, so they move up by the vertices already written: after 72
    // numbers, corner 0 becomes 24. This must be read before the loop below advances next.
    const first = next / 3;
    for (const corner of shape.faces) faces[nextFace++] = first + corner;
    for (let i = 0; i < shape.positions.length; i += 3, next += 3) {
      const [x, y, z] = [shape.positions[i]!, shape.positions[i + 1]!, shape.positions[i + 2]!];
      const [u, v, w] = [shape.normals[i]!, shape.normals[i + 1]!, shape.normals[i + 2]!];
      for (let axis = 0; axis < 3; axis++) {
        // The elements are stored column by column, so one row lies at steps of 4, and the offset
        // from 12 on is the translation.
        positions[next + axis] = m[axis]! * x + m[axis + 4]! * y + m[axis + 8]! * z + m[axis + 12]!;
        normals[next + axis] = n[axis]! * u + n[axis + 3]! * v + n[axis + 6]! * w;
      }
      // Scaling changes the length of the normals, so they are brought back to length 1.
      const length = Math.hypot(normals[next]!, normals[next + 1]!, normals[next + 2]!);
      for (let axis = 0; axis < 3; axis++) normals[next + axis]! /= length;
      colors[next] = r;
      colors[next + 1] = g;
      colors[next + 2] = b;
      // Four bytes per vertex, of which the last stays 0.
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
  // The flag makes the shader read the bytes as 0 to 1 again.
  geometry.setAttribute("finish", new BufferAttribute(finishes, 4, true));
  geometry.setIndex(new BufferAttribute(faces, 1));
  return geometry;
}
