// The class challenge as a game that a pupil can play between two rounds.

import type { Activity } from "../../core/activity.ts";
import { isOperationAllowedForLevel, STYLES } from "../../core/catalogue/tables.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { choisirStyle } from "../../game/play/start.ts";
import { ownLevelFor } from "../../game/setup/own-level.ts";
import type { RoomPayload, RoomView } from "../../rules/replies/room-replies.ts";
import { renderAfterRound } from "./after-round.ts";
import { isUsual } from "./class-challenge.ts";
import { joinRound, leaveGame, reportWhilePlaying } from "./round.ts";
import { latestRound } from "./round-state.ts";

/**
 * `play` hands this object to the game as its activity. `outcome` then fills the results page with
 * the state of the challenge and the panel that leads to the next round.
 */
const game: Activity = {
  name: "class-challenge",
  quitQuestion: () => ({ warning: "" }),
  // The game is given up before the waiting room is drawn, so it is no longer the running one when
  // that screen opens.
  leave() {
    leaveGame(game);
    page.menuAttenteEleve?.();
    return true;
  },
  game: {
    outcome: () => html`${renderOutcome()}${renderAfterRound(joinRound)}`,
    // Starts again with what the state holds now, which may differ from the challenge: `play` can
    // have replaced the level or the style.
    replay: () => play(state.niveau ?? "", state.operation ?? "", state.style ?? ""),
  },
};

function play(level: string, operation: string, style: string): void {
  chooseGame(level, operation);
  const asked = state.operation ?? "melange";
  // If the level does not allow the operation, the level gives way and the operation stays, since
  // the operation is what the teacher asked for.
  if (!isOperationAllowedForLevel(asked, level)) chooseGame(ownLevelFor(asked, viewData()), asked);
  // An unknown style is played as "normal". `Object.hasOwn` also turns away inherited names such
  // as "toString", which a plain lookup would find. Reports begin only if the game has really
  // started.
  if (choisirStyle(Object.hasOwn(STYLES, style) ? style : "normal", { activity: game })) reportWhilePlaying(game, null);
}

function renderOutcome(): Markup {
  const { historique, profile } = viewData();
  const { title } = profile.teacherChallenge;
  // Reads the newest entry of the history, so the finished game must be recorded before this is
  // drawn. An empty history counts as not won yet.
  const isWon = historique.at(-1)?.["classChallengeSuccess"] === true;
  return html`<p class="notice ${isWon && "is-done"}"><span>${renderUiLabel(_ti18nFormat(t(isWon ? "res_teacher_challenge_won" : "res_teacher_challenge_pending"), { title }))}</span></p>`;
}

export const describeChallenge = ({ operation, style, targetScore }: RoomPayload["teacherChallenge"]): string =>
  runtimeUi("Opération : {v0} • Style : {v1} • Score cible : {v2}", {
    v0: getOperationLabel(operation),
    v1: getStyleLabel(style),
    v2: targetScore,
  });

/** Draws nothing when the teacher has written no challenge, or while a round runs. */
export function renderChallenge(room: RoomView): Fragment {
  const { teacherChallenge: challenge, className, currentRound } = room;
  if (!challenge.active || currentRound || isUsual(challenge, className)) return false;
  const { title, operation, style } = challenge;
  // The level comes from the latest round, because the challenge itself names none. Before the
  // first round it is empty, and `play` has to find a fitting level.
  return html`<section class="notice">${renderUiIcon("trophy")}<div><h2>${title}</h2><p>${describeChallenge(challenge)}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => play(latestRound(room)?.level ?? "", operation, style))}>${runtimeUi("Jouer le défi")}</button></section>`;
}
