// Shows a team on its way or in front of its guardian, where it waits without a time limit.

import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyActionButton, academyAmounts } from "../session/academy-parts.ts";
import { pupilArt } from "../session/academy-pictures.ts";
import { type AcademySession, academyRoom } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { guardianArt } from "../workshop/creation-pictures.ts";
import { folded, tabHeading } from "../workshop/tab-parts.ts";
import { roleChip, teamAbilities } from "./roles.ts";
import { arrivalText, durationText } from "./trip-plan.ts";

/**
 * Passed to academyAmounts as its formatter, so that the reward reads as a gain, such as "+5" for
 * 5.
 */
const gain = (amount: number) => `+${uiNumber(amount)}`;

/**
 * Call this only while the room has an expedition, because the guardian is read without a check.
 * The status is computed once, and the countdown, the reward and the folded details all use that
 * same result.
 */
export function tripUnderway(view: AcademyView): Markup {
  const { session, room, does } = view;
  const status = AcademyRules.expeditionStatus(room);
  const { ready, route, durationMs, members, roles, reward } = status;
  // The assertion rests on the expedition being there; without a boss, the first use of
  // guardian.id would throw.
  const guardian = status.boss!;
  const state = ready ? runtimeUi("Équipe arrivée") : runtimeUi("Voyage en cours");
  // A trip without a route shows a fixed sentence and no planned duration. With a route, a
  // durationMs of 144000 reads "2 min 24 s".
  const journey = route
    ? runtimeUi("{v0} · Voyage prévu : {v1}", { v0: academyText(route.name), v1: durationText(durationMs) })
    : runtimeUi("Voyage déjà préparé · Conditions historiques conservées.");
  // The countdown gets role="status" only once the team has arrived. During the trip its text
  // changes with the remaining time, and a live region would make a screen reader announce each
  // change. The recall button is disabled while session.run is set. Role chips appear only when
  // the trip has a route, and the ability list only when there are roles, so the hint for an empty
  // team in teamAbilities isn't shown here.
  return html`${tabHeading(view, "trip", {
    kicker: runtimeUi("Une équipe, une petite aventure"),
    title: runtimeUi("Votre expédition"),
    advice: [
      runtimeUi(
        "Le voyage continue même si vous fermez l’application. Au retour, trois énigmes adaptées à votre niveau permettent de gagner les ressources annoncées. Aucun compte à rebours pour les réclamer : votre équipe vous attend.",
      ),
      runtimeUi(
        "Pendant le voyage, vous pouvez continuer les missions, les recherches et l’accompagnement des apprentis restés dans la salle.",
      ),
    ],
  })}
<article class="trip-card ${ready && "is-ready"}" data-academy-expedition-status>${guardianArt(guardian.id)}
<div><p class="chip ${ready && "is-lit"}" data-academy-expedition-state>${state}</p><h3 tabindex="-1">${academyText(guardian.name)}</h3>
<p class="trip-countdown" ${ready && html`role="status"`} data-academy-expedition-countdown>${arrivalText(status)}</p>${academyAmounts(reward, gain)}
<div class="network-actions">${academyActionButton(view, { type: "boss", target: guardian.id }, runtimeUi("Rencontrer le gardien"))}<button type="button" class="text-btn" ${session.run && "disabled"} ${does(recall)}>${runtimeUi("Rappeler l’équipe")}</button></div>
<ul class="trip-members">${members.map(({ id, name }) => html`<li>${pupilArt(id)}${name}${route && roleChip(AcademyRules.apprenticeRole(id)!)}</li>`)}</ul></div>
${folded(view, "tripTerms", runtimeUi("Voir les détails"), html`<p>${journey}</p><p>${academyText(guardian.description)}</p>${roles.length > 0 && teamAbilities(roles)}<p class="academy-note">${terms(status)}</p>`)}</article>`;
}

/**
 * Takes its parameter type from expeditionStatus, so a renamed field there becomes a type error
 * here.
 */
function terms({ legacy, hintBonus }: ReturnType<typeof AcademyRules.expeditionStatus>): Markup {
  // Exactly one of the two bonus sentences appears, chosen by legacy. The comparison hintBonus > 0
  // yields a boolean, so a bonus of 0 isn't handed to the template as a number.
  return html`${runtimeUi("Ces ressources sont gagnées après les trois énigmes.")} ${
    legacy
      ? runtimeUi("Les conditions de votre ancien voyage sont conservées, sans bonus rétroactif de rôle ou de chemin.")
      : runtimeUi("Les bonus du chemin, des rôles et des rangs sont déjà inclus.")
  } ${hintBonus > 0 && runtimeUi("Votre astronome ouvre une observation détaillée supplémentaire pendant le défi.")} ${runtimeUi("Les apprentis de cette équipe sont indisponibles pour l’accompagnement jusqu’au retour validé ou au rappel.")}`;
}

/**
 * Runs when the player presses the recall button. Nothing changes until the question is answered,
 * and a refusal leaves the trip as it was.
 */
async function recall(session: AcademySession): Promise<void> {
  const isSure = await showQuitConfirmModal({
    title: runtimeUi("Rappeler l’équipe dans votre salle ?"),
    message: runtimeUi(
      "Le voyage sera annulé sans récompense. Vous pourrez préparer une nouvelle expédition gratuitement.",
    ),
    warning: "",
    confirmLabel: runtimeUi("Rappeler l’équipe"),
    cancelLabel: runtimeUi("Laisser l’équipe voyager"),
  });
  // The room is read again after the dialog, since the expedition may have changed while it was
  // open. The target is therefore the current guardian and not the one drawn on the card.
  const target = academyRoom().journey.expedition?.bossId;
  // Without an expedition the target is undefined, and no action starts even if the player
  // confirmed.
  if (isSure && target) startAction(session, { type: "expeditionCancel", target });
}
