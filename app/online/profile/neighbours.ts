// What the account screens ask of files that are not there on every device yet. The owner of a function only assigns it.

import type { SavedData } from "../../core/record/saved-data-types.ts";
import type { Markup } from "../../core/screen/markup.ts";

declare module "../../core/page.ts" {
  interface Page {
    // online
    changerUtilisateur: () => unknown;
    createHostedRoom: (options: { openRoom: boolean }) => unknown;
    creerNouveauCompteEnLigne: () => unknown;
    publierDefiEnseignant: () => unknown;
    renderAccountDevicesEntry: () => Markup;
    renderAccountPairingEntry: (data: SavedData) => Markup;
    supprimerDonneesServeur: () => unknown;
  }
}
