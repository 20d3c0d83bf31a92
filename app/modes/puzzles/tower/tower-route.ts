// The routes of the adventure: at some floors the player chooses a safe or a bold way for the next answers.

import { sentences } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../../core/look/icons.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { announce } from "../../../core/screen/announcer.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { verifierAccesJeuParental } from "../../../game/stand-ins.ts";
import { focusNext } from "../../session/focus-next.ts";
import { leaveForHome, leaveForMenu, specialModeSessionOwned } from "../../session/session.ts";
import { buildTowerHtml } from "./tower-drawing.ts";
import { ROUTE_ANSWERS, type RouteId } from "./tower-paths.ts";
import type { TowerSession } from "./tower-session.ts";

/**
 * Only the look and the texts. The steps themselves are in the table of the same name in
 * `tower-paths.ts`, and the 3 answers are `ROUTE_ANSWERS`; a change there needs a change of these
 * texts. Names and promises are functions, so each drawing asks for the text anew.
 */
const ROUTES: Readonly<Record<RouteId, { icon: string; name: () => string; promise: () => string }>> = {
  steady: {
    icon: "shield",
    name: () => runtimeUi("Sécuriser la montée"),
    promise: () => runtimeUi("Bonne réponse : +1 étage. Erreur : −1 étage. Pour les 3 prochaines réponses."),
  },
  bold: {
    icon: "bolt",
    name: () => runtimeUi("Prendre de l’élan"),
    // From floor 5, three right answers lead to 11 here and to 8 on the steady route. Two right
    // and one wrong end at 6 on both, unless a limit of the tower cuts a step short.
    promise: () => runtimeUi("Bonne réponse : +2 étages. Erreur : −3 étages. Pour les 3 prochaines réponses."),
  },
};

/**
 * Offers the routes for `floor` and calls `next` once a choice is accepted. Until then the session
 * keeps its route, and only `unheard` is changed.
 */
export function afficherChoixTour(session: TowerSession, floor: number, next: () => void): void {
  if (!specialModeSessionOwned(session)) return;
  // If the choice is refused, `next` is not called and the cards stay on the screen.
  const choose = (id: RouteId) => () => choisirVoieTour(session, floor, id) && next();
  const cards = (Object.keys(ROUTES) as RouteId[]).map((id, i) => {
    const { icon, name, promise } = ROUTES[id];
    return html`<button type="button" class="card" data-route="${id}" style="--i:${i}" ${uiActionAttrs(choose(id))}>${renderUiIcon(icon, { size: 40 })}<span class="card-title">${name()}</span><span>${promise()}</span></button>`;
  });
  const title = runtimeUi("Un choix pour la suite");
  const subtitle = runtimeUi("Palier {floor} · Les 3 prochaines réponses changent la montée.", { floor });
  renderScreen({
    kind: "game",
    title,
    subtitle,
    heroBadge: runtimeUi("Aventure"),
    accent: "hero-levels",
    navSection: "home",
    backAction: leaveForMenu,
    homeAction: leaveForHome,
    content: html`<section class="tfx-game-screen tower"><div class="tower-visual">${buildTowerHtml(session.floors, session.target)}</div>
<div class="tower-routes">${cards}</div>
<p class="tower-note">${runtimeUi("Objectif : 20 étages. Une aventure personnelle, hors classement.")}</p></section>`,
  });
  focusNext(document.querySelector<HTMLElement>(".tower-routes > button"));
  // Feedback from the last answer is spoken here, before the choice, and then emptied so that the
  // next question does not repeat it.
  announce(sentences(session.unheard, title, subtitle));
  session.unheard = "";
}

/**
 * Returns true if the route was set. The checks run at the moment of the press, because the game
 * may have ended since the cards were drawn.
 */
function choisirVoieTour(session: TowerSession, floor: number, id: RouteId): boolean {
  if (session._finished || !specialModeSessionOwned(session) || !verifierAccesJeuParental()) return false;
  // The floor of the offer is noted, not the current height: a step of 2 can lead from 9 to 11,
  // past floor 10.
  session.choiceFloors.push(floor);
  session.route = { id, remaining: ROUTE_ANSWERS };
  return true;
}

/** The active route and its remaining answers. */
export function routeLine({ route }: TowerSession): Markup | null {
  // A route with 0 answers left counts as none, just as in `floorsAfter`, which then uses the
  // normal steps again.
  if (!route?.remaining) return null;
  const { icon, name } = ROUTES[route.id];
  const line = { route: name(), count: route.remaining };
  const left =
    route.remaining > 1
      ? runtimeUi("{route} · Encore {count} réponses", line)
      : runtimeUi("{route} · Encore 1 réponse", line);
  return html`<p>${renderUiIcon(icon)} ${left}</p>`;
}
