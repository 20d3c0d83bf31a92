// The stored form of the parents' PIN: "pbkdf2$", the number of rounds, the salt and the key. There are only 10 000 PINs, so
// trying them all against a stolen record has to be slow.

import { pbkdf2Async } from "@noble/hashes/pbkdf2.js";
import { sha256 } from "@noble/hashes/sha2.js";

const ROUNDS = 200_000;
const SALT_BYTES = 16;
const KEY_BITS = 256;

const _hexToBytes = (hex: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(hex.match(/../g) ?? [], (digits) => Number.parseInt(digits, 16));

const _bytesToHex = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");

const encode = (text: string) => new TextEncoder().encode(text);

/** Browsers offer `crypto.subtle` only on secure pages, not on a school's own server with plain http. */
async function _pbkdf2Pin(pin: string, salt: Uint8Array<ArrayBuffer>, iterations: number): Promise<Uint8Array> {
  if (!crypto.subtle) return pbkdf2Async(sha256, encode(pin), salt, { c: iterations, dkLen: KEY_BITS / 8 });
  const key = await crypto.subtle.importKey("raw", encode(pin), "PBKDF2", false, ["deriveBits"]);
  const rule = { name: "PBKDF2", hash: "SHA-256", salt, iterations };
  return new Uint8Array(await crypto.subtle.deriveBits(rule, key, KEY_BITS));
}

async function digestOf(pin: string): Promise<Uint8Array> {
  if (!crypto.subtle) return sha256(encode(pin));
  return new Uint8Array(await crypto.subtle.digest("SHA-256", encode(pin)));
}

/** The stored form of the PIN, with a new salt. */
export async function hashPin(pin: string): Promise<string> {
  const salt = crypto.getRandomValues(new Uint8Array(SALT_BYTES));
  return `pbkdf2$${ROUNDS}$${_bytesToHex(salt)}$${_bytesToHex(await _pbkdf2Pin(pin, salt, ROUNDS))}`;
}

export interface PinMatch {
  ok: boolean;
  /** The new stored form, when the old one should be replaced. */
  rehashed?: string;
}

export async function verifyPin(pin: string, stored: unknown): Promise<PinMatch> {
  if (typeof stored !== "string") return { ok: false };
  if (stored.startsWith("pbkdf2$")) {
    const [, rounds, salt, key, ...rest] = stored.split("$");
    if (!key || rest.length) return { ok: false };
    const derived = await _pbkdf2Pin(pin, _hexToBytes(salt!), Number.parseInt(rounds!, 10));
    return { ok: _bytesToHex(derived) === key.toLowerCase() };
  }
  // A plain SHA-256 digest is accepted once and replaced.
  if (!/^[0-9a-f]{64}$/i.test(stored)) return { ok: false };
  if (_bytesToHex(await digestOf(pin)) !== stored.toLowerCase()) return { ok: false };
  return { ok: true, rehashed: await hashPin(pin) };
}
