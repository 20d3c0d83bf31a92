// Two short messages above the home screen after the start: the player has been away for days, or objectives of the day are
// open.

import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { viewData } from "../../core/record/storage.ts";
import { standingOn } from "../../core/record/streak-days.ts";
import { currentStreak } from "../../core/record/streaks.ts";
import { pruneUiActions, uiActionAttrs } from "../../core/screen/actions.ts";
import { announce } from "../../core/screen/announcer.ts";
import { html } from "../../core/screen/markup.ts";
import { getDailyObjectives } from "../../game/progress/challenges.ts";
import { isPlayerHomeShown } from "./quiet-moment.ts";

interface Reminder {
  icon: UiIconName;
  text: string;
  closeLabel: string;
  /** Milliseconds until the message appears, and for how long it stays. */
  after: number;
  stays: number;
}

/** After this many days, a player gets no reminder. */
const FORGOTTEN_DAYS = 30;

export function checkInAppReminders(): void {
  const data = viewData();
  if (data.settings.notificationsEnabled === false) return;
  const { missed = 0 } = standingOn(data.stats, toLocalDateString(new Date())) ?? {};
  const daysAway = missed + 1;
  if (daysAway >= 2 && daysAway < FORGOTTEN_DAYS)
    remind({
      icon: "flame",
      text: sentences(
        runtimeUi("Tu n’as pas joué depuis {v0} {v0|jour|jours} !", { v0: daysAway }),
        // The streak may still be saved by a freeze.
        currentStreak(data.stats) > 0 ? runtimeUi("Ta série est en danger.") : "",
      ),
      closeLabel: runtimeUi("Fermer le rappel"),
      after: 1500,
      stays: 8000,
    });

  const objectives = getDailyObjectives(data);
  const done = objectives.filter(({ completed }) => completed).length;
  if (done < objectives.length)
    remind({
      icon: "target",
      text: runtimeUi("Objectifs du jour : {v0}/{v1} complétés.", { v0: done, v1: objectives.length }),
      closeLabel: runtimeUi("Fermer les objectifs du jour"),
      after: 3000,
      stays: 6000,
    });
}

/** The message is part of the screen, so the next screen removes it. */
function remind({ icon, text, closeLabel, after, stays }: Reminder): void {
  setTimeout(() => {
    // A player who has already opened another screen needs no reminder.
    if (!isPlayerHomeShown()) return;
    const app = document.getElementById("app")!;
    const close = () => {
      banner.remove();
      pruneUiActions();
    };
    app.insertAdjacentHTML(
      "afterbegin",
      html`<div class="toast reminder">${renderUiIcon(icon)}<p>${text}</p><button type="button" class="icon-btn" aria-label="${closeLabel}" ${uiActionAttrs(close)}>${renderUiIcon("close")}</button></div>`
        .markup,
    );
    const banner = app.firstElementChild!;
    announce(text);
    setTimeout(close, stays);
  }, after);
}
