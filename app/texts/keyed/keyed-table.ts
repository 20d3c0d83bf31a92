/** `Key` contains the keys of all rows, so that an unknown key is a type error. */
export type KeyedRow<Key extends string = string> = readonly [key: Key, fr: string, en: string, es: string, zh: string];

export const keyedTable = <Key extends string>(table: () => readonly KeyedRow<Key>[]) => table;
