// The name and the goal of a badge stand once, in its row. Types name a badge that lacks its row; this names what is written
// a second time.
import type { UiTextRow } from "../app/core/language/text-pack.ts";
import { badgeRows } from "../app/texts/badge-rows.ts";
import { badgeSeriesRows } from "../app/texts/badge-series-rows.ts";
import { modeBadgeRows } from "../app/texts/mode-badge-rows.ts";
import type { SourceFile } from "./layers.ts";

const FIELD = /\b(nom|desc): ("(?:[^"\\\n]|\\.)+"|`(?:[^`\\\n]|\\.)+`)/g;
/** A row says "au niveau {level}", code "au niveau ${label}". */
const SLOT = /\{\w+\}/g;
const INSERTION = /\$\{[^{}]*\}/g;

export function findRepeatedBadgeTexts(sources: readonly SourceFile[]): string[] {
  const own: readonly UiTextRow[] = [...badgeRows(), ...modeBadgeRows()];
  const series: readonly UiTextRow[] = badgeSeriesRows();
  const twice = [own, series].flatMap((rows) => {
    const keys = rows.map(([key]) => key);
    return keys.filter((key, i) => keys.indexOf(key) < i).map((key) => `  "${key}" has two rows`);
  });
  const known = new Set([...own, ...series].map(([, french]) => french.replace(SLOT, "{}")));
  const written = sources
    .filter(({ path }) => path.startsWith("app/") && !path.startsWith("app/server/") && !path.endsWith("-rows.ts"))
    .flatMap(({ path, text }) =>
      [...text.replace(INSERTION, "{}").matchAll(FIELD)]
        // Only badges have a `nom`; a challenge has a `desc` as well.
        .filter(([, field, literal]) => field === "nom" || known.has(literal!.slice(1, -1)))
        .map(([, , literal]) => `  ${path}: ${literal} belongs into the row of its badge alone, in app/texts/`),
    );
  return [...twice, ...written];
}
