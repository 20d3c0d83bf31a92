// Schools, classes and pupils who play against each other. A page that is closed sends its last score as a beacon.
import type { CompetitionReplies } from "../../rules/replies/competition-replies.ts";
import { localProfile, type Player } from "./identity.ts";
import type { RequestFields } from "./request-fields.ts";
import { get, operations, path, post, tokenOf } from "./room-request.ts";
import { _beaconPost } from "./transport.ts";

const WAR_SCORE = ["playerId", "playerName", "school", "classe", "score", "deviceId", "accountToken"] as const;
const BATTLE_SCORE = ["battleId", "playerId", "playerName", "classId", "score", "deviceId", "accountToken"] as const;
const MATCH_SCORE = ["playerId", "accountToken", "score", "accuracy"] as const;

type Scores<Names extends readonly (keyof RequestFields)[]> = Pick<RequestFields, Names[number]>;

const deleteTournament = post("/api/tournament/:id/delete", ["teacherId", "accountToken"]);

export const competitionOperations = {
  ...operations<CompetitionReplies>()({
    fetchSchoolWar: (category = "all") => get("/api/school-war", { category: category || "all" }),
    fetchMySchoolWar: (playerId: string, accountToken?: string) =>
      get("/api/school-war/my-school", { playerId }, tokenOf({ playerId, accountToken })),
    submitSchoolWarScore: post("/api/school-war/submit", WAR_SCORE),

    fetchMyClassBattles: (playerId: string) => get("/api/class-battle/my-battles", { playerId }, tokenOf({ playerId })),
    createClassBattle: post("/api/class-battle/create", ["teacherId", "accountToken", "class1Id", "class2Id"]),
    fetchClassBattles: (teacherId: string, accountToken?: string) =>
      get("/api/class-battle/list", { teacherId }, accountToken),
    fetchClassBattleReport: (teacherId: string, accountToken: string, battleId: string) =>
      get("/api/class-battle/report", { teacherId, battleId }, accountToken),
    submitClassBattleScore: post("/api/class-battle/submit", BATTLE_SCORE),
    deleteClassBattle: post("/api/class-battle/delete", ["teacherId", "accountToken", "battleId"]),
    fetchClassBattleArchive: (teacherId: string, accountToken?: string) =>
      get("/api/class-battle/archive/list", { teacherId }, accountToken),
    saveClassBattleArchive: post("/api/class-battle/archive/save", ["teacherId", "accountToken", "entry"]),
    deleteClassBattleArchive: post("/api/class-battle/archive/delete", ["teacherId", "accountToken", "battleId"]),

    createTournament: post("/api/tournament/create", ["teacherId", "accountToken", "classId", "operation", "style"]),
    listTournamentsTeacher: (teacherId: string, accountToken?: string) =>
      get("/api/tournament/list", { teacherId }, accountToken),
    listTournamentsPlayer: (playerId: string, accountToken?: string) =>
      get("/api/tournament/list", { playerId }, tokenOf({ playerId, accountToken })),
    getTournament: (tournamentId: string, identity: Partial<Player> = {}) => {
      const playerId = identity.playerId || localProfile()?.playerId || "";
      return get(path`/api/tournament/${tournamentId}`, { playerId }, tokenOf({ ...identity, playerId }));
    },
    submitTournamentMatch: post("/api/tournament/:id/submit", MATCH_SCORE),
    deleteTournament: ({
      tournamentId,
      ...teacher
    }: {
      tournamentId: string;
      teacherId: string;
      accountToken?: string;
    }) => deleteTournament(tournamentId, teacher),
  }),

  submitSchoolWarScoreBeacon: (serverUrl: string, payload: Scores<typeof WAR_SCORE>): boolean =>
    _beaconPost(serverUrl, "/api/school-war/submit", payload),
  submitClassBattleScoreBeacon: (serverUrl: string, payload: Scores<typeof BATTLE_SCORE>): boolean =>
    _beaconPost(serverUrl, "/api/class-battle/submit", payload),
  submitTournamentMatchBeacon: (
    serverUrl: string,
    tournamentId: string,
    payload: Scores<typeof MATCH_SCORE>,
  ): boolean => _beaconPost(serverUrl, path`/api/tournament/${tournamentId}/submit`, payload),
};
