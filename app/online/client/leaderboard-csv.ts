/*
 * Turns a room's leaderboard into semicolon-separated text, with players and teams in one table
 * and the kind of row in the first column. Headings and values alike are quoted and guarded on the
 * way out.
 */
import type { RoomPayload } from "../../rules/replies/room-replies.ts";

const HEAD = ["Type", "Rang", "Nom", "Salle", "Équipe", "Score", "Réussite", "Niveau", "Mis à jour"];

/** A spreadsheet would run a cell that begins like a formula, and read the class "6E1" as the number 60. */
const CALCULATED = /^(?:[=+\-|%@\r\t]|\d+e\d+$)/i;

function cell(value: unknown): string {
  const text = String(value ?? "");
  // The apostrophe comes first, then inner quotes are doubled: `=1+2` becomes `"'=1+2"`, and `a"b`
  // becomes `"a""b"`.
  return `"${(CALCULATED.test(text) ? `'${text}` : text).replaceAll('"', '""')}"`;
}

export function leaderboardToCsv({ roomName, leaderboard }: Pick<RoomPayload, "leaderboard" | "roomName">): string {
  const { players = [], teams = [] } = leaderboard ?? {};
  // Team rows fill unused columns with empty text, to stay aligned with `HEAD`.
  const rows: unknown[][] = [
    HEAD,
    ...players.map((player) => [
      "Joueur",
      player.rank,
      player.studentName,
      roomName || player.roomName,
      player.teamName,
      player.score,
      `${player.accuracy}%`,
      player.level,
      player.updatedAt,
    ]),
    ...teams.map((team) => [
      "Équipe",
      team.rank,
      "",
      roomName || team.roomName,
      team.teamName,
      team.score,
      `${team.accuracy}%`,
      "",
      "",
    ]),
  ];
  return rows.map((row) => row.map(cell).join(";")).join("\n");
}
