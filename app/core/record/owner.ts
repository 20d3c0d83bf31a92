// Whose record this device holds. After every wait somebody else may have sat down: what was begun for one player is never
// shown to the next, nor written into his record.
import type { SavedData } from "./saved-data-types.ts";
import { viewData } from "./storage.ts";

export interface Owner {
  playerId: string;
  /** Another one after the account was got back: what the old one began has ended too. */
  accountToken: string;
}

type WithProfile = Readonly<Pick<SavedData, "profile">>;

/** Taken when something begins. */
export const currentOwner = ({ profile }: WithProfile = viewData()): Owner => ({
  playerId: profile.playerId || "",
  accountToken: profile.accountToken || "",
});

/** Asked before anything is shown or written for him. */
export function isCurrentOwner(owner: Partial<Owner>, data: WithProfile = viewData()): boolean {
  const { playerId, accountToken } = currentOwner(data);
  return (owner.playerId || "") === playerId && (owner.accountToken || "") === accountToken;
}
