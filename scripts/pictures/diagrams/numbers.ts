/*
 * Draws pictures about numbers as SVG strings, one exported function for each picture. The
 * functions work out positions with plain arithmetic, turn them into elements with the helpers
 * from pen.ts and pass the pieces to drawing, whose frame of 240 by 190 has its centre at 120, 95.
 * Later pieces are painted over earlier ones, so the order of the arguments matters. Nothing is
 * shared between calls and nothing is random, so equal arguments give equal text.
 */
import {
  area,
  at,
  box,
  DASHED,
  dot,
  drawing,
  LIGHT,
  line,
  NIGHT,
  type Point,
  path,
  pips,
  r2,
  range,
  ring,
  TAU,
  WARM,
} from "./pen.ts";

export function zero(): string {
  // filter(Boolean) drops 0, the place of the ellipse. Multiples of five get the longer tick, from
  // 84 to 106.
  const ticks = range(21)
    .map((i) => i - 10)
    .filter(Boolean)
    .map((n) => line(`M${120 + n * 11} ${n % 5 ? 90 : 84}V${n % 5 ? 100 : 106}`, 2, LIGHT, 1 - Math.abs(n) / 13));
  return drawing(
    line("M8 95H76M164 95H232", 2, LIGHT, 0.5),
    ticks,
    `<ellipse cx="120" cy="95" rx="40" ry="58" fill="${NIGHT}" opacity=".55"/><ellipse cx="120" cy="95" rx="34" ry="52" stroke="${WARM}" stroke-width="11"/>`,
  );
}

export function pascalTriangle(rows = 16): string {
  const d = 176 / rows;
  let row = [1];
  const out: string[] = [];
  for (let y = 0; y < rows; y++) {
    row.forEach((odd, x) => {
      const edge = y < 2 || x === 0 || x === y;
      out.push(
        dot([120 + (x - y / 2) * d, 12 + y * d], d * (odd ? 0.42 : 0.13), odd && edge ? WARM : LIGHT, odd ? 1 : 0.45),
      );
    });
    // Only the parity is kept, so the numbers stay small however many rows there are. Because of
    // slice(1), v is the right and row[i] the left upper neighbour: [1, 1] gives [1, 0, 1].
    row = [1, ...row.slice(1).map((v, i) => (v + row[i]!) % 2), 1];
  }
  return drawing(out);
}

export function primes(side = 21): string {
  // Trial division up to and including the square root, with 0 and 1 let through. For 9 the range
  // is 0 to 3, and 3 divides it.
  const isPrime = (v: number) => v > 1 && range(Math.floor(Math.sqrt(v)) + 1).every((i) => i < 2 || v % i > 0);
  const d = 178 / side;
  // A square spiral from the centre: left counts down the current straight stretch, and run is its
  // full length. A length serves two stretches before it grows: 1, 1, 2, 2, 3, 3.
  let [x, y, dx, dy, run, left, turns] = [0, 0, 1, 0, 1, 1, 0];
  const out: string[] = [];
  for (let v = 1; v <= side * side; v++) {
    out.push(
      isPrime(v)
        ? dot([120 + x * d, 95 + y * d], d * 0.44, v < 30 ? WARM : LIGHT)
        : dot([120 + x * d, 95 + y * d], d * 0.08, LIGHT, 0.4),
    );
    x += dx;
    y += dy;
    left -= 1;
    if (!left) {
      [dx, dy] = [dy, -dx];
      turns += 1;
      if (turns % 2 === 0) run += 1;
      left = run;
    }
  }
  return drawing(out);
}

/** Squares whose side is the sum of the two previous sides, with quarter circles through them. */
export function fibonacci(count = 8): string {
  const sides = [1, 1];
  while (sides.length < count) sides.push(sides.at(-1)! + sides.at(-2)!);
  // Bounding box of the squares so far. It stays a filled rectangle because the next side equals
  // the edge it is placed against: after 1, 1 and 2 the box is 2 by 3, and the next square has
  // side 3.
  const edge = { l: 0, t: 0, r: 1, b: 1 };
  let squares = "";
  let arcs = "";
  sides.forEach((s, i) => {
    // to the right, above, to the left, below
    const turn = (i - 1) % 4;
    const corners: Point[] = [
      [edge.r, edge.b - s],
      [edge.r - s, edge.t - s],
      [edge.l - s, edge.t],
      [edge.l, edge.b],
    ];
    const [x, y] = i === 0 ? [0, 0] : corners[turn]!;
    edge.l = Math.min(edge.l, x);
    edge.t = Math.min(edge.t, y);
    edge.r = Math.max(edge.r, x + s);
    edge.b = Math.max(edge.b, y + s);
    // Each arc starts where the previous one ended: square 0 ends at (1, 1), square 1 leads from
    // there to (2, 0) and square 2 on to (0, -2). Square 0 has no direction and borrows the last
    // entry.
    const ends = [
      [x, y + s, x + s, y],
      [x + s, y + s, x, y],
      [x + s, y, x, y + s],
      [x, y, x + s, y + s],
    ];
    const [x1, y1, x2, y2] = ends[i === 0 ? 3 : turn]!;
    squares += `M${x} ${y}h${s}v${s}h${-s}Z`;
    arcs += `M${x1} ${y1}A${s} ${s} 0 0 0 ${x2} ${y2}`;
  });
  // Eight squares span 34 by 21, so the width decides and k is about 6.47. The group scales
  // strokes too, which is why their widths are divided by k below.
  const k = Math.min(220 / (edge.r - edge.l), 176 / (edge.b - edge.t));
  const [left, top] = [120 - ((edge.l + edge.r) / 2) * k, 95 - ((edge.t + edge.b) / 2) * k];
  return drawing(
    `<g transform="translate(${r2(left)} ${r2(top)}) scale(${r2(k)})">`,
    line(squares, 1.6 / k, LIGHT, 0.55),
    line(arcs, 4 / k, WARM),
    "</g>",
  );
}

/** Each odd number forms an L of dots around the previous square. */
export function sequence(side = 6): string {
  const step = 28;
  // The bottom left dot, from which place counts right and up. The L with index k runs through the
  // dots whose larger coordinate is k, and there are 2k + 1 of them.
  const [x0, y0] = [120 - ((side - 1) * step) / 2, 95 + ((side - 1) * step) / 2];
  const place = (i: number, j: number): Point => [x0 + i * step, y0 - j * step];
  return drawing(
    range(side).map((k) => line(path([place(0, k), place(k, k), place(k, 0)]), 15, k % 2 ? LIGHT : WARM, 0.16)),
    range(side).flatMap((i) => range(side).map((j) => dot(place(i, j), 6.5, Math.max(i, j) % 2 ? LIGHT : WARM))),
  );
}

export function arithmetic(n = 8): string {
  const d = 20;
  const [x0, y0] = [120 - ((n + 1) * d) / 2, 95 - (n * d) / 2];
  // x <= y is evaluated before ===, so lit chooses one of two equal staircases. For n = 8 each has
  // 1 + 2 + ... + 8 = 36 of the 72 cells.
  const cells = (lit: boolean) =>
    range(n)
      .flatMap((y) =>
        range(n + 1)
          .filter((x) => x <= y === lit)
          .map((x) => box(x0 + x * d + 1.5, y0 + y * d + 1.5, d - 3, d - 3, 3)),
      )
      .join("");
  return drawing(area(cells(true), WARM), area(cells(false), LIGHT, 0.5));
}

export function decimal(): string {
  const d = 17;
  const [x0, y0] = [120 - 5 * d, 95 - 5 * d];
  const cell = (x: number, y: number) => box(x0 + x * d + 1, y0 + y * d + 1, d - 2, d - 2, 2);
  const others = range(100).filter((i) => i % 10 !== 2 && i !== 47);
  return drawing(
    area(others.map((i) => cell(i % 10, Math.floor(i / 10))).join(""), LIGHT, 0.2),
    area(
      range(10)
        .map((y) => cell(2, y))
        .join(""),
      LIGHT,
    ),
    area(cell(7, 4), WARM),
    line(box(x0 - 3, y0 - 3, 10 * d + 6, 10 * d + 6, 4), 2, LIGHT, 0.6),
  );
}

export function binary(): string {
  const lamp = (n: number, bit: number) => {
    // Bit 0 is the lowest lamp. For 5, which is 0101, bits 0 and 2 are lit, at heights 158 and 74.
    const place: Point = [15 + n * 14, 158 - bit * 42];
    return (n >> bit) & 1 ? dot(place, 6, WARM) + dot(place, 9.5, WARM, 0.18) : ring(place, 4.6, 1.4, LIGHT, 0.55);
  };
  return drawing(range(16).flatMap((n) => range(4).map((bit) => lamp(n, bit))));
}

export function unit(most = 7): string {
  const [w, h] = [27, 24];
  const [x0, y0] = [120 - (most * w) / 2, 95 - (most * h) / 2];
  return drawing(
    range(most).map((i) => {
      const y = y0 + i * h + 2;
      const cuts = range(i)
        .map((k) => `M${x0 + (k + 1) * w} ${y + 4}v${h - 12}`)
        .join("");
      return i
        ? area(box(x0 + 1, y, (i + 1) * w - 2, h - 4, 5), LIGHT, 0.3) + line(cuts, 1.6, LIGHT, 0.8)
        : area(box(x0 + 1, y, w - 2, h - 4, 5), WARM);
    }),
    line(`M${x0 + w} ${y0 + h}V${y0 + most * h}`, 1.6, WARM, 0.8, DASHED),
  );
}

/** Nine out of every ten and ninety-nine out of every hundred are removed. The remaining dots are the sum of the digits. */
export function divisibilityNine(): string {
  const d = 8;
  // These four dots are the ones of 234. Each grid below adds its first dot, two for the hundreds
  // and three for the tens, so nine are lit. The dim ones number 2 · 99 + 3 · 9 = 225, a multiple
  // of 9.
  const lit: Point[] = range(4).map((i): Point => [72 + i * 32, 152]);
  const dim: Point[] = [];
  const grid = (x: number, columns: number) =>
    range(columns * 10).forEach((i) => {
      (i ? dim : lit).push([x + (i % columns) * d, 38 + Math.floor(i / columns) * d]);
    });
  grid(12, 10);
  grid(100, 10);
  for (const x of [191, 209, 227]) grid(x, 1);
  return drawing(
    dim.map((p) => dot(p, 2.2, LIGHT, 0.5)),
    lit.map((p) => dot(p, 9, WARM, 0.25) + dot(p, 5.4, WARM)),
  );
}

export function probability(): string {
  const d = 25;
  const [x0, y0] = [120 - 3.5 * d, 95 - 3.5 * d];
  const die = (n: number, x: number, y: number) =>
    area(box(x + 2.5, y + 2.5, d - 5, d - 5, 5), LIGHT) +
    pips(n, [x + d / 2, y + d / 2], 5)
      .map((p) => dot(p, 2, NIGHT))
      .join("");
  return drawing(
    range(6).map((i) => die(i + 1, x0 + (i + 1) * d, y0) + die(i + 1, x0, y0 + (i + 1) * d)),
    range(36).map((i) => {
      const [a, b] = [(i % 6) + 1, Math.floor(i / 6) + 1];
      const middle: Point = [x0 + (a + 0.5) * d, y0 + (b + 0.5) * d];
      return a + b === 7 ? dot(middle, 9, WARM) : dot(middle, 4, LIGHT, 0.4);
    }),
  );
}

/** A Galton board: a triangle of pins, and as many balls below as there are paths to each place. */
export function gaussian(rows = 8): string {
  const d = 24;
  // Multiplying before dividing keeps each intermediate value a whole number. For eight rows and k
  // = 3 the steps are 8, 28 and 56.
  const ways = range(rows + 1).map((k) => range(k).reduce((v, i) => (v * (rows - i)) / (i + 1), 1));
  const heaps = ways.map((w) => Math.max(1, Math.round(w / 5.6)));
  const x = (k: number) => 120 + (k - rows / 2) * d;
  const pins = range(rows).flatMap((r) => range(r + 1).map((i) => dot([120 + (i - r / 2) * d, 10 + r * 9], 1.8)));
  const fall: Point[] = [[120, 4]];
  // One entry for each of the default eight rows, 0 for left and 1 for right. Four go right, so
  // the path ends in the middle at height 76, where the bell has its top.
  for (const right of [0, 1, 0, 1, 1, 0, 1, 0]) {
    const [x0, y0] = fall.at(-1)!;
    fall.push([x0 + (right - 0.5) * d, y0 + 9]);
  }
  const bell = range(89).map((i): Point => {
    const k = (i / 88) * rows;
    return [x(k), 176 - 100 * Math.exp((-2 * (k - rows / 2) ** 2) / rows)];
  });
  return drawing(
    pins,
    line(path(fall), 2, WARM, 0.9),
    heaps.flatMap((n, k) => range(n).map((i) => dot([x(k), 181 - i * 7.4], 3.4, LIGHT, 0.85))),
    line(path(bell), 3.4, WARM),
  );
}

export function exponential(): string {
  const [w, unitHeight] = [27, 1.36];
  return drawing(
    range(8).map((k) => {
      // The lower half of a bar is as high as the whole bar before it, so the bright half is what
      // the doubling adds. The first two bright halves are too low for the gap of 1 and get the
      // minimum of 0.6.
      const [x, h] = [120 + (k - 4) * w + 2, unitHeight * 2 ** k];
      return (
        area(box(x, 184 - h / 2, w - 4, h / 2), LIGHT, 0.55) +
        area(box(x, 184 - h, w - 4, Math.max(0.6, h / 2 - 1)), WARM)
      );
    }),
  );
}

/** All ways to divide a polygon into triangles along its diagonals. */
function triangulations(first: number, last: number): [number, number, number][][] {
  // Two neighbouring corners leave nothing to divide, which counts as one way without triangles.
  // An empty outer list would make the combinations below vanish.
  if (last - first < 2) return [[]];
  return range(last - first - 1).flatMap((i) => {
    // The side from first to last belongs to exactly one triangle, and its tip splits the rest in
    // two. For corners 0 to 5 the tips give 5 + 2 + 2 + 5 = 14 ways.
    const tip = first + 1 + i;
    return triangulations(first, tip).flatMap((left) =>
      triangulations(tip, last).map((right) => [[first, tip, last], ...left, ...right]),
    );
  });
}

export function catalan(): string {
  // The sum must be 14, because each triangulation of the hexagon looks up its own place.
  const rows = [5, 4, 5];
  const places = rows.flatMap((n, r) => range(n).map((i): Point => [120 + (i - (n - 1) / 2) * 47, 33 + r * 62]));
  return drawing(
    triangulations(0, 5).map((triangles, i) => {
      const corner = (k: number) => at((k / 6) * TAU - Math.PI / 2, 24, ...places[i]!);
      // Finds (0, 2, 4) or (1, 3, 5). The test relies on triangulations listing the corners of a
      // triangle in ascending order.
      const inner = triangles.find(([a, b, c]) => b - a === 2 && c - b === 2);
      return (
        (inner ? area(path(inner.map(corner), true), WARM) : "") +
        line(triangles.map((t) => path(t.map(corner), true)).join(""), 1.6)
      );
    }),
  );
}

export function infinity(steps = 13): string {
  const left = { x: 35, y: 10, w: 170, h: 170 };
  return drawing(
    range(steps).map((i) => {
      // These copies keep the old size: left is halved in place below, while the shifts still need
      // the full width and height.
      const { x, y, w, h } = left;
      // The next piece is cut off at the left, the top, the right or the bottom.
      const upright = i % 2 === 0;
      const piece = { x, y, w: upright ? w / 2 : w, h: upright ? h : h / 2 };
      if (i % 4 === 2) piece.x += w / 2;
      if (i % 4 === 3) piece.y += h / 2;
      if (upright) left.w /= 2;
      else left.h /= 2;
      if (i % 4 === 0) left.x += w / 2;
      if (i % 4 === 1) left.y += h / 2;
      const gap = Math.min(2, piece.w / 12, piece.h / 12);
      return area(
        box(piece.x + gap, piece.y + gap, piece.w - 2 * gap, piece.h - 2 * gap),
        i % 2 ? WARM : LIGHT,
        Math.min(1, 0.5 + (0.8 * i) / steps),
      );
    }),
  );
}

export function goldenRatio(seeds = 240): string {
  // The golden angle, about 137.5 degrees. With the square root in the radius each seed gets the
  // same area. Eight steps make three full turns and about 20 degrees, so the warm seeds line up
  // in spiral arms.
  const golden = Math.PI * (3 - Math.sqrt(5));
  return drawing(
    range(seeds).map((i) =>
      dot(at((i + 1) * golden, 5.75 * Math.sqrt(i + 1)), 1.1 + i / 105, i % 8 === 7 ? WARM : LIGHT, 0.55 + i / 540),
    ),
  );
}

export function silverRatio(): string {
  let [x, y, w, h] = [8, 95 - 112 / (1 + Math.SQRT2), 224, 224 / (1 + Math.SQRT2)];
  const out: string[] = [];
  for (let turn = 0; turn < 6; turn++) {
    // Both squares of a turn share this side. What is left has the same proportions as before: 224
    // by 92.8 becomes 38.4 by 92.8.
    const s = Math.min(w, h);
    for (const i of [0, 1]) {
      const wide = w > h;
      // Cut off at the left, the top, the right or the bottom.
      const [sx, sy] = [turn % 4 === 2 ? x + w - s : x, turn % 4 === 3 ? y + h - s : y];
      const gap = Math.min(1.5, s / 16);
      out.push(area(box(sx + gap, sy + gap, s - 2 * gap), turn % 2 ? WARM : LIGHT, i ? 0.85 : 0.5));
      if (turn % 4 === 0) x += s;
      if (turn % 4 === 1) y += s;
      if (wide) w -= s;
      else h -= s;
    }
  }
  return drawing(out, line(box(7, 95 - 112 / (1 + Math.SQRT2) - 1, 226, 224 / (1 + Math.SQRT2) + 2), 1.6, LIGHT, 0.7));
}

export function pi(): string {
  const r = 27;
  const [x0, ground] = [120 - Math.PI * r, 124];
  // A point on the rim of a wheel rolling to the right without slipping. It touches the ground at
  // 0 and 1 and is at the top at 0.5.
  const rolled = (turn: number): Point => [
    x0 + turn * TAU * r - r * Math.sin(turn * TAU),
    ground - r + r * Math.cos(turn * TAU),
  ];
  const wheel = (turn: number, opacity: number) => {
    const middle: Point = [x0 + turn * TAU * r, ground - r];
    return ring(middle, r, 2.4, LIGHT, opacity) + line(path([middle, rolled(turn)]), 2, LIGHT, opacity);
  };
  // Three diameters of 54 make 162, while one turn covers about 169.6. The warm piece drawn later
  // marks the difference.
  const measured = range(3).map((i) => line(`M${r2(x0 + i * 2 * r + 3)} ${ground + 16}h${2 * r - 6}`, 8, LIGHT, 0.75));
  return drawing(
    [0.25, 0.5, 0.75].map((turn) => wheel(turn, 0.25)),
    wheel(0, 1),
    wheel(1, 1),
    line(`M6 ${ground}H234`, 2, LIGHT, 0.6),
    line(path(range(61).map((i) => rolled(i / 60))), 3, WARM),
    measured,
    line(`M${r2(x0 + 6 * r + 3)} ${ground + 16}H${r2(x0 + TAU * r)}`, 8, WARM),
    dot(rolled(0), 4.5, WARM),
    dot(rolled(1), 4.5, WARM),
  );
}

/** The shorter the vibrating part, the higher the note: half the length gives the next octave. */
export function octave(): string {
  return drawing(
    [1, 2, 4].map((bulges, k) => {
      const y = 38 + k * 57;
      const wave = (height: number) =>
        path(range(65).map((i) => [16 + i * 3.25, y + height * Math.sin((i / 64) * Math.PI * bulges)]));
      // Runs along one wave and back along its mirror image. slice(1) drops the second M, so that
      // the L joins both into one outline.
      const both = `${wave(22)}L${path(
        range(65)
          .reverse()
          .map((i) => [16 + i * 3.25, y - 22 * Math.sin((i / 64) * Math.PI * bulges)]),
      ).slice(1)}Z`;
      return (
        area(both, LIGHT, 0.12) +
        [-11, 11, -22].map((h) => line(wave(h), 1.4, LIGHT, 0.55)).join("") +
        line(wave(22), 3, WARM) +
        range(bulges + 1)
          .map((i) => dot([16 + (i * 208) / bulges, y], 4))
          .join("")
      );
    }),
  );
}

export function magicSquare(): string {
  const d = 57;
  const [x0, y0] = [120 - 1.5 * d, 95 - 1.5 * d];
  return drawing(
    line(box(x0, y0, 3 * d, 3 * d, 6), 2.4),
    line([1, 2].map((i) => `M${x0 + i * d} ${y0}v${3 * d}M${x0} ${y0 + i * d}h${3 * d}`).join(""), 1.4, LIGHT, 0.6),
    [4, 9, 2, 3, 5, 7, 8, 1, 6].map((n, i) =>
      pips(n, [x0 + ((i % 3) + 0.5) * d, y0 + (Math.floor(i / 3) + 0.5) * d], 15)
        .map((p) => dot(p, 4.8, n % 2 ? WARM : LIGHT))
        .join(""),
    ),
  );
}

export function equation(): string {
  const ball = (x: number, y: number) => dot([x, y], 8.5, LIGHT);
  const pan = (x: number) =>
    line(`M${x} 48L${x - 42} 118M${x} 48L${x + 42} 118`, 1.8, LIGHT, 0.7) +
    area(`M${x - 50} 118H${x + 50}Q${x + 40} 134 ${x} 134T${x - 50} 118Z`, LIGHT, 0.7);
  // The box and two balls balance five balls, so the box stands for three.
  return drawing(
    pan(60),
    pan(180),
    line("M60 48H180", 6),
    line("M120 40V172M88 176H152", 6),
    dot([120, 48], 8, WARM),
    area(box(24, 84, 33, 33, 5), WARM),
    [70, 88].map((x) => ball(x, 109)),
    [152, 170, 188, 206].map((x) => ball(x, 109)),
    ball(179, 93.5),
  );
}
