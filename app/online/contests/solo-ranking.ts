// The ranking of players by their points in solo games.

import { SOLO_LEVEL_MULTIPLIER } from "../../core/catalogue/tables.ts";
import { DAY_MS, WEEK_MS } from "../../core/durations.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { menuPrincipal } from "../../home/pages/main-menu.ts";
import type { RankingReplies, SoloScore } from "../../rules/replies/ranking-replies.ts";
import type { Period } from "../client/ranking-operations.ts";
import { RoomClient } from "../client/room-client.ts";
import { onlineLevelLabel } from "../matches/level-choice.ts";
import { askOnScreen, failureNotice, retryButton } from "./loaded-screen.ts";
import { ownHeading, rankedPlayer, rankingTable, rankingTabs, topHeading, withOwnRow } from "./ranking-table.ts";

/**
 * Both the number of places asked for and the limit from which the total number of players is no
 * longer shown.
 */
const PLACES = 100;

type OwnScore = RankingReplies["GET /api/solo-rankings/:playerId"];

export async function menuClassementSolo(period: Period = "total"): Promise<void> {
  const subtitle = runtimeUi("Les meilleurs joueurs en mode solo");
  const head = {
    navSection: "progress" as const,
    title: html`${renderGameIcon("classement-solo")} ${runtimeUi("Classement solo")}`,
    heroBadge: runtimeUi("Classement"),
    backAction: () => menuPrincipal(),
  };
  const { playerId } = viewData().profile;
  // The two requests fail differently. Without the ranking there is nothing to show and the error
  // screen appears, but a failed request for the player's own rank becomes null and only leaves
  // out the personal parts. Without a player id that request is not made at all.
  const reply = await askOnScreen(
    { ...head, subtitle },
    () =>
      Promise.all([
        RoomClient.fetchSoloRankings(ONLINE_SERVER_URL, PLACES, period),
        playerId ? RoomClient.fetchSoloPlayerRank(ONLINE_SERVER_URL, playerId).catch(() => null) : null,
      ]),
    (message) =>
      renderScreen({
        ...head,
        content: html`${failureNotice(message || runtimeUi("Impossible de charger le classement"))}
${retryButton(() => menuClassementSolo(period))}`,
      }),
  );
  if (!reply) return;
  // The defaults let a reply without these fields pass as an empty ranking.
  const [{ rankings = [], totalPlayers = 0 }, record] = reply;
  // A record with a total of 0 is treated like no record, so a player without points gets neither
  // the personal panel nor a row of their own.
  const own = record?.totalScore ? record : null;
  renderScreen({
    ...head,
    // The server only returns the first places, so a full list does not show the total number of players.
    subtitle: totalPlayers < PLACES ? runtimeUi("{n} {n|joueur|joueurs}", { n: totalPlayers }) : subtitle,
    heroBadge: runtimeUi("Classement solo"),
    content: html`${rankingTabs(period, menuClassementSolo)}
${own && renderOwn(own, rankings, period)}
<section class="info-panel"><p class="panel-kicker">${renderUiIcon("hint")} ${runtimeUi("Points par niveau")}</p>
<p class="ranking-chips">${Object.entries(SOLO_LEVEL_MULTIPLIER).map(([level, factor]) => html`<span class="chip num">${onlineLevelLabel(level)} ×${uiNumber(factor)}</span>`)}</p>
<p>${runtimeUi("Plus le niveau est élevé, plus les points sont multipliés !")}</p></section>
${rankings.length ? renderList(rankings, own, period) : html`<section class="info-panel"><p>${emptyText(period)}</p></section>`}`,
  });
}

/**
 * The texts are wrapped in functions so that only the one for the chosen period is built.
 */
const emptyText = (period: Period): string =>
  ({
    total: () => runtimeUi("Aucun score pour le moment. Joue une partie solo !"),
    weekly: () => runtimeUi("Aucune partie cette semaine."),
    daily: () => runtimeUi("Aucune partie aujourd’hui."),
  })[period]();

/** The record may still contain points of an earlier week or day, which do not count. */
function ownScore({ totalScore, weeklyScore, weekStart, dailyScore, dayStart }: OwnScore, period: Period): number {
  if (period === "total") return totalScore;
  const [score, start, length] =
    period === "weekly" ? [weeklyScore, weekStart, WEEK_MS] : [dailyScore, dayStart, DAY_MS];
  // A week's score of 120 counts if the week began three days ago, and gives 0 if it began eight
  // days ago. A missing start is parsed as NaN, the comparison is then false, and the result is
  // also 0.
  return Date.now() < Date.parse(start ?? "") + length ? score : 0;
}

/** The server only counts the games of all time. */
const pointsAndGames = (period: Period, counts: { v0: number; n: number }): string =>
  period === "total"
    ? runtimeUi("{v0} pts • {n} {n|partie|parties}", counts)
    : runtimeUi("{v0} pts • {n} {n|partie|parties} en tout", counts);

/** The server returns the player's own place of all time only. The place of a week or a day is found in the list. */
function renderOwn(own: OwnScore, rankings: readonly SoloScore[], period: Period): Markup {
  // Is undefined when the player is not among the places returned. Score and place then have to
  // come from the player's own record.
  const listed = rankings.find(({ playerId }) => playerId === own.playerId);
  const score = listed?.score ?? ownScore(own, period);
  // For a week or a day outside the list the place is `false`, and the heading with the number is
  // left out. The position in the record would be wrong there, as it belongs to the ranking of all
  // time.
  const place = listed?.position ?? (period === "total" && own.position);
  return html`<section class="info-panel own-standing">${renderUiIcon("medal", { size: 48 })}<div><p class="panel-kicker">${ownHeading(period)}</p>
${
  score
    ? html`${place && html`<h2 class="num">#${place}</h2>`}<p class="num">${pointsAndGames(period, { v0: score, n: own.gamesPlayed })}</p>`
    : html`<p>${runtimeUi("Joue en solo pour entrer dans ce classement !")}</p>`
}</div></section>`;
}

function renderList(rankings: readonly SoloScore[], own: OwnScore | null, period: Period): Markup {
  const { playerId, onlinePseudo } = viewData().profile;
  // Used for the listed players and for the player's own row, so that both have the same columns.
  const row = (player: SoloScore) => ({
    place: player.position,
    player: rankedPlayer(player),
    values: [player.score, player.gamesPlayed],
    isMe: player.playerId === playerId,
  });
  // Null without a record and 0 when the points are out of date. Both mean that no own row is
  // prepared.
  const score = own && ownScore(own, period);
  // The spread order matters: the period's score replaces what the record holds, and the dash then
  // replaces the place of all time, unless that is the ranking shown. The name falls back from the
  // record to the local pseudonym and then to a general word.
  const below = score
    ? {
        ...row({ ...own, score, playerName: own.playerName || onlinePseudo || runtimeUi("Joueur") }),
        ...(period !== "total" && { place: "–" }),
      }
    : null;
  return html`<section class="info-panel"><p class="panel-kicker">${topHeading(period, rankings.length)}</p>${rankingTable([runtimeUi("Points"), period === "total" ? runtimeUi("Parties") : runtimeUi("Parties en tout")], withOwnRow(rankings.map(row), below))}</section>`;
}

// Offered without a wrapper, so a caller may pass a period. Without one the ranking of all time
// opens.
offerScreens({ menuClassementSolo });
