// The real names of a class. They stay on this device: nothing here knows a server.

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

/** Both names, or the pupil's own: a surname alone would look like one. */
export function getRealName(classId: string, playerId: string, pseudo: string): RealName {
  const { nom, prenom } = getStudentRealNames(classId)[playerId] ?? {};
  return nom && prenom ? { nom, prenom } : { nom: pseudo || "Inconnu", prenom: "" };
}
