// Announces changes of the match by sound, vibration and screen reader, because the players look at their numbers.
import { labelled, sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { announce } from "../../core/screen/announcer.ts";
import { lancerConfettis, playVictorySound } from "../../core/screen/effects.ts";
import { SFX } from "../../game/sound/sfx.ts";
import { sayResult } from "../../modes/session/result-panel.ts";
import { type ConquestTeam, TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestRoomView, ConquestRound } from "../../rules/conquest/room-view.ts";
import { tellWhoCame } from "../who-came.ts";
import { campName } from "./camps.ts";
import { outcomeOf } from "./reveal-view.ts";

const TAP_MS = 40;

/**
 * Leaves out the player and everyone who is not present, so a friend who comes back counts as a
 * new entry when two views are compared.
 */
const friendsIn = ({ players, me }: ConquestRoomView): Map<string, string> =>
  new Map(players.flatMap(({ id, name, present }) => (present && id !== me.playerId ? [[id, name]] : [])));

const inWords = (round: ConquestRound, team: ConquestTeam): string[] => [
  labelled(campName(team), `+${round.points[team]}`),
  outcomeOf(round, team),
];

/**
 * Compares the view before with the new one and speaks only about what changed, so a repeated view
 * stays silent. It runs after the drawing in conquestAcceptRoom.
 */
export function conquestNews(before: ConquestRoomView, now: ConquestRoomView) {
  const { status, round, me, teams, lastRound, result } = now;
  const other = me.team === "red" ? "blue" : "red";
  const isNewStatus = status !== before.status;
  if (status === "lobby") tellWhoCame(friendsIn(before), friendsIn(now));
  // The round is only announced, because the heading still has the text of the lobby.
  if (status === "playing" && isNewStatus) announce(runtimeUi("Manche {number}", { number: round }));
  // The round must be the same, because a committed flag is only comparable within one round. The
  // step from false to true makes the signal come once.
  if (status === "playing" && round === before.round && teams[other].committed && !before.teams[other].committed) {
    SFX.notification();
    navigator.vibrate?.(TAP_MS);
    announce(runtimeUi("L’autre camp a validé."));
  }
  if (status === "reveal" && isNewStatus && lastRound) {
    const points = lastRound.points[me.team];
    // A star brings 2 points at most without the alignment, so more than 2 means that the bonus of
    // 3 is included: a plain cell with it gives 4.
    if (points > 2) SFX.bonus();
    else if (points) SFX.correct();
    else SFX.tick();
    announce(sentences(...TEAMS.flatMap((team) => inWords(lastRound, team))));
  }
  if (status === "finished" && isNewStatus) sayResult();
  // A draw has no winner and so never equals the player's team. A match that ended early brings no
  // celebration either.
  if (status === "finished" && isNewStatus && result?.completed && result.winner === me.team) {
    playVictorySound();
    lancerConfettis();
  }
}
