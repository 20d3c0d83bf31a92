// The French texts for the badge catalogue, taken from the translation tables, so that each is written only once.
import { fillText, type UiValues } from "../core/language/localisation.ts";
import type { UiTextRow } from "../core/language/text-pack.ts";

/** The ids that have both a name and a goal among these keys. */
type Named<Key extends string, Keys = Key> = Key extends `${infer Id}.name`
  ? `${Id}.desc` extends Keys
    ? Id
    : never
  : never;

/** The ids of the badges, or series of badges, in a table. */
export type BadgeOf<Table extends () => readonly UiTextRow[]> = Named<ReturnType<Table>[number][0]>;

export function frenchOf<Row extends UiTextRow>(rows: readonly Row[]) {
  const texts = new Map<string, string>(rows.map(([key, french]) => [key, french]));
  const text = (key: Row[0], values: UiValues = {}): string => fillText(texts.get(key)!, values, "fr");
  const badge = (id: Named<Row[0]>, values?: UiValues) => ({
    nom: text(`${id}.name`, values),
    desc: text(`${id}.desc`, values),
  });
  return {
    text,
    badge,
    /** The badges that belong to no series, in the order of their icons. */
    badges: (icons: Readonly<Partial<Record<Named<Row[0]>, string>>>) =>
      Object.entries<string | undefined>(icons).map(([id, icone]) => ({
        id,
        icone: icone!,
        ...badge(id as Named<Row[0]>),
      })),
  };
}
