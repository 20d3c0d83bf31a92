import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";

/** Stops the running activity before a puzzle begins. Returns false when the parents' time limit is reached. */
export function makeWay(): boolean {
  if (!verifierAccesJeuParental()) return false;
  cleanupSpecialModes();
  // The stopped activity may have used up the remaining minutes of the day.
  return verifierAccesJeuParental();
}
