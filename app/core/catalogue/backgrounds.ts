/**
 * Defines the wallpapers that levels unlock and builds their CSS backgrounds. Each entry holds
 * ready-made CSS text, so a user of the list needs no knowledge of the colours behind it. Apart
 * from the default, which refers to the page's own CSS variables, the entries pass through one
 * helper that turns three day colours and three night colours into the theme gradients and the
 * accent gradient. The position in the list matters: the first entry serves as the fallback, and
 * the levels rise from there.
 */
export interface BackgroundDef {
  id: string;
  label: string;
  /**
   * The lowest level that unlocks the wallpaper: reaching exactly this level is enough.
   */
  unlockLevel: number;
  /** The page background, for each theme. */
  cssLight: string;
  cssDark: string;
  /** The background of the highlighted panel, for both themes. */
  cssAccent: string;
}

/**
 * Exactly three stops, in gradient order. The day and night lists are paired by index, so their
 * equal length guarantees that each day colour has a night partner. Write the stops as six
 * lower-case hex digits, because the contrast test finds them by that pattern and would pass over
 * any other notation.
 */
type Colours = readonly [string, string, string];

/** Wallpapers lie behind text, so their colours are pale in the light theme and deep in the dark one. */
function wallpaper(id: string, label: string, unlockLevel: number, day: Colours, night: Colours): BackgroundDef {
  // Joins the stops into one diagonal gradient, with the first colour at the top left: "#8ecdf5",
  // "#6fb3ee", "#a5b8f8" gives linear-gradient(135deg, #8ecdf5, #6fb3ee, #a5b8f8).
  const fill = (colours: readonly string[]) => `linear-gradient(135deg, ${colours.join(", ")})`;
  // One text has to serve both themes, so the choice is made per stop: the first stop of "02"
  // becomes light-dark(#8ecdf5, #06263f). The browser picks a side from the color-scheme of the
  // element, so the accent follows the theme without being set again.
  const accent = fill(day.map((colour, index) => `light-dark(${colour}, ${night[index]})`));
  // The prefix is added here, so the caller passes "02" and gets "bg_02". Saved data refers to
  // wallpapers by this full id, and a changed short id would therefore detach players from what
  // they unlocked.
  return { id: `bg_${id}`, label, unlockLevel, cssLight: fill(day), cssDark: fill(night), cssAccent: accent };
}

/** Sorted by the level that unlocks them. The first wallpaper is the default. */
export const BACKGROUND_DEFS: readonly BackgroundDef[] = [
  {
    id: "bg_01",
    label: "Défaut",
    unlockLevel: 1,
    cssLight: "var(--page)",
    cssDark: "var(--page)",
    cssAccent: "var(--sky)",
  },
  wallpaper("02", "Océan bleu", 2, ["#8ecdf5", "#6fb3ee", "#a5b8f8"], ["#06263f", "#0b4a78", "#1b3a8c"]),
  wallpaper("light_sky", "Ciel azur", 4, ["#b5dcff", "#dcefff", "#fff1d6"], ["#17355c", "#2a5688", "#6a6f96"]),
  wallpaper("03", "Forêt verte", 5, ["#a9d8a2", "#86c79a", "#c9dd9a"], ["#0b2a1c", "#14503a", "#3a5a24"]),
  wallpaper("light_sand", "Sable doré", 6, ["#fbe3b0", "#f6d08f", "#fbe9cf"], ["#3d2c14", "#66491f", "#7a6136"]),
  wallpaper("04", "Coucher de soleil", 7, ["#ffd08a", "#ffab94", "#d9a5e0"], ["#33164a", "#7c2b56", "#b4532c"]),
  wallpaper("light_mint", "Menthe douce", 8, ["#c3f2dc", "#a5e6cd", "#def7e4"], ["#0f3a33", "#1c5e50", "#37735c"]),
  wallpaper("05", "Aurore boréale", 9, ["#9fe8cf", "#9ed3f2", "#cbb5f5"], ["#071d33", "#0f6a5c", "#4b2f8f"]),
  wallpaper(
    "light_lavender",
    "Lavande claire",
    10,
    ["#ddd2fb", "#cbbcf6", "#f0e6ff"],
    ["#2a2150", "#453779", "#655391"],
  ),
  wallpaper("06", "Rose bonbon", 11, ["#ffb8d6", "#ffa3c4", "#ffd0b8"], ["#43102e", "#80224f", "#9b3d5a"]),
  wallpaper("light_peach", "Pêche velours", 12, ["#ffdcc4", "#ffc8ad", "#ffeadb"], ["#472218", "#73402c", "#8a5a44"]),
  wallpaper("07", "Espace profond", 13, ["#b3bde6", "#98a6dc", "#bfa9dd"], ["#04060f", "#10173a", "#2a1d55"]),
  wallpaper("light_lagoon", "Lagon de nacre", 14, ["#c4f1f2", "#d9f3ec", "#fbe4ee"], ["#103a44", "#23606a", "#5f5672"]),
  wallpaper("08", "Lagon turquoise", 15, ["#8fe3e0", "#6fcfd8", "#a8ecc8"], ["#04303a", "#0a5c66", "#127a66"]),
  wallpaper("light_rose", "Rose poudrée", 16, ["#fbd9e0", "#f4c2cf", "#fdeaea"], ["#3f2230", "#653a4d", "#7d5361"]),
  wallpaper("09", "Flamme dorée", 17, ["#ffdf85", "#ffc065", "#ffa883"], ["#3d1606", "#8a3a0b", "#b9710f"]),
  wallpaper("light_clouds", "Nuages d’hiver", 18, ["#d5dfec", "#eef3f9", "#c5d2e4"], ["#222d40", "#3b4a63", "#566781"]),
  wallpaper("10", "Galaxie violette", 19, ["#cdb2f5", "#b39af0", "#eaaee6"], ["#170a36", "#43208a", "#7a2a80"]),
  wallpaper(
    "light_spring",
    "Printemps lumineux",
    20,
    ["#d8f3b0", "#fdf2ae", "#ffd3e0"],
    ["#26401c", "#5c6224", "#7a4258"],
  ),
  wallpaper("11", "Volcan rouge", 21, ["#ffb39c", "#f79a8d", "#e2a9a9"], ["#1c0a0c", "#6e1717", "#b3400f"]),
  wallpaper(
    "light_rainbow",
    "Arc-en-ciel pastel",
    22,
    ["#ffd1d6", "#fdf0b5", "#bfe4ff"],
    ["#5a2c42", "#5a5426", "#23506e"],
  ),
  wallpaper("12", "Jungle émeraude", 25, ["#8fdcae", "#6cc79b", "#bfe07f"], ["#03261c", "#06614a", "#4b6b12"]),
  wallpaper("13", "Désert ambre", 28, ["#f7cf8c", "#eeb374", "#e8a58c"], ["#33190a", "#7a4514", "#8c3b2a"]),
  wallpaper("14", "Glacier arctique", 31, ["#c9ecfb", "#a3d8f3", "#b8c9f2"], ["#0b2740", "#1f5f86", "#5a86a8"]),
  wallpaper("15", "Néon city", 35, ["#f7a6e2", "#b7a9fb", "#8bdcf2"], ["#1a0638", "#8a1474", "#0b5f8f"]),
  wallpaper("16", "Dimension cyan", 39, ["#8becef", "#79cdf4", "#b9f3e0"], ["#021f2b", "#05697c", "#0a4aa0"]),
  wallpaper("17", "Nexus quantique", 44, ["#a9b6fb", "#9fe6df", "#dca9f3"], ["#0b0b36", "#0e5f74", "#5d1a8c"]),
  wallpaper("18", "Sanctuaire céleste", 49, ["#fff0bf", "#d6e4ff", "#e3ccf8"], ["#1a2050", "#5a4a94", "#a07a3c"]),
  wallpaper("19", "Infini noir", 54, ["#c2c9d6", "#9fa9bc", "#c9c3d8"], ["#000000", "#0a0d18", "#1d1f33"]),
  wallpaper("20", "Paradis arc-en-ciel", 60, ["#ffab9e", "#ffe27a", "#8fd9f7"], ["#8a1c4a", "#8a6410", "#0d5a8f"]),
];
