// The name and goal of a badge must only be written in its row. The types report a badge without a row; this check finds texts
// that are written a second time.
import type { UiTextRow } from "../app/core/language/text-pack.ts";
import { badgeRows } from "../app/texts/badge-rows.ts";
import { badgeSeriesRows } from "../app/texts/badge-series-rows.ts";
import { modeBadgeRows } from "../app/texts/mode-badge-rows.ts";
import type { SourceFile } from "./layers.ts";

const FIELD = /\b(nom|desc): ("(?:[^"\\\n]|\\.)+"|`(?:[^`\\\n]|\\.)+`)/g;
/** A row contains "au niveau {level}", the code "au niveau ${label}". */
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
        // Only badges have a `nom`, but challenges have a `desc` too.
        .filter(([, field, literal]) => field === "nom" || known.has(literal!.slice(1, -1)))
        .map(([, , literal]) => `  ${path}: ${literal} is the text of a badge: write it only in its row in app/texts/`),
    );
  return [...twice, ...written];
}
