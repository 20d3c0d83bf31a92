const SECRET_FIELDS = ["recoveryCode", "accountToken", "pairingCode", "recoveryHash", "tokenHash", "tokenHashes"];

/** A copy of a class, family, pupil or request without what would open an account. */
export function associationWithoutSecrets<Value>(value: Value): Value {
  if (typeof value !== "object" || value === null || Array.isArray(value)) return value;
  const copy = { ...value } as Record<string, unknown>;
  for (const field of SECRET_FIELDS) delete copy[field];
  return copy as Value;
}
