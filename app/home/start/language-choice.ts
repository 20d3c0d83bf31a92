// The first screen of a new player, in all four languages.

import { isUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { showMascot } from "../../core/screen/effects.ts";
import { html } from "../../core/screen/markup.ts";
import { bringCardTexts } from "../../game/cards/card-translations.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { renderFlag } from "../flags.ts";
import { menuRgpdConsent } from "./privacy-consent.ts";
import { commitLocalProfileChanges } from "./profile-write.ts";
import { storageNotice } from "./storage-notice.ts";
import { renderWelcome } from "./welcome.ts";

/**
 * Each row is written in its own language, because the reader has not chosen one yet. The order is
 * that of the buttons and of the greetings in the subtitle.
 */
const LANGUAGES: readonly { id: UiLanguage; name: string; welcome: string; detected: string }[] = [
  { id: "fr", name: "Français", welcome: "Bienvenue !", detected: "détecté" },
  { id: "en", name: "English", welcome: "Welcome!", detected: "detected" },
  { id: "es", name: "Español", welcome: "¡Te damos la bienvenida!", detected: "detectado" },
  { id: "zh", name: "中文", welcome: "欢迎！", detected: "已检测到" },
];

/** The browser's language, if the program has it. */
export function detectLanguage(tag: string | undefined = globalThis.navigator?.language): UiLanguage {
  // An empty tag does not trigger the default parameter, so it is caught here and counts as
  // French.
  const spoken = (tag || "fr").toLowerCase();
  // Comparing only the beginning covers regions: "fr-CA" gives "fr". English is not in the list
  // because it is the result for everything else, "en-GB" as well as "pt-BR".
  return (["fr", "es", "zh"] as const).find((id) => spoken.startsWith(id)) ?? "en";
}

export function menuChoixLangue(): void {
  const detected = detectLanguage();
  renderWelcome({
    step: 1,
    title: renderUiLabel("🌍 Tallyfox"),
    subtitle: LANGUAGES.map(({ welcome }) => welcome).join(" · "),
    badge: "Language · Langue · Idioma · 语言",
    content: html`${storageNotice(detected)}<div class="welcome-choices">${LANGUAGES.map(
      ({ id, name, detected: found }) =>
        html`<button type="button" class="card ${id === detected && "is-on"}" lang="${id}" ${uiActionAttrs(() => choisirLangue(id))}>${renderFlag(id)}<span class="card-title">${name}</span>${id === detected && html`<span>↑ ${found}</span>`}</button>`,
    )}</div>`,
  });
}

/**
 * Returns false for an unknown language or a failed save. Nothing after the save has run then, so
 * the choice stays on the screen and can be repeated.
 */
export function choisirLangue(langId: string): boolean {
  if (!isUiLanguage(langId)) return false;
  // The language is also passed separately, since the saved one is still the old one if writing
  // fails and the error must be readable.
  if (!commitLocalProfileChanges({}, { lang: langId, langChosen: true }, langId)) return false;
  document.documentElement.lang = langId;
  void bringCardTexts();
  showMascot();
  // Browsers allow music only after a first click, which this one is.
  BGM.menu();
  menuRgpdConsent();
  return true;
}

offer({ menuChoixLangue });
