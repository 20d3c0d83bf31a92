/** A hyphen before a number, a bracket or an unknown becomes the minus sign that it stands for: "X = -3", "(-3)", "-X". Dates and words keep theirs. */
export const withMinus = (text: string): string => text.replace(/(^|[^\p{L}\d])-(?=\d|\(|[XY]\b)/gu, "$1−");
