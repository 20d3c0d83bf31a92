// The family's children on the dashboard, as the server knows them.

import { formatDay } from "../../core/language/format-date.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { FollowedPupil, PupilProgress } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { whyFiguresStandStill } from "./family-view.ts";

/**
 * Shared with the dashboard, which draws the empty element; the two must use the same id.
 */
export const FAMILY_SLOT = "parentFamilySection";

/**
 * Fills the family's place on the dashboard. An only child who plays on this device is left out, because the dashboard already
 * shows this device.
 */
export async function _hydrateParentFamilySection(): Promise<void> {
  const slot = document.getElementById(FAMILY_SLOT);
  const { playerId, accountToken } = viewData().profile;
  // Leaves the slot empty without a message: offline or without an online account, the dashboard
  // simply has no family section.
  if (!slot || isOfflineMode() || !playerId || !accountToken) return;
  const reply = await RoomClient.fetchMyFamily(ONLINE_SERVER_URL, playerId, accountToken).catch(() => null);
  const children = reply?.family?.students ?? [];
  // `every` is true for an empty list, so this also ends the work when the request failed or the
  // family has no children.
  if (children.every((child) => child.playerId === playerId)) return;
  // The requests run side by side, and `Promise.all` keeps their order, so `progress[i]` belongs
  // to `children[i]`. Each request catches its own failure: one child without progress does not
  // hide the others.
  const progress = await Promise.all(
    children.map((child) =>
      RoomClient.fetchStudentProgress(ONLINE_SERVER_URL, playerId, accountToken, child.playerId).catch(() => null),
    ),
  );
  // While the requests ran, the dashboard may have been drawn again or another player chosen; the
  // figures would then go to a lost element or to the wrong player.
  if (!slot.isConnected || viewData().profile.playerId !== playerId) return;
  redraw(
    slot,
    html`<section class="info-panel"><h2 class="panel-kicker">${_ti18nFormat(t("v046_parent_family_kick"), { n: children.length })}</h2>
<ul class="parent-children">${children.map((child, i) => childRow(child, progress[i] ?? null, child.playerId === playerId))}</ul>
<p class="panel-desc"><small>${t("v046_parent_family_hint")} ${whyFiguresStandStill()}</small></p></section>`,
  );
}

/**
 * Prefers the progress and falls back to the family's record: with level 4 in the progress and 3
 * in the record it shows 4, and without progress 3. The streak exists only in the progress, so
 * after a failed request it reads 0 days.
 */
function childRow(child: FollowedPupil, progress: PupilProgress | null, isHere: boolean): Markup {
  const name = progress?.studentName || child.playerName || runtimeUi("Enfant");
  // An empty result selects the text for a child who has never played.
  const date = formatDay(child.lastPlayedDate);
  return html`<li class="${isHere && "is-here"}">${renderUiIcon("profile")}<div><strong>${name}</strong>${isHere && html` (${t("v046_parent_family_you_label")})`}
<p class="num">${renderUiIcon("star")} ${t("parent_label_level")} ${progress?.level || child.level || 1} · ${progress?.xp || child.xp || 0} XP · ${renderUiIcon("flame")} ${runtimeUi("{n} {n|jour|jours}", { n: progress?.streakDays || 0 })}</p>
<small>${date ? _ti18nFormat(t("v046_parent_family_last_played"), { date }) : t("v046_parent_family_never_played")}</small></div></li>`;
}
