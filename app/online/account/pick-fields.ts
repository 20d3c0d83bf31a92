/** Copies the named fields, without those that are undefined. */
export const pickFields = <Source extends object, Name extends keyof Source>(
  source: Source,
  ...names: readonly Name[]
): Partial<Pick<Source, Name>> => {
  const picked: Partial<Pick<Source, Name>> = {};
  for (const name of names) if (source[name] !== undefined) picked[name] = source[name];
  return picked;
};
