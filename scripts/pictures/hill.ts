// The hill of the lit panel, by night and by day: an SVG text, 1200 × 320,
// transparent where the sky is, so that a player's wallpaper can be the sky.
const T = {
  night: {
    star: "#ffe9c2",
    far: "#2a3c68",
    mid: "#1c2b4e",
    near: "#111c36",
    post: "#ffd9a0",
    disc: "#ffe2ad",
    halo: "#ffb45e",
    tree: "#15223f",
  },
  day: {
    star: "#ffffff",
    far: "#a9d0ec",
    mid: "#86c1c4",
    near: "#5aa696",
    post: "#fff6e4",
    disc: "#fff3cf",
    halo: "#ffd27a",
    tree: "#4b9486",
  },
};
type Sign = "+" | "x" | "-" | "=" | ":";
/**
 * The position in this list also sets the opacity: hill takes it from four values in turn, so
 * inserting a sign changes the brightness of those after it.
 */
const signs: [x: number, y: number, size: number, sign: Sign][] = [
  [962, 56, 5, "="],
  [898, 30, 6, "-"],
  [1084, 30, 8, "x"],
  [1138, 88, 7, "+"],
  [1172, 40, 5, "-"],
  [1106, 146, 4, ":"],
  [846, 64, 4, "x"],
  [780, 22, 4, ":"],
  [690, 24, 4, "+"],
  [600, 20, 4, "-"],
  [480, 22, 4, "x"],
  [340, 18, 4, "+"],
  [200, 22, 4, ":"],
  [70, 18, 4, "-"],
];
/**
 * The Record type makes the compiler demand a drawing for each Sign. The colon stands for a
 * division sign: its dots are strokes just 0.1 long, which show as dots through the round line
 * caps that hill sets on the group.
 */
const draw: Record<Sign, (r: number) => string> = {
  "+": (r) => `M${-r} 0H${r}M0 ${-r}V${r}`,
  x: (r) => `M${-r * 0.75} ${-r * 0.75}L${r * 0.75} ${r * 0.75}M${r * 0.75} ${-r * 0.75}L${-r * 0.75} ${r * 0.75}`,
  "-": (r) => `M${-r} 0H${r}`,
  "=": (r) => `M${-r} ${-r * 0.45}H${r}M${-r} ${r * 0.45}H${r}`,
  ":": (r) => `M${-r} 0H${r}M0 ${-r}V${-r + 0.1}M0 ${r}V${r - 0.1}`,
};
/**
 * The time changes colours and the opacity of the disc; the shapes are the same, so day and night
 * can be exchanged without anything moving.
 */
export function hill(time: "night" | "day"): string {
  const c = T[time];
  const sky = signs
    .map(
      ([x, y, r, s], i) =>
        `<path transform="translate(${x} ${y})" d="${draw[s](r)}" opacity="${[0.9, 0.55, 0.7, 0.45][i % 4]}"/>`,
    )
    .join("");
  // A fence that looks like tally marks.
  const fence = (x: number, y: number, n: number) =>
    Array.from(
      { length: n },
      (_, g) =>
        `<path transform="translate(${x + g * 64} ${y - g * 3})" d="M0 0V26M11 -1V25M22 -1V25M33 -2V24M-7 21L41 3"/>`,
    ).join("");
  // y is the lower edge of the branches, and the trunk goes 10 further down before scaling. The
  // trees have the same colour as the ridge painted after them, so their feet merge into it.
  const tree = (x: number, y: number, s: number) =>
    `<path transform="translate(${x} ${y}) scale(${s})" d="M0 -58L17 -26H10L23 0H3V10H-3V0H-23L-10 -26H-17Z"/>`;
  // With slice the picture fills its frame and the excess is cut off; xMaxYMax keeps the lower
  // right corner, so the disc at x 1044 and the fence outlast the left side in a narrow frame.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1200 320" preserveAspectRatio="xMaxYMax slice"><defs><radialGradient id="h"><stop stop-color="${c.halo}" stop-opacity=".5"/><stop offset="1" stop-color="${c.halo}" stop-opacity="0"/></radialGradient></defs><circle cx="1044" cy="158" r="154" fill="url(#h)"/><circle cx="1044" cy="132" r="56" fill="${c.disc}" opacity="${time === "night" ? 0.92 : 0.95}"/><g stroke="${c.star}" stroke-width="2.6" stroke-linecap="round" fill="none">${sky}</g><path d="M0 250C160 200 300 214 430 232S700 196 860 206 1090 180 1200 196V320H0Z" fill="${c.far}"/><g fill="${c.mid}">${tree(880, 210, 0.74)}${tree(910, 210, 0.54)}${tree(1160, 208, 0.9)}</g><path d="M0 286C180 250 330 262 520 258S820 214 1000 222 1130 226 1200 236V320H0Z" fill="${c.mid}"/><path d="M0 312C240 296 420 304 620 288S900 250 1040 256 1150 268 1200 276V320H0Z" fill="${c.near}"/><g stroke="${c.post}" stroke-width="4" stroke-linecap="round" fill="none" opacity=".8">${fence(800, 250, 2)}</g></svg>`;
}
