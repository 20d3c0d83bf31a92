// Solves cross numbers like a pupil: from the drawn grid, always with an equation that has one missing number.

/** The CSS grid area of an element, and its text. */
export type Drawn = readonly [area: string, text: string];

const solve: Readonly<Record<string, (a: number, b: number, r: number) => number>> = {
  "+": (a, b, r) => (Number.isNaN(a) ? r - b : Number.isNaN(b) ? r - a : a + b),
  "−": (a, b, r) => (Number.isNaN(a) ? r + b : Number.isNaN(b) ? a - r : a - b),
  "×": (a, b, r) => (Number.isNaN(a) ? r / b : Number.isNaN(b) ? r / a : a * b),
  "÷": (a, b, r) => (Number.isNaN(a) ? r * b : Number.isNaN(b) ? a / r : a / b),
};

const numbersIn = (area: string) => area.match(/\d+/g)!.map(Number);

/** The next number that follows from an equation, and the index of its cell. */
export function nextNumber(bands: readonly Drawn[], cells: readonly Drawn[]): { cell: number; value: number } {
  const found = new Map(cells.map(([area, text], cell) => [`${numbersIn(area).slice(0, 2)}`, { cell, text }]));
  for (const [area] of bands) {
    const [row, column, , across] = numbersIn(area) as [number, number, number, number];
    const line = [0, 1, 2, 3, 4].map((step) =>
      found.get(`${across === 5 ? [row, column + step] : [row + step, column]}`),
    );
    const [a, sign, b, , r] = line.map((one) => one!.text) as [string, string, string, string, string];
    const open = [line[0]!, line[2]!, line[4]!].filter(({ text }) => !text);
    const read = (text: string) => (text ? Number(text) : Number.NaN);
    if (open.length === 1) return { cell: open[0]!.cell, value: solve[sign]!(read(a), read(b), read(r)) };
  }
  throw new Error("no equation lacks one number only");
}

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
const drawn = (elements: readonly HTMLElement[]): Drawn[] =>
  elements.map(({ style, textContent }) => [style.gridArea, textContent!.trim()]);

const put = (cell: number, isIt: (value: string) => boolean): void => {
  all(".cm-number:enabled")
    .find(({ textContent }) => isIt(textContent!))!
    .click();
  all(".cm-cell")[cell]!.click();
};
const next = () => nextNumber(drawn(all(".cm-band")), drawn(all(".cm-cell")));

/** Places numbers until only `leave` cells are empty. For tests inside the page. */
export function fillCrossmath(leave = 0): void {
  for (let open = all(".cm-blank").length; open > leave; open--) {
    const { cell, value } = next();
    put(cell, (text) => text === `${value}`);
  }
}

/** Fills the grid with the last two numbers swapped. */
export function fillCrossmathWrongly(): void {
  fillCrossmath(2);
  const { cell, value } = next();
  put(cell, (text) => text !== `${value}`);
  put(all(".cm-cell").indexOf(all(".cm-blank")[0]!), () => true);
}
