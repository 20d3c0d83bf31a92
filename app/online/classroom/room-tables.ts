// The parts of the room's table: who is there, who leads, and the rounds so far.

import { formatIsoDate } from "../../core/language/format-date.ts";
import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { type Choice, selectList } from "../../core/screen/select-field.ts";
import {
  OUT_OF_TIME,
  type RoomPresence,
  type RoomScore,
  type RoomView,
  type RoundSummary,
  type TeamScore,
} from "../../rules/replies/room-replies.ts";
import { type Column, renderTable } from "./report-tables.ts";
import { appliquerFiltresSalle, type RoomFilters } from "./room-view.ts";
import { teamsOf } from "./round-state.ts";

/**
 * The order of the keys matters: `renderLiveSection` offers the first eight, `connected` to
 * `left`, as status filters. A key inserted among them pushes `left` out of the choices. The texts
 * stay in French here and are looked up only when `teacherStatusUi` shows them.
 */
const STATUSES: Readonly<Record<string, string>> = {
  connected: "Connecté",
  host: "Hôte",
  playing: "En partie",
  playing_round: "Dans la manche",
  finished: "Terminé",
  finished_round: "Manche terminée",
  idle: "Inactif",
  left: "Parti",
  [OUT_OF_TIME]: "Limite de temps atteinte",
  pending: "En attente",
  active: "En cours",
  // This program's own server does not send the following ones.
  disconnected: "Déconnecté",
  waiting: "En attente",
  scheduled: "Programmé",
  countdown: "Compte à rebours",
  ended: "Terminé",
  complete: "Terminé",
  closed: "Fermé",
  cancelled: "Annulé",
};

/** An unknown status is shown as it is. */
const teacherStatusUi = (status: string): string => runtimeUi(STATUSES[status] ?? status);

/**
 * An entry must pass all three tests, and "all" switches a test off. For the role, "teacher" keeps
 * teachers and "student" keeps the others, while any other value, such as "all", keeps both. The
 * order of the entries is kept.
 */
const filterParticipants = (
  participants: readonly RoomPresence[],
  { team, status, role }: RoomFilters,
): RoomPresence[] =>
  participants.filter(
    (entry) =>
      (team === "all" || entry.teamName === team) &&
      (status === "all" || entry.status === status) &&
      (role === "teacher" ? entry.isTeacher : role !== "student" || !entry.isTeacher),
  );

/**
 * The title is looked up in the reader's language here, so callers pass the French text, whereas
 * the content must arrive ready to show.
 */
export const panel = (title: string, content: Fragment): Markup =>
  html`<section class="info-panel"><h2>${runtimeUi(title)}</h2>${content}</section>`;

/**
 * The fields that player rows and team rows have in common, so that the same column objects serve
 * both kinds of table.
 */
type Ranked = { rank: number; score: number; accuracy: number };
/**
 * The rank is read from the row, not counted from its position, so a filtered table keeps the
 * ranks of the full list.
 */
const rank: Column<Ranked> = { label: "#", value: (row) => row.rank };
/**
 * The order is relied on: the team tables take `points[0]` for the score and `points[1]` for the
 * accuracy, to put the number of players between them. The accuracy is already a percentage: 85 is
 * shown as "85 %".
 */
const points: readonly Column<Ranked>[] = [
  { label: "Score", isNumber: true, value: ({ score }) => score },
  { label: "Réussite", isNumber: true, value: ({ accuracy }) => `${accuracy} %` },
];

const updated: Column<{ updatedAt?: string }> = { label: "Maj", value: ({ updatedAt }) => formatIsoDate(updatedAt) };

/**
 * The team filter narrows both tables, but status and role narrow only the presence table, since a
 * score has neither. The button calls `appliquerFiltresSalle`, which opens the room screen again
 * with a notice.
 */
export function renderLiveSection(room: RoomView, filters: RoomFilters): Markup {
  // A room without named teams still offers two default names. They serve only as choices of the
  // filter and add no rows to the tables.
  const teams = room.teams.length ? room.teams : ["Équipe 1", "Équipe 2"];
  // Each list starts with "all", the value that switches its filter off and that `getRoomFilters`
  // also falls back to. The ids must stay the same as the ones `getRoomFilters` looks up.
  const select = (id: string, all: string, value: string, options: readonly Choice[]) =>
    selectList({ id, label: runtimeUi(all), value, options: [["all", runtimeUi(all)], ...options] });
  // Object keys keep the order in which they are written, so this takes the statuses from
  // `connected` to `left` and leaves out the later ones.
  const statuses = Object.keys(STATUSES).slice(0, 8);
  // Only the rows are filtered, not their ranks: if the best player of the chosen team is fifth in
  // the room, the table starts with 5.
  const players = room.leaderboard.players.filter(
    ({ teamName }) => filters.team === "all" || teamName === filters.team,
  );
  // The role column shows nothing but this icon, so the label is what tells the role in words.
  const icon = (isTeacher: boolean) =>
    isTeacher
      ? renderUiIcon("teacher", { label: runtimeUi("Enseignant") })
      : renderUiIcon("profile", { label: runtimeUi("Élève") });
  // Cells without a value get a fallback: a teacher's team is a dash whatever `teamName` holds, an
  // empty status reads as connected, a missing last score as 0 and a missing level as a dash.
  return html`${panel(
    "Présence live",
    html`<div class="class-filters">${select(
      "roomFilterTeam",
      "Toutes les équipes",
      filters.team,
      teams.map((team) => [team, shownName(team)]),
    )}
${select(
  "roomFilterStatus",
  "Tous les statuts",
  filters.status,
  statuses.map((status) => [status, teacherStatusUi(status)]),
)}
${select("roomFilterRole", "Tous les rôles", filters.role, [
  ["teacher", runtimeUi("Enseignant")],
  ["student", runtimeUi("Élèves")],
])}
<button type="button" class="mini-action-btn" ${uiActionAttrs(appliquerFiltresSalle)}>${runtimeUi("Filtrer")}</button></div>
${renderTable<RoomPresence>(
  filterParticipants(room.presence, filters),
  [
    { label: "Rôle", value: ({ isTeacher }) => icon(isTeacher) },
    { label: "Participant", value: ({ studentName }) => shownName(studentName) },
    { label: "Équipe", value: ({ isTeacher, teamName }) => (isTeacher ? "—" : shownName(teamName)) },
    { label: "Statut", value: ({ status }) => teacherStatusUi(status || "connected") },
    { label: "Dernier score", isNumber: true, value: ({ lastScore }) => lastScore || 0 },
    updated,
  ],
  runtimeUi("Aucune présence détectée pour ces filtres."),
)}`,
  )}
${panel(
  "Classement joueurs",
  renderTable<RoomScore>(
    players,
    [
      rank,
      { label: "Élève", value: ({ studentName }) => shownName(studentName) },
      { label: "Équipe", value: ({ teamName }) => shownName(teamName) },
      ...points,
      { label: "Niveau", value: ({ level }) => (level ? getLevelLabel(level) : "—") },
      updated,
    ],
    runtimeUi("Aucun score envoyé pour le moment."),
  ),
)}`;
}

/**
 * Makes a column for either of two optional counts. The row type asks for no other field, so the
 * column fits the teams of a round as well as the tournament totals.
 */
const count = (label: string, of: "players" | "rounds") => ({
  label,
  isNumber: true,
  // A team whose count is missing shows 0 instead of an empty cell.
  value: (row: { players?: number; rounds?: number }) => row[of] ?? 0,
});

/**
 * Taken from `RoomView`, so the rows follow the server's reply type when it changes.
 */
type TournamentTeams = RoomView["tournament"]["cumulativeTeams"];

/**
 * The dash is put in before `shownName` is called, so an empty room name becomes a dash too.
 */
const roomName: Column<TeamScore> = { label: "Salle", value: ({ roomName }) => shownName(roomName || "—") };
/**
 * Shared by the three team tables below. In `filterParticipants` and in the team choices of
 * `renderLiveSection`, `team` is a local string instead.
 */
const team: Column<{ teamName: string }> = { label: "Équipe", value: ({ teamName }) => shownName(teamName) };

/**
 * Used by the results section and by the summary of the last round. `empty` is passed on as it is,
 * so the caller must already have looked it up in the reader's language.
 */
export const renderTournament = (teams: TournamentTeams, empty: string): Markup =>
  renderTable(
    teams,
    [
      ...[rank, team],
      { label: "Score cumulé", isNumber: true, value: ({ score }) => score },
      ...[count("Manches", "rounds"), count("Joueurs", "players")],
      { label: "Réussite moy.", isNumber: true, value: ({ accuracy }) => `${accuracy} %` },
    ],
    empty,
  );

/** What each team has reached in the latest round; nothing when the class plays as one team. */
export function renderRoundTeams(room: RoomView | null): Fragment {
  // Without a room, or when `teamsOf` finds at most one team, the list is empty and the function
  // returns false instead of a panel. The table is therefore never drawn without rows.
  const teams = room ? teamsOf(room) : [];
  return (
    teams.length > 0 &&
    panel(
      "Classement par équipe",
      renderTable<TeamScore>(teams, [rank, team, points[0]!, count("Joueurs", "players"), points[1]!], ""),
    )
  );
}

/** `showRound` opens the results of the round that has ended. */
export function renderResultsSection(room: RoomView, showRound: (room: RoomView) => unknown): Markup {
  // `latest` may be missing, and then the notice with the trophy is left out while the three
  // panels are still drawn.
  const { leaderboard, tournament, latestRoundSummary: latest } = room;
  const winner = latest?.winner;
  // With two teams, a winner at 120 points and 18 participants, the notice names the winner, then
  // "120 pts", then the 18 participants. With one team, only the participants remain.
  return html`${
    latest &&
    html`<section class="notice is-done">${renderUiIcon("trophy")}<div><h2>${latest.title}</h2><p>${
      // With a single team there is no winner to name.
      room.teams.length > 1 &&
      html`${
        winner
          ? runtimeUi("Équipe gagnante : {v0} • {v1} pts", { v0: shownName(winner.teamName), v1: winner.score })
          : runtimeUi("Pas de gagnant disponible.")
      } • `
    }${runtimeUi("{n} {n|participant|participants}", { n: latest.participantCount })}</p></div>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() => showRound(room))}>${runtimeUi("Voir le résumé")}</button></section>`
  }
${panel("Classement par équipe", renderTable<TeamScore>(leaderboard.teams, [rank, roomName, team, points[0]!, count("Joueurs", "players"), points[1]!], runtimeUi("Aucune équipe enregistrée.")))}
${panel(
  "Tournoi par équipes",
  renderTournament(tournament.cumulativeTeams, runtimeUi("Le tournoi commencera après la première manche archivée.")),
)}
${panel(
  "Historique des manches",
  renderTable<RoundSummary>(
    tournament.rounds,
    [
      { label: "Manche", value: ({ title }) => title },
      { label: "Niveau", value: ({ shownLevel }) => getLevelLabel(shownLevel) },
      { label: "Opération", value: ({ operation }) => getOperationLabel(operation) },
      { label: "Style", value: ({ style }) => getStyleLabel(style) },
      { label: "Participants", isNumber: true, value: ({ playerCount }) => playerCount },
      { label: "Statut", value: ({ status }) => teacherStatusUi(status) },
      { label: "Départ", value: ({ startsAt }) => formatIsoDate(startsAt) },
    ],
    runtimeUi("Aucune manche enregistrée."),
  ),
)}`;
}
