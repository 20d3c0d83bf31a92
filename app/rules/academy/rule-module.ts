// Catalogues consist mostly of texts. They are built on first use, so that a start of the page without the academy does
// not pay for them.

function freeze<Value>(value: Value): Value {
  if (typeof value === "object" && value !== null && !Object.isFrozen(value)) {
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  }
  return value;
}

/** Builds the value on the first call and returns the same frozen value on every call. */
export function frozenOnFirstUse<Value extends object>(make: () => Value): () => Value {
  let made: Value | undefined;
  return () => {
    made ??= freeze(make());
    return made;
  };
}

export const lookup =
  <Entry extends { readonly id: string }>(list: () => readonly Entry[]) =>
  (id: unknown): Entry | undefined =>
    list().find((entry) => entry.id === id);

/** Combines functions and catalogues in one object. Each catalogue becomes a getter. */
export function ruleModule<Operations extends object, Catalogues extends Readonly<Record<string, () => unknown>>>(
  operations: Operations,
  catalogues: Catalogues,
): Readonly<Operations & { [Name in keyof Catalogues]: ReturnType<Catalogues[Name]> }> {
  const module = { ...operations };
  for (const [name, get] of Object.entries(catalogues)) Object.defineProperty(module, name, { get, enumerable: true });
  return Object.freeze(module) as ReturnType<typeof ruleModule<Operations, Catalogues>>;
}
