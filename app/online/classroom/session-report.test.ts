import { expect, test } from "vitest";
import type { RoomView } from "../client/room-replies.ts";
import { recommendationsFor } from "./report-advice.ts";
import { buildTeacherReport } from "./session-report.ts";

type Pupil = [studentName: string, score: number, accuracy: number, ...missed: string[]];

const report = (pupils: Pupil[], statuses: string[] = []) =>
  buildTeacherReport({
    presence: statuses.map((status) => ({ status, isTeacher: status === "host" })),
    latestRoundDetails: {
      players: pupils.map(([studentName, score, accuracy, ...missed]) => ({
        ...{ studentName, score, accuracy },
        wrongAnswers: missed.map((question) => ({ question, expected: "", given: "1" })),
      })),
    },
  } as Partial<RoomView>);

test("names who needs help and what was missed most", () => {
  const { studentsNeedingHelp, commonErrors, studentErrors, completionRate, idleOrLeftParticipants } = report(
    [
      ["Ana", 30, 90, "constructor"],
      ["Bob", 20, 50, "7 × 8", "6 × 9"],
      ["Cyd", 20, 50, "7 × 8", "6 × 9", "6 × 9"],
      ["Dan", 10, 50],
    ],
    ["host", "connected", "left", "idle"],
  );
  expect(studentsNeedingHelp.map(({ studentName }) => studentName)).toEqual(["Dan", "Bob", "Cyd"]);
  expect(commonErrors.map(({ question, count }) => `${question} ${count}`)).toEqual([
    "6 × 9 3",
    "7 × 8 2",
    "constructor 1",
  ]);
  expect(studentErrors[0]!.errors).toEqual([{ question: "constructor", expected: "?", given: "1" }]);
  expect([completionRate, idleOrLeftParticipants]).toEqual([133, 2]);
});

test.each([
  [[], "Revoir la notion ciblée (Calcul)", "Accompagner la connexion"],
  [
    [
      ["Ana", 10, 64],
      ["Bob", 30, 65],
    ],
    "Prévoir une séance",
    "Les écarts de score",
    "Former un groupe",
  ],
  [[["Ana", 10, 80]], "La classe semble à l'aise sur calcul", "Former un groupe de besoin avec Ana."],
] as [Pupil[], ...string[]][])("advises after the results %j", (pupils, ...advice) => {
  const given = recommendationsFor(report(pupils));
  expect(given).toEqual(advice.map((start) => expect.stringContaining(start)));
});

test("counts who was still calculating when the teacher closed the round, and nobody of the round before", () => {
  const pupil = (playerId: string, score: number, updatedAt: string) => ({
    playerId,
    studentName: playerId,
    score,
    updatedAt,
  });
  const players = [pupil("Tom", 50, "2026-03-10T09:05")];
  const { topStudents, participantCount } = buildTeacherReport({
    tournament: { rounds: [{ startsAt: "2026-03-10T09:00" }] },
    latestRoundDetails: { players },
    leaderboard: { players: [pupil("Léa", 90, "2026-03-10T09:07"), ...players, pupil("Ana", 99, "2026-03-10T08:50")] },
  } as unknown as RoomView);
  expect(topStudents.map(({ studentName, rank }) => [rank, studentName])).toEqual([
    [1, "Léa"],
    [2, "Tom"],
  ]);
  expect(participantCount).toBe(2);
});
