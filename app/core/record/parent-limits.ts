// Limits that parents have set. Limits set on this device stay on it for all players, and are only sent to the account for
// which they were set. Limits received from an account are removed together with it.
import { fieldsWith, SETTINGS_FIELDS } from "./record-fields.ts";
import { recordOf, type UnknownRecord } from "./record-shapes.ts";

const LIMITS = fieldsWith(SETTINGS_FIELDS, ({ within }) => within === "parentControl");

const limitsIn = (settings: UnknownRecord): UnknownRecord =>
  Object.fromEntries(LIMITS.map((name) => [name, settings[name]]));

const isAnySet = (limits: UnknownRecord): boolean => LIMITS.some((name) => limits[name]);

/** The limits for the settings of the next player. */
export function limitsThatStay(settings: UnknownRecord): UnknownRecord {
  const limits = limitsIn(recordOf(settings.parentLimitsHere ?? settings));
  return isAnySet(limits) ? { ...limits, parentLimitsHere: limits } : {};
}

/**
 * Whether the current limits are sent to the player's account. They are not if `parentLimitsHere` contains limits: those were
 * set for another player, or before the limits of the account arrived.
 */
export const isAccountToldOfLimits = ({ parentLimitsHere }: UnknownRecord): boolean =>
  !isAnySet(recordOf(parentLimitsHere));

/** Applies the limits of the player's account with `join`, and remembers the limits of this device. */
export function withAccountLimits(settings: UnknownRecord, join: () => void): void {
  const before = limitsIn(settings);
  join();
  if (LIMITS.some((name) => (settings[name] || "") !== (before[name] || ""))) settings.parentLimitsHere ??= before;
}

/** A parent has changed the limits on this device, so all current limits now belong to the device. */
export function noteLimitsSetHere(settings: UnknownRecord, patch: UnknownRecord): void {
  if (LIMITS.some((name) => patch[name] !== undefined)) delete settings.parentLimitsHere;
}
