// The ranking of players by their rating in duels.

import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { ELO_RANKS, type EloRank, eloRankOf } from "../../rules/elo-ranks.ts";
import type { PlayerRank, RankedPlayer } from "../../rules/replies/ranking-replies.ts";
import type { Period } from "../client/ranking-operations.ts";
import { RoomClient } from "../client/room-client.ts";
import { askOnScreen, failureNotice, openOnlineHome, retryButton } from "./loaded-screen.ts";
import { getNationalityFlag } from "./nationality-flags.ts";
import { ownHeading, rankedPlayer, rankingTable, rankingTabs, topHeading, withOwnRow } from "./ranking-table.ts";

/**
 * The number of players asked for. Someone placed below it is missing from the list, which is why
 * the own standing is requested separately.
 */
const PLACES = 100;

/**
 * The colour is handed to the style sheet as the custom property `--tier`.
 */
const tierMark = ({ icon, color }: EloRank): Markup =>
  html`<span class="tier-mark" style="--tier:${color}">${renderUiLabel(icon)}</span>`;

const rating = (elo: number): Markup => html`${tierMark(eloRankOf(elo))} ${elo}`;

/**
 * Asks for list and own standing, then draws the tabs, the own standing, the ranks and the list.
 * The tabs call this function again with another period, so each change loads fresh data.
 */
export async function menuClassementEnLigne(period: Period = "total"): Promise<void> {
  // Shared by the loading, failure and finished screens, so that title and way back stay the same.
  // `as const` keeps the section a literal type.
  const head = {
    navSection: "progress" as const,
    title: html`${renderGameIcon("classement")} ${t("rankings")}`,
    heroBadge: runtimeUi("Classement"),
    backAction: openOnlineHome,
  };
  const { playerId } = viewData().profile;
  // Both requests run side by side. A failed request for the own standing becomes null and only
  // leaves that part out, whereas a failed list brings the failure screen, whose button retries
  // the same period.
  const reply = await askOnScreen(
    { ...head, subtitle: runtimeUi("Les meilleurs joueurs du serveur") },
    () =>
      Promise.all([
        RoomClient.fetchRankings(ONLINE_SERVER_URL, PLACES, period),
        playerId ? RoomClient.fetchPlayerRank(ONLINE_SERVER_URL, playerId).catch(() => null) : null,
      ]),
    (message) =>
      renderScreen({
        ...head,
        content: html`${failureNotice(runtimeUi("Impossible de charger le classement : {v1}", { v1: message }))}
${retryButton(() => menuClassementEnLigne(period))}`,
      }),
  );
  // Without a reply, another screen is open or a failure is already shown; drawing on would
  // replace it.
  if (!reply) return;
  // The defaults cover a reply that lacks these fields: the screen then shows the text for an
  // empty ranking and a count of 0.
  const [{ rankings = [], totalPlayers = 0 }, own] = reply;
  renderScreen({
    ...head,
    subtitle: countPlayers(period, totalPlayers),
    content: html`${rankingTabs(period, menuClassementEnLigne)}
${own && renderOwn(own, period)}
<section class="info-panel"><p class="panel-kicker">${runtimeUi("Rangs")}</p><p class="ranking-chips">${ELO_RANKS.map((tier) => html`<span class="chip num">${tierMark(tier)} ${runtimeUi(tier.label)} (${tier.min}+)</span>`)}</p></section>
${rankings.length ? renderList(rankings, own, period) : html`<section class="info-panel"><p>${emptyText(period)}</p></section>`}
<section class="info-panel"><p class="panel-kicker">${renderUiIcon("hint")} ${runtimeUi("Comment gagner des points ?")}</p>
<p>${runtimeUi("Joue des duels 1v1 dans le mode en ligne. Chaque victoire te rapporte des points, chaque défaite t’en fait perdre. Plus ton adversaire est fort, plus tu gagnes de points en le battant !")}</p></section>`,
  });
}

/**
 * `n` is the total reported by the server, which can exceed the number of rows in the list.
 */
const countPlayers = (period: Period, n: number): string =>
  ({
    total: () => runtimeUi("{n} {n|joueur classé|joueurs classés}", { n }),
    weekly: () => runtimeUi("{n} {n|joueur|joueurs} cette semaine", { n }),
    daily: () => runtimeUi("{n} {n|joueur|joueurs} aujourd’hui", { n }),
  })[period]();

const emptyText = (period: Period): string =>
  ({
    total: () => runtimeUi("Aucun joueur classé pour le moment. Lance un duel pour apparaître !"),
    weekly: () => runtimeUi("Aucun duel cette semaine. Sois le premier !"),
    daily: () => runtimeUi("Aucun duel aujourd’hui. Sois le premier !"),
  })[period]();

/** A player without a duel in the period sees the overall standing. */
function standingIn({ weekly, daily, ...all }: PlayerRank, period: Period) {
  // The period's figures have names of their own, so they are copied to the common ones:
  // `weeklyElo` becomes `elo`. The spread keeps the other fields of the period, from which
  // `renderOwn` reads place and total.
  if (period === "weekly" && weekly)
    return { ...weekly, elo: weekly.weeklyElo, wins: weekly.weeklyWins, losses: weekly.weeklyLosses };
  if (period === "daily" && daily)
    return { ...daily, elo: daily.dailyElo, wins: daily.dailyWins, losses: daily.dailyLosses };
  // Reached for "total" and also when the period's part is null; `weekly` and `daily` themselves
  // are left out.
  return all;
}

/**
 * Expects a standing; the caller skips this part when it is null. The server's nationality goes
 * before the one in the local profile, while the school comes from the local profile alone.
 */
function renderOwn(own: PlayerRank, period: Period): Markup {
  const { elo, wins, losses, position, totalPlayers } = standingIn(own, period);
  const { nationality, school } = viewData().profile;
  // The rank follows from the points shown, so a standing for the week can give another rank than
  // the overall one.
  const tier = eloRankOf(elo);
  // The heading must not call the overall standing the one of this week.
  const heading = ownHeading(period !== "total" && own[period] ? period : "total");
  // With 990 points at place 150 of 200 this reads "990 pts — #150 sur 200".
  const place = runtimeUi("{v0} pts — #{v1} sur {v2}", { v0: elo, v1: position, v2: totalPlayers });
  return html`<section class="info-panel own-standing">${tierMark(tier)}<div><p class="panel-kicker">${heading}</p>
<h2>${getNationalityFlag(own.nationality || nationality)} ${runtimeUi(tier.label)}</h2>
<p class="num"><strong>${place}</strong></p><p class="num">${runtimeUi("{wins}V / {losses}D", { wins, losses })}</p>
${school && html`<p class="panel-desc">${renderUiIcon("school")} ${school}</p>`}</div></section>`;
}

/**
 * Call it only with at least one player: `withOwnRow` hangs the separator on the last row and
 * relies on there being one.
 */
function renderList(rankings: readonly RankedPlayer[], own: PlayerRank | null, period: Period): Markup {
  const { playerId, studentName } = viewData().profile;
  // Used for listed players and for the own row alike, so their columns always match.
  const row = (player: RankedPlayer) => ({
    place: player.position,
    player: rankedPlayer(player),
    values: [rating(player.elo), runtimeUi("{wins}V/{losses}D", { wins: player.wins, losses: player.losses })],
    isMe: player.playerId === playerId,
  });
  // The own row falls back to the local name when the server has none. If the player is not among
  // 100 listed, all 100 stay and the own row follows as the 101st, after the separator.
  const rows = withOwnRow(rankings.map(row), own && row({ ...own, playerName: own.playerName || studentName }));
  // The heading counts the listed players, without the added own row.
  return html`<section class="info-panel"><p class="panel-kicker">${topHeading(period, rankings.length)}</p>${rankingTable([runtimeUi("Pts"), runtimeUi("V/D")], rows)}</section>`;
}
