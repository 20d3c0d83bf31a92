/*
 * Draws pictures about geometry as SVG strings, one exported function for each picture. Points
 * come from fixed lists, curves or small generators such as ngon and comb, are moved, mirrored or
 * cut with plain arithmetic, and end up as path text inside drawing. Pieces are painted in the
 * order given, which the knot and the outlines over fillings depend on. Only the map uses
 * pseudo-random numbers, and its fixed seed keeps the output the same.
 */
import {
  area,
  at,
  box,
  DASHED,
  disorder,
  dot,
  drawing,
  LIGHT,
  line,
  mix,
  NIGHT,
  type Point,
  path,
  ROSE,
  r2,
  range,
  ring,
  SKY,
  TAU,
  WARM,
} from "./pen.ts";

/**
 * The first corner is at the top unless turn says otherwise, and the others follow clockwise on
 * the screen.
 */
const ngon = (n: number, radius: number, turn = -Math.PI / 2, x = 120, y = 95): Point[] =>
  range(n).map((i) => at((i / n) * TAU + turn, radius, x, y));

export function symmetry(): string {
  // Half of the butterfly curve. The cosine is zero at both ends of the range, so the wing starts
  // and ends on the axis x = 120 and meets its mirror image there.
  const wing = range(181).map((i): Point => {
    const t = (i / 180) * Math.PI - Math.PI / 2;
    const r = Math.exp(Math.sin(t)) - 2 * Math.cos(4 * t) + Math.sin((2 * t - Math.PI) / 24) ** 5;
    return [120 + 25.5 * r * Math.cos(t), 114 - 25.5 * r * Math.sin(t)];
  });
  const mirror = ([x, y]: Point): Point => [240 - x, y];
  const pairs = [62, 92, 112, 132, 160].map((i) => wing[i]!);
  return drawing(
    area(path([...wing, ...wing.map(mirror).reverse()], true), WARM, 0.14),
    line(path(wing.map(mirror)), 3, WARM),
    line(path(wing), 3, LIGHT),
    pairs.map((p) => line(path([p, mirror(p)]), 1.6, LIGHT, 0.7, DASHED)),
    line("M120 8V184", 2.4, LIGHT, 0.9, ' stroke-dasharray="9 7"'),
    pairs.map((p) => dot(p, 4) + dot(mirror(p), 4, WARM)),
  );
}

/** Two equal circles, each through the centre of the other. Their intersection completes the triangle. */
export function compass(): string {
  const r = 62;
  const [a, b]: [Point, Point] = [
    [120 - r / 2, 122],
    [120 + r / 2, 122],
  ];
  // The height of an equilateral triangle with side r, which is also where the circles cross. All
  // three sides are 62 long.
  const top: Point = [120, 122 - (r * Math.sqrt(3)) / 2];
  return drawing(
    ring(a, r, 2, LIGHT, 0.75),
    ring(b, r, 2, LIGHT, 0.75),
    area(path([a, b, top], true), WARM, 0.25),
    line(path([a, b, top], true), 4, WARM),
    [a, b, top].map((p) => dot(p, 5)),
    line("M120 18V8", 5),
    line(path([a, [116, 22]]), 3.4),
    line(path([b, [124, 22]]), 3.4),
    dot([120, 22], 7),
  );
}

/** The tiles of the two small squares fill the large one. */
export function theorem(): string {
  const u = 16;
  const corner: Point = [120 - 2 * u, 95 + 1.5 * u];
  const [right, up]: [Point, Point] = [
    [corner[0] + 4 * u, corner[1]],
    [corner[0], corner[1] - 3 * u],
  ];
  // Lays n by n tiles from a corner along the directions i and j. Both must have length 1 and be
  // perpendicular, or the tiles are no longer squares with side u. The margins of 0.08 leave gaps
  // between them.
  const tiles = (from: Point, i: Point, j: Point, n: number, colour: (k: number) => string) =>
    range(n * n).map((k) => {
      const [a, b] = [k % n, Math.floor(k / n)];
      const place = (x: number, y: number): Point => [
        from[0] + (i[0] * x + j[0] * y) * u,
        from[1] + (i[1] * x + j[1] * y) * u,
      ];
      const [s, e] = [0.08, 0.92];
      return area(
        path([place(a + s, b + s), place(a + e, b + s), place(a + e, b + e), place(a + s, b + e)], true),
        colour(k),
        0.8,
      );
    });
  // The sides are 3, 4 and 5 units. The third square follows the long side, whose direction (4, 3)
  // / 5 is (0.8, 0.6). Its first nine tiles are warm and the other 16 light, matching the two
  // small squares.
  return drawing(
    tiles(corner, [1, 0], [0, 1], 4, () => LIGHT),
    tiles(corner, [0, -1], [-1, 0], 3, () => WARM),
    tiles(up, [0.8, 0.6], [0.6, -0.8], 5, (k) => (k < 9 ? WARM : LIGHT)),
    area(path([corner, right, up], true), NIGHT, 0.45),
    line(path([corner, right, up], true), 3),
    line(`M${corner[0] + 9} ${corner[1]}v-9h-9`, 2),
  );
}

export function algebra(): string {
  // The square and the two strips lack only the dashed corner to fill a square with side x + half:
  // 118² + 2 · 118 · 50 + 50² = 168².
  const [x0, y0, x, half] = [36, 11, 118, 50];
  return drawing(
    area(box(x0, y0, x - 2, x - 2, 3), LIGHT, 0.75),
    area(box(x0 + x, y0, half - 2, x - 2, 3) + box(x0, y0 + x, x - 2, half - 2, 3), WARM, 0.85),
    line(box(x0 + x + 1, y0 + x + 1, half - 4, half - 4, 3), 2.4, WARM, 1, ' stroke-dasharray="5 6"'),
  );
}

export function triangle(): string {
  const corners: Point[] = [
    [38, 118],
    [204, 118],
    [152, 12],
  ];
  const colours = [WARM, LIGHT, ROSE];
  const wedge = (p: Point, from: number, to: number, r: number, colour: string) => {
    const [a, b] = [at(from, r, ...p), at(to, r, ...p)];
    return area(
      `M${r2(p[0])} ${r2(p[1])}L${r2(a[0])} ${r2(a[1])}A${r} ${r} 0 0 1 ${r2(b[0])} ${r2(b[1])}Z`,
      colour,
      0.95,
    );
  };
  const angles = corners.map((p, i) => {
    const towards = ([x, y]: Point) => Math.atan2(y - p[1], x - p[0]);
    let [from, to] = [towards(corners[(i + 1) % 3]!), towards(corners[(i + 2) % 3]!)];
    // A clockwise sweep of more than half a turn would be the outside angle, so the ends are
    // swapped. At the first corner the sweep from 0 to about -43 degrees is 317, and after the
    // swap it is 43.
    if ((to - from + TAU) % TAU > Math.PI) [from, to] = [to, from];
    return { p, from, size: (to - from + TAU) % TAU };
  });
  // Starts on the left and adds up the three angles. They make half a turn, so the last wedge ends
  // exactly on the right. The map changes turn, so its order decides the places: the top angle
  // comes between the other two.
  let turn = Math.PI;
  const flat = [0, 2, 1].map((i) => {
    const part = wedge([120, 178], turn, turn + angles[i]!.size, 38, colours[i]!);
    turn += angles[i]!.size;
    return part;
  });
  return drawing(
    angles.map(({ p, from, size }, i) => wedge(p, from, from + size, 30, colours[i]!)),
    line(path(corners, true), 3),
    flat,
    line("M60 178H180", 3),
  );
}

export function square(): string {
  let corners = ngon(4, 120, -Math.PI / 4);
  return drawing(
    range(7).map((i) => {
      const shape = path(corners, true);
      // The new corners are the middles of the sides, which halves the area and turns the square
      // by 45 degrees. The map reads the old corners until it is finished.
      corners = corners.map((p, k) => mix(p, corners[(k + 1) % 4]!, 0.5));
      return area(shape, i % 2 ? WARM : LIGHT, 0.22) + line(shape, 2.4 - i * 0.2, i % 2 ? WARM : LIGHT);
    }),
  );
}

export function quadrilateral(): string {
  const corners: Point[] = [
    [30, 150],
    [78, 18],
    [214, 52],
    [178, 178],
  ];
  // Joining the middles gives a parallelogram, since its sides are parallel to the dashed
  // diagonals and half as long.
  const middles = corners.map((p, i) => mix(p, corners[(i + 1) % 4]!, 0.5));
  return drawing(
    line(path([corners[0]!, corners[2]!]) + path([corners[1]!, corners[3]!]), 1.6, LIGHT, 0.6, DASHED),
    area(path(middles, true), WARM, 0.3),
    line(path(corners, true), 3),
    line(path(middles, true), 3.4, WARM),
    middles.map((p) => dot(p, 5, WARM)),
    corners.map((p) => dot(p, 4)),
  );
}

export function pentagon(): string {
  // The diagonals of a pentagon enclose a smaller one, upside down and about 0.382 times as large.
  // That is why each step also adds half a turn.
  const inner = (3 - Math.sqrt(5)) / 2;
  return drawing(
    range(4).map((i) => {
      const p = ngon(5, 96 * inner ** i, -Math.PI / 2 + i * Math.PI, 120, 100);
      return (
        area(path(p, true), i % 2 ? WARM : LIGHT, 0.12) +
        line(path(p, true), 3 - i * 0.6, i % 2 ? WARM : LIGHT) +
        line(
          path(
            [0, 2, 4, 1, 3].map((k) => p[k]!),
            true,
          ),
          2.4 - i * 0.5,
          i % 2 ? LIGHT : WARM,
          0.9,
        )
      );
    }),
  );
}

/** The centres of a honeycomb, with the number of cells in each row. */
const comb = (rows: number[], r: number, top: number): Point[] =>
  rows.flatMap((n, y) => range(n).map((i): Point => [120 + (i - (n - 1) / 2) * r * Math.sqrt(3), top + y * r * 1.5]));

export function hexagon(): string {
  const r = 22;
  return drawing(
    comb([3, 4, 5, 4, 3], r, 95 - 3 * r).map((p, i) => {
      const cell = path(ngon(6, r - 1.8, -Math.PI / 2, ...p), true);
      // Neighbouring centres are r times the root of 3 apart, about 38, and the next ones at least
      // 66. The limit of 44 therefore picks the middle cell, which has index 9, and its six
      // neighbours.
      const near = Math.hypot(p[0] - 120, p[1] - 95) < 2 * r;
      return area(cell, near ? WARM : LIGHT, i === 9 ? 1 : near ? 0.45 : 0.14) + line(cell, 2, near ? WARM : LIGHT);
    }),
  );
}

export function rhombus(): string {
  const r = 26.5;
  return drawing(
    comb([1, 2, 3, 4], r, 10 + r).map((p) => {
      // Corner 0 is at the top. Three rhombuses meet in the centre p, and their different
      // brightness makes the cell look like a cube.
      const c = ngon(6, r - 0.7, -Math.PI / 2, ...p);
      return (
        area(path([p, c[5]!, c[0]!, c[1]!], true), LIGHT) +
        area(path([p, c[1]!, c[2]!, c[3]!], true), WARM, 0.75) +
        area(path([p, c[3]!, c[4]!, c[5]!], true), WARM, 0.35)
      );
    }),
  );
}

export function rectangle(): string {
  // Opposite corners are half a turn apart, so both diagonals are diameters and each angle is a
  // right angle, whatever the value of angle.
  const corners = (angle: number) => [angle, Math.PI - angle, Math.PI + angle, -angle].map((a) => at(a, 86));
  const others = [0.2, 0.42, 0.9, 1.14, 1.36].map(corners);
  const lit = corners(0.64);
  return drawing(
    ring([120, 95], 86, 1.6, LIGHT, 0.6),
    others.map((c) => line(path(c, true), 1.8, LIGHT, 0.6) + c.map((p) => dot(p, 3, LIGHT)).join("")),
    area(path(lit, true), WARM, 0.2),
    line(path(lit, true), 3.6, WARM),
    line(path([lit[0]!, lit[2]!]) + path([lit[1]!, lit[3]!]), 2, WARM),
    lit.map((p) => dot(p, 5, WARM)),
  );
}

export function circle(parts = 12): string {
  const r = 44;
  const colour = (i: number) => (i % 2 ? WARM : LIGHT);
  const slice = (p: Point, from: number, i: number) => {
    const [a, b] = [at(from, r, ...p), at(from + TAU / parts, r, ...p)];
    return area(
      `M${r2(p[0])} ${r2(p[1])}L${r2(a[0])} ${r2(a[1])}A${r} ${r} 0 0 1 ${r2(b[0])} ${r2(b[1])}Z`,
      colour(i),
      0.85,
      ` stroke="${NIGHT}" stroke-width="1.2"`,
    );
  };
  // Height of a slice up to its chord and half the length of that chord. Moving by step while
  // alternating the direction makes the straight edges of neighbouring slices coincide. More parts
  // bring the row closer to a rectangle of πr by r.
  const [height, step] = [r * Math.cos(Math.PI / parts), r * Math.sin(Math.PI / parts)];
  const left = 120 - ((parts - 1) * step) / 2;
  return drawing(
    range(parts).map((i) => slice([120, 50], (i / parts) * TAU, i)),
    range(parts).map((i) => {
      const x = left + i * step;
      return i % 2
        ? slice([x, 120], Math.PI / 2 - Math.PI / parts, i)
        : slice([x, 120 + height], -Math.PI / 2 - Math.PI / parts, i);
    }),
  );
}

export function rosette(): string {
  const r = 88;
  const arc = (a: Point, b: Point, sweep: number) =>
    `M${r2(a[0])} ${r2(a[1])}A${r} ${r} 0 0 ${sweep} ${r2(b[0])} ${r2(b[1])}`;
  const middle: Point = [120, 95];
  const tips = ngon(6, r);
  return drawing(
    ring(middle, r, 3),
    tips.map((tip, i) => {
      // Both arcs sweep the same way, so they bulge to opposite sides and form a lens. The end
      // point 120 95 must match middle.
      const petal = `${arc(middle, tip, 1)}A${r} ${r} 0 0 1 120 95Z`;
      return area(petal, WARM, 0.6) + line(petal, 2.4, WARM) + line(arc(tip, tips[(i + 1) % 6]!, 0), 2, LIGHT, 0.8);
    }),
    tips.map((p) => dot(p, 4)),
    dot(middle, 4),
  );
}

/** Both squares contain the same four triangles, so the remaining areas are equal too. */
export function proof(): string {
  // The large square has side s = 106 and area 11236. Four triangles take 4 · 38 · 68 / 2 = 5168,
  // which leaves 6068 on the left, and 38² + 68² = 6068 on the right.
  const [a, b, top] = [38, 68, 42];
  const s = a + b;
  const triangles = (list: Point[][]) =>
    list.map((t) => area(path(t, true), LIGHT, 0.5) + line(path(t, true), 1.6)).join("");
  const put = (x: number, points: [number, number][]): Point[] => points.map(([i, j]) => [x + i, top + j]);
  const [l, r] = [8, 126];
  return drawing(
    area(
      path(
        put(l, [
          [a, 0],
          [s, a],
          [b, s],
          [0, b],
        ]),
        true,
      ),
      WARM,
      0.9,
    ),
    triangles([
      put(l, [
        [0, 0],
        [a, 0],
        [0, b],
      ]),
      put(l, [
        [a, 0],
        [s, 0],
        [s, a],
      ]),
      put(l, [
        [s, a],
        [s, s],
        [b, s],
      ]),
      put(l, [
        [b, s],
        [0, s],
        [0, b],
      ]),
    ]),
    area(box(r, top, a), WARM, 0.9),
    area(box(r + a, top + a, b), WARM, 0.9),
    triangles([
      put(r, [
        [a, 0],
        [s, 0],
        [s, a],
      ]),
      put(r, [
        [a, 0],
        [a, a],
        [s, a],
      ]),
      put(r, [
        [0, a],
        [a, a],
        [a, s],
      ]),
      put(r, [
        [0, a],
        [0, s],
        [a, s],
      ]),
    ]),
    line(box(l, top, s) + box(r, top, s), 2.6),
  );
}

export function coordinates(): string {
  const d = 16;
  const place = ([x, y]: Point): Point => [120 + x * d, 95 - y * d];
  const half: Point[] = [
    [2, 3],
    [5, 5],
    [5, 1],
    [6, -1],
    [3, -2],
    [0, -5],
  ];
  // The last point of half lies on the axis and is not mirrored, or it would appear twice.
  // Reversing the others continues the outline around the figure.
  const fox = [
    ...half,
    ...half
      .slice(0, -1)
      .reverse()
      .map(([x, y]): Point => [-x, y]),
  ].map(place);
  const grid = range(13).map((i) => path([place([i - 6, 5.5]), place([i - 6, -5.5])]));
  const rows = range(11).map((i) => path([place([-6.5, i - 5]), place([6.5, i - 5])]));
  const lit = place([5, 5]);
  return drawing(
    line([...grid, ...rows].join(""), 1, LIGHT, 0.22),
    line(path([place([0, 5.7]), place([0, -5.7])]) + path([place([-6.9, 0]), place([6.9, 0])]), 2, LIGHT, 0.75),
    area(path(fox, true), WARM, 0.2),
    line(path(fox, true), 3, WARM),
    line(path([place([5, 0]), lit, place([0, 5])]), 2, LIGHT, 1, ' stroke-dasharray="3 5"'),
    fox.map((p) => dot(p, 3.6, WARM)),
    [
      [-2, 1],
      [2, 1],
      [0, -4],
    ].map((p) => dot(place(p as unknown as Point), 4.4)),
    dot(lit, 6),
  );
}

export function matrix(): string {
  const house: Point[] = [
    [1, 1],
    [3, 1],
    [3, 2.4],
    [2, 3.4],
    [1, 2.4],
  ];
  // Draws the same grid and house through any given mapping. Only corners are mapped, which is
  // enough because both mappings used below keep straight lines straight.
  const draw = (place: (p: Point) => Point, colour: string) => {
    const lines = range(5).map((i) => path([place([i, 0]), place([i, 4])]) + path([place([0, i]), place([4, i])]));
    return (
      line(lines.join(""), 1.8, colour, 0.7) +
      area(path(house.map(place), true), colour, 0.9) +
      line(path([place([1, 0]), place([0, 0]), place([0, 1])]), 4.6, colour) +
      dot(place([0, 0]), 5, colour)
    );
  };
  return drawing(
    draw(([x, y]) => [10 + x * 22, 150 - y * 22], LIGHT),
    draw(([x, y]) => [112 + x * 20 + y * 10.5, 158 - y * 25 - x * 8], WARM),
  );
}

/** Each point has six lines. The number is even, so that all lines can be drawn in one stroke. */
export function network(): string {
  const p = ngon(7, 86, -Math.PI / 2, 120, 99);
  // Steps of 1, 2 and 3 give 7 lines each, 21 in all. As 7 is prime, each round visits all points
  // and returns to the first, where the next round begins.
  const stroke = [1, 2, 3].flatMap((step) => range(7).map((i) => [p[(i * step) % 7]!, p[((i + 1) * step) % 7]!]));
  return drawing(
    stroke.map((ends, i) => line(path(ends), 1.6 + i / 14, i > 13 ? WARM : LIGHT, 0.45 + i / 40)),
    p.map((q) => dot(q, 7, WARM) + dot(q, 3, NIGHT)),
  );
}

export function knots(): string {
  const n = 180;
  const flat = (t: number): Point => [
    120 + (Math.sin(t) + 2 * Math.sin(2 * t)) * 32,
    103 + (Math.cos(t) - 2 * Math.cos(2 * t)) * 29,
  ];
  const parts = range(n).map((i) => {
    const t = (i / n) * TAU;
    // z is the height used for sorting. Each piece reaches 0.15 of a step into the next, which
    // hides the seams.
    return { z: -Math.sin(3 * t), d: path([flat(t), flat(((i + 1.15) / n) * TAU)]) };
  });
  parts.sort((a, b) => a.z - b.z);
  // The knot in parts ordered by height, each with its dark outline first, so that the upper strand covers the lower one.
  return drawing(
    range(12).map((k) => {
      const chunk = parts.slice((k * n) / 12, ((k + 1) * n) / 12);
      const d = chunk.map((part) => part.d).join("");
      return line(d, 23, NIGHT, 1, ' stroke-linecap="butt"') + line(d, 15, WARM);
    }),
  );
}

/** The Voronoi cells of the seeds, each cut from the sheet by the lines halfway to its neighbours. */
function cellsAround(seeds: Point[]): { shape: Point[]; neighbours: Set<number> }[] {
  return seeds.map((seed, i) => {
    let shape: { p: Point; from: number }[] = (
      [
        [8, 8],
        [232, 8],
        [232, 182],
        [8, 182],
      ] as Point[]
    ).map((p) => ({ p, from: -1 }));
    seeds.forEach((other, k) => {
      if (k === i) return;
      // Negative on the side of the seed, zero on the line halfway and positive on the side of the
      // other seed.
      const side = ([x, y]: Point) =>
        (x - (seed[0] + other[0]) / 2) * (other[0] - seed[0]) + (y - (seed[1] + other[1]) / 2) * (other[1] - seed[1]);
      // `from` is the neighbour beyond the edge that starts at this point.
      shape = shape.flatMap(({ p, from }, n) => {
        const next = shape[(n + 1) % shape.length]!.p;
        const [a, b] = [side(p), side(next)];
        // The point where side is zero: a = -3 and b = 1 give 0.75 of the way. It is only used
        // when p and next lie on different sides, so a - b is not zero there.
        const cut = mix(p, next, a / (a - b));
        if (a <= 0 && b <= 0) return [{ p, from }];
        // The outline leaves the cell here, so the edge that starts at the cut runs along the new
        // border with k.
        if (a <= 0)
          return [
            { p, from },
            { p: cut, from: k },
          ];
        // When the outline comes back in, the rest of the old edge keeps its neighbour. A next
        // point exactly on the line is kept in its own turn.
        return b < 0 ? [{ p: cut, from }] : [];
      });
    });
    return { shape: shape.map(({ p }) => p), neighbours: new Set(shape.map(({ from }) => from).filter((n) => n >= 0)) };
  });
}

export function map(): string {
  const chance = disorder(7);
  let seeds = range(17).map((): Point => [8 + chance() * 224, 8 + chance() * 174]);
  const middle = (shape: Point[]): Point => [
    shape.reduce((sum, [x]) => sum + x, 0) / shape.length,
    shape.reduce((sum, [, y]) => sum + y, 0) / shape.length,
  ];
  // Moving each seed to the mean of its cell's corners evens out the sizes. The cells must be
  // computed again afterwards.
  for (let i = 0; i < 2; i++) seeds = cellsAround(seeds).map(({ shape }) => middle(shape));
  const cells = cellsAround(seeds);
  const colours: number[] = [];
  const paint = (i: number): boolean =>
    i === cells.length ||
    range(4).some((colour) => {
      // Only neighbours with a smaller index count, because later entries may be left over from an
      // abandoned attempt. If no colour fits, false makes the previous cell try its next one. Four
      // colours are enough for such a map.
      if ([...cells[i]!.neighbours].some((n) => n < i && colours[n] === colour)) return false;
      colours[i] = colour;
      return paint(i + 1);
    });
  paint(0);
  return drawing(
    cells.map(({ shape }, i) =>
      area(path(shape, true), [WARM, LIGHT, ROSE, SKY][colours[i]!], 0.92, ` stroke="${NIGHT}" stroke-width="3"`),
    ),
  );
}
