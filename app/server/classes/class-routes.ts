// The routes of a teacher's classes.

import { randomUUID } from "node:crypto";
import { LEVELS } from "../../core/catalogue/tables.ts";
import type { Line } from "../../rules/replies/replies.ts";
import { provenFields } from "../accounts/proven-fields.ts";
import { dateNow } from "../date-now.ts";
import { logConnection } from "../operator/connection-log.ts";
import { routes } from "../request/routes.ts";
import { sanitizeEnum, shortText } from "../request/sanitize.ts";
import { type Exchange, markRankingsDirty } from "../server-context.ts";
import { MAX_PUPILS, MAX_TEACHER_CLASSES, MAX_TEACHER_CLASSES_PER_TEACHER } from "../server-limits.ts";
import { growing } from "../state/growth-share.ts";
import { isFamily, pseudoOf, pupilNames, pupilOf, pupilView } from "./class-members.ts";
import type { TeacherClass } from "./class-table.ts";
import { dropStrayHomework } from "./homework.ts";
import { linkPupil } from "./pairing.ts";

/**
 * Longer names are cut to this length, not refused.
 */
const MAX_NAME = 60;
const FIELDS_MISSING = "Tous les champs sont requis";

/** The competition level is for single players, not for classes. */
const CLASS_LEVELS = LEVELS.filter((level) => level !== "concours");

/**
 * Checks the proof first, then the limit of the server, then that of the teacher, and writes only
 * after all three. The reply carries the cleaned name and level, so the client can show what was
 * really stored.
 */
function create(exchange: Exchange<"POST /api/classes/create">): true {
  const { server, body, reply, refuse } = exchange;
  const fields = provenFields(
    exchange,
    ["teacherId", "accountToken", "className"],
    "teacherId, accountToken et className requis",
    "Token invalide pour ce compte",
  );
  // provenFields has already sent the refusal, so nothing more may be sent here.
  if (!fields) return true;
  const { teacherId } = fields;
  const className = fields.className.slice(0, MAX_NAME);
  // The table also holds families, so they count towards this limit.
  if (server.teacherClasses.size >= MAX_TEACHER_CLASSES) return refuse(503, "Capacité serveur atteinte");
  let own = 0;
  // Compares only the owner, so a family that the teacher owns takes one of his places: with one
  // family, 49 classes are possible.
  for (const entry of server.teacherClasses.values()) if (entry.teacherId === teacherId) own++;
  if (own >= MAX_TEACHER_CLASSES_PER_TEACHER)
    return refuse(400, `Maximum ${MAX_TEACHER_CLASSES_PER_TEACHER} classes par enseignant`);

  // An unknown level, or "concours", becomes "" and does not stop the creation.
  const niveau = sanitizeEnum(body.niveau, CLASS_LEVELS, "");
  const id = randomUUID();
  server.teacherClasses.set(id, { id, teacherId, className, niveau, students: [], createdAt: dateNow(server) });
  markRankingsDirty(server);
  logConnection(exchange, "class_create", { playerId: teacherId, extra: `class=${className} niveau=${niveau}` });
  return reply({ classId: id, className, niveau });
}

function list(exchange: Exchange<"GET /api/classes/list">): true {
  const { server, reply } = exchange;
  const fields = provenFields(exchange, ["teacherId", "accountToken"], "teacherId et accountToken requis");
  if (!fields) return true;
  // Families are stored in the same table under their owner's id and must be filtered out here.
  const own = [...server.teacherClasses.values()].filter(
    (entry) => entry.teacherId === fields.teacherId && !isFamily(entry),
  );
  return reply({
    classes: own.map((entry) => {
      const { id, className, niveau, createdAt, students } = entry;
      // Worked out once for the whole class, because the name shown for a pupil depends on whether
      // others share it.
      const names = pupilNames(server, entry);
      return {
        id,
        className,
        niveau: niveau || "",
        createdAt,
        studentCount: students.length,
        students: students.map((student) => {
          // The account can be absent, hence the optional access to its profile below.
          const account = server.rankings.peek(student.playerId);
          return {
            ...pupilView(server, student, names.get(student.playerId)!),
            pseudo: pseudoOf(account),
            school: shortText(account?._syncedProfile?.school),
          };
        }),
      };
    }),
  });
}

/** Runs the route only if the authenticated teacher owns the class. */
const inOwnClass =
  <Asked extends Line>(
    refusal: string,
    route: (exchange: Exchange<Asked>, entry: TeacherClass, playerId: string) => true,
    more: string[] = [],
  ) =>
  (exchange: Exchange<Asked>): true => {
    // The proof comes before the lookup, so nobody can probe class ids without a valid account.
    // Fields named in `more` become required too.
    const fields = provenFields(
      exchange as Exchange,
      ["teacherId", "accountToken", "classId", ...more],
      FIELDS_MISSING,
    );
    if (!fields) return true;
    const entry = exchange.server.teacherClasses.get(fields.classId!);
    // An unknown class and another teacher's class get the same refusal, so the reply does not
    // tell which ids exist.
    return entry && entry.teacherId === fields.teacherId
      ? route(exchange, entry, fields.playerId ?? "")
      : exchange.refuse(404, refusal);
  };

/**
 * The order matters: everything that can be refused without the code is checked before linkPupil,
 * so that a full class costs neither the code nor an attempt.
 */
const addStudent = inOwnClass<"POST /api/classes/add-student">("Classe introuvable", (exchange, entry) => {
  const { reply, refuse } = exchange;
  // The owner of a family passes the check of inOwnClass, since he is its teacherId. Without this
  // line a child could be added here under the rules for classes.
  if (isFamily(entry)) return refuse(404, "Classe introuvable");
  if (entry.students.length >= MAX_PUPILS) return refuse(400, `Maximum ${MAX_PUPILS} élèves par classe`);
  const student = linkPupil(exchange, entry, "class", entry.teacherId);
  // linkPupil has already sent its refusal.
  if (!student) return true;
  const { playerId, playerName } = student;
  const extra = `class=${entry.className} student=${playerId}`;
  logConnection(exchange, "class_add_student", { playerId: entry.teacherId, extra });
  return reply({ playerId, playerName });
});

/**
 * Does not check for a family, so the parent who owns one can remove a child here as well.
 */
const removeStudent = inOwnClass<"POST /api/classes/remove-student">(
  "Classe introuvable",
  ({ server, reply, refuse }, entry, playerId) => {
    const student = pupilOf(entry, playerId);
    if (!student) return refuse(404, "Élève non trouvé dans cette classe");
    // Relies on pupilOf returning the very element of the array. A copy would give index -1, and
    // the splice would then remove the last pupil.
    entry.students.splice(entry.students.indexOf(student), 1);
    markRankingsDirty(server);
    return reply({});
  },
  ["playerId"],
);

const remove = inOwnClass<"POST /api/classes/delete">(
  "Classe introuvable ou accès refusé",
  ({ server, reply }, { id }) => {
    // The class must leave the table before dropStrayHomework runs, because that call gets only
    // the server and no class id.
    server.teacherClasses.delete(id);
    dropStrayHomework(server);
    markRankingsDirty(server);
    return reply({});
  },
);

/**
 * Only the route that adds an entry to the table of classes is wrapped in growing.
 */
export const classRoutes = routes({
  "POST /api/classes/create": growing(create),
  "GET /api/classes/list": list,
  "POST /api/classes/add-student": addStudent,
  "POST /api/classes/remove-student": removeStudent,
  "POST /api/classes/delete": remove,
});
