// The banner of the statistics: an open-air class on the hill, whose board shows numbers and charts without words.
import { hill } from "./hill.ts";
import { mascot } from "./mascots.ts";

const inner = (svg: string) => svg.replace(/^<svg[^>]*>|<\/svg>$/g, "");

export function hero(): string {
  // Cuts the list from the front, so the slanting stroke has to stay last: 5 strokes make a full
  // tally, 3 leave three uprights. The board thus counts four fives and a three, 23.
  const bundle = (x: number, y: number, strokes = 5) =>
    `<path d="${["M0 0V34", "M12 -1V33", "M24 1V35", "M36 -1V33", "M-8 28L44 4"].slice(0, strokes).join("")}" transform="translate(${x} ${y})"/>`;
  // The bars stand on y 166, the same height as the axis drawn in the board, so both must change
  // together. The coordinates belong to the board's group: the first bar spans y 128 to 166.
  const bars = [38, 56, 48, 78, 104].map(
    (h, i) =>
      `<path d="M${190 + i * 34} ${166 - h}h22v${h}h-22Z" fill="${i === 4 ? "#ffd27a" : "#8fb4d8"}" stroke="none"/>`,
  );
  const board = `<g transform="translate(420 40)"><path d="M60 180L30 270M320 180L350 270M190 180V262" stroke="#6b4630" stroke-width="12" stroke-linecap="round"/><rect x="0" y="0" width="380" height="196" rx="12" fill="#a8693c"/><path d="M190 0H368Q380 0 380 12V184Q380 196 368 196H190Z" fill="#8f5630"/><rect x="12" y="12" width="356" height="172" rx="5" fill="#17373c"/><path d="M190 12H363Q368 12 368 17V179Q368 184 363 184H190Z" fill="#122d33"/><g fill="none" stroke="#fff3df" stroke-width="5" stroke-linecap="round">${bundle(40, 36)}${bundle(108, 36)}${bundle(40, 88)}${bundle(108, 88)}${bundle(40, 140, 3)}<path d="M178 166H360" stroke-width="4"/></g>${bars.join("")}</g>`;
  const fox = (markup: string, x: number) => `<g transform="translate(${x} 76) scale(.84)">${inner(markup)}</g>`;
  // The hill loses its viewBox in inner and still fits, because both pictures measure 1200 by 320.
  // The sky comes first since the hill leaves it transparent.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1200 320"><defs><linearGradient id="sky" x2="1" y2=".5"><stop stop-color="#132149"/><stop offset=".58" stop-color="#29386f"/><stop offset="1" stop-color="#5a4a78"/></linearGradient></defs><path d="M0 0H1200V320H0Z" fill="url(#sky)"/>${inner(hill("night"))}${board}${fox(mascot("lea", "happy"), 230)}${fox(mascot("max", "thinking"), 900)}</svg>`;
}
