/**
 * Replaces the hyphen before a number, a bracket or an unknown by a minus sign: "X = -3", "(-3)", "-X". Hyphens in dates and
 * words stay.
 */
export const withMinus = (text: string): string => text.replace(/(^|[^\p{L}\d])-(?=\d|\(|[XY]\b)/gu, "$1−");
