// What a teacher has to know about her class today: who plays, who struggles with what, and what to do about it.
import { isNiveau, isOperationAllowedForLevel, type Niveau } from "../../core/catalogue/tables.ts";
import { WEEK_MS } from "../../core/durations.ts";
import type { PupilProgress, TeacherClassView, TeacherHomework } from "../../rules/replies/class-replies.ts";
import { groupBy, lastDays, pooledSuccess, schoolLevelOf, type Weakness, weaknessOf } from "./pupil-figures.ts";

type ClassPupil = TeacherClassView["students"][number];

export interface PupilWeek {
  pupil: ClassPupil;
  /** Nothing while it is on its way, or when it could not be had. */
  progress?: PupilProgress | undefined;
  /** Whether he played on each of the last seven days, oldest first. */
  days: readonly boolean[];
  success?: number | undefined;
  weakness?: Weakness | undefined;
}

/** On each of the last seven days, oldest first. */
export function daysPlayed(pupil: ClassPupil, progress: PupilProgress | undefined, now: number): boolean[] {
  const played = new Set([...(progress?.activityDays ?? []), (pupil.lastPlayedDate || "").slice(0, 10)]);
  return lastDays(7, now).map((day) => played.has(day));
}

export function weekOf(pupil: ClassPupil, progress: PupilProgress | undefined, now: number): PupilWeek {
  if (!progress) return { pupil, days: [] };
  const games = progress.recentHistorique;
  return {
    pupil,
    progress,
    days: daysPlayed(pupil, progress, now),
    success: pooledSuccess(games),
    weakness: weaknessOf(games),
  };
}

/** Whoever has finished his homework and still struggles needs the next one. */
export const isHelped = ({ weakness, pupil }: PupilWeek, homeworks: readonly TeacherHomework[]): boolean =>
  homeworks.some(
    ({ isExpired, operation, targetStudents, completedBy }) =>
      !isExpired &&
      operation === weakness?.operation &&
      (targetStudents.length === 0 || targetStudents.includes(pupil.playerId)) &&
      !completedBy?.includes(pupil.playerId),
  );

interface Advice {
  operation: string;
  niveau: Niveau;
  /** Those who need it, the weakest first. */
  pupils: readonly PupilWeek[];
}

/** The operation that troubles most pupils, at a level at which homework can ask for it. */
export function adviceFor(
  weeks: readonly PupilWeek[],
  classLevel: string,
  homeworks: readonly TeacherHomework[] = [],
): Advice | undefined {
  const troubled = weeks.filter((week) => week.weakness && !isHelped(week, homeworks));
  const levelFor = (pupils: readonly PupilWeek[]) =>
    isNiveau(classLevel) ? classLevel : pupils.map(({ progress }) => schoolLevelOf(progress ?? {})).find(Boolean);
  return [...groupBy(troubled, ({ weakness }) => weakness!.operation)]
    .flatMap(([operation, found]): Advice[] => {
      const pupils = [...found].sort((a, b) => a.weakness!.pct - b.weakness!.pct);
      const niveau = levelFor(pupils);
      return niveau && isOperationAllowedForLevel(operation, niveau) ? [{ operation, niveau, pupils }] : [];
    })
    .sort((a, b) => b.pupils.length - a.pupils.length || a.pupils[0]!.weakness!.pct - b.pupils[0]!.weakness!.pct)[0];
}

/** Those who have not played for a week. Who came since then has not had it yet. */
export const quietPupils = (weeks: readonly PupilWeek[], now: number): PupilWeek[] =>
  weeks.filter(
    ({ pupil, progress, days }) => progress && !days.includes(true) && !(Date.parse(pupil.addedAt) > now - WEEK_MS),
  );
