/** Simplifies an equation of the rules, which put every number into brackets: "2 × ? − 6 = -16", "4² − 2 × 4 + 2 = ?". */
export function equationWith(answer: string, text: string): string {
  const found = answer.startsWith("-") ? `× (${answer})` : `× ${answer}`;
  return text
    .replace(/ \+ \(0\)(?: × \([^)]*\))?/g, "")
    .replace(/ \+ \((-?)(\d+)\)/g, (_, minus, number) => ` ${minus ? "−" : "+"} ${number}`)
    .replace(/\((\d+)\)/g, "$1")
    .replace(/(^|[+−-] ?)1 × /g, "$1")
    .replace("× ?", found)
    .replace("?", answer);
}
