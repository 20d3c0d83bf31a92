// The parents' PIN: four digits that protect the parents' settings and every action that deletes this device's data.

import { t } from "../../core/language/legacy-text.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { clearPinAttempts, countWrongPin, pinBlockedUntil } from "./pin-attempts.ts";
import { type PinMatch, verifyPin } from "./pin-hash.ts";

interface PinAnswer {
  ok: boolean;
  /** The end of the block; 0 after a wrong PIN that caused none. */
  blockedUntil?: number;
  /** Another PIN is still being checked. */
  busy?: boolean;
}

export const isPin = (text: string): boolean => /^[0-9]{4}$/.test(text);

const storedPin = () => viewData().settings.parentPinHash ?? "";

let _parentPinVerificationPending = false;

export async function verifierPinParental(pin: string): Promise<PinAnswer> {
  const now = Date.now();
  const blockedUntil = pinBlockedUntil();
  if (blockedUntil) return { ok: false, blockedUntil };
  if (_parentPinVerificationPending) return { ok: false, busy: true };
  _parentPinVerificationPending = true;
  try {
    const stored = storedPin();
    const { ok, rehashed }: PinMatch = isPin(pin) ? await verifyPin(pin, stored) : { ok: false };
    // The device may have another player by now. This answer must not open that player's settings.
    if (storedPin() !== stored) return { ok: false };
    if (!ok) return { ok, blockedUntil: countWrongPin(now) };
    clearPinAttempts();
    if (rehashed) saveSettings({ parentPinHash: rehashed });
    return { ok };
  } catch (error) {
    console.error("[parental control]", error);
    return { ok: false };
  } finally {
    _parentPinVerificationPending = false;
  }
}

export const _messageErreurPin = ({ blockedUntil }: PinAnswer): string =>
  t(blockedUntil ? "parent_err_too_many" : "parent_err_wrong");
