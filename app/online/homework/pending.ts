// The homework that the pupil has not finished. The first screen asks for it before anybody has asked the server.

import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { NOTHING } from "../../core/screen/markup.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";
import { kept } from "./unsent.ts";

const list: { owner: string; homeworks: readonly StudentHomework[] } = { owner: "", homeworks: [] };

const knowsHomework = (): boolean => viewData().profile.playerId === list.owner;

/** The next player of this device sees none of it. */
export const _pendingHomeworks = (): readonly StudentHomework[] => (knowsHomework() ? list.homeworks.map(played) : []);

/** With the games that wait for the network: whoever has played them has done them. */
function played(homework: StudentHomework): StudentHomework {
  const { id, partiesCount, minParties } = homework;
  const waiting = kept().filter(({ playerId, homeworkId }) => playerId === list.owner && homeworkId === id).length;
  return waiting ? { ...homework, partiesCount: Math.min(partiesCount + waiting, minParties) } : homework;
}

export function keepPendingHomeworks(owner: string, homeworks: readonly StudentHomework[]): void {
  Object.assign(list, { owner, homeworks });
}

// The real cards come with the script that fetches what they show.
offer({ _pendingHomeworks, knowsHomework, renderHomeworkCards: () => NOTHING });
