// Plays the short games like a pupil, using only what the page shows.

export interface Hand {
  /** Presses the first element of the selector whose text contains `text`. */
  press: (selector: string, text?: string) => Promise<void>;
  type: (selector: string, text: string) => Promise<void>;
  /** The texts of all elements of the selector. */
  read: (selector: string) => Promise<string[]>;
}

const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];

/** For tests inside the page. */
export const mouse: Hand = {
  async press(selector, text = "") {
    const control = all(selector).find(({ innerText }) => innerText.includes(text));
    if (!control) throw new Error(`${selector} ${text} is not there`);
    control.click();
  },
  async type(selector, text) {
    (all(selector)[0] as HTMLInputElement).value = text;
  },
  read: async (selector) => all(selector).map(({ innerText }) => innerText),
};

/** Only one of these buttons is shown at a time. On a phone it may be the large key of the keypad. */
const NEXT_STEP = ":is(.validate-btn, .numpad-ok)";

const OPERATIONS: Readonly<Record<string, (a: number, b: number) => number>> = {
  "+": (a, b) => a + b,
  "−": (a, b) => a - b,
  "×": (a, b) => a * b,
  "÷": (a, b) => a / b,
};

/** The value of a text on a card or in a step: "120 ÷ 5", "4²", "2/8", "75 %". */
export function worth(text: string): number {
  if (text.endsWith("²")) return Number(text.slice(0, -1)) ** 2;
  if (text.endsWith("%")) return Number(text.slice(0, -1)) / 100;
  if (text.includes("/")) return Number(text.split("/")[0]) / Number(text.split("/")[1]);
  const [left, sign, right] = text.split(" ");
  return sign ? OPERATIONS[sign]!(Number(left), Number(right)) : Number(left);
}

type Move = readonly [left: number, sign: string, right: number];

/** The moves to the target. `left` and `right` are indexes of the remaining numbers; each result is added at the end. */
function movesTo(target: number, numbers: readonly number[], signs: readonly string[]): Move[] | undefined {
  if (numbers.length === 1) return numbers[0] === target ? [] : undefined;
  for (const left of numbers.keys())
    for (const right of numbers.keys())
      for (const sign of left === right ? [] : signs) {
        const value = OPERATIONS[sign]!(numbers[left]!, numbers[right]!);
        if (!Number.isInteger(value) || value < 0) continue;
        const rest = numbers.filter((_, i) => i !== left && i !== right);
        const moves = movesTo(target, [...rest, value], signs);
        if (moves) return [[left, sign, right], ...moves];
      }
  return undefined;
}

export async function reachTarget({ press, read }: Hand): Promise<void> {
  const numbers = (await read(".tfx-play-number")).map(Number);
  const [target] = (await read(".tfx-play-goal strong")).map(Number);
  for (const [left, sign, right] of movesTo(target!, numbers, await read("[data-target-operation]"))!) {
    await press(`.tfx-play-number:nth-child(${left + 1})`);
    await press(`[data-target-operation="${sign}"]`);
    await press(`.tfx-play-number:nth-child(${right + 1})`);
    await press(NEXT_STEP);
  }
  await press(NEXT_STEP);
}

/** Turns the cards in order and remembers them. */
export async function findPairs({ press, read }: Hand): Promise<void> {
  const seen = new Map<number, number>();
  const found = new Set<number>();
  const count = (await read(".tfx-play-memory-card")).length;
  const left = () => Array.from({ length: count }, (_, place) => place).filter((place) => !found.has(place));
  const partner = (place: number) =>
    left().find((other) => other !== place && seen.has(place) && seen.get(other) === seen.get(place));
  const turn = async (place: number) => {
    await press(`[data-memory-index="${place}"]`);
    const [text] = await read(`[data-memory-index="${place}"] strong`);
    if (text) seen.set(place, worth(text));
  };
  while (left().length) {
    const first = left().find((place) => partner(place) !== undefined) ?? left().find((place) => !seen.has(place))!;
    await turn(first);
    const second = partner(first) ?? left().find((place) => place !== first && !seen.has(place))!;
    await turn(second);
    // After the last pair the results are shown.
    const isFailure = (await read(".short-next")).length > 0;
    if (isFailure) await press(".short-next");
    else found.add(first).add(second);
  }
}

export async function solveCase({ press, type, read }: Hand): Promise<void> {
  const steps = (await read(".tfx-play-detective-step strong")).map((step) => step.split(" = ") as [string, string]);
  const wrong = steps.findIndex(([sum, shown]) => worth(sum) !== Number(shown));
  await press(`[data-detective-step="${wrong}"]`);
  await press(NEXT_STEP);
  await type("#detectiveInput", String(worth(steps[wrong]![0])));
  await press(NEXT_STEP);
}
