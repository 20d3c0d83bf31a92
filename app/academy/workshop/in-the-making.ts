// Above the exercises of an invention: its picture, the three parts with the completed ones marked, and its
// mathematical idea.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html } from "../../core/screen/markup.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyText } from "../session/academy-text.ts";
import { fillPlace } from "../session/tabs.ts";
import { creationArt } from "./creation-pictures.ts";
import { folded } from "./tab-parts.ts";

// The markers are hidden from screen readers, since the heading already announces the steps.
fillPlace("series", (view, { action: { type, target }, index, questions }) => {
  const recipe = type === "craft" && AcademyRules.theoryRecipe(target);
  return (
    recipe &&
    html`<section class="craft-making">${creationArt(target)}<div><p>${runtimeUi("Assemblage de la création")}</p>
<p class="craft-parts" aria-hidden="true">${questions.map((_, part) => html`<span class="${part < index && "is-done"} ${part === index && "is-current"}">${part < index ? renderUiIcon("check") : part + 1}</span>`)}</p></div>
${folded(view, "mathIdea", html`${renderUiIcon("hint")}${runtimeUi("L’idée mathématique")}`, html`<p>${academyText(recipe.mathIdea)}</p>`)}</section>`
  );
});
