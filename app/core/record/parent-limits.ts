// Whose the limits are that parents have set. Those that were set on this device stay on it, for whoever plays here, and only
// the account that they were set for hears of them. Those that an account has brought leave with it.
import { fieldsWith, SETTINGS_FIELDS } from "./record-fields.ts";
import { recordOf, type UnknownRecord } from "./record-shapes.ts";

const LIMITS = fieldsWith(SETTINGS_FIELDS, ({ within }) => within === "parentControl");

const limitsIn = (settings: UnknownRecord): UnknownRecord =>
  Object.fromEntries(LIMITS.map((name) => [name, settings[name]]));

const isAnySet = (limits: UnknownRecord): boolean => LIMITS.some((name) => limits[name]);

/** In the settings of whoever comes next. */
export function limitsThatStay(settings: UnknownRecord): UnknownRecord {
  const limits = limitsIn(recordOf(settings.parentLimitsHere ?? settings));
  return isAnySet(limits) ? { ...limits, parentLimitsHere: limits } : {};
}

/** Whether they were set here for this player. Of others his account knows already, or they are no business of it. */
export const isAccountToldOfLimits = ({ parentLimitsHere }: UnknownRecord): boolean =>
  !isAnySet(recordOf(parentLimitsHere));

/** `join` takes over what the player's account says. */
export function withAccountLimits(settings: UnknownRecord, join: () => void): void {
  const before = limitsIn(settings);
  join();
  if (LIMITS.some((name) => (settings[name] || "") !== (before[name] || ""))) settings.parentLimitsHere ??= before;
}

/** A parent sits at this device: all that is in force now is his word. */
export function noteLimitsSetHere(settings: UnknownRecord, patch: UnknownRecord): void {
  if (LIMITS.some((name) => patch[name] !== undefined)) delete settings.parentLimitsHere;
}
