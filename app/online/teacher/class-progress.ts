// Loads a class and the progress of its pupils from the server.
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { PupilProgress, TeacherClassView } from "../../rules/replies/class-replies.ts";
import { isStaleRequest } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import type { Span } from "./periods.ts";
import type { TeacherRequest } from "./teacher-request.ts";

/** With `span`, the reply also contains all games of that period. */
export function pupilProgress({ ask }: TeacherRequest, pupilId: string, span?: Span): Promise<PupilProgress> {
  const times = span && { from: span.from.toISOString(), until: span.until.toISOString() };
  return ask((teacherId, accountToken) =>
    RoomClient.fetchStudentProgress(ONLINE_SERVER_URL, teacherId, accountToken, pupilId, times),
  );
}

/** Sends all requests at once. The result has the order of the class, with undefined for a failed request. */
export const classProgress = (
  request: TeacherRequest,
  students: readonly { playerId: string }[],
  span?: Span,
): Promise<(PupilProgress | undefined)[]> =>
  Promise.all(
    students.map(({ playerId }) =>
      pupilProgress(request, playerId, span).catch((error) => {
        if (isStaleRequest(error)) throw error;
        return undefined;
      }),
    ),
  );

/** The levels of the classes opened so far, by class id, so that the homework form needs no request for them. */
const levels = new Map<string, string>();
export const knownClassLevel = (classId: string): string => levels.get(classId) ?? "";

export async function findClass({ ask }: TeacherRequest, classId: string): Promise<TeacherClassView | undefined> {
  const { classes } = await ask((id, token) => RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token));
  const found = classes.find(({ id }) => id === classId);
  if (found) levels.set(classId, found.niveau);
  return found;
}
