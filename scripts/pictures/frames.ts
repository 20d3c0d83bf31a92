// Card frames, 250 × 350, used as masks: the rarity gives the colour. The rarer the card, the finer the engraving.
// The top edge rises into two ears.
const edge = (i: number, r: number, ear: number) => {
  const [l, t, R, b] = [i, i + 4, 250 - i, 350 - i];
  // With ear 0 the top edge stays straight. For edge(9, 15, 9) the top lies at y 13 and both ears
  // peak at y 4.
  const top = ear ? `H101L106 ${t - ear}L117 ${t}H133L144 ${t - ear}L149 ${t}` : "";
  return `M${l + r} ${t}${top}H${R - r}Q${R} ${t} ${R} ${t + r}V${b - r}Q${R} ${b} ${R - r} ${b}H${l + r}Q${l} ${b} ${l} ${b - r}V${t + r}Q${l} ${t} ${l + r} ${t}Z`;
};
const corners = () =>
  [
    [22, 27, "M-5 0H5M0 -5V5"],
    [228, 27, "M-5 0H5"],
    [22, 327, "M-4 -4L4 4M4 -4L-4 4"],
    [228, 327, "M-5 0H5M0 -5V-4.9M0 5V4.9"],
  ]
    .map(([x, y, d]) => `<path transform="translate(${x} ${y})" d="${d}" stroke-width="2.6"/>`)
    .join("");
const ruler = () => {
  let d = "";
  for (let y = 60; y <= 300; y += 8) {
    // Every fifth tick is long, starting with the first: y 60 gives 0 and length 8, y 68 gives 1
    // and length 4, y 100 gives 5 and length 8 again.
    const n = ((y - 60) / 8) % 5 ? 4 : 8;
    d += `M13 ${y}h${n}M237 ${y}h${-n}`;
  }
  return `<path d="${d}" stroke-width="1.2"/>`;
};
const sparks = () =>
  [
    [125, 340],
    [70, 340],
    [180, 340],
  ]
    .map(
      ([x, y], i) =>
        `<path transform="translate(${x} ${y}) scale(${i ? 0.7 : 1})" d="M0 -7Q1 -1 7 0Q1 1 0 7Q-1 1 -7 0Q-1 -1 0 -7Z" fill="#000" stroke="none"/>`,
    )
    .join("");
/**
 * Ornaments add up with the rank, except the ruler, which ranks above 4 lose: its ticks run
 * inwards from x 13 to 21 and would cross the inner line at 16.
 */
export const frame = (rank: number): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 250 350" fill="none" stroke="#000" stroke-linecap="round" stroke-linejoin="round"><path d="${edge(9, 15, 9)}" stroke-width="${rank > 2 ? 3.4 : 2.4}"/>${rank > 1 ? corners() : ""}${rank === 3 || rank === 4 ? ruler() : ""}${rank > 3 ? sparks() : ""}${rank > 4 ? `<path d="${edge(16, 9, 0)}" stroke-width="1"/>` : ""}</svg>`;
