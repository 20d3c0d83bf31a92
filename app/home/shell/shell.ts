// The navigation around every screen, shown after the first start.

import { getLevelInfo, type LevelInfo } from "../../core/catalogue/levels.ts";
import { isNiveau, NIVEAUX } from "../../core/catalogue/tables.ts";
import { APP_VERSION } from "../../core/device.ts";
import { live, state } from "../../core/game-state.ts";
import { labelled, listed } from "../../core/language/joined-texts.ts";
import { getChestTitleLabel } from "../../core/language/labels.ts";
import { renderAvatarMarkup } from "../../core/look/avatar-pictures.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import type { NavSection } from "../../core/neighbours.ts";
import { offer, page } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { getAppShellActivityExit, leaveRunningActivity } from "../../core/screen/activity-exit.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { isGoingBack } from "../../core/screen/screen.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { menuStats } from "../../game/progress/stats-screen.ts";
import { menuHubTraining } from "../pages/catalogue.ts";
import { menuHubCollection } from "../pages/challenge-pages.ts";
import { classroomPage } from "../pages/class-page.ts";
import { familyPage, menuHubFamilyHomeworks, menuHubFamilyProgress } from "../pages/family-pages.ts";
import { renderApplicationHome } from "../pages/homes.ts";
import { getHubProfile, type HubAction, type HubProfile, opens } from "../pages/hub-kit.ts";
import { sessionsPage } from "../pages/teacher-pages.ts";
import { getAppShellNavigation, inferAppShellSection, type SectionId } from "./shell-sections.ts";
import { appShellText, type ShellText } from "./shell-texts.ts";

type ShellDestination = SectionId | "settings";

/** The section marked as the current one. */
let _tfxAppSection: SectionId = "home";
/** The navigation that is waiting until the running activity is left. */
let _tfxAppNavigationPending: Promise<unknown> | null = null;

/**
 * A screen can refuse the navigation with shell set to false. If it says nothing, only the
 * completed first start decides.
 */
const shouldRenderAppShell = ({ shell = true }): boolean => shell && viewData().settings.onboardingCompleted;

/**
 * Wraps a screen in the navigation of the current player. A screen that names no section leaves
 * the mark where it was, and a named section is first mapped for this role.
 */
function renderAppShell(markup: Markup, section: NavSection = ""): Markup {
  const data = viewData();
  const role = getHubProfile(data);
  if (section) _tfxAppSection = inferAppShellSection(section, role);
  const say = (key: ShellText) => appShellText(key, data);
  const { profile } = data;
  // A teacher's own name comes first, then the given name, then the word for the profile, so that
  // an empty name still leaves something to read.
  const name = String((role === "teacher" && profile.teacherName) || givenName(profile) || say("profile"));
  const level = getLevelInfo(data.stats.xp);
  const title = (role === "student" || role === "adult") && getChestTitleLabel(data.settings.activeTitle);
  const line = roleLine(data, role, level);
  // Calling an entry of SCREENS only returns the function that opens the screen. This happens at
  // every drawing, so the entries must not open or change anything themselves.
  const entries = getAppShellNavigation(role)
    .filter(({ id }) => SCREENS[id]())
    .map(
      ({ id, icon, label }) =>
        html`<button type="button" ${id === _tfxAppSection && html`aria-current="page"`} ${uiActionAttrs(() => navigateAppShell(id))}>${renderUiIcon(icon)}<span>${say(label)}</span></button>`,
    );
  const player = html`${renderAvatarMarkup(data.profile, "avatar-mini")}<span><strong>${name}</strong> <small><span>${line}${title && " ·"}</span>${title && html` <span>${title}</span>`}</small></span>`;

  return html`<div class="tfx-shell" data-tfx-profile="${role}"><a class="tfx-skip" href="#tfx-content">${say("skip")}</a>
<div class="tfx-rail"><div class="tfx-brand"><img src="assets/brand/tallyfox-mark.png" width="43" height="43" alt=""><strong>Tallyfox</strong></div>
<nav aria-label="${say("navigation")}">${entries}</nav>
<div class="tfx-rail-foot"><span>${say(connectionOf(data))}</span><small>v${APP_VERSION}</small></div></div>
<div class="tfx-workspace"><div class="tfx-topbar">${
    SCREENS.profile()
      ? html`<button type="button" class="tfx-player" aria-label="${labelled(say("profile"), listed([name, line, ...(title ? [title] : [])]))}" ${uiActionAttrs(() => navigateAppShell("profile"))}>${player}</button>`
      : html`<div class="tfx-player">${player}</div>`
  }
${(role === "student" || role === "adult") && experience(level)}
${SCREENS.settings() && html`<button type="button" class="icon-btn" ${uiActionAttrs(() => navigateAppShell("settings"))}>${renderUiIcon("settings")}<span>${say("settings")}</span></button>`}</div>
${page.renderAccountSyncStatus?.({ compact: true, data })}
<section class="tfx-content" id="tfx-content" tabindex="-1">${markup}</section></div></div>`;
}

/**
 * An adult with 500 experience points gets the role followed by level 7. For a pupil, the default
 * level goes before the class level, and a value that isNiveau does not accept is left out instead
 * of being looked up.
 */
function roleLine(data: SavedData, role: HubProfile, { level }: LevelInfo): string {
  const label = appShellText(role, data);
  if (role === "adult") return `${label} · ${appShellText("level", data)} ${level}`;
  const school = data.settings.defaultLevel || data.profile.teacherClassLevel;
  return role === "student" && isNiveau(school) ? `${label} · ${NIVEAUX[school].label}` : label;
}

function connectionOf(data: SavedData): ShellText {
  const { settings } = data;
  // Offline mode comes first because it overrules the other settings. The public permission is
  // asked last, so a player without it also reads as offline.
  if (settings.offlineMode) return "offline";
  // A pupil in a lesson uses the classroom's network.
  if (settings.lanOnlyMode || settings.activeMode === "classroom") return "local";
  return canUsePublicInternet(data) ? "online" : "offline";
}

/**
 * The outer element stays apart from its content so that updateExperience can redraw the inside
 * and still find the element the next time.
 */
const experience = (level: LevelInfo): Markup => html`<div class="tfx-xp">${gauge(level)}</div>`;

/**
 * Only the width of the bar is limited: a progress of 120 fills 100% of it, while the numbers
 * beside it stay as they are.
 */
const gauge = ({ currentXp, nextLevelXp, progressPct }: LevelInfo): Markup =>
  html`<span class="num">${currentXp} / ${nextLevelXp} XP</span><div class="xp-track" role="progressbar" aria-label="XP" aria-valuemin="0" aria-valuemax="${nextLevelXp}" aria-valuenow="${currentXp}"><div style="inline-size:${Math.min(Math.max(progressPct, 0), 100)}%"></div></div>`;

/** Called when the player gains experience without a new screen. */
export function updateExperience(): void {
  // Teachers, parents and screens without the navigation have no such element, and then nothing
  // happens.
  const shown = document.querySelector(".tfx-xp");
  if (shown) redraw(shown, gauge(getLevelInfo(viewData().stats.xp)));
}

/**
 * Opens a section after leaving the running activity. While one navigation is waiting, further calls open nothing and return
 * its promise.
 */
export function navigateAppShell(destination: ShellDestination): unknown {
  // The role's list is checked before the waiting promise, so a section that this player does not
  // have gives undefined even while another navigation waits.
  const sections = getAppShellNavigation(getHubProfile());
  if (destination !== "settings" && !sections.some(({ id }) => id === destination)) return;
  if (_tfxAppNavigationPending) return _tfxAppNavigationPending;
  // With no activity to leave, the section opens at once and nothing is left waiting.
  if (!getAppShellActivityExit()) return completeAppShellNavigation(destination);

  const leaveAndOpen = async () => {
    try {
      // If the player stays, nothing is opened and the promise gives undefined. The result of the
      // opened screen is not awaited here, so the next navigation is possible before a slow screen
      // has finished.
      return (await leaveRunningActivity()) ? completeAppShellNavigation(destination) : undefined;
    } finally {
      // Also runs after a refusal or an error. Otherwise later presses would get the old promise
      // and open nothing.
      _tfxAppNavigationPending = null;
    }
  };
  _tfxAppNavigationPending = leaveAndOpen();
  return _tfxAppNavigationPending;
}

/** The screens of the sections. A section whose screen is not available is not shown. */
const SCREENS: Readonly<Record<ShellDestination, () => HubAction>> = {
  // A classic game has no back button, so the navigation leads back to the list in which it was chosen.
  home: () => (live.gamesTab ? menuHubTraining : renderApplicationHome),
  classroom: classroomPage,
  classes: () => opens("menuMesClasses"),
  sessions: sessionsPage,
  // Returned and not called, because the same entry also serves to find out whether the button is
  // shown.
  progress: () => menuStats,
  collection: () => menuHubCollection,
  homeworks: () => familyPage(menuHubFamilyHomeworks),
  follow: () => familyPage(menuHubFamilyProgress),
  settings: () => opens("menuParametres"),
  profile: () => opens(getHubProfile() === "teacher" ? "menuProfilEnseignant" : "menuProfil"),
};

/**
 * The shared state is settled first and the screen is opened last, because the choice of the
 * screen and its drawing read that state.
 */
function completeAppShellNavigation(destination: ShellDestination): unknown {
  // A player who chooses a section no longer wants the homework prepared on the previous screen.
  delete state._keepHomework;
  // Must come before the lookup of the screen below, since a remaining gamesTab makes "home" lead
  // to the training list. Going back keeps it for that purpose.
  if (!isGoingBack()) live.gamesTab = "";
  cleanupSpecialModes();
  // Set before the screen is drawn, for screens that name no section of their own. The settings
  // are not a section and are marked under the profile.
  _tfxAppSection = destination === "settings" ? "profile" : destination;
  const open = SCREENS[destination]();
  return open ? open() : undefined;
}

offer({ shouldRenderAppShell, renderAppShell });
