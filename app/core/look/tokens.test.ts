/*
 * Measures the contrast of the colour tokens for both themes, each with the plain look and three
 * colour-blind looks. The stylesheet is parsed once into `RULES`; every run picks the rules that
 * apply, merges their tokens and measures the pairs in `PAIRS`. Text colours are then measured
 * again over the wallpapers that shine through the page. Shortfalls are collected in one list
 * instead of stopping at the first, so a failed run shows them together.
 */
import { readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { getCosmeticCatalog } from "../catalogue/cosmetics-catalog.ts";

/**
 * Contrast ratios as `contrast` returns them: 1 for equal colours, 21 for black on white.
 */
const TEXT = 4.5;
const QUESTION = 7;
const SHAPE = 3;

/** Text or icon, its background, and the contrast it needs. A translucent background lies above the page. */
const PAIRS: readonly (readonly [string, string, number])[] = [
  ...["page", "panel", "raised", "pressed"].flatMap((ground) => [
    ["ink", ground, TEXT] as const,
    ["ink-soft", ground, TEXT] as const,
  ]),
  ...["page", "panel"].flatMap((ground) => [
    ...["ink-quiet", "fox-text", "lamp", "right", "wrong", "soon"].map((name) => [name, ground, TEXT] as const),
    ...[1, 2, 3, 4, 5, 6].map((n) => [`accent-${n}`, ground, TEXT] as const),
    ["edge", ground, SHAPE] as const,
    ["focus", ground, SHAPE] as const,
  ]),
  ["ink", "well", TEXT],
  ["ink-quiet", "well", TEXT],
  ["fox-text", "pressed", SHAPE],
  ["on-fox", "fox", TEXT],
  ["on-right", "right", TEXT],
  ...["right", "wrong", "soon", "news"].map((name) => ["ink", `${name}-ground`, TEXT] as const),
  ...["right", "wrong", "soon"].map((name) => [name, `${name}-ground`, SHAPE] as const),
  ["accent-2", "news-ground", SHAPE],
  ...["page", "pool", "ember"].flatMap((ground) =>
    ["ink", "ink-soft", "unknown"].map((name) => [name, ground, QUESTION] as const),
  ),
];

/** The rules for the root element, in their order. Rules inside a media query are indented and do not match. */
const RULES = [...readFileSync("app/core/look/tokens.css", "utf8").matchAll(/^:root([^{]*)\{([^}]*)\}/gm)].map(
  ([, selector = "", body = ""]) => ({
    theme: /data-theme="(\w+)"/.exec(selector)?.[1],
    modes: [...selector.matchAll(/data-colorblind="(\w+)"/g)].map((found) => found[1]),
    tokens: [...body.matchAll(/--([\w-]+):\s*([^;]+);/g)].map(([, name, value]) => [name!, value!] as const),
  }),
);

/**
 * Red, green and blue from 0 to 255, then the opacity from 0 to 1.
 */
type Colour = readonly [number, number, number, number];

/**
 * Reads only six-digit hex and `rgb(r g b / a)`. Other notations, such as a short hex or a
 * `var()`, throw, so a token in a new notation stops the test instead of being measured wrongly.
 */
function colour(value: string): Colour {
  const hex = /^#(..)(..)(..)$/.exec(value);
  if (hex) return [parseInt(hex[1]!, 16), parseInt(hex[2]!, 16), parseInt(hex[3]!, 16), 1];
  const rgb = /^rgb\((\d+) (\d+) (\d+) \/ ([\d.]+)\)$/.exec(value);
  if (!rgb) throw new Error(`Not a plain colour: ${value}`);
  return [Number(rgb[1]), Number(rgb[2]), Number(rgb[3]), Number(rgb[4])];
}

/**
 * The opacity of `ground` is ignored, so it must already be opaque. White at 0.5 over black gives
 * 127.5 in each channel.
 */
const over = (top: Colour, ground: Colour): Colour => {
  const mix = (i: 0 | 1 | 2) => top[i] * top[3] + ground[i] * (1 - top[3]);
  return [mix(0), mix(1), mix(2), 1];
};

/**
 * The channels are converted to linear light before they are weighted: 128 is about half of 255
 * but counts as only 0.216. The weights add up to 1, so white gives 1 and black 0.
 */
function lightness([r, g, b]: Colour): number {
  const [x, y, z] = [r, g, b]
    .map((v) => v / 255)
    .map((v) => (v <= 0.04045 ? v / 12.92 : ((v + 0.055) / 1.055) ** 2.4)) as [number, number, number];
  return 0.2126 * x + 0.7152 * y + 0.0722 * z;
}

/**
 * Sorting puts the lighter colour on top, so the order of the arguments does not matter. White and
 * black give 1.05 / 0.05 = 21.
 */
function contrast(a: Colour, b: Colour): number {
  const [light, dark] = [lightness(a), lightness(b)].sort((x, y) => y - x) as [number, number];
  return (light + 0.05) / (dark + 0.05);
}

it.each(
  ["dark", "light"].flatMap((theme) =>
    ["", "deuteranopia", "protanopia", "tritanopia"].map((mode) => [theme, mode] as const),
  ),
)("can be read in the %s theme, colour-blind look '%s'", (theme, mode) => {
  // Rules without a theme or look apply everywhere. The map keeps the last value of a name, so a
  // later rule in the stylesheet overrides an earlier one. For the look "" only rules without a
  // colour-blind selector remain.
  const tokens = new Map(
    RULES.filter(
      (rule) => (!rule.theme || rule.theme === theme) && (!rule.modes.length || rule.modes.includes(mode)),
    ).flatMap((rule) => rule.tokens),
  );
  // A missing token passes this message to `colour`, which throws it as part of its error.
  const paint = (name: string) => colour(tokens.get(name) ?? `--${name} is missing`);
  const faults = PAIRS.flatMap(([name, ground, asked]) => {
    // The background is laid over the page first and the foreground over that result, so both may
    // be translucent.
    const behind = over(paint(ground), paint("page"));
    const ratio = contrast(over(paint(name), behind), behind);
    return ratio < asked ? [`${name} on ${ground}: ${ratio.toFixed(2)}, asked ${asked}`] : [];
  });
  // A wallpaper is slightly visible through the page colour. Its darkest and lightest colours are both tested.
  const [, share] = /--page\) (\d+)%/.exec(readFileSync("app/core/look/shell.css", "utf8"))!;
  for (const { id, cssLight, cssDark } of getCosmeticCatalog().backgrounds)
    for (const [hex] of (theme === "light" ? cssLight : cssDark).matchAll(/#[0-9a-f]{6}/g)) {
      const [r, g, b] = paint("page");
      // The percentage becomes the opacity of the page colour: at 90%, a tenth of the wallpaper
      // colour would remain in the mix.
      const behind = over([r, g, b, Number(share) / 100], colour(hex));
      for (const name of ["ink", "ink-soft", "ink-quiet", "fox-text", "lamp", "right", "wrong"])
        if (contrast(paint(name), behind) < TEXT) faults.push(`${name} over ${hex} of ${id}`);
    }
  // Players who cannot distinguish the two hues can see which colour is lighter.
  if (mode && contrast(paint("right"), paint("wrong")) < 1.12) faults.push("right and wrong are equally light");
  expect(faults).toEqual([]);
});
