// A lesson with a class of thirty, as the teacher and the pupils see it.
import { page } from "../../app/core/page.ts";
import { loadData } from "../../app/core/record/storage.ts";
import { saveProfile } from "../../app/core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../app/core/sharing/addresses.ts";
import { menuAccueilClasse } from "../../app/online/classroom/class-home.ts";
import { cannotEnter } from "../../app/online/classroom/entry-refusal.ts";
import { menuSuiviLiveEnseignant } from "../../app/online/classroom/live-follow.ts";
import { menuLobbyEnseignant } from "../../app/online/classroom/lobby.ts";
import { openedOnline } from "../../app/online/classroom/opened-online.ts";
import { afficherBilanEnseignant } from "../../app/online/classroom/report-screen.ts";
import { menuClassementPartage } from "../../app/online/classroom/room-table.ts";
import { joinRound } from "../../app/online/classroom/round.ts";
import { afficherResumeDerniereManche } from "../../app/online/classroom/round-summary.ts";
import { menuResultatsEnseignant } from "../../app/online/classroom/session-results.ts";
import { menuAttenteEleve } from "../../app/online/classroom/waiting-room.ts";
import { RoomClient } from "../../app/online/client/room-client.ts";
import type { RoomView, RoundSummary } from "../../app/rules/replies/room-replies.ts";

/**
 * Thirty names separated by spaces, so a double name needs a hyphen. They must all differ, because
 * each name also serves as the id of its pupil. Asking for more than thirty gives no more than
 * these.
 */
const NAMES =
  "Léa Tom Inès Noah Jade Adam Zoé Hugo Lina Sacha Maël Anna Ilyes Rose Malo Nour Paul Alma Yanis Éva Théo Camille Élise Gabriel Maxence Ambre Marie-Lou Jean-Baptiste Aya Ibrahim";
/**
 * Fixed times, six minutes apart, so the start and end of the round do not depend on the day the
 * pictures are taken.
 */
const START = "2026-03-02T09:00:00.000Z";
const END = "2026-03-02T09:06:00.000Z";

/**
 * `satisfies` checks the round against its type but keeps the exact values as types, which the
 * copies made from it below rely on.
 */
const round = {
  ...{ id: "round", title: "CM1 A", level: "cm1", shownLevel: "cm1", operation: "multiplication", style: "normal" },
  ...{ status: "active", startsAt: START, finishedAt: null, playerCount: 0, teamTotals: [], seed: 7, teams: ["CM1 A"] },
} satisfies RoundSummary;

/** A class with `present` pupils, of whom `finished` have completed the round. */
export function classOf(present: number, finished: number, running = false): RoomView {
  const pupils = NAMES.split(" ").slice(0, present);
  // The pupils who have finished are the first ones of those present, so `finished` should not be
  // larger than `present`. Scores fall by 6 per rank: the twelfth pupil has 158 - 66 = 92.
  // Accuracy falls by 4 and stops at 35, which the eighteenth pupil reaches, since 100 - 68 = 32.
  // The number of mistakes listed repeats as 0, 1, 2.
  const players = pupils.slice(0, finished).map((studentName, i) => ({
    ...{ rank: i + 1, playerId: studentName, studentName, teamName: "CM1 A", level: "cm1", updatedAt: END },
    ...{ score: 158 - 6 * i, accuracy: Math.max(35, 100 - 4 * i) },
    wrongAnswers: [
      { question: "7  ×  8", expected: "56", given: "54" },
      { question: "6  ×  9", expected: "54", given: "" },
    ].slice(0, i % 3),
  }));
  // The same round after its end. The shared `round` stays active and unchanged, so each room can
  // use either of the two.
  const past = { ...round, status: "finished" as const, finishedAt: END };
  const winner = { rank: 1, teamName: "CM1 A", score: 2130, rounds: 1, players: finished, accuracy: 71 };
  const details = { ...past, roundId: past.id, players };
  // The two arguments decide the state of the lesson. With nobody finished there are no rounds and
  // no latest results. While a round runs, it is the current one and the latest results are null,
  // even if some have finished. In classOf(30, 11, true) the last scores fall by 5 per pupil, from
  // 145 for the first through 90 for the twelfth to 0 for the thirtieth.
  return {
    ...{ roomCode: "TK4M9RWX", roomName: "Salle A", className: "CM1 A", teacherName: "Mme Morel", createdAt: START },
    ...{ updatedAt: END, playerCount: finished, teams: ["CM1 A"], session: { title: round.title, startedAt: START } },
    teacherChallenge: { title: "", operation: "melange", style: "normal", targetScore: 40, active: false },
    leaderboard: { players, teams: [] },
    presence: pupils.map((studentName, i) => ({
      ...{ playerId: studentName, studentName, teamName: "CM1 A", roomName: "Salle A", isTeacher: false },
      ...{ status: running ? "playing_round" : "connected", lastScore: running ? 90 - 5 * (i - finished) : 0 },
      updatedAt: END,
    })),
    currentRound: running ? round : null,
    tournament: { rounds: finished ? [running ? round : past] : [], cumulativeTeams: finished ? [winner] : [] },
    latestRoundDetails: finished && !running ? details : null,
    latestRoundSummary: finished && !running ? { ...details, winner, participantCount: finished } : null,
  };
}

/** Assigns every other pupil of a finished round to the second team. */
function inTeams(room: RoomView): RoomView {
  const teams = ["Renards", "Loups"];
  // Even positions go to the first team and odd ones to the second, so neighbours in the ranking
  // are in different teams.
  const players = room.leaderboard.players.map((player, i) => ({ ...player, teamName: teams[i % 2]! }));
  // The totals are fixed examples and not sums of the pupils' scores: 1100 and 1010 points with an
  // accuracy of 72 and 69. The number of players is halved, so an even number must have finished,
  // such as 24, which gives 12 per team.
  const teamTotals = teams.map((teamName, i) => ({
    ...{ rank: i + 1, teamName, score: 1100 - 90 * i, players: players.length / 2, accuracy: 72 - 3 * i },
  }));
  const rounds = room.tournament.rounds.map((past) => ({ ...past, teams, teamTotals }));
  // Builds a new room around the old one and leaves the argument as it was. The latest results
  // must exist, so this needs a room in which pupils have finished and no round is running.
  return {
    ...{ ...room, teams, tournament: { ...room.tournament, rounds } },
    latestRoundDetails: { ...room.latestRoundDetails!, players },
  };
}

/**
 * Replaces the inactive challenge that classOf() puts into each room. The rest of the room is
 * shared with the original and not copied.
 */
const challenged = (room: RoomView): RoomView => ({
  ...room,
  teacherChallenge: {
    title: "Tables du jour",
    operation: "multiplication",
    style: "calme",
    targetScore: 60,
    active: true,
  },
});

/** Opens a screen whose requests are answered with this room. */
const inRoom = (room: RoomView, open: () => unknown) => async () => {
  // Replaces the two calls on the client object itself, so every module that uses it gets this
  // room. They remain replaced afterwards, and the next call of inRoom() sets its own room in
  // their place.
  Object.assign(RoomClient, {
    sendRoomPresence: async () => room,
    fetchServerMeta: async () => ({ ok: true, urls: ["http://192.168.1.50:31845"], rooms: [] }),
  });
  const { isTeacherHost } = loadData().profile;
  const { roomCode } = room;
  // Written before the screen opens, so the record already names the room. Only a teacher's
  // profile gets an admin key: for a pupil the expression is false or undefined, and spreading
  // that adds nothing.
  saveProfile({ roomCode, hostUrl: "http://192.168.1.50:31845", ...(isTeacherHost && { adminKey: "key" }) });
  await open();
  // Leaves time for replies that the opener did not wait for, so that they are drawn before the
  // picture is taken.
  await new Promise((resolve) => setTimeout(resolve, 50));
};

/**
 * The shape of a refusal, with a code for the program and a message for the reader. It is passed
 * directly to cannotEnter(), so no request is needed to show it.
 */
const TAKEN = {
  message: "Cette identité est déjà connectée depuis un autre accès à la salle.",
  code: "place_taken",
};

/**
 * The online address goes only into the copy from which the notice is made; the record keeps the
 * one that inRoom() saved. As a function it reads the profile after inRoom() has changed it, so
 * the notice carries the right room code.
 */
const openOnline = () =>
  menuLobbyEnseignant({ notice: openedOnline({ ...loadData().profile, hostUrl: ONLINE_SERVER_URL }) });

/**
 * Without a declared type, `as const` keeps the names of the screens and their owners as exact
 * types. The rooms are built once, when the module loads. "lesson-countdown" sets the time of the
 * room to 08:59:55, five seconds before the round starts at 09:00:00, which leaves something to
 * count down.
 */
export const classroomScreens = {
  "lesson-join": ["week", () => menuAccueilClasse()],
  "lesson-waiting": ["week", inRoom(classOf(9, 0), () => menuAttenteEleve())],
  "lesson-ranking": ["week", inRoom(classOf(24, 12), () => menuAttenteEleve())],
  "lesson-challenge": ["week", inRoom(challenged(inTeams(classOf(24, 24))), () => menuAttenteEleve())],
  "lesson-refused": ["week", () => menuAccueilClasse({ notice: cannotEnter("TK4M9RWX", TAKEN) })],
  "lesson-countdown": ["week", () => joinRound({ ...classOf(30, 0), updatedAt: "2026-03-02T08:59:55.000Z" }, round)],
  "lesson-lobby-empty": ["teacher", inRoom(classOf(0, 0), menuLobbyEnseignant)],
  "lesson-lobby": ["teacher", inRoom(classOf(30, 0), menuLobbyEnseignant)],
  "lesson-lobby-online": ["teacher", inRoom(classOf(3, 0), openOnline)],
  "lesson-live": ["teacher", inRoom(classOf(30, 11, true), menuSuiviLiveEnseignant)],
  "lesson-over": ["teacher", inRoom(classOf(30, 30), menuSuiviLiveEnseignant)],
  "lesson-results": ["teacher", inRoom(classOf(30, 30), menuResultatsEnseignant)],
  "lesson-results-teams": ["teacher", inRoom(inTeams(classOf(30, 30)), menuResultatsEnseignant)],
  "lesson-table": ["teacher", inRoom(classOf(30, 30), () => menuClassementPartage({ teacherView: "pilotage" }))],
  "lesson-table-live": ["teacher", inRoom(classOf(30, 30), () => menuClassementPartage({ teacherView: "live" }))],
  "lesson-table-pupil": ["week", inRoom(classOf(9, 9), () => menuClassementPartage())],
  "start-wizard": ["week", () => page.ouvrirAssistantDemarrage!()],
  "lesson-setup": ["teacher", () => page.ouvrirAssistantEnseignantRapide!()],
  "lesson-summary": ["teacher", () => afficherResumeDerniereManche(classOf(30, 30))],
  "lesson-report": ["teacher", () => afficherBilanEnseignant(classOf(30, 30), () => {})],
} as const;
