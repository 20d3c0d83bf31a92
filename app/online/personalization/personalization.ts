// The screen with all wallpapers and avatars. Every wallpaper can be previewed, and equipped if it is unlocked.

import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { getCosmeticState, getSelectedBackground, type OwnedBackground } from "../../core/look/player-theme.ts";
import { offerScreens, page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { menuHubCollection } from "../../home/pages/challenge-pages.ts";
import { accountCosmeticLabel, accountRenderScope, accountUiLabel } from "../account/account-ui.ts";
import { renderProfileAvatarHeader } from "./avatar-choice.ts";
import { cosmeticUnlockDescription } from "./cosmetics.ts";
import { rememberForm } from "./form-memory.ts";
import { mettreAJourApercuIconesProfil } from "./icon-pack.ts";
import { connectLooks, markLook, renderLooks } from "./looks.ts";
import { getPersonalizationPreviewBackground, showPersonalizationPreview } from "./personalization-preview.ts";
import { renderPlayerAvatarPicker, selectionnerFond, wallpaperLook } from "./pickers.ts";

type WallpaperFilter = "available" | "all";

/**
 * Both the filter buttons and the grid read this while they are drawn, so it has to be set before
 * either is redrawn.
 */
let personalizationFilter: WallpaperFilter = "available";

interface PersonalizationOptions {
  backAction?: () => unknown;
  backLabel?: string;
}

/** The button on a form that opens this screen. The input of the form is kept. */
export const renderPersonalizationEntry = (): Markup =>
  html`<button type="button" class="mini-action-btn" ${uiActionAttrs(ouvrirPersonnalisationDepuisFormulaire)}>${renderUiIcon("palette")}${runtimeUi("Personnalisation · Fonds et avatars")}</button>`;

/**
 * Opens the screen with a way back that rebuilds the form. The steps depend on their order:
 * remember, leave, draw the form again, then restore.
 */
function ouvrirPersonnalisationDepuisFormulaire(): void {
  // Must run before `menuPersonnalisation` replaces the form, because it reads the fields from the
  // document.
  const restoreForm = rememberForm();
  const backAction = () => {
    // Draws the form anew, without the unsaved input. `restoreForm` then finds the new fields by
    // their ids.
    page.menuProfil?.();
    restoreForm();
    // Setting a field's value from code fires no change event, so the icon preview would still
    // show the saved pack without this call.
    const icons = document.querySelector<HTMLSelectElement>("#iconPackSelect");
    if (icons) mettreAJourApercuIconesProfil(icons.value);
  };
  menuPersonnalisation({ backAction, backLabel: runtimeUi("Retour au profil") });
}

/**
 * `connectLooks` comes last because it searches the document for the lists. Its listeners sit on
 * the lists and look up the buttons at each key press, so they don't depend on the buttons drawn
 * first.
 */
export function menuPersonnalisation(options: PersonalizationOptions = {}): void {
  accountRenderScope(() => renderAccountPersonalization(options));
  connectLooks();
}

/**
 * Without options, as from the navigation, the way back leads to the collection. The profile form
 * passes its own action and label.
 */
function renderAccountPersonalization({ backAction = menuHubCollection, backLabel }: PersonalizationOptions): void {
  const data = viewData();
  const cosmetics = getCosmeticState(data);
  const { backgrounds } = cosmetics;
  // Builds one filter button. Its pressed state is right at the first drawing; afterwards
  // `filtrerFondsPersonnalisation` updates the attribute, as it doesn't redraw the buttons.
  const filter = (name: WallpaperFilter, label: string) =>
    html`<button type="button" class="mini-action-btn" data-wallpaper-filter="${name}" aria-pressed="${String(name === personalizationFilter)}" ${uiActionAttrs(() => filtrerFondsPersonnalisation(name))}>${label}</button>`;

  renderScreen({
    title: runtimeUi("À chacun son univers."),
    subtitle: runtimeUi("Les fonds gagnés en jouant et dans les coffres, au même endroit."),
    heroBadge: runtimeUi("Personnalisation"),
    navSection: "personalization",
    backAction,
    backLabel: backLabel ?? runtimeUi("Retour à la collection"),
    content: html`<section class="spotlight player-stage is-sticky"><div class="spotlight-copy"><div id="wallpaperSummary">${wallpaperSummary()}</div>
<p id="wallpaperFeedback" aria-live="polite">${runtimeUi("Sélectionne un fond pour le prévisualiser. Équiper enregistre ton choix.")}</p></div><div class="profile-avatar-header">${renderProfileAvatarHeader(data)}</div></section>
<section><div class="wallpaper-filters"><div class="network-actions" role="group" aria-label="${runtimeUi("Fonds à afficher")}">
${filter("available", runtimeUi("Débloqués ({v4})", { v4: backgrounds.filter(({ unlocked }) => unlocked).length }))}
${filter("all", runtimeUi("Tous ({v6})", { v6: backgrounds.length }))}</div>
<p>${runtimeUi("Niveau de joueur {v7}", { v7: getLevelInfo(data.stats.xp).level })}</p></div>
<div class="looks is-wide" id="wallpaperGrid" role="radiogroup" aria-label="${t("profile_choose_wallpaper")}">${renderPersonalizationBackgrounds()}</div></section>
<details class="fold"><summary>${runtimeUi("Mes avatars")}</summary>${renderPlayerAvatarPicker(cosmetics)}</details>`,
  });
}

/**
 * The wallpaper that the controls are about: the previewed one, or else the equipped one. Summary,
 * grid and feedback all use it, so they can't disagree about what is shown.
 */
const candidate = (): OwnedBackground => getPersonalizationPreviewBackground() ?? getSelectedBackground();

/** The previewed or equipped wallpaper, and the buttons for it. */
function wallpaperSummary(): Markup {
  const shown = candidate();
  const equipped = getSelectedBackground();
  // The lock is tested first. With bg_01 equipped, a preview of a locked bg_20 gives "Fond
  // verrouillé", one of an unlocked bg_02 gives "Équiper ce fond", and no preview gives "Déjà
  // équipé". The button can be pressed only in the second case.
  const label = !shown.unlocked ? "Fond verrouillé" : shown.id === equipped.id ? "Déjà équipé" : "Équiper ce fond";
  return html`<p class="chip is-lit">${runtimeUi("Fond équipé : {v2}", { v2: accountCosmeticLabel(equipped) })}</p>
<h2>${accountCosmeticLabel(shown)}</h2><p>${cosmeticUnlockDescription(shown)}</p>
<div class="network-actions"><button type="button" class="validate-btn" ${(!shown.unlocked || shown.id === equipped.id) && "disabled"} ${uiActionAttrs(equiperApercuFond)}>${runtimeUi(label)}</button>
<button type="button" class="text-btn" ${!getPersonalizationPreviewBackground() && "disabled"} ${uiActionAttrs(annulerApercuFond)}>${runtimeUi("Annuler l’aperçu")}</button></div>`;
}

function renderPersonalizationBackgrounds(): Markup {
  const { backgrounds } = getCosmeticState();
  // A previewed wallpaper that is locked drops out of the list under "available". `renderLooks`
  // then finds no chosen look and gives the tab stop to the first one in the list.
  const looks = backgrounds
    .filter(({ unlocked }) => unlocked || personalizationFilter === "all")
    .map((background) => ({ ...wallpaperLook(background), state: wallpaperState(background) }));
  // The last argument keeps locked wallpapers enabled, unlike in the pickers. That is possible
  // because a click here only previews and saves nothing.
  return renderLooks("wallpaper", looks, candidate().id, previsualiserFond, () => true);
}

/**
 * `selected` stands for the equipped wallpaper, not the previewed one. During a preview the mark
 * "Équipé" and the checked radio button are therefore on different wallpapers.
 */
const wallpaperState = ({ selected, unlocked }: OwnedBackground): Markup => {
  if (selected) return html`<span class="look-state">${accountUiLabel("{v0} Équipé", "check")}</span>`;
  // Visible only to screen readers: the picture itself shows that the wallpaper is unlocked.
  if (unlocked) return html`<span class="sr-only">${runtimeUi("Disponible")}</span>`;
  return html`<small>${runtimeUi("Verrouillé · Aperçu possible")}</small>`;
};

/** Shows a wallpaper behind the page without saving it, even a locked one. */
export function previsualiserFond(id: string): boolean {
  // An unknown id is refused before anything changes, so a running preview stays as it is.
  if (!getCosmeticState().backgrounds.some((background) => background.id === id)) return false;
  // The preview has to be set first, because the controls ask `candidate` what to show.
  showPersonalizationPreview(id);
  updatePersonalizationControls();
  return true;
}

/**
 * Once the preview is null, `candidate` falls back to the equipped wallpaper, and the summary and
 * the checked look follow. The message replaces the usual status text, which would only say that
 * the wallpaper is equipped.
 */
function annulerApercuFond(): void {
  showPersonalizationPreview(null);
  updatePersonalizationControls(runtimeUi("Aperçu annulé. Ton fond équipé est rétabli."));
  focusChosenWallpaper();
}

function equiperApercuFond(): boolean {
  // Kept in a variable, since the preview is cleared below but its label is still needed for the
  // message.
  const background = getPersonalizationPreviewBackground();
  // If saving fails, `selectionnerFond` shows a message, and the preview stays.
  if (!background?.unlocked || !selectionnerFond(background.id)) return false;
  showPersonalizationPreview(null);
  // A full redraw, because the mark "Équipé" moves from one wallpaper to another and `markLook`
  // changes only the checked state and the tab stop. The focus is set last, as the redraw replaces
  // the buttons.
  redraw(document.getElementById("wallpaperGrid")!, renderPersonalizationBackgrounds());
  updatePersonalizationControls(runtimeUi("Fond équipé : {v0}", { v0: accountCosmeticLabel(background) }));
  focusChosenWallpaper();
  return true;
}

/** The pressed button is disabled now, so the focus moves to the list. */
const focusChosenWallpaper = () =>
  document.querySelector<HTMLElement>('#wallpaperGrid [aria-checked="true"]')?.focus({ preventScroll: true });

/**
 * Brings summary, feedback and the checked look in line with `candidate`. An empty message selects
 * the status text. The grid itself is not redrawn, so a player who moves through it with the arrow
 * keys keeps the focus on the button reached.
 */
function updatePersonalizationControls(message = ""): void {
  const summary = document.getElementById("wallpaperSummary");
  // The screen may not be open; then there are no controls to update.
  if (!summary) return;
  const { id, unlocked } = candidate();
  redraw(summary, wallpaperSummary());
  document.getElementById("wallpaperFeedback")!.textContent =
    message ||
    runtimeUi(
      !unlocked
        ? "Aperçu uniquement : ce fond n’est pas encore débloqué."
        : id === getSelectedBackground().id
          ? "Ce fond est équipé."
          : "Aperçu en cours. Équiper enregistre ton choix.",
    );
  markLook("wallpaper", id);
}

/** The filter is kept until the page is closed. */
export function filtrerFondsPersonnalisation(filter: WallpaperFilter): void {
  // Stored before the check for the grid, so a call from another screen still counts the next time
  // this one is drawn.
  personalizationFilter = filter;
  const grid = document.getElementById("wallpaperGrid");
  if (!grid) return;
  // Touches only the list. If a locked bg_20 is previewed and the filter changes to "available",
  // its picture disappears but the page keeps showing it.
  redraw(grid, renderPersonalizationBackgrounds());
  for (const button of document.querySelectorAll<HTMLElement>("[data-wallpaper-filter]"))
    button.setAttribute("aria-pressed", String(button.dataset["wallpaperFilter"] === filter));
}

offerScreens({ menuPersonnalisation });
