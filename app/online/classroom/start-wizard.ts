// The start assistant for users who have not finished the first start: as a teacher, as a pupil in class, or alone.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, type UiIconName } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { choisirRoleDemarrage } from "../../home/start/role-start.ts";
import { menuParametres } from "../settings/settings.ts";
import { chargerBataillesEleve } from "../teacher/battles/battle-banner.ts";
import { ouvrirAssistantEnseignantRapide } from "./teacher-forms.ts";

/**
 * Used twice, for the empty element on the screen and for the loader that fills it, which must
 * agree.
 */
const BATTLES = "startWizardBattles";

/**
 * Draws the whole assistant in one go. Each card hands over to another screen or to
 * `choisirRoleDemarrage`, so no choice is stored here.
 */
function ouvrirAssistantDemarrage(): void {
  // Only highlights one of the two shortcuts; the three cards are the same for everyone.
  const { preferredMode } = loadData().settings;
  // The title and text are translated here, so callers pass the French source text.
  const card = (icon: UiIconName, title: string, text: string, action: () => unknown) =>
    html`<button type="button" class="card" ${uiActionAttrs(action)}>${renderUiIcon(icon)}<span class="card-title">${runtimeUi(title)}</span><span>${runtimeUi(text)}</span></button>`;
  // A plain label without an action. With `preferredMode` "solo", the first one gets the class
  // "done" and the second does not.
  const shortcut = (mode: string, title: string, text: string) =>
    html`<span class="collection-pill ${preferredMode === mode && "done"}"><strong>${runtimeUi(title)}</strong> ${runtimeUi(text)}</span>`;
  renderScreen({
    navSection: "sessions",
    title: renderUiLabel(runtimeUi("🧭 Assistant de démarrage")),
    subtitle: runtimeUi("Choisis directement le bon parcours : enseignant, joueur en classe ou joueur solo."),
    heroBadge: runtimeUi("Premiers pas"),
    compact: true,
    // The wrapper makes sure that `menuPrincipal` is called without arguments, whatever the caller
    // of `backAction` passes.
    backAction: () => menuPrincipal(),
    content: html`<section class="class-page"><h2>${runtimeUi("1. Choisir le mode")}</h2><div class="card-list">
${card("teacher", "Enseignant", "Préparer rapidement une classe, une salle et une séance.", () => ouvrirAssistantEnseignantRapide())}
${card("school", "Joueur en classe", "Rejoindre une salle et participer aux activités de classe.", () => choisirRoleDemarrage("classroom"))}
${card("profile", "Joueur solo", "Jouer immédiatement en autonomie.", () => choisirRoleDemarrage("solo"))}</div>
<h2>${runtimeUi("2. Raccourcis")}</h2><div class="collections-strip">${shortcut("solo", "Solo", "Partie rapide")}${shortcut("classroom", "Classe", "Salle et synchronisation")}</div>
<div id="${BATTLES}"></div>
<div class="network-actions"><button type="button" class="mini-action-btn" ${uiActionAttrs(() => menuParametres())}>${renderUiIcon("settings")} ${runtimeUi("Paramètres")}</button></div></section>`,
  });
  // Must follow `renderScreen`, because the element with this id is part of the screen just drawn.
  // The battles are an extra, so a failed request is ignored and the assistant stays usable.
  // Nothing waits for them either.
  chargerBataillesEleve(BATTLES).catch(() => {});
}

// The function is not exported, so other modules open the assistant through the page and need not
// import this one.
offerScreens({ ouvrirAssistantDemarrage });
