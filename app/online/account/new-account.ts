// Creates a new online account after the old one was deleted. The progress on this device stays.

import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { menuProfil } from "../profile/profile-menu.ts";
import { takeNewIdentity } from "./new-identity.ts";

const QUESTION =
  "Créer un nouveau compte en ligne avec un nouvel identifiant ?\n\nTon ancien compte restera supprimé. Ta progression locale sera conservée. Tu pourras ensuite réactiver la connexion dans les paramètres.";

/** True when the new identity is stored. The player stays offline until he changes the setting. */
export function creerNouveauCompteEnLigne(): boolean {
  const { profile: old } = viewData();
  if (!old.remoteAccountDeleted || !confirm(runtimeUi(QUESTION))) return false;
  const isCurrent = () => {
    const data = viewData();
    return isCurrentOwner(old, data) && data.profile.remoteAccountDeleted === true;
  };
  if (!isCurrent()) return false;
  // The running game is bound to the old identity.
  cleanupSpecialModes();
  try {
    if (!takeNewIdentity(isCurrent, { offlineMode: true, lanOnlyMode: false })) return false;
  } catch (error) {
    showMessage(
      appErrorUi(error) ||
        runtimeUi("Impossible de créer le nouveau compte. Les données actuelles ont été conservées."),
    );
    return false;
  }
  menuProfil();
  return true;
}

offer({ creerNouveauCompteEnLigne });
