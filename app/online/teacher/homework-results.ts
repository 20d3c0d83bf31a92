// The results of one homework: who has finished it, and how well.
import { formatDay } from "../../core/language/format-date.ts";
import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, type UiIconName } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { html } from "../../core/screen/markup.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import { homeworkSuccess } from "../../rules/homework-success.ts";
import type { ClassReplies, HomeworkResult } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import "../family/neighbours.ts";
import { type Column, sortableTable } from "./sortable-table.ts";
import { successBar } from "./success-bar.ts";
import { drawTeacherScreen, teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Loads before it draws, so the previous screen stays until the results are there. On failure only
 * the message appears.
 */
export async function voirResultatsDevoir(
  homeworkId: string,
  context: "teacher" | "family" = "teacher",
): Promise<void> {
  const { ask, isCurrent } = teacherRequest();
  try {
    const results = await ask((id, token) => RoomClient.fetchHomeworkResults(ONLINE_SERVER_URL, id, token, homeworkId));
    // Results that arrive after the teacher has gone elsewhere are dropped, so they do not replace
    // the newer screen.
    if (isCurrent()) drawResults(results, context);
  } catch (error) {
    tellFailure(error, runtimeUi("Erreur"));
  }
}

/**
 * The number sorts the column and is also written to `data-state` for styling: 0 is not begun, 1
 * is begun, 2 is finished. Renumbering affects both uses.
 */
type State = readonly [order: number, icon: UiIconName, label: string];

/** After the deadline, unfinished homework is no longer in progress. */
function stateOf({ completed, partiesCount }: HomeworkResult, isOver: boolean): State {
  // Tested first, so finished homework stays "Terminé" after the deadline. For the rest, a single
  // game played is enough to count as begun.
  if (completed) return [2, "check-circle", runtimeUi("Terminé")];
  return partiesCount > 0
    ? [1, "clock", isOver ? runtimeUi("Pas terminé") : runtimeUi("En cours")]
    : [0, "minus", isOver ? runtimeUi("Pas fait") : runtimeUi("Non commencé")];
}

/** Replaces "1/1 enfant (100%)" when the homework is for a single child. */
export const successOrToDo = (success: number | null | undefined): string =>
  typeof success === "number" ? runtimeUi("Réussite {pct}%", { pct: success }) : runtimeUi("À faire");

/**
 * The success counts only once the homework is complete. A child who has played some of the games
 * still gets "À faire".
 */
const childDone = ({ completed, parties }: HomeworkResult): string =>
  successOrToDo(completed ? homeworkSuccess(parties) : undefined);

function drawResults(
  { homework, students }: ClassReplies["GET /api/homework/results"],
  context: "teacher" | "family",
): void {
  // The cast adds `classId`, which the type of the reply does not declare. The back button needs
  // it to reopen the right list.
  const { classId, title, operation, niveau, minParties, deadline } = homework as typeof homework & { classId: string };
  const isFamily = context === "family";
  // Compared with the clock of this device. An unreadable deadline gives NaN, for which the
  // comparison is false, so the homework counts as still running.
  const isOver = Date.parse(deadline) < Date.now();
  const done = students.filter(({ completed }) => completed).length;
  const pct = percentOf(done, students.length);
  // In each column `order` gives the raw value to sort by and `cell` gives what is shown. They are
  // separate because the shown text often sorts wrongly.
  const columns: Column<HomeworkResult>[] = [
    {
      title: isFamily ? runtimeUi("Enfant") : runtimeUi("Élève"),
      kind: "is-name",
      order: ({ playerName }) => playerName,
      cell: ({ playerName }) => html`<strong>${playerName || runtimeUi("Inconnu")}</strong>`,
    },
    {
      title: runtimeUi("État"),
      // Sorts by progress and not by the alphabet of the translated labels.
      order: (result) => stateOf(result, isOver)[0],
      cell(result) {
        const [order, icon, label] = stateOf(result, isOver);
        return html`<span class="teacher-state" data-state="${order}">${renderUiIcon(icon)} ${label}</span>`;
      },
    },
    {
      title: runtimeUi("Parties"),
      order: ({ partiesCount }) => partiesCount,
      cell: ({ partiesCount }) => html`<span class="num">${partiesCount}/${minParties}</span>`,
    },
    {
      title: runtimeUi("Réussite"),
      // Pupils without a success get -1, which places them below a real success of 0.
      order: (result) => homeworkSuccess(result.parties) ?? -1,
      cell(result) {
        const success = homeworkSuccess(result.parties);
        // Compared with `undefined` and not tested for truth, so a success of 0 still gets its
        // bar.
        return success === undefined ? "–" : successBar(success);
      },
    },
    {
      title: runtimeUi("Meilleur score"),
      kind: "is-extra",
      order: ({ bestScore }) => bestScore,
      // Without a game there is no score to speak of, so a dash is shown instead of "0 pts".
      cell: ({ bestScore, partiesCount }) => (partiesCount > 0 ? runtimeUi("{score} pts", { score: bestScore }) : "–"),
    },
    {
      title: runtimeUi("Dernière partie"),
      kind: "is-extra",
      // Takes the last entry as the latest game, which relies on the games being in order of time.
      // With no games the key is an empty text. The full date is the key because the shown day and
      // month would not sort by time.
      order: ({ parties }) => parties.at(-1)?.date ?? "",
      cell: ({ parties }) => formatDay(parties.at(-1)?.date, { day: "numeric", month: "short" }) || "–",
    },
  ];
  const summary = { done, count: students.length, pct };
  // Set only for a family with exactly one child. The child's own result then replaces the
  // percentage in the badge and the count in the summary, and the bar is left out. A class with
  // one pupil keeps the counts.
  const onlyChild = isFamily && students.length === 1 ? students[0] : undefined;
  drawTeacherScreen(
    {
      title: html`${renderUiIcon("book")} ${title}`,
      subtitle: runtimeUi("{v0} • {v1} • Avant le {v2}", {
        v0: getLevelLabel(niveau),
        v1: getOperationLabel(operation),
        v2: formatDay(deadline, { day: "numeric", month: "long", year: "numeric" }),
      }),
      heroBadge: onlyChild ? childDone(onlyChild) : runtimeUi("{v0}% complété", { v0: pct }),
      // Passes the context on, so a parent returns to the family's list and not to the teacher's
      // version.
      backAction: () => page.menuDevoirsClasse?.(classId, context),
      ...(isFamily && { navSection: "homeworks" as const }),
    },
    html`<section class="info-panel"><h2>${runtimeUi("Résumé")}</h2>
<p class="teacher-summary">${
      onlyChild
        ? childDone(onlyChild)
        : isFamily
          ? runtimeUi("{done} / {count} {count|enfant|enfants} {done|a|ont} terminé ({pct}%)", summary)
          : runtimeUi("{done} / {count} {count|élève|élèves} {done|a|ont} terminé ({pct}%)", summary)
    } • ${runtimeUi("{n} {n|partie demandée|parties demandées}", { n: minParties })}</p>
${!onlyChild && html`<div class="bar"><span style="inline-size:${pct}%"></span></div>`}</section>
<section class="info-panel teacher-pupils">${sortableTable(runtimeUi("Résumé"), columns, students)}</section>`,
  );
}
