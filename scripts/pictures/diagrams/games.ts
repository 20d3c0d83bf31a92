/*
 * Draws scenes from games and puzzles as SVG text, with one independent function per picture.
 * Boards are held as cell numbers or grid pairs, and a local closure converts these to canvas
 * points, so the rules of the game stay apart from the measures of the drawing. The knight's tour
 * and the tower of discs are found by playing the moves, and their pictures show the recorded
 * result; the sudoku, the tangram shapes, the nim rows and the stones come from fixed tables.
 * Parts are listed from back to front.
 */
import { area, box, dot, drawing, LIGHT, line, NIGHT, type Point, path, pips, ROSE, range, ring, WARM } from "./pen.ts";

export function sudoku(): string {
  const d = 42;
  const [x0, y0] = [120 - 2 * d, 95 - 2 * d];
  const rows = ["1234", "3412", "2143", "4321"].join("");
  const hidden = [1, 4, 6, 9, 11, 14];
  const middle = (i: number): Point => [x0 + ((i % 4) + 0.5) * d, y0 + (Math.floor(i / 4) + 0.5) * d];
  const asked = 6;
  // Row and column of the asked cell, itself included. The visible digits there are 4 and 2 in the
  // row and 3 and 4 in the column, so only 1 remains. Changes to hidden must keep the puzzle
  // solvable.
  const seen = range(16).filter((i) => i % 4 === asked % 4 || i >> 2 === asked >> 2);
  return drawing(
    area(seen.map((i) => box(middle(i)[0] - d / 2, middle(i)[1] - d / 2, d)).join(""), WARM, 0.18),
    range(16).map((i) => {
      // This test must come before the next one, because the asked cell is also in hidden.
      if (i === asked) return line(box(middle(i)[0] - 14, middle(i)[1] - 14, 28, 28, 6), 3.4, WARM);
      if (hidden.includes(i)) return "";
      return pips(Number(rows[i]), middle(i), 9)
        .map((p) => dot(p, 4.6, seen.includes(i) ? WARM : LIGHT))
        .join("");
    }),
    line(
      `M${x0 + d} ${y0}v${4 * d}M${x0 + 3 * d} ${y0}v${4 * d}M${x0} ${y0 + d}h${4 * d}M${x0} ${y0 + 3 * d}h${4 * d}`,
      1.4,
      LIGHT,
      0.5,
    ),
    line(`${box(x0, y0, 4 * d, 4 * d, 6)}M${x0 + 2 * d} ${y0}v${4 * d}M${x0} ${y0 + 2 * d}h${4 * d}`, 3),
  );
}

export function tangram(): string {
  // Colours go by index, so square and boat must list their pieces in the same order for a piece
  // to keep its colour.
  const colours = [WARM, LIGHT, ROSE, WARM, LIGHT, ROSE, LIGHT];
  const lay = (pieces: [number, number][][], x: number, y: number, s: number) =>
    pieces.map((piece, i) =>
      area(
        path(
          piece.map(([a, b]): Point => [x + a * s, y + b * s]),
          true,
        ),
        colours[i],
        0.9,
        ` stroke="${NIGHT}" stroke-width="2"`,
      ),
    );
  // two large triangles, a middle one, two small ones, the square, the parallelogram
  const square: [number, number][][] = [
    [
      [0, 0],
      [4, 0],
      [2, 2],
    ],
    [
      [0, 0],
      [0, 4],
      [2, 2],
    ],
    [
      [4, 4],
      [4, 2],
      [2, 4],
    ],
    [
      [4, 0],
      [3, 1],
      [4, 2],
    ],
    [
      [2, 2],
      [3, 3],
      [1, 3],
    ],
    [
      [3, 1],
      [4, 2],
      [3, 3],
      [2, 2],
    ],
    [
      [0, 4],
      [1, 3],
      [3, 3],
      [2, 4],
    ],
  ];
  const boat: [number, number][][] = [
    [
      [2.4, 0],
      [2.4, 2],
      [0.4, 2],
    ],
    [
      [2.6, 0],
      [4.6, 2],
      [2.6, 2],
    ],
    [
      [3, 2.1],
      [5, 2.1],
      [4, 3.1],
    ],
    [
      [0, 2.1],
      [1, 2.1],
      [1, 3.1],
    ],
    [
      [2, 2.1],
      [3, 3.1],
      [2, 3.1],
    ],
    [
      [1, 2.1],
      [2, 2.1],
      [2, 3.1],
      [1, 3.1],
    ],
    [
      [2, 2.1],
      [3, 2.1],
      [4, 3.1],
      [3, 3.1],
    ],
  ];
  const s = 19.5;
  // The boat's unit is √2 times that of the square: a large triangle has legs of 2 there and of
  // 2√2 here. The factor makes the pieces equally large in both figures.
  return drawing(lay(square, 6, 56, s), lay(boat, 96, 48, s * Math.SQRT2));
}

export function nim(): string {
  // Rows of 1, 3, 5 and 7 sticks, split into powers of two. Each size occurs an even number of
  // times, so 1 ^ 3 ^ 5 ^ 7 = 0.
  const groups = [[1], [2, 1], [4, 1], [4, 2, 1]];
  const colour = { 1: ROSE, 2: WARM, 4: LIGHT } as Record<number, string>;
  return drawing(
    groups.map((row, r) => {
      const y = 10 + r * 44;
      // The start value of -18 takes away the gap after the last group. The bottom row is 7 * 16 +
      // 2 * 18 = 148 wide and starts at x = 46.
      const width = row.reduce((sum, n) => sum + n * 16 + 18, -18);
      let x = 120 - width / 2;
      return row
        .map((n) => {
          const sticks = range(n)
            .map((i) => `M${x + 8 + i * 16} ${y + 5}v27`)
            .join("");
          const group = area(box(x - 1, y - 2, n * 16 + 2, 41, 9), colour[n], 0.16) + line(sticks, 6.5, colour[n]);
          x += n * 16 + 18;
          return group;
        })
        .join("");
    }),
  );
}

export function go(): string {
  const d = 22;
  const place = (i: number, j: number): Point => [120 + (i - 4) * d, 95 + (j - 4) * d];
  const grid = range(9)
    .map((i) => path([place(i, 0), place(i, 8)]) + path([place(0, i), place(8, i)]))
    .join("");
  // White holds all neighbours of the black pair at (4, 4) and (5, 4) except (4, 5). That last
  // free point is the one marked at the end.
  const white: Point[] = [
    [3, 4],
    [4, 3],
    [5, 3],
    [6, 4],
    [5, 5],
    [2, 2],
    [6, 6],
    [2, 6],
  ];
  const black: Point[] = [
    [4, 4],
    [5, 4],
    [3, 2],
    [6, 2],
    [3, 6],
    [7, 5],
  ];
  const stone = ([i, j]: Point, dark: boolean) =>
    dot(place(i, j), 9.6, dark ? NIGHT : LIGHT) + ring(place(i, j), 9.6, 1.8, dark ? LIGHT : NIGHT, 0.9);
  return drawing(
    line(grid, 1.4, LIGHT, 0.55),
    white.map((p) => stone(p, false)),
    black.map((p) => stone(p, true)),
    [4, 5].map((i) => ring(place(i, 4), 9.6, 3, WARM)),
    dot(place(4, 5), 10, WARM, 0.3),
    ring(place(4, 5), 6, 3, WARM),
  );
}

/** A knight's tour, which always moves to the square with the fewest further moves, from a start that closes the tour. */
export function chess(): string {
  const jumps: Point[] = [
    [1, 2],
    [2, 1],
    [2, -1],
    [1, -2],
    [-1, -2],
    [-2, -1],
    [-2, 1],
    [-1, 2],
  ];
  const ways = (at: number, seen: Set<number>) =>
    jumps.flatMap(([dx, dy]) => {
      const [x, y] = [(at % 8) + dx, Math.floor(at / 8) + dy];
      return x >= 0 && x < 8 && y >= 0 && y < 8 && !seen.has(y * 8 + x) ? [y * 8 + x] : [];
    });
  const tour = (start: number, twist: number) => {
    const seen = new Set([start]);
    for (let at = start; ; ) {
      // The number of further moves decides. The remainder is at most 96 and stays below one step
      // of 100, so twist only settles ties and gives other tours from the same start.
      const next = ways(at, seen).map((to) => ({ to, free: ways(to, seen).length * 100 + ((to * twist) % 97) }));
      if (!next.length) break;
      at = next.reduce((a, b) => (b.free < a.free ? b : a)).to;
      seen.add(at);
    }
    // A Set keeps the order of insertion, so this is the path itself. It is shorter than 64 if the
    // knight got stuck.
    return [...seen];
  };
  // The start is left out of the visited squares, since ways would otherwise never offer it as the
  // closing move.
  const closed = (t: number[]) => t.length === 64 && ways(t[63]!, new Set(t.slice(1))).includes(t[0]!);
  // Up to 64 starts with 90 twists are tried. The attempts are functions, so find runs them only
  // until one closes. The winner is then calculated once more, with the same result, as nothing is
  // random.
  const found = range(64 * 90)
    .map((i) => () => tour(i % 64, 1 + Math.floor(i / 64)))
    .find((make) => closed(make()));
  const squares = found!();
  const d = 22;
  const place = (i: number): Point => [120 + ((i % 8) - 3.5) * d, 95 + (Math.floor(i / 8) - 3.5) * d];
  // The parity of i + floor(i / 8) equals that of column plus row, which gives the chequered
  // pattern.
  const dark = range(64).filter((i) => (i + Math.floor(i / 8)) % 2);
  return drawing(
    area(dark.map((i) => box(place(i)[0] - d / 2, place(i)[1] - d / 2, d)).join(""), LIGHT, 0.16),
    line(box(120 - 4 * d, 95 - 4 * d, 8 * d, 8 * d, 3), 2, LIGHT, 0.7),
    line(path(squares.map(place), true), 2.2, WARM),
    squares.map((i) => dot(place(i), 2.6)),
  );
}

export function hanoi(): string {
  // The last number in a pile is the top disc, so push and pop move the top one. Larger numbers
  // are larger discs.
  const pegs: number[][] = [[3, 2, 1], [], []];
  const states = [pegs.map((p) => [...p])];
  const move = (n: number, from: number, to: number) => {
    if (!n) return;
    // The peg indexes add up to 3, so 3 - from - to is the remaining peg: from 0 to 2 it is 1.
    move(n - 1, from, 3 - from - to);
    pegs[to]!.push(pegs[from]!.pop()!);
    // The piles are copied because later moves change them in place. Three discs need 7 moves, so
    // 8 states fill two rows of four.
    states.push(pegs.map((p) => [...p]));
    move(n - 1, 3 - from - to, to);
  };
  move(3, 0, 2);
  const colour = [WARM, LIGHT, ROSE];
  return drawing(
    states.map((state, i) => {
      const [x, y] = [8 + (i % 4) * 58.5, 74 + Math.floor(i / 4) * 86];
      const posts = range(3).map((p) => `M${x + 8 + p * 17} ${y}v-40`);
      const discs = state.flatMap((pile, p) =>
        pile.map((n, h) => line(`M${x + 8 + p * 17 - n * 1.7} ${y - 6 - h * 10}h${n * 3.4}`, 8.4, colour[n - 1])),
      );
      return line(`${posts.join("")}M${x} ${y}h50`, 2.2, LIGHT, 0.55) + discs.join("");
    }),
  );
}

export function dominos(): string {
  const [w, h] = [31, 15];
  const half = (n: number, x: number, y: number) =>
    pips(n, [x, y], 4.1)
      .map((p) => dot(p, 1.45, NIGHT))
      .join("");
  // With i no greater than row, each pair of numbers appears once: 1 + 2 + ... + 7 = 28 tiles.
  // Doubles end the rows and are coloured differently.
  return drawing(
    range(7).flatMap((row) =>
      range(row + 1).map((i) => {
        const [x, y] = [120 + (i - row / 2) * (w + 2.6) - w / 2, 10 + row * 25];
        return (
          area(box(x, y, w, h + 4, 4), row === i ? WARM : LIGHT) +
          line(`M${x + w / 2} ${y + 3}v${h - 2}`, 1, NIGHT, 0.6) +
          half(row, x + w / 4, y + (h + 4) / 2) +
          half(i, x + (3 * w) / 4, y + (h + 4) / 2)
        );
      }),
    ),
  );
}
