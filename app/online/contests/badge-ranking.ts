// The ranking of players by their number of badges.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { appShellText } from "../../home/shell/shell-texts.ts";
import type { BadgeCollector } from "../../rules/replies/ranking-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { askOnScreen, openOnlineHome } from "./loaded-screen.ts";
import { rankedPlayer, rankingTable, rankingTabs } from "./ranking-table.ts";
import { menuClassementEnLigne } from "./rating-ranking.ts";

/**
 * Both the number of players requested and the position that wayIn reads as the last place. The
 * two must stay equal, or the missing badges would be counted from the wrong row.
 */
const PLACES = 100;
/**
 * A gender without an entry here adds no prefix, thanks to the fallback in renderList.
 */
const GENDERS = { M: "👦 ", F: "👧 ", "": "" };

export async function menuClassementBadges(): Promise<void> {
  // Shared by the loading screen and the finished one, which differ in their subtitle and content.
  const head = {
    navSection: "progress" as const,
    title: html`${renderGameIcon("icon-mes-badges")} ${runtimeUi("Classement badges")}`,
    heroBadge: runtimeUi("Badges"),
    backAction: openOnlineHome,
  };
  // The request runs behind a first screen made from this head. If it fails, the player is taken
  // to the online home with the message in a notice.
  const reply = await askOnScreen(
    { ...head, subtitle: runtimeUi("Les joueurs avec le plus de badges") },
    () => RoomClient.fetchBadgeRankings(ONLINE_SERVER_URL, PLACES),
    (message) =>
      menuAccueilEnLigne({
        notice: runtimeUi("⚠️ Impossible de charger le classement badges : {v1}", { v1: message }),
      }),
  );
  // Without a reply there is nothing to rank, and drawing would cover the screen that the failure
  // opened.
  if (!reply) return;
  // A reply without a list is treated like an empty one and leads to the text about missing
  // players.
  const { rankings = [] } = reply;
  renderScreen({
    ...head,
    subtitle: runtimeUi("Les joueurs avec le plus de badges débloqués"),
    content: html`${rankingTabs("badges", (period) => menuClassementEnLigne(period))}
${renderOwn(rankings)}
${rankings.length ? renderList(rankings) : html`<section class="info-panel"><p>${runtimeUi("Aucun joueur avec des badges synchronisés.")}</p></section>`}`,
  });
}

function renderOwn(rankings: readonly BadgeCollector[]): Markup {
  const { profile, badges } = viewData();
  // The player is found only if they are among the places requested.
  const own = rankings.find(({ playerId }) => playerId === profile.playerId);
  // The count from the ranking comes first, so this figure matches the player's row in the table.
  // The badges stored on the device are used only for a player who is not listed.
  const count = own?.badgeCount ?? badges.length;
  return html`<section class="info-panel own-standing">${renderUiIcon("medal", { size: 48 })}<div><p class="panel-kicker">${runtimeUi("Tes badges")}</p>
<h2 class="num">${runtimeUi("{n} {n|badge|badges}", { n: count })}</h2>
<p class="num">${own ? runtimeUi("#{v0} au classement", { v0: own.position }) : wayIn(rankings, count)}</p></div></section>`;
}

/** When the list is full, the text tells how many badges are missing for the last place. */
function wayIn(rankings: readonly BadgeCollector[], count: number): string {
  // The list starts at 0, so this row exists only if all 100 places are filled.
  const last = rankings[PLACES - 1];
  // A list that is not full has no score to beat, and a player without badges is invited to play
  // instead of being shown a distance.
  if (!last || !count) return runtimeUi("Joue en ligne pour apparaître");
  // One badge more than the last place is needed: with 40 there and 35 here, 40 + 1 - 35 = 6. The
  // device may count more badges than the last place has without the player being listed; the
  // minimum of 1 avoids a zero or negative number.
  const missing = Math.max(1, last.badgeCount + 1 - count);
  return runtimeUi("Encore {n} {n|badge|badges} pour entrer dans le top {v1} !", { n: missing, v1: PLACES });
}

function renderList(rankings: readonly BadgeCollector[]): Markup {
  const { playerId } = viewData().profile;
  // The name passes through shownName before the prefix is added, and the changed copy leaves the
  // entry in the ranking untouched.
  const rows = rankings.map((player) => ({
    place: player.position,
    player: rankedPlayer({ ...player, playerName: `${GENDERS[player.gender] ?? ""}${shownName(player.playerName)}` }),
    values: [player.badgeCount, runtimeUi("Niv. {v0}", { v0: player.level })],
    isMe: player.playerId === playerId,
  }));
  // Counts the rows received and not the places requested, so a short list is not announced as a
  // top 100.
  return html`<section class="info-panel"><p class="panel-kicker">${runtimeUi("Top {n} {n|collectionneur|collectionneurs}", { n: rankings.length })}</p>
${rankingTable([runtimeUi("Badges"), appShellText("level", viewData())], rows)}</section>`;
}

// Runs when the module is loaded and offers the screen under the name of its function, so renaming
// the function changes that key.
offerScreens({ menuClassementBadges });
