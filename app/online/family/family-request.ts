// Keeps the account and the screen of a request, so that an answer for another player or another screen is ignored.

import type { Owner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { askHere, isCurrentAccount } from "../client/reauth.ts";

export interface FamilyMembership {
  isFamilyParent: boolean;
  familyLabel: string | null;
}

/** Changes only these fields of the stored profile. Returns false when nothing was saved. */
export function familySaveProfile(owner: Owner, fields: Partial<FamilyMembership>): boolean {
  if (!isCurrentAccount(owner)) return false;
  const data = loadData();
  Object.assign(data.profile, fields);
  return saveData(data);
}

/** Starts a request. `isCurrent` tells whether its answer still belongs to the player and the screen. */
export function familyRequest() {
  const { owner, isCurrent } = askHere();
  return { ...owner, owner, isCurrent };
}
