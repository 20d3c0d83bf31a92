// The two public directories of schools of the French administration. A deployment can replace their addresses here.

import { listOf, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";

const SCHOOLS = "https://data.education.gouv.fr";
const INSTITUTIONS = "https://etablissements-publics.api.gouv.fr";

/**
 * URL.host drops the scheme, so the first entry is "data.education.gouv.fr". The order matters:
 * schoolSearchNotice in school-search.ts reads the entries by index 0 and 1.
 */
export const DIRECTORY_NAMES = [SCHOOLS, INSTITUTIONS].map((address) => new URL(address).host);

export interface School {
  /** "?" when the directory has no name. */
  name: string;
  city: string;
  type: string;
  tag: "Public" | "Privé" | "Agricole";
}

const text = (value: unknown): string => (typeof value === "string" ? value : "");
/**
 * Object() turns null and undefined into an empty object, so a record without the named part gives
 * empty fields instead of an exception.
 */
const part = (record: unknown, name: string): UnknownRecord => Object(Object(record)[name]);

/**
 * Rejects on a network failure, an abort or a body that is not JSON. findSchools turns each of
 * these into an empty list.
 */
async function ask(address: string, signal: AbortSignal): Promise<UnknownRecord> {
  const reply: unknown = await (await fetch(address, { signal })).json();
  return recordOf(reply);
}

async function askSchools(query: string, rows: number, signal: AbortSignal): Promise<School[]> {
  const fields = "nom_etablissement,nom_commune,type_etablissement,statut_public_prive";
  const search = `dataset=fr-en-annuaire-education&q=${query}&rows=${rows}&fields=${fields}`;
  const { records } = await ask(`${SCHOOLS}/api/records/1.0/search/?${search}`, signal);
  return listOf(records).map((record) => {
    const { nom_etablissement, nom_commune, type_etablissement, statut_public_prive } = part(record, "fields");
    // The status is matched loosely: "Privé sous contrat" contains "priv" and becomes "Privé",
    // while an empty status becomes "Public".
    return {
      name: text(nom_etablissement) || "?",
      city: text(nom_commune),
      type: text(type_etablissement),
      tag: /priv/i.test(text(statut_public_prive)) ? "Privé" : "Public",
    };
  });
}

async function askInstitutions(query: string, signal: AbortSignal): Promise<School[]> {
  const { features } = await ask(`${INSTITUTIONS}/v3/organismes?q=${query}&type=education&per_page=4`, signal);
  return listOf(features).map((feature) => {
    const { nom, adresses, pivotLocal } = part(feature, "properties");
    return {
      name: text(nom) || "?",
      city: text(Object(listOf(adresses)[0]).commune),
      type: text(pivotLocal),
      tag: "Public",
    };
  });
}

/** Each school once, results of the school directory first. A directory that does not answer is skipped. */
export async function findSchools(typed: string, signal: AbortSignal): Promise<School[]> {
  // Encoded once here, so both ask functions insert the query as it is. The "+" of "+agricole" is
  // added afterwards and still separates two words, whereas a typed "+" becomes "%2B".
  const query = encodeURIComponent(typed);
  // Each request has its own catch, so one failure costs only its own results. Promise.all keeps
  // the order of the requests, whichever answers first.
  const answers = await Promise.all(
    [
      askSchools(query, 6, signal),
      askSchools(`${query}+agricole`, 3, signal).then((schools) =>
        schools.map((school): School => ({ ...school, tag: "Agricole" })),
      ),
      askInstitutions(query, signal),
    ].map((answer) => answer.catch((): School[] => [])),
  );
  const found = new Map<string, School>();
  for (const school of answers.flat()) {
    // Case and spaces do not count: "Collège  Monet" in "PARIS" and "Collège Monet" in "Paris"
    // share the key "collègemonetparis". The first one found stays, with its tag.
    const key = `${school.name}${school.city}`.toLowerCase().replace(/\s/g, "");
    if (school.name !== "?" && !found.has(key)) found.set(key, school);
  }
  return [...found.values()];
}
