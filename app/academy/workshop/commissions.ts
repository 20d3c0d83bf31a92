// Commissions of visitors, each with two possible solutions of which the player delivers one.

import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { CommissionStatus, SolutionStatus, WorkshopStatus } from "../../rules/academy/workshop/workshop-status.ts";
import { academyAmounts } from "../session/academy-parts.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { ingredientList } from "./assemblies.ts";
import { gain } from "./counter.ts";
import { folded } from "./tab-parts.ts";

/**
 * The action for delivering one solution. The check in `solutionCard` and the start in
 * `deliverCommission` both build it here, so they cannot differ. `as const` keeps `type` as the
 * literal "deliverCommission" instead of any string.
 */
const deliveryOf = (target: string, choice: string) => ({ type: "deliverCommission", target, choice }) as const;

export function commissionList(view: AcademyView, { commissions }: WorkshopStatus): Markup {
  const delivered = commissions.filter((commission) => commission.delivered).length;
  // Asks for an open fold only for the first commission, and only while it is not delivered. Once
  // that one is delivered, no other commission takes its place: the second has `i` 1 and gets
  // `open` false.
  return html`<div class="academy-heading"><p class="panel-kicker">${runtimeUi("À vous de choisir la solution")}</p><h3>${runtimeUi("Les commandes à votre façon")} <span class="chip num">${delivered}/${commissions.length}</span></h3><p class="panel-desc">${runtimeUi("Chaque visiteur accepte une seule solution. Comparez les objets à livrer et les gains avant de choisir ; les autres commandes restent disponibles sans limite de temps.")}</p></div>
${commissions.map((commission, i) => commissionFold(view, commission, i === 0 && !commission.delivered))}`;
}

/**
 * Draws a commission as a fold, with the visitor, the title and the state in its head. Inside is
 * either the ending of the chosen solution or a card for each choice.
 */
function commissionFold(view: AcademyView, commission: CommissionStatus, open: boolean): Markup {
  const { id, visitorId, visitorName, title, intro, delivered, upgradesAvailable, choices, selectedChoice } =
    commission;
  // The delivery is tested first, so a delivered commission says so whatever `upgradesAvailable`
  // holds. The upgrades only matter while a choice is still to be made.
  const state = delivered
    ? runtimeUi("Solution livrée")
    : upgradesAvailable
      ? runtimeUi("Deux solutions possibles")
      : runtimeUi("Votre salle doit encore grandir");
  // The body depends on `selectedChoice` and not on `delivered`, because the title and the
  // visitor's answer are read from it. The cards for delivering therefore disappear as soon as a
  // choice is known.
  return html`<div class="workshop-commission" data-academy-commission="${id}">${folded(
    view,
    `commission-${id}`,
    html`${visitorArt(visitorId)}<span class="workshop-saying"><strong>${academyText(visitorName)}</strong><span>${academyText(title)}</span><small>${delivered && renderUiIcon("check")} ${state}</small></span>`,
    html`<p>${academyText(intro)}</p>${
      selectedChoice
        ? html`<p class="workshop-after">${renderUiIcon("award")}<span><strong>${academyText(selectedChoice.title)}</strong><br>${quoted(academyText(selectedChoice.after))}</span></p>`
        : html`<div class="workshop-solutions">${choices.map((solution) => solutionCard(view, id, solution))}</div><p class="academy-note">${runtimeUi("Les objets livrés quittent votre réserve. Ce choix est définitif et la livraison n’ajoute pas d’XP.")}</p>`
    }`,
    { open },
  )}</div>`;
}

function solutionCard({ session, room, does }: AcademyView, commissionId: string, solution: SolutionStatus): Markup {
  const { id, title, description, ingredientCounts, reward } = solution;
  // Each solution is checked on its own, so one card can be ready while the other shows a reason
  // for the refusal.
  const { ok, error } = AcademyRules.canAction(room, deliveryOf(commissionId, id));
  // Only the id "advanced" gets the label and icon of an assembled invention. Any other id is
  // shown as instruments to share.
  const isInvention = id === "advanced";
  // The button is disabled while a run is open, even if the rules would allow the delivery. A
  // click does not deliver at once: it goes to `deliverCommission`, which asks first and gets its
  // session from `does`.
  return html`<article data-academy-commission-choice="${id}"><p class="panel-kicker">${renderUiIcon(isInvention ? "sparkles" : "compass")} ${isInvention ? runtimeUi("Invention assemblée") : runtimeUi("Instruments à partager")}</p>
<h4>${academyText(title)}</h4><p>${academyText(description)}</p>${ingredientList(ingredientCounts)}
<p class="academy-note">${runtimeUi("À la livraison")}</p>${academyAmounts(reward, gain)}
<button type="button" class="mini-action-btn" data-academy-action="deliverCommission" data-academy-target="${commissionId}" data-academy-choice="${id}" ${(session.run || !ok) && "disabled"} ${does((open) => deliverCommission(open, commissionId, id))}>${runtimeUi("Livrer cette solution")}</button>
${error && html`<p class="academy-note">${academyError(error)}</p>`}</article>`;
}

/** Asks for confirmation, since the delivery uses up the inventions and rules out the other solution. */
async function deliverCommission(session: AcademySession, target: string, choice: string): Promise<void> {
  // Reads the texts from the workshop's definitions, not from the room's status. Both ids must be
  // known there, as those of a drawn card are; an unknown one would throw here or at the message
  // below.
  const { title, alternatives } = AcademyRules.WORKSHOP.commission(target)!;
  const solution = alternatives.find(({ id }) => id === choice)!;
  // Nothing is started before the answer. Any answer that is not truthy ends the method without
  // touching the session.
  const isSure = await showQuitConfirmModal({
    title: runtimeUi("Livrer cette solution ?"),
    message: `${academyText(title)} · ${academyText(solution.title)}`,
    warning: runtimeUi(
      "Les créations indiquées seront consommées. Cette commande ne pourra pas être livrée avec l’autre solution.",
    ),
    confirmLabel: runtimeUi("Confirmer la livraison"),
    cancelLabel: runtimeUi("Continuer à préparer"),
  });
  // If the room has changed while the dialog was open, `startAction` shows the new room and delivers nothing.
  if (isSure) startAction(session, deliveryOf(target, choice));
}
