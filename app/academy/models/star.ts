import type { Outline } from "./shapes.ts";

/** A star with five points, one of them at the top. */
export const star = (outer: number, inner: number): Outline =>
  Array.from({ length: 10 }, (_, corner) => {
    const [angle, radius] = [(corner * Math.PI) / 5, corner % 2 ? inner : outer];
    return [radius * Math.sin(angle), radius * Math.cos(angle)];
  });
