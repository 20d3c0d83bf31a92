/*
 * Defines the two stored tables of homework and homework requests, with what each keeps in memory
 * and what it writes to storage. Each table brings its own rule for what happens when accounts or
 * classes depart: a homework can lose single pupils or go as a whole, while a request only goes as
 * a whole. Submissions are a Map in memory and a plain object in storage.
 */
import type { HomeworkGame, HomeworkResult, HomeworkWish } from "../../rules/replies/class-replies.ts";
import { associationWithoutSecrets } from "../accounts/association-secrets.ts";
import { mentions, removeKeys, removeWhere } from "../state/departures.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface HomeworkSubmission extends Pick<HomeworkResult, "playerName" | "parties" | "bestScore" | "completed"> {
  /** The ids that the pupil's device has given to the games. */
  gameIds?: string[];
}

export interface Homework extends HomeworkGame {
  teacherId: string;
  classId: string;
  targetStudents: string[];
  submissions: Map<string, HomeworkSubmission>;
}

interface HomeworkRequest extends Omit<HomeworkWish, "schoolLevel"> {
  dismissedAt: number | null;
}

type StoredHomework = Omit<Homework, "submissions"> & { submissions?: Record<string, HomeworkSubmission> };

export const homeworks = section("homeworks", () =>
  createStoredTable<Homework, StoredHomework>({
    forget({ teacherId, classId, targetStudents, submissions }, departure) {
      const { playerIds, classIds } = departure;
      const wasAmongSome = removeWhere(targetStudents, (id) => playerIds.has(id));
      // An empty list would mean the whole class, so the homework is deleted with its last pupil.
      const isForNobody = wasAmongSome && !targetStudents.length;
      if (playerIds.has(teacherId) || classIds.has(classId) || isForNobody) return "gone";
      // removeKeys has to stand first: after a true wasAmongSome, the || would skip it and the
      // pupil's submissions would stay.
      return removeKeys(submissions, departure) || wasAmongSome;
    },
    keyOf: ({ id }) => id,
    write: (homework) => ({ ...homework, submissions: Object.fromEntries(homework.submissions) }),
    // A stored homework without submissions gets an empty Map.
    read: (homework) => ({ ...homework, submissions: new Map(Object.entries(homework.submissions ?? {})) }),
  }),
);

export const homeworkRequests = section("homeworkRequests", () =>
  createStoredTable<HomeworkRequest>({
    // Gives "gone" or false, since a request has no part that could be removed alone.
    forget: (request, { playerIds, classIds }) =>
      (classIds.has(request.classId) || mentions(request, playerIds)) && "gone",
    keyOf: ({ id }) => id,
    write: associationWithoutSecrets,
    read: associationWithoutSecrets,
  }),
);
