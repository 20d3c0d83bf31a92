import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import { verifierAccesJeuParental } from "../../game/stand-ins.ts";

/** Ends what runs, because a puzzle begins. False when the parents' limit is reached. */
export function makeWay(): boolean {
  if (!verifierAccesJeuParental()) return false;
  cleanupSpecialModes();
  // It may just have booked the minutes that were left for today.
  return verifierAccesJeuParental();
}
