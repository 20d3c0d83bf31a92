// Shows the chests that finished homework has added to today's limit.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { offer } from "../../core/page.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { bonusChestUiRows } from "./bonus-chest-ui-rows.ts";

addUiRows("bonus-chest", bonusChestUiRows);

const MOST = 5;
/** The number of chests per day without homework. */
const USUAL = 5;

function renderBonusChestCard(): Markup {
  const { bonusChestsDate, bonusChestsEarnedToday, dailyChestDate, dailyChestCount } = viewData().settings;
  const today = getTodayKey();
  const n = Number(bonusChestsEarnedToday) || 0;
  if (bonusChestsDate !== today || n <= 0) return NOTHING;
  // `dailyChestCount` belongs to an earlier day until the first chest of today.
  const opened = (dailyChestDate === today && Number(dailyChestCount)) || 0;
  const outlook =
    n < MOST
      ? runtimeUi("+{n} {n|possible|possibles} en faisant d'autres devoirs aujourd'hui.", { n: MOST - n })
      : runtimeUi("Cap journalier atteint — bravo !");
  return html`<section class="card bonus-chests" aria-label="${runtimeUi("Bonus coffres devoirs")}">${renderGameIcon("trophy")}
<strong class="card-title">${runtimeUi("{n} {n|coffre bonus débloqué|coffres bonus débloqués}", { n })}</strong>
<span>${runtimeUi("{outlook} ({opened}/{limit} coffres ouverts)", { outlook, opened, limit: USUAL + n })}</span></section>`;
}

offer({ renderBonusChestCard });
