import { offer } from "../../core/page.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { showMascot } from "../../core/screen/effects.ts";
import { menuChoixRole } from "../pages/homes.ts";

/** From the selector at the foot of the home, which is then drawn again in the new language. */
export function changerLangue(newLang: string): void {
  saveSettings({ lang: newLang });
  document.documentElement.lang = newLang;
  showMascot();
  menuChoixRole();
}

offer({ changerLangue });
