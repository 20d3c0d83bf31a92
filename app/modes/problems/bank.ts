// Chooses the next problem for a pupil's level.
import { isNiveau, type Niveau } from "../../core/catalogue/tables.ts";
import { ce1Problems } from "./ce1.ts";
import { ce2Problems } from "./ce2.ts";
import { cm1Problems } from "./cm1.ts";
import { cm2Problems } from "./cm2.ts";
import { collegeProblems } from "./college.ts";
import { lyceeProblems } from "./lycee.ts";
import { type GradedProblemFactory, type ProblemFactory, pickFrom, type WordProblem } from "./problem.ts";

const PROBLEM_LEVEL_GROUPS = {
  primaire: ["ce1", "ce2", "cm1", "cm2"],
  college: ["6eme", "5eme", "4eme", "3eme"],
  lycee: ["2nde", "1ere", "terminale", "concours"],
} as const satisfies Record<string, readonly Niveau[]>;

const PROBLEM_LEVEL_ORDER: readonly Niveau[] = Object.values(PROBLEM_LEVEL_GROUPS).flat();

type Factories = readonly (ProblemFactory | GradedProblemFactory)[];

const PROBLEMS: Readonly<Record<Niveau, () => Factories>> = {
  ce1: ce1Problems,
  ce2: ce2Problems,
  cm1: cm1Problems,
  cm2: cm2Problems,
  "6eme": collegeProblems,
  "5eme": collegeProblems,
  "4eme": collegeProblems,
  "3eme": collegeProblems,
  "2nde": lyceeProblems,
  "1ere": lyceeProblems,
  terminale: lyceeProblems,
  concours: lyceeProblems,
};

/** An unknown level gets the easiest problems, for example a level of a damaged profile. */
export function createProblemForLevel(level: string): WordProblem {
  const known = isNiveau(level) ? level : "ce1";
  return _pickFactoryAvoidingRecent(PROBLEMS[known](), known)!;
}

/** For each level, the indexes of the last problems in the list of offered ones, oldest first. */
const _problemRecentByLevel = new Map<Niveau, readonly number[]>();

export const _resetProblemRecentMemory = (): void => _problemRecentByLevel.clear();

const isOffered = (factory: Factories[number], level: Niveau): boolean =>
  typeof factory === "function" ||
  (isNiveau(factory.minLevel) && PROBLEM_LEVEL_ORDER.indexOf(factory.minLevel) <= PROBLEM_LEVEL_ORDER.indexOf(level));

/** Leaves out the last problems. At most half of the offered problems are remembered, so enough remain to choose from. */
export function _pickFactoryAvoidingRecent(factories: Factories, level: Niveau): WordProblem | undefined {
  const offered = factories.filter((factory) => isOffered(factory, level));
  if (!offered.length) return undefined;
  const recent = _problemRecentByLevel.get(level) ?? [];
  const places = [...offered.keys()];
  const fresh = places.filter((place) => !recent.includes(place));
  const place = pickFrom(fresh.length ? fresh : places);
  _problemRecentByLevel.set(level, [...recent, place].slice(-Math.max(1, Math.floor(offered.length / 2))));

  const factory = offered[place]!;
  if (typeof factory === "function") return factory();
  const { minLevel, skill, generate } = factory;
  return Object.assign(generate(), { curriculum: { minLevel, skill } });
}
