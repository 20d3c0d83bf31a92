// The panel of the team's goals: above the questions, on the waiting screen and on the results page.
import { labelled, listed } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { redrawInPlace } from "../../core/screen/redraw-in-place.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { type CoopMissionState, getCoopMissionState } from "./coop-mission.ts";
import { type CoopState, coopSession } from "./coop-session.ts";
import { renderCoopTeamwork, renderTeamworkRules } from "./coop-teamwork.ts";

/**
 * Drawing and updating find the panel by this id, so both must use the same one.
 */
const HUD = "coopMissionHud";

/** In a smaller window the open panel would leave too little room for the question. */
const HAS_ROOM = "(min-width: 48rem) and (min-height: 45rem)";

/** Each question draws the panel again, so its open or closed state is read from the document. */
const isLeftOpen = (): boolean =>
  document.querySelector<HTMLDetailsElement>(`#${HUD} > details`)?.open ?? matchMedia(HAS_ROOM).matches;

/**
 * The default is evaluated at each call, while the previous panel is still in the document, so the
 * player's choice survives the next question. The phase and the goal mask are stored as data
 * attributes, because `updateCoopMissionHud` compares them with the new state.
 */
export const renderCoopMissionHud = (isOpen = isLeftOpen()): Markup | false => {
  const { now } = coopSession;
  if (!now) return false;
  const mission = getCoopMissionState(now.room);
  return html`<section class="match-strip coop-hud" id="${HUD}" role="region" aria-label="${runtimeUi("Objectifs d’équipe")}" data-coop-phase="${mission.phase}" data-coop-goals="${mission.mask}">${content(now, mission, isOpen)}</section>`;
};

const nameOf = ({ name }: { name: string }) => name || runtimeUi("Partenaire");

/**
 * The accuracy goal can still be lost by later wrong answers, so from five right answers until the
 * end a note says that it is confirmed only when the game is over.
 */
function content(session: CoopState, mission: CoopMissionState, isOpen: boolean): Markup {
  const { phase, phaseLabel, goals, completed, correct, accuracy, attempts, players, finished } = mission;
  // Undefined once every goal is reached; the summary line then says so.
  const next = goals.find(({ done }) => !done);
  // The bar stops at the goal of five: 3 right answers fill 60 %, and 8 count as 5 and fill 100 %.
  const five = Math.min(5, correct);
  return html`<details class="fold" ${isOpen && "open"}><summary><strong>${runtimeUi("Phase {v0}/3 · {v1}", { v0: phase, v1: runtimeUi(phaseLabel) })}</strong>
<span class="num">${completed}/3</span>
<span>${next ? runtimeUi(next.label) : runtimeUi("Vos objectifs sont atteints !")}</span></summary>
<div class="bar" role="progressbar" aria-label="${runtimeUi("Cinq bonnes réponses en équipe")}" aria-valuemin="0" aria-valuemax="5" aria-valuenow="${five}"><span style="inline-size:${five * 20}%"></span></div>
<ul class="coop-team">${players.map((player) => html`<li><strong>${nameOf(player)}</strong>${labelled("", runtimeUi("{n} {n|réponse juste|réponses justes}", { n: player.correct }))}</li>`)}</ul>
<p>${runtimeUi("{v0} {v0|bonne réponse|bonnes réponses} en équipe", { v0: correct })}${attempts > 0 && runtimeUi(" · {v0} % de précision", { v0: accuracy })}${
    !finished && correct >= 5 && runtimeUi(" · Objectif de précision confirmé en fin de partie.")
  }</p>${session.room.teamwork?.enabled && renderTeamworkRules()}</details>${renderCoopTeamwork(session)}`;
}

/**
 * Does nothing on a screen without the panel. Otherwise it redraws the content in place and
 * announces at most one change.
 */
export function updateCoopMissionHud(session: CoopState): void {
  const hud = document.getElementById(HUD);
  if (!hud) return;
  const mission = getCoopMissionState(session.room);
  // The old phase and mask must be read before they are overwritten below.
  const phase = Number(hud.dataset["coopPhase"]);
  // Keeps the bits that are set now but were not at the last drawing. With 1 before and 5 now, 5 &
  // ~1 is 4, so only the third goal is new.
  const reached = mission.mask & ~Number(hud.dataset["coopGoals"]);
  // `content` always includes the `details` element, so it can be read here; its current state is
  // passed on so that an update does not open or close the panel.
  redrawInPlace(hud, content(session, mission, hud.querySelector("details")!.open));
  // These attributes sit on the section itself, which `content` does not draw. Without these two
  // lines, the same goal would be announced again at each update.
  hud.dataset["coopPhase"] = String(mission.phase);
  hud.dataset["coopGoals"] = String(mission.mask);
  // Bit i of the mask belongs to the goal at index i, so the order of `goals` must match the mask.
  const labels = mission.goals.filter((_, i) => reached & (1 << i)).map(({ label }) => runtimeUi(label));
  // A reached goal takes precedence: a phase change in the same update is shown but not announced.
  if (labels.length) announce(runtimeUi("Objectif d’équipe atteint : {v0}.", { v0: listed(labels) }));
  else if (phase && phase !== mission.phase)
    announce(runtimeUi("Phase {v0} : {v1}.", { v0: mission.phase, v1: runtimeUi(mission.phaseLabel) }));
}

export function renderCoopMissionSummary(room: CoopRoomView): Markup {
  const { goals, completed, accuracy, attempts } = getCoopMissionState(room);
  // With no answers there is no meaningful percentage, so a sentence replaces it.
  const figures =
    attempts > 0
      ? runtimeUi("{v0} % de précision sur {v1} réponses.", { v0: accuracy, v1: attempts })
      : runtimeUi("Aucune réponse envoyée.");
  return html`<section class="info-panel" aria-label="${runtimeUi("Bilan des objectifs d’équipe")}"><h2>${runtimeUi("Vos objectifs d’équipe")}</h2>
<p>${runtimeUi("{v0}/3 objectifs atteints ensemble.", { v0: completed })}</p>
<ul class="coop-goals">${goals.map(({ label, done }) => html`<li>${done ? renderUiIcon("check-circle", { label: runtimeUi("Réussi") }) : html`<span>${runtimeUi("À retenter")}</span>`} · ${runtimeUi(label)}</li>`)}</ul>
<p class="panel-desc">${runtimeUi("{v0} L’objectif de précision demande au moins cinq réponses.", { v0: figures })}</p>
<p class="panel-desc">${runtimeUi("Ces objectifs sont un bilan de votre équipe, sans bonus de dégâts ni classement supplémentaire.")}</p></section>`;
}
