// Shows the battles of a pupil's class on the pages where he chooses a game.
import { getOperationLabel } from "../../../core/language/labels.ts";
import { t } from "../../../core/language/legacy-text.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { offer } from "../../../core/page.ts";
import { currentOwner } from "../../../core/record/owner.ts";
import { viewData } from "../../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../../core/sharing/network-policy.ts";
import type { DayTheme, PupilClassBattle } from "../../../rules/replies/competition-replies.ts";
import { isCurrentAccount } from "../../client/reauth.ts";
import { RoomClient } from "../../client/room-client.ts";
import { lancerEpreuveBatailleDeClasses } from "./battle-attempt.ts";
import { gameOfTheme, levelPlayed, themeLabel } from "./day-themes.ts";

/** Shows no errors: when the request fails, the banner stays as it was. */
export async function chargerBataillesEleve(containerId = "classBattleBanner"): Promise<void> {
  // The element is looked up before the wait and kept, so the answer is drawn in the place it was
  // requested for.
  const banner = document.getElementById(containerId);
  const owner = currentOwner();
  // Without a place to draw, a network or a current player with an id, no request is made.
  if (!banner || isOfflineMode() || !owner.playerId || !isCurrentAccount(owner)) return;
  const reply = await RoomClient.fetchMyClassBattles(ONLINE_SERVER_URL, owner.playerId).catch(() => null);
  // The same conditions are tested again, since all of them may change during the wait: the page
  // may be replaced or the player may switch. Without this, one pupil's battles could appear under
  // another's account.
  if (!reply || !banner.isConnected || isOfflineMode() || !isCurrentAccount(owner)) return;
  const { battles, today } = reply;
  redraw(
    banner,
    battles.length > 0 ? html`${battles.map((battle) => panel(battle, today))}` : renderNoClassBattleHint(),
  );
}

/**
 * Shown when the server answers with an empty list, not when the request fails.
 */
const renderNoClassBattleHint = (): Markup =>
  html`<section class="info-panel battle-none"><p class="panel-kicker">${renderUiIcon("battle")} ${t("classbattle_empty_kicker")}</p>
<h2>${t("classbattle_empty_title")}</h2><p class="panel-desc">${t("classbattle_empty_desc")}</p><small>${t("classbattle_empty_hint")}</small></section>`;

/**
 * Zero points on both sides is tested first, because it would otherwise count as a draw. For
 * example, 12 to 8 leads, 8 to 12 is behind, and 8 to 8 is equal.
 */
function stateOf(mine: number, other: number): string {
  if (mine + other === 0) return runtimeUi("Personne n’a encore joué");
  return mine > other ? runtimeUi("Tu mènes !") : mine < other ? runtimeUi("Tu es derrière !") : runtimeUi("Égalité !");
}

/**
 * Seen from the pupil's side: his own class comes first, whatever its place in the list of
 * classes.
 */
function panel(battle: PupilClassBattle, today: DayTheme | undefined): Markup {
  const { battleId, myClassId, myClassName, classes, attemptsLeft, myContribution } = battle;
  // A class missing from the list counts as 0 points.
  const mine = classes.find(({ classId }) => classId === myClassId)?.weeklyTotal ?? 0;
  // Takes the first class with another id. If there is none, the panel shows "?" with 0 points.
  const rival = classes.find(({ classId }) => classId !== myClassId);
  const other = rival?.weeklyTotal ?? 0;
  // Compares with the higher total, so in a draw both sides are marked as ahead, also at 0 to 0.
  const side = (name: string, total: number) =>
    html`<p class="battle-side ${total === Math.max(mine, other) && "is-ahead"}"><strong class="num">${total}</strong><span>${name}</span></p>`;
  // Worked out from the theme and the level in the same way as in lancerEpreuveBatailleDeClasses,
  // so the panel announces the operation that will be played. A change to one must be made in the
  // other.
  const { operation } = gameOfTheme(today?.id, levelPlayed(viewData()));
  const asked = runtimeUi("Au programme : {v0}", { v0: getOperationLabel(operation) });
  // Passes just the two ids. The attempt asks the server again for the battle and the attempts
  // left, so a panel that has been open for a while does not decide whether the pupil may play.
  const play = () => lancerEpreuveBatailleDeClasses(battleId, myClassId);
  return html`<section class="info-panel battle"><p class="panel-kicker">${renderUiIcon("battle")} ${runtimeUi("Bataille de Classes — {mine} vs {other}", { mine: myClassName, other: rival?.className || "?" })}</p>
<div class="battle-sides">${side(myClassName, mine)}${side(rival?.className || "?", other)}</div>
<p><strong>${renderUiLabel(today?.icon ?? "")} ${themeLabel(today) || runtimeUi("Épreuve du jour")} — ${stateOf(mine, other)}</strong>${myContribution > 0 && ` • ${runtimeUi("Ton meilleur : {score} pts", { score: myContribution })}`}</p>
<p>${asked}</p>
<div class="network-actions">${
    attemptsLeft > 0
      ? html`<button type="button" class="mini-action-btn" ${uiActionAttrs(play, { asks: true })}>${renderUiIcon("play")} ${runtimeUi("Jouer pour ma classe !")}</button>
<span>${runtimeUi("{n} {n|tentative restante|tentatives restantes} aujourd'hui", { n: attemptsLeft })}</span>`
      : html`<span>${renderUiIcon("check")} ${runtimeUi("3 tentatives utilisées aujourd'hui")}</span>`
  }</div></section>`;
}

offer({ chargerBataillesEleve });
