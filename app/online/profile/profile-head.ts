// The top of every profile: whether the progress is saved, links to devices and followers, then the player's avatar and name.

import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { page } from "../../core/page.ts";
import { givenName } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { currentStreak } from "../../core/record/streaks.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { getBadgeProgress } from "../../game/rewards/badge-catalog.ts";
import { getHubProfile } from "../../home/pages/hub-kit.ts";
import { appShellText } from "../../home/shell/shell-texts.ts";
import { renderProfileAvatarHeader } from "../personalization/avatar-choice.ts";
import { renderPersonalizationEntry } from "../personalization/personalization.ts";
import { renderWornTitle } from "../personalization/title-choice.ts";
import { renderAccountSyncStatus } from "../sync/sync-status.ts";
import "./neighbours.ts";

/**
 * The role picks the line below the name: a teacher sees the class and its level, a parent
 * nothing, and other players their figures. Without a given name, the heading falls back to a text
 * for the role.
 */
export function renderProfileHead(data: SavedData): Markup {
  const { profile } = data;
  const role = getHubProfile(data);
  // The two account entries come through `page`, and an entry that no module has offered gives
  // undefined instead of an error. For a parent, the last condition stops at false, so `figures`
  // is not called.
  return html`${renderAccountSyncStatus({ data })}
<div class="network-actions">${page.renderAccountDevicesEntry?.()}${page.renderAccountPairingEntry?.(data)}</div>
<section class="spotlight player-stage"><div class="spotlight-copy">
<h2>${givenName(profile) || appShellText(role, data)}</h2>
${renderWornTitle(data)}
${role === "teacher" ? html`<p>${shownName(profile.className)} · ${getLevelLabel(profile.teacherClassLevel)}</p>` : role !== "parent" && figures(data)}
${renderPersonalizationEntry()}</div>
<div class="profile-avatar-header">${renderProfileAvatarHeader(data)}</div></section>`;
}

/**
 * Works the figures out from the record at each drawing: the level comes from `stats.xp`, so no
 * separately stored level can disagree with it.
 */
function figures(data: SavedData): Markup {
  const { stats } = data;
  // Each pair is label first, then value, though the value is drawn above its label. The streak's
  // label receives the number as `n`, so its wording can follow the count.
  const rows: [label: string, value: Fragment][] = [
    [t("solomenu_stats_label_level"), getLevelInfo(stats.xp).level],
    [runtimeUi("Badges"), getBadgeProgress(data).earned],
    [_ti18nFormat(t("solomenu_stats_label_streak"), { n: currentStreak(stats) }), currentStreak(stats)],
  ];
  return html`<div class="stats">${rows.map(([label, value]) => html`<div class="stat"><strong>${value}</strong><span>${label}</span></div>`)}</div>`;
}
