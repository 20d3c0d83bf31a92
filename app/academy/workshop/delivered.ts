// The workshop's part of the results page: the invention made, or the visitor's story after the delivery.

import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { visitorArt } from "../session/academy-pictures.ts";
import { academyText } from "../session/academy-text.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { creationArt } from "./creation-pictures.ts";

// Picks the picture by the type of the finished action, because `target` means something else for
// each: a recipe, an order, a commission or a contract. Each target must be known to the rules,
// since the lookups are not checked.
fillPlace("resultPicture", (_, { action: { type, target } }) => {
  const { commission } = AcademyRules.WORKSHOP;
  if (type === "craft") return creationArt(target);
  if (type === "order") return visitorArt(AcademyRules.order(target)!.id);
  if (type === "deliverCommission") return visitorArt(commission(target)!.visitorId);
  // For any other action this is false, so the workshop adds no picture.
  return type === "deliverTheory" && visitorArt(AcademyRules.theoryContract(target)!.visitorId);
});

fillPlace("resultStory", ({ room }, { action: { type, target } }) => {
  if (type === "craft") return crafted(room, target);
  if (type === "deliverTheory") return contractStory(room, target);
  if (type !== "deliverCommission") return;
  // The chosen solution is read back from the room, as only the type and target are taken from the
  // action here. Without a choice there is no story.
  const { selectedChoice } = AcademyRules.workshopStatus(room).commissions.find(({ id }) => id === target)!;
  return selectedChoice && story(selectedChoice.after);
});

type Room = AcademyView["room"];

const story = (after: string): Fragment => html`<p class="workshop-after">${quoted(academyText(after))}</p>`;

function crafted(room: Room, target: string): Fragment {
  const { recipes, assemblies } = AcademyRules.workshopStatus(room);
  const made = [...recipes, ...assemblies].find(({ id }) => id === target)!;
  // A rank is new only at the very creation that reaches a threshold. If `mastery` were [1, 3, 6],
  // the third creation would show the star and the fourth would not.
  const isNewRank = made.mastery.includes(made.crafted);
  // Ranks count from 1 and the names from 0, so rank 2 takes `masteryNames[1]`.
  return html`<p>${runtimeUi("En réserve : {v0}", { v0: made.stock })}</p>${isNewRank && html`<p class="chip is-lit">${renderUiIcon("star")}${runtimeUi("Nouveau palier : {v0}", { v0: academyText(made.masteryNames[made.masteryRank - 1]!) })}</p>`}`;
}

/** The last contract of a chapter also shows the end of the chapter. */
function contractStory(room: Room, target: string): Fragment {
  const { contracts, chapters } = AcademyRules.workshopStatus(room);
  const { after, chapterId } = contracts.find(({ id }) => id === target)!;
  const { complete, contractIds, displayReward, outro } = chapters.find(({ id }) => id === chapterId)!;
  // Both conditions are needed: the chapter must be complete, and this contract must be the last
  // in its list. An earlier contract of a completed chapter shows only its own story.
  const isLast = complete && contractIds.at(-1) === target;
  return html`${story(after)}${isLast && html`<section class="notice">${renderUiIcon("star")}<div><strong>${academyText(displayReward)}</strong><p>${academyText(outro)}</p></div></section>`}`;
}
