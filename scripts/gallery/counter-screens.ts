// The school's counter at its different levels, in 3D and as a picture.

import { schoolState } from "../../app/academy/school/school-state.ts";
import { AcademyGrandQuests } from "../../app/rules/academy/school/grand-quests.ts";
import type { SchoolView } from "../../app/rules/academy/school/school-view.ts";
import type { Owner } from "./owner.ts";
import { visitSchool } from "./school-tab-screens.ts";

/**
 * Apart from `identity` and `choices`, the fields are exactly those that `open` copies into the
 * market of the school. A field added here is copied too.
 */
interface Counter extends Pick<SchoolView["market"], "level" | "monumentLevel" | "stock"> {
  identity: NonNullable<SchoolView["management"]["identity"]>;
  /** The option chosen for each grand quest. */
  choices: readonly string[];
}

/**
 * Returns the opener instead of running it, so the table below can hold `open(starry)` directly.
 * The rest `market` collects everything except the identity and the choices.
 */
const open =
  ({ identity, choices, ...market }: Counter, isPicture = false) =>
  async (): Promise<void> => {
    const { getContext } = HTMLCanvasElement.prototype;
    // Without any canvas context, 3D cannot start, and the school has to fall back to its picture.
    // This applies to every canvas on the page until the method is put back.
    if (isPicture) HTMLCanvasElement.prototype.getContext = () => null;
    await visitSchool({
      change(session) {
        // The rest `school` is a shallow copy. Its `market` is still the object of the session, so
        // the changes below reach the real state.
        const { management, grandQuests, ...school } = schoolState(session).school!;
        Object.assign(school.market, market);
        management.identity = identity;
        // A choice belongs to the quest with the same index, so the order of `choices` matters. An
        // id that is not among the proposals of that quest makes the destructuring below throw.
        grandQuests.monuments = choices.map((choice, i) => {
          const { id: questId, proposals } = AcademyGrandQuests.QUESTS[i]!;
          const { title, reward } = proposals.find(({ id }) => id === choice)!;
          const done = { phase: 3, status: "complete", complete: true, selectedChoice: { id: choice, title }, reward };
          Object.assign(grandQuests.quests[i]!, done);
          return { ...reward, questId, choice };
        });
      },
    })();
    const stands = () => document.querySelector(".academy-viewport:is([data-look=ready], [data-look=fallback])");
    // Checks every 30 ms, at most 300 times, so it waits about 9 seconds. After that it goes on
    // without an error, even if the view is not ready.
    for (let i = 0; i < 300 && !stands(); i++) await new Promise((resolve) => setTimeout(resolve, 30));
    // Put back only after the waiting, because the view may ask for its context some time after
    // the visit has begun.
    HTMLCanvasElement.prototype.getContext = getContext;
  };

const starry: Counter = {
  ...{ level: 2, monumentLevel: 1, stock: { compass: 2, prism: 9, bridge: 0, clock: 3 } },
  ...{ identity: { emblem: "moon", color: "coral" }, choices: ["stars", "wonder"] },
};
const grown: Counter = {
  ...{ level: 3, monumentLevel: 2, stock: { compass: 4, prism: 2, bridge: 12, clock: 1 } },
  ...{ identity: { emblem: "tree", color: "emerald" }, choices: ["garden", "precision"] },
};

export const counterScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "school-counter-starry": ["week", open(starry)],
  "school-counter-grown": ["week", open(grown)],
  "school-counter-picture": ["full", open(grown, true)],
};
