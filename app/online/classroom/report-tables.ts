// Parts of a session report that look the same on the page and on paper.

import { formatReponse } from "../../core/language/answer-text.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { dataTable } from "../../core/screen/data-table.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { spelledOut, withPowers } from "../../game/questions/question-layout.ts";
import type { RoomScore, WrongAnswer } from "../../rules/replies/room-replies.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import type { PupilErrors, TeacherReport } from "./session-report.ts";

/** The question as the pupils read it. */
export const askedText = (question: string): string => spelledOut(presentClassicText(question));

/**
 * Describes one column for renderTable. Row types may differ per table, since a cell is reached
 * only through `value`.
 */
export interface Column<Row> {
  /**
   * Pass the French source text here: renderTable sends it through runtimeUi, so a text that is
   * already translated would be looked up a second time.
   */
  label: string;
  isNumber?: boolean;
  /**
   * `place` is the zero-based position in the rows given to renderTable, so a displayed position
   * needs `place + 1`.
   */
  value: (row: Row, place: number) => Markup | string | number;
}

export function renderTable<Row>(rows: readonly Row[], columns: readonly Column<Row>[], empty: string): Markup {
  // Without `isNumber` the spread adds no key at all, instead of one set to undefined.
  const heads = columns.map(({ label, isNumber }) => ({ title: runtimeUi(label), ...(isNumber && { isNumber }) }));
  return dataTable(
    heads,
    rows.map((row, i) => columns.map(({ value }) => value(row, i))),
    { empty },
  );
}

/**
 * A missing or zero rank falls back to the position in the list: the third row without a rank
 * shows 3.
 */
const rank: Column<RoomScore> = { label: "#", value: ({ rank }, i) => rank || i + 1 };
/**
 * The fallbacks use `||`, so an empty name counts as missing and becomes a dash, while a missing
 * score or accuracy becomes 0.
 */
const pupil: readonly Column<RoomScore>[] = [
  { label: "Élève", value: ({ studentName }) => shownName(studentName || "—") },
  { label: "Équipe", value: ({ teamName }) => shownName(teamName || "—") },
  { label: "Score", isNumber: true, value: ({ score }) => score || 0 },
  { label: "Réussite", isNumber: true, value: ({ accuracy }) => `${accuracy || 0} %` },
];

/** Shows a dash when the list is empty. */
export const renderPupilTable = (
  report: Pick<TeacherReport, "topStudents" | "studentsNeedingHelp" | "participantCount">,
  which: "topStudents" | "studentsNeedingHelp",
): Markup =>
  renderTable(
    report[which],
    which === "topStudents" ? [rank, ...pupil] : pupil,
    report.participantCount ? "—" : runtimeUi("Aucune donnée disponible."),
  );

/** Pupils' devices send the typed answer as a text with a decimal point: "6.6" for 6,6. */
export const answerText = (answer: string): string =>
  formatReponse(/^-?\d+\.\d+$/.test(answer) ? Number(answer) : answer);

/**
 * Both answers go through answerText, so that the given and the expected number are written alike:
 * "6.6" becomes the number 6.6 before it is formatted, whereas "12" stays a text.
 */
const oneError = ({ question, given, expected }: WrongAnswer): Markup =>
  html`${withPowers(askedText(question))} → ${answerText(given)} <small>(${runtimeUi("attendu {expected}", { expected: answerText(expected) })})</small>`;

export const renderErrors = (pupils: readonly PupilErrors[]): Markup =>
  renderTable(
    pupils,
    [
      // The column is narrow, and "Léa 2" would be cut in two.
      { label: "Élève", value: ({ studentName }) => shownName(studentName).replace(/ (?=\d+$)/, "\u00a0") },
      { label: "Réussite", isNumber: true, value: ({ accuracy }) => `${accuracy} %` },
      {
        label: "Erreurs",
        // Each error but the last is followed by a dot: with three errors, those at places 0 and 1
        // get one and place 2 gets none.
        value: ({ errors }) =>
          html`${errors.map((error, i) => html`<span class="class-error">${oneError(error)}${i < errors.length - 1 && " ·"}</span> `)}`,
      },
    ],
    "",
  );
