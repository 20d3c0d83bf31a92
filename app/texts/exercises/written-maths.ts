// Converts the terms of stored exercises, "1x² + 0x − 3", to the usual form, "x² − 3".
/** The exercise kinds with a variable. */
const WITH_LETTERS = ["equation", "affine", "polynomial", "derivative"];

const written = (text: string): string =>
  text
    .replace(/(-?\d+) − 0 = \1\b/g, "$1")
    // The text that precedes "trouve x" was removed, so a capital letter is needed.
    .replace(/(^|[^,] )trouve x/, "$1Trouve x")
    .replace(/ [+−] 0(?:x| × (?:\(-?\d+\)|\d+))/g, "")
    .replace(/ [+−] 0(?![\dx²,]| ×)/g, "")
    .replace(/-1(?:x| × )/g, (term) => (term.endsWith("x") ? "−x" : "−"))
    .replace(/\b1(?:x| × )/g, (term) => (term.endsWith("x") ? "x" : ""))
    // Subtracting a negative number is written as an addition.
    .replace(/On retire \(-(\d+)\)(.*) − \(-\1\)/, "On ajoute $1$2 + $1");

/** "x = 4 + 5" instead of the stored "x = 4 − (-5)". */
const undone = (text: string): string => text.replace(/ − \(-(\d+)\)/g, " + $1");

/** "u₁₂" instead of "u12". */
const ranked = (text: string): string =>
  text.replace(/\bu(\d+)/g, (_, rank: string) => `u${[...rank].map((digit) => "₀₁₂₃₄₅₆₇₈₉"[Number(digit)]).join("")}`);

export function writtenMaths<View extends { prompt: string; explanation: string }>(kind: string, view: View): View {
  const { prompt, explanation } = view;
  if (kind === "sequence") return { ...view, prompt: ranked(prompt), explanation: ranked(explanation) };
  if (!WITH_LETTERS.includes(kind)) return view;
  const steps = written(explanation);
  const isEquation = kind === "equation" || kind === "affine";
  return { ...view, prompt: written(prompt), explanation: isEquation ? undone(steps) : steps };
}
