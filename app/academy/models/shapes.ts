// The basic shapes as lists of numbers. All edges are bevelled, and each bevel uses the normals of the adjacent faces,
// so that edges catch the light with few triangles.

export type Vec = readonly [x: number, y: number, z: number];

/**
 * Positions and normals run in parallel, three numbers per vertex. Where faces with different
 * normals meet, the point is stored once for each normal.
 */
export interface Shape {
  positions: number[];
  normals: number[];
  /** Three indices of corners for each triangle. */
  faces: number[];
}

const emptyShape = (): Shape => ({ positions: [], normals: [], faces: [] });

/**
 * Returns the index of the new vertex. The normal may have any length except zero, since it is
 * divided by its length.
 */
function addCorner({ positions, normals }: Shape, position: readonly number[], normal: readonly number[]): number {
  const [x, y, z] = normal as Vec;
  const length = Math.sqrt(x * x + y * y + z * z);
  positions.push(position[0]!, position[1]!, position[2]!);
  normals.push(x / length, y / length, z / length);
  return positions.length / 3 - 1;
}

/** Orders the corners so that the triangle faces the direction of their normals. Callers may pass the corners in any order. */
function addFace({ positions: p, normals: n, faces }: Shape, a: number, b: number, c: number): void {
  const [i, j, k] = [3 * a, 3 * b, 3 * c];
  const [ux, uy, uz] = [p[j]! - p[i]!, p[j + 1]! - p[i + 1]!, p[j + 2]! - p[i + 2]!];
  const [vx, vy, vz] = [p[k]! - p[i]!, p[k + 1]! - p[i + 1]!, p[k + 2]! - p[i + 2]!];
  // The cross product of two edges, multiplied by the sum of the three normals. It is positive
  // when the order a, b, c already faces their way.
  const facing =
    (uy * vz - uz * vy) * (n[i]! + n[j]! + n[k]!) +
    (uz * vx - ux * vz) * (n[i + 1]! + n[j + 1]! + n[k + 1]!) +
    (ux * vy - uy * vx) * (n[i + 2]! + n[j + 2]! + n[k + 2]!);
  // Triangles without area give 0 and are left out. The tip of a cone relies on this, because
  // several of its rows collapse into one point.
  if (facing > 0) faces.push(a, b, c);
  else if (facing < 0) faces.push(a, c, b);
}

/**
 * The corners must follow each other around the edge, in either direction, because the quad is
 * split along the diagonal from a to c.
 */
function addQuad(shape: Shape, a: number, b: number, c: number, d: number): void {
  addFace(shape, a, b, c);
  addFace(shape, a, c, d);
}

export function boxShape(size: Vec, bevel: number): Shape {
  const shape = emptyShape();
  // Each of the 8 corners has three vertices, one for each adjacent face.
  const corner = (signs: readonly number[], axis: number) => {
    // A vertex lies at full distance along the axis of its own face and is pulled in by the bevel
    // on the other two. With a size of 0.2 and a bevel of 0.01, that is 0.1 against 0.09. The gaps
    // between the three vertices of a corner become the bevels.
    const inset = (side: number) => signs[side]! * (size[side]! / 2 - (side === axis ? 0 : bevel));
    const normal = [0, 0, 0];
    normal[axis] = signs[axis]!;
    return addCorner(shape, [inset(0), inset(1), inset(2)], normal);
  };
  // The nesting puts the corner with the bits x, y, z at index 4x + 2y + z, which the lookup below
  // depends on.
  const corners = [-1, 1].flatMap((x) =>
    [-1, 1].flatMap((y) => [-1, 1].map((z) => [0, 1, 2].map((axis) => corner([x, y, z], axis)))),
  );
  // Finds a corner by its sides along the three axes in the order of "sides", then picks its
  // vertex for the face of "axis". With sides [1, 2, 0] and the bits 1, 0, 1, y and x are set,
  // which is corner 6.
  const at = (first: number, i: number, j: number, axis: number, sides: readonly number[]) => {
    const bits = [0, 0, 0];
    [bits[sides[0]!], bits[sides[1]!], bits[sides[2]!]] = [first, i, j];
    return corners[4 * bits[0]! + 2 * bits[1]! + bits[2]!]![axis]!;
  };
  for (const axis of [0, 1, 2]) {
    const sides = [axis, (axis + 1) % 3, (axis + 2) % 3];
    for (const side of [0, 1]) {
      const face = (i: number, j: number) => at(side, i, j, axis, sides);
      addQuad(shape, face(0, 0), face(1, 0), face(1, 1), face(0, 1));
      // Without a bevel the vertices of a corner coincide, so the strips along the edges would
      // have no area.
      if (bevel === 0) continue;
      // Each axis handles only the edges it shares with the following axis. That makes 3 * 2 * 2 =
      // 12 edges, each built once.
      for (const next of [0, 1]) {
        // Picks the vertex that belongs to the face "of", so the strip runs from one face to its
        // neighbour and blends their normals.
        const edge = (of: number, along: number) => at(side, next, along, of, sides);
        addQuad(shape, edge(axis, 0), edge(sides[1]!, 0), edge(sides[1]!, 1), edge(axis, 1));
      }
    }
  }
  // Closes the small triangle left open at each corner between its three faces.
  if (bevel > 0) for (const [x, y, z] of corners) addFace(shape, x!, y!, z!);
  return shape;
}

/**
 * One row of a turned shape. The normal's two parts need not have length 1, because addCorner
 * normalises them.
 */
interface ProfilePoint {
  radius: number;
  y: number;
  /** The normal: its part away from the axis, and its part upwards. */
  out: number;
  up: number;
}

/**
 * Turns the profile around the y axis, starting at +z. Neighbouring points of the profile are
 * joined by a band of quads, so the points must be listed in order from one end to the other.
 */
function turnedShape(profile: readonly ProfilePoint[], sides: number): Shape {
  const shape = emptyShape();
  const rows = profile.map(({ radius, y, out, up }) =>
    Array.from({ length: sides }, (_, side) => {
      const angle = (2 * Math.PI * side) / sides;
      const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
      return addCorner(shape, [radius * sin, y, radius * cos], [out * sin, up, out * cos]);
    }),
  );
  for (let row = 1; row < rows.length; row++)
    for (let side = 0; side < sides; side++) {
      const [upper, lower] = [rows[row - 1]!, rows[row]!];
      // The last side joins the first again, so the seam needs no second set of vertices.
      const next = (side + 1) % sides;
      addQuad(shape, upper[side]!, upper[next]!, lower[next]!, lower[side]!);
    }
  return shape;
}

export function cylinderShape(top: number, bottom: number, height: number, sides: number, bevel: number): Shape {
  // Perpendicular to the slope of the wall. For a cone with a bottom radius of 0.218 and a height
  // of 0.33, it points 0.33 outwards and 0.218 upwards. With equal radii it is horizontal.
  const wall = { out: height, up: bottom - top };
  // At most a third of the radius, so the flat ends never shrink below zero. A top radius of 0
  // gets no bevel and stays a sharp tip.
  const [upper, lower] = [Math.min(bevel, top / 3), Math.min(bevel, bottom / 3)];
  return turnedShape(
    [
      { radius: 0, y: height / 2, out: 0, up: 1 },
      { radius: top - upper, y: height / 2, out: 0, up: 1 },
      { radius: top, y: height / 2 - upper, ...wall },
      { radius: bottom, y: lower - height / 2, ...wall },
      { radius: bottom - lower, y: -height / 2, out: 0, up: -1 },
      { radius: 0, y: -height / 2, out: 0, up: -1 },
    ],
    sides,
  );
}

export function ballShape(radius: number, sides: number): Shape {
  // A ball spans only half a turn from pole to pole, so it needs fewer rows than sides: 12 sides
  // give 8 rows.
  const rows = Math.ceil((sides * 2) / 3);
  const profile = Array.from({ length: rows + 1 }, (_, row): ProfilePoint => {
    const [out, up] = [Math.sin((Math.PI * row) / rows), Math.cos((Math.PI * row) / rows)];
    return { radius: radius * out, y: radius * up, out, up };
  });
  return turnedShape(profile, sides);
}

/** The ring lies in the x-y plane. An incomplete ring starts at +x and runs towards +y. */
export function ringShape(radius: number, tube: number, arc: number): Shape {
  const shape = emptyShape();
  // A full ring has 24 steps and a half ring 12. Shorter arcs keep at least 8, so they still look
  // round.
  const [steps, sides] = [Math.max(8, Math.ceil((24 * arc) / (2 * Math.PI))), 6];
  // One row more than there are steps. In a full ring the last row lies on the first; in a partial
  // ring the two ends stay open.
  const rows = Array.from({ length: steps + 1 }, (_, step) => {
    const around = (arc * step) / steps;
    return Array.from({ length: sides }, (_, side) => {
      const angle = (2 * Math.PI * side) / sides;
      const out = Math.cos(angle);
      // Points away from the centre line of the tube. The position below follows the same
      // direction, scaled by the tube's radius.
      const normal: Vec = [Math.cos(around) * out, Math.sin(around) * out, Math.sin(angle)];
      const distance = radius + tube * out;
      const position: Vec = [Math.cos(around) * distance, Math.sin(around) * distance, tube * normal[2]];
      return addCorner(shape, position, normal);
    });
  });
  for (let step = 0; step < steps; step++)
    for (let side = 0; side < sides; side++) {
      const [here, there] = [rows[step]!, rows[step + 1]!];
      const next = (side + 1) % sides;
      addQuad(shape, here[side]!, here[next]!, there[next]!, there[side]!);
    }
  return shape;
}

/**
 * An octahedron with one face for each combination of signs. Every face gets three vertices of its
 * own with the same normal, so the facets look flat and have hard edges.
 */
export function crystalShape(radius: number): Shape {
  const shape = emptyShape();
  for (const x of [-1, 1])
    for (const y of [-1, 1])
      for (const z of [-1, 1]) {
        const tip = (axis: number, sign: number) =>
          addCorner(
            shape,
            [0, 1, 2].map((a) => (a === axis ? sign * radius : 0)),
            [x, y, z],
          );
        addFace(shape, tip(0, x), tip(1, y), tip(2, z));
      }
  return shape;
}

export type Outline = readonly (readonly [x: number, y: number])[];

/** Extrudes the outline. All points of the outline must be visible from its centre. The back is at z = 0. */
export function plateShape(outline: Outline, depth: number): Shape {
  const shape = emptyShape();
  // The average of the points, from which both flat sides are built as fans of triangles.
  const middle = [0, 1].map((axis) => outline.reduce((sum, point) => sum + point[axis]!, 0) / outline.length);
  const after = (i: number) => outline[(i + 1) % outline.length]!;
  for (const [z, up] of [
    [0, -1],
    [depth, 1],
  ] as const) {
    // Front and back have their own vertices, apart from those of the rim, so the edges between
    // them stay sharp.
    const centre = addCorner(shape, [middle[0]!, middle[1]!, z], [0, 0, up]);
    const rim = outline.map(([x, y]) => addCorner(shape, [x, y, z], [0, 0, up]));
    rim.forEach((corner, i) => {
      addFace(shape, centre, corner, rim[(i + 1) % rim.length]!);
    });
  }
  // The sign of the enclosed area: 1 for an outline that runs counter-clockwise, -1 for clockwise.
  // It lets callers list the points in either direction.
  const turn = Math.sign(outline.reduce((area, [x, y], i) => area + x * after(i)[1] - after(i)[0] * y, 0));
  outline.forEach(([x, y], i) => {
    const [nextX, nextY] = after(i);
    // The edge turned by a quarter, pointing outwards. From (0, 0) to (1, 0) in a
    // counter-clockwise square, it gives (0, -1), which is down and away from the square.
    // Neighbouring points must differ, or the normal has no length.
    const normal: Vec = [turn * (nextY - y), turn * (x - nextX), 0];
    const [a, b, c, d] = [
      [x, y, 0],
      [nextX, nextY, 0],
      [nextX, nextY, depth],
      [x, y, depth],
    ].map((position) => addCorner(shape, position, normal));
    addQuad(shape, a!, b!, c!, d!);
  });
  return shape;
}
