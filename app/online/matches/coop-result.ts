// How a fight ended, and what it brought both of them.
import { endActivity, runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { getUiIconForSymbol, renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { lancerConfettis, playDefeatSound, playVictorySound } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { BADGE_DEFS, type BadgeDef } from "../../game/rewards/badge-catalog.ts";
import { getBadgeUiPresentation } from "../../game/rewards/badge-texts.ts";
import { renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { bossOf, coopBossVisual } from "./coop-bosses.ts";
import { renderCoopMissionSummary } from "./coop-hud.ts";
import { type CoopMissionPlayer, getCoopMissionState } from "./coop-mission.ts";
import { type CoopState, coopMissionCount, coopSession, dropCoop } from "./coop-session.ts";
import "./neighbours.ts";

const COOP_BOSS_IDS = ["coop_dragon", "coop_tessaly", "coop_morvique", "coop_caldrin", "coop_orbelle"];

export function afficherResultatCoop(): void {
  const session = coopSession.now;
  if (!session) return;
  const { room, me } = session;
  const isWon = room.winner === "team";
  record(session, isWon);
  // First: whatever else the room tells must not draw over the result.
  dropCoop();
  const activity = runningActivity();
  cleanupSpecialModes(activity ?? undefined);
  state.activity = null;
  if (activity?.name === "coop") endActivity(activity);
  const badges = isWon ? awardBadges(room.bossBadgeId) : [];
  const boss = bossOf(room);
  const home = () => page.menuAccueilEnLigne?.();

  renderScreen({
    navSection: "home",
    title: renderUiLabel(t(isWon ? "v046_coop_victory_title" : "v046_coop_defeat_title")),
    subtitle: sayWhoWon(session, isWon),
    heroBadge: "Coop",
    backAction: home,
    content: html`<section class="coop-end ${isWon && "is-won"}">${coopBossVisual(boss, "result")}
<h2>${isWon ? runtimeUi("VICTOIRE COOPÉRATIVE !") : runtimeUi("DÉFAITE COLLECTIVE")}</h2></section>
${renderSpecialProgressionMarkup(session.progression)}
${badges.length > 0 && renderBadges(badges)}
${renderRecap(room, me.playerId)}
${renderCoopMissionSummary(room)}
<div class="network-actions"><button type="button" class="validate-btn" ${uiActionAttrs(() => page.menuCoop?.())}>${renderUiIcon("replay")} ${runtimeUi("Rejouer")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(home)}>${renderUiIcon("home")} ${runtimeUi("Accueil en ligne")}</button></div>`,
  });
  if (isWon) {
    lancerConfettis();
    playVictorySound();
  } else playDefeatSound();
}

/** The dragon has an article, the scholars have names. */
function sayWhoWon({ room, iAmHost }: CoopState, isWon: boolean): string {
  const { bossId, bossName, bossHp, hostName, guestName } = room;
  const boss = runtimeUi(bossName);
  // Whoever stays has held out, however strong the boss still was.
  if (isWon && bossHp > 0) {
    const partner = (iAmHost ? guestName : hostName) || runtimeUi("Partenaire");
    return runtimeUi("{v0} a quitté la partie : la victoire te revient !", { v0: partner });
  }
  if (bossId === "dragon")
    return _ti18nFormat(t(isWon ? "v046_coop_victory_subtitle" : "v046_coop_defeat_subtitle"), { boss });
  return isWon
    ? runtimeUi("Vous avez vaincu {boss} ensemble !", { boss })
    : runtimeUi("{boss} a eu raison de vous.", { boss });
}

/** Once a player and fight, however often its end is told. */
function record(session: CoopState, completed: boolean): void {
  const { room, me } = session;
  const { score, correct, wrong } = room.playerStats[me.playerId] ?? {};
  const correctes = coopMissionCount(correct);
  const { niveau, startedAt } = room;
  const key = `coop:${room.code}:${startedAt || "round"}:${me.playerId}`;
  session.progression ??= { startTime: Date.now(), niveau, style: "coop", _progressionKey: key };
  recordSpecialGameResult(session.progression, {
    ...{ operation: "coop", niveau, style: "coop", correctes, total: correctes + coopMissionCount(wrong) },
    ...{ score: coopMissionCount(score), completed, allowChallengeProgress: false, resultId: key },
  });
}

function awardBadges(bossBadgeId: string | null): BadgeDef[] {
  const data = loadData();
  const held = new Set(data.badges.map(({ id }) => id));
  const won: BadgeDef[] = [];
  const award = (badgeId: string | null) => {
    const badge = BADGE_DEFS.find(({ id }) => id === badgeId);
    if (!badge || held.has(badge.id)) return;
    held.add(badge.id);
    won.push(badge);
  };
  award(bossBadgeId);
  if (COOP_BOSS_IDS.every((id) => held.has(id))) award("coop_pantheon");
  if (won.length) {
    const date = new Date().toISOString();
    data.badges.push(...won.map(({ id }) => ({ id, date })));
    saveData(data);
  }
  return won;
}

const renderBadges = (badges: readonly BadgeDef[]): Markup =>
  html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("award")} ${runtimeUi("{n|Nouveau badge|Nouveaux badges} !", { n: badges.length })}</p>
${badges.map((badge) => {
  const { nom, desc } = getBadgeUiPresentation(badge);
  return html`<p class="coop-badge">${renderUiIcon(getUiIconForSymbol(badge.icone) || "award", { size: 32 })}<span><strong>${nom}</strong><br>${desc}</span></p>`;
})}</section>`;

function renderRecap(room: CoopRoomView, playerId: string): Markup {
  const { players, correct, attempts } = getCoopMissionState(room);
  const { onlinePseudo, studentName } = loadData().profile;
  const damage = players.reduce((sum, player) => sum + player.damage, 0);
  const column = (player: CoopMissionPlayer) => {
    const name =
      player.id === playerId
        ? runtimeUi("{v0} (toi)", { v0: studentName || onlinePseudo || runtimeUi("Toi") })
        : player.name || runtimeUi("Partenaire");
    return html`<div class="duel-side"><strong>${name}</strong><span class="duel-score num">${player.damage}</span><span>${runtimeUi("dégâts")}</span>
<span class="num">${runtimeUi("{n} {n|bonne réponse|bonnes réponses}", { n: player.correct })} • ${runtimeUi("{n} {n|erreur|erreurs}", { n: player.wrong })}</span></div>`;
  };
  const own = players.filter(({ id }) => id === playerId);
  const others = players.filter(({ id }) => id !== playerId);
  return html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("group")} ${runtimeUi("Récap d'équipe")}</p>
<div class="coop-recap">${[...own, ...others].map(column)}</div>
<p class="num">${runtimeUi("Total équipe : ")}<strong>${runtimeUi("{v0} dégâts", { v0: damage })}</strong> • ${runtimeUi("{n} {n|bonne réponse|bonnes réponses}", { n: correct })} • ${runtimeUi("{n} {n|erreur|erreurs}", { n: attempts - correct })}</p></section>`;
}
