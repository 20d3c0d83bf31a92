// The school's tab: joining a school, the courtyard with everything around it, or a visited room.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { noteNewView } from "../../core/screen/second-press.ts";
import { refreshAcademy } from "../session/academy-screen.ts";
import { type AcademyView, addAcademyTab } from "../session/tabs.ts";
import { campus } from "./campus.ts";
import { academyOnlineAllowed } from "./client/school-access.ts";
import { courtyardRows } from "./courtyard/courtyard-ui-rows.ts";
import { closedSchool, foundingSchool, offlineSchool, unknownSchool } from "./entrance.ts";
import { guildRows } from "./guild/guild-ui-rows.ts";
import { memberRoom, visitedMember } from "./members.ts";
import { tryCrest } from "./quests/crest.ts";
import { questUiRows } from "./quests/quests-ui-rows.ts";
import { keepCounterView } from "./scene/counter-scene-host.ts";
import { closeScene } from "./scene/scene-host.ts";
import { keepVisitedRoom } from "./scene/visited-room.ts";
import { academyRefreshSchool } from "./school-client.ts";
import { schoolState } from "./school-state.ts";
import { schoolTabRows } from "./school-tab-ui-rows.ts";

// Runs on import, so the texts are registered before the tab can be drawn.
addUiRows("academySchool", schoolTabRows);
addUiRows("academyCourtyard", courtyardRows);
addUiRows("academyGuild", guildRows);
addUiRows("academyQuests", questUiRows);

/**
 * The value is also written into the markup, where `drawn` reads it back to notice a change of
 * place.
 */
type Place = "closed" | "offline" | "unknown" | "founding" | "visit" | "campus";

/**
 * A missing setting counts as online.
 */
const isOffline = (): boolean => viewData().settings.offlineMode === true;

/**
 * The order of the tests decides: a block wins over the offline mode, and both win over a school
 * that is already known.
 */
function whereNow(view: AcademyView): [place: Place, content: Markup] {
  const { school, isLoaded } = schoolState(view.session);
  if (!academyOnlineAllowed(true)) return ["closed", closedSchool()];
  if (isOffline()) return ["offline", offlineSchool(view)];
  // A known school stays visible during a refresh.
  if (!school) return isLoaded ? ["founding", foundingSchool(view)] : ["unknown", unknownSchool(view)];
  // A visit needs a member who can still be found. Otherwise the courtyard is drawn, even if
  // `memberView` is set.
  const visited = visitedMember(view.session);
  return visited ? ["visit", memberRoom(view, visited)] : ["campus", campus(view, school)];
}

function academySchoolMarkup(view: AcademyView): Markup {
  const { session } = view;
  const { pending, school } = schoolState(session);
  // Opens the panel with the pending operation.
  if (pending?.family === "guild")
    Object.assign(session.panels, school ? { guild: true, guildHub: true } : { guildDiscovery: true });
  // Comes after the panels are opened, so that this same drawing can already show them.
  const [place, content] = whereNow(view);
  return html`<div class="school" data-key="${place}" data-school-place="${place}">${content}</div>`;
}

/** The part of the tab at the last drawing. */
const seen = new WeakMap<HTMLElement, string>();

/**
 * Runs after the markup is in the document. It first matches the scene to the place, then treats
 * the first drawing and a change of place differently; a redraw of the same place leaves scroll
 * position and focus alone.
 */
function drawn(element: HTMLElement, view: AcademyView): void {
  const { session } = view;
  const now = element.querySelector<HTMLElement>("[data-school-place]")!.dataset["schoolPlace"]!;
  const { school, event } = schoolState(session);
  // The `!` holds because whereNow chooses "campus" only with a school, and "visit" only with a
  // member that was found.
  if (now === "campus") keepCounterView(element, view, school!, event);
  else if (now === "visit") keepVisitedRoom(element, view, visitedMember(session)!);
  else closeScene(session);
  const before = seen.get(element);
  // Stored before the request below starts. A redraw caused by that request then no longer counts
  // as the first one and does not attach the listeners twice.
  seen.set(element, now);
  if (before === undefined) {
    listen(element, view);
    // Asked for only at the first drawing of an element, so a failed load is not repeated by every
    // redraw.
    if (now === "unknown" && !schoolState(session).isBusy) void view.act((open) => academyRefreshSchool(open))();
  } else if (before !== now) {
    noteNewView();
    window.scrollTo({ top: 0, behavior: "instant" });
    // The focused element was removed. A focus elsewhere stays.
    if (document.activeElement === document.body)
      element.querySelector<HTMLElement>("h2[tabindex]")?.focus({ preventScroll: true });
  }
}

const ALIAS_FIELDS = ["academyAlias", "academyGuildAlias"];

/**
 * The listeners sit on the tab element and not on the fields, so they go on working when the
 * content is replaced.
 */
function listen(element: HTMLElement, { session }: AcademyView): void {
  element.addEventListener("input", ({ target }) => {
    const { id, value } = target as HTMLInputElement;
    if (!ALIAS_FIELDS.includes(id)) return;
    // Kept as typed, spaces included, so that the text does not change under the player's hands.
    schoolState(session).alias = value;
    // All forms share the player's name.
    for (const field of element.querySelectorAll<HTMLInputElement>(`#${ALIAS_FIELDS.join(", #")}`))
      if (field !== target) field.value = value;
  });
  element.addEventListener("change", ({ target }) => {
    if (!(target as HTMLElement).dataset["academyCrest"]) return;
    tryCrest(session);
    refreshAcademy(session);
  });
  element.addEventListener("keydown", (event) => {
    const field = event.target as HTMLElement;
    // Enter during composition only confirms the characters of an input method. Fields with a
    // `type` attribute and text areas keep their usual behaviour.
    if (event.key !== "Enter" || event.isComposing || !field.matches("input:not([type])")) return;
    // The first button in the form is the one that Enter presses, so the order of buttons in the
    // markup matters.
    const button = field.closest("[data-school-form]")?.querySelector<HTMLButtonElement>("button");
    if (!button) return;
    event.preventDefault();
    button.click();
  });
}

addAcademyTab("school", {
  icon: "landmark",
  label: () => runtimeUi("École"),
  fullLabel: () => runtimeUi("Mon école · Guilde"),
  content: academySchoolMarkup,
  drawn,
  // Forgetting the visited member makes the next opening start in the courtyard.
  left: (session) => {
    closeScene(session);
    schoolState(session).memberView = null;
  },
});
