// This player's part of the fight: twenty questions of their own. A right answer hits the boss, a wrong one costs a shared
// life.
import type { Activity } from "../../core/activity.ts";
import { chooseGame, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel, renderUiLives } from "../../core/look/icons.ts";
import type { AnswerResult } from "../../core/question.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { renderCoopGameStatus } from "../../game/play/match-strips.ts";
import { choisirStyle } from "../../game/play/start.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { deliver } from "../client/deliver.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { bossOf, coopBossVisual } from "./coop-bosses.ts";
import { renderCoopMissionHud, updateCoopMissionHud } from "./coop-hud.ts";
import { acceptCoopSnapshot, coopSession } from "./coop-session.ts";

/** `activity` has been running since the lobby. */
export function lancerPartieCoopClient(activity: Activity): void {
  const session = coopSession.now;
  if (!session || session.isFighting) return;
  // Also set when the parents' time limit refuses the game: its screen must not be drawn again at each update of the room.
  session.isFighting = true;
  const { niveau, operation } = session.room;
  chooseGame(niveau || "cm1", operation || "melange");
  activity.game = {
    quitButton: { title: runtimeUi("Quitter la partie coopérative") },
    // A player who returns to a fight has already answered the first questions.
    begin() {
      const { correct = 0, wrong = 0 } = session.room.playerStats[session.me.playerId] ?? {};
      state.questionNum = correct + wrong;
    },
    goal: () => html`${renderStatus()}${renderCoopMissionHud()}`,
    asked: updateCoopOverlay,
    answered: soumettreReponseCoop,
    end: () => afficherAttenteCoop(activity),
  };
  choisirStyle("normal", { activity });
}

const renderStatus = (): Markup | false => {
  const room = coopSession.now?.room;
  return (
    room !== undefined &&
    renderCoopGameStatus({ ...room, bossName: runtimeUi(room.bossName) }, coopBossVisual(bossOf(room), "strip"))
  );
};

/** A lost answer would keep both players waiting for an end that never comes, so it is sent until it arrives. */
const ANSWERS = { pauseMs: 2000, tries: Number.POSITIVE_INFINITY };

function soumettreReponseCoop({ num, correct, points: score }: AnswerResult, responseTimeMs: number): void {
  const session = coopSession.now;
  if (!session) return;
  const { code, me, room } = session;
  const { startedAt: runId } = room;
  // Only numbered answers may be sent again: the room counts each number once.
  const isNumbered = room.teamwork?.schema === 1 && runId !== null;
  const answer = { ...me, code, correct, score, responseTimeMs, ...(isNumbered && { runId, questionId: num }) };
  const isCurrent = () => coopSession.now === session && isCurrentAccount(me) && session.room.startedAt === runId;
  const send = () => RoomClient.submitCoopAnswer(ONLINE_SERVER_URL, answer);
  session.answers = session.answers.then(async () => {
    if (!isCurrent()) return;
    const reply = await deliver(send, { ...ANSWERS, isWanted: () => isNumbered && isCurrent() }).catch(() => null);
    if (isCurrent() && acceptCoopSnapshot(session, reply?.room)) session.react();
  });
}

const shareOf = ({ bossHp, bossMaxHp }: CoopRoomView): number => Math.max(0, (bossHp / bossMaxHp) * 100);
const moodOf = (share: number): string => (share < 30 ? "critical" : share < 60 ? "low" : "");
const pointsOf = ({ bossHp, bossMaxHp }: CoopRoomView): string =>
  runtimeUi("{v0} / {v1} HP", { v0: bossHp, v1: bossMaxHp });

export function updateCoopOverlay(): void {
  const session = coopSession.now;
  if (!session) return;
  const { room } = session;
  const bar = document.getElementById("coopBossHpBar");
  if (bar) {
    bar.style.inlineSize = `${shareOf(room)}%`;
    bar.dataset["hp"] = moodOf(shareOf(room));
  }
  const points = document.getElementById("coopBossHpText");
  if (points && points.textContent !== pointsOf(room)) {
    points.textContent = pointsOf(room);
    // The number also moves when the partner hits the boss.
    if (!matchMedia("(prefers-reduced-motion: reduce)").matches) points.animate({ scale: [1.4, 1] }, 400);
  }
  const lives = document.getElementById("coopSharedLives");
  if (lives) redraw(lives, renderUiLives(room.sharedLives, room.sharedLivesMax));
  updateCoopMissionHud(session);
}

function afficherAttenteCoop(activity: Activity): void {
  const session = coopSession.now;
  if (!session) return;
  const { room, iAmHost } = session;
  const boss = bossOf(room);
  const partner = (iAmHost ? room.guestName : room.hostName) || runtimeUi("ton partenaire");
  renderScreen({
    navSection: "home",
    title: html`${renderUiLabel(boss.icon)} ${runtimeUi(boss.name)}`,
    subtitle: runtimeUi("Tu as fini tes questions — ton partenaire continue de frapper le boss !"),
    heroBadge: runtimeUi("En attente"),
    backAction: activity.leave,
    showHome: false,
    content: html`<section class="info-panel coop-wait">${coopBossVisual(boss)}
<h2>${runtimeUi("On attend {v0}…", { v0: partner })}</h2>
<p><span>${renderUiIcon("heart")} ${runtimeUi("Boss HP")}</span> <span class="num" id="coopBossHpText">${pointsOf(room)}</span></p>
<div class="bar"><span id="coopBossHpBar" data-hp="${moodOf(shareOf(room))}" style="inline-size:${shareOf(room)}%"></span></div>
<p>${runtimeUi("Vies partagées : ")}<span id="coopSharedLives">${renderUiLives(room.sharedLives, room.sharedLivesMax)}</span></p></section>
${renderCoopMissionHud(true)}
<button type="button" class="text-btn" ${uiActionAttrs(activity.leave)}>${renderUiIcon("close")} ${runtimeUi("Abandonner")}</button>`,
  });
}
