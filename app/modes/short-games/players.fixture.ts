// Play the short games as a pupil does: they see what the page shows and press what it offers.

const all = (selector: string) => [...document.querySelectorAll<HTMLButtonElement>(`#app ${selector}`)];
export const button = (text: string) => all("button").find((found) => found.innerText.includes(text));
const press = (text: string) => button(text)!.click();

const OPERATIONS: Readonly<Record<string, (a: number, b: number) => number>> = {
  "+": (a, b) => a + b,
  "−": (a, b) => a - b,
  "×": (a, b) => a * b,
  "÷": (a, b) => a / b,
};

/** The value of what stands on a card or in a step: "120 ÷ 5", "4²", "2/8", "75 %". */
export function worth(text: string): number {
  if (text.endsWith("²")) return Number(text.slice(0, -1)) ** 2;
  if (text.endsWith("%")) return Number(text.slice(0, -1)) / 100;
  if (text.includes("/")) return Number(text.split("/")[0]) / Number(text.split("/")[1]);
  const [left, sign, right] = text.split(" ");
  return sign ? OPERATIONS[sign]!(Number(left), Number(right)) : Number(left);
}

type Move = readonly [left: number, sign: string, right: number];

/** The moves by place among the numbers that are left; a result goes last. */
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

export function reachTarget(): void {
  const numbers = all(".tfx-play-number").map((tile) => Number(tile.innerText));
  const signs = all("[data-target-operation]").map((tile) => tile.innerText);
  const target = Number(document.querySelector<HTMLElement>(".tfx-play-goal strong")!.innerText);
  for (const [left, sign, right] of movesTo(target, numbers, signs)!) {
    const tiles = all(".tfx-play-number");
    const [first, second] = [tiles[left]!.dataset["targetToken"], tiles[right]!.dataset["targetToken"]];
    all(`[data-target-token="${first}"]`)[0]!.click();
    all(`[data-target-operation="${sign}"]`)[0]!.click();
    all(`[data-target-token="${second}"]`)[0]!.click();
    press("Calculer");
  }
  press("Valider");
}

/** Turns the cards in order and remembers them. */
export function findPairs(): void {
  const seen = new Map<number, { value: number; kind: string }>();
  const turn = (place: number) => {
    all(`[data-memory-index="${place}"]`)[0]!.click();
    const card = all(`[data-memory-index="${place}"]`)[0];
    // After the last pair the results stand there.
    if (card) seen.set(place, { value: worth(card.querySelector("strong")!.innerText), kind: card.innerText });
  };
  const count = all(".tfx-play-memory-card").length;
  for (let step = 0; step < 4 * count && all(".tfx-play-memory-card").length; step++) {
    const hidden = all(".tfx-play-memory-card:not(.is-matched)").map((card) => Number(card.dataset["memoryIndex"]));
    const partner = (place: number) =>
      hidden.find((other) => other !== place && seen.has(place) && seen.get(other)?.value === seen.get(place)!.value);
    const known = hidden.find((place) => partner(place) !== undefined);
    const first = known ?? hidden.find((place) => !seen.has(place))!;
    turn(first);
    turn(partner(first) ?? hidden.find((place) => place !== first && !seen.has(place))!);
    button("Retourner les cartes")?.click();
  }
}

export function solveCase(): void {
  const steps = all(".tfx-play-detective-step strong").map((step) => step.innerText.split(" = "));
  const wrong = steps.findIndex(([sum, shown]) => worth(sum!) !== Number(shown));
  all(".tfx-play-detective-step")[wrong]!.click();
  press("Vérifier");
  document.querySelector<HTMLInputElement>("#detectiveInput")!.value = String(worth(steps[wrong]![0]!));
  press("Valider");
}
