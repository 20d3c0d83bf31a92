// The progress of a whole class, asked for at once: forty pupils cost the time of one.
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { PupilProgress, TeacherClassView } from "../../rules/replies/class-replies.ts";
import { isStaleRequest } from "../client/reauth.ts";
import { RoomClient } from "../client/room-client.ts";
import type { Span } from "./periods.ts";
import type { TeacherRequest } from "./teacher-request.ts";

/**
 * A teacher goes from the class to a pupil and back many times a minute, and her school shares one address, of which the
 * server takes only so many requests.
 */
const KEPT_MS = 30_000;

interface Answer {
  at: number;
  progress: Promise<PupilProgress>;
}
const answers = new Map<string, Answer>();

/** With all games of the time that is asked for. */
export function pupilProgress({ ask }: TeacherRequest, pupilId: string, span?: Span): Promise<PupilProgress> {
  const times = span && { from: span.from.toISOString(), until: span.until.toISOString() };
  return ask((teacherId, accountToken) => {
    const key = [teacherId, accountToken, pupilId, times?.from].join();
    const now = Date.now();
    for (const [old, { at }] of answers) if (Math.abs(now - at) > KEPT_MS) answers.delete(old);
    const known = answers.get(key);
    if (known) return known.progress;
    const progress = RoomClient.fetchStudentProgress(ONLINE_SERVER_URL, teacherId, accountToken, pupilId, times);
    answers.set(key, { at: now, progress });
    progress.catch(() => answers.delete(key));
    return progress;
  });
}

/** In the order of the class. Whoever's progress cannot be had keeps his place, with nothing in it. */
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

export async function findClass({ ask }: TeacherRequest, classId: string): Promise<TeacherClassView | undefined> {
  const { classes } = await ask((id, token) => RoomClient.fetchTeacherClasses(ONLINE_SERVER_URL, id, token));
  return classes.find(({ id }) => id === classId);
}
