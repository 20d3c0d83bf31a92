// The ids of all existing badges. The server awards no badges, but has to recognise invented ones.
import { ADVANCED_MODE_LEVELS, LEVELS, type Niveau } from "../core/catalogue/tables.ts";
import { badgeRows } from "./badge-rows.ts";
import { badgeSeriesRows } from "./badge-series-rows.ts";
import { modeBadgeRows } from "./mode-badge-rows.ts";

/** "combo_5.name" gives "combo_5". */
const namedIn = (rows: readonly (readonly [key: string, ...texts: string[]])[]): string[] =>
  rows.flatMap(([key]) => (key.endsWith(".name") ? [key.slice(0, -".name".length)] : []));

/**
 * Both slices rely on the order of `LEVELS`: a level inserted near the front would change which
 * badges count as existing.
 */
const [PRIMARY, FROM_CM1] = [LEVELS.slice(0, 4), LEVELS.slice(2)];

/** The levels of each series. Series that are missing here exist at every level. */
const LEVELS_OF: Readonly<Record<string, readonly Niveau[]>> = {
  suite_level: ADVANCED_MODE_LEVELS,
  chaine_level: ADVANCED_MODE_LEVELS,
  clm_level: ADVANCED_MODE_LEVELS,
  suite_parfait: ADVANCED_MODE_LEVELS,
  chaine_parfait: ADVANCED_MODE_LEVELS,
  div_posee_parfait: FROM_CM1.slice(0, -1),
  fraction_parfait: FROM_CM1,
  tour: PRIMARY,
  tour_sans_faute: PRIMARY,
};

/**
 * The pattern `STYLED` in badge-texts.ts lists the same styles. One added only here would be
 * accepted as an id, but its badge would not find the row of its family.
 */
const STYLES = ["normal", "endurant", "expert", "vies", "contre_montre", "survival", "ascension"];
const FIRST_TABLES = { addition: 1, multiplication: 1, division: 2 };
const LAST_TABLE = 20;

/**
 * Training ids end in a table number: 1 to 20 for addition and multiplication, 2 to 20 for
 * division, so 59 in all. Other ids end in a level, and "style" and "perfect" put a style before
 * it.
 */
function membersOf(series: string): string[] {
  if (series === "training")
    return Object.entries(FIRST_TABLES).flatMap(([operation, first]) =>
      Array.from({ length: LAST_TABLE + 1 - first }, (_, i) => `training_${operation}_${first + i}`),
    );
  const starts = ["style", "perfect"].includes(series) ? STYLES.map((style) => `${series}_${style}`) : [series];
  return starts.flatMap((start) => (LEVELS_OF[series] ?? LEVELS).map((level) => `${start}_${level}`));
}

/**
 * Single badges and mode badges have their full id as key. A series row only names the series, so
 * it is expanded first.
 */
export const badgeIds = (): ReadonlySet<string> =>
  new Set([...namedIn(badgeRows()), ...namedIn(modeBadgeRows()), ...namedIn(badgeSeriesRows()).flatMap(membersOf)]);
