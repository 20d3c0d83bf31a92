// Requests of class battles, tournaments and other contests. A page that is being closed sends its last score as a beacon.
import { addressOf } from "../../rules/replies/request-address.ts";
import { localProfile, type Player } from "./identity.ts";
import { ask, type Given, operations, send, speakerOf } from "./room-request.ts";
import { _beaconPost } from "./transport.ts";

/**
 * Takes the id for the path first and the payload second. It stands outside the exported object so
 * that the method of the same name there can accept a single object and split it.
 */
const deleteTournament = send("POST /api/tournament/:id/delete", "teacherId");

/**
 * The three beacons stand beside `operations`, not in it: they get the server's address from the
 * caller and hand back the boolean of `_beaconPost` directly.
 */
export const competitionOperations = {
  ...operations({
    // The default only replaces a missing category. `||` also turns an empty one into "all", so
    // `fetchSchoolWar("")` asks for the same as `fetchSchoolWar()`.
    fetchSchoolWar: (category = "all") => ask("GET /api/school-war", { category: category || "all" }),
    fetchMySchoolWar: (playerId: string, accountToken?: string) =>
      ask("GET /api/school-war/my-school", { playerId }, { speaker: speakerOf({ playerId, accountToken }) }),
    submitSchoolWarScore: send("POST /api/school-war/submit", "playerId"),

    fetchMyClassBattles: (playerId: string) =>
      ask("GET /api/class-battle/my-battles", { playerId }, { speaker: speakerOf({ playerId }) }),
    createClassBattle: send("POST /api/class-battle/create", "teacherId"),
    // The teacher's id is sent twice: as a value of the request, and as the `playerId` of the
    // speaker to whom the token belongs.
    fetchClassBattles: (teacherId: string, accountToken?: string) =>
      ask("GET /api/class-battle/list", { teacherId }, { speaker: { playerId: teacherId, accountToken } }),
    // The token is required here, while the lists of battles and archives can be asked for without
    // one.
    fetchClassBattleReport: (teacherId: string, accountToken: string, battleId: string) =>
      ask("GET /api/class-battle/report", { teacherId, battleId }, { speaker: { playerId: teacherId, accountToken } }),
    submitClassBattleScore: send("POST /api/class-battle/submit", "playerId"),
    deleteClassBattle: send("POST /api/class-battle/delete", "teacherId"),
    fetchClassBattleArchive: (teacherId: string, accountToken?: string) =>
      ask("GET /api/class-battle/archive/list", { teacherId }, { speaker: { playerId: teacherId, accountToken } }),
    saveClassBattleArchive: send("POST /api/class-battle/archive/save", "teacherId"),
    deleteClassBattleArchive: send("POST /api/class-battle/archive/delete", "teacherId"),

    createTournament: send("POST /api/tournament/create", "teacherId"),
    // Asks the same address as `listTournamentsPlayer`. Only the name of the id that is sent,
    // `teacherId` or `playerId`, tells the two requests apart.
    listTournamentsTeacher: (teacherId: string, accountToken?: string) =>
      ask("GET /api/tournament/list", { teacherId }, { speaker: { playerId: teacherId, accountToken } }),
    listTournamentsPlayer: (playerId: string, accountToken?: string) =>
      ask("GET /api/tournament/list", { playerId }, { speaker: speakerOf({ playerId, accountToken }) }),
    // An empty or missing id falls back to the local profile, then to "". The found id is spread
    // last, so it replaces an empty one in `identity`: with the profile "p7", `getTournament("t1",
    // { playerId: "" })` asks and speaks as "p7".
    getTournament: (id: string, identity: Partial<Player> = {}) => {
      const playerId = identity.playerId || localProfile()?.playerId || "";
      return ask("GET /api/tournament/:id", { id, playerId }, { speaker: speakerOf({ ...identity, playerId }) });
    },
    submitTournamentMatch: send("POST /api/tournament/:id/submit", "playerId"),
    // Splits off the tournament's id, which belongs in the path. The remaining fields, `teacherId`
    // and `accountToken`, become the payload.
    deleteTournament: ({
      tournamentId,
      ...teacher
    }: {
      tournamentId: string;
      teacherId: string;
      accountToken?: string;
    }) => deleteTournament(tournamentId, teacher),
  }),

  submitSchoolWarScoreBeacon: (
    serverUrl: string,
    payload: Given<"POST /api/school-war/submit", keyof Player>,
  ): boolean => _beaconPost(addressOf(serverUrl, "POST /api/school-war/submit", {}), payload),
  submitClassBattleScoreBeacon: (
    serverUrl: string,
    payload: Given<"POST /api/class-battle/submit", keyof Player>,
  ): boolean => _beaconPost(addressOf(serverUrl, "POST /api/class-battle/submit", {}), payload),
  // Unlike the other two beacons, this one needs `id` for the path, so it is passed apart from the
  // payload.
  submitTournamentMatchBeacon: (
    serverUrl: string,
    id: string,
    payload: Given<"POST /api/tournament/:id/submit", keyof Player>,
  ): boolean => _beaconPost(addressOf(serverUrl, "POST /api/tournament/:id/submit", { id }), payload),
};
