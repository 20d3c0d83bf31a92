// The pupil's unfinished homework. The first screen needs this file before the rest of the homework code is loaded.

import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { NOTHING } from "../../core/screen/markup.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";
import { kept } from "./unsent.ts";

const list: { owner: string; homeworks: readonly StudentHomework[] } = { owner: "", homeworks: [] };

const knowsHomework = (): boolean => viewData().profile.playerId === list.owner;

/** Empty if the list belongs to another player of this device. */
export const _pendingHomeworks = (): readonly StudentHomework[] => (knowsHomework() ? list.homeworks.map(played) : []);

/** Counts games that were not sent yet as played. */
function played(homework: StudentHomework): StudentHomework {
  const { id, partiesCount, minParties } = homework;
  const waiting = kept().filter(({ playerId, homeworkId }) => playerId === list.owner && homeworkId === id).length;
  return waiting ? { ...homework, partiesCount: Math.min(partiesCount + waiting, minParties) } : homework;
}

export function keepPendingHomeworks(owner: string, homeworks: readonly StudentHomework[]): void {
  Object.assign(list, { owner, homeworks });
}

// A placeholder: the later script that loads the homework offers the real cards.
offer({ _pendingHomeworks, knowsHomework, renderHomeworkCards: () => NOTHING });
