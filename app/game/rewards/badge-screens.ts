// The screen with all badges, and the details of a badge.

import { formatDay } from "../../core/language/format-date.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { getUiLanguage, withUiLanguage } from "../../core/language/localisation.ts";
import { keyedText } from "../../core/language/text-pack.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import {
  BADGE_DEFS,
  type BadgeDef,
  earnedIds,
  getBadgeProgress,
  getGroupedBadges,
  getVisibleBadgeDefs,
} from "./badge-catalog.ts";
import { badgeLanguageAttr, getBadgeGroupUiPresentation, getBadgeUiPresentation, isForeign } from "./badge-texts.ts";

const OPEN_SECTIONS = 3;

const frenchNotice = () =>
  html`<p class="notice" role="note">${keyedText("cards.badge.frenchNotice", "Certains noms et objectifs de trophées sont en français.")}</p>`;

/**
 * A locked badge shows the lock whatever its emoji is. An earned one falls back to "award" when
 * its emoji has no matching icon.
 */
const coin = ({ icone }: BadgeDef, earned: boolean): Markup =>
  html`<span class="coin">${renderUiIcon(earned ? (getUiIconForSymbol(icone) ?? "award") : "lock")}</span>`;

export function renderAllBadges(): void {
  const data = loadData();
  // Comes before the other reads of the catalogue, because it also runs the hook that can add
  // badges.
  const visible = getVisibleBadgeDefs(data);
  const earned = earnedIds(data);
  const historical = keyedText("cards.badge.historical", "Historique");

  // The texts come from the translated copy, but the id and `historical` from the definition.
  // Unlike the popup, the card shows the name of a locked badge too.
  const badgeCard = (def: BadgeDef) => {
    const badge = getBadgeUiPresentation(def);
    const isEarned = earned.has(def.id);
    return html`<button type="button" class="badge-card ${!isEarned && "is-locked"}" ${uiActionAttrs(() => showBadge(def.id))}>${coin(def, isEarned)}<span${badgeLanguageAttr(badge)}>${badge.nom}</span>${def.historical && html`<small>(${historical})</small>`}</button>`;
  };

  // `position` counts the sections that are left after empty groups were dropped, so the first
  // three shown are open even if earlier groups have no badge.
  const sections = getGroupedBadges(visible).map(({ group, defs }, position) => {
    const { label, desc } = getBadgeGroupUiPresentation(group);
    const count = defs.filter(({ id }) => earned.has(id)).length;
    // The bar shows the rounded share of earned badges: 1 of 3 gives 33%. The division is defined
    // because getGroupedBadges returns no empty section.
    return html`<details class="fold badge-section" ${position < OPEN_SECTIONS && "open"}>
  <summary><span class="badge-section-head"><span class="badge-section-title">${renderUiLabel(label)}\u00a0—\u00a0<span class="num">${count}/${defs.length}</span></span><span class="bar"><span style="inline-size:${Math.round((100 * count) / defs.length)}%"></span></span><small>${desc}</small></span></summary>
  <div class="badge-grid">${defs.map(badgeCard)}</div>
</details>`;
  });

  // One French notice serves the whole screen. It needs a language other than French and at least
  // one visible badge whose texts are still foreign.
  renderScreen({
    title: t("badges_title"),
    subtitle: _ti18nFormat(t("badges_subtitle"), getBadgeProgress(data)),
    heroBadge: t("badges_collection_badge"),
    navSection: "collection",
    content: html`${getUiLanguage() !== "fr" && visible.some((def) => isForeign(getBadgeUiPresentation(def))) && frenchNotice()}<div class="badge-sections">${sections}</div>`,
    // The function is looked up at the moment of the click, so it may be set after this rendering.
    backAction: () => page.menuChoixRole?.(),
  });
}

export const menuBadges = (): void => withUiLanguage(undefined, renderAllBadges);

/** A click happens after the rendering, so the language must be fixed again. */
export const showBadge = (badgeId: string): void => withUiLanguage(undefined, () => renderBadgePopup(badgeId));

/**
 * The popup opened last. It is not cleared when the player closes the dialog, so the next opening
 * may call `close` on a modal that is closed already.
 */
let popup: Modal | undefined;

export function renderBadgePopup(badgeId: string): void {
  const def = BADGE_DEFS.find(({ id }) => id === badgeId);
  // An unknown id returns before the old popup is closed, so an open popup stays as it is.
  if (!def) return;
  const { badges } = loadData();
  // Without an entry in the record the badge counts as locked: the title becomes a general label,
  // and a hint replaces the date.
  const award = badges.find(({ id }) => id === badgeId);
  const badge = getBadgeUiPresentation(def);
  const date = formatDay(award?.date);

  // The old dialog has to go first, because both would carry the id badgePopupOverlay.
  popup?.close();
  // The callbacks name `opened` before it has a value, which works because they run on a later
  // click. Comparing the target with the dialog element ignores clicks on its content, which also
  // bubble up to it.
  const opened =
    openModal(html`<dialog id="badgePopupOverlay" class="badge-popup" aria-labelledby="badgePopupTitle" ${uiActionAttrs(({ target }) => target === opened.element && opened.close())}>
  <div class="dialog badge-card ${!award && "is-locked"}">
    ${coin(badge, Boolean(award))}
    <h2 id="badgePopupTitle"${award && badgeLanguageAttr(badge)}>${award ? badge.nom : t("badges_locked_label")}</h2>
    <p${badgeLanguageAttr(badge)}>${badge.desc}</p>
    ${isForeign(badge) && frenchNotice()}
    ${def.historical && html`<p class="badge-popup-hint">${keyedText("cards.badge.historicalHint", "Badge historique conservé : il ne fait plus partie des objectifs actuels.")}</p>`}
    <p class="badge-popup-hint">${award ? _ti18nFormat(t("badges_obtained_on"), { date }) : t("badges_locked_hint")}</p>
    <button type="button" class="validate-btn" autofocus ${uiActionAttrs(() => opened.close())}>OK</button>
  </div>
</dialog>`);
  popup = opened;
}
