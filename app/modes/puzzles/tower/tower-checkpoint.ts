// The protected floor of the beginner's path, stored on the device for each level.

import type { Niveau } from "../../../core/catalogue/tables.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../../core/record/storage.ts";
import { type SpecialModeSession, specialModeSessionOwned } from "../../session/session.ts";
import { PROTECTED_FLOOR } from "./tower-paths.ts";

const KEY = "towerPracticeCheckpointByLevel";

const checkpointsOf = ({ stats }: Readonly<SavedData>) => stats[KEY] ?? {};

export const getTowerPracticeCheckpoint = (niveau: Niveau): number =>
  checkpointsOf(viewData())[niveau] === PROTECTED_FLOOR ? PROTECTED_FLOOR : 0;

/** Changes a record that the caller saves. */
export function noteTowerCheckpoint(data: SavedData, niveau: Niveau, floor: number): void {
  data.stats[KEY] = { ...checkpointsOf(data), [niveau]: floor === PROTECTED_FLOOR ? PROTECTED_FLOOR : 0 };
}

/** Returns false when the floor was not saved because the storage is full or another player uses the device. */
export function saveTowerPracticeCheckpoint(niveau: Niveau, floor: number, session?: SpecialModeSession): boolean {
  const data = loadData();
  if (session && !specialModeSessionOwned(session, data)) return false;
  noteTowerCheckpoint(data, niveau, floor);
  return saveData(data);
}
