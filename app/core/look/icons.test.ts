/*
 * Exercises the two icon systems: line icons drawn as SVG, and illustrated icons cut out of
 * picture sheets. Rendered markup is compared as text, so no document is needed. For labels,
 * `read` first shortens each SVG to its name in brackets, which leaves the order of icons and
 * escaped text visible.
 */
import { describe, expect, it } from "vitest";
import { getGameIconName, renderGameIcon } from "./game-icons.ts";
import { UI_ICON_DEFS } from "./icon-drawings.ts";
import {
  getUiIconForSymbol,
  renderUiIcon,
  renderUiLabel,
  renderUiLives,
  renderUiStatus,
  UI_ICON_ALIASES,
  UI_ICON_EMOJI_MAP,
  uiIconGraphemes,
  uiLabelText,
} from "./icons.ts";

/** Returns the markup with each icon replaced by its name in brackets. */
const read = (markup: { markup: string }) =>
  markup.markup.replace(/<svg[^>]*data-ui-icon="([^"]+)".*?<\/svg>/g, "[$1]");

describe("line icons", () => {
  it("has a drawing for every alias and every symbol", () => {
    const asked = [...Object.values(UI_ICON_ALIASES), ...UI_ICON_EMOJI_MAP.values()];
    // The alias table holds plain strings and `drawnName` follows an alias only once, so the
    // compiler would not notice an alias that leads to another alias or to a missing drawing.
    expect(asked.filter((name) => !Object.hasOwn(UI_ICON_DEFS, name))).toEqual([]);
  });

  // Sizes are held between 8 and 96 and rounded to two decimals, so 4 gives 8px. "constructor"
  // must not be found as an inherited property, and a blank label counts as none.
  it.each([
    ["lightbulb", undefined, 'data-ui-icon="hint"'],
    ["constructor", undefined, 'data-ui-icon="help"'],
    ["star", { size: 4 }, "--tfx-ui-icon-size:8px"],
    ["star", { size: 12.345 }, "--tfx-ui-icon-size:12.35px"],
    ["star", { className: 'a"b' }, 'class="tfx-ui-icon a&quot;b"'],
    ["star", { label: " " }, 'aria-hidden="true"'],
    ["star", { label: "L'étoile" }, 'role="img" aria-label="L&#39;étoile"'],
  ])("draws %s with %o", (name, options, expected) => {
    expect(renderUiIcon(name, options).markup).toContain(expected);
  });

  it.each([
    ["📱", "smartphone"],
    ["✔\ufe0f", "check"],
    ["👦🏽", "profile"],
    ["👩🏿‍🏫", "teacher"],
    ["🇫🇷", null],
    ["a", null],
  ])("reads %s as %s", (symbol, icon) => {
    expect(getUiIconForSymbol(symbol)).toBe(icon);
    expect(uiIconGraphemes(symbol)).toEqual([symbol]);
  });

  it("cuts every symbol as the browser does", () => {
    // Joining without separators exposes a cut in the wrong place: the four region letters at the
    // end must pair up as two flags.
    const text = [...UI_ICON_EMOJI_MAP.keys(), "1️⃣", "🏴\u{e0067}\u{e0062}\u{e007f}", "é", "🇫🇷🇬🇧"].join("");
    expect(uiIconGraphemes(text)).toEqual(Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment));
  });

  it("finds every symbol in a label", () => {
    const symbols = [...UI_ICON_EMOJI_MAP.keys()];
    expect(symbols.filter((symbol) => !read(renderUiLabel(`Vu ${symbol}`)).startsWith("Vu ["))).toEqual([]);
  });

  it("turns the symbols of our labels into icons, and only the first of a status", () => {
    expect(read(renderUiLabel("✅ Vu & <lu> ⭐"))).toBe("[check-circle] Vu &amp; &lt;lu&gt; [star]");
    expect(read(renderUiStatus("✅ Nina ⭐ <b>"))).toBe("[check-circle] Nina ⭐ &lt;b&gt;");
    expect(uiLabelText(" 🎯 Mode   révision")).toBe("Mode révision");
  });

  // Counts are held between 0 and the maximum, and a fraction draws nothing. Above 12 hearts, one
  // heart and a number stand for all, hence one full heart for 14 of 20.
  it.each([
    [2.5, 3, null],
    [2, 3, ["2 vies restantes sur 3", 2, 1]],
    [1, 3, ["1 vie restante sur 3", 1, 2]],
    [5, 3, ["3 vies restantes sur 3", 3, 0]],
    [-1, 3, ["0 vie restante sur 3", 0, 3]],
    [14, 20, ["14 vies restantes sur 20", 1, 0]],
  ] as const)("shows %s lives of %s", (remaining, max, expected) => {
    const { markup } = renderUiLives(remaining, max);
    const hearts = (kind: string) => markup.split(`tfx-ui-heart-${kind}`).length - 1;
    expect(markup && [markup.match(/aria-label="([^"]+)"/)?.[1], hearts("full"), hearts("empty")]).toEqual(
      expected ?? "",
    );
  });
});

describe("illustrated icons", () => {
  // Only .png and .webp endings are removed and case matters, so the .jpg name and the capitals
  // fall back to "training".
  it.each([
    ["assets/x/icon-nouvelle-partie.webp", "new-game"],
    ["icon-nouvelle-partie.jpg", "training"],
    ["CONQUETE", "training"],
    ["conquete", "conquest"],
    ["chain", "chain"],
  ])("finds %s under %s", (asked, name) => expect(getGameIconName(asked)).toBe(name));

  // "chain" is cell 9 of the 5 × 5 sheet: column 4 gives 100%, row 1 gives 25%. "fusion" is column
  // 1 of 11, so 1 × 100 / 10 = 10%, and the third pack is at 100%.
  it.each([
    ["ascension", "", "packs/kids.png) 2x);--tfx-game-icon-x:100%;--tfx-game-icon-y:100%"],
    ["chain", "adults", "packs/adults.png) 2x);--tfx-game-icon-x:100%;--tfx-game-icon-y:25%"],
    [
      "forge",
      "teens",
      "forge/menu-icons.png) 2x);background-size:100% 300%;--tfx-game-icon-x:0%;--tfx-game-icon-y:50%",
    ],
    ["fusion", "adults", "activities.png) 2x);background-size:1100% 300%;--tfx-game-icon-x:10%;--tfx-game-icon-y:100%"],
  ])("places %s of pack %s", (name, pack, style) => {
    // The saved pack differs from the overrides, so "teens" or "adults" can only come from the
    // last argument. The empty override falls back to this one.
    const saved = { settings: { iconPack: "kids" } } as never;
    expect(renderGameIcon(name, "", saved, pack).markup).toContain(style);
  });
});
