// The settings screen. Changes of sound and colours take effect at once; everything is saved with one button.

import { listed, sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, type UiIconName } from "../../core/look/icons.ts";
import { applyPlayerTheme } from "../../core/look/player-theme.ts";
import { offerScreens, page } from "../../core/page.ts";
import { clampVolume } from "../../core/record/field-kinds.ts";
import {
  appProfileAge,
  countsAsMinor,
  isKnownMinorProfile,
  isPublicServerClosed,
} from "../../core/record/profile-age.ts";
import type { SavedData, SavedSettings } from "../../core/record/saved-data-types.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { hasMascot, hideMascot, setColorblindMode, showMascot } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { canAnswerAloud } from "../../core/screen/voice.ts";
import { ageNote } from "../../core/sharing/age-note.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import { menuHubParentalControl } from "../../home/pages/parent-home.ts";
import { menuRgpdConsent } from "../../home/start/privacy-consent.ts";
import { commitLocalProfileChanges } from "../../home/start/profile-write.ts";
import { accountRenderScope, accountUiLabel } from "../account/account-ui.ts";
import { edited, editedTick } from "../profile/profile-fields.ts";
import { aboutContent } from "./about-panel.ts";
import { followSoundSettings, soundContent } from "./sound-settings.ts";

/**
 * Draws the settings form from the stored record and writes it back with one button.
 * `menuParametres` builds the screen, and only then are the listeners attached, because they look
 * up elements that must already be on the page. Colours, the hint of unsaved changes and the age
 * declaration react while the player edits. `enregistrerParametres` reads the fields from the
 * page, checks whether the chosen connection is allowed, commits the changes, applies them and
 * opens the home screen. The connection is one choice on the screen but two flags in the record,
 * and `connectionModeOf` translates back.
 */
interface SettingsOptions {
  /** A message from another screen, shown at the top. */
  notice?: string;
}

/**
 * The modes exclude each other. This type is never stored: the record holds `offlineMode` and
 * `lanOnlyMode`, which are both false for "online".
 */
type ConnectionMode = "online" | "lan" | "offline";

/**
 * The texts stay in French here and pass through `runtimeUi` when they are shown, so that they
 * follow the language of the moment.
 */
interface Connection {
  option: string;
  /** Describes the saved mode. */
  status: string;
  /** Shown when the player has just selected the mode. */
  news: string;
}

/**
 * The keys are also the values of the options in the `connectionMode` field, and
 * `enregistrerParametres` casts the field's value back to `ConnectionMode`. A key renamed here
 * must also be renamed in the comparisons there. The order of the entries is the order in the
 * list.
 */
const CONNECTIONS: Readonly<Record<ConnectionMode, Connection>> = {
  online: {
    option: "En ligne (internet + réseau local)",
    status: "🟢 En ligne — tes scores sont envoyés aux classements et ton compte est synchronisé.",
    news: "✅ Mode en ligne activé.\n\nTu peux maintenant :\n• Jouer en duel 1v1 et en Battle Royale\n• Voir ton classement mondial\n• Synchroniser ton compte entre appareils\n• Recevoir les devoirs de ton enseignant\n\n💡 Pour activer la vérification automatique des mises à jour, redémarre l'application (pas indispensable — tout le reste fonctionne déjà).",
  },
  lan: {
    option: "Réseau local uniquement (classe)",
    status: "🟡 Réseau local — le mode classe fonctionne, mais pas les classements ni les duels en ligne.",
    news: "🏫 Mode réseau local activé.\n\nSeul le mode « Joueur en classe » (serveur de l'enseignant sur le Wi-Fi de l'école) est accessible. Les classements en ligne, les duels et la Guerre des Écoles sont désactivés.",
  },
  offline: {
    option: "Hors ligne (aucune connexion)",
    status: "🔴 Hors ligne — aucune donnée n’est envoyée. Tout reste sur cet appareil.",
    news: "🔒 Mode hors ligne activé.\n\nPlus aucune donnée ne quitte cet appareil :\n• Recherche de mises à jour désactivée\n• QR codes générés sur cet appareil\n• Duels, classements et devoirs masqués\n• Tes scores restent sur cet appareil",
  },
};

/**
 * The keys are what is saved as `colorblindMode` and handed to `setColorblindMode`. If one is
 * renamed, records that hold the old key no longer match an option.
 */
const COLORBLIND_MODES = {
  "": "Désactivé",
  deuteranopia: "Deutéranopie (rouge-vert)",
  protanopia: "Protanopie (rouge)",
  tritanopia: "Tritanopie (bleu-jaune)",
};

/**
 * Offline wins if both flags are set: `offlineMode` true and `lanOnlyMode` true gives "offline". A
 * record with neither flag counts as "online".
 */
const connectionModeOf = (settings: SavedSettings): ConnectionMode =>
  settings.offlineMode ? "offline" : settings.lanOnlyMode ? "lan" : "online";

/** Records from before the age question hold no answer. They do not count as a refusal. */
const refusedAge = (data: SavedData, confirmed: unknown) => confirmed === false && appProfileAge(data) === null;

/**
 * The comparison is strict, so `chosen` must be a string, like the keys of `labels`. If it matches
 * none of them, no option is marked and the browser shows the first one.
 */
const options = (labels: Readonly<Record<string, string>>, chosen: string) =>
  Object.entries(labels).map(
    ([value, label]) => html`<option value="${value}" ${value === chosen && "selected"}>${runtimeUi(label)}</option>`,
  );

/**
 * The `id` goes on the heading, and the section takes its accessible name from it, so it must be
 * unique on the page.
 */
const group = (id: string, icon: UiIconName, title: string, content: Markup) =>
  html`<section class="info-panel settings-group" aria-labelledby="${id}"><h2 id="${id}">${renderUiIcon(icon)} ${runtimeUi(title)}</h2>${content}</section>`;

/**
 * The whole drawing runs inside `accountRenderScope`, including the parts from `soundContent`,
 * which also builds labels with `accountUiLabel`.
 */
export function menuParametres(options: SettingsOptions = {}): void {
  accountRenderScope(() => renderAccountSettings(options));
}

function renderAccountSettings({ notice }: SettingsOptions = {}): void {
  const data = loadData();
  // Used only to decide whether the parents' group is shown: the group is left out when `page`
  // does not hold the screen that fits, login with a saved PIN hash or setup without one. The
  // button itself opens `menuHubParentalControl`.
  const parentScreen = data.settings.parentPinHash ? page.menuParentLogin : page.menuParentSetup;
  renderScreen({
    title: html`${renderUiIcon("settings")} ${t("settings")}`,
    subtitle: sentences(listed([t("connection"), t("audio"), t("accessibility")])),
    heroBadge: runtimeUi("Paramètres"),
    compact: true,
    navSection: "settings",
    backAction: () => menuPrincipal(),
    content: html`${notice && html`<p class="notice" role="status">${renderUiLabel(notice)}</p>`}
<div class="settings-form">
${group("settingsConnection", "wifi", "Connexion", connectionContent(data))}
${group("settingsSound", "sound", "Audio", soundContent(data))}
${group("settingsAccessibility", "eye", "Accessibilité", accessibilityContent(data))}
<div class="settings-save"><button type="button" class="validate-btn" ${uiActionAttrs(enregistrerParametres)}>${accountUiLabel("{v27} Enregistrer les paramètres", "save")}</button></div>
</div>
${
  parentScreen &&
  group(
    "settingsParents",
    "shield",
    "Contrôle parental",
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(menuHubParentalControl)}>${accountUiLabel("{v29} Mode Parent", "lock")}</button>`,
  )
}
${group("settingsAbout", "info", "À propos", aboutContent())}`,
  });
  // Must come after `renderScreen`, because it looks up the sliders in the page and expects to
  // find them.
  followSoundSettings();
  // The age declaration is only needed for the online mode.
  const mode = document.querySelector<HTMLSelectElement>("#connectionMode")!;
  // The declaration is in the page only if `refusedAge` was true when the screen was drawn, hence
  // the optional lookup. Its whole label is hidden, not just the box, so that no text remains
  // without a field.
  mode.addEventListener("change", () => {
    const declaration = input("settingsOnlineAgeCheck")?.closest("label");
    if (declaration) declaration.hidden = mode.value !== "online";
  });
  // After the first change, the save button stays visible while the page scrolls.
  const form = document.querySelector(".settings-form")!;
  // Input events bubble, so one listener on the form covers its sliders, lists and checkboxes.
  // Nothing removes the class here; the next drawing of the screen creates a new form without it.
  form.addEventListener("input", () => form.classList.add("is-changed"), { once: true });
  const colours = document.querySelector<HTMLSelectElement>("#colorblindSelect");
  // The new colours are set before the preview is refreshed, as the refresh only makes the browser
  // lay the element out again.
  colours?.addEventListener("change", () => {
    setColorblindMode(colours.value);
    _refreshColorblindPreview();
  });
}

/**
 * Draws the list, the status of the saved mode and, after a refusal, the age declaration. It shows
 * the state at the time of drawing: the status text does not follow the list while the player
 * selects another mode.
 */
function connectionContent(data: SavedData): Markup {
  const mode = connectionModeOf(data.settings);
  const labels = Object.fromEntries(Object.entries(CONNECTIONS).map(([id, { option }]) => [id, option]));
  // A closed public server replaces only the status of "online", which would otherwise promise
  // rankings and synchronisation. With "lan" or "offline" saved, the usual status is still right
  // for such a profile.
  const status =
    mode === "online" && isPublicServerClosed(data)
      ? "Connexion au serveur public désactivée pour ce profil. Le jeu local et le réseau local encadré restent disponibles."
      : CONNECTIONS[mode].status;
  return html`${selectField({
    id: "connectionMode",
    label: runtimeUi("Mode de connexion"),
    options: html`${options(labels, mode)}`,
    after: html`<p class="settings-status">${renderUiLabel(runtimeUi(status))}</p>`,
  })}
<p><small>${runtimeUi("Le serveur public est réservé aux profils de 15 ans ou plus. Avant 15 ans ou sous blocage parental, choisissez le mode hors ligne ou le réseau local encadré.")}</small></p>
${refusedAge(data, data.settings.onlineAgeConfirmed) && html`<label ${mode !== "online" && "hidden"}><input type="checkbox" id="settingsOnlineAgeCheck">${runtimeUi("Je déclare avoir 15 ans ou plus pour activer le serveur public.")}</label>`}`;
}

function accessibilityContent({ settings }: SavedData): Markup {
  return html`${selectField({ id: "colorblindSelect", label: runtimeUi("Mode daltonien"), options: html`${options(COLORBLIND_MODES, String(settings.colorblindMode ?? ""))}` })}
<div class="colour-preview" id="colorblindPreview"><span class="panel-kicker">${runtimeUi("Aperçu")}</span>
<strong data-answer="right"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Correct !")}</strong>
<strong data-answer="wrong"><span class="verdict-mark">${renderUiIcon("close")}</span>${runtimeUi("Incorrect")}</strong>
<small>${runtimeUi("Les couleurs de Correct et d’Incorrect changent aussi pendant les parties.")}</small></div>
<label><input type="checkbox" id="mascotToggle" ${hasMascot(settings) && "checked"}><span>${accountUiLabel("Afficher la mascotte {v24}", "robot")}</span></label>
<details class="fold"><summary>${accountUiLabel("{v25} Réponse vocale", "mic")}</summary>
${canAnswerAloud() && html`<p>${accountUiLabel("Utilise le micro de ton appareil pour répondre à voix haute au lieu de taper la réponse. Clique sur le bouton {v26} pendant une partie pour activer le micro.", "mic")}</p>`}
<p>${runtimeUi("Si ton appareil ne reconnaît pas la voix lui-même, le navigateur envoie ce que tu dis à son éditeur (Google, Microsoft ou Apple), qui le transforme en texte. Hors ligne, ta voix ne quitte jamais l’appareil.")}</p>
<p><small>${runtimeUi("Compatible : Chrome, Edge, Safari. Pas disponible sur Firefox. Sur mobile, le navigateur demandera l'accès au microphone.")}</small></p></details>`;
}

/** Some browsers keep the old colours on the screen until the element is laid out again. */
function _refreshColorblindPreview(): void {
  // Does nothing if the settings screen is no longer on the page.
  const preview = document.getElementById("colorblindPreview");
  if (!preview) return;
  preview.hidden = true;
  // Reading the height forces a layout while the element is hidden. Without it the browser would
  // combine both changes of `hidden` and lay out nothing.
  void preview.offsetHeight;
  preview.hidden = false;
}

/**
 * Also used for the list `connectionMode`, which is a select element despite the type given here.
 * Only its `value` is read, which both kinds of element have.
 */
const input = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`);

/** True when the settings were saved. */
export function enregistrerParametres(): boolean {
  // Loaded again rather than kept from the drawing, because the music checkboxes on the same
  // screen change the record at once.
  const data = loadData();
  const { settings } = data;
  const mode = (input("connectionMode")?.value ?? "online") as ConnectionMode;
  // A tick counts as a yes. Without a tick, or without the box, the saved answer remains: a saved
  // false stays false and leads to the consent screen below if the age is unknown, and a missing
  // answer stays undefined.
  const onlineAgeConfirmed = input("settingsOnlineAgeCheck")?.checked || settings.onlineAgeConfirmed;

  // For a closed profile whose saved mode is already "online", this branch is entered but does not
  // return. The consent check in the `else` is then skipped as well, and saving goes on.
  if (mode === "online" && isPublicServerClosed(data)) {
    // If the mode was saved earlier, it must not prevent the other settings from being saved.
    if (mode !== connectionModeOf(settings)) {
      showMessage(
        sentences(
          runtimeUi(
            "Le serveur public est désactivé pour ce profil. Choisissez le mode hors ligne ou le réseau local encadré.",
          ),
          isKnownMinorProfile(data) ? ageNote(data) : "",
        ),
      );
      return false;
    }
  } else if (mode === "online" && (settings.rgpdConsent !== true || refusedAge(data, onlineAgeConfirmed))) {
    // Leaves before the commit, so the other changes in the form are not saved either.
    menuRgpdConsent();
    return false;
  }

  const colorblindMode = edited("colorblindSelect") ?? String(settings.colorblindMode ?? "");
  // `??` keeps the false of an unticked box. With `||` the saved state would win, and a visible
  // mascot could not be switched off.
  const isMascotWanted = editedTick("mascotToggle") ?? hasMascot(settings);
  // If the mascot was only sent away from its corner, it stays visible on other screens.
  const mascotHidden = !isMascotWanted && (settings.mascotHidden === true || !settings.mascotSentAway);
  // A ticked box clears both mascot flags. Unticked with `mascotSentAway` true and `mascotHidden`
  // false, the flags stay as they are; unticked with both false, `mascotHidden` becomes true.
  // Volumes go from the slider's 0 to 100 to a fraction, so 70 is saved as 0.7. The age answer is
  // added only when it is a boolean, so that a record without an answer does not gain one.
  const saved = commitLocalProfileChanges(
    {},
    {
      volume: clampVolume(Number(input("settingsVolume")?.value ?? 70) / 100),
      musicVolume: clampVolume(Number(input("settingsMusicVolume")?.value ?? 30) / 100),
      colorblindMode,
      mascotHidden,
      mascotSentAway: !isMascotWanted && settings.mascotSentAway,
      offlineMode: mode === "offline",
      lanOnlyMode: mode === "lan",
      ...(typeof onlineAgeConfirmed === "boolean" && { onlineAgeConfirmed }),
    },
  );
  // A failed save must stop here: the steps below apply the new state and leave the form, as if it
  // had been stored.
  if (!saved) return false;

  setColorblindMode(colorblindMode);
  if (isMascotWanted) showMascot("idle");
  else hideMascot();
  applyPlayerTheme();
  menuChoixRole();
  // Shown after the home screen was drawn, which would otherwise take the focus from the message.
  if (mode === connectionModeOf(settings)) return true;
  // Reached only if the mode differs from the one loaded before the commit, so a change of volume
  // alone shows no message.
  const news = [runtimeUi(CONNECTIONS[mode].news)];
  // The promise of going back online at any time is added only if neither the player's age nor a
  // parental block stands against it.
  if (mode === "offline" && !countsAsMinor(viewData()) && !settings.parentBlockOnline)
    news.push(runtimeUi("Tu peux repasser en ligne à tout moment depuis les paramètres."));
  showMessage(news.join("\n\n"));
  return true;
}

// Makes the screen available under its name to the screens that open each other through `page`.
offerScreens({ menuParametres });
