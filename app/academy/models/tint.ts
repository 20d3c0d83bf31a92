import { Color, SRGBColorSpace } from "three";

/** Lighter, or darker when the change is negative: 1 is the way from black to white, as the eye sees it. */
export function tint(hex: number, change: number): number {
  const color = new Color(hex);
  const { h, s, l } = color.getHSL({ h: 0, s: 0, l: 0 }, SRGBColorSpace);
  return color.setHSL(h, s, l + change, SRGBColorSpace).getHex();
}
