// Stored exercises write every term, so that they can be made again: "1x² + 0x − 3". People write "x² − 3".
/** The kinds that calculate with a letter. */
const WITH_LETTERS = ["equation", "affine", "polynomial", "derivative"];

const written = (text: string): string =>
  text
    .replace(/(-?\d+) − 0 = \1\b/g, "$1")
    // It goes on from an opening that a plain exercise does without.
    .replace(/(^|[^,] )trouve x/, "$1Trouve x")
    .replace(/ [+−] 0(?:x| × (?:\(-?\d+\)|\d+))/g, "")
    .replace(/ [+−] 0(?![\dx²,]| ×)/g, "")
    .replace(/-1(?:x| × )/g, (term) => (term.endsWith("x") ? "−x" : "−"))
    .replace(/\b1(?:x| × )/g, (term) => (term.endsWith("x") ? "x" : ""))
    // What is taken away as a negative number is added.
    .replace(/On retire \(-(\d+)\)(.*) − \(-\1\)/, "On ajoute $1$2 + $1");

/** "x = 4 + 5", where the stored step is "x = 4 − (-5)". */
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
