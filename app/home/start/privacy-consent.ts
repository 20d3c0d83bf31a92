// Informs about the use of the player's data, and asks how far the application may use the network.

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

/**
 * Each choice sets all three switches, so nothing of an earlier answer survives. Changing from
 * "online" to "lan", for example, also takes back the confirmed age.
 */
const CHOICES = {
  online: { offlineMode: false, lanOnlyMode: false, onlineAgeConfirmed: true },
  lan: { offlineMode: false, lanOnlyMode: true, onlineAgeConfirmed: false },
  offline: { offlineMode: true, lanOnlyMode: false, onlineAgeConfirmed: false },
};

/**
 * Shows step 2 of the first start, and also serves players who have finished it; they get no back
 * button. Displaying it stores nothing. The answer is saved by accepterRgpd, which all three
 * buttons call.
 */
export function menuRgpdConsent(): void {
  const data = loadData();
  // When the public server is closed for this profile, the age box is disabled. The online button
  // is drawn disabled and only a change of that box can enable it, so it stays out of reach, while
  // the other two answers still work.
  const blocked = isPublicServerClosed(data);
  renderWelcome({
    step: 2,
    title: renderUiLabel(runtimeUi("👋 Bienvenue dans Tallyfox")),
    subtitle: runtimeUi("Avant de commencer, voici comment on respecte tes données."),
    badge: runtimeUi("Vie privée • RGPD"),
    wide: true,
    // A player who cannot read the chosen language can go back and change it. After the first start, this is done in the
    // settings.
    backAction: !data.settings.onboardingCompleted && (() => page.menuChoixLangue?.()),
    content: html`<ul class="promises">
${promise("lock", runtimeUi("Tes données restent chez toi"), runtimeUi("Tes scores, badges et progression sont stockés sur ton appareil. Aucune publicité, aucun tracker ni revente de données à des tiers."))}
${promise("earth", runtimeUi("Mode en ligne au choix"), runtimeUi("Pour les duels, le classement et la sauvegarde multi-appareils, notre serveur reçoit ton pseudo, tes scores et les données de progression nécessaires à ces fonctions. Tu peux refuser et continuer à jouer aux activités hors ligne."), runtimeUi("Il reçoit aussi ce que contient ton profil (prénom, âge, sexe, nationalité, école, classe), tes réglages et tes 200 dernières parties, avec leur date et leur heure."))}
${promise("shield", runtimeUi("Tes droits (RGPD)"), runtimeUi("Passe hors ligne quand tu veux. Ton profil a un bouton pour effacer les données de cet appareil, et un autre pour supprimer ton compte en ligne."))}
</ul>
<div class="notice is-warning"><div><strong>${runtimeUi("Tu as moins de 15 ans ?")}</strong>
<p>${runtimeUi("La vérification d’une autorisation parentale n’est pas disponible. Avant 15 ans, utilise le mode hors ligne ou une séance encadrée sur le réseau local de ton établissement.")}</p>
<p>${runtimeUi("Le mode classe sur Internet, les classements et la sauvegarde distante restent désactivés pour les profils de moins de 15 ans. Un rôle parent ou enseignant ne remplace pas cette vérification.")}</p></div></div>
<div class="consent">
<label><input type="checkbox" id="rgpdAgeCheck" ${blocked && "disabled"}>${runtimeUi("Je déclare avoir 15 ans ou plus et je choisis les fonctions en ligne décrites ci-dessus.")}</label>
${blocked && html`<p role="status">${runtimeUi("Le serveur public est désactivé pour ce profil. Le jeu local et le réseau local encadré restent disponibles.")} ${isKnownMinorProfile(data) && ageNote(data)}</p>`}
<button type="button" class="text-btn" ${uiActionAttrs(ouvrirConfidentialite)}>${renderUiIcon("lock")}${runtimeUi("Lire la politique de confidentialité avant de choisir")}</button>
<button type="button" class="mini-action-btn" id="rgpdOnlineBtn" disabled ${uiActionAttrs(() => accepterRgpd("online"))}>${renderUiIcon("check")}${t("rgpdAcceptOnline")}</button>
</div>
<div class="consent-answers">
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => accepterRgpd("lan"))}>${renderUiIcon("school")}${t("rgpdLanOnly")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => accepterRgpd("offline"))}>${renderUiIcon("lock")}${t("rgpdOffline")}</button>
</div>`,
  });
  // Added after renderWelcome, because the box does not exist before. Without this listener the
  // online button would stay disabled for everybody.
  ageBox()?.addEventListener("change", () => {
    // Follows the box in both directions: removing the tick disables the button again. The button
    // is part of the same screen, so it is surely found.
    document.querySelector<HTMLButtonElement>("#rgpdOnlineBtn")!.disabled = !isAgeDeclared();
  });
}

/**
 * Looked up at each use, since a new drawing of the screen replaces the box.
 */
const ageBox = () => document.querySelector<HTMLInputElement>("#rgpdAgeCheck");
/**
 * A missing box counts as not declared. Calling accepterRgpd("online") while another screen is
 * shown is therefore refused.
 */
const isAgeDeclared = (): boolean => ageBox()?.checked === true;

/**
 * Each text becomes a paragraph of its own; the promise about the online mode passes two.
 */
const promise = (icon: UiIconName, title: string, ...texts: readonly string[]) =>
  html`<li>${renderUiIcon(icon)}<div><h2>${title}</h2>${texts.map((text) => html`<p>${text}</p>`)}</div></li>`;

/** `mode` is "online", "lan" or "offline". All three count as consent, because a choice was made. */
export function accepterRgpd(mode: string): boolean {
  // Accepts only the three keys of CHOICES, not inherited names such as "toString". This also
  // makes the cast below correct.
  if (!Object.hasOwn(CHOICES, mode)) return false;
  const data = loadData();
  // Checks the same conditions as the screen, on the record as it is now, because the function is
  // exported and can be called without the button. "lan" and "offline" need no declared age.
  if (mode === "online" && (isPublicServerClosed(data) || !isAgeDeclared())) return false;
  // The empty first argument leaves the profile fields alone. Network choice, consent and its time
  // go into one save, so consent is never stored without the choice it belongs to.
  const saved = commitLocalProfileChanges(
    {},
    { ...CHOICES[mode as keyof typeof CHOICES], rgpdConsent: true, rgpdConsentDate: new Date().toISOString() },
  );
  // The consent screen stays open with the error message, and the player can answer again.
  if (!saved) return false;
  // This save does not touch onboardingCompleted, so the value loaded before it still holds. A
  // player in the first start goes on to step 3, the others to the choice of role.
  if (data.settings.onboardingCompleted) menuChoixRole();
  else menuOnboarding();
  return true;
}
