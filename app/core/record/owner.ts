// Identifies the player whose record this device contains. Another player may take over the device during a wait. What was
// started for one player must not be shown to the next one or written into that record.
import type { SavedData } from "./saved-data-types.ts";
import { viewData } from "./storage.ts";

export interface Owner {
  playerId: string;
  /** The token changes when the account is recovered. What was started before then counts as another owner's. */
  accountToken: string;
}

type WithProfile = Readonly<Pick<SavedData, "profile">>;

/** Called when something is started. */
export const currentOwner = ({ profile }: WithProfile = viewData()): Owner => ({
  playerId: profile.playerId || "",
  accountToken: profile.accountToken || "",
});

/** Called before the result is shown or written. */
export function isCurrentOwner(owner: Partial<Owner>, data: WithProfile = viewData()): boolean {
  const { playerId, accountToken } = currentOwner(data);
  return (owner.playerId || "") === playerId && (owner.accountToken || "") === accountToken;
}
