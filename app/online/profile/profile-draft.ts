import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { sanitizeTargetScore } from "../../core/record/writers.ts";
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { ticked, typed } from "./profile-fields.ts";

/** The stored profile as the form on the screen would change it. Nothing is saved. */
export function getProfileDraft(): SavedProfile {
  const { profile } = viewData();
  const { teacherChallenge: challenge } = profile;
  return {
    ...profile,
    studentName: typed("studentName") ?? profile.studentName,
    className: typed("className") ?? profile.className,
    roomName: typed("roomName") ?? profile.roomName,
    teacherClassLevel: typed("teacherClassLevel") ?? profile.teacherClassLevel,
    teamName: typed("teamName") ?? profile.teamName,
    roomCode: typed("roomCode") ?? profile.roomCode,
    hostUrl: normalizeHostUrl(typed("hostUrl") ?? profile.hostUrl),
    isTeacherHost: ticked("isTeacherHost") ?? profile.isTeacherHost,
    teacherChallenge: {
      title: typed("teacherChallengeTitle") ?? challenge.title,
      operation: typed("teacherChallengeOperation") ?? challenge.operation,
      style: typed("teacherChallengeStyle") ?? challenge.style,
      targetScore: sanitizeTargetScore(typed("teacherChallengeScore") ?? challenge.targetScore),
      active: ticked("teacherChallengeActive") ?? challenge.active,
    },
  };
}
