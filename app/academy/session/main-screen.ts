// The frame around every tab: the dock, the resources, the level of the exercises, and a notice about an open series.

import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import { said } from "../../modes/session/exercise-parts.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { cancel, resume } from "../../modes/session/kept-exercises/solving.ts";
import { tfxMiniLevelOptions } from "../../modes/session/short-game.ts";
import { RESOURCES } from "../../rules/academy/resources.ts";
import type { AcademyRun } from "../../rules/academy/room/exercise-run.ts";
import { resourceLabel } from "./academy-parts.ts";
import { ART, academyArt } from "./academy-pictures.ts";
import type { AcademySession, TabId } from "./academy-session.ts";
import { actionDescription } from "./academy-text.ts";
import { type AcademyView, academyTab, academyTabs, placed } from "./tabs.ts";

/** All other tabs are in the menu "Plus". */
const IN_THE_DOCK: readonly TabId[] = ["room", "workshop", "school"];

/** Stored with the open panels, so that the menu stays open when the screen is redrawn. */
const MORE = "more";

/** Optional parts have containers that always exist, so that a redraw does not replace the elements after them. */
export const academyMainScreen = (view: AcademyView): Markup => {
  // Works from the view alone. The level field is added at the top for tabs other than "room", and
  // the notice of a waiting series only while session.run exists. An unregistered tab gives no
  // content instead of an error, because of the `?.` after academyTab.
  const { session } = view;
  return html`<div class="academy-top">${dock(view)}${hud(view)}${session.tab !== "room" && levelField(view)}</div>
<div class="academy-news">${said(session)}${session.run && waitingSeries(view, session.run)}${placed("signal", view)}</div>
<div class="academy-tab" data-key="${session.tab}" data-academy-tab="${session.tab}">${academyTab(session.tab)?.content(view)}</div>`;
};

/** The level is chosen beside the resources; on the room's tab, below the room. */
export const levelField = ({ session }: AcademyView): Markup =>
  selectField({
    id: "academyLevel",
    label: runtimeUi("Niveau des exercices"),
    options: tfxMiniLevelOptions(session.niveau),
    attributes: session.run && "disabled",
    isInline: true,
  });

/**
 * An unregistered tab is refused before anything changes, so this function never sets session.tab
 * to an id that academyTab cannot resolve.
 */
export function openAcademyTab(session: AcademySession, tab: TabId): void {
  if (!academyTab(tab)) return;
  // Tab and result change together. The buttons of academyResultsMarkup come through here as well,
  // and that function needs a result that is not null, so it must not be drawn again after this
  // step.
  Object.assign(session, { tab, result: null });
  // The menu's open state is kept in session.panels, so without this line the dock would draw the
  // menu open again after a tab was chosen from it.
  session.panels[MORE] = false;
  tell(session);
}

/**
 * Divides the registered tabs into direct buttons and the menu. Both groups keep the order of
 * academyTabs(); the order inside IN_THE_DOCK has no effect.
 */
function dock({ session, does }: AcademyView): Markup {
  // The `!` relies on both callers passing ids from academyTabs(), which returns registered tabs
  // only.
  const button = (id: TabId) => {
    const { icon, label, fullLabel } = academyTab(id)!;
    return html`<button type="button" class="academy-dock-button" data-academy-dock="${id}" aria-pressed="${String(id === session.tab)}" ${does((open) => openAcademyTab(open, id))}>${renderUiIcon(icon)}<span>${label()}</span>${fullLabel && html`<span class="sr-only">${fullLabel()}</span>`}</button>`;
  };
  const there = academyTabs();
  // A registered tab that is not in IN_THE_DOCK lands in the menu by itself, so a new tab needs no
  // change here.
  const more = there.filter((id) => !IN_THE_DOCK.includes(id));
  // Set only when the open tab is in the menu. The menu's button then takes that tab's icon and
  // label: with "missions" open from the menu it shows the missions label, with "room" open it
  // shows "Plus" and the compass.
  const current = more.includes(session.tab) ? academyTab(session.tab)! : undefined;
  return html`<nav class="academy-dock" aria-label="${runtimeUi("Choisir une activité")}">${there.filter((id) => IN_THE_DOCK.includes(id)).map(button)}
${more.length > 0 && html`<details class="academy-more" data-key="more-${session.tab}" data-academy-panel="${MORE}" ${session.panels[MORE] && "open"}><summary class="academy-dock-button ${current && "is-current"}">${renderUiIcon(current?.icon ?? "compass")}<span>${current?.label() ?? runtimeUi("Plus")}</span><span class="sr-only">${runtimeUi("Plus d’activités")}</span></summary><div class="academy-more-list">${more.map(button)}</div></details>`}</nav>`;
}

/**
 * 9,999 is drawn normally and 10,000 gets the class is-compact. Only the class changes; the number
 * is still written in full.
 */
const COMPACT_FROM = 10_000;

/**
 * Apprentices on an expedition still count in stats.apprentices, so they are subtracted for
 * display while the capacity stays whole. With 8 apprentices, 3 of them away, and a capacity of
 * 10, the entry shows 5/10.
 */
function hud({ room, stats }: AcademyView): Markup {
  // Without an expedition this is 0, which also selects the shorter text below.
  const away = room.journey.expedition?.team.length ?? 0;
  const present = away
    ? runtimeUi("Apprentis en salle · {v0} en expédition", { v0: away })
    : runtimeUi("Apprentis en salle");
  return html`<ul class="academy-hud" aria-label="${runtimeUi("Ressources de votre salle")}">${RESOURCES.map(
    (resource) => {
      const amount = room.resources[resource];
      const text = uiNumber(amount);
      return html`<li class="${amount >= COMPACT_FROM && "is-compact"}" data-academy-resource="${resource}" title="${text} ${resourceLabel(resource, amount)}">${academyArt(ART[resource])}<strong class="num">${text}</strong><span>${resourceLabel(resource)}</span></li>`;
    },
  )}<li class="academy-hud-pupils"><span class="sr-only">${present}</span>${renderUiIcon("group")}<strong class="num">${stats.apprentices - away}/${stats.capacity}</strong><span aria-hidden="true">${runtimeUi("Apprentis")}</span></li></ul>`;
}

/**
 * The run's index serves as the number of validated exercises: index 1 shows 1/3. The total is
 * fixed at 3 here, so it must change together with the length of a series.
 */
const waitingSeries = ({ room, does }: AcademyView, { action, index }: AcademyRun): Markup =>
  html`<section class="notice academy-waiting"><div><h2>${runtimeUi("Une série vous attend")}</h2>
<p>${runtimeUi("{done}/{total} exercices validés.", { done: index, total: 3 })}</p>
<p class="academy-note">${actionDescription(room, action)}</p><p class="academy-note">${runtimeUi("Les ressources sont conservées jusqu’à la validation finale.")}</p></div>
<div class="network-actions"><button type="button" class="validate-btn" ${does(resume)}>${runtimeUi("Reprendre")}</button>
<button type="button" class="text-btn" ${does(cancel)}>${runtimeUi("Annuler la série")}</button></div></section>`;
