// The tab of the eight apprentices: their progress, and the next step with each of them.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import type { Apprentice } from "../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { roleLine } from "../expeditions/roles.ts";
import { academyActionButton } from "../session/academy-parts.ts";
import { pupilArt } from "../session/academy-pictures.ts";
import { academyText, actionDetails, mentorStage } from "../session/academy-text.ts";
import { type AcademyView, addAcademyTab, fillPlace } from "../session/tabs.ts";
import { folded, stepList, tabHeading } from "../workshop/tab-parts.ts";
import { apprenticesRows } from "./apprentices-ui-rows.ts";
import { personalityMarkup } from "./personality.ts";
import { personalityTextRows } from "./personality-ui-rows.ts";
import { RANKS, rankStars } from "./rank-stars.ts";
import { storySection } from "./stories.ts";

// Runs once, as the module loads, whereas `content` draws the tab later. The two row sets go in
// under separate names.
addUiRows("academyPupils", apprenticesRows);
addUiRows("academyPersonalities", personalityTextRows);

/**
 * Draws a card for each apprentice in the catalogue, present or not. Presence depends on the place
 * in APPRENTICES: with `view.stats.apprentices` at 1, only place 0 passes `place < 1` and the
 * others get the locked card. Reordering the catalogue would therefore change who arrives first.
 */
function apprenticesTab(view: AcademyView): Markup {
  // `mentorCount` is shown against a fixed 24 in the text, which is eight apprentices times the
  // three RANKS. A change to either number means changing that sentence too.
  const { trained, graduated, mentorCount } = AcademyRules.journeyStats(view.room);
  return html`${tabHeading(view, "apprentices", {
    kicker: runtimeUi("Une promotion qui grandit avec vous"),
    title: runtimeUi("Vos apprentis, leurs ambitions"),
    advice: [
      runtimeUi(
        "Accompagnez chacun de ces personnages imaginaires dans trois étapes. Une étape demande trois exercices de votre niveau, sans chronomètre. Les erreurs peuvent être corrigées et n’effacent aucun progrès.",
      ),
    ],
  })}
<p class="academy-note">${runtimeUi(
    "{v0} {v0|apprenti accompagné|apprentis accompagnés} · {v1} {v1|parcours terminé|parcours terminés} · {v2}/24 étapes validées.",
    { v0: trained, v1: graduated, v2: mentorCount },
  )}</p>
<div class="pupils">${AcademyRules.APPRENTICES.map((apprentice, place) => apprenticeCard(view, apprentice, place < view.stats.apprentices))}</div>`;
}

function apprenticeCard(view: AcademyView, apprentice: Apprentice, isHere: boolean): Markup {
  const { room } = view;
  const { id, name, affinity } = apprentice;
  // The rank counts completed steps, from 0 to RANKS. The `!` relies on the room holding an entry
  // for each apprentice id in the catalogue.
  const rank = room.journey.mentors[id]!;
  // Without an expedition the optional chain gives undefined, which `??` turns into false.
  const isAway = room.journey.expedition?.team.includes(id) ?? false;
  const isComplete = rank === RANKS;
  const specialty = AcademyRules.specialty(affinity)!;
  const action = { type: "mentor", target: id } as const;
  // The error comes from the rules for this same action, so the note under the button explains why
  // it is refused. It is left out at full rank, where the label already says that the path is
  // finished.
  const { error } = actionDetails(room, action);
  // The order of the cases matters: absence comes first, then travel, then completion. An
  // apprentice at rank 3 who is on an expedition is therefore shown as travelling, not as
  // finished.
  const now = !isHere
    ? runtimeUi("À accueillir dans votre salle")
    : isAway
      ? runtimeUi("En expédition · Accompagnement indisponible")
      : isComplete
        ? runtimeUi("Parcours accompli")
        : runtimeUi("Présent dans votre salle");
  const label = isComplete ? runtimeUi("Parcours terminé") : runtimeUi("Accompagner {v0}", { v0: name });
  // The heading has `tabindex="-1"` so that a script can focus it without adding a stop for the
  // Tab key.
  return html`<article class="pupil ${!isHere && "is-locked"}" data-academy-apprentice="${id}"><div class="pupil-figure" data-affinity="${affinity}">${pupilArt(id)}</div>
<div class="pupil-who"><h3 tabindex="-1">${name}</h3>${rankStars(rank)}<p class="pupil-subject">${renderUiIcon(specialty.icon as UiIconName)}${academyText(specialty.name)}</p><p>${now}</p></div>
${academyActionButton(view, action, label, "mini-action-btn")}${error && !isComplete && html`<p class="academy-note">${error}</p>`}
${folded(view, `apprentice-${id}`, runtimeUi("Les détails de son aventure"), adventure(view, apprentice, isHere), { about: name })}</article>`;
}

/** For the results page of a mentoring series: the apprentice's name, completed steps and next step. */
export function mentorOutcome(room: AcademyView["room"], id: string): Markup {
  // Because steps are counted from 0, the rank is also the index of the next step: at rank 1,
  // `mentorStage(room, id, 1)` describes the second one. At rank 3 no step is left, so that case
  // must be caught before the lookup.
  const rank = room.journey.mentors[id]!;
  const outlook =
    rank === RANKS
      ? runtimeUi("Son parcours est terminé. Son insigne reste visible dans votre salle.")
      : runtimeUi("Prochaine étape facultative : {v0}.", { v0: mentorStage(room, id, rank) });
  return html`<h3>${runtimeUi("{v0} · {v1}/3 étapes", { v0: AcademyRules.apprentice(id)!.name, v1: rank })}</h3>${stepsWithApprentice(room, id)}<p class="academy-note">${outlook}</p>`;
}

/** The three steps of an apprentice. Completed ones are marked. */
function stepsWithApprentice(room: AcademyView["room"], id: string): Markup {
  const { name } = AcademyRules.apprentice(id)!;
  // Builds the steps for indexes 0, 1 and 2. The rank passed to `stepList` below tells it how many
  // of them are completed.
  const steps = Array.from({ length: RANKS }, (_, i) => mentorStage(room, id, i));
  return stepList(runtimeUi("{v0} : son parcours", { v0: name }), steps, room.journey.mentors[id]!);
}

/**
 * Fills the folded part of a card. Story and character appear only for an apprentice who is
 * present, while the dream, the steps and the role are shown for absent ones too.
 */
function adventure(view: AcademyView, { id, dream, quotes }: Apprentice, isHere: boolean): Markup {
  const { room } = view;
  const rank = room.journey.mentors[id]!;
  // The rank quote is only for an apprentice without a chosen story, since `storySection` then
  // shows a line of its own. The test `rank > 0` also keeps `quotes[rank - 1]` from reading index
  // -1: rank 2 shows `quotes[1]`.
  const hasStory = AcademyRules.storyStatus(room, id)!.selected !== null;
  const outlook =
    rank === RANKS
      ? runtimeUi("Son insigne est acquis. Vous pouvez accompagner un autre apprenti à votre rythme.")
      : isHere
        ? runtimeUi("Prochaine étape : {v0}. +4 savoirs et +1 bois après les trois exercices.", {
            v0: mentorStage(room, id, rank),
          })
        : runtimeUi("Améliorez les pupitres et les autres meubles pour accueillir davantage d’apprentis.");
  return html`<p>${academyText(dream)}</p>${stepsWithApprentice(room, id)}<p class="academy-note">${outlook}</p>${!hasStory && rank > 0 && html`<blockquote>${academyText(quotes[rank - 1]!)}</blockquote>`}
${isHere ? [storySection(view, id), personalityMarkup(room, id)] : html`<p>${runtimeUi("Son histoire se découvrira lorsqu’il rejoindra votre salle.")}</p>`}${roleLine(AcademyRules.apprenticeRole(id)!)}`;
}

// Only a mentoring series has an apprentice as its target. For other action types this gives false
// instead of looking up a picture with an unrelated id.
fillPlace("resultPicture", (_, { action: { type, target } }) => type === "mentor" && pupilArt(target));

addAcademyTab("apprentices", {
  icon: "graduation",
  // A function, so the text is looked up when the label is needed and not while the module loads.
  label: () => runtimeUi("Apprentis"),
  content: apprenticesTab,
});
