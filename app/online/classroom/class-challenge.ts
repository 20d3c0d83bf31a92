// The challenge that a teacher sets for the class. It counts in every game of the pupils in the room, and ends with the lesson.

import { LEVELS } from "../../core/catalogue/tables.ts";
import { getLevelLabel } from "../../core/language/labels.ts";
import { shownName } from "../../core/language/shown-name.ts";
import type { TeacherChallenge } from "../../core/record/field-kinds.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { getHubProfile } from "../../home/pages/hub-kit.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { isRoomHost } from "../client/room-access.ts";
import { RoomClient } from "../client/room-client.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { knownRoom } from "./room-memory.ts";

interface PlayedGame {
  level: string;
  operation: string;
  style: string;
}

const FIELDS = ["title", "operation", "style", "targetScore", "active"] as const;

/** Copies the room's challenge into the pupil's profile. Private rooms among friends have no teacher, so nothing is copied. */
export function takeClassChallenge({ teacherChallenge: asked }: RoomView): void {
  const { teacherChallenge: known, roomCode } = viewData().profile;
  const room = knownRoom();
  if (!asked || (room?.salon && room.roomCode === roomCode)) return;
  if (FIELDS.some((field) => asked[field] !== known?.[field])) saveProfile({ teacherChallenge: asked });
}

/** A teacher's own challenge is kept. */
export function leaveClassChallenge(): void {
  const { teacherChallenge } = viewData().profile;
  if (teacherChallenge?.active && getHubProfile() !== "teacher")
    saveProfile({ teacherChallenge: { ...teacherChallenge, active: false } });
}

/** When a teacher switches the challenge off in the profile, it ends in the open room too. */
export async function stopClassChallenge(): Promise<void> {
  const room = getRoomApiProfile();
  if (room.teacherChallenge.active || !isRoomHost(room, room.hostUrl, room.roomCode)) return;
  await RoomClient.updateSharedTeacherChallenge(room, room.teacherChallenge);
}

const titleFor = (className: string, level: string) => `${shownName(className)} — ${getLevelLabel(level)}`;

/** The automatic challenge of a class whose teacher has not written one: the game that the class plays. */
export const usualChallenge = (className: string, { level, operation, style }: PlayedGame) => ({
  active: true,
  operation,
  style,
  title: titleFor(className, level),
});

/** Whether the challenge has the automatic title, so the teacher has not written it. */
export const isUsual = ({ title }: TeacherChallenge, className: string): boolean =>
  LEVELS.some((level) => title === titleFor(className, level));

/** Changes the automatic challenge to the game that the class plays. A challenge that the teacher has written stays. */
export async function followGame(room: SavedProfile, known: TeacherChallenge, game: PlayedGame): Promise<void> {
  const { className } = room;
  if (!isUsual(known, className)) return;
  // A challenge that the teacher has switched off stays off.
  const { active } = known;
  const next = { ...known, ...usualChallenge(className, game), active };
  const { teacherChallenge } = saveProfile({ teacherChallenge: next });
  await RoomClient.updateSharedTeacherChallenge(room, teacherChallenge);
}
