/**
 * Tells how stored dates lie to one time: negative before it, positive after it, not a number when unreadable. Nearly all
 * have the form whose texts sort like their times, and parsing those would take most of a walk over a large table.
 */
export function compareDatesWith(time: number): (date: unknown) => number {
  let limit = "";
  return (date) => {
    if (typeof date !== "string") return Number.NaN;
    // Only now: most requests meet no date at all.
    limit ||= new Date(time).toISOString();
    if (date.length !== limit.length || date[10] !== "T" || date[23] !== "Z") return Date.parse(date) - time;
    return date < limit ? -1 : Number(date > limit);
  };
}
