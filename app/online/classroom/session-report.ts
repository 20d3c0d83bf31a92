// What a finished round says about a class: who succeeded, who needs help, and what to do next.

import { getLevelLabel, getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { MASTERED, type Mastery, masteryInClass } from "../../rules/mastery.ts";
import type { RoomScore, RoomView, WrongAnswer } from "../../rules/replies/room-replies.ts";

/**
 * Made only for pupils with at least one wrong answer; a missing text in an error is shown as "?".
 */
export interface PupilErrors {
  studentName: string;
  accuracy: number;
  errors: WrongAnswer[];
}

/**
 * Each field has a value even when the room knows no round: numbers fall to 0, lists to empty,
 * labels to general words, and the teams and the finishing time to null.
 */
export interface TeacherReport {
  title: string;
  sessionTitle: string;
  finishedAt: string | null;
  participantCount: number;
  averageScore: number;
  averageAccuracy: number;
  /** Results for every hundred pupils present; more than 100 when some have left since. */
  completionRate: number;
  /** Names of the pupils in the room who have no result in the round. */
  withoutResult: string[];
  /**
   * The first three in the order in which the room lists its players; the report does not sort
   * them itself.
   */
  topStudents: RoomScore[];
  /**
   * At most three, the lowest accuracy first, and among equals the lowest score first.
   */
  studentsNeedingHelp: RoomScore[];
  /**
   * The first team of the tournament's list, as `weakestTeam` is its last. With a single team both
   * are the same.
   */
  strongestTeam: { teamName: string; score: number } | null;
  weakestTeam: { teamName: string; score: number } | null;
  isMixed: boolean;
  operationLabel: string;
  levelLabel: string;
  scoreSpread: number;
  /**
   * Numbers of pupils, not percentages.
   */
  accuracyBuckets: { fragile: number; a_consolider: number; acquis: number };
  idleOrLeftParticipants: number;
  studentErrors: PupilErrors[];
  commonErrors: { question: string; count: number }[];
}

const FEW = 3;
const MOST_QUESTIONS = 5;

/**
 * Rounded to a whole number, so 64 and 65 give 65. An empty list gives its length, 0, which avoids
 * a division by zero.
 */
export const mean = (values: readonly number[]): number =>
  values.length && Math.round(values.reduce((sum, value) => sum + value, 0) / values.length);

export function buildTeacherReport(room: Partial<RoomView> = {}): TeacherReport {
  const { latestRoundSummary: summary, latestRoundDetails: details, session } = room;
  const players = playersOf(room);
  // The teacher is taken out first, so that neither the completion rate nor the idle count
  // includes them.
  const present = (room.presence ?? []).filter(({ isTeacher }) => !isTeacher);
  // The summary's count serves only when no player list has arrived; the averages are then 0
  // although pupils took part.
  const participantCount = players.length || summary?.participantCount || 0;
  const done = new Set(players.map(({ playerId }) => playerId));
  // A missing score counts as 0, since one undefined value would turn the mean and the spread into
  // NaN.
  const scores = players.map(({ score }) => score || 0);
  const accuracies = players.map(({ accuracy }) => accuracy || 0);
  const teams = room.tournament?.cumulativeTeams ?? [];
  // `masteryInClass` sets the limits of the three groups, so they are not repeated here.
  const countOf = (mastery: Mastery) => accuracies.filter((value) => masteryInClass(value) === mastery).length;
  // `filter` makes a new array before the sort, so ordering the pupils who need help does not
  // disturb the room's own list, from which `topStudents` is cut.
  return {
    title: summary?.title || details?.title || runtimeUi("Bilan enseignant"),
    sessionTitle: session?.title || runtimeUi("Séance de calcul"),
    finishedAt: summary?.finishedAt ?? details?.finishedAt ?? null,
    participantCount,
    averageScore: mean(scores),
    averageAccuracy: mean(accuracies),
    completionRate: present.length
      ? Math.round((100 * participantCount) / present.length)
      : 100 * Number(participantCount > 0),
    withoutResult: players.length
      ? present.filter(({ playerId }) => !done.has(playerId)).map(({ studentName }) => studentName)
      : [],
    topStudents: players.slice(0, FEW),
    // A pupil who has mastered the round needs no help.
    studentsNeedingHelp: players
      .filter(({ accuracy = 0 }) => accuracy < MASTERED)
      .sort((a, b) => (a.accuracy || 0) - (b.accuracy || 0) || (a.score || 0) - (b.score || 0))
      .slice(0, FEW),
    strongestTeam: teams[0] ?? null,
    weakestTeam: teams.at(-1) ?? null,
    isMixed: details?.operation === "melange",
    operationLabel: details?.operation ? getOperationLabel(details.operation) : runtimeUi("Calcul"),
    levelLabel: details?.level ? getLevelLabel(details.level) : runtimeUi("Classe"),
    scoreSpread: players.length && Math.max(...scores) - Math.min(...scores),
    accuracyBuckets: { fragile: countOf("weak"), a_consolider: countOf("fair"), acquis: countOf("good") },
    idleOrLeftParticipants: present.filter(({ status }) => status === "idle" || status === "left").length,
    studentErrors: errorsOf(players),
    commonErrors: mostMissed(players),
  };
}

// A restarted server may know no round, only the results that pupils have sent again.
const playersOf = ({ latestRoundDetails, leaderboard }: Partial<RoomView>): RoomScore[] =>
  latestRoundDetails?.players ?? leaderboard?.players ?? [];

/**
 * Keeps the order of the players and leaves out those whose list of wrong answers is missing or
 * empty.
 */
const errorsOf = (players: readonly RoomScore[]): PupilErrors[] =>
  players
    .filter(({ wrongAnswers }) => wrongAnswers?.length)
    .map(({ studentName, accuracy, wrongAnswers }) => ({
      studentName,
      accuracy: accuracy || 0,
      errors: wrongAnswers!.map(({ question, expected, given }) => ({
        question: question || "?",
        expected: expected || "?",
        given: given || "?",
      })),
    }));

/**
 * Counts errors, not pupils: one pupil who misses a question twice adds 2 to it.
 */
function mostMissed(players: readonly RoomScore[]): TeacherReport["commonErrors"] {
  // A map, because a question's text may equal a property name such as "constructor".
  const counts = new Map<string, number>();
  for (const { question } of players.flatMap(({ wrongAnswers }) => wrongAnswers ?? []))
    counts.set(question, (counts.get(question) ?? 0) + 1);
  // The map keeps the order of first appearance and the sort is stable, so questions with equal
  // counts stay in that order when the list is cut to five.
  return [...counts]
    .map(([question, count]) => ({ question, count }))
    .sort((a, b) => b.count - a.count)
    .slice(0, MOST_QUESTIONS);
}
