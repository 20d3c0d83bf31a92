// Classes of teachers, homework and who asks for it, and families.
import type { ClassReplies } from "../../rules/replies/class-replies.ts";
import { get, operations, post, proven, tokenOf } from "./room-request.ts";

export interface HomeworkRequest {
  studentId: string;
  accountToken: string;
  studentName: string;
  recipientType: "family" | "school";
  /** Of a class, its teacher unless given. */
  recipientId?: string;
  classId?: string;
}

export const classOperations = operations<ClassReplies>()({
  fetchTeacherClasses: (teacherId: string, accountToken?: string) =>
    get("/api/classes/list", { teacherId }, accountToken),
  createTeacherClass: post("/api/classes/create", ["teacherId", "accountToken", "className", "niveau"]),
  addStudentToClass: post("/api/classes/add-student", ["teacherId", "accountToken", "classId", "pairingCode"]),
  removeStudentFromClass: post("/api/classes/remove-student", ["teacherId", "accountToken", "classId", "playerId"]),
  deleteTeacherClass: post("/api/classes/delete", ["teacherId", "accountToken", "classId"]),
  fetchStudentProgress: (teacherId: string, accountToken: string, playerId: string) =>
    get("/api/classes/student-progress", { teacherId, playerId }, accountToken),

  createHomework: post(
    "/api/homework/create",
    [
      "teacherId",
      "accountToken",
      "classId",
      "title",
      "operation",
      "niveau",
      "style",
      "minParties",
      "deadlineDays",
      "targetStudents",
    ],
    { targetStudents: [] },
  ),
  fetchTeacherHomeworks: (teacherId: string, accountToken?: string) =>
    get("/api/homework/list", { teacherId }, accountToken),
  fetchHomeworkResults: (teacherId: string, accountToken: string, homeworkId: string) =>
    get("/api/homework/results", { teacherId, homeworkId }, accountToken),
  fetchStudentHomeworks: (playerId: string, accountToken?: string) =>
    get("/api/homework/student", { playerId }, accountToken),
  submitHomework: post("/api/homework/submit", [
    "playerId",
    "accountToken",
    "homeworkId",
    "playerName",
    "score",
    "correctes",
    "total",
  ]),
  deleteHomework: post("/api/homework/delete", ["teacherId", "accountToken", "homeworkId"]),
  requestHomework: (request: HomeworkRequest) => proven("/api/homework-request", request),
  listHomeworkRequests: (recipientId: string, accountToken?: string) =>
    get("/api/homework-request/list", { recipientId }, accountToken),
  dismissHomeworkRequest: (requestId: string, accountToken: string) => ({
    method: "POST",
    path: "/api/homework-request/dismiss",
    accountToken,
    body: { requestId, accountToken },
  }),

  createFamily: post("/api/family/create", ["parentId", "accountToken", "familyName", "parentLabel"]),
  joinFamily: post("/api/family/join", ["parentId", "accountToken", "inviteCode", "parentLabel"]),
  updateFamilyParentLabel: post("/api/family/update-label", ["parentId", "accountToken", "parentLabel"]),
  fetchMyFamily: (parentId: string, accountToken?: string) => get("/api/family/mine", { parentId }, accountToken),
  addChildToFamily: post("/api/family/add-child", ["parentId", "accountToken", "pairingCode"]),
  removeChildFromFamily: post("/api/family/remove-child", ["parentId", "accountToken", "childId"]),
  leaveFamily: post("/api/family/leave", ["parentId", "accountToken"]),
  leaveFamilyAsChild: post("/api/family/leave-as-child", ["playerId", "accountToken", "familyId"]),
  fetchMyFamilies: (playerId: string, accountToken?: string) =>
    get("/api/family/where-am-i", { playerId }, tokenOf({ playerId, accountToken })),
});
