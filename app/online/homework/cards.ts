// The cards of the homework that is left to do.

import { formatDay } from "../../core/language/format-date.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../core/look/game-icons.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { homeworkGame, homeworkSource, homeworkTitle } from "../../home/pages/homework-name.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";
import { _pendingHomeworks } from "./pending.ts";
import { lancerDevoir } from "./playing.ts";

/** In French. Other styles are not mentioned on the card. */
const STYLE_LABELS = new Map([
  ["normal", "20 questions"],
  ["endurant", "50 questions"],
  ["expert", "Mode expert"],
  ["vies", "3 vies"],
  ["contre_montre", "Contre-la-montre"],
  ["examen", "Examen"],
]);

/**
 * A title that `homeworkTitle` returns as empty is replaced by the game, and the task then says
 * what to do: "Multiplication • CM1" with "20 questions à faire". A title that is kept, such as
 * "Calculs", moves the game into the task: "Multiplication • CM1 • 20 questions".
 */
export function describeHomework(homework: StudentHomework): { title: string; task: string; progress: string } {
  const { style, minParties, partiesCount } = homework;
  // A style without a label gives "", so the task falls back to the number of games, for example
  // "3 parties à faire" for `minParties` 3.
  const styleLabel = STYLE_LABELS.has(style) ? runtimeUi(STYLE_LABELS.get(style)!) : "";
  const [title, game] = [homeworkTitle(homework), homeworkGame(homework)];
  const task = styleLabel
    ? runtimeUi("{v0} à faire", { v0: styleLabel })
    : runtimeUi("{v0} {v0|partie|parties} à faire", { v0: minParties });
  // `title` and `task` must test the same value, or the game would be shown twice or not at all.
  // The dash stands in when `formatDay` gives no text for the deadline.
  return {
    title: title || game,
    task: title ? [game, styleLabel].filter(Boolean).join(" • ") : task,
    progress: runtimeUi("{source} • {done}/{total} {total|partie|parties} • Avant le {deadline}", {
      source: homeworkSource(homework),
      done: partiesCount,
      total: minParties,
      deadline: formatDay(homework.deadline, { day: "numeric", month: "short" }) || "—",
    }),
  };
}

/**
 * `_pendingHomeworks` already counts unsent games, so a card moves on before the server has the
 * result. With 1 of 3 games played the bar is 33.3% wide; the cap of 100 keeps it inside its track
 * if more games were played than required. An empty list gives empty markup.
 */
export function renderHomeworkCards(): Markup {
  const data = viewData();
  return html`${_pendingHomeworks().map((homework) => {
    const { id, operation, niveau, style, partiesCount, minParties, sourceType } = homework;
    const { title, task, progress } = describeHomework(homework);
    const share = Math.min((100 * partiesCount) / minParties, 100);
    return html`<button type="button" class="card homework-card" ${uiActionAttrs(() => lancerDevoir(id, operation, niveau, style))}>${renderGameIcon(sourceType === "family" ? "homework" : "classroom", "", data)}
<span class="card-title">${title}</span><span>${task} — ${progress}</span>
<span class="homework-count ${partiesCount > 0 && "is-begun"}" aria-hidden="true"><span class="tally" style="--of:${minParties}"><span style="inline-size:${share}%"></span></span>${partiesCount}/${minParties}</span></button>`;
  })}`;
}

// Takes the place of the empty placeholder in pending.ts. Importing that module above makes its
// `offer` run first.
offer({ renderHomeworkCards });
