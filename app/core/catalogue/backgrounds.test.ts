/*
 * Checks that each text colour keeps a contrast above 4.5 over the wallpapers, in the dark and the
 * light theme. The colours come from the real stylesheet; each gradient stop is mixed into the
 * page colour, and the luminances are compared with the WCAG formula.
 */
import { readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { BACKGROUND_DEFS } from "./backgrounds.ts";

// The share of a wallpaper that is visible through the page colour on top of it (see shell.css).
const SHINE = 0.12;
const INKS = ["ink", "ink-soft", "ink-quiet", "lamp", "fox-text"];

/**
 * The text before the light selector supplies the dark colours, the text after it the light ones.
 */
const [night, day] = readFileSync(new URL("../look/tokens.css", import.meta.url), "utf8").split(
  ':root[data-theme="light"]',
);
const parts = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));
const colour = (css: string, name: string) => parts(css.match(new RegExp(`--${name}: (#[0-9a-f]{6})`))![1]!);
const light = (rgb: number[]) =>
  rgb
    .map((value) => value / 255)
    .map((value) => (value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4))
    .reduce((sum, value, index) => sum + value * [0.2126, 0.7152, 0.0722][index]!, 0);

it.each([
  ["cssDark", night!],
  ["cssLight", day!],
] as const)("text stays readable over every wallpaper: %s", (fill, css) => {
  // The default wallpaper has no hex stop of its own, so the inner loops skip it.
  const page = colour(css, "page");
  for (const wallpaper of BACKGROUND_DEFS)
    for (const stop of wallpaper[fill].match(/#[0-9a-f]{6}/g) ?? [])
      for (const ink of INKS) {
        const ground = parts(stop).map((value, index) => value * SHINE + page[index]! * (1 - SHINE));
        const [low, high] = [light(ground), light(colour(css, ink))].sort((a, b) => a - b);
        expect((high! + 0.05) / (low! + 0.05), `${ink} on ${wallpaper.label}`).toBeGreaterThan(4.5);
      }
});
