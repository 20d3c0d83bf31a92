// The ranking of the week on the maker's server. The climb works without it and never waits for it.

import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { page } from "../../core/page.ts";
import { countsAsMinor } from "../../core/record/profile-age.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { _medalHTML } from "../../home/pages/podium.ts";
import type { AscensionReply, RankedClimb } from "../../rules/replies/ranking-replies.ts";
import type { AscensionScore } from "../neighbours.ts";

const PLACES = 10;

/** Whether the ranking can be shown when the player is online. Players who are too young for it get no hint about it. */
export const hasRanking = (): boolean => Boolean(page.RoomClient?.fetchAscensionRankings) && !countsAsMinor(viewData());

export const sendClimb = async (score: AscensionScore): Promise<AscensionReply | undefined> =>
  page.RoomClient?.submitAscensionScore?.(ONLINE_SERVER_URL, score);

export async function weeklyClimbs(): Promise<readonly RankedClimb[]> {
  const reply = await page.RoomClient?.fetchAscensionRankings?.(ONLINE_SERVER_URL, "weekly", PLACES);
  return reply?.rankings ?? [];
}

/** The table headings are keys of texts. */
export function rankingTable(climbs: readonly RankedClimb[], rank: string, summit: string): Markup {
  const { playerId } = viewData().profile;
  const head = (text: string, isNumber = false) =>
    html`<th scope="col" class="${isNumber && "is-number"}">${text}</th>`;
  return html`<div class="table-scroll"><table class="data-table ranking-table"><thead><tr>${head(rank)}${head(t("ascension_table_player"))}${head(summit)}${head(t("ascension_table_score"), true)}</tr></thead>
<tbody>${climbs.map((climb, i) => {
    const isMe = climb.playerId === playerId;
    return html`<tr class="${isMe && "is-me"}"><td>${_medalHTML(i + 1)}</td><td>${shownName(climb.playerName || "Joueur")}${isMe && t("ascension_you_marker")}</td><td>${climb.maxLevelLabel || "?"}</td><td class="is-number num">${climb.score ?? 0}</td></tr>`;
  })}</tbody></table></div>`;
}

/** The ranks of a climb, as returned by the server. */
export function rankOfClimb(
  { weeklyRank, allTimeRank }: AscensionReply,
  climbs: readonly RankedClimb[],
  { playerName, maxLevelLabel, score }: AscensionScore,
): Markup {
  const place = (key: TextKey, rank: number | undefined) => _ti18nFormat(t(key), { rank: rank ?? "?" });
  const outside = { rank: weeklyRank, pseudo: playerName, label: maxLevelLabel, score };
  return html`<p class="panel-kicker">${t("ascension_ranking_kicker")}</p>
<p><strong>${place("ascension_rank_weekly", weeklyRank)}</strong> · ${place("ascension_rank_alltime", allTimeRank)}</p>
${climbs.length > 0 && rankingTable(climbs, t("ascension_table_rank"), t("ascension_table_summit"))}
${(weeklyRank ?? 0) > PLACES && html`<p>${_ti18nFormat(t("ascension_outside_top"), outside)}</p>`}`;
}
