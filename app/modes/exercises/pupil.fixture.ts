// Finds answers like a pupil: only from the shown question, not from the data that created it.

/** The value of a calculation with the usual precedence of operations. */
export function calculated(text: string, x = 0, y = 0): number {
  const signs = text.match(/\d+|[-XY()+−×÷]/g)!;
  let at = 0;
  const factor = (): number => {
    const sign = signs[at++]!;
    if (sign === "-") return -factor();
    if (sign !== "(") return sign === "X" ? x : sign === "Y" ? y : Number(sign);
    const inside = sum();
    at++;
    return inside;
  };
  const product = (): number => {
    let value = factor();
    while (at < signs.length && !"+−)".includes(signs[at]!)) {
      const sign = signs[at]!;
      // "3X" is a multiplication without a sign.
      if ("×÷".includes(sign)) at++;
      value = sign === "÷" ? value / factor() : value * factor();
    }
    return value;
  };
  const sum = (): number => {
    let value = product();
    while ("+−".includes(signs[at] ?? ")")) value += signs[at++] === "+" ? product() : -product();
    return value;
  };
  return sum();
}

const PRIMES = Array.from({ length: 100 }, (_, n) => n).filter(
  (n) => n > 1 && Array.from({ length: n - 2 }, (_, i) => i + 2).every((divisor) => n % divisor > 0),
);

/** The rules of sequences that a pupil knows. Each one checks the number at index `i`. */
const RULES: ((row: number[], i: number) => boolean)[] = [
  (row, i) => i < 2 || row[i]! - row[i - 1]! === row[1]! - row[0]!,
  (row, i) => i < 2 || row[i]! / row[i - 1]! === row[1]! / row[0]!,
  (row, i) => i < 1 || row[i]! - row[i - 1]! === i,
  (row, i) => i < 2 || row[i]! === row[i - 1]! + row[i - 2]!,
  (row, i) => i < 3 || row[i]! - row[i - 1]! === row[i - 2]! - row[i - 3]!,
  (row, i) => row[i] === PRIMES[PRIMES.indexOf(row[0]!) + i],
];

/** All numbers that fit into the gap. */
export function readings(seq: number[], gap: number): number[] {
  const [before, after] = [seq[gap - 1]!, seq[gap + 1]!];
  const row = [...seq];
  const fits = (rule: (typeof RULES)[number]) => row.every((_, i) => rule(row, i));
  const found: number[] = [];
  for (let value = Math.min(before, after, Math.abs(after - before)); value <= Math.max(before, after); value++) {
    row[gap] = value;
    if (RULES.some(fits)) found.push(value);
  }
  return found;
}

/** Solves one or two equations. Returns undefined when there is more than one solution. */
export function solved(eq1: string, eq2: string | null): [x: number, y: number] | undefined {
  // The coefficients of both equations.
  const [first, second] = [eq1, eq2 ?? "Y = 0"].map((line) => {
    const [left, right] = line.split(" = ") as [string, string];
    const rest = calculated(left);
    return { a: calculated(left, 1) - rest, b: calculated(left, 0, 1) - rest, c: Number(right) - rest };
  }) as [Record<"a" | "b" | "c", number>, Record<"a" | "b" | "c", number>];
  const crossing = first.a * second.b - second.a * first.b;
  if (!crossing) return;
  return [(first.c * second.b - second.c * first.b) / crossing, (first.a * second.c - second.a * first.c) / crossing];
}

const texts = (selector: string): string[] =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());

/** The answers for the fields of the current question. */
export function answersOnScreen(): string[] {
  const row = texts(".seq-cell");
  const gap = row.indexOf("?");
  if (gap > 0) return readings(row.map(Number), gap).map(String);
  const [start, ...operations] = texts(".chain-step").slice(0, -1);
  if (start)
    return [String(operations.reduce((value, operation) => calculated(`X ${operation}`, value), Number(start)))];
  const [first, second] = texts(".question-text p") as [string, string?];
  if (first.endsWith("?")) return [String(calculated(first.slice(0, -4)))];
  return solved(first, second ?? null)!
    .slice(0, second ? 2 : 1)
    .map(String);
}
