// Requests about teachers' classes, homework and families.
import { ask, operations, send, speakerOf } from "./room-request.ts";

/**
 * `studentId` and `accountToken` identify the pupil who asks, and `requestHomework` builds the
 * speaker from them. The recipient is the one who later lists the request under `recipientId`.
 */
export interface HomeworkRequest {
  studentId: string;
  accountToken: string;
  studentName: string;
  recipientType: "family" | "school";
  /** For a class, its teacher if omitted. */
  recipientId?: string;
  classId?: string;
}

/**
 * In the requests that read, the caller's id appears twice: under the route's own name, such as
 * `teacherId` or `parentId`, and as the speaker's `playerId`, next to the token. Both must name
 * the same person.
 */
export const classOperations = operations({
  fetchTeacherClasses: (teacherId: string, accountToken?: string) =>
    ask("GET /api/classes/list", { teacherId }, { speaker: { playerId: teacherId, accountToken } }),
  createTeacherClass: send("POST /api/classes/create", "teacherId"),
  addStudentToClass: send("POST /api/classes/add-student", "teacherId"),
  removeStudentFromClass: send("POST /api/classes/remove-student", "teacherId"),
  deleteTeacherClass: send("POST /api/classes/delete", "teacherId"),
  // Two people are involved: the teacher speaks, with the teacher's token, while `playerId` is the
  // pupil being read about. Without `times` the spread adds nothing and the request carries no
  // period; with it, both ends are required.
  fetchStudentProgress: (
    teacherId: string,
    accountToken: string,
    playerId: string,
    times?: { from: string; until: string },
  ) =>
    ask(
      "GET /api/classes/student-progress",
      { teacherId, playerId, ...times },
      { speaker: { playerId: teacherId, accountToken } },
    ),

  createHomework: send("POST /api/homework/create", "teacherId", { targetStudents: [] }),
  fetchTeacherHomeworks: (teacherId: string, accountToken?: string) =>
    ask("GET /api/homework/list", { teacherId }, { speaker: { playerId: teacherId, accountToken } }),
  // The homework is named in addition to the teacher, who remains the speaker.
  fetchHomeworkResults: (teacherId: string, accountToken: string, homeworkId: string) =>
    ask("GET /api/homework/results", { teacherId, homeworkId }, { speaker: { playerId: teacherId, accountToken } }),
  fetchStudentHomeworks: (playerId: string, accountToken?: string) =>
    ask("GET /api/homework/student", { playerId }, { speaker: { playerId, accountToken } }),
  submitHomework: send("POST /api/homework/submit", "playerId"),
  deleteHomework: send("POST /api/homework/delete", "teacherId"),
  // The speaker type calls the id `playerId`, so `studentId` is renamed for it. The body is sent
  // whole and keeps its own field names.
  requestHomework: (body: HomeworkRequest) => {
    const speaker = { playerId: body.studentId, accountToken: body.accountToken };
    return ask("POST /api/homework-request", {}, { speaker, isTokenInHeader: true, body });
  },
  listHomeworkRequests: (recipientId: string, accountToken?: string) =>
    ask("GET /api/homework-request/list", { recipientId }, { speaker: { playerId: recipientId, accountToken } }),
  // The speaker has only a token here, since the caller passes no player id. The request is named
  // by `requestId` in the body, and the address values stay empty.
  dismissHomeworkRequest: (requestId: string, accountToken: string) =>
    ask(
      "POST /api/homework-request/dismiss",
      {},
      { speaker: { accountToken }, isTokenInHeader: true, body: { requestId, accountToken } },
    ),

  createFamily: send("POST /api/family/create", "parentId"),
  joinFamily: send("POST /api/family/join", "parentId"),
  updateFamilyParentLabel: send("POST /api/family/update-label", "parentId"),
  fetchMyFamily: (parentId: string, accountToken?: string) =>
    ask("GET /api/family/mine", { parentId }, { speaker: { playerId: parentId, accountToken } }),
  addChildToFamily: send("POST /api/family/add-child", "parentId"),
  removeChildFromFamily: send("POST /api/family/remove-child", "parentId"),
  leaveFamily: send("POST /api/family/leave", "parentId"),
  leaveFamilyAsChild: send("POST /api/family/leave-as-child", "playerId"),
  // Asks from the child's side, with the child's own id and token, whereas `fetchMyFamily` asks as
  // the parent.
  fetchMyFamilies: (playerId: string, accountToken?: string) =>
    ask("GET /api/family/where-am-i", { playerId }, { speaker: speakerOf({ playerId, accountToken }) }),
});
