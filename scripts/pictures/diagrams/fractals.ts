/*
 * Calculates self-similar figures as SVG text: a tree, nested triangles, a snowflake, the
 * Mandelbrot set and a Penrose tiling. Four of them repeat a replacement rule to a depth given as
 * a parameter, so each extra level multiplies the work. The Mandelbrot set is sampled on a grid
 * instead; contour traces level lines through that grid and hands the loops to thin, which
 * shortens them. Where many pieces share a look, they are joined into one path before they reach
 * line or area. State stays local to a call.
 */
import { area, at, drawing, LIGHT, line, mix, type Point, path, range, TAU, WARM } from "./pen.ts";

export function fractal(depth = 9): string {
  // One path text per level, filled by grow, because stroke width and colour depend on the level.
  // With depth 9 the tree has 2^9 - 1 = 511 branches.
  const layers = range(depth).map(() => "");
  const grow = (from: Point, angle: number, length: number, level: number) => {
    if (level === depth) return;
    const to = at(angle, length, ...from);
    layers[level] += path([from, to]);
    grow(to, angle - 0.5, length * 0.75, level + 1);
    grow(to, angle + 0.38, length * 0.72, level + 1);
  };
  grow([124, 186], -Math.PI / 2, 52, 0);
  return drawing(
    layers.map((d, i) => line(d, Math.max(0.9, 7 * 0.72 ** i), i > 5 ? WARM : LIGHT, i > 5 ? 0.85 : 0.95)),
  );
}

export function sierpinski(depth = 5): string {
  const whole: Point[] = [
    [120, 8],
    [221, 183],
    [19, 183],
  ];
  // Moving all three points halfway to one corner gives the half-size triangle at that corner; the
  // middle one is never produced. The top one after one level is (120, 8), (170.5, 95.5), (69.5,
  // 95.5).
  const split = (t: Point[], level: number): Point[][] =>
    level === 0 ? [t] : t.flatMap((corner) => split(t.map((p) => mix(corner, p, 0.5)) as Point[], level - 1));
  // split finishes one corner before the next, so the first third of the list, 81 of 243, is the
  // top triangle.
  const third = 3 ** (depth - 1);
  const all = split(whole, depth).map((t) => path(t, true));
  return drawing(area(all.slice(0, third).join(""), WARM), area(all.slice(third).join(""), LIGHT));
}

export function koch(order = 4): string {
  let points = range(3).map((i) => at((i / 3) * TAU - Math.PI / 2, 91));
  const steps = [points];
  for (let k = 0; k < order; k++) {
    // points still means the previous outline until flatMap returns, so the neighbour is an old
    // corner. The modulo joins the last corner to the first.
    points = points.flatMap(([ax, ay], i): Point[] => {
      const [bx, by] = points[(i + 1) % points.length]!;
      const [dx, dy] = [(bx - ax) / 3, (by - ay) / 3];
      // The third point is the tip of the spike. The corners run clockwise on the screen, so this
      // sign of the offset points outwards; reversing their order would turn the spikes inwards.
      return [
        [ax, ay],
        [ax + dx, ay + dy],
        [ax + dx * 1.5 + dy * 0.866, ay + dy * 1.5 - dx * 0.866],
        [ax + 2 * dx, ay + 2 * dy],
      ];
    });
    steps.push(points);
  }
  return drawing(
    steps.slice(0, 3).map((p) => area(path(p, true), WARM, 0.2)),
    line(path(steps[1]!, true), 1.4, WARM, 0.8),
    line(path(steps[0]!, true), 1.4, WARM, 0.8),
    line(path(points, true), 2),
  );
}

/** The number of steps after which each point of the plane diverges, as contour lines. */
export function mandelbrot(): string {
  const step = 1.5;
  const [columns, rows, scale] = [161, 127, 73];
  const time = range(rows).map((j) =>
    range(columns).map((i) => {
      const [cx, cy] = [(i * step - 166) / scale, (j * step - 95) / scale];
      let [x, y, n] = [0, 0, 0];
      while (x * x + y * y < 64 && n < 120) {
        // Both new values are calculated from the old x and y before either is assigned.
        [x, y] = [x * x - y * y + cx, 2 * x * y + cy];
        n++;
      }
      // Subtracting the logarithm turns whole step counts into smooth heights: |z| = 8 gives n -
      // 0.06 and |z| = 64 gives n - 1.06, exactly one step apart. Without this the contours would
      // follow the grid in steps.
      return n === 120 ? 120 : n + 1 - Math.log2(Math.log(x * x + y * y) / 2);
    }),
  );
  return drawing(
    [4.2, 5, 6, 7.5, 10].map((level, i) => line(contour(time, level, step), 1.1, LIGHT, 0.25 + i * 0.13)),
    area(contour(time, 26, step), WARM, 1, ' fill-rule="evenodd"'),
  );
}

/** The closed contour lines of a table of heights at one level. */
function contour(heights: number[][], level: number, step: number): string {
  // Maps the point where the line enters a cell to the point where it leaves it. The exit is the
  // entry of the neighbouring cell, so following the map walks along the contour.
  const next = new Map<string, Point>();
  const key = ([x, y]: Point) => `${x.toFixed(3)},${y.toFixed(3)}`;
  // Cells outside the table count as 0. Together with the loops starting at -1, this closes
  // contours at the border, provided the level is positive.
  const high = (i: number, j: number) => (heights[j]?.[i] ?? 0) >= level;
  const crossing = (a: Point, b: Point): Point => {
    // The cap keeps the plateau of 120 from pushing the crossing towards the low point. At level 5
    // between 120 and 4, the crossing lies at 0.83 of the way instead of 0.99.
    const height = ([i, j]: Point) => Math.min(heights[j]?.[i] ?? 0, level * 2);
    return mix(a, b, (level - height(a)) / (height(b) - height(a)));
  };
  for (let j = -1; j < heights.length; j++)
    for (let i = -1; i < heights[0]!.length; i++) {
      // Clockwise around the cell. The line leaves where the height falls below the level, and enters where it rises above it.
      const corners: Point[] = [
        [i, j],
        [i + 1, j],
        [i + 1, j + 1],
        [i, j + 1],
      ];
      const cuts = corners.flatMap((p, k) => {
        const q = corners[(k + 1) % 4]!;
        // crossing always gets the high point first, so both cells that share an edge calculate
        // the same point and thus the same key.
        return high(...p) === high(...q) ? [] : [{ up: high(...q), at: high(...p) ? crossing(p, q) : crossing(q, p) }];
      });
      cuts.forEach((cut, k) => {
        if (cut.up) next.set(key(cut.at), cuts[(k + 1) % cuts.length]!.at);
      });
    }
  let d = "";
  while (next.size) {
    const [first] = next.keys();
    const loop: Point[] = [];
    // Entries are deleted as they are followed, so the loop ends when it returns to its start, and
    // the outer loop ends when the map is empty.
    for (let at = first!, to = next.get(at); to; to = next.get(at)) {
      next.delete(at);
      loop.push([to[0] * step, to[1] * step]);
      at = key(to);
    }
    if (loop.length > 6) d += path(thin(loop, 0.3), true);
  }
  return d;
}

/** Removes points that are on a straight line between others. */
function thin(points: Point[], tolerance: number): Point[] {
  if (points.length < 3) return points;
  const [a, b] = [points[0]!, points.at(-1)!];
  const length = Math.hypot(b[0] - a[0], b[1] - a[1]);
  const off = points.map(([x, y]) =>
    length
      ? Math.abs((b[0] - a[0]) * (a[1] - y) - (a[0] - x) * (b[1] - a[1])) / length
      : Math.hypot(x - a[0], y - a[1]),
  );
  const far = off.indexOf(Math.max(...off));
  if (off[far]! <= tolerance) return [a, b];
  // Both halves contain the farthest point, so it is dropped once. It can't be an end point, whose
  // offset is 0, so the halves get shorter and the recursion ends.
  return [...thin(points.slice(0, far + 1), tolerance).slice(0, -1), ...thin(points.slice(far), tolerance)];
}

/** Triangles divided by the golden ratio. Two of them form a thin or a thick rhombus. */
export function penrose(steps = 4): string {
  const golden = (1 + Math.sqrt(5)) / 2;
  let tiles = range(10).map((i): { thin: boolean; p: [Point, Point, Point] } => {
    const ends = [at(((2 * i - 1) * Math.PI) / 10, 118), at(((2 * i + 1) * Math.PI) / 10, 118)];
    // Reversing every second triangle makes neighbours mirror images, so their shared sides are
    // divided at the same place.
    if (i % 2) ends.reverse();
    return { thin: true, p: [[120, 95], ends[0]!, ends[1]!] };
  });
  for (let i = 0; i < steps; i++)
    tiles = tiles.flatMap(({ thin, p: [a, b, c] }) => {
      if (thin) {
        const p = mix(a, b, 1 / golden);
        return [
          { thin, p: [c, p, b] as [Point, Point, Point] },
          { thin: false, p: [p, c, a] as [Point, Point, Point] },
        ];
      }
      const [q, r] = [mix(b, a, 1 / golden), mix(b, c, 1 / golden)];
      // The order of the corners decides which sides are cut in the next round. Ten thin triangles
      // become 130 thin and 210 thick ones after four rounds.
      return [
        { thin, p: [r, c, a] as [Point, Point, Point] },
        { thin, p: [q, r, b] as [Point, Point, Point] },
        { thin: true, p: [r, q, a] as [Point, Point, Point] },
      ];
    });
  const seen = tiles.filter(({ p }) => p.every(([x, y]) => Math.hypot(x - 120, y - 95) < 93));
  const fill = (thin: boolean) =>
    seen
      .filter((t) => t.thin === thin)
      .map((t) => path(t.p, true))
      .join("");
  // The outline leaves out the side from b to c, where two triangles join to a rhombus.
  return drawing(
    area(fill(true), WARM, 0.85),
    area(fill(false), LIGHT, 0.28),
    line(seen.map(({ p: [a, b, c] }) => path([c, a, b])).join(""), 1.2),
  );
}
