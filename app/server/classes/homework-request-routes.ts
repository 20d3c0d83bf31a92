// A pupil asks a parent or teacher for an exercise.
import { randomBytes } from "node:crypto";
import { DAY_MS } from "../../core/durations.ts";
import { requireProof } from "../accounts/proven-fields.ts";
import { logConnection } from "../operator/connection-log.ts";
import { routes } from "../request/routes.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { HOMEWORK_REQUEST_RETENTION_MS } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import { firstName, managedClass, pupilNames, pupilOf, schoolLevelOf } from "./class-members.ts";
import { sentPupilName } from "./homework.ts";

/**
 * The limit applies to one pupil and one adult, so requests to another adult are counted
 * separately.
 */
const MAX_OPEN = 3;

function ask(exchange: Exchange<"POST /api/homework-request">): true {
  const { server, body, reply, refuse } = exchange;
  const [studentId = "", classId = ""] = [body.studentId, body.classId].map((text) => sanitizeText(text));
  // Pupils do not know their teacher's player id.
  const teacher = sanitizeText(body.recipientType) === "school" ? server.teacherClasses.peek(classId)?.teacherId : "";
  // For a school request the teacher found through the class fills in a missing recipientId. A
  // family request has no such substitute and must name the parent.
  const recipientId = sanitizeText(body.recipientId, teacher);
  if (!studentId || !recipientId || !classId) return refuse(400, "Champs requis manquants");
  if (!requireProof(exchange, studentId)) return true;
  // This confirms that the recipient manages the class, so a pupil cannot send a request to an
  // unrelated adult by combining his id with some class.
  const entry = managedClass(server, classId, recipientId);
  if (!entry) return refuse(404, "Classe introuvable");
  if (!pupilOf(entry, studentId)) return refuse(403, "Tu n'es pas dans cette classe");

  const now = server.now();
  // A request stops counting once it is dismissed or a full day old. With three open requests, the
  // fourth is refused until one of them is dismissed or reaches 24 hours.
  let open = 0;
  for (const request of server.homeworkRequests.values()) {
    const isOpen = now - request.createdAt < DAY_MS && request.dismissedAt === null;
    if (isOpen && request.studentId === studentId && request.recipientId === recipientId) open++;
  }
  if (open >= MAX_OPEN) return refuse(429, "Trop de demandes recentes. Patiente que ton parent / prof reponde.");

  // Six random bytes give 12 hexadecimal digits.
  const id = `hwreq_${randomBytes(6).toString("hex")}`;
  server.homeworkRequests.set(id, {
    id,
    studentId,
    studentName: sentPupilName(body.studentName) || "Élève",
    recipientType: sanitizeText(body.recipientType) === "school" ? "school" : "family",
    recipientId,
    classId,
    createdAt: now,
    dismissedAt: null,
  });
  markRankingsDirty(server);
  logConnection(exchange, "homework_request", { extra: `${studentId} → ${recipientId}` });
  return reply({ requestId: id });
}

function list(exchange: Exchange<"GET /api/homework-request/list">): true {
  const { server, query, reply, refuse } = exchange;
  const recipientId = sanitizeText(query.get("recipientId"));
  if (!recipientId) return refuse(400, "recipientId requis");
  if (!requireProof(exchange, recipientId)) return true;
  // Older requests are only left out of the answer here; they are not deleted.
  const oldest = server.now() - HOMEWORK_REQUEST_RETENTION_MS;
  const requests = [...server.homeworkRequests.values()].filter(
    (request) => request.recipientId === recipientId && !request.dismissedAt && request.createdAt > oldest,
  );
  return reply({
    requests: requests
      .sort((a, b) => b.createdAt - a.createdAt)
      .map((request) => {
        // The name from the class list is preferred. The name sent with the request is shown when
        // firstName finds none in the account, when the adult no longer manages the class, or when
        // the pupil is not among its names.
        const { studentId, studentName, classId } = request;
        const account = server.rankings.peek(studentId);
        const entry = firstName(account) ? managedClass(server, classId, recipientId) : undefined;
        const known = entry && pupilNames(server, entry).get(studentId);
        return { ...request, studentName: known || studentName, schoolLevel: schoolLevelOf(account) };
      }),
  });
}

function dismiss(exchange: Exchange<"POST /api/homework-request/dismiss">): true {
  const { server, body, reply, refuse } = exchange;
  const requestId = sanitizeText(body.requestId);
  if (!requestId) return refuse(400, "requestId requis");
  const request = server.homeworkRequests.get(requestId);
  if (!request) return refuse(404, "Demande introuvable");
  // The proof is asked of the recipient stored in the request, not of an id in the body, so the
  // request has to be looked up first.
  if (!requireProof(exchange, request.recipientId)) return true;
  // The request stays in the table with this time. Both the list and the count of open requests
  // then skip it, which frees a place for the pupil.
  request.dismissedAt = server.now();
  markRankingsDirty(server);
  return reply({});
}

/**
 * Of these routes only ask adds a record, so only ask is wrapped in growing.
 */
export const homeworkRequestRoutes = routes({
  "POST /api/homework-request": growing(ask),
  "GET /api/homework-request/list": list,
  "POST /api/homework-request/dismiss": dismiss,
});
