/*
 * Makes the card screens and actions available to the page and watches for card pictures that fail
 * to load.
 */
import { offer } from "../../core/page.ts";
import { menuAlbumsCartes } from "./card-album-screens.ts";
import { replaceBrokenCardPicture } from "./card-art.ts";
import { closeCardLearningQuestion } from "./card-question-dialog.ts";
import { menuRecevoirCarte } from "./card-receiving.ts";
import { envoyerCarte, menuHistoriqueEnvoisCartes } from "./card-sending.ts";

offer({
  closeCardLearningQuestion,
  envoyerCarte,
  menuAlbumsCartes,
  menuHistoriqueEnvoisCartes,
  menuRecevoirCarte,
});
// Error events of pictures do not bubble, so the document receives them only in the capture phase,
// which `true` selects.
document.addEventListener("error", replaceBrokenCardPicture, true);
