/*
 * Draws the page that follows a completed action: a heading, the resource changes, a picture and
 * the ways to go on. academyResultsMarkup takes session.result, which must be set, and asks
 * followUp whether the first order has a next step. That answer shapes the heading, the main
 * button, the tab to return to and whether a finished chapter is offered. Texts and pictures are
 * chosen from the action's type and target, and the first matching case wins. The navigation
 * buttons leave through openAcademyTab, which sets the tab and clears the result.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderEarnedChest, renderSpecialProgressionMarkup } from "../../game/rewards/learning-rewards.ts";
import { said } from "../../modes/session/exercise-parts.ts";
import type { AcademyAction, ActionType } from "../../rules/academy/action.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { academyActionButton, resourceIcon, resourceLabel, signed } from "./academy-parts.ts";
import { ART, academyArt, compassArt, furnitureArt, greenhouseArt, visitorArt } from "./academy-pictures.ts";
import type { AcademyResult, TabId } from "./academy-session.ts";
import { academyText, rewardSummary } from "./academy-text.ts";
import { type FirstOrderStep, firstOrderStep } from "./first-order.ts";
import { openAcademyTab } from "./main-screen.ts";
import { equipmentLevel } from "./room-change.ts";
import { type AcademyView, academyTab, placed } from "./tabs.ts";

/** The tab to which the results page returns. All other actions return to the room. */
const TABS: Readonly<Partial<Record<ActionType, TabId>>> = {
  craft: "workshop",
  deliverTheory: "workshop",
  deliverCommission: "workshop",
  boss: "expeditions",
  mentor: "apprentices",
  order: "missions",
  research: "adventures",
  chapter: "adventures",
};
/** Actions that add something visible to the room. Their results page also offers a way to the room. */
const SEEN_IN_ROOM: readonly ActionType[] = [
  ...(["mentor", "research", "chapter", "boss", "craft", "deliverTheory", "deliverCommission"] as const),
];

/**
 * The labels are built at each call, so runtimeUi runs while the page is drawn. A table at module
 * level would fix the texts when the module loads.
 */
const backLabel = (tab: TabId): string =>
  ({
    room: runtimeUi("Retour à ma salle"),
    workshop: runtimeUi("Retour à mon atelier"),
    school: runtimeUi("Retour à l’école"),
    missions: runtimeUi("Retour aux missions et commandes"),
    apprentices: runtimeUi("Retour à mes apprentis"),
    adventures: runtimeUi("Retour à mes aventures"),
    expeditions: runtimeUi("Retour aux expéditions"),
  })[tab];

/** The next step of the first order, after one of its steps or a mission that was done for it. */
function followUp({ session, room }: AcademyView, { type, target }: AcademyAction): FirstOrderStep | null {
  // May be null when the first order has no step to offer; the last two cases below then pass that
  // null on.
  const step = firstOrderStep(room);
  // A crafted compass counts only when delivery is the stage that follows. A mission counts only
  // when it was finished with the room's tab open; the same mission finished from the missions tab
  // gets no follow-up.
  const isOffered =
    (type === "craft" && target === "compass" && step?.stage === "deliver") ||
    (type === "deliverTheory" && target === "greenhouse-path") ||
    (type === "mission" && session.tab === "room");
  return isOffered ? step : null;
}

/** The first desks are installed and the first order is delivered. */
const isStarterFinished = ({ room }: AcademyView, { type, target }: AcademyAction): boolean =>
  type === "upgrade" &&
  target === "desks" &&
  room.upgrades.desks === 1 &&
  AcademyRules.workshopStatus(room).deliveries["greenhouse-path"] === 1;

/**
 * The order of the cases matters: the installed desks come first and do not depend on isOnTheWay.
 * The compass and greenhouse titles need a next step that can be taken now; otherwise the ordinary
 * reward summary is used.
 */
function titleOf(view: AcademyView, { action, reward }: AcademyResult, isOnTheWay: boolean): string {
  const { type, target } = action;
  if (isStarterFinished(view, action)) return runtimeUi("Les pupitres sont installés");
  if (isOnTheWay && type === "craft" && target === "compass") return runtimeUi("Votre boussole est prête");
  if (isOnTheWay && target === "greenhouse-path") return runtimeUi("La serre est retrouvée !");
  return rewardSummary(reward, action, view.room);
}

/**
 * The type "chapter" is tested before the targets, and the targets "compass" and "greenhouse-path"
 * before the remaining types, so crafting and delivering those two get their own pictures.
 */
function pictureOf({ type, target }: AcademyAction, room: AcademyRoom): Markup {
  const icon = (name: UiIconName) => html`<span class="academy-art">${renderUiIcon(name)}</span>`;
  if (type === "chapter") return icon("star");
  if (target === "compass") return compassArt();
  if (target === "greenhouse-path")
    return html`${greenhouseArt()}<span class="academy-thanks">${visitorArt("herbalist")}</span>`;
  // ART.specialties is the first picture of a row in the order of RESEARCH: the third research has
  // index 2 and uses ART.specialties + 2.
  if (type === "research")
    return academyArt(ART.specialties + AcademyRules.RESEARCH.findIndex(({ id }) => id === target));
  if (type === "upgrade") return furnitureArt(target, equipmentLevel(room, target));
  // Also the fallback for other types. A target that is not in MISSIONS gives index -1, which
  // Math.max raises to 0, so the first knowledge picture appears; the mission at index 4 uses
  // ART.knowledge + 4.
  return academyArt(
    ART.knowledge +
      Math.max(
        0,
        AcademyRules.MISSIONS.findIndex(({ id }) => id === target),
      ),
  );
}

export function academyResultsMarkup(view: AcademyView): Markup {
  const { session, does, room } = view;
  const result = session.result!;
  const { action, change, reward, correct, progression } = result;
  const step = followUp(view, action);
  // A step can exist without being possible yet. It then gets no button and no special title, but
  // it still influences the way back through `step` below.
  const next = step?.details.ok ? step : null;
  const own = TABS[action.type];
  // The action's own tab is used if it has one and that tab is registered. A first-order step
  // begun in the room leads back to the room: a compass crafted there returns to "room", one
  // crafted from the workshop tab to "workshop". An upgrade has no entry in TABS and returns to
  // the room.
  const tab = own && academyTab(own) && !(step && session.tab === "room") ? own : "room";
  const goTo = (id: TabId) => does((open) => openAcademyTab(open, id));
  // Only the first sentence is the heading.
  const news = unbroken(titleOf(view, result, next !== null));
  // A period ends the heading only when white space follows, so "2.5" is not split. "Bravo. Deux
  // cristaux." gives the heading "Bravo." and leaves "Deux cristaux." for the paragraph. A single
  // sentence has no match and becomes the heading whole.
  const title = /^.+?(?:\.(?=\s)|。)/su.exec(news)?.[0] ?? news;
  const more = news.slice(title.length).trim();
  // placed drops empty results, so this is the first filling that really draws something; without
  // one, pictureOf supplies the picture.
  const [picture] = placed("resultPicture", view, result);
  // Measured from the room itself: 40 before and 25 after shows -15. The reward's own amounts are
  // used only when there is no change record; an empty list of changes stays empty.
  const deltas = change?.resources.map(({ id, before, after }) => ({ resource: id, amount: after - before }));
  // Held back while a next step is offered, so that the page does not propose two continuations at
  // once.
  const chapter = next ? undefined : AcademyRules.chapterStatus(room).find(({ ready }) => ready);
  // With a next step, that button comes first and the way back takes the smaller style; without
  // one, the way back is the main button.
  return html`<section class="spotlight academy-earned"><div class="spotlight-copy">
<p class="panel-kicker">${runtimeUi("Changement enregistré")}</p>
<h2 tabindex="-1">${title}</h2>${more && html`<p>${more}</p>`}
<ul class="earned-amounts" aria-label="${runtimeUi("Ressources de votre salle")}">${(deltas ?? reward.deltas).map(
    ({ resource, amount }) =>
      html`<li data-sign="${amount > 0 ? "gain" : "cost"}">${resourceIcon(resource)}<strong class="num">${signed(amount)}</strong> ${resourceLabel(resource, amount)}</li>`,
  )}</ul>
${renderEarnedChest(progression)}
<div class="network-actions">${next && academyActionButton(view, next.action, next.label)}
<button type="button" class="${next ? "mini-action-btn" : "validate-btn"}" ${goTo(tab)}>${backLabel(tab)}</button>
${tab !== "room" && SEEN_IN_ROOM.includes(action.type) && html`<button type="button" class="mini-action-btn" ${goTo("room")}>${runtimeUi("Voir ma salle")}</button>`}</div></div>
<span class="earned-prize">${picture ?? pictureOf(action, room)}</span></section>
${said(session)}
${placed("resultStory", view, result)}
${chapter && html`<div class="notice academy-chapter-ready">${renderUiIcon("star")}<p>${runtimeUi("Le chapitre « {v0} » est prêt à être validé dans votre carnet.", { v0: academyText(chapter.title) })}</p>${academyActionButton(view, { type: "chapter", target: chapter.id }, runtimeUi("Valider le chapitre"), "mini-action-btn")}</div>`}
${
  progression &&
  html`<p class="academy-note">${runtimeUi("{v0}/{v1} du premier coup. Tous les exercices sont validés.", { v0: correct, v1: 3 })}</p>${renderSpecialProgressionMarkup(progression)}`
}`;
}
