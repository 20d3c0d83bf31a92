import { associationWithoutSecrets } from "../accounts/association-secrets.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface ClassStudent {
  playerId: string;
  playerName: string;
  addedAt: string;
  /** Families: the parent who added the child. */
  addedBy?: string;
  recoveryHelpAllowed?: boolean;
}

/** A teacher's class, or a family when `type` is "family". */
export interface TeacherClass {
  id: string;
  type?: "family";
  teacherId: string;
  parentIds?: string[];
  parentLabels?: Record<string, string>;
  className: string;
  niveau: string;
  students: ClassStudent[];
  inviteCode?: string;
  createdAt: string;
}

export const teacherClassWithoutSecrets = (value: TeacherClass): TeacherClass => ({
  ...associationWithoutSecrets(value),
  students: (value.students ?? []).map(associationWithoutSecrets),
});

export const teacherClasses = section("teacherClasses", () =>
  createStoredTable<TeacherClass, [id: string, entry: TeacherClass]>({
    keyOf: ([id]) => id,
    write: (entry, id) => [id, teacherClassWithoutSecrets(entry)],
    read: ([, entry]) => teacherClassWithoutSecrets(entry),
  }),
);
