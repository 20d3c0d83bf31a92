// Knockout tournaments inside a class. They are kept in memory only, so a restart of the server ends them.
import { provenFields, requireProof } from "../accounts/proven-fields.ts";
import { logConnection } from "../operator/connection-log.ts";
import { bestOfStyle } from "../rankings/best-scores.ts";
import { isPlausibleScore } from "../request/abuse-guards.ts";
import { privateRoutes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { percentOf } from "../rooms/room-rules.ts";
import type { Exchange } from "../server-context.ts";
import { MAX_FINISHED_TOURNAMENTS, MAX_TOURNAMENTS_PER_TEACHER } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import { deleteTournament, finalizeMatch, startTournament, tryAdvanceTournament } from "./tournament-rounds.ts";
import { findCurrentMatch, isPupilIn, isTeacherOf, publicTournament } from "./tournament-view.ts";

const MIN_PUPILS = 2;
const NOT_FOUND = "Tournoi introuvable";
/** The server does not know every game of the page, so its name is only shortened. */
const MAX_KEY = 40;

/**
 * Starts a tournament for one class of the teacher. The checks come first, so a refused request
 * neither deletes old tournaments nor starts a new one.
 */
function create(exchange: Exchange<"POST /api/tournament/create">): true {
  const { server, body, reply, refuse } = exchange;
  const fields = provenFields(
    exchange,
    ["teacherId", "accountToken", "classId"],
    "teacherId, accountToken, classId requis",
  );
  // True means that the request is dealt with, so nothing more is sent here.
  if (!fields) return true;
  const { teacherId, classId } = fields;
  const entry = server.teacherClasses.peek(classId);
  // A class of another teacher gets the same answer as one that does not exist.
  if (entry?.teacherId !== teacherId) return refuse(404, "Classe introuvable");
  const { className, niveau, students } = entry;
  if (students.length < MIN_PUPILS) return refuse(400, "Au moins 2 eleves requis");
  const own = [...server.tournaments.values()].filter((tournament) => tournament.teacherId === teacherId);
  // Finished tournaments do not count towards the limit, nor do they block a new one for the same
  // class.
  const active = own.filter(({ status }) => status === "active");
  if (active.length >= MAX_TOURNAMENTS_PER_TEACHER) return refuse(400, "Trop de tournois actifs");
  if (active.some((tournament) => tournament.classId === classId))
    return refuse(400, "Un tournoi est deja en cours pour cette classe");

  const finished = own.filter(({ status }) => status === "finished");
  // The map keeps the order of creation, so the negative end spares the newest ones. With a limit
  // of 50, 60 finished tournaments lose their first 10, and 30 lose none.
  for (const { id } of finished.slice(0, -MAX_FINISHED_TOURNAMENTS)) deleteTournament(server, id);
  const key = (value: unknown, usual: string) => sanitizeText(value, usual).slice(0, MAX_KEY);
  // The list of pupils is fixed from here on: whoever joins the class later does not take part.
  const tournament = startTournament(
    server,
    students.map(({ playerId }) => playerId),
    {
      teacherId,
      classId,
      className,
      niveau: niveau || "",
      operation: key(body.operation, "melange"),
      style: key(body.style, "normal"),
    },
  );
  const extra = `class=${className} players=${students.length}`;
  logConnection(exchange, "tournament_create", { playerId: teacherId, extra });
  return reply({ tournament: publicTournament(server, tournament, teacherId) });
}

/**
 * Serves both sides: a teacher gets the tournaments of their own classes, a pupil those they play
 * in, each with the pupil's open match.
 */
function list(exchange: Exchange<"GET /api/tournament/list">): true {
  const { server, query, reply } = exchange;
  const [teacherId, playerId] = [sanitizeText(query.get("teacherId")), sanitizeText(query.get("playerId"))];
  // Only one id is checked, and it is the one used below: the pupil's branch is reached only when
  // no teacherId was sent.
  if (!exchange.requirePlayer(teacherId || playerId)) return true;
  const all = [...server.tournaments.values()];
  if (teacherId) {
    const own = all.filter((tournament) => isTeacherOf(server, tournament, teacherId));
    return reply({
      tournaments: own.map((tournament) => publicTournament(server, tournament, teacherId)),
    });
  }
  const played = all.filter((tournament) => isPupilIn(server, tournament, playerId));
  return reply({
    tournaments: played.map((tournament) => {
      const view = publicTournament(server, tournament, playerId);
      // The match is looked up in the stored tournament and then picked from the view by its
      // matchId, so that the pupil receives the version with the other ids replaced.
      const matchId = findCurrentMatch(tournament, playerId)?.matchId;
      const myMatch = view.rounds[view.currentRound]?.matches.find((match) => match.matchId === matchId);
      // Null for a pupil who has no opponent this round, has lost, or waits for the others to
      // finish.
      return { ...view, myMatch: myMatch ?? null };
    }),
  });
}

function show(exchange: Exchange<"GET /api/tournament/:id">, id: string): true {
  const { server, query, reply, refuse } = exchange;
  const playerId = sanitizeText(query.get("playerId")) || sanitizeText(query.get("teacherId"));
  if (!exchange.requirePlayer(playerId)) return true;
  const tournament = server.tournaments.get(id);
  if (!tournament) return refuse(404, NOT_FOUND);
  // Knowing the id of a tournament is not enough. A pupil who has left the class is refused as
  // well.
  return isTeacherOf(server, tournament, playerId) || isPupilIn(server, tournament, playerId)
    ? reply({ tournament: publicTournament(server, tournament, playerId) })
    : refuse(403, "Ce tournoi ne fait pas partie de ta classe.");
}

/**
 * Takes one pupil's result for the current round. The second result decides the match, and the
 * last match of the round opens the next one.
 */
function submit(exchange: Exchange<"POST /api/tournament/:id/submit">, id: string): true {
  const { server, body, reply, refuse } = exchange;
  const tournament = server.tournaments.get(id);
  if (!tournament) return refuse(404, NOT_FOUND);
  if (tournament.status !== "active") return refuse(400, "Tournoi termine");
  const playerId = sanitizeText(body.playerId);
  if (!requireProof(exchange, playerId)) return true;
  if (!isPupilIn(server, tournament, playerId)) return refuse(403, "Non inscrit a ce tournoi");
  // Finished matches are skipped, so a pupil who advanced without an opponent has nothing to
  // submit until the next round.
  const match = findCurrentMatch(tournament, playerId);
  if (!match) return refuse(400, "Aucun match en cours pour toi");
  // findCurrentMatch only returns a match with this player in it, so whoever is not A is B.
  const side = match.playerA === playerId ? "A" : "B";
  // The first result stands, and a better one cannot replace it.
  if (match[`submitted${side}`]) return refuse(400, "Score deja soumis");
  const score = sanitizeNumber(body.score);
  // The limit depends on the style chosen at creation. A refused score leaves the match untouched,
  // so the pupil can submit again.
  if (!isPlausibleScore(score, bestOfStyle(tournament.style)).ok) return refuse(400, "Score invalide");

  match[`score${side}`] = score;
  match[`accuracy${side}`] = percentOf(body.accuracy);
  match[`submitted${side}`] = true;
  // With only one result, the match stays open for the opponent until the deadline.
  if (match.submittedA && match.submittedB) finalizeMatch(match);
  // Runs before the reply, which therefore already shows a newly opened round or the winner.
  tryAdvanceTournament(server, tournament);
  return reply({ tournament: publicTournament(server, tournament, playerId) });
}

function remove(exchange: Exchange<"POST /api/tournament/:id/delete">, id: string): true {
  const { server, body, reply, refuse } = exchange;
  const tournament = server.tournaments.get(id);
  if (!tournament) return refuse(404, NOT_FOUND);
  const teacherId = sanitizeText(body.teacherId);
  // Compares with the teacher stored in the tournament and does not look at the class, so a
  // tournament can still be deleted when its class is gone.
  if (tournament.teacherId !== teacherId) return refuse(403, "Action non autorisee");
  if (!requireProof(exchange, teacherId, "Action non autorisee")) return true;
  deleteTournament(server, id);
  return reply({});
}

/**
 * Of these routes, only create adds a tournament, and only it is wrapped in growing.
 */
export const tournamentRoutes = privateRoutes({
  "POST /api/tournament/create": growing(create),
  "GET /api/tournament/list": list,
  "GET /api/tournament/:id": show,
  "POST /api/tournament/:id/submit": submit,
  "POST /api/tournament/:id/delete": remove,
});
