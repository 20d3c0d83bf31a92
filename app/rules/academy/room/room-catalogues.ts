/*
 * Turns the row builders into shared lists and finds their entries by id. `upgrades` holds the
 * furniture alone, while `upgrade` searches `equipment` and so finds the teacher's desk too. The
 * two project functions use the lookup to work out the goal and the opening of a school building.
 */
import { isCount } from "../../../core/record/record-shapes.ts";
import { teacherDesk } from "../classroom/classroom.ts";
import type { Equipment } from "../equipment.ts";
import { frozenOnFirstUse, lookup } from "../rule-module.ts";
import { partOf } from "../values.ts";
import { furnitureRows, missionRows, projectRows, specialtyRows } from "./room-rows.ts";

export const specialties = frozenOnFirstUse(specialtyRows);
export const upgrades = frozenOnFirstUse(furnitureRows);
/** Everything with levels: the furniture and the teacher's desk. */
export const equipment = frozenOnFirstUse((): readonly Equipment[] => [...upgrades(), teacherDesk()]);
export const missions = frozenOnFirstUse(missionRows);
export const projects = frozenOnFirstUse(projectRows);

export const specialty = lookup(specialties);
export const upgrade = lookup(equipment);
export const mission = lookup(missions);
export const project = lookup(projects);

/** Contributions needed for the next level of a school building; 0 when the building is finished or unknown. */
export function projectGoal(id: unknown, level: unknown): number {
  const found = project(id);
  // The library with a base goal of 3 needs 3 * (1 + 1) = 6 at level 1, and 0 at level 3.
  return found && isCount(level, found.maxLevel - 1) ? found.baseGoal * (level + 1) : 0;
}

export function projectUnlocked(levels: unknown, id: unknown): boolean {
  const found = project(id);
  if (!found) return false;
  // A building without requirements is open from the start. A missing or invalid level counts as
  // not reached.
  return Object.entries(found.requirements).every(([needed, least]) => {
    const level = partOf(levels, needed);
    return isCount(level, 3) && level >= least;
  });
}
