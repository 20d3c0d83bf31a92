// The notices about a pupil's tournaments: at most one at each visit, and each only once.

import { HOUR_MS } from "../../core/durations.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import type { Owner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { SFX } from "../../game/sound/sfx.ts";
import type { ListedTournament } from "../../rules/replies/competition-replies.ts";
import { afficherBracketTournoi } from "./bracket.ts";
import { jouerMatchTournoi } from "./tournament-match.ts";
import { attribuerBadgesTournoi } from "./tournament-rewards.ts";
import {
  hasSubmitted,
  lostMatch,
  opponentName,
  reachedFinal,
  tellDraw,
  tournamentText,
  winnerName,
} from "./tournament-texts.ts";

/** The notices that were already shown, as stored in the settings. */
interface Said {
  /**
   * The ids of active tournaments whose start or urgent match was told.
   */
  announced: string[];
  /** The time of the last urgent reminder for each match. */
  urgentReminded: Record<string, number>;
  /**
   * The ids of finished tournaments whose outcome was told.
   */
  resultSeen: string[];
}

/**
 * What is to be shown. The hours are set for the kind "urgent" and missing for the others.
 */
interface Notice {
  kind: "champion" | "finalist" | "eliminated" | "urgent" | "new";
  tournament: ListedTournament;
  hoursLeft?: number;
}

/**
 * A match becomes urgent when its deadline is at most twelve hours away.
 */
const URGENT_MS = 12 * HOUR_MS;
/**
 * The shortest time between two reminders for the same match.
 */
const PAUSE_MS = 4 * HOUR_MS;

/** Returns the most important notice that has not been shown yet. */
function chooseNotice(
  list: readonly ListedTournament[],
  playerId: string,
  said: Said,
  now: number,
): Notice | undefined {
  // The order of the three searches is the order of importance: a finished tournament of this
  // player, then a match that is about to expire, then a tournament not yet announced.
  const over = list.find(
    ({ id, status, players }) =>
      status === "finished" && !said.resultSeen.includes(id) && players.some((player) => player.playerId === playerId),
  );
  if (over) {
    // The champion is tested first, because the winner is also in the final and would otherwise be
    // called a finalist.
    const kind = over.winner === playerId ? "champion" : reachedFinal(over, playerId) ? "finalist" : "eliminated";
    return { kind, tournament: over };
  }
  const active = list.filter(({ status }) => status === "active");
  for (const tournament of active) {
    const { myMatch, rounds, currentRound } = tournament;
    // If the current round is missing, an empty text is parsed and the time left is NaN.
    const left = Date.parse(rounds[currentRound]?.deadline ?? "") - now;
    // Moves on to the next tournament instead of stopping, since another one may still have an
    // urgent match.
    if (!myMatch || myMatch.status === "finished" || hasSubmitted(myMatch, playerId)) continue;
    // The range is written as a negation so that NaN is skipped too: each comparison with it is
    // false. A match without an earlier reminder counts as reminded at time 0, which is long past.
    // One reminded three hours ago is skipped, one reminded five hours ago is not.
    if (!(left >= 0 && left <= URGENT_MS) || now - (said.urgentReminded[myMatch.matchId] ?? 0) < PAUSE_MS) continue;
    // With 5 hours 20 minutes left the notice says 5. With 10 minutes left, rounding would give 0,
    // so at least 1 is shown.
    return { kind: "urgent", tournament, hoursLeft: Math.max(1, Math.round(left / HOUR_MS)) };
  }
  const fresh = active.find(({ id }) => !said.announced.includes(id));
  return fresh && { kind: "new", tournament: fresh };
}

/**
 * Accepts whatever the settings contain. Each field falls back to empty on its own, so a damaged
 * one does not lose the other two.
 */
function saidIn(stored: unknown): Said {
  const { announced, urgentReminded, resultSeen } = (stored ?? {}) as Partial<Said>;
  return {
    announced: Array.isArray(announced) ? announced : [],
    urgentReminded: urgentReminded && typeof urgentReminded === "object" ? urgentReminded : {},
    resultSeen: Array.isArray(resultSeen) ? resultSeen : [],
  };
}

/**
 * Picks one notice, records it and then shows it. It is saved before the dialog opens, so it
 * counts as told even if the pupil closes it unread or leaves the page.
 */
export function declencherNotificationsTournoi(list: readonly ListedTournament[], owner: Owner): void {
  const { playerId } = owner;
  const data = loadData();
  const said = saidIn(data.settings.tournamentNotifs);
  const notice = chooseNotice(list, playerId, said, Date.now());
  if (!notice) return;
  const { kind, tournament } = notice;
  // An urgent notice is chosen only for a tournament with an open match, so the match exists here.
  if (kind === "urgent") said.urgentReminded[tournament.myMatch!.matchId] = Date.now();
  // A reminder for a match also counts as the announcement of its tournament.
  const heard = kind === "urgent" || kind === "new" ? said.announced : said.resultSeen;
  // The same tournament can come back with a second reminder after the pause, and its id must not
  // be stored twice.
  if (!heard.includes(tournament.id)) heard.push(tournament.id);
  data.settings.tournamentNotifs = said;
  saveData(data);
  show(notice, playerId);
  // The final may have been decided while its winner was away, so the badges are given together with the notice.
  if (kind === "champion" || kind === "finalist") attribuerBadgesTournoi(tournament, owner);
}

const ICONS = { champion: "crown", finalist: "medal", eliminated: "sword", urgent: "clock", new: "trophy" };

function show({ kind, tournament, hoursLeft }: Notice, playerId: string): void {
  const { id, className, myMatch, rounds } = tournament;
  const isUrgent = kind === "urgent";
  const title = tournamentText(`notif_${kind}_title`);
  const subtitle = isUrgent
    ? tournamentText("notif_urgent_subtitle", { h: hoursLeft })
    : tournamentText("notif_subtitle", { className });
  const text = tournamentText(`notif_${kind}_msg`, {
    winner: winnerName(tournament),
    opponent: myMatch && opponentName(myMatch, playerId),
  });
  // A loser is told about a draw in the match they lost. A champion has lost none, so the first
  // match of the last round is taken, which is the final once the tournament is over. An
  // unfinished match adds no sentence.
  const message = sentences(tellDraw(lostMatch(tournament, playerId) ?? rounds.at(-1)?.matches[0]), text);
  const label = isUrgent ? "notif_urgent_action" : kind === "new" ? "btn_view_bracket" : "notif_view_bracket";
  // The notice is closed first, so that the game or the bracket does not open behind it. The modal
  // is declared below, which works because this runs on a click, after the dialog was opened.
  const act = () => {
    modal.close();
    return isUrgent ? jouerMatchTournoi(id) : afficherBracketTournoi(id);
  };
  const modal: Modal =
    openModal(html`<dialog class="dialog tournament-notice is-${kind}" id="tournamentNotifModal" aria-labelledby="tournamentNotifTitle" aria-describedby="tournamentNotifWho tournamentNotifText">
<span class="tournament-notice-mark">${renderUiIcon(ICONS[kind], { size: 56 })}</span>
<h2 id="tournamentNotifTitle">${title}</h2><p class="panel-kicker" id="tournamentNotifWho">${subtitle}</p><p id="tournamentNotifText">${message}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(act)}>${tournamentText(label)}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => modal.close())}>${tournamentText("btn_later")}</button></dialog>`);
  SFX.notification();
}
