// Decides who may read a tournament, and creates its view. The names are looked up each time.
import { levelOfRound } from "../../core/catalogue/round-levels.ts";
import { pupilName, pupilOf } from "../classes/class-members.ts";
import { sentPupilName } from "../classes/homework.ts";
import { numbered } from "../rooms/shown-pupils.ts";
import type { ServerContext } from "../server-context.ts";
import type { Tournament, TournamentMatch } from "../state/class-records.ts";

/** Placeholders for a missing name, which several players may have. */
const NO_NAMES = ["Inconnu", "Joueur", "Élève"];

export const isTeacherOf = ({ teacherClasses }: ServerContext, tournament: Tournament, playerId: string): boolean =>
  tournament.teacherId === playerId && teacherClasses.peek(tournament.classId)?.teacherId === playerId;

/** Whether the pupil is enrolled in the tournament and still in its class. */
export function isPupilIn({ teacherClasses }: ServerContext, { players, classId }: Tournament, id: string): boolean {
  const entry = teacherClasses.peek(classId);
  return players.some(({ playerId }) => playerId === id) && Boolean(entry && pupilOf(entry, id));
}

export const findCurrentMatch = ({ rounds, currentRound }: Tournament, playerId: string): TournamentMatch | undefined =>
  rounds[currentRound]?.matches.find(
    ({ playerA, playerB, status }) => status !== "finished" && (playerA === playerId || playerB === playerId),
  );

/**
 * Pupils are shown with their pseudonyms, or with their name in the class list if they have none. The reader's own id is kept;
 * all other ids are replaced.
 */
export function publicTournament(
  { rankings, teacherClasses }: ServerContext,
  tournament: Tournament,
  readerId: string,
) {
  const { teacherId, winner, players, rounds, ...rest } = tournament;
  const pseudonym = (playerId: string) => sentPupilName(rankings.peek(playerId)?._syncedProfile?.onlinePseudo);
  const entry = teacherClasses.peek(tournament.classId);
  const listName = (playerId: string) =>
    sentPupilName(pupilName(rankings.peek(playerId), entry && pupilOf(entry, playerId)?.playerName));
  const names = new Map(
    players.map(({ playerId, seed }) => {
      const known = [pseudonym(playerId), listName(playerId)].find((name) => name && !NO_NAMES.includes(name));
      return [playerId, known ?? `Joueur ${seed + 1}`];
    }),
  );
  // Two pupils of a class may have one first name.
  for (const [playerId, name] of numbered(names)) names.set(playerId, name);
  const places = new Map(players.map(({ playerId, seed }) => [playerId, `place_${seed + 1}`]));
  const idOf = <Id extends string | null>(id: Id) =>
    id === null || id === readerId || readerId === teacherId ? id : (places.get(id) ?? "teacher");
  const nameOf = (playerId: string | null) => (playerId === null ? null : names.get(playerId)!);
  const withNames = ({ matchId, roundNum, playerA, playerB, winnerId, ...match }: TournamentMatch) => ({
    matchId,
    roundNum,
    playerA: idOf(playerA),
    playerB: idOf(playerB),
    nameA: nameOf(playerA) ?? "(bye)",
    nameB: nameOf(playerB) ?? "(bye)",
    ...match,
    winnerId: idOf(winnerId),
    winnerName: nameOf(winnerId),
  });
  return {
    ...rest,
    niveau: levelOfRound(rest.niveau, rest.operation),
    shownLevel: rest.niveau,
    teacherId: idOf(teacherId),
    teacherName: pseudonym(teacherId) || "Enseignant",
    winner: idOf(winner),
    winnerName: nameOf(winner),
    players: players.map(({ playerId, seed }) => ({
      playerId: idOf(playerId),
      playerName: names.get(playerId)!,
      seed,
    })),
    rounds: rounds.map((round) => ({ ...round, matches: round.matches.map(withNames) })),
  };
}
