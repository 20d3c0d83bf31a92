// The real names of a class. They stay on this device: nothing here knows a server.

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
    // Without a prototype no player's identifier finds what is not his name.
    return Object.assign(Object.create(null), stored);
  } catch {
    return {};
  }
}

/** False when the device could not keep them. */
export function saveStudentRealNames(classId: string, names: RealNameMap): boolean {
  try {
    localStorage.setItem(KEY + classId, JSON.stringify(names));
    return true;
  } catch {
    return false;
  }
}

/** When the class is gone. Pupils who are in another class of the same teacher take their names there. */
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

/** Both names, or the pupil's own: a surname alone would look like one. */
export function getRealName(classId: string, playerId: string, pseudo: string): RealName {
  const { nom, prenom } = getStudentRealNames(classId)[playerId] ?? {};
  return nom && prenom ? { nom, prenom } : { nom: pseudo || "Inconnu", prenom: "" };
}
