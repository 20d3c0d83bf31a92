// Decorations bought with tokens, which stand on a shelf of their own.
import { reward } from "../../../rules/academy/classroom/rewards.ts";
import type { Clay } from "../clay.ts";
import { COLORS } from "../palettes.ts";
import { around } from "./plinth.ts";

const { woodLight, gold, goldLight } = COLORS;

/**
 * The keys are plain strings, so the compiler does not report a reward without a model here; the
 * lookup below copes with that.
 */
const MODELS: Record<string, (clay: Clay, color: number) => void> = {
  starlamp(clay, color) {
    clay.cylinder([0.05, 0.13, 0.06], gold, [0, 0.075, 0]);
    clay.rod([0, 0.08, 0], [0, 0.5, 0], gold, 0.02);
    clay.ball(0.22, 0xffdf8a, [0, 0.68, 0], { finish: { roughness: 0.5, metalness: 0, glow: 0.6 } });
    around(5, (angle) => {
      // Sine for x and cosine for y make the angle start at the top and run clockwise. The turn by
      // -angle then points each crystal away from the ball.
      const at = [0.27 * Math.sin(angle), 0.68 + 0.27 * Math.cos(angle), 0] as const;
      clay.crystal(0.075, goldLight, at, { turn: [0, 0, -angle], scale: [1, 1.35, 1] });
    });
    clay.ring([0.28, 0.014], color, [0, 0.68, 0], { turn: [Math.PI / 2 - 0.3, 0, 0] });
  },
  fern(clay) {
    clay.cylinder([0.21, 0.15, 0.28], 0xa1694b, [0, 0.185, 0]);
    clay.ring([0.205, 0.02], gold, [0, 0.32, 0], { turn: [Math.PI / 2, 0, 0] });
    around(9, (angle, i) => {
      // The tips cycle through the heights 0.62, 0.73 and 0.84, so neighbouring leaves differ.
      const tip = [0.29 * Math.cos(angle), 0.62 + 0.11 * (i % 3), 0.24 * Math.sin(angle)] as const;
      clay.rod([0, 0.3, 0], tip, 0x3b895e, 0.014);
      clay.ball(0.13, i % 2 ? 0x75bf91 : 0x489767, tip, {
        turn: [0.5 * Math.sin(angle), 0, -0.6 * Math.cos(angle)],
        scale: [0.55, 1.6, 0.3],
      });
    });
  },
};

export function modelRewardDecor(clay: Clay, id: string): void {
  // The board is centred on height 0, so its top is at 0.045, where the lowest shape of both
  // models begins.
  clay.box([0.64, 0.09, 0.43], woodLight, [0, 0, 0]);
  for (const x of [-0.22, 0.22]) clay.box([0.08, 0.29, 0.13], gold, [x, -0.17, -0.12]);
  // Without a model the optional call also skips its arguments, so `reward` is not asked and the
  // shelf stays empty. The colour text loses its first character and the rest is read as
  // hexadecimal: "#ff8000" gives 0xff8000.
  MODELS[id]?.(clay, Number.parseInt(reward(id)!.color.slice(1), 16));
}
