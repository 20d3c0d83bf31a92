// Stored exercises write every term, so that they can be made again: "1x² + 0x − 3". People write "x² − 3".
/** The kinds that calculate with a letter. */
const WITH_LETTERS = ["equation", "affine", "polynomial", "derivative"];

const written = (text: string): string =>
  text
    .replace(/(-?\d+) − 0 = \1\b/g, "$1")
    .replace(/ [+−] 0(?:x| × (?:\(-?\d+\)|\d+))/g, "")
    .replace(/ [+−] 0(?![\dx²,]| ×)/g, "")
    .replace(/-1(?:x| × )/g, (term) => (term.endsWith("x") ? "−x" : "−"))
    .replace(/\b1(?:x| × )/g, (term) => (term.endsWith("x") ? "x" : ""))
    // What is taken away as a negative number is added.
    .replace(/On retire \(-(\d+)\)(.*) − \(-\1\)/, "On ajoute $1$2 + $1");

export const writtenMaths = <View extends { prompt: string; explanation: string }>(kind: string, view: View): View =>
  WITH_LETTERS.includes(kind)
    ? { ...view, prompt: written(view.prompt), explanation: written(view.explanation) }
    : view;
