// Who asked the server, and on which screen: an answer that finds another player or another screen says nothing.

import type { Owner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { askHere, isCurrentAccount } from "../client/reauth.ts";

export interface FamilyMembership {
  isFamilyParent: boolean;
  familyLabel: string | null;
}

/** What he changed on his device meanwhile stays. False when nothing was saved. */
export function familySaveProfile(owner: Owner, fields: Partial<FamilyMembership>): boolean {
  if (!isCurrentAccount(owner)) return false;
  const data = loadData();
  Object.assign(data.profile, fields);
  return saveData(data);
}

/** Starts a request: `isCurrent` says whether its answer is still wanted. */
export function familyRequest() {
  const { owner, isCurrent } = askHere();
  return { ...owner, owner, isCurrent };
}
