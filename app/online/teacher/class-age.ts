// Tells teachers which pupils are old enough to join an online class, so that a primary school teacher does not create a class
// that her pupils cannot join.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { isPublicServerClosed } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hubButton } from "../../home/pages/hub-kit.ts";
import { sessionsPage } from "../../home/pages/teacher-pages.ts";
import { menuParametres } from "../settings/settings.ts";

const whoMayJoin = (): string =>
  runtimeUi(
    "Un élève peut rejoindre une classe en ligne à partir de 15 ans. Les plus jeunes jouent dans une séance, sans rattachement.",
  );

const sessionButton = (look?: "validate-btn"): Markup =>
  hubButton(runtimeUi("Préparer une séance"), sessionsPage(), look);

export const classAgeNotice = (): Markup =>
  html`<section class="notice"><p>${whoMayJoin()}</p>${sessionButton()}</section>`;

/** Shown instead of online data when the settings forbid the server. Trying again would not help. */
export const offlineClasses = (): Markup =>
  html`<section class="info-panel"><p>${runtimeUi("Les classes et leurs devoirs sont gardés en ligne, et les réglages de cet appareil l’en tiennent à l’écart.")}</p>
<p>${whoMayJoin()}</p>
<div class="network-actions">${sessionButton("validate-btn")}${hubButton(runtimeUi("Modes de connexion"), !isPublicServerClosed(viewData()) && (() => menuParametres()), "text-btn")}</div></section>`;
