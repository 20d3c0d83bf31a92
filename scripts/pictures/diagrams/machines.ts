/*
 * Draws calculating machines as SVG text, with their settings worked out from numbers: digits
 * place beads, keys and knobs, and logarithms place the marks of the slide rule. The usual path is
 * from a small table through map and range to shapes whose position or colour depends on the
 * value, with the case or frame added around them. The Turing machine differs, as it is run to its
 * end and recorded before anything is drawn. Nothing is shared between the functions, and nothing
 * is random, so repeated calls give the same picture.
 */
import { area, box, dot, drawing, gear, LIGHT, line, NIGHT, type Point, r2, range, TAU, WARM } from "./pen.ts";

/** A soroban. A bead above the bar counts five, one below it counts one. Only beads that touch the bar count. */
export function soroban(): string {
  const digits = [3, 1, 4, 1, 5];
  const [left, top, bar, bottom] = [22, 16, 66, 174];
  const bead = (x: number, y: number, lit: boolean) =>
    area(
      `M${x - 17} ${y}L${x - 8} ${y - 7.6}H${x + 8}L${x + 17} ${y}L${x + 8} ${y + 7.6}H${x - 8}Z`,
      lit ? WARM : LIGHT,
      lit ? 1 : 0.55,
    );
  return drawing(
    digits.map((digit, i) => {
      const x = left + 20 + i * 39;
      // A digit splits into one five and up to four ones: 4 is 0 and 4, while 5 is 1 and 0. For 3,
      // beads lie at y = 77.5, 94.5 and 111.5 under the bar, and the fourth rests at 162.5.
      const [five, ones] = [digit >= 5, digit % 5];
      return (
        line(`M${x} ${top}V${bottom}`, 2.4, LIGHT, 0.5) +
        bead(x, five ? bar - 11.5 : top + 12, five) +
        range(4)
          .map((k) => bead(x, k < ones ? bar + 11.5 + k * 17 : bottom - 11.5 - (3 - k) * 17, k < ones))
          .join("")
      );
    }),
    line(box(left, top, 196, bottom - top, 8), 5),
    line(`M${left} ${bar}h196`, 5),
  );
}

/** A slide rule. Lengths are logarithms, so adding two lengths multiplies the numbers. */
export function slideRule(): string {
  const [length, x0] = [158, 12];
  const x = (n: number) => x0 + Math.log10(n) * length;
  // Moves the upper rule so that its 1 stands over the 2 of the lower one, about 47.6 units.
  const shift = Math.log10(2) * length;
  // Quarter steps from 1 to 2.75, then half steps from 3 to 10, because the marks get closer
  // together towards the right.
  const steps = [...range(8).map((i) => 1 + i / 4), ...range(15).map((i) => 3 + i / 2)];
  const scale = (y: number, up: number, by: number) =>
    steps
      .map((n) => {
        // The tolerance allows for rounding; whole numbers get the long marks.
        const whole = Math.abs(n - Math.round(n)) < 0.01;
        return `M${r2(x(n) + by)} ${y}v${up * (whole ? 17 : 8)}`;
      })
      .join("");
  // The lower bar from 1 to 2 and the upper bar from 1 to 3 together end at x = 134.95, which is
  // also the lower 6, where the cursor stands: 2 * 3 = 6. The three parts must be changed together
  // to keep showing a true product.
  return drawing(
    area(box(4, 92, 182, 50, 5), LIGHT, 0.16),
    line(box(4, 92, 182, 50, 5), 2.4),
    area(box(4 + shift, 46, 182, 44, 5), LIGHT, 0.3),
    line(box(4 + shift, 46, 182, 44, 5), 2.4),
    line(scale(93, 1, 0), 1.8),
    line(scale(89, -1, shift), 1.8),
    line(`M${r2(x(1))} 126H${r2(x(2) - 3)}`, 8, LIGHT),
    line(`M${r2(x(2) + 3)} 126H${r2(x(6))}`, 8, WARM),
    line(`M${r2(x(1) + shift)} 58H${r2(x(3) + shift)}`, 8, WARM),
    line(`M${r2(x(6))} 30V158`, 3, WARM),
    area(box(x(6) - 13, 34, 26, 120, 6), WARM, 0.16),
    line(box(x(6) - 13, 34, 26, 120, 6), 2, WARM),
  );
}

export function comptometer(): string {
  const pressed = [1, 6, 1, 8, 0, 3, 3, 9];
  return drawing(
    area("M30 12H210Q218 12 220 20L232 172Q232 182 222 182H18Q8 182 8 172L20 20Q22 12 30 12Z", LIGHT, 0.16),
    line("M30 12H210Q218 12 220 20L232 172Q232 182 222 182H18Q8 182 8 172L20 20Q22 12 30 12Z", 3),
    pressed.map((digit, c) =>
      range(9)
        .map((r) => {
          const y = 26 + r * 13.6;
          const p: Point = [120 + (c - 3.5) * (22 + r * 0.42), y];
          // The top row, r = 0, is key 9 and the bottom row is key 1. A digit 0 matches no row, so
          // its column has no pressed key.
          return digit === 9 - r ? dot(p, 8.4, WARM, 0.28) + dot(p, 5, WARM) : dot(p, 5, LIGHT, c % 2 ? 0.5 : 0.85);
        })
        .join(""),
    ),
    area(box(24, 150, 192, 22, 5), NIGHT, 0.6),
    pressed.map((digit, c) =>
      range(digit)
        .map((i) => dot([39 + c * 23 + ((i % 3) - 1) * 5.4, 155.5 + Math.floor(i / 3) * 5.4], 1.7, WARM))
        .join(""),
    ),
  );
}

export function curta(): string {
  const [x, r] = [112, 50];
  // This arc runs from the left through the bottom to the right, so it is only the front edge of a
  // circle seen at an angle. lid adds the arc behind it and closes the ellipse.
  const rim = (y: number, radius = r) => `M${x - radius} ${y}A${radius} ${r2(radius * 0.26)} 0 0 0 ${x + radius} ${y}`;
  const lid = (y: number, radius = r) => `${rim(y, radius)}A${radius} ${r2(radius * 0.26)} 0 0 0 ${x - radius} ${y}Z`;
  const slots = [-0.82, -0.5, -0.17, 0.17, 0.5, 0.82];
  return drawing(
    area(`M${x - r} 66V168A${r} 13 0 0 0 ${x + r} 168V66Z`, LIGHT, 0.22),
    slots.map((s, i) => {
      // The slots lie on a cylinder, so equal turns look narrower towards the sides, and the front
      // hangs lower than the edges. At 0.17 the slot is at x = 123.4 with a dip of 11.7; at 0.82
      // it is at 156.7 with 5.4.
      const [sx, dip] = [x + r * Math.sin(s * 1.35), 12 * Math.cos(s * 1.35)];
      const knob = [3, 7, 1, 5, 8, 2][i]!;
      return (
        line(`M${r2(sx)} ${r2(84 + dip)}v64`, 4.6, NIGHT, 0.8) +
        line(`M${r2(sx)} ${r2(84 + dip)}v64`, 1.2, LIGHT, 0.6) +
        area(box(sx - 5, 80 + dip + knob * 7, 10, 9, 3), WARM)
      );
    }),
    line(`M${x - r} 66V168${rim(168).slice(rim(168).indexOf("A"))}V66`, 3),
    area(lid(66, 56), "#33415f"),
    area(`M${x - 56} 54V66A56 14.56 0 0 0 ${x + 56} 66V54Z`, "#46557a"),
    area(lid(54, 56), "#5a6a90"),
    line(`${lid(54, 56)}M${x - 56} 54V66A56 14.56 0 0 0 ${x + 56} 66V54`, 2.6),
    range(11).map((i) => {
      const p: Point = [x + 44 * Math.cos((i / 11) * TAU), 54 + 11 * Math.sin((i / 11) * TAU)];
      return area(box(p[0] - 3, p[1] - 2, 6, 4, 1.5), LIGHT, 0.9);
    }),
    line(`M${x} 52V28H${x + 68}`, 8, WARM),
    line(`M${x + 68} 28V12`, 12, WARM),
    dot([x, 52], 6, WARM),
  );
}

/** The analytical engine: columns of wheels store the numbers, the mill calculates with them, and cards contain the program. */
export function analyticalEngine(): string {
  // Centre, radius, teeth and colour. The small centres lie 52 to 53.4 from the large one, a
  // little less than 38 + 16 = 54, so the wheels overlap slightly and seem to engage. Moving one
  // means keeping that distance.
  const wheels: [Point, number, number, string][] = [
    [[182, 124], 38, 18, WARM],
    [[137, 98], 16, 8, LIGHT],
    [[219, 86], 16, 8, LIGHT],
    [[149, 166], 16, 8, LIGHT],
  ];
  const cards = range(4).map((c) => {
    const x = 9 + c * 57;
    // The remainder gives a pattern that looks irregular but is the same on each run, and the term
    // with c makes the cards differ.
    const holes = range(18).filter((i) => (i * 7 + c * 5) % 11 < 5);
    return (
      area(box(x, 8, 51, 36, 3), LIGHT, 0.9) +
      holes.map((i) => area(box(x + 6 + (i % 6) * 7, 13 + Math.floor(i / 6) * 10, 4, 6.5, 1), NIGHT)).join("") +
      (c ? line(`M${x - 6} 16h6M${x - 6} 36h6`, 1.8, LIGHT, 0.8) : "")
    );
  });
  const columns = range(3).map((c) => {
    const x = 25 + c * 35;
    const discs = range(7).map((i) => {
      // The lit wheels are 2, 4 and 6 for the three columns, all within the seven that exist.
      const lit = i === 2 + ((c * 2) % 5);
      return area(box(x - 14, 64 + i * 16, 28, 12, 5), lit ? WARM : LIGHT, lit ? 1 : 0.55);
    });
    return line(`M${x} 56V182`, 4, LIGHT, 0.8) + discs.join("");
  });
  return drawing(
    cards,
    columns,
    wheels.map(
      ([p, r, teeth, colour]) =>
        area(gear(p, r, teeth, r), colour) + dot(p, r * 0.42, NIGHT, 0.75) + dot(p, r * 0.16, colour),
    ),
  );
}

/** The last steps of a Turing machine with four states that writes thirteen marks and stops. The latest is at the bottom. */
export function turingTape(): string {
  // The rules of each state for an empty and a filled cell: the value to write, the movement, and the next state (-1 stops).
  const rules: [write: number, go: number, next: number][][] = [
    [
      [1, 1, 1],
      [1, -1, 1],
    ],
    [
      [1, -1, 0],
      [0, -1, 2],
    ],
    [
      [1, 1, -1],
      [1, -1, 3],
    ],
    [
      [1, 1, 3],
      [0, 1, 0],
    ],
  ];
  // Only written cells are stored and the rest count as 0, so the tape can grow in both directions
  // and the head may be negative.
  const tape = new Map<number, number>();
  const steps: { cells: Map<number, number>; head: number }[] = [];
  for (let [state, head] = [0, 0]; state >= 0; ) {
    // The state is recorded before the cell is written, and the tape is copied because it keeps
    // changing. The run takes 107 steps, so the last record shows the tape just before the final
    // write.
    steps.push({ cells: new Map(tape), head });
    const [write, go, next] = rules[state]![tape.get(head) ?? 0]!;
    tape.set(head, write);
    head += go;
    state = next;
  }
  const [columns, d] = [15, 15];
  // Taken from the finished run, so all rows show the same stretch of tape, starting one cell left
  // of the leftmost written one.
  const first = Math.min(...tape.keys()) - 1;
  return drawing(
    steps
      .filter((_, i) => i % 11 === 7)
      .map(({ cells, head }, row, shown) => {
        // The filter keeps ten records, from index 7 to 106, and opacity rises with the row from
        // 0.325 to 1.
        const fresh = (row + 1) / shown.length;
        const y = 7 + row * 17.7;
        return (
          `<g opacity="${r2(0.25 + 0.75 * fresh)}">` +
          range(columns)
            .map((i) => {
              const at = box(7.5 + i * d + 1, y, d - 2, d - 1, 2.5);
              const lit = first + i === head;
              return (
                (cells.get(first + i) ? area(at, lit ? WARM : LIGHT, 0.85) : "") +
                line(at, lit ? 3 : 1, lit ? WARM : LIGHT, lit ? 1 : 0.45)
              );
            })
            .join("") +
          "</g>"
        );
      }),
  );
}
