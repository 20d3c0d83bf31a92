/*
 * Draws solids, cubes and curved surfaces as flat pictures made of filled paths, lines and dots.
 * Apart from the sphere in its cylinder, which is computed directly in sheet coordinates, a
 * drawing builds points in space and sends them through a View, which returns sheet x, sheet y and
 * a depth. From these depths look tells front faces from hidden ones, and patches sorts the pieces
 * of a curved surface. Beyond that, later shapes simply cover earlier ones, so the order of the
 * parts decides what is seen.
 */
import { area, dot, drawing, LIGHT, line, NIGHT, type Point, path, ROSE, r2, range, SKY, TAU, WARM } from "./pen.ts";

type Space = readonly [x: number, y: number, z: number];
type View = (p: Space) => Space;

const minus = (a: Space, b: Space): Space => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const dotProduct = (a: Space, b: Space) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const cross = (a: Space, b: Space): Space => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
const middle = (points: readonly Space[]): Space =>
  [0, 1, 2].map((i) => points.reduce((sum, p) => sum + p[i]!, 0) / points.length) as unknown as Space;

/** Rotates and tilts a solid (y is up), and projects it onto the sheet; z increases towards the viewer. */
const view =
  (turn: number, tip: number, scale: number, x0 = 120, y0 = 95): View =>
  ([x, y, z]) => {
    const [rx, rz] = [x * Math.cos(turn) + z * Math.sin(turn), z * Math.cos(turn) - x * Math.sin(turn)];
    // Sheet y grows downwards, so height is subtracted from y0. A positive tip shows the solid
    // from above. The depth gets no offset, so the origin has depth 0.
    return [
      x0 + scale * rx,
      y0 - scale * (y * Math.cos(tip) - rz * Math.sin(tip)),
      scale * (rz * Math.cos(tip) + y * Math.sin(tip)),
    ];
  };
const flat = ([x, y]: Space): Point => [x, y];

interface Seen {
  front: boolean;
  shape: string;
  /** From 0 to 1: the brightness of a face, depending on its angle to the light at the upper left. */
  lit: number;
}

/** The visible faces of a convex solid. `heart` is its centre. */
function look(faces: readonly (readonly Space[])[], heart: Space, seeing: View): Seen[] {
  return faces.map((face) => {
    const p = face.map(seeing);
    const centre = seeing(heart);
    const out = minus(middle(p), centre);
    // Only the first three points set the normal, so a face must be flat and these three must not
    // lie on one line.
    const normal = cross(minus(p[1]!, p[0]!), minus(p[2]!, p[0]!));
    // Flips a normal that points towards the solid's centre. Faces may therefore list their points
    // clockwise or anticlockwise.
    const side = Math.sign(dotProduct(normal, [out[0], out[1], out[2]]));
    const length = Math.hypot(...normal) || 1;
    const [nx, ny, nz] = normal.map((v) => (v * side) / length) as unknown as Space;
    // With y downwards, a negative ny means facing up. A face turned straight to the viewer has
    // the normal (0, 0, 1) and gets 0.3 + 0.3 = 0.6; one seen exactly edge-on has nz = 0 and
    // counts as hidden.
    return {
      front: nz > 1e-6,
      shape: path(p.map(flat), true),
      lit: Math.max(0, Math.min(1, 0.3 - 0.35 * nx - 0.45 * ny + 0.3 * nz)),
    };
  });
}

/**
 * Takes the origin as the centre, so the solid must surround it. Back edges come first and show
 * faintly through the front faces. Front faces of a convex solid do not overlap, so they need no
 * sorting.
 */
function glass(faces: readonly (readonly Space[])[], seeing: View): string[] {
  const seen = look(faces, [0, 0, 0], seeing);
  return [
    ...seen.filter((f) => !f.front).map((f) => line(f.shape, 1.6, LIGHT, 0.35)),
    ...seen.filter((f) => f.front).map((f) => area(f.shape, WARM, 0.12 + 0.6 * f.lit) + line(f.shape, 2.6)),
  ];
}

const G = (1 + Math.sqrt(5)) / 2;
const ICO: Space[] = [-1, 1].flatMap((a) =>
  [-G, G].flatMap((b): Space[] => [
    [0, a, b],
    [a, b, 0],
    [b, 0, a],
  ]),
);
const apart = (a: Space, b: Space) => Math.hypot(...minus(a, b));
/**
 * Neighbouring corners are 2 apart and the next distance is 2G, about 3.24, so 2.1 separates them.
 * The rule i < j < k takes each of the 20 triangles once. The triangles hold the very arrays of
 * ICO, which dodecahedron relies on.
 */
const ICO_FACES = ICO.flatMap((a, i) =>
  ICO.flatMap((b, j) =>
    ICO.flatMap((c, k) =>
      i < j && j < k && [apart(a, b), apart(b, c), apart(a, c)].every((d) => d < 2.1) ? [[a, b, c]] : [],
    ),
  ),
);

export function polyhedron(): string {
  const seeing = view(0.25, 0.38, 47);
  const corners = ICO.map(seeing);
  return drawing(
    corners.filter((p) => p[2] < 0).map((p) => dot(flat(p), 3, LIGHT, 0.5)),
    glass(ICO_FACES, seeing),
    corners.filter((p) => p[2] >= 0).map((p) => dot(flat(p), 4.6, WARM)),
  );
}

export function dodecahedron(): string {
  const faces = ICO.map((corner) => {
    // Each corner becomes a face whose five points are the centres of the triangles meeting there.
    // The search compares arrays by identity, so copied corners would find nothing.
    const around = ICO_FACES.filter((face) => face.includes(corner)).map(middle);
    // Sorted by angle around the corner.
    const [u, start] = [corner, minus(around[0]!, corner)];
    const side = cross(u, start);
    const angle = (p: Space) =>
      Math.atan2(
        dotProduct(minus(p, corner), side) / Math.hypot(...side),
        dotProduct(minus(p, corner), start) / Math.hypot(...start),
      );
    return around.sort((a, b) => angle(a) - angle(b));
  });
  return drawing(glass(faces, view(0.3, 0.42, 56)));
}

export function tesseract(): string {
  type Corner = [x: number, y: number, z: number, w: number];
  // The bits of the index choose the signs: corner 5 is 0101 in binary, so x = 1, y = -1, z = 1
  // and w = -1.
  const corners = range(16).map((i) => [1, 2, 4, 8].map((bit) => (i & bit ? 1 : -1)) as Corner);
  const seeing = view(0.52, 0.36, 1);
  const place = ([x, y, z, w]: Corner): Point => {
    // The fourth coordinate only changes the size: w = 1 gives the outer cube, w = -1 a smaller
    // one inside it.
    const s = w > 0 ? 50 : 23;
    return flat(seeing([x * s, y * s, z * s]));
  };
  // Starting only from corners where the bit is still 0 yields each edge once: 16 × 4 / 2 = 32.
  // Edges of bit 8 join the two cubes; for the others w is the same at both ends.
  const edges = corners.flatMap((a, i) =>
    [1, 2, 4, 8]
      .filter((bit) => !(i & bit))
      .map((bit) => ({ ends: [place(a), place(corners[i | bit]!)], bit, w: a[3] })),
  );
  const drawn = (keep: (e: (typeof edges)[number]) => boolean) =>
    edges
      .filter(keep)
      .map((e) => path(e.ends))
      .join("");
  return drawing(
    line(
      drawn((e) => e.bit === 8),
      1.8,
      LIGHT,
      0.6,
    ),
    line(
      drawn((e) => e.bit !== 8 && e.w > 0),
      2.8,
    ),
    line(
      drawn((e) => e.bit !== 8 && e.w < 0),
      3,
      WARM,
    ),
    corners.map((c) => dot(place(c), c[3] > 0 ? 4.6 : 3.8, c[3] > 0 ? LIGHT : WARM)),
  );
}

export function prism(): string {
  const slices = 5;
  const seeing = view(0.62, 0.42, 1);
  return drawing(
    range(slices).map((i) => {
      // Centres the row on 0: the slices sit at -88, -44, 0, 44 and 88. Each is 26 thick, which
      // leaves gaps of 18. Depth grows with z in this view, so they are painted from back to
      // front.
      const z = (i - (slices - 1) / 2) * 44;
      const hexagon = (dz: number) =>
        range(6).map((k): Space => [50 * Math.cos((k / 6) * TAU), 50 * Math.sin((k / 6) * TAU), z + dz]);
      const [near, far] = [hexagon(-13), hexagon(13)];
      const sides = range(6).map((k) => [near[k]!, near[(k + 1) % 6]!, far[(k + 1) % 6]!, far[k]!]);
      const colour = i === slices - 1 ? WARM : LIGHT;
      // The centre must be that of the slice. In the first one, the end at z = -75 lies in front
      // of its own centre at -88, but measured from 0 it would be taken for a back face.
      return look([near, far, ...sides], [0, 0, z], seeing)
        .filter((f) => f.front)
        .map((f) => area(f.shape, NIGHT) + area(f.shape, colour, 0.5 + 0.5 * f.lit) + line(f.shape, 1.8, colour))
        .join("");
    }),
  );
}

export function volume(): string {
  const u = 20.5;
  const seeing = (x: number) => view(Math.PI / 4, 0.6155, u, x, 132);
  const cube = (n: number, x: number) => {
    const small = range(n * n).flatMap((i): Space[][] => {
      const [a, b] = [i % n, Math.floor(i / n)];
      // Centres the cube in x and z while y runs from 0 to n, so all cubes stand on the same
      // level. Only the faces at y = n, x = -n/2 and z = n/2 are built, as this view shows no
      // others.
      const o = -n / 2;
      return [
        // top, right, left
        [
          [o + a, n, o + b],
          [o + a + 1, n, o + b],
          [o + a + 1, n, o + b + 1],
          [o + a, n, o + b + 1],
        ],
        [
          [o, a, o + b],
          [o, a + 1, o + b],
          [o, a + 1, o + b + 1],
          [o, a, o + b + 1],
        ],
        [
          [o + b, a, -o],
          [o + b, a + 1, -o],
          [o + b + 1, a + 1, -o],
          [o + b + 1, a, -o],
        ],
      ];
    });
    return small.map((face, i) => {
      const shape = path(face.map(seeing(x)).map(flat), true);
      // Relies on each cell adding its three faces in a fixed order, as i % 3 picks the shade.
      return area(shape, n === 1 ? WARM : LIGHT, [0.95, 0.3, 0.55][i % 3]) + line(shape, 1.4, NIGHT, 0.8);
    });
  };
  return drawing(cube(1, 24), cube(2, 82), cube(3, 178));
}

export function cubePuzzle(): string {
  const seeing = view(0.62, 0.5, 37);
  const layer = (y: number, angle: number) => {
    const turned = ([a, b, c]: Space): Space => [
      a * Math.cos(angle) + c * Math.sin(angle),
      b,
      c * Math.cos(angle) - a * Math.sin(angle),
    ];
    // The sides of one layer with three stickers each, then its top with nine.
    const sides = range(4).flatMap((k) => {
      const quarter = (k * Math.PI) / 2;
      const put = (a: number, b: number): Space =>
        turned([a * Math.cos(quarter) + 1.5 * Math.sin(quarter), b, 1.5 * Math.cos(quarter) - a * Math.sin(quarter)]);
      return [
        {
          plate: [put(-1.5, y - 0.5), put(1.5, y - 0.5), put(1.5, y + 0.5), put(-1.5, y + 0.5)],
          colour: [SKY, ROSE, LIGHT, "#8fe0c0"][k],
          stickers: [-1, 0, 1].map((a) => [
            put(a - 0.43, y - 0.43),
            put(a + 0.43, y - 0.43),
            put(a + 0.43, y + 0.43),
            put(a - 0.43, y + 0.43),
          ]),
        },
      ];
    });
    const put = (a: number, c: number): Space => turned([a, y + 0.5, c]);
    // The lower layers need a top as well: the turned layer above them leaves some corners
    // uncovered.
    const top = {
      plate: [put(-1.5, -1.5), put(1.5, -1.5), put(1.5, 1.5), put(-1.5, 1.5)],
      colour: y === 1 ? WARM : "#26324c",
      stickers: range(9).map((i) => {
        const [a, c] = [(i % 3) - 1, Math.floor(i / 3) - 1];
        return [put(a - 0.43, c - 0.43), put(a + 0.43, c - 0.43), put(a + 0.43, c + 0.43), put(a - 0.43, c + 0.43)];
      }),
    };
    return [...sides, top].map(({ plate, colour, stickers }) => {
      const [seen] = look([plate], [0, y, 0], seeing);
      if (!seen?.front) return "";
      return (
        area(seen.shape, "#121b30", 1, ' stroke="#121b30" stroke-width="2"') +
        area(
          stickers.map((s) => path(s.map(seeing).map(flat), true)).join(""),
          colour,
          1,
          ` stroke="${colour}" stroke-width="1.6"`,
        )
      );
    });
  };
  return drawing(
    [-1, 0].flatMap((y) => layer(y, 0)),
    layer(1, 0.5),
  );
}

export function sphereCylinder(): string {
  const [r, x, y, squash] = [68, 120, 95, 0.26];
  // Half an ellipse from left to right. Sweep 0 passes below the centre, which is the near side
  // when seen from above, and sweep 1 passes above it.
  const oval = (dy: number, radius: number, half: "front" | "back") =>
    `M${r2(x - radius)} ${r2(y + dy)}A${r2(radius)} ${r2(radius * squash)} 0 0 ${half === "front" ? 0 : 1} ${r2(x + radius)} ${r2(y + dy)}`;
  const heights = [-0.6, -0.2, 0.2, 0.6].map((h) => h * r);
  const band = (radius: (h: number) => number) => {
    const [a, b] = [-0.2 * r, 0.2 * r];
    return `${oval(a, radius(a), "front")}L${r2(x + radius(b))} ${r2(y + b)}A${r2(radius(b))} ${r2(radius(b) * squash)} 0 0 1 ${r2(x - radius(b))} ${r2(y + b)}Z`;
  };
  // Radius of the sphere at height h: at 0.6r = 40.8 it is 54.4, while the cylinder keeps 68.
  const ball = (h: number) => Math.sqrt(r * r - h * h);
  return drawing(
    area(`${oval(-r, r, "back")}V${y + r}A${r} ${r * squash} 0 0 1 ${x - r} ${y + r}Z`, LIGHT, 0.1),
    line(oval(r, r, "back") + heights.map((h) => oval(h, r, "back")).join(""), 1.3, LIGHT, 0.3),
    `<circle cx="${x}" cy="${y}" r="${r}" fill="${WARM}" opacity=".35"/><circle cx="${x}" cy="${y}" r="${r}" stroke="${WARM}" stroke-width="3"/>`,
    area(band(ball), WARM, 0.75),
    line(heights.map((h) => oval(h, ball(h), "front")).join(""), 1.6, WARM, 0.9),
    line(heights.map((h) => oval(h, r, "front")).join(""), 1.6, LIGHT, 0.7),
    line(
      `${oval(-r, r, "back")}${oval(-r, r, "front")}${oval(r, r, "front")}M${x - r} ${y - r}V${y + r}M${x + r} ${y - r}V${y + r}`,
      3,
    ),
  );
}

interface Patch {
  z: number;
  shape: string;
  lit: number;
}

/** A curved surface as small patches, the most distant first. */
function patches(at: (u: number, v: number) => Space, n: number, m: number, seeing: View): Patch[] {
  return range(n * m)
    .map((i) => {
      const [u, v] = [i % n, Math.floor(i / n)];
      const p = [at(u / n, v / m), at((u + 1) / n, v / m), at((u + 1) / n, (v + 1) / m), at(u / n, (v + 1) / m)].map(
        seeing,
      );
      // The cross product of the diagonals also works for a patch that is not flat. A surface has
      // no outer side here, so lit takes the absolute value and both sides are shaded alike.
      const normal = cross(minus(p[2]!, p[0]!), minus(p[3]!, p[1]!));
      const length = Math.hypot(...normal) || 1;
      return {
        z: middle(p)[2],
        shape: path(p.map(flat), true),
        lit: Math.abs((normal[2] * 0.5 - normal[1] * 0.75 - normal[0] * 0.4) / length),
      };
    })
    .sort((a, b) => a.z - b.z);
}

export function mobius(): string {
  // Half a twist per turn: at u = 1 the width is reversed, so strip(1, v) meets strip(0, 1 - v).
  // For v = 1 the radius goes from 1.875 to 0.825, which is where v = 0 began.
  const strip = (u: number, v: number): Space => {
    const [t, w] = [u * TAU, (v - 0.5) * 1.05];
    const r = 1.35 + w * Math.cos(t / 2);
    return [r * Math.cos(t), w * Math.sin(t / 2), r * Math.sin(t)];
  };
  return drawing(
    patches(strip, 60, 3, view(1.9, 0.62, 56)).map(
      ({ shape, lit }) =>
        area(shape, WARM, 1, ` stroke="${WARM}" stroke-width=".6"`) + area(shape, NIGHT, 0.72 * (1 - Math.min(1, lit))),
    ),
  );
}

export function surface(): string {
  const saddle = (u: number, v: number): Space => {
    const [x, z] = [u * 2 - 1, v * 2 - 1];
    return [x, 0.62 * (x * x - z * z), z];
  };
  const seeing = view(0.62, 0.62, 82, 120, 98);
  const corners: [number, number][] = [
    [0.16, 0.22],
    [0.86, 0.4],
    [0.36, 0.9],
  ];
  // Divides each side into 16 steps in u and v and lifts every point onto the saddle, so that the
  // sides follow its curve. The end of a side is left out, since the next side starts with it.
  const sides = corners.flatMap(([u, v], i) => {
    const [u2, v2] = corners[(i + 1) % 3]!;
    return range(16).map((k) => flat(seeing(saddle(u + ((u2 - u) * k) / 16, v + ((v2 - v) * k) / 16))));
  });
  return drawing(
    patches(saddle, 10, 10, seeing).map(
      ({ shape, lit }) =>
        area(shape, "#2a3653") +
        area(shape, LIGHT, 0.12 + 0.5 * Math.min(1, lit), ` stroke="${LIGHT}" stroke-width="1"`),
    ),
    area(path(sides, true), WARM, 0.35),
    line(path(sides, true), 4, WARM),
    corners.map(([u, v]) => dot(flat(seeing(saddle(u, v))), 5.5, WARM)),
  );
}
