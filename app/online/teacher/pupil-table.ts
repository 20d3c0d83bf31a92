// The pupils of a class and their week, to be sorted by what worries.
import { formatDay } from "../../core/language/format-date.ts";
import { labelled } from "../../core/language/joined-texts.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { retirerEleve } from "./add-pupils.ts";
import type { PupilWeek } from "./class-week.ts";
import { demanderResetCodeEleve } from "./help-code.ts";
import { menuProgressEleve } from "./progress-screen.ts";
import { type Column, sortableTable } from "./sortable-table.ts";
import { successBar } from "./success-bar.ts";

/** After all those who have a number. */
const NOBODY_KNOWS = 1000;

/**
 * Draws the table from one PupilWeek per pupil, in the given order until a column head is pressed.
 * While isWaiting is true, the columns of figures hold placeholders, but names, last activity and
 * tools already work, because they need only the pupil.
 */
export function pupilTable(classId: string, weeks: readonly PupilWeek[], isWaiting: boolean): Markup {
  const soon = html`<span class="teacher-soon"></span>`;
  // Wraps the cells that need progress. Waiting comes first, so a dash appears only after loading,
  // for a pupil whose progress is missing. The cell function itself therefore runs only when
  // progress is there.
  const shown = (cell: (week: PupilWeek) => Markup | string) => (week: PupilWeek) =>
    isWaiting ? soon : week.progress ? cell(week) : "–";
  const columns: Column<PupilWeek>[] = [
    {
      title: runtimeUi("Élève"),
      kind: "is-name",
      order: ({ pupil }) => pupil.playerName,
      // Passing classId lets the progress screen lead back to this class and offer personal
      // homework.
      cell: ({ pupil: { playerId, playerName, level, xp } }) =>
        html`<button type="button" class="teacher-opens" ${uiActionAttrs(() => menuProgressEleve(playerId, classId))}><strong>${playerName || runtimeUi("Inconnu")}</strong><span class="num">${runtimeUi("Niv. {level} • {xp} XP", { level: level || 1, xp: xp || 0 })}</span></button>`,
    },
    {
      title: runtimeUi("7 derniers jours"),
      // days holds one flag per day, so a week with play on two days sorts as 2, whichever days
      // they were.
      order: ({ days }) => days.filter(Boolean).length,
      cell: shown(({ days }) => {
        // The same sentence serves as tooltip and as label, because the row of marks has no text
        // of its own.
        const label = runtimeUi("{v0} {v0|jour|jours} de jeu sur {v1}", {
          v0: days.filter(Boolean).length,
          v1: days.length,
        });
        return html`<span class="teacher-days" role="img" aria-label="${label}" title="${label}">${days.map((played) => html`<i class="${played && "is-played"}"></i>`)}</span>`;
      }),
    },
    {
      title: runtimeUi("Réussite"),
      // Percentages stay far below 1000, so 45, 80 and unknown sort in that order and the weakest
      // pupils come first. The ?? keeps a success of 0 as a real result. A || would move that
      // pupil to the end.
      order: ({ success }) => success ?? NOBODY_KNOWS,
      cell: shown(({ success }) => (success === undefined ? "–" : successBar(success))),
    },
    {
      title: runtimeUi("À travailler"),
      order: ({ weakness }) => weakness?.pct ?? NOBODY_KNOWS,
      cell: shown(({ weakness }) =>
        weakness ? html`${getOperationLabel(weakness.operation)} <small class="num">${weakness.pct} %</small>` : "–",
      ),
    },
    {
      title: runtimeUi("Dernière activité"),
      kind: "is-extra",
      // Sorts by the stored date, since the shown day and short month would sort as words.
      order: ({ pupil }) => pupil.lastPlayedDate || "",
      cell: ({ pupil }) => formatDay(pupil.lastPlayedDate, { day: "numeric", month: "short" }) || "–",
    },
    { title: "", kind: "is-tools", cell: ({ pupil }) => pupilTools(classId, pupil) },
  ];
  return html`<section class="info-panel teacher-pupils"><h2>${runtimeUi("Les élèves")}</h2>${sortableTable(runtimeUi("Les élèves"), columns, weeks)}</section>`;
}

function pupilTools(classId: string, { playerId, playerName, canHelpRecovery }: PupilWeek["pupil"]): Markup {
  // The icons repeat in every row, so the spoken label adds the player's name to tell them apart.
  // stopPropagation keeps the click from reaching handlers on elements around the button.
  const button = (icon: UiIconName, label: string, act: () => unknown) =>
    html`<button type="button" class="icon-btn" title="${label}" aria-label="${labelled(label, playerName)}" ${uiActionAttrs(act, { stopPropagation: true })}>${renderUiIcon(icon)}</button>`;
  return html`${canHelpRecovery && button("key", runtimeUi("Aider à récupérer le compte"), () => demanderResetCodeEleve(classId, playerId, playerName))}
${button("trash", runtimeUi("Retirer de la classe"), () => retirerEleve(classId, playerId, playerName))}`;
}
