// The weekly league: thirty players of similar strength. The best are promoted on Sunday night.

import { sentences } from "../../core/language/joined-texts.ts";
import { t } from "../../core/language/legacy-text.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { LeagueView } from "../../rules/replies/ranking-replies.ts";
import { withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { askOnScreen, failureNotice, openOnlineHome } from "./loaded-screen.ts";
import { rankingTable } from "./ranking-table.ts";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/**
 * Maps the current tier to the name of the one above. Diamond has no entry because nothing is
 * above it, and renderZone uses a general word for a tier that is not listed.
 */
const NEXT_TIER: Readonly<Record<string, () => string>> = {
  bronze: () => runtimeUi("Argent"),
  silver: () => runtimeUi("Or"),
  gold: () => runtimeUi("Rubis"),
  ruby: () => runtimeUi("Diamant"),
};

const UP = html`<span aria-hidden="true">↑</span>`;
const DOWN = html`<span aria-hidden="true">↓</span>`;

/**
 * A function and not a constant, so the texts are looked up again for every screen that is drawn.
 */
const head = () => ({
  navSection: "home" as const,
  title: html`${renderUiIcon("trophy")} ${runtimeUi("Ligue")}`,
  heroBadge: runtimeUi("En ligne"),
  backAction: openOnlineHome,
});

/**
 * Entry point, also used by the retry and refresh buttons, so each of them repeats the account
 * check and the request.
 */
export async function menuLigue(): Promise<void> {
  const { playerId, accountToken } = viewData().profile;
  // Both the id and the token are needed. If one is missing, the explanation is drawn and no
  // request is made.
  if (!playerId || !accountToken)
    return renderScreen({
      ...head(),
      subtitle: runtimeUi("Connexion requise"),
      content: html`<p class="notice">${runtimeUi("Tu dois avoir un compte en ligne pour participer aux ligues hebdomadaires.")}</p>`,
    });
  // Shows the loading screen, then either hands back the league or leaves the message to
  // showFailure.
  const league = await askOnScreen({ ...head(), subtitle: runtimeUi("Chargement…") }, fetchLeague, showFailure);
  // Without a league nothing more is drawn, so the failure screen stays.
  if (league) renderMenuLigue(league);
}

async function fetchLeague(): Promise<LeagueView> {
  const { league } = await withReauthRetry(() => {
    // The profile is read inside the callback, so if it is run again it sends the token stored at
    // that moment and not the one from the first attempt.
    const { playerId, accountToken, onlinePseudo, studentName } = viewData().profile;
    // Uses || so that an empty name is skipped as well as a missing one.
    const playerName = onlinePseudo || studentName || "Joueur";
    // The assertions on id and token rely on the check that menuLigue made before the request.
    return RoomClient.fetchMyLeague(ONLINE_SERVER_URL, {
      playerId: playerId!,
      accountToken: accountToken!,
      playerName,
    });
  });
  // A reply without a league is turned into an error, so it takes the same way to showFailure as a
  // failed request.
  if (!league) throw new Error("Ligue indisponible");
  return league;
}

/**
 * An empty message is replaced by a general text, so the notice is never blank.
 */
function showFailure(message: string): void {
  renderScreen({
    ...head(),
    subtitle: runtimeUi("Erreur"),
    content: html`${failureNotice(message || t("online_league_load_error"))}
<p>${t("online_league_check_connection")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(menuLigue)}>${t("online_league_retry")}</button>`,
  });
}

/**
 * Draws the finished screen from one reply. The remaining time is worked out once and does not
 * count down; refreshing asks for a new league.
 */
function renderMenuLigue(league: LeagueView): void {
  const { myRank, myXp, totalPlayers } = league;
  const tier = appErrorUi(league.tierLabel);
  // Every category other than "adult" is shown as junior.
  const category = league.category === "adult" ? runtimeUi("Adultes") : runtimeUi("Juniors");
  // The shared head is spread first, so the title with the tier replaces its general one.
  renderScreen({
    ...head(),
    title: html`${tierPicture(league, 28)} ${runtimeUi("Ligue {v1}", { v1: tier })}`,
    subtitle: runtimeUi("Catégorie {v0} • Fin de la semaine dans {v1}", {
      v0: category,
      v1: timeLeft(league.timeLeftMs),
    }),
    content: html`<section class="info-panel league-head" style="--tier:${league.tierColor}">${tierPicture(league, 120)}
<div><h2>${tier}</h2>
<p class="num"><strong>${runtimeUi("Ton rang : {rank} sur {total}", { rank: myRank, total: totalPlayers })}</strong></p>
<p class="num">${runtimeUi("{xp} XP cette semaine", { xp: myXp })}</p>
<p>${renderZone(league)}</p></div></section>
<section class="info-panel"><p class="panel-kicker">${renderGameIcon("classement-solo")} ${runtimeUi("Classement de la semaine")}</p>${renderPlayers(league)}</section>
<section class="info-panel"><p class="panel-kicker">${renderUiIcon("timer")} ${runtimeUi("Comment ça marche")}</p>
<p>${renderRules(league)}</p></section>
<button type="button" class="mini-action-btn" ${uiActionAttrs(menuLigue)}>${renderUiIcon("refresh")} ${runtimeUi("Rafraîchir")}</button>`,
  });
}

/**
 * Two units are shown, both rounded down. 52 hours give 2 days and a rest of 4 hours, so "2j 4h".
 * 3 hours and 5 minutes give 0 days, so the second form is used: "3h 5min".
 */
function timeLeft(ms: number): string {
  const [days, hours] = [Math.floor(ms / DAY), Math.floor((ms % DAY) / HOUR)];
  return days > 0
    ? runtimeUi("{v0}j {v1}h", { v0: days, v1: hours })
    : runtimeUi("{v0}h {v1}min", { v0: hours, v1: Math.floor((ms % HOUR) / MINUTE) });
}

/**
 * These tiers get a medal; all others, such as ruby and diamond, get a gem.
 */
const MEDALS = ["gold", "silver", "bronze"];

/**
 * The colour and size are passed as style variables, so the same mark serves the title at 28
 * pixels and the panel at 120.
 */
const tierPicture = ({ tier, tierColor }: LeagueView, size: number): Markup =>
  html`<span class="tier-mark" style="--tier:${tierColor};--size:${size}px">${renderUiIcon(MEDALS.includes(tier) ? "medal" : "gem")}</span>`;

/** There is no relegation from the lowest league and no promotion from the highest. */
const isRelegating = ({ tier, totalPlayers, relegationStartRank }: LeagueView) =>
  tier !== "bronze" && totalPlayers >= relegationStartRank;
/**
 * Depends on the tier alone. Relegation also needs enough players: if it starts at rank 21, a
 * league of 15 has no such zone, whatever its tier.
 */
const isPromoting = ({ tier }: LeagueView) => tier !== "diamond";

/**
 * Gives the player one message about their zone. Promotion is tested before relegation, so it wins
 * if the two ranges overlap.
 */
function renderZone(league: LeagueView): Markup {
  const { myRank, promotionRank, relegationStartRank, tier } = league;
  // The rank alone is not enough: third place in the diamond league fails here and goes on to the
  // texts below.
  if (myRank <= promotionRank && isPromoting(league))
    return html`${UP} ${runtimeUi("Tu es en zone de promotion ! Continue à jouer pour monter en ligue supérieure.")}`;
  if (myRank >= relegationStartRank && isRelegating(league))
    return html`${DOWN} ${runtimeUi("Attention, tu es en zone de relégation. Joue quelques parties pour remonter !")}`;
  // Comes after the relegation test, so a player at the bottom of the highest league is warned and
  // not congratulated.
  if (!isPromoting(league))
    return html`${renderUiIcon("trophy")} ${runtimeUi("Tu es dans la plus haute ligue, bravo !")}`;
  // Reached between the zones, and also by low ranks where nobody is relegated. The next tier is
  // therefore named as a goal.
  const next = NEXT_TIER[tier]?.() ?? runtimeUi("supérieure");
  return html`${renderUiIcon("trophy")} ${runtimeUi("Finis dans les {v1} premiers pour monter en ligue {v2}.", { v1: promotionRank, v2: next })}`;
}

/**
 * The numbers of places are written into these texts, while renderZone and the table use the ranks
 * from the reply. A change of those ranks on the server needs a change here too.
 */
const renderRules = ({ tier }: LeagueView): string =>
  sentences(
    runtimeUi("Chaque partie jouée te fait gagner des XP cette semaine."),
    tier === "bronze"
      ? runtimeUi("Dimanche à 23:59 UTC, les 10 premiers montent. Personne ne descend de cette ligue.")
      : tier === "diamond"
        ? runtimeUi("Dimanche à 23:59 UTC, les 10 derniers descendent. Il n’y a pas de ligue plus haute.")
        : runtimeUi("Dimanche à 23:59 UTC, les 10 premiers de chaque ligue montent, les 10 derniers descendent."),
    runtimeUi("Joue tous les jours pour rester en haut !"),
  );

function renderPlayers(league: LeagueView): Markup {
  const { players, promotionRank, relegationStartRank } = league;
  // Gives the separator under a row, or an empty string. A separator appears only if the row with
  // that rank is in the list, so a league of 4 players shows none for promotion after rank 10.
  const below = (rank: number) => {
    if (rank === promotionRank && isPromoting(league))
      return html`${UP} ${runtimeUi("Zone de promotion : les {v1} premiers montent", { v1: promotionRank })}`;
    // Relegation includes its starting rank, so the line belongs under the rank before it: for a
    // start at 21 it follows rank 20.
    if (rank === relegationStartRank - 1 && isRelegating(league))
      return html`${DOWN} ${runtimeUi("Zone de relégation : on descend à partir du rang {v1}", { v1: relegationStartRank })}`;
    return "";
  };
  // The flags in the reply are combined with the rules of the tier. A player in bronze who is
  // flagged for relegation gets no mark, which keeps the marks consistent with the separators and
  // the message.
  const rows = players.map(({ rank, playerName, xp, isMe, willPromote, willRelegate }) => ({
    place: rank,
    player: html`${shownName(playerName)}${isMe && html` <span class="chip">${runtimeUi("TOI")}</span>`}`,
    values: [runtimeUi("{v0} XP", { v0: xp })],
    isMe,
    mark: willPromote && isPromoting(league) ? "is-rising" : willRelegate && isRelegating(league) ? "is-falling" : "",
    below: below(rank),
  }));
  return rankingTable([runtimeUi("XP")], rows, 36);
}
