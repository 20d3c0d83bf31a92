// Exports the ranking of a room as a file, or prints it.

import { APP_VERSION } from "../../core/device.ts";
import { formatDay } from "../../core/language/format-date.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { printHtmlDocument } from "../../core/screen/report.ts";
import { downloadTextFile } from "../../core/sharing/sharing.ts";
import type { RoomPayload, RoomScore, TeamScore } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { type Column, renderTable } from "./report-tables.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { latestRound, resultsOf } from "./round-state.ts";

/** Without this byte order mark, spreadsheet programs show accents wrongly. */
const MARK = "\ufeff";

/**
 * The room with the results of its last round only. Its ranking also contains games that pupils have played by themselves
 * since.
 */
function lastRoundOf(room: RoomPayload): RoomPayload {
  // During a round, or before any has left details, the room is returned unchanged.
  if (!room.latestRoundDetails || room.currentRound) return room;
  const updatedAt = room.latestRoundDetails.finishedAt ?? "";
  // The results get the finishing time of the round as their `updatedAt`, or "" if it isn't known.
  // The spreads make copies, so the room that the page is showing isn't altered.
  const players = resultsOf(room).map((result) => ({ ...result, updatedAt }));
  return { ...room, leaderboard: { players, teams: latestRound(room)?.teamTotals ?? [] } };
}

/** `shown` is the room as the page knows it, for the case that the server does not answer. */
export async function exporterClassementPartage(
  format: "csv" | "pdf" | "json",
  shown: RoomPayload,
  { ofRound = false } = {},
): Promise<void> {
  // A failed request becomes null, so the export goes on with what the page knows.
  const sent = await RoomClient.exportSharedRoomData(getRoomApiProfile()).catch(() => null);
  // An answer without a room counts as no answer. The substitute has a `room` and an `exportedAt`
  // as well, so the code below needn't know where the data came from.
  const data = sent?.room ? sent : { room: shown, exportedAt: new Date().toISOString() };
  const room = ofRound ? lastRoundOf(data.room) : data.room;
  if (format === "pdf") {
    await exporterClassementPdf(room);
    return;
  }
  // The first ten characters of the ISO time are the day in UTC, which gives a name such as
  // classement-AB23CD45-2026-03-10.csv.
  const name = `classement-${room.roomCode || "salle"}-${new Date().toISOString().slice(0, 10)}.${format}`;
  // `room` goes into the CSV, while the JSON file holds `data` with its time of export.
  if (format === "csv") downloadTextFile(name, MARK + RoomClient.leaderboardToCsv(room), "text/csv;charset=utf-8");
  else downloadTextFile(name, JSON.stringify(data, null, 2), "application/json;charset=utf-8");
}

/**
 * Shared by both tables of the sheet, so it may read only fields that pupils and teams have in
 * common.
 */
const score: Column<RoomScore | TeamScore>[] = [
  { label: "Score", isNumber: true, value: ({ score }) => score || 0 },
  { label: "Réussite", isNumber: true, value: ({ accuracy }) => `${accuracy || 0} %` },
];

/**
 * renderSheet is a function declaration and can be called above its body. It reads `name`, `date`,
 * `players` and `teams`, which must therefore be set before the return.
 */
function exporterClassementPdf(room: RoomPayload): Promise<boolean> {
  const name = shownName(room.roomName || room.roomCode) || runtimeUi("Salle");
  const date = formatDay(new Date(), { dateStyle: "long" });
  const { players, teams } = room.leaderboard;
  return printHtmlDocument(runtimeUi("Classement {v0} - {v1}", { v0: name, v1: date }), renderSheet());

  function renderSheet(): Markup {
    // A missing or zero rank is printed as a dash, not replaced by the position as in the table of
    // the report. The type asks only for `rank`, so the column fits pupils and teams.
    const rank = { label: "#", value: ({ rank }: { rank: number }) => rank || "—" };
    // The spread groups come out in the order rank, pupil, team, score, accuracy, level.
    const perPupil = renderTable<RoomScore>(
      players,
      [
        ...[rank, { label: "Élève", value: ({ studentName }: RoomScore) => shownName(studentName || "—") }],
        ...[{ label: "Équipe", value: ({ teamName }: RoomScore) => shownName(teamName) }, ...score],
        { label: "Niveau", value: ({ level }) => (level ? getLevelLabel(level) : "") },
      ],
      runtimeUi("Aucun score enregistré."),
    );
    // No text for an empty table is needed, because this one is printed only when there are at
    // least two teams.
    const perTeam = renderTable<TeamScore>(
      teams,
      [
        ...[rank, { label: "Équipe", value: ({ teamName }: TeamScore) => shownName(teamName) }, ...score],
        { label: "Joueurs", isNumber: true, value: ({ players }) => players },
      ],
      "",
    );
    return html`<h1>${runtimeUi("Classement")} — ${name}</h1><p class="meta">${shownName(room.className)} • ${date}</p>
<h2>${runtimeUi("Classement individuel")}</h2>${perPupil}
${teams.length > 1 && html`<h2>${runtimeUi("Classement par équipe")}</h2>${perTeam}`}
<p class="meta">${runtimeUi("Exporté depuis Tallyfox — {version} • Quorvane", { version: APP_VERSION })}</p>`;
  }
}
