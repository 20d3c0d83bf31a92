// The way into a duel: the choice of a level, then the search for an opponent.

import { endActivity, startActivity } from "../../core/activity.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, offerScreens } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { MatchmakingNews } from "../../rules/replies/live-replies.ts";
import { followRoom } from "../client/follow-room.ts";
import { accountTokenFor } from "../client/identity.ts";
import { withReauthRetry } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { keepOnlineName } from "../home/online-name.ts";
import { demarrerDuel, duelActivity } from "./duel-play.ts";
import { enqueueMatchmakingRequest, isCurrentMatchmakingSearch, stopMatchmakingSearch } from "./duel-queue.ts";
import { stopFriendlyDuelRematch } from "./duel-rematch.ts";
import { duelSession, type MatchmakingSearch } from "./duel-session.ts";
import { buildFilteredLevelSelect } from "./level-choice.ts";

/**
 * Shows the choice of a level, with the last one preselected. It is also handed to
 * `buildFilteredLevelSelect`, so that the screen can be drawn again with another `showAll`.
 */
export function menuDuel1v1({ showAll = false }: { showAll?: boolean } = {}): void {
  // Someone who looks for a new duel gives up the rematch; if it was already accepted, the
  // opponent is told.
  stopFriendlyDuelRematch(true);
  keepOnlineName();
  const last = loadData().profile.lastDuelLevel || "cm1";
  const { optionsHtml, banner } = buildFilteredLevelSelect(last, showAll, menuDuel1v1);
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("Duel 1v1")}`,
    subtitle: runtimeUi("Choisis ton niveau et lance la recherche d'un adversaire."),
    heroBadge: runtimeUi("Duel"),
    backAction: () => menuAccueilEnLigne(),
    content: html`${banner}<section class="info-panel"><h2>${runtimeUi("Configuration du duel")}</h2>
${selectField({ id: "duelLevel", label: runtimeUi("Niveau"), options: optionsHtml })}
<button type="button" class="validate-btn" ${uiActionAttrs(lancerRechercheDuel)}>${renderUiIcon("sword")} ${runtimeUi("Chercher un adversaire")}</button></section>`,
  });
}

/**
 * Reads the level at the moment of the click, with "cm1" when the field is missing or empty.
 */
const lancerRechercheDuel = () =>
  chercherDuel((document.getElementById("duelLevel") as HTMLSelectElement | null)?.value || "cm1");

function chercherDuel(level: string): void {
  // Checked before the search, so that no opponent is found for a player who may not play.
  if (!verifierAccesJeuParental()) return;
  saveProfile({ lastDuelLevel: level });
  // The cancellation of a former search enters the request queue before the new join does. In the
  // other order it could remove the player from the queue just joined.
  stopMatchmakingSearch(duelSession.search, true);
  // A new object for each search: its identity tells replies to this search from those to an
  // earlier one at the same level.
  const search: MatchmakingSearch = { ...currentOwner(), level, active: true };
  startActivity(duelActivity);
  // Must be set before `join`, whose first check compares the search with this one.
  duelSession.search = search;
  renderScreen({
    navSection: "home",
    title: html`${renderGameIcon("duel-1v1")} ${runtimeUi("Recherche d’adversaire…")}`,
    heroBadge: runtimeUi("Duel 1v1"),
    backAction: annulerRechercheDuel,
    backLabel: runtimeUi("Annuler"),
    content: html`<section class="info-panel duel-wait"><span class="duel-pulse">${renderUiIcon("sword", { size: 56 })}</span>
<h2>${runtimeUi("En attente d’un adversaire")}</h2><p id="matchmakingText" role="status">${runtimeUi("Recherche en cours…")}</p>
<div class="bar is-endless" aria-hidden="true"><span></span></div>
<p class="panel-desc">${runtimeUi("Tu peux te promener dans l’application : le duel s’ouvrira tout seul.")}</p></section>`,
  });
  void join(search);
}

/**
 * Joins the queue when earlier requests are done, then follows the news. The search can be
 * cancelled during each wait, so it is checked when its turn comes, before each attempt, and again
 * after the reply.
 */
async function join(search: MatchmakingSearch): Promise<void> {
  const { playerId, level } = search;
  const isCurrent = () => isCurrentMatchmakingSearch(search);
  const request = async () => {
    if (!isCurrent()) return;
    // Profile and token are read inside the request, so an attempt repeated after signing in again
    // uses the new values.
    const { onlinePseudo, recoveryCode = "", nationality = "" } = loadData().profile;
    await RoomClient.joinMatchmaking(ONLINE_SERVER_URL, {
      playerId,
      playerName: onlinePseudo || "Joueur",
      level,
      recoveryCode,
      nationality,
      accountToken: accountTokenFor(playerId) || search.accountToken,
      deviceId: ensureDeviceId(),
    });
  };
  try {
    await enqueueMatchmakingRequest(async () => isCurrent() && withReauthRetry(request, search));
    if (isCurrent()) follow(search);
  } catch (error) {
    // The failure of a search that was cancelled or replaced is not reported, as it would pull the
    // player away from the present screen.
    if (!isCurrent()) return;
    // Cancelled on the server too, because a join can have arrived there even though its reply was
    // lost.
    end(search, true);
    const notice = runtimeUi("Impossible de rejoindre la file d’attente : {v0}", { v0: appErrorUi(error) });
    menuAccueilEnLigne({ notice: `⚠️ ${notice}` });
  }
}

/**
 * Ends the search, and the activity as well unless a duel is running, since both share
 * `duelActivity`.
 */
function end(search: MatchmakingSearch | null, cancelOnServer = false): void {
  stopMatchmakingSearch(search, cancelOnServer);
  if (!duelSession.duel) endActivity(duelActivity);
}

function follow(search: MatchmakingSearch): void {
  const { playerId } = search;
  // The stop function is kept on the search, where `stopMatchmakingSearch` calls it whichever way
  // the search ends.
  search.unfollow = followRoom<MatchmakingNews>({
    open: () => RoomClient.connectMatchmakingEvents(ONLINE_SERVER_URL, playerId),
    ask: () => RoomClient.fetchMatchmakingStatus(ONLINE_SERVER_URL, playerId),
    hear: (news) => handleMatchmakingData(search, news),
    askEveryMs: 2000,
    miss: () => say(runtimeUi("Connexion perdue, reconnexion…")),
  }).stop;
}

function say(text: string): void {
  // The player may walk through other screens during the search; the line is then missing and the
  // text is dropped.
  const line = document.getElementById("matchmakingText");
  if (line) line.textContent = text;
}

function handleMatchmakingData(search: MatchmakingSearch, news: MatchmakingNews): void {
  // News can still arrive after a cancellation, and must not open a duel the player no longer
  // wants.
  if (!isCurrentMatchmakingSearch(search)) return;
  if (news.type === "matched") {
    // Not `end`: the activity goes on into the duel. The server has already made the match, so
    // nothing is cancelled there.
    stopMatchmakingSearch(search);
    demarrerDuel(news);
  } else if (news.type === "not_queued") {
    // The server no longer has the player in its queue, so no cancellation is sent.
    end(search);
    menuAccueilEnLigne({ notice: runtimeUi("La recherche a expiré. Relance une recherche.") });
  } else if (news.type === "waiting") {
    const { position, queueSize } = news;
    // A missing number or 0 is shown as "?". Position 2 of 5 gives "Position dans la file : 2 (5
    // joueurs en attente)".
    const values = { v0: position || "?", v1: queueSize || "?" };
    say(runtimeUi("Position dans la file : {v0} ({v1} {v1|joueur|joueurs} en attente)", values));
  }
}

function annulerRechercheDuel(): void {
  // Takes whichever search is current at the click; with none left, only the activity is ended.
  end(duelSession.search, true);
  menuAccueilEnLigne();
}

offer({ chercherDuel });
// The result screen opens this menu as `page.menuDuel1v1`, without importing it from here.
offerScreens({ menuDuel1v1 });
