// The result of a fight, with the badges and the chest that it brings.

import { endActivity, runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { _ti18nFormat, t } from "../../core/language/legacy-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { lancerConfettis, playDefeatSound, playVictorySound } from "../../core/screen/effects.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { recordSpecialGameResult } from "../../game/progress/learning-results.ts";
import { addBadges, earnedIds } from "../../game/rewards/badge-catalog.ts";
import { renderEarnedChest, renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import { bossOf, coopBossVisual } from "./coop-bosses.ts";
import { renderCoopMissionSummary } from "./coop-hud.ts";
import { type CoopMissionPlayer, getCoopMissionState } from "./coop-mission.ts";
import { type CoopState, coopMissionCount, coopSession, dropCoop } from "./coop-session.ts";
import { renderWonBadges, winBadges } from "./won-badges.ts";
import "./neighbours.ts";

/**
 * Holding all of these brings the additional badge coop_pantheon, see badgesOf.
 */
const COOP_BOSS_IDS = ["coop_dragon", "coop_tessaly", "coop_morvique", "coop_caldrin", "coop_orbelle"];

/**
 * Ends the fight on this device: saves the game, drops the session, closes the activity and draws
 * the result. The session stays in a local variable because the screen still needs it after
 * dropCoop. Without a session nothing happens.
 */
export function afficherResultatCoop(): void {
  const session = coopSession.now;
  if (!session) return;
  const { room, me } = session;
  // A team victory does not count for the player who left, although the partner wins the same
  // room.
  const isWon = room.winner === "team" && room.leftBy !== me.playerId;
  // Must come before the screen is drawn, because it fills session.progression, from which the
  // chest and the progression are rendered.
  record(session, isWon);
  // Done first, so that later updates of the room do not draw over the result.
  dropCoop();
  // Read before the clean-up, so that the same activity can still be recognised and ended
  // afterwards.
  const activity = runningActivity();
  cleanupSpecialModes(activity ?? undefined);
  state.activity = null;
  // Another kind of activity that happens to be running is not ended from here.
  if (activity?.name === "coop") endActivity(activity);
  // When the partner leaves before the first answer, no game is saved that could bring the badges, so they are given here.
  const badges = isWon ? winBadges(me, badgesOf(room.bossBadgeId, viewData())) : [];
  const boss = bossOf(room);
  const home = () => menuAccueilEnLigne();

  // The replay button looks up page.menuCoop only when it is pressed, so this module does not have
  // to import the menus.
  renderScreen({
    navSection: "home",
    title: renderUiLabel(t(isWon ? "v046_coop_victory_title" : "v046_coop_defeat_title")),
    subtitle: sayWhoWon(session, isWon),
    heroBadge: runtimeUi("Coop"),
    backAction: home,
    content: html`<section class="coop-end ${isWon && "is-won"}">${coopBossVisual(boss, "result")}
<h2>${isWon ? runtimeUi("VICTOIRE COOPÉRATIVE !") : runtimeUi("DÉFAITE COLLECTIVE")}</h2>${renderEarnedChest(session.progression)}</section>
${renderSpecialProgressionMarkup(session.progression)}
${renderWonBadges(badges)}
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

/** In French the dragon has an article, while the other bosses have proper names. */
function sayWhoWon({ room, iAmHost, me }: CoopState, isWon: boolean): string {
  // The order of the cases matters. The player's own departure comes first, since isWon is false
  // then and the text would otherwise say that the boss had won. A victory with boss points left
  // can only be told as the partner's departure, so it is handled before the ordinary sentences.
  const { bossId, bossName, bossHp, hostName, guestName, leftBy } = room;
  if (leftBy === me.playerId) return runtimeUi("Tu n’as plus répondu : la partie s’est terminée sans toi.");
  const boss = runtimeUi(bossName);
  // When the partner leaves, the remaining player wins, however many points the boss has left.
  if (isWon && bossHp > 0) {
    // The partner is the other seat: the guest for the host, and the host for the guest.
    const partner = (iAmHost ? guestName : hostName) || runtimeUi("Partenaire");
    return runtimeUi("{v0} a quitté la partie : la victoire te revient !", { v0: partner });
  }
  if (bossId === "dragon")
    return _ti18nFormat(t(isWon ? "v046_coop_victory_subtitle" : "v046_coop_defeat_subtitle"), { boss });
  return isWon
    ? runtimeUi("Vous avez vaincu {boss} ensemble !", { boss })
    : runtimeUi("{boss} a eu raison de vous.", { boss });
}

/** Saves the game once for each player and fight, even if the end is reported several times. */
function record(session: CoopState, completed: boolean): void {
  const { room, me } = session;
  // A player without an entry gets undefined values, which coopMissionCount turns into counts.
  const { score, correct, wrong } = room.playerStats[me.playerId] ?? {};
  const correctes = coopMissionCount(correct);
  const { niveau, startedAt } = room;
  // The key identifies one fight of one player. The start time separates several fights under the
  // same room code, and "round" takes its place when there is none. Anything that varies between
  // two reports of the same end would break the protection against saving twice.
  const key = `coop:${room.code}:${startedAt || "round"}:${me.playerId}`;
  // An existing progression is kept, so its start time stays that of the first call. Only a
  // session without one gets a new object here.
  session.progression ??= { startTime: playClock(), niveau, style: "coop", _progressionKey: key };
  // The total is right plus wrong answers: 7 and 2 give 9. A lost fight is saved too, with
  // completed set to false.
  recordSpecialGameResult(
    session.progression,
    {
      operation: "coop",
      niveau,
      style: "coop",
      correctes,
      total: correctes + coopMissionCount(wrong),
      score: coopMissionCount(score),
      completed,
      allowChallengeProgress: false,
      resultId: key,
    },
    {
      // Works on the data about to be saved, so the badges are judged by that state and stored
      // together with the game.
      beforeSave(data) {
        if (completed) addBadges(data, badgesOf(room.bossBadgeId, data));
      },
    },
  );
}

/**
 * Lists the badges a victory brings, judged as if the boss badge were already held. With four boss
 * badges held and coop_orbelle just won, the result is coop_orbelle and coop_pantheon. The list
 * may name badges the player already has. Without a boss badge it is empty, unless all five are
 * held.
 */
function badgesOf(bossBadgeId: string | null, data: SavedData): string[] {
  const held = new Set([...earnedIds(data), bossBadgeId]);
  const won = bossBadgeId ? [bossBadgeId] : [];
  return COOP_BOSS_IDS.every((id) => held.has(id)) ? [...won, "coop_pantheon"] : won;
}

/**
 * Shows the contribution of each player and the sum of the team. The figures come from
 * getCoopMissionState, so they agree with the mission summary drawn below.
 */
function renderRecap(room: CoopRoomView, playerId: string): Markup {
  const { players, correct, attempts } = getCoopMissionState(room);
  const { onlinePseudo, studentName } = loadData().profile;
  const damage = players.reduce((sum, player) => sum + player.damage, 0);
  const column = (player: CoopMissionPlayer) => {
    // The player's own name comes from the profile on this device, the partner's from the room.
    // Both have a general word as a fallback.
    const name =
      player.id === playerId
        ? runtimeUi("{v0} (toi)", { v0: studentName || onlinePseudo || runtimeUi("Toi") })
        : player.name || runtimeUi("Partenaire");
    return html`<div class="duel-side"><strong>${name}</strong><span class="duel-score num">${player.damage}</span><span>${runtimeUi("dégâts")}</span>
<span class="num">${runtimeUi("{n} {n|bonne réponse|bonnes réponses}", { n: player.correct })} • ${runtimeUi("{n} {n|erreur|erreurs}", { n: player.wrong })}</span></div>`;
  };
  // The own column is placed first for host and guest alike. If a seat is empty, its column is
  // missing.
  const own = players.filter(({ id }) => id === playerId);
  const others = players.filter(({ id }) => id !== playerId);
  return html`<section class="info-panel"><p class="panel-kicker">${renderUiIcon("group")} ${runtimeUi("Récap d'équipe")}</p>
<div class="coop-recap">${[...own, ...others].map(column)}</div>
<p class="num">${runtimeUi("Total équipe : ")}<strong>${runtimeUi("{v0} dégâts", { v0: damage })}</strong> • ${runtimeUi("{n} {n|bonne réponse|bonnes réponses}", { n: correct })} • ${runtimeUi("{n} {n|erreur|erreurs}", { n: attempts - correct })}</p></section>`;
}
