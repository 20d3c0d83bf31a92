// What a teacher asks of his class. It counts in every game of whoever is in the room, and ends with the lesson.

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

/** Into the profile of a pupil. Friends in a salon have no teacher. */
export function takeClassChallenge({ teacherChallenge: asked }: RoomView): void {
  const { teacherChallenge: known, roomCode } = viewData().profile;
  const room = knownRoom();
  if (!asked || (room?.salon && room.roomCode === roomCode)) return;
  if (FIELDS.some((field) => asked[field] !== known?.[field])) saveProfile({ teacherChallenge: asked });
}

/** A teacher keeps his own. */
export function leaveClassChallenge(): void {
  const { teacherChallenge } = viewData().profile;
  if (teacherChallenge?.active && getHubProfile() !== "teacher")
    saveProfile({ teacherChallenge: { ...teacherChallenge, active: false } });
}

/** A teacher who has switched his off means the open room too. */
export async function stopClassChallenge(): Promise<void> {
  const room = getRoomApiProfile();
  if (room.teacherChallenge.active || !isRoomHost(room, room.hostUrl, room.roomCode)) return;
  await RoomClient.updateSharedTeacherChallenge(room, room.teacherChallenge);
}

const titleFor = (className: string, level: string) => `${shownName(className)} — ${getLevelLabel(level)}`;

/** The challenge of a class whose teacher has not written one: what it plays. */
export const usualChallenge = (className: string, { level, operation, style }: PlayedGame) => ({
  active: true,
  operation,
  style,
  title: titleFor(className, level),
});

/** The teacher has not written it himself. */
export const isUsual = ({ title }: TeacherChallenge, className: string): boolean =>
  LEVELS.some((level) => title === titleFor(className, level));

/** The usual one asks for the next game as soon as the class plays it; one that the teacher has written stays. */
export async function followGame(room: SavedProfile, known: TeacherChallenge, game: PlayedGame): Promise<void> {
  const { className } = room;
  if (!isUsual(known, className)) return;
  // One that the teacher has switched off stays so.
  const { active } = known;
  const next = { ...known, ...usualChallenge(className, game), active };
  const { teacherChallenge } = saveProfile({ teacherChallenge: next });
  await RoomClient.updateSharedTeacherChallenge(room, teacherChallenge);
}
