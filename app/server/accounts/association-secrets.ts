const SECRET_FIELDS = ["recoveryCode", "accountToken", "pairingCode", "recoveryHash", "tokenHash", "tokenHashes"];

/** Copies a class, family, pupil or request without any credentials. */
export function associationWithoutSecrets<Value>(value: Value): Value {
  if (typeof value !== "object" || value === null || Array.isArray(value)) return value;
  const copy = { ...value } as Record<string, unknown>;
  for (const field of SECRET_FIELDS) delete copy[field];
  return copy as Value;
}
