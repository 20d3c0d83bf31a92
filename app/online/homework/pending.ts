// The homework that the pupil has not finished. The first screen asks for it before anybody has asked the server.

import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { NOTHING } from "../../core/screen/markup.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";

const list: { owner: string; homeworks: readonly StudentHomework[] } = { owner: "", homeworks: [] };

const knowsHomework = (): boolean => viewData().profile.playerId === list.owner;

/** The next player of this device sees none of it. */
export const _pendingHomeworks = (): readonly StudentHomework[] => (knowsHomework() ? list.homeworks : []);

export function keepPendingHomeworks(owner: string, homeworks: readonly StudentHomework[]): void {
  Object.assign(list, { owner, homeworks });
}

// The real cards come with the script that fetches what they show.
offer({ _pendingHomeworks, knowsHomework, renderHomeworkCards: () => NOTHING });
