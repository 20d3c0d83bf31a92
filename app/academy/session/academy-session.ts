// The academy that is open: whose it is, what the screen shows, and how the player's record is kept. Other windows and the
// account write the same record, so every save looks first: what others changed is taken over, never overwritten.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { WEEK_MS } from "../../core/durations.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import type { ProgressionResult } from "../../game/progress/learning-results.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "../../modes/session/play-time.ts";
import { type SpecialModeSession, specialModeSessionOwned } from "../../modes/session/session.ts";
import type { AcademyAction, ApplyResult } from "../../rules/academy/action.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { type AcademyRun, normalizeRun } from "../../rules/academy/room/exercise-run.ts";
import { type AcademyRoom, normalize } from "../../rules/academy/room/room-record.ts";
import type { RoomChange } from "./room-change.ts";

/** In the order of the dock. The last four stand behind "Plus". */
export const TAB_IDS = ["room", "workshop", "school", "missions", "apprentices", "adventures", "expeditions"] as const;
export type TabId = (typeof TAB_IDS)[number];

/** What the last action brought. */
export interface AcademyResult {
  action: AcademyAction;
  reward: ApplyResult<AcademyRoom>["reward"];
  change: RoomChange | null;
  /** After a series: exercises right at the first try. */
  correct?: number;
  progression?: ProgressionResult;
}

/** A tab that keeps something of its own while the academy is open declares it here from its own file. */
export interface AcademySession extends SpecialModeSession {
  tab: TabId;
  /** The unfinished series. It changes only with the stored one. */
  run: AcademyRun | null;
  /** Level of the next series. */
  niveau: Niveau;
  /** Answers the last step. */
  message: string;
  isError: boolean;
  /** Tells two messages with the same words apart. */
  messages?: number;
  seriesOpen: boolean;
  /** Stands in the answer field when the exercise is drawn again. */
  typed: string;
  result: AcademyResult | null;
  /** What the last action changed, for as long as the room is as it left it. */
  lastChange: RoomChange | null;
  /** Panels that the player opened or closed. */
  panels: Record<string, boolean>;
  /** Room and series as this session last read or wrote them. */
  seen: string;
}

/** Names an action or a series: neither can count twice. */
export const academyReceipt = (): string => `academy-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 12)}`;

export const academyRoom = ({ profile }: Readonly<SavedData> = viewData()): AcademyRoom =>
  normalize(profile["academyRoom"], profile.playerId);

/** A series that is whole, genuine and was begun on this very room, else null. */
export function academyValidRun(raw: unknown, { ownerId, revision }: AcademyRoom): AcademyRun | null {
  const run = normalizeRun(raw, ownerId, revision);
  return run?.questions.every(AcademyQuestions.valid) ? run : null;
}

/** What the record holds of the academy. */
export function academyStamp(data: Readonly<SavedData>): string {
  const room = academyRoom(data);
  return JSON.stringify({ room, run: normalizeRun(data.profile["academyRun"], room.ownerId, room.revision) });
}

export function academyMessage(session: AcademySession, message = "", isError = false): void {
  session.message = message;
  session.isError = isError;
  session.messages = (session.messages ?? 0) + 1;
}

/** "changed": somebody else wrote the academy, and the session now shows what they left. */
export type Kept = "saved" | "changed" | "refused";

interface Save {
  /** Null ends the series; left out, it stays. */
  run?: AcademyRun | null;
  /** What an action makes of the room. Undefined when the rules refuse after all. */
  act?: (room: AcademyRoom) => AcademyRoom | undefined;
  /** Joins the same save. */
  also?: (data: SavedData, room: AcademyRoom) => void;
}

/** Stores room and series with the time played: all of it or nothing. */
export function academyCheckpoint(session: AcademySession, { run = session.run, act, also }: Save = {}): Kept {
  const data = loadData();
  if (!specialModeSessionOwned(session, data)) return "refused";
  if (holds.some((isHeld) => isHeld(session))) return act || also || run !== session.run ? "refused" : "saved";
  const played = collectSpecialModeCheckpointTime(session, data);
  if (session.seen && session.seen !== academyStamp(data)) {
    academyAdopt(session, data);
    academyMessage(
      session,
      runtimeUi(
        "Votre salle a été mise à jour dans une autre fenêtre ou par la synchronisation. La dernière sauvegarde est chargée.",
      ),
    );
    return "changed";
  }
  const stored = academyRoom(data);
  const room = act ? act(stored) : stored;
  if (!room) return "refused";
  if (run && (run.ownerId !== stored.ownerId || run.baseRevision !== stored.revision)) return "refused";
  const kept = run && { ...run, elapsedMs: Math.min(WEEK_MS, run.elapsedMs + played) };
  // Between two copies of the same revision the account prefers the device that was played last.
  room.updatedAt = Math.max(Date.now(), stored.updatedAt + 1, room.updatedAt);
  data.profile["academyRoom"] = room;
  data.profile["academyRun"] = kept;
  also?.(data, room);
  if (!saveData(data)) return "refused";
  commitSpecialModeCheckpointTime(session);
  session.seen = academyStamp(data);
  session.run = kept;
  return "saved";
}

/** The session goes on with what the record holds by now. */
export function academyAdopt(session: AcademySession, data: Readonly<SavedData>): void {
  const run = academyValidRun(data.profile["academyRun"], academyRoom(data));
  // The time belongs to the series that is gone; its minutes still count for the day.
  session._pendingPlayedMs = 0;
  Object.assign(session, { run, seen: academyStamp(data), seriesOpen: false, result: null, lastChange: null });
  for (const forget of forgotten) forget(session);
  if (run) session.niveau = run.level;
}

const forgotten: ((session: AcademySession) => void)[] = [];

/** For what a player has begun on the screen and not saved, such as a chair half-way across the room. */
export function forgetWithRoom(forget: (session: AcademySession) => void): void {
  forgotten.push(forget);
}

const holds: ((session: AcademySession) => boolean)[] = [];

/** While one of them says so, room and series stay as they are stored, to the letter: they were sent to the service so. */
export function holdRoomWhile(isHeld: (session: AcademySession) => boolean): void {
  holds.push(isHeld);
}
