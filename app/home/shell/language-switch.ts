import { offer } from "../../core/page.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { showMascot } from "../../core/screen/effects.ts";
import { bringCardTexts } from "../../game/cards/card-translations.ts";
import { menuChoixRole } from "../pages/homes.ts";

/** Called by the selector at the end of the home screen, which is then drawn again in the new language. */
function changerLangue(newLang: string): void {
  saveSettings({ lang: newLang });
  document.documentElement.lang = newLang;
  void bringCardTexts();
  showMascot();
  menuChoixRole();
}

offer({ changerLangue });
