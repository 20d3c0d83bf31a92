/**
 * No line of a text ends inside "1 000", "3 €" or "12 billes", none begins with a question mark, and a calculation breaks
 * before its signs only.
 */
export const unbroken = (text: string): string =>
  text.replace(/ (?=[?!:;»%€])|(?<=[«=+×÷−]) |(?<=\d) (?![=+×÷−-])/gu, "\u00a0");
