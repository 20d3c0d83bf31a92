/*
 * Lays the changes of the open form over the saved profile and returns a new object. A field that
 * is missing from the screen or left as drawn gives undefined, so `??` keeps the saved value,
 * whereas an emptied field gives "" and replaces it.
 */
import type { TeacherChallenge } from "../../core/record/field-kinds.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { sanitizeTargetScore } from "../../core/record/writers.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { edited, editedTick, ticked } from "./profile-fields.ts";

/** Pupils play a class challenge at a single level, so "ascension" becomes "normal". */
export const classChallengeStyle = ({ style }: TeacherChallenge): string => (style === "ascension" ? "normal" : style);

/** The saved profile with the changes of the open form. Nothing is saved. */
export function getProfileDraft(): SavedProfile {
  // Read at the time of the call, not when the form was drawn, so values synchronised meanwhile
  // are the base.
  const { profile } = viewData();
  const { teacherChallenge: challenge } = profile;
  // The spread keeps what has no input, such as `playerId`. `teacherChallenge` is rebuilt without
  // a spread, so a property added to it must be listed here too.
  return {
    ...profile,
    studentName: edited("studentName") ?? profile.studentName,
    className: edited("className") ?? profile.className,
    roomName: edited("roomName") ?? profile.roomName,
    teacherClassLevel: edited("teacherClassLevel") ?? profile.teacherClassLevel,
    teamName: edited("teamName") ?? profile.teamName,
    roomCode: edited("roomCode") ?? profile.roomCode,
    hostUrl: normalizeHostUrl(edited("hostUrl") ?? profile.hostUrl),
    isTeacherHost: ticked("isTeacherHost") ?? profile.isTeacherHost,
    teacherChallenge: {
      title: edited("teacherChallengeTitle") ?? challenge.title,
      operation: edited("teacherChallengeOperation") ?? challenge.operation,
      style: edited("teacherChallengeStyle") ?? classChallengeStyle(challenge),
      targetScore: sanitizeTargetScore(edited("teacherChallengeScore") ?? challenge.targetScore),
      active: editedTick("teacherChallengeActive") ?? challenge.active,
    },
  };
}
