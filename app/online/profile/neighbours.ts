// Functions that the profile calls through `page`, because an import would close a circle.

import type { SavedData } from "../../core/record/saved-data-types.ts";
import type { Markup } from "../../core/screen/markup.ts";

declare module "../../core/page.ts" {
  interface Page {
    // online
    changerUtilisateur: (options?: { isNextPlayer?: boolean }) => unknown;
    createHostedRoom: (options: { openRoom: boolean }) => unknown;
    creerNouveauCompteEnLigne: () => unknown;
    publierDefiEnseignant: () => unknown;
    renderAccountDevicesEntry: () => Markup;
    renderAccountPairingEntry: (data: SavedData) => Markup;
    supprimerDonneesServeur: () => unknown;
  }
}
