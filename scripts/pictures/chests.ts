// Treasure chests: an SVG text, 200 × 190.
type Tier = "bronze" | "silver" | "gold";

/**
 * The plain colour goes to the left half of a part and its Shade to the right half. The inside of
 * an open lid takes woodShade alone, and glow appears only when the chest is open.
 */
const TIERS = {
  bronze: { wood: "#8a4f2f", woodShade: "#6f3c22", metal: "#e39a5c", metalShade: "#c27a3f", glow: "#ffb877" },
  silver: { wood: "#4a5f86", woodShade: "#384a6d", metal: "#dfe6f2", metalShade: "#b4c0d6", glow: "#dceaff" },
  gold: { wood: "#8c2f4a", woodShade: "#6d2139", metal: "#ffd35c", metalShade: "#e9a92e", glow: "#ffe9a6" },
};

export function chest(tier: Tier, open: boolean): string {
  const c = TIERS[tier];
  // Two rectangles that meet at x = 100 are cut to the outline d, which gives a light and a dark
  // half. The clip path stays available under its id, so the lid bands can be cut to the same
  // outline.
  const split = (d: string, a: string, b: string, id: string) =>
    `<clipPath id="${id}"><path d="${d}"/></clipPath><g clip-path="url(#${id})"><path d="M0 0H100V200H0Z" fill="${a}"/><path d="M100 0H200V200H100Z" fill="${b}"/></g>`;
  // Ids are shared by a whole page when SVGs are inlined, so the suffix keeps tiers and states
  // apart: an open gold chest gets bgoldo and lgoldo.
  const k = `${tier}${open ? "o" : "c"}`;
  const box = "M22 104H178V158C178 168 170 176 160 176H40C30 176 22 168 22 158Z";
  const lid = open
    ? "M26 76C26 44 48 26 78 26H122C152 26 174 44 174 76Z"
    : "M20 104C20 66 44 46 74 46H126C156 46 180 66 180 104Z";
  const bands = (y0: number, y1: number) =>
    `<path d="M48 ${y0}H66V${y1}H48Z" fill="${c.metal}"/><path d="M134 ${y0}H152V${y1}H134Z" fill="${c.metalShade}"/>`;
  // The lock shows the two eyes of the logo: a tally mark and a "less than" sign.
  const lock = (y: number) =>
    `<path d="M78 ${y}H122V${y + 24}C122 ${y + 38} 112 ${y + 44} 100 ${y + 44}S78 ${y + 38} 78 ${y + 24}Z" fill="${c.metal}"/><path d="M100 ${y}H122V${y + 24}C122 ${y + 38} 112 ${y + 44} 100 ${y + 44}Z" fill="${c.metalShade}"/><path d="M90 ${y + 12}v14M114 ${y + 13}l-9 6 9 6" fill="none" stroke="${c.woodShade}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`;
  const ground = '<ellipse cx="100" cy="180" rx="84" ry="8" fill="#000" opacity=".22"/>';
  if (!open) {
    // The lid bands start at y = 40, above the lid's top at 46, and need its clip. The rim from 96
    // to 112 hides the seam at 104.
    return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 190" width="200" height="190">${ground}${split(box, c.wood, c.woodShade, `b${k}`)}${split(lid, c.wood, c.woodShade, `l${k}`)}<g clip-path="url(#l${k})">${bands(40, 104)}</g>${bands(104, 176)}<path d="M16 96H184V112H16Z" fill="${c.metal}"/><path d="M100 96H184V112H100Z" fill="${c.metalShade}"/>${lock(92)}</svg>`;
  }
  // The coins reach down to y = 114 and the box starts at 104, so the box must come after them to
  // make them seem to lie inside.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 190" width="200" height="190">${ground}${split(lid, c.woodShade, c.woodShade, `l${k}`)}<g clip-path="url(#l${k})">${bands(20, 80)}<path d="M0 62H200V80H0Z" fill="${c.metalShade}"/></g><path d="M26 74H174L180 106H20Z" fill="${c.glow}"/><path d="M40 82H160L166 106H34Z" fill="#fff" opacity=".7"/><g fill="${c.metal}"><circle cx="62" cy="102" r="12"/><circle cx="88" cy="98" r="13"/><circle cx="114" cy="99" r="13"/><circle cx="140" cy="102" r="12"/></g><g fill="none" stroke="${c.metalShade}" stroke-width="3.5" stroke-linecap="round"><path d="M57 100h10M83 96h10M88 91v10M110 95l8 8M118 95l-8 8M135 98h10M135 103h10"/></g>${split(box, c.wood, c.woodShade, `b${k}`)}${bands(104, 176)}<path d="M16 102H184V116H16Z" fill="${c.metal}"/><path d="M100 102H184V116H100Z" fill="${c.metalShade}"/>${lock(110)}</svg>`;
}
