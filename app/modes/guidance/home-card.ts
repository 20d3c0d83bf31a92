// The card of the daily practice on the home page.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { hubButton } from "../../home/pages/hub-kit.ts";
import { STEPS, storedPlan } from "./daily-plan.ts";
import { homeCardRows } from "./home-card-ui-rows.ts";
import "../neighbours.ts";

// Runs when the module is loaded, so the rows are registered before the card is first drawn.
addUiRows("dailyCard", homeCardRows);

export function renderDailyPracticeHomeCard(data: SavedData): Markup {
  // Without a stored plan the count is 0, which gives the same card as a plan with no completed
  // step.
  const done = storedPlan(data)?.completed.length ?? 0;
  const isOver = done === STEPS.length;
  const text = isOver
    ? runtimeUi("Votre parcours du jour est terminé. Retrouvez votre bilan.")
    : runtimeUi("Deux petites séries de cinq calculs, sans chronomètre.") +
      (done ? runtimeUi(" La première étape est enregistrée.") : "");
  // The order of the tests matters: a finished plan also has a non-zero count, so it must be ruled
  // out before "Reprendre".
  const label = isOver
    ? runtimeUi("Voir mon bilan")
    : done
      ? runtimeUi("Reprendre mon parcours")
      : runtimeUi("Découvrir mon parcours");
  // The menu is looked up on `page` at the click, not while drawing, and nothing happens if no
  // module has offered it.
  return html`<section class="info-panel hub-line"><div><p class="panel-kicker">${runtimeUi("À votre rythme")}</p>
<h2>${runtimeUi("5 minutes pour progresser")}</h2><p class="panel-desc">${text}</p></div>
${hubButton(html`${renderUiIcon(isOver ? "check-circle" : "play")}${label}`, () => page.menuDailyPractice?.())}</section>`;
}

offer({ renderDailyPracticeHomeCard });
