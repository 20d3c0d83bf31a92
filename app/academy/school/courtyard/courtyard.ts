// The courtyard of the school: a building for every member's classroom, and the common counter.

import { listed } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../../core/look/icons.ts";
import { type Fragment, html, type Markup, NOTHING } from "../../../core/screen/markup.ts";
import type { SpecialtyId } from "../../../rules/academy/resources.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import type { SchoolMemberView, SchoolView } from "../../../rules/academy/school/school-view.ts";
import type { VisitorId } from "../../../rules/academy/visitors.ts";
import { specialtyOf } from "../../models/palettes.ts";
import { presentPupils } from "../../room/illustrated-room.ts";
import { medallion } from "../../room/room-scene.ts";
import { visitorArt } from "../../session/academy-pictures.ts";
import { academyText } from "../../session/academy-text.ts";
import { type AcademyView, academyTab } from "../../session/tabs.ts";
import { folded } from "../../workshop/tab-parts.ts";
import { academyOnlineAllowed } from "../client/school-access.ts";
import { isSchoolBusy, schoolState } from "../school-state.ts";
import { academyLivingBuildingArt } from "./building.ts";
import { academyLivingMapOpen, isCounterOpen } from "./destinations.ts";
import { academyLivingCourtyardArt } from "./ground.ts";

/** Places for other members in the order in which they joined. All further members are listed below the courtyard. */
const AROUND = ["north", "east", "west"] as const;
/**
 * Written to `data-place`. The names in AROUND belong to it automatically; "own" and "counter" are
 * single buildings, and "more" marks the rooms in the folded list below the courtyard.
 */
type Place = (typeof AROUND)[number] | "own" | "counter" | "more";

/**
 * Largest number of medallions in the button for the apprentices. Further pupils are left out
 * without a count.
 */
const PUPILS_SHOWN = 3;

/** Empty during a visit. `controls`: buttons beside the heading. */
export function academyLivingMapMarkup(view: AcademyView, school: SchoolView, controls: Fragment = ""): Markup {
  const state = schoolState(view.session);
  // A reply whose `members` is not a list also gives an empty result, because the filters below
  // would throw on it.
  if (!academyOnlineAllowed() || state.memberView !== null || !Array.isArray(school.members)) return NOTHING;
  // The id identifies the owner and is the destination of a visit, so an entry without one is
  // dropped. The number of classrooms in the heading counts what remains.
  const members = school.members.filter(({ playerId }) => typeof playerId === "string");
  // Stays undefined when the player is not in the list. The courtyard then has no own building,
  // and every listed member counts as a neighbour.
  const own = members.find(({ playerId }) => playerId === view.room.ownerId);
  // Comparing the objects themselves is enough, because `own` was taken from this same array.
  const neighbours = members.filter((member) => member !== own);
  // With six members, one of them the player, five neighbours remain: three stand in the courtyard
  // and two are listed here. With three neighbours or fewer the list is empty and the folded part
  // is left out.
  const others = neighbours.slice(AROUND.length);
  return html`<section class="courtyard" data-academy-courtyard><header class="courtyard-head"><div><p class="panel-kicker">${runtimeUi("La cour des découvertes")}</p><h2 tabindex="-1">${school.name}</h2></div>
<div class="courtyard-tools"><span class="chip">${renderUiIcon("users")}${runtimeUi("{v0} {v0|classe|classes}", { v0: members.length })}</span>${controls}</div></header>
<div class="courtyard-stage"><p class="courtyard-hint">${renderUiIcon("compass")}${runtimeUi("Choisissez une porte")}</p>${academyLivingCourtyardArt()}
<nav aria-label="${runtimeUi("Explorer les salles de l’école")}">${own && academyLivingMapRoomMarkup(view, own, "own")}${AROUND.map(
    (place, i) => neighbours[i] && academyLivingMapRoomMarkup(view, neighbours[i], place),
  )}${counterDoor(view, school)}</nav></div>
<footer class="courtyard-foot">${apprentices(view)}${folded(
    view,
    "courtyardHelp",
    html`${renderUiIcon("shield")}${runtimeUi("Visites en lecture seule")}`,
    runtimeUi(
      "Chaque porte ouvre une vraie classe de votre guilde. Les visites ne modifient pas la salle de son propriétaire.",
    ),
  )}</footer>
${
  others.length > 0 &&
  folded(
    view,
    "courtyardOthers",
    html`${renderUiIcon("school")}${runtimeUi("Les autres classes · {v0}", { v0: others.length })}`,
    html`<nav class="courtyard-others" aria-label="${runtimeUi("Les autres salles de l’école")}">${others.map((member) => academyLivingMapRoomMarkup(view, member, "more"))}</nav>`,
  )
}</section>`;
}

/**
 * Everything `door` needs for one button. Rooms and the counter both describe themselves this way,
 * so that disabling, labels and the click are handled in one place.
 */
interface Door {
  place: Place;
  /** The accessible name contains the visible text, so that voice control can use it. */
  name: string;
  /**
   * The visible text when it differs from `name`. For another member it is the bare alias, which
   * the longer name also contains. Without it the full name is shown.
   */
  shortName?: string;
  /**
   * Shown below the name and also added to the accessible name: the specialty of a room, or the
   * news of the counter.
   */
  detail: string;
  icon: UiIconName;
  specialty: SpecialtyId;
  picture: Fragment;
  /**
   * Destination understood by `academyLivingMapOpen`: "room", "counter" or the id of a member.
   */
  to: string;
  /**
   * The destination is not available. A door is also disabled for as long as the school is busy,
   * whatever this says.
   */
  isClosed: boolean;
  isLit?: boolean;
  /** Owner of the room. */
  playerId?: string;
}

/**
 * The `aria-label` replaces the content of the button for screen readers, so it has to repeat the
 * detail. The counter has no `playerId` and therefore gets no `data-academy-door`.
 * `academyLivingMapOpen` tests the state again at the click, so the disabled attribute is not the
 * sole check.
 */
const door = (
  { session, does }: AcademyView,
  { place, name, shortName = name, detail, icon, specialty, picture, to, isClosed, isLit, playerId }: Door,
): Markup =>
  html`<button type="button" class="courtyard-door ${isLit && "is-lit"}" data-place="${place}" data-specialty="${specialty}" ${playerId && html`data-academy-door="${playerId}"`} aria-label="${listed([name, detail])}" ${(isClosed || isSchoolBusy(session)) && "disabled"} ${does((open) => academyLivingMapOpen(open, to))}>${picture}<span class="courtyard-plate"><span><strong>${shortName}</strong> <small>${detail}</small></span>${renderUiIcon(icon)}</span></button>`;

/** The player's own building shows the room on this device, all others the rooms of the last reply. */
function academyLivingMapRoomMarkup(view: AcademyView, member: SchoolMemberView, place: Place = "more"): Markup {
  // Decided by the place, not by the id. The caller passes "own" just for the member who owns the
  // room on this device.
  const isOwn = place === "own";
  // The cast adds null, which the declared type lacks: a member may be in the school without
  // having set up a room.
  const room = isOwn ? view.room : (member.room as SchoolMemberView["room"] | null);
  const specialty = specialtyOf(room?.specialty);
  const name = isOwn ? runtimeUi("Ma salle de cours") : runtimeUi("Chez {v0}", { v0: member.alias });
  // Without a room the text says that it is still to be set up, although the building is drawn
  // with the specialty found above. The `!` relies on the rules knowing that specialty; an unknown
  // one would throw at `name`.
  const detail = room ? academyText(AcademyRules.specialty(specialty)!.name) : runtimeUi("Salle à installer");
  return door(view, {
    place,
    name,
    specialty,
    playerId: member.playerId,
    isClosed: !room,
    isLit: isOwn,
    picture: academyLivingBuildingArt(specialty),
    shortName: isOwn ? name : member.alias,
    detail,
    icon: isOwn ? "home" : "next",
    to: isOwn ? "room" : member.playerId,
  });
}

function counterDoor(view: AcademyView, school: SchoolView): Markup {
  // Must come before any access to `market`, which may be missing. The test looks at the school in
  // the state and the next line at the argument, so both have to come from the same reply.
  const isOpen = isCounterOpen(schoolState(view.session));
  const order = isOpen ? school.market.nextOrder : null;
  // Comparing with true also turns a missing order into false.
  const isReady = order?.ready === true;
  // The order of the tests matters: a closed counter first, then a ready order, then one in
  // preparation. An open counter without a next order just invites the player to look.
  const news = !isOpen
    ? runtimeUi("Comptoir à ouvrir")
    : isReady
      ? runtimeUi("Commande prête")
      : order
        ? runtimeUi("Commande en préparation")
        : runtimeUi("Retrouver les commandes");
  // The counter borrows roof and colours from "inventions"; the second argument of the drawing
  // swaps the seal for a bag and adds the stall. The visitor appears when the next order names
  // one.
  return door(view, {
    place: "counter",
    specialty: "inventions",
    isClosed: !isOpen,
    isLit: isReady,
    to: "counter",
    name: runtimeUi("Le comptoir commun"),
    detail: news,
    icon: isReady ? "check-circle" : "next",
    picture: html`${academyLivingBuildingArt("inventions", true)}${order?.visitorId && html`<span class="courtyard-visitor">${visitorArt(order.visitorId as VisitorId)}</span>`}`,
  });
}

function apprentices({ session, room, does }: AcademyView): Markup | false {
  const pupils = presentPupils(room).slice(0, PUPILS_SHOWN);
  // False, and so no button, when no pupil is present or the tab does not exist, since the button
  // would then have nowhere to lead.
  return (
    pupils.length > 0 &&
    academyTab("apprentices") !== undefined &&
    html`<button type="button" class="courtyard-pupils" data-academy-courtyard-apprentices ${isSchoolBusy(session) && "disabled"} ${does((open) => academyLivingMapOpen(open, "apprentices"))}>${pupils.map(({ name, affinity }) => medallion(name, affinity))}<span>${runtimeUi("Vos apprentis, leurs ambitions")}</span>${renderUiIcon("next")}</button>`
  );
}

/** An illustration with all specialties, for players without a school. */
export const courtyardPicture = (label: string): Markup =>
  html`<div class="courtyard-stage is-picture" role="img" aria-label="${label}">${academyLivingCourtyardArt()}${(
    [
      ["north", "astronomy"],
      ["east", "geometry"],
      ["own", "potions"],
      ["west", "inventions"],
    ] as const
  ).map(
    ([place, specialty]) =>
      html`<span class="courtyard-door" data-place="${place}" data-specialty="${specialty}">${academyLivingBuildingArt(specialty)}</span>`,
  )}<span class="courtyard-door" data-place="counter" data-specialty="inventions">${academyLivingBuildingArt("inventions", true)}</span></div>`;
