// The chests that today's finished homework has added to those of the day's games.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { offer } from "../../core/page.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { bonusChestUiRows } from "./bonus-chest-ui-rows.ts";

addUiRows("bonus-chest", bonusChestUiRows);

const MOST = 5;
/** Chests that a day of games may bring without any homework. */
const USUAL = 5;

function renderBonusChestCard(): Markup {
  const { bonusChestsDate, bonusChestsEarnedToday, dailyChestDate, dailyChestCount } = viewData().settings;
  const today = getTodayKey();
  const n = Number(bonusChestsEarnedToday) || 0;
  if (bonusChestsDate !== today || n <= 0) return NOTHING;
  // The count of an earlier day stands there until the first chest of today.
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
