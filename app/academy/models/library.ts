/*
 * Models a bookcase that grows with its level. The frame comes first, then level + 1 shelves with
 * seven books each, then the ornaments. Each early return ends the model for its level, so the
 * decorations add up: gold posts from level 2, and a gold top with a crystal at level 3.
 */
import { modelBook } from "./book.ts";
import type { Clay } from "./clay.ts";
import { COLORS, type Palette } from "./palettes.ts";

const { wood, woodLight, woodDark, gold } = COLORS;
/**
 * Indexed directly by level, from 1 to 3. The first entry only fills the place of level 0.
 */
const HEIGHTS = [0, 1.25, 1.76, 2.13];
const BOOKS = [0x437c72, 0xaa6249, 0x3f6480, 0xccac67, 0x788c54, 0x966c83, 0xd7ca9c];

export function modelLibrary(clay: Clay, level: number, { cloth, accent }: Palette): void {
  const height = HEIGHTS[level]!;
  clay.box([1.73, 0.16, 0.81], woodDark, [0, 0.1, 0]);
  clay.box([1.65, height, 0.11], woodDark, [0, 0.13 + height / 2, -0.32]);
  for (const x of [-0.82, 0.82]) clay.box([0.12, height + 0.1, 0.73], wood, [x, 0.05 + (height + 0.1) / 2, 0]);
  clay.box([1.79, 0.13, 0.8], woodLight, [0, height + 0.15, 0], { bevel: 0.026 });

  const covers = [cloth, ...BOOKS];
  // Level 1 gives (1.25 - 0.18) / 2 = 0.535, so its shelves lie at y = 0.2 and 0.735.
  const spacing = (height - 0.18) / (level + 1);
  for (let shelf = 0; shelf <= level; shelf++) {
    const y = 0.2 + shelf * spacing;
    clay.box([1.61, 0.065, 0.69], woodLight, [0, y, 0]);
    for (let book = 0; book < 7; book++) {
      // Heights run through four steps from 0.22 to 0.325, shifted on each shelf. The cap keeps a
      // book under the next board if the shelves move closer together.
      const tall = Math.min(spacing - 0.09, 0.22 + 0.035 * ((3 * book + 2 * shelf) % 4));
      // Each shelf starts three colours further on, so equal covers do not line up in columns.
      const color = covers[(book + 3 * shelf) % covers.length]!;
      const at = [-0.63 + 0.205 * book, y + 0.035, 0.015] as const;
      modelBook(clay, [0.13 + 0.012 * (book % 3), tall, 0.39], color, at, book === 5 ? -0.09 : 0);
    }
  }

  if (level === 1) return;
  for (const x of [-0.79, 0.79]) clay.box([0.035, height, 0.035], gold, [x, 0.13 + height / 2, 0.375]);

  if (level === 2) return;
  clay.box([1.88, 0.08, 0.86], gold, [0, height + 0.22, 0]);
  clay.ring([0.16, 0.022], gold, [0, height + 0.39, 0], { turn: [0, Math.PI / 4, 0] });
  clay.crystal(0.11, accent, [0, height + 0.39, 0]);
}
