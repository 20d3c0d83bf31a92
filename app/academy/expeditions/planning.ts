// The plan of an expedition: its team, route and guardian.

import { labelled } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import type { Boss, ExpeditionRoute } from "../../rules/academy/journey/expedition-rows.ts";
import type { Apprentice } from "../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { rankStars } from "../apprentices/rank-stars.ts";
import { academyAmounts } from "../session/academy-parts.ts";
import { pupilArt } from "../session/academy-pictures.ts";
import { renderAcademy } from "../session/academy-screen.ts";
import { academyError, academyText } from "../session/academy-text.ts";
import type { AcademyView } from "../session/tabs.ts";
import { guardianArt } from "../workshop/creation-pictures.ts";
import { folded, tabHeading } from "../workshop/tab-parts.ts";
import { mechanicLabel } from "./guardian.ts";
import { roleChip, teamAbilities } from "./roles.ts";
import { chooseTraveller, durationText, type TripPlan, tripPlan } from "./trip-plan.ts";

const gain = (amount: number) => `+${uiNumber(amount)}`;

/**
 * Draws the three choices in order: team, route, guardian. All of them work on the same plan
 * object, and each guardian's card previews the trip with the team and route chosen so far. The
 * team list offers the first stats.apprentices entries of the catalogue, so the order of the
 * catalogue decides who can travel.
 */
export function tripPlanning(view: AcademyView): Markup {
  const { session, room, stats } = view;
  const plan = tripPlan(session, room);
  const { team, routeId } = plan;
  // The preview needs a target, so the first guardian stands in for one. Just the roles are read
  // from the result here; duration, reward and errors depend on the guardian and are worked out
  // again on each card.
  const { roles } = AcademyRules.expeditionPreview(room, { target: AcademyRules.BOSSES[0]!.id, team, routeId });
  return html`${tabHeading(view, "expeditions", {
    kicker: runtimeUi("Chaque équipe a ses atouts"),
    title: runtimeUi("Des chemins et des gardiens à explorer"),
    advice: [
      runtimeUi(
        "Choisissez un à trois apprentis, un chemin et un gardien. Les rôles de l’équipe changent les ressources, les indices ou la durée du voyage. Chaque gardien propose une forme de défi différente, adaptée au niveau scolaire choisi.",
      ),
      runtimeUi(
        "Le départ est gratuit. Les durées et les ressources ci-dessous incluent tous les effets choisis. Vous pouvez fermer l’application pendant le voyage et revenir quand vous voulez.",
      ),
      runtimeUi(
        "Chaque rang d’accompagnement ajoute un savoir. Chaque rôle distinct apporte son effet une seule fois.",
      ),
    ],
  })}
<section class="trip-choice"><h3 id="tripTeam">${runtimeUi("1. Composer votre équipe · 1 à 3 apprentis")}</h3>
<div class="trip-team" role="group" aria-labelledby="tripTeam">${AcademyRules.APPRENTICES.slice(0, stats.apprentices).map((apprentice) => traveller(view, plan, apprentice))}</div>
<p class="academy-note" data-academy-expedition-team-message>${runtimeUi("{v0}/3 {v0|apprenti sélectionné|apprentis sélectionnés}.", { v0: team.length })}</p>
<div data-academy-expedition-roles>${teamAbilities(roles)}</div></section>
<section class="trip-choice"><h3 id="tripRoute">${runtimeUi("2. Choisir votre chemin")}</h3><div class="trip-routes" role="group" aria-labelledby="tripRoute">${AcademyRules.ROUTES.map((route) => routeChoice(view, plan, route))}</div></section>
<section class="trip-choice"><h3>${runtimeUi("3. Choisir votre gardien")}</h3><div class="trip-guardians">${AcademyRules.BOSSES.map((guardian) => guardianCard(view, plan, guardian))}</div></section>`;
}

/**
 * Builds the action for both the preview on the card and the departure itself, so that what the
 * card promises and what is sent have the same team and route. The guardian comes from the card
 * and not from the plan's guardianId.
 */
const tripTo = (target: string, { team, routeId }: TripPlan) =>
  ({ type: "expedition", target, team, routeId }) as const;

function sendButton({ session, room }: AcademyView, plan: TripPlan, { id, name }: Boss): Markup {
  // Takes the route from the plan while the button is being drawn. A later change of route reaches
  // the action when the card is drawn again.
  const action = tripTo(id, plan);
  // The button is off while the session has a run, even if the trip itself would be possible, and
  // also when the rules refuse this team, route and guardian.
  const isOff = session.run !== null || !AcademyRules.expeditionPreview(room, action).ok;
  const label = runtimeUi("Envoyer cette équipe");
  // The order matters: the trip starts, the screen is drawn again, and then the countdown is
  // looked for, as it has to be found in the new page.
  const send = () => {
    startAction(session, action);
    renderAcademy(session);
    const countdown = document.querySelector("#app [data-academy-expedition-countdown]");
    // If there is no countdown on the page, for example because the trip did not start, nothing
    // scrolls.
    countdown?.scrollIntoView({ block: "center", behavior: "instant" });
  };
  return html`<button type="button" class="${isOff ? "mini-action-btn" : "validate-btn"}" data-academy-action="expedition" data-academy-target="${id}" aria-label="${labelled(label, academyText(name))}" ${isOff && "disabled"} ${uiActionAttrs(send)}>${label}</button>`;
}

/**
 * A toggle button for one apprentice, with aria-pressed telling whether the plan's team has this
 * id. The handler comes from chooseTraveller, so this function holds no rule about the size of the
 * team. It expects a stored rank and a role for each apprentice that it is given.
 */
function traveller({ session, room, does }: AcademyView, plan: TripPlan, { id, name }: Apprentice): Markup {
  const isChosen = plan.team.includes(id);
  return html`<button type="button" class="trip-traveller" data-academy-expedition-team="${id}" aria-pressed="${String(isChosen)}" ${session.run && "disabled"} ${does(chooseTraveller(plan, id))}>${pupilArt(id)}<strong>${name}</strong>${rankStars(room.journey.mentors[id]!)}${roleChip(AcademyRules.apprenticeRole(id)!)}</button>`;
}

/**
 * A button for one route. Choosing it changes just routeId in the shared plan and keeps the team
 * and the guardian.
 */
function routeChoice({ session, does }: AcademyView, plan: TripPlan, route: ExpeditionRoute): Markup {
  const { id, name, description, icon, extraMs, reward } = route;
  // The detour is the route's own extra time, before the roles of the team change it; the total
  // after all effects is on the guardians' cards. A route with 0 extra milliseconds gets the text
  // without a detour.
  const detour = extraMs
    ? runtimeUi("{v0} de détour avant les effets de l’équipe.", { v0: durationText(extraMs) })
    : runtimeUi("Sans détour supplémentaire.");
  return html`<button type="button" class="trip-route" data-academy-expedition-route="${id}" aria-pressed="${String(id === plan.routeId)}" ${session.run && "disabled"} ${does(
    () => {
      plan.routeId = id;
    },
  )}>${renderUiIcon(icon as UiIconName)}<span><strong>${academyText(name)}</strong><small>${academyText(description)}</small>${academyAmounts(reward, gain)}<small>${detour}</small></span></button>`;
}

/**
 * A card for one guardian, judged against the current plan. A trip that the rules refuse still
 * shows its duration and reward, so the player can compare guardians before meeting their
 * conditions.
 */
function guardianCard(view: AcademyView, plan: TripPlan, guardian: Boss): Markup {
  const { id, name, description, minTeam, minUpgrades } = guardian;
  const { ok, error, durationMs, reward } = AcademyRules.expeditionPreview(view.room, tripTo(id, plan));
  // When the trip is refused, the rules' own error is shown next to a lock. The button uses the
  // same preview, so it is off whenever this text gives a reason. The reverse does not hold: an
  // open run turns the button off while this text still says that the team can leave.
  const help = ok
    ? runtimeUi("Prêt à partir. Vos ressources ne sont pas dépensées.")
    : html`${renderUiIcon("lock")} ${academyError(error)}`;
  // The ids in the data attributes let other code find this card: the map reveals it through
  // data-academy-expedition-boss after a choice. The details get a key with the guardian's id,
  // which keeps the cards apart.
  return html`<article class="trip-guardian ${!ok && "is-locked"}" data-academy-expedition-boss="${id}">${guardianArt(id)}
<h4 tabindex="-1">${academyText(name)}</h4><p class="academy-note" data-academy-expedition-duration="${id}">${renderUiIcon("clock")} ${runtimeUi("{v0} · {v1} {v1|apprenti|apprentis} minimum", { v0: durationText(durationMs), v1: minTeam })}</p>
<div data-academy-expedition-preview="${id}">${academyAmounts(reward, gain)}</div>
${sendButton(view, plan, guardian)}
<p class="academy-note" data-academy-expedition-help="${id}">${help}</p>
${folded(
  view,
  `guardian-${id}`,
  runtimeUi("Voir les détails"),
  html`<p>${academyText(description)}</p><p class="chip">${mechanicLabel(id)}</p><p class="academy-note">${runtimeUi("Après trois énigmes, tous les bonus sont inclus. {v0} {v0|amélioration de salle nécessaire|améliorations de salle nécessaires}.", { v0: minUpgrades })}</p>`,
  { about: academyText(name) },
)}</article>`;
}
