// The meter that both players fill. When it is full and both vote for the same action, the team gets a shield or hits the boss.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { focusAnswer } from "../../game/play/answer-field.ts";
import type { TeamAction } from "../../rules/replies/live-replies.ts";
import { isCurrentAccount } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import { acceptCoopSnapshot, type CoopState, coopSession, meterStage } from "./coop-session.ts";

/**
 * Gives false when the room has no team action or the fight is not running. Everything else is
 * derived from the session, so a redraw after a changed room or notice is enough to bring the
 * panel up to date.
 */
export function renderCoopTeamwork(session: CoopState): Markup | false {
  const { room, me, powerBusy, powerNotice } = session;
  const { teamwork, status } = room;
  if (!teamwork?.enabled || status !== "playing") return false;
  const { charge, target, votes, guard, cycle } = teamwork;
  const isReady = charge >= target;
  // Shown to both players until the next right answer fills the meter again.
  const hasFired = cycle > 0 && charge === 0;
  // With the votes { tom: "attack" } the attack button shows 1/2 and is not pressed for this
  // player. An own vote does not disable the buttons, so the choice can still be changed.
  const button = (choice: TeamAction, icon: "shield" | "target", label: string, isSpent = false) => {
    const count = Object.values(votes).filter((vote) => vote === choice).length;
    const off = !isReady || powerBusy || isSpent;
    return html`<button type="button" class="mini-action-btn" aria-pressed="${String(votes[me.playerId] === choice)}" ${off && "disabled"} ${uiActionAttrs(() => choisirActionCoop(choice))}>${renderUiIcon(icon)} ${label} · <span class="num">${count}/2</span></button>`;
  };
  const amount = runtimeUi("{v0}/{v1} réponses pour l’action d’équipe", { v0: charge, v1: target });
  // A notice counts only in the stage in which its request began. A new cycle, or a meter that is
  // no longer full, changes the stage and hides the old text.
  const said = powerNotice.stage === meterStage(room) && powerNotice.text;
  const news = isReady ? runtimeUi("La jauge est prête : mettez-vous d’accord !") : "";
  // The activated action comes before the message about the vote, and that one before the hint
  // that the meter is full.
  const notice = hasFired ? runtimeUi("Action d’équipe activée !") : said || news;
  return html`<div class="coop-power ${isReady ? "is-ready" : hasFired && "has-fired"} ${said && "is-told"}"><h2 class="sr-only">${runtimeUi("Votre action d’équipe")}</h2>
<div class="bar" role="progressbar" aria-label="${runtimeUi("Jauge d’équipe")}" aria-valuemin="0" aria-valuemax="${target}" aria-valuenow="${charge}"><span style="inline-size:${Math.min(100, (charge / target) * 100)}%"></span></div>
<small class="num">${amount}${guard && ` · ${runtimeUi("Bouclier actif")}`}</small>
<div class="coop-choice">${button("guard", "shield", runtimeUi("Bouclier"), guard)}${button("attack", "target", runtimeUi("Attaque combinée"))}</div>
<p id="coopTeamworkStatus" role="status">${notice}</p></div>`;
}

export const renderTeamworkRules = (): Markup =>
  html`<p>${runtimeUi("Trois bonnes réponses chacun remplissent la jauge. Choisissez ensuite la même action tous les deux.")}</p>
<p>${runtimeUi("Le bouclier protège d’une erreur. L’attaque retire des points de vie au boss. Aucun point personnel supplémentaire.")}</p>`;

async function choisirActionCoop(choice: TeamAction): Promise<void> {
  const session = coopSession.now;
  if (!session || session.powerBusy) return;
  const { room, code, me } = session;
  if (!room.teamwork?.enabled || room.status !== "playing") return;
  const { startedAt: runId, teamwork } = room;
  // A reply may arrive after the player has left, changed the account or begun another fight in
  // the room. It must then neither change the room nor draw anything.
  const isOwned = () => coopSession.now === session && isCurrentAccount(me) && session.room.startedAt === runId;
  // If the team acts before the reply arrives, the meter is in another stage and this message is not shown.
  const stage = meterStage(room);
  const say = (text: string) => {
    session.powerNotice = { text, stage };
  };
  // Set before the first await, so a second click ends at the check above. The redraw then
  // disables both buttons while the vote is on its way.
  session.powerBusy = true;
  say("");
  session.react();
  focusAnswer();
  try {
    // The vote names the fight and the cycle seen at the click, even if the room changes while the
    // request runs.
    const vote = { ...me, code, runId, cycle: teamwork.cycle, choice };
    const reply = await RoomClient.chooseCoopTeamwork(ONLINE_SERVER_URL, vote);
    if (!isOwned()) return;
    // The reply passes the same revision check as other snapshots, so it cannot undo a newer room
    // that arrived in the meantime.
    acceptCoopSnapshot(session, reply.room);
    if (!reply.activated) say(runtimeUi("Ton choix est prêt. Ton partenaire doit choisir la même action."));
  } catch {
    if (isOwned()) say(runtimeUi("Le choix n’a pas été confirmé. Réessaie."));
  } finally {
    // This also runs after the early return above. The lock is released in either case, but only a
    // session that is still current may draw.
    session.powerBusy = false;
    if (isOwned()) session.react();
  }
}
