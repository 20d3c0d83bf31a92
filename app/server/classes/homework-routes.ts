// Homework: games that a teacher or parent sets, to be played before a deadline.

import { randomInt } from "node:crypto";
import { WEEK_MS } from "../../core/durations.ts";
import { homeworkSuccess } from "../../rules/homework-success.ts";
import type { StudentHomework } from "../../rules/replies/class-replies.ts";
import type { Line } from "../../rules/replies/replies.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { getClientIp } from "../request/client-address.ts";
import { routes } from "../request/routes.ts";
import { isSafePlayerId, sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { MAX_HOMEWORKS_PER_TEACHER, MAX_KEPT_HOMEWORKS, MAX_PLAUSIBLE_SCORE, MAX_PUPILS } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { firstName, isFamily, labelOfParent, managedClass, pupilNames, pupilOf } from "./class-members.ts";
import { homeworkReader, isExpired, isMeantFor, recipientsFor, sentPupilName } from "./homework.ts";
import type { Homework, HomeworkSubmission } from "./homework-table.ts";

const MAX_TITLE = 80;
/** Operations, levels and styles are limited in length but not checked, because newer pages may have more of them. */
const MAX_KEY = 40;
/**
 * This bounds the games stored for one pupil in one homework.
 */
const MAX_GAMES = 100;
/** A result is accepted this long after its game, for devices without internet. */
const LATEST_MS = WEEK_MS;

/** A missing or invalid number, or 0, is replaced by `usual`. */
const numberWithin = (value: unknown, usual: number, max: number): number =>
  Math.min(Math.max(Math.round(sanitizeNumber(value) || usual), 1), max);

/** Counts calendar days, so that the deadline keeps its hour when summer time begins or ends. */
function daysFrom(time: number, days: number): string {
  // setDate works in the server's local time and carries over the end of a month: 28 January plus
  // 7 days is 4 February at the same hour.
  const date = new Date(time);
  date.setDate(date.getDate() + days);
  return date.toISOString();
}

/** The fields that both pupils and adults see. */
const shownHomework = (homework: ReadonlyRow<Homework>) => {
  // The ids of the class, the adult and the chosen pupils are left out, because listForPupil sends
  // these fields as they are. The list for adults adds those ids itself.
  const { id, className, title, operation, niveau, style, minParties, deadline, createdAt } = homework;
  return { id, className, title, operation, niveau, style, minParties, deadline, createdAt };
};

/**
 * The result is a shallow copy, so the stored homework keeps its submissions. It still contains
 * teacherId and targetStudents and is therefore used only in answers to adults.
 */
const withoutSubmissions = ({ submissions: _, ...homework }: ReadonlyRow<Homework>) => homework;

function create(exchange: Exchange<"POST /api/homework/create">): true {
  const { server, body, reply, refuse } = exchange;
  const fields = provenFields(exchange, ["teacherId", "accountToken", "classId"], "Champs requis manquants");
  if (!fields) return true;
  const { teacherId, classId } = fields;
  const title = sanitizeText(body.title, "Devoir").slice(0, MAX_TITLE);
  const entry = managedClass(server, classId, teacherId);
  if (!entry) return refuse(404, "Classe introuvable");
  // Homework in a family that the parent has left does not count, because he can no longer delete it.
  const own = [...server.homeworks.values()].filter(
    (homework) => homework.teacherId === teacherId && managedClass(server, homework.classId, teacherId),
  );
  // There are two limits. Expired homework frees a place among the active ones, but it counts
  // towards the kept ones until somebody deletes it.
  const active = own.filter((homework) => !isExpired(homework, dateNow(server)));
  if (active.length >= MAX_HOMEWORKS_PER_TEACHER)
    return refuse(429, `Maximum ${MAX_HOMEWORKS_PER_TEACHER} devoirs actifs`);
  if (own.length >= MAX_KEPT_HOMEWORKS)
    return refuse(429, `Maximum ${MAX_KEPT_HOMEWORKS} devoirs gardés. Il faut d’abord en supprimer un ancien.`);

  const key = (value: unknown, usual: string) => sanitizeText(value, usual).slice(0, MAX_KEY);
  // Anything but an array is read as an empty list. Unusable and blank ids are dropped before the
  // list is cut to MAX_PUPILS, so they take no places.
  const targets: unknown[] = Array.isArray(body.targetStudents) ? body.targetStudents : [];
  const now = server.now();
  // The id joins the time to a random number below 36^4, which is at most four digits in base 36,
  // so homework created in the same millisecond rarely collides. Numbers out of range are adjusted
  // and not refused: 50 games become 20, and a deadline of 30 days becomes 14.
  const homework: Homework = {
    id: `hw-${now.toString(36)}${randomInt(36 ** 4).toString(36)}`,
    teacherId,
    classId,
    className: entry.className,
    title,
    operation: key(body.operation, "melange"),
    niveau: key(body.niveau, "cm1"),
    style: key(body.style, "normal"),
    minParties: numberWithin(body.minParties, 3, 20),
    targetStudents: targets.filter((id) => isSafePlayerId(id) && id.trim() !== "").slice(0, MAX_PUPILS) as string[],
    deadline: daysFrom(now, numberWithin(body.deadlineDays, 7, 14)),
    createdAt: dateNow(server),
    submissions: new Map(),
  };
  server.homeworks.set(homework.id, homework);
  markRankingsDirty(server);
  logConnection(exchange, "homework_create", { playerId: teacherId, playerName: homework.title });
  return reply({
    homework: { ...withoutSubmissions(homework), studentCount: entry.students.length },
  });
}

function list(exchange: Exchange<"GET /api/homework/list">): true {
  const { server, reply } = exchange;
  const fields = provenFields(exchange, ["teacherId", "accountToken"], "teacherId et accountToken requis");
  if (!fields) return true;
  const { teacherId } = fields;
  const now = dateNow(server);
  // This is the same test that withHomework applies, so the list shows the homework whose results
  // the adult can open. It may have been set by someone else, which is why createdBy is sent.
  const own = [...server.homeworks.values()].filter(homeworkReader(server, teacherId));
  return reply({
    homeworks: own.map((homework) => {
      const recipients = recipientsFor(server, homework, teacherId);
      // The search starts from the present recipients, so the result of a pupil who is no longer
      // one is not counted. A missing or incomplete submission adds nothing.
      const finished = recipients.flatMap(({ playerId }) => {
        const submission = homework.submissions.get(playerId);
        return submission?.completed ? [submission] : [];
      });
      // A success value makes sense only for a single recipient, so with several it is null. With
      // one who has not finished, homeworkSuccess receives an empty list.
      return {
        ...shownHomework(homework),
        classId: homework.classId,
        studentCount: recipients.length,
        completedCount: finished.length,
        success: recipients.length === 1 ? (homeworkSuccess(finished[0]?.parties ?? []) ?? null) : null,
        isExpired: isExpired(homework, now),
        createdBy: homework.teacherId,
        targetStudents: homework.targetStudents ?? [],
      };
    }),
  });
}

/** Runs the route if this adult may read the homework; otherwise answers 404. */
const withHomework =
  <Asked extends Line>(route: (exchange: Exchange<Asked>, homework: ReadonlyRow<Homework>, adultId: string) => true) =>
  (exchange: Exchange<Asked>): true => {
    // The proof comes first, so the routes wrapped here can rely on the adultId they receive.
    const fields = provenFields(exchange as Exchange, ["teacherId", "accountToken", "homeworkId"], "Champs requis");
    if (!fields) return true;
    const { teacherId, homeworkId } = fields;
    // Unknown homework and homework that this adult may not read give the same 404, so the answer
    // does not reveal which ids exist.
    const homework = exchange.server.homeworks.peek(homeworkId);
    return homework && homeworkReader(exchange.server, teacherId)(homework)
      ? route(exchange, homework, teacherId)
      : exchange.refuse(404, "Devoir introuvable");
  };

const results = withHomework<"GET /api/homework/results">(({ server, reply }, homework, adultId) => {
  const entry = managedClass(server, homework.classId, adultId);
  // If the adult does not manage the class, names is undefined and known below becomes an empty
  // string.
  const names = entry && pupilNames(server, entry);
  return reply({
    homework: withoutSubmissions(homework),
    students: recipientsFor(server, homework, adultId).map(({ playerId }) => {
      // A recipient who has sent nothing is still listed. The empty object leaves these four
      // values undefined, and the defaults below turn them into an unfinished row with zeros.
      const { playerName, completed, bestScore, parties } = homework.submissions.get(playerId) ?? {};
      const known = names?.get(playerId) ?? "";
      return {
        playerId,
        // The name in the class list is preferred, because the one sent with the results may be a nickname.
        playerName: firstName(server.rankings.peek(playerId)) ? known : playerName || known,
        completed: completed ?? false,
        bestScore: bestScore ?? 0,
        partiesCount: parties?.length ?? 0,
        parties: parties ?? [],
      };
    }),
  });
});

/**
 * The pupils' submissions are stored inside the homework, so they disappear with it.
 */
const remove = withHomework<"POST /api/homework/delete">(({ server, reply }, { id }) => {
  server.homeworks.delete(id);
  markRankingsDirty(server);
  return reply({});
});

function listForPupil(exchange: Exchange<"GET /api/homework/student">): true {
  const { server, reply } = exchange;
  const fields = provenFields(exchange, ["playerId", "accountToken"], "playerId et accountToken requis");
  if (!fields) return true;
  const { playerId } = fields;
  const now = dateNow(server);
  const open: StudentHomework[] = [];
  for (const homework of server.homeworks.values()) {
    // Expired homework is left out for pupils, whereas adults still see it, marked with isExpired.
    if (isExpired(homework, now) || !isMeantFor(homework, playerId)) continue;
    // Membership is checked on each request. A pupil who has left the class no longer sees its
    // homework, even if targetStudents still names him.
    const entry = server.teacherClasses.peek(homework.classId);
    if (!entry || !pupilOf(entry, playerId)) continue;
    const own = homework.submissions.get(playerId);
    // A pupil without a submission gets zeros. Only family homework carries a label, because a
    // family may have more than one parent.
    open.push({
      ...shownHomework(homework),
      sourceType: isFamily(entry) ? "family" : "school",
      sourceLabel: isFamily(entry) ? labelOfParent(entry, homework.teacherId) : "",
      completed: own?.completed ?? false,
      partiesCount: own?.parties.length ?? 0,
      bestScore: own?.bestScore ?? 0,
    });
  }
  return reply({ homeworks: open });
}

function submit(exchange: Exchange<"POST /api/homework/submit">): true {
  const { server, request, body, reply, refuse } = exchange;
  const fields = provenFields(exchange, ["playerId", "accountToken", "homeworkId"], "Champs requis");
  if (!fields) return true;
  const { playerId, homeworkId } = fields;
  const homework = server.homeworks.get(homeworkId);
  if (!homework) return refuse(404, "Devoir introuvable");
  // The game may have been played earlier, while the device was offline.
  const playedAgo = Math.min(Math.max(sanitizeNumber(body.playedAgo), 0), LATEST_MS);
  // The deadline is compared with the time of the game, not of the request. If it was Monday 18:00
  // and the result arrives on Tuesday at 10:00, a game played 17 hours earlier counts as Monday
  // 17:00 and is accepted. Negative values become 0, so a game cannot lie in the future.
  const playedAt = new Date(server.now() - playedAgo).toISOString();
  if (isExpired(homework, playedAt)) return refuse(410, "Devoir expire");
  const entry = server.teacherClasses.peek(homework.classId);
  if (!entry || !pupilOf(entry, playerId)) return refuse(403, "Tu n'es pas dans cette classe");
  if (!isMeantFor(homework, playerId)) return refuse(403, "Ce devoir ne t’est pas destiné.");

  // This is either the stored submission or a new one that enters the map further down. From then
  // on, changes to own are changes to the stored data.
  const own: HomeworkSubmission = homework.submissions.get(playerId) ?? {
    playerName: "",
    parties: [],
    bestScore: 0,
    completed: false,
  };
  // This is a function so that the numbers are read when the answer is sent. After a new game they
  // include it; for a repeated one they are unchanged.
  const answer = () =>
    reply({ completed: own.completed, partiesCount: own.parties.length, minParties: homework.minParties });
  // The id is shortened before it is compared and stored, so a long one is still recognised when
  // it is sent again. A game without an id cannot be recognised and counts each time.
  const gameId = sanitizeText(body.gameId).slice(0, MAX_KEY);
  // The result was already stored, but the first answer did not arrive.
  if (gameId && own.gameIds?.includes(gameId)) return answer();
  homework.submissions.set(playerId, own);
  own.playerName = sentPupilName(body.playerName) || own.playerName;
  // Repeated results have been answered before this check, so sending the hundredth game again
  // does not produce an error.
  if (own.parties.length >= MAX_GAMES) return refuse(429, `Limite de ${MAX_GAMES} tentatives atteinte sur ce devoir`);
  // Unlike numberWithin, this allows 0, which is a normal score.
  const count = (value: unknown, most = MAX_PLAUSIBLE_SCORE) =>
    Math.min(Math.max(Math.round(sanitizeNumber(value)), 0), most);
  // The total is worked out first because it caps the correct answers: 12 correct out of 10
  // becomes 10. A total of 0 is passed on as undefined, so that the general maximum applies and
  // the correct answers are not all cut to 0.
  const total = count(body.total);
  const game = { score: count(body.score), correctes: count(body.correctes, total || undefined), total };
  own.parties = [...own.parties, { ...game, date: playedAt }];
  if (gameId) own.gameIds = [...(own.gameIds ?? []), gameId];
  own.bestScore = Math.max(own.bestScore, game.score);
  // Only the number of games decides, whatever their scores: with minParties 3, the third game
  // completes the homework.
  own.completed = own.parties.length >= homework.minParties;
  markRankingsDirty(server);
  trackAnalytics(server, "game", getClientIp(request));
  return answer();
}

/**
 * Creating homework and submitting a game both add stored data, so these two routes are wrapped in
 * growing.
 */
export const homeworkRoutes = routes({
  "POST /api/homework/create": growing(create),
  "GET /api/homework/list": list,
  "GET /api/homework/results": results,
  "GET /api/homework/student": listForPupil,
  "POST /api/homework/submit": growing(submit),
  "POST /api/homework/delete": remove,
});
