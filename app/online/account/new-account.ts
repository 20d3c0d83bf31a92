// After the online account was deleted, the player may begin another one and keep all that is on this device.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { createAccountToken, createProfileId, createRecoveryCode } from "../../core/record/ids-dates.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { rebindLocalGameOwnership } from "./rebind-games.ts";
import { menuProfilSolo } from "./solo-profile.ts";

const QUESTION =
  "Créer un nouveau compte en ligne avec un nouvel identifiant ?\n\nTon ancien compte restera supprimé. Ta progression locale sera conservée. Tu pourras ensuite réactiver la connexion dans les paramètres.";

/** True when the new identity is stored. It stays offline until the player chooses otherwise. */
export function creerNouveauCompteEnLigne(): boolean {
  const { profile: old } = viewData();
  if (!old["remoteAccountDeleted"] || !confirm(runtimeUi(QUESTION))) return false;
  const isCurrent = () => {
    const data = viewData();
    return isCurrentOwner(old, data) && data.profile["remoteAccountDeleted"] === true;
  };
  if (!isCurrent()) return false;
  // What runs is signed with the old identity.
  cleanupSpecialModes();
  try {
    const data = loadData();
    const stamp = JSON.stringify(data);
    if (!isCurrent()) return false;
    const playerId = createProfileId();
    if (!playerId || playerId === old.playerId)
      throw new Error("Impossible de créer un nouvel identifiant. Réessayez.");
    const next = rebindLocalGameOwnership(data, old.playerId, playerId);
    Object.assign(next.profile, {
      ...{ playerId, accountToken: createAccountToken(), recoveryCode: createRecoveryCode() },
      ...{ remoteAccountDeleted: false, roomCode: "", hostUrl: "", adminKey: "", isTeacherHost: false },
    });
    Object.assign(next.settings, { offlineMode: true, lanOnlyMode: false });
    if (!isCurrent() || JSON.stringify(loadData()) !== stamp) return false;
    if (!saveData(next))
      throw new Error(
        "Le nouveau compte n’a pas pu être enregistré. Le profil et ses données ont été conservés. Vérifiez l’espace disponible.",
      );
  } catch (error) {
    showMessage(
      appErrorUi(error) ||
        runtimeUi("Impossible de créer le nouveau compte. Les données actuelles ont été conservées."),
    );
    return false;
  }
  menuProfilSolo();
  return true;
}

offer({ creerNouveauCompteEnLigne });
