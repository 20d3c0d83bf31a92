// What the pages of the hub are built from: profile, buttons, cards, the lit panel, the frame of a page of cards.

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

// The first of the home’s files that anybody loads.
addUiRows("home", homeUiRows);

export type HubProfile = "student" | "teacher" | "parent" | "adult";

const PROFILES = new Map<unknown, HubProfile>([
  ["enseignant", "teacher"],
  ["parent", "parent"],
  ["adulte", "adult"],
  ["eleve", "student"],
]);

/** For whom home and navigation are made. Never stored. */
export const getHubProfile = (data: SavedData = viewData()): HubProfile =>
  PROFILES.get(data.settings.userType) ?? (getActiveMode(data) === "teacher" ? "teacher" : "student");

/** Keeps as whom the page is used, which is where the way home leads. */
export function hubSetMode(mode: "teacher" | "solo"): void {
  const { settings } = viewData();
  const activeRole = mode === "teacher" ? "teacher" : "student";
  if (settings.activeMode !== mode || settings.activeRole !== activeRole)
    saveSettings({ activeMode: mode, activeRole });
}

/** What happens on a click. Without it the control is left out: it leads to something that is not there. */
export type HubAction = (() => unknown) | false | null | undefined;

/** Functions of the page that open something and need to know nothing. */
export type ScreenName = {
  [Name in keyof Page]: Page[Name] extends () => unknown ? Name : never;
}[keyof Page];

/** Opens a screen of another area, where there is one. The screen is not told about the click. */
export const opens = (name: ScreenName): HubAction => page[name] && (() => (page[name] as () => unknown)());

/** A page of ours that only leads on to screens of other areas: there is no way to it until one of them is there. */
export const leadsTo = (menu: () => unknown, ...screens: (keyof Page)[]): HubAction =>
  screens.some((name) => page[name]) && menu;

type HubButtonKind = "hub-secondary" | "validate-btn" | "text-btn" | "mini-action-btn";

export const hubButton = (label: Markup | string, action: HubAction, kind: HubButtonKind = "hub-secondary"): Markup =>
  action
    ? html`<button type="button" class="${kind}" ${uiActionAttrs(() => action(), { asks: true })}>${label}</button>`
    : NOTHING;

export interface HubCardLook {
  /** The family of content that its colour tells. */
  accent?: 1 | 2 | 3 | 4 | 5 | 6;
  large?: boolean;
  /** The saved data where the caller holds it: reading it once a card would cost. */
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
  /** A quiet way beside the lit one. */
  more?: Markup;
  mascot?: boolean;
}

/** The one lit panel of a page: the next thing to do. */
export function hubHero({ badge, title, description, label, action, more, mascot = false }: HubHero): Markup {
  if (!action) return NOTHING;
  return html`<section class="spotlight"><div class="spotlight-copy">
${badge && html`<span class="chip is-lit">${badge}</span>`}<h2>${title}</h2><p>${description}</p>${hubButton(label, action, "validate-btn")}${more}
</div>${mascot && spotlightFox(mascotPortrait())}</section>`;
}

/** Ends what still runs, before a page of the hub is drawn. */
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
