// The parts of the hub's pages: buttons, cards, the highlighted panel, and the frame of a page with cards.

import { live } from "../../core/game-state.ts";
import { addUiRows } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import type { NavSection } from "../../core/neighbours.ts";
import { type Page, page } from "../../core/page.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { mascotPortrait, spotlightFox } from "../../core/screen/effects.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { BGM } from "../../game/sound/bgm.ts";
import { homeUiRows } from "../home-ui-rows.ts";

// This is the first file of the home area to be loaded.
addUiRows("home", homeUiRows);

export type HubProfile = "student" | "teacher" | "parent" | "adult";

const PROFILES = new Map<unknown, HubProfile>([
  ["enseignant", "teacher"],
  ["parent", "parent"],
  ["adulte", "adult"],
  ["eleve", "student"],
]);

/** The kind of user for whom the home screen and the navigation are drawn. It is derived from the settings, never stored. */
export const getHubProfile = (data: SavedData = viewData()): HubProfile =>
  PROFILES.get(data.settings.userType) ?? (getActiveMode(data) === "teacher" ? "teacher" : "student");

/** Stores how the page is used, which decides where the home button leads. */
export function hubSetMode(mode: "teacher" | "solo"): void {
  const { settings } = viewData();
  const activeRole = mode === "teacher" ? "teacher" : "student";
  if (settings.activeMode !== mode || settings.activeRole !== activeRole)
    saveSettings({ activeMode: mode, activeRole });
}

/** The action of a control. Without it, the control is not drawn, because its screen is not available. */
export type HubAction = (() => unknown) | false | null | undefined;

/** Names of the functions in `page` that open a screen and need no arguments. */
export type ScreenName = {
  [Name in keyof Page]: Page[Name] extends () => unknown ? Name : never;
}[keyof Page];

/** Opens a screen of another area if it is available. The click event is not passed on. */
export const opens = (name: ScreenName): HubAction => page[name] && (() => (page[name] as () => unknown)());

/** For a page that only links to screens of other areas. It is hidden until one of these is available. */
export const leadsTo = (menu: () => unknown, ...screens: (keyof Page)[]): HubAction =>
  screens.some((name) => page[name]) && menu;

type HubButtonKind = "hub-secondary" | "validate-btn" | "text-btn" | "mini-action-btn";

export const hubButton = (label: Markup | string, action: HubAction, kind: HubButtonKind = "hub-secondary"): Markup =>
  action
    ? html`<button type="button" class="${kind}" ${uiActionAttrs(() => action(), { asks: true })}>${label}</button>`
    : NOTHING;

export interface HubCardLook {
  /** The colour of the group of content. */
  accent?: 1 | 2 | 3 | 4 | 5 | 6;
  large?: boolean;
  /** Pass the saved data if the caller has it. Reading it again for every card would be slow. */
  data?: SavedData;
}

export function hubCard(
  title: string,
  description: Markup | string,
  action: HubAction,
  image = "",
  { accent, large, data }: HubCardLook = {},
): Markup {
  if (!action) return NOTHING;
  const icon = image ? renderGameIcon(image, "", data) : renderUiIcon("next");
  const tint = accent && html`style="--accent:var(--accent-${accent})"`;
  return html`<button type="button" class="${large ? "feature-card" : "card"}" ${tint} ${uiActionAttrs(() => action())}>${icon}<span class="card-title">${title}</span><span>${description}</span></button>`;
}

interface HubHero {
  badge?: string;
  title: string;
  description: string;
  label: Markup | string;
  action: HubAction;
  /** A less prominent link beside the main button. */
  more?: Markup;
  mascot?: boolean;
}

/** The highlighted panel of a page, with the next thing to do. */
export function hubHero({ badge, title, description, label, action, more, mascot = false }: HubHero): Markup {
  if (!action) return NOTHING;
  return html`<section class="spotlight"><div class="spotlight-copy">
${badge && html`<span class="chip is-lit">${badge}</span>`}<h2>${title}</h2><p>${description}</p>${hubButton(label, action, "validate-btn")}${more}
</div>${mascot && spotlightFox(mascotPortrait())}</section>`;
}

/** Ends a running activity before a page of the hub is drawn. */
export function hubPrepareMenu(): void {
  cleanupSpecialModes();
  live.gamesTab = "";
  page.stopBrListPolling?.();
  page.ensureCustomModeBadgeDefs?.();
  BGM.menu();
}

/** A page of cards. */
export function renderHubCatalog(
  title: string,
  subtitle: string,
  cards: readonly Markup[],
  navSection: NavSection = "home",
  extra: Markup = NOTHING,
): void {
  hubPrepareMenu();
  renderScreen({
    title,
    subtitle,
    heroBadge: title,
    navSection,
    backAction: () => page.menuPrincipal?.(),
    content: html`<div class="card-list menu-grid">${cards}</div>${extra}`,
  });
}
