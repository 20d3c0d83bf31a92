import { Color, SRGBColorSpace } from "three";

/** Changes the lightness of a colour. `change`: -1 to 1, where 1 is the difference between black and white. */
export function tint(hex: number, change: number): number {
  const color = new Color(hex);
  const { h, s, l } = color.getHSL({ h: 0, s: 0, l: 0 }, SRGBColorSpace);
  return color.setHSL(h, s, l + change, SRGBColorSpace).getHex();
}
