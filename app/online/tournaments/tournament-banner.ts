// The banner of a pupil's tournament on the online home.
import { sentences } from "../../core/language/joined-texts.ts";
import { getUiLocale } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer } from "../../core/page.ts";
import { currentOwner } from "../../core/record/owner.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import type { ListedTournament } from "../../rules/replies/competition-replies.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { afficherBracketTournoi } from "./bracket.ts";
import { jouerMatchTournoi } from "./tournament-match.ts";
import { declencherNotificationsTournoi } from "./tournament-notices.ts";
import {
  currentRoundLabel,
  hasSubmitted,
  lostMatch,
  opponentName,
  tellDraw,
  tournamentText,
} from "./tournament-texts.ts";

/** Asks once each time the online home is drawn. Without an answer nothing is shown. */
async function checkMesTournoisEnLigne(): Promise<void> {
  // The owner is read once, before the request, so that the same value can be compared with the
  // signed-in account when the reply arrives.
  const owner = currentOwner();
  const slot = document.getElementById("tournamentSlot");
  // No request leaves the device when the screen has no slot, the owner has no player id, or the
  // public internet may not be used.
  if (!slot || !owner.playerId || !canUsePublicInternet()) return;
  const { playerId, accountToken } = owner;
  // A failed request becomes null and so ends like a missing reply: the pupil sees no error for
  // something that was not asked for by hand.
  const reply = await RoomClient.listTournamentsPlayer(ONLINE_SERVER_URL, playerId, accountToken).catch(() => null);
  // While the request was running, the screen may have been redrawn or another pupil may have
  // signed in. In both cases the reply is dropped as a whole, including the notices, because it
  // belongs to the earlier screen or account.
  if (!reply || !slot.isConnected || !isCurrentAccount(owner)) return;
  const { tournaments } = reply;
  const active = tournaments.filter(({ status }) => status === "active");
  // An open match is more important than a tournament that the pupil has lost.
  const shown = active.find(({ myMatch }) => myMatch) ?? active[0];
  // Without an active tournament the slot stays as it was. The notices below still get the full
  // list, because a finished tournament can also have something to tell.
  if (shown) redraw(slot, renderBanner(shown, playerId));
  // A notice behind an open dialog would not be read.
  if (!document.querySelector("dialog[open], [aria-modal='true']")) declencherNotificationsTournoi(tournaments, owner);
}

/**
 * Builds one of two banners. Without an open match it says either that the pupil has been
 * eliminated or that the next match is awaited, and offers the bracket. With a match it shows
 * opponent, deadline and the button to play.
 */
function renderBanner(tournament: ListedTournament, playerId: string): Markup {
  const { id, className, myMatch, rounds, currentRound } = tournament;
  const bracket = html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => afficherBracketTournoi(id), { asks: true })}>${renderUiIcon("trophy")} ${tournamentText("btn_view_bracket")}</button>`;
  if (!myMatch) {
    // Having no match has two meanings: a finished match that someone else won means elimination,
    // otherwise the pupil is waiting for the next round.
    const lost = lostMatch(tournament, playerId);
    const [title, text] = lost
      ? [
          runtimeUi("Ton tournoi s’arrête ici"),
          sentences(
            tellDraw(lost),
            runtimeUi("{v0} a gagné le match. Tu feras encore mieux au prochain tournoi !", {
              v0: opponentName(lost, playerId),
            }),
          ),
        ]
      : [tournamentText("wait_title"), tournamentText("wait_desc")];
    return html`<section class="info-panel tournament-banner is-waiting"><p class="panel-kicker">${renderUiIcon("trophy")} ${tournamentText("wait_kicker", { className })}</p>
<h2>${title}</h2><p class="panel-desc">${text}</p><div class="network-actions">${bracket}</div></section>`;
  }

  // The text is split at the name, which is bold and has another position in each language.
  const NAME = "{opponent}";
  // The marker is passed as the value for the opponent, so it stands in the finished title where
  // the name belongs. A title "A {opponent} B" is split into "A " and " B". The real name is
  // inserted after the split and so cannot disturb it.
  const title = tournamentText("active_title", { round: currentRoundLabel(tournament), opponent: NAME });
  const [before, after] = title.split(NAME);
  // The deadline is written in the language of the interface and in the time zone of the device.
  // The current round must exist here, as the pupil has a match in it.
  const deadline = new Date(rounds[currentRound]!.deadline).toLocaleString(getUiLocale(), {
    day: "numeric",
    month: "short",
    hour: "2-digit",
    minute: "2-digit",
  });
  // A score that was already sent adds a note and makes the button less prominent, but the button
  // stays. A click on it is then answered by jouerMatchTournoi, which refuses with the same text.
  const isSent = hasSubmitted(myMatch, playerId);
  const play = () => jouerMatchTournoi(id);
  return html`<section class="info-panel tournament-banner"><p class="panel-kicker">${renderUiIcon("trophy")} ${tournamentText("active_kicker", { className })}</p>
<h2><span role="status">${before}<strong>${opponentName(myMatch, playerId)}</strong>${after}</span></h2>${isSent && html`<p>${renderUiIcon("check")} ${tournamentText("toast_already")}</p>`}<p class="panel-desc">${tournamentText("active_desc", { deadline })}</p>
<div class="network-actions"><button type="button" class="${isSent ? "mini-action-btn" : "validate-btn"}" ${uiActionAttrs(play, { asks: true })}>${renderUiIcon("play")} ${tournamentText("btn_play")}</button>${bracket}</div></section>`;
}

offer({ checkMesTournoisEnLigne });
