// What happens with the player's data, and how far the application may use the network.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, type UiIconName } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { isKnownMinorProfile, isPublicServerClosed } from "../../core/record/profile-age.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { ouvrirConfidentialite } from "../../core/sharing/sharing.ts";
import "../neighbours.ts";
import { menuChoixRole } from "../pages/homes.ts";
import { menuOnboarding } from "./onboarding.ts";
import { commitLocalProfileChanges } from "./profile-write.ts";
import { renderWelcome } from "./welcome.ts";

const CHOICES = {
  online: { offlineMode: false, lanOnlyMode: false, onlineAgeConfirmed: true },
  lan: { offlineMode: false, lanOnlyMode: true, onlineAgeConfirmed: false },
  offline: { offlineMode: true, lanOnlyMode: false, onlineAgeConfirmed: false },
};

export function menuRgpdConsent(): void {
  const data = loadData();
  const blocked = isPublicServerClosed(data);
  renderWelcome({
    step: 2,
    title: renderUiLabel(runtimeUi("👋 Bienvenue dans Tallyfox")),
    subtitle: runtimeUi("Avant de commencer, voici comment on respecte tes données."),
    badge: runtimeUi("Vie privée • RGPD"),
    wide: true,
    // Somebody who cannot read the chosen language chooses another one. Players who come here later have the settings.
    backAction: !data.settings.onboardingCompleted && (() => page.menuChoixLangue?.()),
    content: html`<ul class="promises">
${promise("lock", runtimeUi("Tes données restent chez toi"), runtimeUi("Scores, badges et progrès sont gardés sur cet appareil. Ni publicité, ni traceur, ni revente."))}
${promise("earth", runtimeUi("Mode en ligne au choix"), runtimeUi("Pour les duels, les classements et la sauvegarde sur plusieurs appareils, le serveur reçoit ton pseudo, tes scores et ta progression. Tu peux refuser et jouer hors ligne."), runtimeUi("Il reçoit aussi ce que contient ton profil (prénom, âge, sexe, nationalité, école, classe), tes réglages et tes 200 dernières parties, avec leur date et leur heure."))}
${promise("shield", runtimeUi("Tes droits (RGPD)"), runtimeUi("Passe hors ligne quand tu veux. Ton profil a un bouton pour effacer les données de cet appareil, et un autre pour supprimer ton compte en ligne."))}
</ul>
<div class="notice is-warning"><div><strong>${runtimeUi("Tu as moins de 15 ans ?")}</strong> ${runtimeUi("Joue hors ligne, ou sur le réseau de l’école avec un adulte. L’accord d’un parent ne peut pas être vérifié : classe en ligne, classements et sauvegarde à distance restent fermés avant 15 ans, même avec un profil de parent ou d’enseignant.")}</div></div>
<div class="consent">
<label><input type="checkbox" id="rgpdAgeCheck" ${blocked && "disabled"}>${runtimeUi("Je déclare avoir 15 ans ou plus et je choisis les fonctions en ligne décrites ci-dessus.")}</label>
${blocked && html`<p role="status">${runtimeUi("Le serveur public est désactivé pour ce profil. Le jeu local et le réseau local encadré restent disponibles.")} ${isKnownMinorProfile(data) && ageNote(data)}</p>`}
<button type="button" class="text-btn" ${uiActionAttrs(ouvrirConfidentialite)}>${renderUiIcon("lock")}${runtimeUi("Lire la politique de confidentialité avant de choisir")}</button>
</div>
<div class="consent-answers">
<button type="button" class="mini-action-btn" ${blocked && "disabled"} ${uiActionAttrs(() => accepterRgpd("online"))}>${renderUiIcon("check")}${t("rgpdAcceptOnline")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => accepterRgpd("lan"))}>${renderUiIcon("school")}${t("rgpdLanOnly")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => accepterRgpd("offline"))}>${renderUiIcon("lock")}${t("rgpdOffline")}</button>
</div>`,
  });
}

const promise = (icon: UiIconName, title: string, ...texts: readonly string[]) =>
  html`<li>${renderUiIcon(icon)}<div><h2>${title}</h2>${texts.map((text) => html`<p>${text}</p>`)}</div></li>`;

/** On a phone the box stands below the window: it comes into sight and says that it is missing. */
function isAgeDeclared(): boolean {
  const box = document.querySelector<HTMLInputElement>("#rgpdAgeCheck");
  if (!box || box.checked) return Boolean(box);
  box.setCustomValidity(runtimeUi("Coche cette case seulement si tu as 15 ans ou plus."));
  box.addEventListener("change", () => box.setCustomValidity(""), { once: true });
  return box.reportValidity();
}

/** "online", "lan" or "offline". Every answer is a consent: it says that a choice was made, not which. */
export function accepterRgpd(mode: string): boolean {
  if (!Object.hasOwn(CHOICES, mode)) return false;
  const data = loadData();
  if (mode === "online" && (isPublicServerClosed(data) || !isAgeDeclared())) return false;
  const saved = commitLocalProfileChanges(
    {},
    { ...CHOICES[mode as keyof typeof CHOICES], rgpdConsent: true, rgpdConsentDate: new Date().toISOString() },
  );
  if (!saved) return false;
  if (data.settings.onboardingCompleted) menuChoixRole();
  else menuOnboarding();
  return true;
}
