// Shows an apprentice's character, and the advice of the apprentice at the workbench.

import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { AcademyApprenticePersonality } from "../../rules/academy/classroom/personality.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { academyText } from "../session/academy-text.ts";
import { fillPlace } from "../session/tabs.ts";
import { folded } from "../workshop/tab-parts.ts";

/**
 * The status covers the apprentices of the room and one entry is picked by id. The `!` requires an
 * entry for the given apprentice.
 */
export function personalityMarkup(room: AcademyRoom, apprenticeId: string): Markup {
  const { away, personality, quote, talent, accessory } = AcademyApprenticePersonality.status(room).find(
    ({ id }) => id === apprenticeId,
  )!;
  // The first matching reason is shown. A talent that is still locked says so even during an
  // expedition, as returning home would not be enough to use it. An unlocked one at home that is
  // not active falls through to the last text, which asks for a post at the workshop.
  const state = talent.active
    ? runtimeUi("Conseil disponible à l’atelier")
    : !talent.unlocked
      ? runtimeUi("À découvrir au deuxième rang d’accompagnement")
      : away
        ? runtimeUi("Conseil en pause pendant l’expédition")
        : runtimeUi("À affecter à l’atelier pour partager son conseil");
  return html`<section class="pupil-character"><p><strong>${renderUiIcon("sparkles")} ${academyText(personality)}</strong> ${quoted(academyText(quote))}</p>
<p class="${talent.active && "is-active"}">${renderUiIcon(talent.unlocked ? "hint" : "lock")} ${academyText(talent.name)} <small>${state}</small></p>
${accessory && html`<p>${renderUiIcon("award")} ${academyText(accessory.name)}</p>`}</section>`;
}

/** The advice is only a hint: it changes neither answers nor rewards. */
fillPlace("series", (view, { action }) => {
  // Only a craft series asks for advice, with the crafted object as target. For other series, or
  // when `craftSupport` finds no adviser, `advice` is undefined and the fold is not built.
  const advice =
    action.type === "craft" ? AcademyApprenticePersonality.craftSupport(view.room, action.target) : undefined;
  return (
    advice &&
    folded(
      view,
      "craftAdvice",
      html`${renderUiIcon("hint")}${runtimeUi("{v0} vous conseille", { v0: advice.name })}`,
      html`<strong>${academyText(advice.talentName)}</strong><p>${academyText(advice.strategy)}</p>`,
    )
  );
});
