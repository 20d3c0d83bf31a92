/**
 * Returns a function that compares stored dates with `time`: negative for earlier dates, positive for later ones, NaN for
 * unreadable ones. Nearly all dates have the same ISO format and can be compared as text. Parsing them would take most of the
 * time of a loop over a large table.
 */
export function compareDatesWith(time: number): (date: unknown) => number {
  let limit = "";
  return (date) => {
    if (typeof date !== "string") return Number.NaN;
    // Created when needed, because most requests compare no date.
    limit ||= new Date(time).toISOString();
    if (date.length !== limit.length || date[10] !== "T" || date[23] !== "Z") return Date.parse(date) - time;
    return date < limit ? -1 : Number(date > limit);
  };
}
