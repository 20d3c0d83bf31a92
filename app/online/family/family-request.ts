// Who asked the server, and on which screen: an answer that finds another player or another screen says nothing.

import { currentOwner, type Owner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { isCurrentAccount } from "../client/reauth.ts";

const familyRequestView = (): Element | null => document.querySelector("#app .screen-shell");

/** Without a screen it is enough that the player is the same. */
export const familyRequestCurrent = (owner: Owner, view: Element | null = null): boolean =>
  isCurrentAccount(owner) && (!view || view === familyRequestView());

export interface FamilyMembership {
  isFamilyParent: boolean;
  familyLabel: string | null;
}

/** What he changed on his device meanwhile stays. False when nothing was saved. */
export function familySaveProfile(owner: Owner, fields: Partial<FamilyMembership>): boolean {
  if (!familyRequestCurrent(owner)) return false;
  const data = loadData();
  Object.assign(data.profile, fields);
  return saveData(data);
}

/** Starts a request: `isCurrent` says whether its answer is still wanted. */
export function familyRequest() {
  const owner = currentOwner();
  const view = familyRequestView();
  return { ...owner, owner, isCurrent: () => familyRequestCurrent(owner, view) };
}
