// The real names of a class. They are stored on this device only, and never sent.

import type { TeacherClassView } from "../../rules/replies/class-replies.ts";

const KEY = "tfx_realnames_";

export interface RealName {
  nom: string;
  prenom: string;
}
export type RealNameMap = Record<string, RealName>;

export function getStudentRealNames(classId: string): RealNameMap {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEY + classId) ?? "{}");
    // Without a prototype, a player id such as "constructor" finds nothing.
    return Object.assign(Object.create(null), stored);
  } catch {
    return {};
  }
}

/** False when the device could not save the names. */
export function saveStudentRealNames(classId: string, names: RealNameMap): boolean {
  try {
    localStorage.setItem(KEY + classId, JSON.stringify(names));
    return true;
  } catch {
    return false;
  }
}

/** Called when a class was deleted. Names of pupils in other classes of the teacher are copied there first. */
export function forgetRealNames(classId: string, others: readonly TeacherClassView[]): void {
  const names = getStudentRealNames(classId);
  localStorage.removeItem(KEY + classId);
  for (const { id, students } of others) {
    const known = getStudentRealNames(id);
    const came = students.filter(({ playerId }) => names[playerId]?.nom && !known[playerId]?.nom);
    for (const { playerId } of came) known[playerId] = names[playerId]!;
    if (came.length > 0) saveStudentRealNames(id, known);
  }
}

/** The real name if both parts are known, otherwise the player's name: a surname alone would look like a player's name. */
export function getRealName(classId: string, playerId: string, pseudo: string): RealName {
  const { nom, prenom } = getStudentRealNames(classId)[playerId] ?? {};
  return nom && prenom ? { nom, prenom } : { nom: pseudo || "Inconnu", prenom: "" };
}
