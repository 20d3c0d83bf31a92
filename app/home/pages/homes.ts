// The home screens: one for each kind of user.

import { APP_ROOM_SERVER_STATUS } from "../../core/device.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { whenComplete } from "../../core/later.ts";
import { renderUiStatus } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { consumeStorageWarning, viewData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { retryOfUnsavedGame } from "../../game/results/unsaved-games.ts";
import { hydraterApercuClassesEnseignant } from "./class-preview.ts";
import { hydrateHubFamily } from "./family-pages.ts";
import { connectHubFooter, hubCommonFooter } from "./hub-footer.ts";
import { getHubProfile, type HubProfile, hubButton, hubPrepareMenu, hubSetMode, opens } from "./hub-kit.ts";
import { renderHubParentHome } from "./parent-home.ts";
import { renderHubPlayerHome } from "./player-home.ts";
import { renderHubTeacherHome } from "./teacher-home.ts";

/**
 * Neither option is stored, so each drawing decides anew. `play: false` is the same as leaving it
 * out: a pupil or an adult gets the player's home in both cases.
 */
interface HomeOptions {
  /** Shows the player's home, also to a teacher or a parent. */
  play?: boolean;
  /** Shown at the top. */
  notice?: string;
}

/**
 * The texts are the French keys that runtimeUi translates. The Record type makes the compiler ask
 * for a text here when a kind of user is added to HubProfile.
 */
const SPACES: Readonly<Record<HubProfile, string>> = {
  teacher: "Espace enseignant",
  parent: "Espace parent",
  student: "Espace élève",
  adult: "Espace adulte",
};

/**
 * Draws the home in a fixed order: end the running activity, store the mode, read the record,
 * draw, and then fill in what needs elements on the page. The notices are built inside the
 * drawing, after hubSetMode has made its possible save, so a failure of that save can still be
 * shown.
 */
export function renderApplicationHome(options: HomeOptions = {}): void {
  hubPrepareMenu();
  // Must be read before hubSetMode. For a user without a known userType, the role is derived from
  // the active mode, which that call can change.
  const role = getHubProfile();
  const isPlayer = role === "student" || role === "adult";
  // A teacher with `play: true` gives plays = true and isPlayer = false, hence the mode "solo" and
  // the badge "Jouer pour moi". A pupil has both true and sees "Espace élève".
  const plays = options.play === true || isPlayer;
  hubSetMode(role === "teacher" && !plays ? "teacher" : "solo");
  const data = viewData();

  const name = givenName(data.profile);
  renderScreen({
    title: name ? runtimeUi(plays ? "Bonjour {name} !" : "Bonjour {name}.", { name }) : runtimeUi("Bonjour !"),
    subtitle: runtimeUi(
      plays
        ? "Quelques minutes pour progresser à votre rythme."
        : role === "teacher"
          ? "Classes, séances et devoirs au même endroit."
          : "Accompagnez chaque enfant à son rythme.",
    ),
    heroBadge: runtimeUi(plays && !isPlayer ? "Jouer pour moi" : SPACES[role]),
    showHome: false,
    navSection: "home",
    content: html`${hubNotices(options, data)}${
      plays
        ? renderHubPlayerHome(data, role)
        : role === "teacher"
          ? renderHubTeacherHome(data, menuHubPlay)
          : renderHubParentHome(menuHubPlay)
    }${hubCommonFooter(data)}`,
  });
  // The language selector is found by its id, so this has to follow renderScreen.
  connectHubFooter();
  fillHome(plays, role);
}

/** Loads the parts that come from the network. Each function does nothing if its place on the page no longer exists. */
function fillHome(plays: boolean, role: HubProfile): void {
  const offline = isOfflineMode();
  if (plays)
    whenComplete(() => {
      // If the function is not available, the optional call skips the `.catch` too. A failed
      // request is ignored, and the home stays as it was drawn.
      page.checkPendingHomeworks?.().catch(() => {});
      if (role === "student") page.chargerBataillesEleve?.("classBattleBanner").catch(() => {});
    });
  else if (role === "parent") void hydrateHubFamily("hubFamilyChildren", "children");
  else if (!offline) void hydraterApercuClassesEnseignant();
  else
    redraw(
      document.getElementById("teacherClassesPreview")!,
      html`${runtimeUi("Un élève peut rejoindre une classe en ligne à partir de 15 ans. Les plus jeunes jouent dans une séance, sans rattachement.")} ${runtimeUi("Les classes en ligne seront disponibles après connexion. Les séances sur le réseau local restent accessibles sur PC.")}`,
    );
  // This concerns teachers and parents who see their own home. Someone who plays, or is offline,
  // sends no such request.
  if (!plays && !offline) whenComplete(() => page.hydraterDemandesExercice?.().catch(() => {}));
}

/** Must be called after the last save, because it shows the warning about a failed save, once. */
function hubNotices({ notice }: HomeOptions, data: SavedData): Markup {
  const { settings } = data;
  const retry = retryOfUnsavedGame(data);
  const warning = appErrorUi(consumeStorageWarning());
  const isServerDown = APP_ROOM_SERVER_STATUS === "unavailable";
  // Each part is a condition followed by its markup, so a condition that fails adds no notice. The
  // order is the order on the page: the message of the caller first, then storage, server and
  // profile.
  return html`${notice && html`<div class="notice" role="status"><p>${renderUiStatus(notice)}</p></div>`}
${warning && html`<div class="notice is-error" role="alert"><p>${renderUiStatus(warning)}</p></div>`}
${
  retry &&
  html`<div class="notice is-warning"><div><h2 class="hub-small-title">${runtimeUi("Enregistrement à réessayer")}</h2><p>${runtimeUi("Libérez de l’espace puis réessayez avant de fermer l’application.")}</p></div>${hubButton(runtimeUi("Réessayer l’enregistrement"), retry)}</div>`
}
${isServerDown && html`<div class="notice is-warning"><p>${runtimeUi("Le serveur de salle local est indisponible. Vous pouvez continuer à jouer en solo.")}</p></div>`}
${
  !settings.onboardingCompleted &&
  page.ouvrirAssistantDemarrage &&
  html`<div class="notice"><div><h2 class="hub-small-title">${runtimeUi("Bienvenue dans Tallyfox")}</h2><p>${runtimeUi("Complétez votre profil pour obtenir des activités adaptées.")}</p></div>${hubButton(runtimeUi("Terminer le démarrage"), opens("ouvrirAssistantDemarrage"))}</div>`
}
${
  !settings.userType &&
  !settings.roleMigrationDismissed &&
  page.menuProfilSolo &&
  html`<div class="notice"><p>${runtimeUi("Choisissez votre profil pour personnaliser cet accueil.")}</p>${hubButton(runtimeUi("Mon profil"), opens("menuProfilSolo"))}${hubButton(runtimeUi("Plus tard"), dismissRoleMigration, "text-btn")}</div>`
}`;
}

function dismissRoleMigration(): void {
  // The flag has to be saved before the home is drawn again, because hubNotices reads it to leave
  // out the question about the profile.
  saveSettings({ roleMigrationDismissed: true });
  menuChoixRole();
}

/** "Jouer pour moi": a teacher or a parent plays like a pupil. */
export function menuHubPlay(): void {
  // userType is left alone, so menuChoixRole can lead back to the teacher's or parent's home. For
  // the same reason `play: true` has to be passed below: the role alone would not give the
  // player's home.
  saveSettings({ activeMode: "solo", activeRole: "student", preferredMode: "solo", onboardingCompleted: true });
  saveProfile({ isTeacherHost: false });
  renderApplicationHome({ play: true });
}

/** Opens the user's own home, whatever was played last. */
export function menuChoixRole(): void {
  // This may save the settings, so it comes before the drawing, which shows the warning about a
  // failed save.
  keepTheme();
  renderApplicationHome();
}

/** If the stored theme differs from the one on the page, the page's theme is kept. */
function keepTheme(): void {
  const root = document.documentElement.dataset;
  const stored = Boolean(viewData().settings.darkMode);
  const shown = root["theme"];
  // Without a valid theme on the page, the stored one is used. Example: the page shows "light" and
  // darkMode is true, so theme is "light", the two differ, and darkMode is saved as false.
  const theme = shown === "light" || shown === "dark" ? shown : stored ? "dark" : "light";
  root["theme"] = theme;
  if (stored === (theme === "dark")) return;
  saveSettings({ darkMode: theme === "dark" });
  try {
    localStorage.setItem("theme", theme);
  } catch {
    // If the storage fails, the next start uses the dark theme, like a first start.
  }
}

offer({ menuChoixRole });
