// Badges won in online games that save no game. If the device is full, they are given again at the next occasion.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUiIconForSymbol, renderUiIcon } from "../../core/look/icons.ts";
import type { Owner } from "../../core/record/owner.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { addBadges, type BadgeDef, earnedIds } from "../../game/rewards/badge-catalog.ts";
import { getBadgeUiPresentation } from "../../game/rewards/badge-texts.ts";
import { isCurrentAccount } from "../client/reauth.ts";

/** Stores the badges that the player lacks and returns them. Returns nothing when another account is signed in by then. */
export function winBadges(owner: Owner, ids: readonly string[]): BadgeDef[] {
  const held = earnedIds(viewData());
  if (!isCurrentAccount(owner) || ids.every((id) => held.has(id))) return [];
  const data = loadData();
  const won = addBadges(data, ids);
  return saveData(data) ? won : [];
}

export const renderWonBadges = (badges: readonly BadgeDef[] = []): Markup | false =>
  badges.length > 0 &&
  html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("award")} ${runtimeUi("{n|Nouveau badge|Nouveaux badges} !", { n: badges.length })}</p>
${badges.map((badge) => {
  const { nom, desc } = getBadgeUiPresentation(badge);
  return html`<p class="coop-badge">${renderUiIcon(getUiIconForSymbol(badge.icone) || "award", { size: 32 })}<span><strong>${nom}</strong><br>${desc}</span></p>`;
})}</section>`;
