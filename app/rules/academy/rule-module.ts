// The catalogues are texts for the most part. A start of the page that opens no academy should not build them.

function freeze<Value>(value: Value): Value {
  if (typeof value === "object" && value !== null && !Object.isFrozen(value)) {
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  }
  return value;
}

/** Made when somebody first asks, then the same frozen value for everybody. */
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

/** One object of functions and catalogues. A catalogue reads like a plain property. */
export function ruleModule<Operations extends object, Catalogues extends Readonly<Record<string, () => unknown>>>(
  operations: Operations,
  catalogues: Catalogues,
): Readonly<Operations & { [Name in keyof Catalogues]: ReturnType<Catalogues[Name]> }> {
  const module = { ...operations };
  for (const [name, get] of Object.entries(catalogues)) Object.defineProperty(module, name, { get, enumerable: true });
  return Object.freeze(module) as ReturnType<typeof ruleModule<Operations, Catalogues>>;
}
