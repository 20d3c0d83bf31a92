// Shows what the last action changed in the room, until the next change.

import { listed } from "../../core/language/joined-texts.ts";
import { uiNumber } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { resourceIcon, resourceLabel, signed } from "../session/academy-parts.ts";
import { academyText } from "../session/academy-text.ts";
import { type Difference, isCurrentChange, type RoomChange } from "../session/room-change.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { statLabel } from "./upgrade-preview.ts";

/**
 * An upgrade takes priority over returned apprentices, so a change with both is headed by the
 * piece and its new level. A change with neither gets the general title.
 */
function headingOf({ upgrade, returned }: RoomChange): readonly [UiIconName, string] {
  if (upgrade) {
    const name = academyText(AcademyRules.upgrade(upgrade.id)!.name);
    return ["sparkles", runtimeUi("{v0} · Niveau {v1}/3", { v0: name, v1: upgrade.after })];
  }
  return returned.length
    ? ["group", runtimeUi("Votre équipe est de retour dans la salle")]
    : ["check", runtimeUi("Votre salle avance")];
}

/**
 * Shared by resources and stats, and for resources the signed difference follows it: 4 and 7 give
 * "4 → 7" and then the difference of 3.
 */
const beforeAfter = ({ before, after }: Difference<string>): Markup =>
  html`<span class="num">${uiNumber(before)} → <strong>${uiNumber(after)}</strong></span>`;

/** False when the room has changed since the last action. */
export function changeSummary({ session, room }: AcademyView): Markup | false {
  const { lastChange: change } = session;
  // Also covers a session without any change yet. After this check `change` can be used as a full
  // room change.
  if (!isCurrentChange(room, change)) return false;
  const [icon, title] = headingOf(change);
  // The revision in the key tells one change from the next, even when both have the same title and
  // amounts.
  return html`<section class="academy-change" data-key="change-${change.revision}">${renderUiIcon(icon)}<div><p class="panel-kicker">${runtimeUi("Changement enregistré")}</p><h3>${title}</h3></div>
<ul>${change.resources.map((entry) => html`<li>${resourceIcon(entry.id)}${resourceLabel(entry.id)} ${beforeAfter(entry)} <small class="num">${signed(entry.after - entry.before)}</small></li>`)}${changedStats(change)}</ul></section>`;
}

/**
 * Used by the summary in the room and by the story on the result screen, so both list stats the
 * same way.
 */
const changedStats = ({ stats }: RoomChange) =>
  stats.map((entry) => html`<li>${statLabel(entry.id)} ${beforeAfter(entry)}</li>`);

// Registered when the module loads. The result screen gets the changed stats and the names of
// those who returned, but no resource amounts. Without a change there is no content, and an empty
// list of stats or names leaves out its block.
fillPlace("resultStory", (_, { change }) => {
  if (!change) return;
  const { stats, returned } = change;
  const names = listed(returned.map((id) => AcademyRules.apprentice(id)!.name));
  return html`${stats.length > 0 && html`<ul class="academy-change">${changedStats(change)}</ul>`}${returned.length > 0 && html`<p>${runtimeUi("{v0} : retour dans votre salle. Les ressources du voyage sont enregistrées.", { v0: names })}</p>`}`;
});
