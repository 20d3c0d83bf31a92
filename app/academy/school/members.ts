// The list of members' rooms, and the visited room.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { SchoolMemberView, SchoolView } from "../../rules/academy/school/school-view.ts";
import { idsOf } from "../../rules/academy/values.ts";
import { ART, academyArt } from "../session/academy-pictures.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { academyText } from "../session/academy-text.ts";
import type { AcademyStep, AcademyView } from "../session/tabs.ts";
import { academyGuildCrest } from "./quests/crest.ts";
import { visitedRoomMarkup } from "./scene/visited-room.ts";
import { schoolState } from "./school-state.ts";

/**
 * Lists the members' rooms as cards and shows the one room that the player visits. The whole path
 * runs through memberView in the school state: a card's button stores a member's id there,
 * visitedMember finds the member with that id, and the back button stores null again. Only the id
 * is kept, so the member is looked up in the current school each time.
 */
const visit =
  (memberView: string | null): AcademyStep =>
  (session) => {
    schoolState(session).memberView = memberView;
  };

export const memberRooms = (view: AcademyView, { members }: SchoolView): Markup =>
  html`<section class="school-part"><h3>${runtimeUi("Les salles de la guilde")}</h3><ul class="school-members">${members.map((member) => memberCard(view, member))}</ul></section>`;

/**
 * The contributions default to 0 when the member has none recorded. The player's own card is
 * marked as such but keeps its visit button.
 */
function memberCard({ room: { ownerId }, does }: AcademyView, member: SchoolMemberView): Markup {
  const { playerId, alias, contributions = 0 } = member;
  // The cast admits that a room can be null at run time although its type does not say so.
  // Together with ?. it lets a member whose room is not set up reach the fallback text below.
  const specialty = AcademyRules.specialty((member.room as SchoolMemberView["room"] | null)?.specialty);
  // The position in the list of specialties is also the offset of the picture: the third specialty
  // has place 2 and shows picture ART.specialties + 2. Without a specialty the place is 0, so the
  // card borrows the first picture while its text says that the room is still to be set up.
  const place = specialty ? idsOf(AcademyRules.SPECIALTIES).indexOf(specialty.id) : 0;
  const about = runtimeUi("{v0} · {v1} {v1|contribution|contributions}", {
    v0: specialty ? academyText(specialty.name) : runtimeUi("Salle à installer"),
    v1: contributions,
  });
  return html`<li>${academyArt(ART.specialties + place)}<p><strong>${playerId === ownerId ? runtimeUi("{v0} · Vous", { v0: alias }) : alias}</strong><small>${about}</small></p>
<button type="button" class="mini-action-btn" aria-label="${runtimeUi("Visiter la salle : {v0}", { v0: alias })}" ${does(visit(playerId))}>${runtimeUi("Visiter la salle")}</button></li>`;
}

/** Undefined when the member has left the school. */
export const visitedMember = (session: AcademySession): SchoolMemberView | undefined => {
  // With no school the result is undefined as well, so a caller has a single case to handle.
  const { school, memberView } = schoolState(session);
  return school?.members.find(({ playerId }) => playerId === memberView);
};

/** A visited room is read-only. */
export const memberRoom = (view: AcademyView, member: SchoolMemberView): Markup =>
  html`<section class="school-visit"><header class="section-head">${academyGuildCrest(schoolState(view.session).school, true)}<h2 tabindex="-1">${runtimeUi("Chez {v0}", { v0: member.alias })}</h2><button type="button" class="validate-btn" ${view.does(visit(null))}>${renderUiIcon("back")}${runtimeUi("Retour à mon école")}</button></header>
${
  member.room
    ? visitedRoomMarkup(view, member)
    : html`<p class="empty">${runtimeUi("Cette salle est en cours d’installation.")}</p>`
}</section>`;
