// One address must not found so many schools that others have no place. Only since the server started: that is long enough.
import { problem } from "../request/problem.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";

/** Every pupil of a large year may have one. */
const MAX_SCHOOLS_PER_ADDRESS = 100;

export function createFoundingShare() {
  /** School id → the network from which it was founded. */
  const origins = new Map<string, string>();
  return ({ schools }: AcademyState, founded: AcademySchool, network: string): void => {
    const existing = new Set(schools.map(({ id }) => id));
    let own = 0;
    for (const [id, origin] of origins)
      if (!existing.has(id)) origins.delete(id);
      else if (origin === network) own++;
    if (own >= MAX_SCHOOLS_PER_ADDRESS) throw problem(503, "Les écoles disponibles sont momentanément complètes.");
    origins.set(founded.id, network);
  };
}
