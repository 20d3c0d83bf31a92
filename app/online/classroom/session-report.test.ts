/*
 * These tests turn short lists of pupils into a room answer, pass it through `buildTeacherReport`
 * and check the figures it gives. Some go one step further and hand the report to
 * `recommendationsFor`, so they check the advice together with the numbers it rests on. The last
 * test checks alone how answers are written for the teacher.
 */
import { expect, test } from "vitest";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { recommendationsFor } from "./report-advice.ts";
import { answerText } from "./report-tables.ts";
import { buildTeacherReport } from "./session-report.ts";

/**
 * Everything after the accuracy is a missed question, and a question listed twice counts as two
 * errors.
 */
type Pupil = [studentName: string, score: number, accuracy: number, ...missed: string[]];

/**
 * The status "host" marks the teacher. The expected answers stay empty so that the report has to
 * put "?" in their place.
 */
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
  const { topStudents, studentsNeedingHelp, commonErrors, studentErrors, completionRate, ...rest } = report(
    [
      ["Ana", 30, 80, "constructor"],
      ["Bob", 20, 50, "7 × 8", "6 × 9"],
      ["Cyd", 20, 50, "7 × 8", "6 × 9", "6 × 9"],
      ["Dan", 10, 50],
    ],
    ["host", "connected", "left", "idle"],
  );
  const namesOf = (pupils: typeof topStudents) => pupils.map(({ studentName }) => studentName);
  // Dan, Bob and Cyd share 50 %, so Dan's lower score puts him first. Bob and Cyd tie on both
  // values and keep their order.
  expect([namesOf(topStudents), namesOf(studentsNeedingHelp)]).toEqual([
    ["Ana", "Bob", "Cyd"],
    ["Dan", "Bob", "Cyd"],
  ]);
  // Bob missed 6 × 9 once and Cyd twice, which makes 3.
  expect(commonErrors.map(({ question, count }) => `${question} ${count}`)).toEqual([
    "6 × 9 3",
    "7 × 8 2",
    "constructor 1",
  ]);
  expect(studentErrors[0]!.errors).toEqual([{ question: "constructor", expected: "?", given: "1" }]);
  // Four results for three pupils present, the host left out, give round(400 / 3) = 133.
  expect([completionRate, rest.idleOrLeftParticipants]).toEqual([133, 2]);
});

test("a pupil without a correct answer comes first among those who need help", () => {
  const { accuracyBuckets, studentsNeedingHelp } = report([
    ["Ana", 30, 60],
    ["Eve", 0, 0],
  ]);
  // An accuracy of 0 must count as a result, not as a missing one.
  expect(accuracyBuckets).toEqual({ fragile: 1, a_consolider: 1, acquis: 0 });
  expect(studentsNeedingHelp.map(({ studentName }) => studentName)).toEqual(["Eve", "Ana"]);
});

// Each row holds the pupils, then one piece of text for each advice, in the expected order.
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
  [[["Ana", 10, 80]], "La classe semble à l'aise sur calcul"],
] as [Pupil[], ...string[]][])("advises after the results %j", (pupils, ...advice) => {
  const given = recommendationsFor(report(pupils));
  // The arrays are compared whole, so an additional advice fails the test too.
  expect(given).toEqual(advice.map((start) => expect.stringContaining(start)));
});

test("no praise when one pupil of three has finished, and no topic to revise after a mixed round", () => {
  const player = (playerId: string, accuracy: number) => ({ playerId, studentName: playerId, score: 5, accuracy });
  const advice = (players: object[], operation: string) =>
    recommendationsFor(
      buildTeacherReport({
        presence: ["Ana", "Tom", "Zoé"].map((playerId) => ({ playerId, studentName: playerId, isTeacher: false })),
        latestRoundDetails: { operation, players },
      } as unknown as RoomView),
    );
  // Ana's 100 % alone must bring no praise, because Tom and Zoé are present without a result.
  expect(advice([player("Ana", 100)], "addition")).toEqual(["Sans résultat dans cette manche : Tom, Zoé."]);
  const all = ["Ana", "Tom", "Zoé"].map((name) => player(name, 10));
  expect(advice(all, "melange")).toEqual(["Former un groupe de besoin avec Ana, Tom, Zoé."]);
});

test("writes answers as the pupils have read and typed them", () => {
  const sent = ["6.6", "-6.5", "-12", "1 h 30", "3/4", "?"];
  // Decimal points become commas and a leading hyphen becomes a real minus sign; times, fractions
  // and "?" stay as they are.
  expect(sent.map(answerText)).toEqual(["6,6", "−6,5", "−12", "1 h 30", "3/4", "?"]);
});
