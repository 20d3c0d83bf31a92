/*
 * Shows the teacher the results of the last round, with ways on to a new round, the full report,
 * the exports or the end of the lesson. The room is read once, from the server or else from this
 * device, and then handed unchanged to the drawing code, the report and the exports. A null room
 * is allowed throughout and gives a screen with zeros and an empty ranking.
 */
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { inTime } from "../client/in-time.ts";
import { byScore, renderClassRanking } from "./class-ranking.ts";
import { quitterSalleEnseignant } from "./end-lesson.ts";
import { readHostedRoom } from "./hosted-room.ts";
import { knownLesson } from "./lesson-memory.ts";
import { afficherBilanEnseignant } from "./report-screen.ts";
import { exporterClassementPartage } from "./room-export.ts";
import { renderRoundTeams } from "./room-tables.ts";
import { resultsOf, teamsOf } from "./round-state.ts";
import { sessionChoice } from "./session-choice.ts";
import { mean } from "./session-report.ts";

/** The results of the last round. */
export async function menuResultatsEnseignant(): Promise<void> {
  // Remembered before the wait, to notice afterwards whether the teacher has gone elsewhere.
  const before = document.getElementById("classLive");
  // When the network fails, the results come from this device's copy of the lesson.
  const room = await inTime(readHostedRoom()).catch(() => knownLesson(loadData().profile.roomCode) ?? null);
  // Without this, a late answer would replace the screen opened in the meantime. If there was no
  // such element at the start, the results are shown in any case.
  if (before && !before.isConnected) return;
  showResults(room);
}

/**
 * Kept apart from the loading so that the report can come back to the same results without asking
 * the server again.
 */
const showResults = (room: RoomView | null): void =>
  renderScreen({
    title: renderUiLabel(runtimeUi("🏆 Résultats de la séance")),
    subtitle: shownName(sessionChoice().className),
    heroBadge: runtimeUi("Résultats"),
    accent: "hero-success",
    navSection: "sessions",
    backAction: quitterSalleEnseignant,
    content: html`<div class="class-page" id="classResults">${renderResults(room)}</div>`,
  });

function renderResults(room: RoomView | null): Markup {
  const pupils = room ? byScore(resultsOf(room)) : [];
  // Decides the additional column of the ranking: the team where there are teams, otherwise the
  // level.
  const hasTeams = room !== null && teamsOf(room).length > 0;
  // An empty `icon` draws none. The label is translated here, so callers pass the French source
  // text.
  const button = (label: string, action: () => unknown, kind = "mini-action-btn", icon = "") =>
    html`<button type="button" class="${kind}" ${uiActionAttrs(action)}>${icon && renderUiIcon(icon)} ${runtimeUi(label)}</button>`;
  // Unlike in `button`, the label must arrive already translated.
  const stat = (value: string | number, label: string): Markup =>
    html`<div class="stat"><span>${label}</span><strong class="num">${value}</strong></div>`;
  // The averages of an empty list are 0. The CSV and PDF buttons appear only with a room, because
  // there is nothing to export without one.
  return html`<div class="class-sums"><section class="stats">${stat(pupils.length, runtimeUi("{n|élève|élèves}", { n: pupils.length }))}
${stat(mean(pupils.map(({ score }) => score)), runtimeUi("score moyen"))}
${stat(`${mean(pupils.map(({ accuracy }) => accuracy))} %`, runtimeUi("réussite moy."))}</section>
<div class="network-actions">${button("Nouvelle manche", () => page.menuLobbyEnseignant?.(), "validate-btn", "play")}
${button("Voir le bilan", () => afficherBilanEnseignant(room, () => showResults(room)), "mini-action-btn", "chart")}
${room && html`${button("CSV", () => exporterClassementPartage("csv", room, { ofRound: true }), "mini-action-btn", "download")}${button("PDF", () => exporterClassementPartage("pdf", room, { ofRound: true }), "mini-action-btn", "printer")}`}
${button("Nouvelle séance", quitterSalleEnseignant, "text-btn")}</div></div>
<div>${renderRoundTeams(room)}</div>
<section class="info-panel"><h2>${renderUiIcon("trophy")} ${runtimeUi("Classement final")}</h2>
${renderClassRanking(pupils, { more: hasTeams ? "teamName" : "level", empty: runtimeUi("Aucun résultat") })}</section>`;
}
