// Gives the player of this device a new id, because the server has deleted or refused the old one. The progress stays.
import { createAccountToken, createProfileId, createRecoveryCode } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { rebindLocalGameOwnership } from "./rebind-games.ts";

/** False when the record has changed meanwhile. Throws an error with a text for the player when saving fails. */
export function takeNewIdentity(isCurrent = () => true, settings: Partial<SavedData["settings"]> = {}): boolean {
  const data = loadData();
  const stamp = JSON.stringify(data);
  if (!isCurrent()) return false;
  const old = data.profile.playerId;
  const playerId = createProfileId();
  if (!playerId || playerId === old) throw new Error("Impossible de créer un nouvel identifiant. Réessayez.");
  const next = rebindLocalGameOwnership(data, old, playerId);
  Object.assign(next.profile, {
    playerId,
    accountToken: createAccountToken(),
    recoveryCode: createRecoveryCode(),
    remoteAccountDeleted: false,
  });
  Object.assign(next.settings, settings);
  if (!isCurrent() || JSON.stringify(loadData()) !== stamp) return false;
  if (!saveData(next))
    throw new Error(
      "Le nouveau compte n’a pas pu être enregistré. Le profil et ses données ont été conservés. Vérifiez l’espace disponible.",
    );
  return true;
}
