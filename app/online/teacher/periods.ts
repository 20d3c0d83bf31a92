// The five periods of the French school year. July and August belong to none of them.
import { runtimeUi } from "../../core/language/runtime-texts.ts";

export interface SchoolPeriod {
  id: string;
  label: string;
  desc: string;
  /** Months from 1 to 12. */
  months: readonly [first: number, last: number];
}

export interface Span {
  from: Date;
  until: Date;
}

export const PERIODES_SCOLAIRES: readonly SchoolPeriod[] = [
  { id: "P1", label: "Période 1", desc: "Septembre — Octobre", months: [9, 10] },
  { id: "P2", label: "Période 2", desc: "Novembre — Décembre", months: [11, 12] },
  { id: "P3", label: "Période 3", desc: "Janvier — Février", months: [1, 2] },
  { id: "P4", label: "Période 4", desc: "Mars — Avril", months: [3, 4] },
  { id: "P5", label: "Période 5", desc: "Mai — Juin", months: [5, 6] },
];

/** In July and August, the first period of the next school year. */
export const currentPeriod = (now = new Date()): SchoolPeriod =>
  PERIODES_SCOLAIRES.find(({ months }) => months.includes(now.getMonth() + 1)) ?? PERIODES_SCOLAIRES[0]!;

/** The latest occurrence of the period, in the time zone of this device. Games may be years old. */
export function lastSpan({ months: [first, last] }: SchoolPeriod, now = new Date()): Span {
  const year = now.getFullYear() - (now.getMonth() + 1 < first ? 1 : 0);
  return { from: new Date(year, first - 1), until: new Date(year, last) };
}

/** Like "2026-2027". */
export function schoolYearOf({ from }: Span): string {
  const year = from.getFullYear() - (from.getMonth() < 7 ? 1 : 0);
  return `${year}-${year + 1}`;
}

/** The label in the teacher's language. Registers use the French one. */
export const periodLabel = ({ label }: SchoolPeriod): string => runtimeUi(label);
export const periodMonths = ({ desc }: SchoolPeriod): string => runtimeUi(desc);
