/*
 * Draws mathematical curves as SVG text: ellipses, a parabola, a sine wave, spirals, a tangent and
 * the area under a curve. The functions work alike: they fix a few measures, define a small
 * closure that turns a parameter into a position on the canvas, sample it with range, and pass the
 * points through path to line or area. Parts are listed from back to front, so the order inside
 * drawing matters. Since y grows downwards, heights are subtracted from a base line. The functions
 * share no state and can be called in any order.
 */
import { area, at, box, dot, drawing, LIGHT, line, type Point, path, r2, range, ring, TAU, WARM } from "./pen.ts";

/** Kepler's second law: in equal times, the line to the sun covers equal areas, so the planet is faster near the sun. */
export function orbit(): string {
  const [a, e, months] = [106, 0.62, 12];
  const b = a * Math.sqrt(1 - e * e);
  const sun: Point = [120 + a * e, 95];
  const planet = (time: number): Point => {
    let angle = time;
    // Newton's method solves angle - e * sin(angle) = time. For time = π/2 the first step goes
    // from 1.571 to 2.191. The divisor is at least 1 - 0.62 = 0.38, so it can't become zero.
    for (let i = 0; i < 30; i++) angle -= (angle - e * Math.sin(angle) - time) / (1 - e * Math.cos(angle));
    return [120 + a * Math.cos(angle), 95 - b * Math.sin(angle)];
  };
  return drawing(
    range(months).map((m) => {
      // The 17 samples include both ends of the month, so neighbouring sectors share an edge
      // without a gap.
      const edge = range(17).map((i) => planet(((m + i / 16) / months) * TAU));
      return area(path([sun, ...edge], true), m % 2 ? WARM : LIGHT, m % 2 ? 0.5 : 0.2);
    }),
    `<ellipse cx="120" cy="95" rx="${a}" ry="${r2(b)}" stroke="${LIGHT}" stroke-width="2.4"/>`,
    range(months).map((m) => dot(planet((m / months) * TAU), 4.6)),
    dot(sun, 17, WARM, 0.3),
    dot(sun, 10, WARM),
  );
}

export function parabola(): string {
  const [f, bottom] = [42, 178];
  // A point rises above the bottom by the squared distance from the axis over 4f. At x = 20 that
  // is 10000 / 168 = 59.5, so y = 118.5. Only with this divisor do vertical rays meet at the
  // focus.
  const bowl = (x: number): Point => [x, bottom - (x - 120) ** 2 / (4 * f)];
  const focus: Point = [120, bottom - f];
  const rays = range(11)
    .map((i) => 20 + i * 20)
    .filter((x) => x !== 120);
  return drawing(
    rays.map((x) => line(path([[x, 8], bowl(x)]), 1.8, LIGHT, 0.55) + line(path([bowl(x), focus]), 2, WARM, 0.9)),
    line(path(range(57).map((i) => bowl(8 + i * 4))), 4.5),
    dot(focus, 15, WARM, 0.3),
    dot(focus, 7.5, WARM),
  );
}

export function unitCircle(): string {
  const [r, x0, turn] = [46, 56, 0.9];
  // One turn takes 120 units of width. Radius and zero line match the circle, so point and
  // wave(turn) have the same y, about 59, and the dashed line between them is horizontal.
  const wave = (angle: number): Point => [114 + (angle / TAU) * 120, 95 - r * Math.sin(angle)];
  const point: Point = [x0 + r * Math.cos(turn), 95 - r * Math.sin(turn)];
  return drawing(
    line(`M4 95H236M${x0} 40V150`, 1.4, LIGHT, 0.45),
    ring([x0, 95], r, 3),
    line(path(range(61).map((i) => wave((i / 60) * TAU))), 3.6, WARM),
    line(path([point, wave(turn)]), 2, LIGHT, 0.9, ' stroke-dasharray="2 6"'),
    line(path([[x0, 95], point]), 3),
    line(path([[point[0], 95], point]), 4, WARM),
    line(path([[wave(turn)[0], 95], wave(turn)]), 4, WARM),
    dot(point, 6),
    dot(wave(turn), 6),
  );
}

export function ellipse(): string {
  const [a, c] = [106, 66];
  // This b puts the foci exactly on the pegs, so the string has the same length for every t: 2a =
  // 212.
  const b = Math.sqrt(a * a - c * c);
  const pegs: [Point, Point] = [
    [120 - c, 95],
    [120 + c, 95],
  ];
  const pencil = (t: number): Point => [120 + a * Math.cos(t), 95 - b * Math.sin(t)];
  const string = (t: number) => path([pegs[0], pencil(t), pegs[1]]);
  return drawing(
    [0.35, 1.35, 1.85, 2.35, 2.8].map((t) => line(string(t), 1.5, LIGHT, 0.4) + dot(pencil(t), 3, LIGHT, 0.7)),
    `<ellipse cx="120" cy="95" rx="${a}" ry="${r2(b)}" stroke="${LIGHT}" stroke-width="3"/>`,
    line(string(0.85), 3.4, WARM),
    dot(pencil(0.85), 6.5, WARM),
    pegs.map((p) => dot(p, 6)),
  );
}

export function spiral(turns = 5): string {
  const gap = 17.4;
  // The radius grows by gap for each full turn, so whole values of t lie on one ray, 17.4 apart.
  // The dots mark them.
  const place = (t: number): Point => at(t * TAU, t * gap);
  return drawing(
    line(path([[120, 95], at(0, turns * gap + 8)]), 2, LIGHT, 0.7),
    line(path(range(turns * 48 + 1).map((i) => place(i / 48))), 4.4, WARM),
    range(turns + 1).map((i) => dot(place(i), 5.4)),
  );
}

/** A shell, in which every chamber is an enlarged copy of the one before it. */
export function logarithmicSpiral(): string {
  const [growth, chambers, turns] = [3.1, 15, 3];
  // The radius is 106 at t = turns and shrinks by the factor 3.1 per turn inwards: 34.2, 11.0,
  // then 3.6 at t = 0.
  const place = (t: number, r = 1): Point => at(t * TAU + 0.35, 106 * r * growth ** (t - turns), 110, 106);
  const wall = (t: number) => {
    const [inner, outer] = [place(t - 1), place(t)];
    const bend = place(t + 0.05, 0.62);
    return `M${r2(outer[0])} ${r2(outer[1])}Q${r2(bend[0])} ${r2(bend[1])} ${r2(inner[0])} ${r2(inner[1])}`;
  };
  const shell = range(turns * 60 + 1).map((i) => place(i / 60));
  // Two turns of chambers are drawn from the outside in. The back edge lies one turn further in
  // and runs in the opposite direction to the rim, which keeps the outline from crossing itself.
  return drawing(
    range(chambers * 2).map((i) => {
      const [from, to] = [turns - (i + 1) / chambers, turns - i / chambers];
      const rim = range(9).map((k) => place(from + ((to - from) * k) / 8));
      const back = range(9).map((k) => place(to - 1 - ((to - from) * k) / 8));
      return area(path([...rim, ...back], true), i % 2 ? WARM : LIGHT, i % 2 ? 0.5 : 0.18);
    }),
    range(chambers * 2 + 1).map((i) => line(wall(turns - i / chambers), Math.max(0.7, 2.4 - i * 0.07))),
    line(path(shell), 3.6, WARM),
  );
}

/** A line through two points of the curve. As one point moves towards the other, the line becomes the tangent. */
export function derivative(): string {
  // The base of the power must not be negative, or the result is NaN, so x may not exceed 228.
  const curve = (x: number): Point => [x, 20 + 156 * (1 - (x - 12) / 216) ** 2.6];
  const touch = 52;
  const through = (x: number): [Point, Point] => {
    const [[x1, y1], [x2, y2]] = [curve(touch), curve(x)];
    const slope = (y2 - y1) / (x2 - x1);
    // The line ends at the side limit unless it would leave the height limit first. The tangent,
    // with a slope of about -1.35, reaches x = 6 on the left but stops at y = 6 on the right, near
    // x = 130.
    const reach = (from: number, to: number) =>
      Math.abs(slope * (to - x1)) > Math.abs(from - y1) ? x1 + (from - y1) / slope : to;
    const ends = [reach(186, 6), reach(6, 234)];
    return [
      [ends[0]!, y1 + (ends[0]! - x1) * slope],
      [ends[1]!, y1 + (ends[1]! - x1) * slope],
    ];
  };
  const others = [208, 168, 130, 96];
  // The small offset of 0.01 is needed because two equal points would give the slope 0 / 0.
  return drawing(
    others.map((x, i) => line(path(through(x)), 1.8, LIGHT, 0.4 + i * 0.12)),
    line(path(through(touch + 0.01)), 4, WARM),
    line(path(range(55).map((i) => curve(12 + i * 4))), 4),
    others.map((x) => dot(curve(x), 4.6)),
    dot(curve(touch), 7, WARM),
  );
}

export function integral(): string {
  const ground = 178;
  const curve = (x: number) => 96 + 46 * Math.sin((x - 30) / 34) - (x - 120) * 0.14;
  const widths = [36, 36, 18, 18, 18, 9, 9, 9, 9, 9, 4.5, 4.5, 4.5, 4.5, 4.5, 4.5, 4.5, 4.5];
  let x = 12;
  const bars = widths.map((w, i) => {
    // The largest y is the lowest of the three sampled heights, so the bar is fitted under them.
    const top = Math.max(curve(x), curve(x + w / 2), curve(x + w));
    const bar = area(box(x + 0.5, top, w - 1, ground - top), i % 2 ? WARM : LIGHT, i % 2 ? 0.75 : 0.5);
    x += w;
    return bar;
  });
  // This must come after the bars, because building them moved x from 12 to the right end at 219.
  // Samples beyond it are clamped to that end.
  const whole = range(Math.ceil(x / 4) + 1).map(
    (i): Point => [Math.min(x, 12 + i * 4), curve(Math.min(x, 12 + i * 4))],
  );
  return drawing(
    area(path([[12, ground], ...whole, [x, ground]], true), WARM, 0.18),
    bars,
    line(path(whole), 4, WARM),
    line(`M6 ${ground}H234`, 2.4),
  );
}
