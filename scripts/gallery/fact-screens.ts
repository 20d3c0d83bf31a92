// The fact of the day, including a riddle, and the collection of facts. On the home screen, the fact is below the fox.

import { loadData, saveData } from "../../app/core/record/storage.ts";
import { showDailyMathFactModal, showFactHistory } from "../../app/modes/guidance/facts/fact-pages.ts";
import { MATH_FACTS_DATA } from "../../app/modes/guidance/facts/facts-of-the-day.ts";
import type { Owner } from "./owner.ts";

/**
 * Returns an opener for the table. The date is fixed, so the picture does not depend on the
 * current day. The id must exist, since `!` hides a missing fact from the compiler.
 */
const show = (id: string) => () =>
  showDailyMathFactModal(MATH_FACTS_DATA.find((fact) => fact.id === id)!, "2024-05-01");

function read(count: number): void {
  const data = loadData();
  // Replaces the seen facts with the first `count` ones, dated one per day: 12 facts run from
  // 2024-04-01 to 2024-04-12. Above 30 the dates would leave April.
  data.settings.seenMathFacts = MATH_FACTS_DATA.slice(0, count).map(({ id }, i) => ({
    id,
    date: `2024-04-${String(i + 1).padStart(2, "0")}`,
  }));
  saveData(data);
}

export const factScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  fact: ["week", show("pri_gauss_cent")],
  "fact-riddle": ["week", show("pri_pizza_trois_coups")],
  "fact-badge": [
    "week",
    () => {
      read(29);
      // `show` only creates the opener, hence the second pair of parentheses. The seen facts have
      // to be stored before it runs.
      show("lyc_euler_identite")();
    },
  ],
  "facts-none": ["fresh", showFactHistory],
  facts: [
    "week",
    () => {
      read(12);
      showFactHistory();
      // Opens only the first section. It must exist as soon as `showFactHistory` returns.
      document.querySelector("details")!.open = true;
    },
  ],
};
