// A round that the whole room plays: the same questions in the same order, from the same second on.

import { type Activity, endActivity, runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomView, RoundSummary } from "../client/room-replies.ts";
import { renderAfterRound } from "./after-round.ts";
import { forgetProgress, keepProgress, restoreProgress } from "./round-progress.ts";
import { noteServerTime, serverNow } from "./server-time.ts";

/** The server gives up a pupil who has said nothing for 30 s. */
const SIGN_OF_LIFE_MS = 10_000;

export const describeRound = ({ level, operation, style }: Pick<RoundSummary, "level" | "operation" | "style">) =>
  [getLevelLabel(level), getOperationLabel(operation), getStyleLabel(style)].join(" • ");

/** False when the game was refused. */
export function startRoundLocally({ id, seed, level, operation, style }: RoundSummary): boolean {
  const activity: Activity = {
    name: "classroom-round",
    quitQuestion: () => ({
      title: runtimeUi("Quitter la manche ?"),
      message: runtimeUi("Ta classe continue. Tu peux revenir et reprendre où tu en es."),
      warning: "",
    }),
    leave() {
      endActivity(activity);
      state.activity = null;
      state.sharedRoundId = null;
      page.menuAccueilClasse?.();
      return true;
    },
    game: {
      evenQuestions: true,
      answered: keepProgress,
      saved: forgetProgress,
      outcome: () => renderAfterRound(joinRound),
    },
  };
  Object.assign(state, { niveau: level, operation, negatifs: false });
  if (!page.choisirStyle?.(style, { activity, round: { id, seed } })) return false;
  if (restoreProgress()) page.questionSuivante?.();
  reportWhilePlaying(activity);
  return true;
}

function reportWhilePlaying(activity: Activity): void {
  const { profile } = loadData();
  const timer = setInterval(() => {
    if (runningActivity() !== activity) return clearInterval(timer);
    page.sendRoomPresence?.(profile, "playing_round", { lastScore: state.score }).catch(() => {});
  }, SIGN_OF_LIFE_MS);
}

/** Counts down to the start, then plays. `room` is the answer to a sign of life, and tells the server's time. */
export function joinRound(room: RoomView, round: RoundSummary): void {
  noteServerTime(room);
  const left = () => Date.parse(round.startsAt) - serverNow();
  if (left() <= 0) return void startRoundLocally(round);
  const secondsLeft = () => html`${Math.max(1, Math.ceil(left() / 1000))}`;
  renderScreen({
    title: renderUiLabel(t("sync_round_title")),
    subtitle: t("sync_round_subtitle"),
    heroBadge: "Départ commun",
    navSection: "classroom",
    backAction: () => page.menuAccueilClasse?.(),
    content: html`<section class="class-countdown"><h2>${round.title}</h2><p>${describeRound(round)}</p>
<strong class="num" id="classCountdown" role="timer">${secondsLeft()}</strong></section>`,
  });
  const clock = document.getElementById("classCountdown")!;
  const { playerId } = loadData().profile;
  const tick = () => {
    if (!clock.isConnected || loadData().profile.playerId !== playerId) return;
    const wait = left();
    if (wait <= 0) return void startRoundLocally(round);
    redraw(clock, secondsLeft());
    setTimeout(tick, wait % 1000 || 1000);
  };
  tick();
}
